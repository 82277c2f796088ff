#include "play/common/person_colors.h"

#include "game/play/game_control.h"

namespace Velmira2::UI::MainMenu {

DEFINE_TYPE(PersonColors)

int PersonColors::Index() const { return card ? card->SiblingIndex() : GameControl::I()->ModelIndex - 1; }

const PersonColor& PersonColors::Person() const { return people[size_t(std::max(0, Index())) % people.size()]; }

void PersonColors::OnStart() {
    if (people.empty()) return;
    const PersonColor& person = Person();
    if (ground) ground->color = person.ground;
    if (floor) floor->color = person.floor;
    if (shape) shape->color = person.shape;
    if (before) before->sprite = person.before;
}

} // namespace Velmira2::UI::MainMenu
