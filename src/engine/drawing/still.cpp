#include "engine/drawing/still.h"

#include "engine/drawing/renderer.h"

namespace Engine {

void Still::Draw(Painter& painter) {
    const Painter::View& view = painter.GetView();
    now->Begin(view);
    CollectBelow(*sceneObject, *now);
    const Vec2 size = picture ? Vec2{float(picture->Width()), float(picture->Height())} : Vec2();
    if (size != view.pixels || !now->HasSameShapes(*drawn)) {
        picture = New<RenderTarget>(int(view.pixels.x), int(view.pixels.y));
        picture->name = sceneObject->name;
        Send(*now, picture->Framebuffer(), {0, 0, 0, 0});
        picture->Seal();
        std::swap(now, drawn);
    }
    const Vec2 low = view.center - view.half;
    painter.Quad(Matrix(), {low.x, low.y, 2 * view.half.x, 2 * view.half.y}, {0, 0, 1, 1}, Color::White(), picture);
}

} // namespace Engine
