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
    if (ground) ground->color = person.ground;
    if (floor) floor->color = person.floor;
    if (shape) shape->color = person.shape;
    if (face) face->sprite = person.head;
    if (before && Index() > 0) before->sprite = people[size_t(Index() - 1) % people.size()].head;
}

} // namespace Velmira2::UI::MainMenu
