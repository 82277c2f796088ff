// Whole pictures, which come when they are loaded.

#include "engine/drawing/graphic.h"
#include "play/common/picture.h"
#include "resources/resources_test.h"

namespace Velmira2 {
namespace {

using UI::MainMenu::Picture;

class WholePictures : public GameFrame::ResourcesTest {
protected:
    void Store(const std::string& name, int width) {
        ResourcesTest::Store("textures/" + name + ".png.bundle", Zip({{name + ".png", Pixels(width, 1).ToPng()}}));
    }
};

TEST_F(WholePictures, ALateOneDoesNotTakeThePlaceOfTheNext) {
    Store("late", 1);
    Store("next", 2);
    StoreLists();
    Start();
    const auto image = SceneObject::Create("image")->AddComponent<Image>();
    const auto width = [&] { return image->sprite ? image->sprite->rect.width : 0; };
    Picture::Show(image->sceneObject, "next.png");
    RunUntil([&] { return width() == 2; });

    Picture::Show(image->sceneObject, "late.png", [] { ADD_FAILURE() << "it isn't shown"; });
    Picture::Show(image->sceneObject, "next.png"); // which is there already
    std::optional<Ptr<Texture>> loaded;
    Picture::Load("late.png", [&](auto texture) { loaded = texture; });
    RunUntil([&] { return loaded.has_value(); });
    EXPECT_EQ(width(), 2);
    EXPECT_TRUE(*loaded) << "who asked later gets it all the same";
}

} // namespace
} // namespace Velmira2
