#pragma once
// What the cells of a list have in common.

#include "engine/motion/tween.h"
#include "engine/scene/routine.h"
#include "presentation/screens/ui_object.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

// One that tells when it is tapped beside its own buttons: `class Hello_Item : public ClickedItem<Hello_Item>`.
template <class Cell> class ClickedItem : public GameFrame::BaseItem {
public:
    std::function<void(Cell&)> onClick;

    void InitializeLater() override {
        GameFrame::UIExtension::AddClick(gameObject, [this] {
            if (onClick) onClick(static_cast<Cell&>(*this));
        });
    }
    void Dispose() override {
        BaseItem::Dispose();
        onClick = nullptr;
    }
};

// Out of nothing, one after the other.
Tween AppearInTurn(Ref<SceneObject> cell, int place);

// For a cell that waits for the picture that SetSprite was asked for.
Routines::Wait UntilShown(Ref<Image> image, const std::string& sprite);

} // namespace Velmira2::UI::MainMenu
