#pragma once
// Gives what stands behind a character her own colours.

#include "engine/drawing/graphic.h"

namespace Velmira2::UI::MainMenu {

struct PersonColor {
    Color ground, floor, shape;
    Ptr<Sprite> head;
    std::vector<int> hairs; // styles that would vanish before somebody else's colours, and stand before these
    RECORD(PersonColor, ground, floor, shape, head, hairs)
};

class PersonColors : public Component {
public:
    SHARED_TYPE(PersonColors, Component, people, card, isNewGuest, ground, floor, shape, face, before)
    std::vector<PersonColor> people; // in the order of the characters
    Ref<SceneObject> card;           // stands among the cards of all; without one it is the current character
    bool isNewGuest = false;         // the one who is being announced, instead of the current one
    int newGuest = 1;                // her model: the screen that announces her says so
    Ref<Image> ground, floor, shape;
    Ref<Image> face, before; // hers, and the face of the character before her

    void OnStart() override;
    void SuitHair(const SceneObject& figure); // what she wears now
    const PersonColor& Person() const;        // there must be people

private:
    int Index() const;
    void ShowGround();
    const PersonColor* behindHair = nullptr; // instead of her own
};

} // namespace Velmira2::UI::MainMenu
