#include "screens/common/shrink_text.h"

namespace Velmira2::UI {

DEFINE_TYPE(ShrinkText)

float ShrinkText::ShownSize() {
    TextStyle style{font, fontSize, lineSpacing, align, verticalAlign, wrap, isRich, false, minSize};
    Fit now{text, style, sceneObject->GetRect().Size()};
    if (now == fittedFor && fitted.size > 0) return fitted.size;

    const float smallest = bestFit ? std::min(minSize, fontSize) : fontSize;
    auto measure = [&](Vec2 box) { return TextLayout::Make(text, style, box, {}, {}, 0); };
    const int all = measure({now.box.x, INFINITY}).visibleCharacters;
    auto layout = measure(now.box);
    while (layout.visibleCharacters < all && style.fontSize > smallest) {
        style.fontSize = std::max(smallest, style.fontSize - 1);
        layout = measure(now.box);
    }
    fitted = {style.fontSize, layout.lines};
    fittedFor = std::move(now);
    return fitted.size;
}

void ShrinkText::Draw(Painter& painter) {
    // The label draws itself at the size found here, without a search of its own.
    const float largest = std::exchange(fontSize, ShownSize());
    const bool isFitted = std::exchange(bestFit, false);
    Text::Draw(painter);
    fontSize = largest;
    bestFit = isFitted;
}

} // namespace Velmira2::UI
