#pragma once
// Gives what stands behind a character her own colours.

#include "engine/drawing/graphic.h"

namespace Velmira2::UI::MainMenu {

struct PersonColor {
    Color ground, floor, shape;
    Ptr<Sprite> before; // the face of the character before her
    RECORD(PersonColor, ground, floor, shape, before)
};

class PersonColors : public Component {
public:
    SHARED_TYPE(PersonColors, Component, people, card, ground, floor, shape, before)
    std::vector<PersonColor> people; // in the order of the characters
    Ref<SceneObject> card;           // stands among the cards of all; without one it is the current character
    Ref<Image> ground, floor, shape, before;

    void OnStart() override;
    const PersonColor& Person() const; // there must be people

private:
    int Index() const;
};

} // namespace Velmira2::UI::MainMenu
