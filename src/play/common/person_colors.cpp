#include "play/common/person_colors.h"

#include "game/play/game_control.h"

namespace Velmira2::UI::MainMenu {

DEFINE_TYPE(PersonColors)

int PersonColors::Index() const {
    if (card) return card->SiblingIndex();
    return (isNewGuest ? newGuest : GameControl::I()->ModelIndex) - 1;
}

const PersonColor& PersonColors::Person() const { return people[size_t(std::max(0, Index())) % people.size()]; }

void PersonColors::OnStart() {
    if (people.empty()) return;
    const PersonColor& person = Person();
    ShowGround();
    if (shape) shape->color = person.shape;
    if (face) face->sprite = person.head;
    if (before && Index() > 0) before->sprite = people[size_t(Index() - 1) % people.size()].head;
}

void PersonColors::ShowGround() {
    const PersonColor& colors = behindHair ? *behindHair : Person();
    if (ground) ground->color = colors.ground;
    if (floor) floor->color = colors.floor;
}

void PersonColors::SuitHair(const SceneObject& figure) {
    behindHair = nullptr;
    for (auto& colors : people) {
        for (const int style : colors.hairs) {
            const auto hair = figure.ChildAt("hair/hair_" + std::to_string(style));
            if (hair && hair->IsActive()) behindHair = &colors;
        }
    }
    ShowGround();
}

} // namespace Velmira2::UI::MainMenu
