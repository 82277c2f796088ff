#pragma once
// On a screen where something earned waits for a button: whoever ends the program there has it, too.

#include "engine/scene/component.h"

namespace Velmira2 {

class AtQuit : public Component {
public:
    TYPE(AtQuit, Component)
    Action pay;
    void OnApplicationQuit() override { pay(); }
};

} // namespace Velmira2
