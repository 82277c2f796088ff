#pragma once
// ImGui's own letters, which stand in its text fields: Latin ones, and what else was typed. To draw all Chinese ones
// would take longer than a frame.

#include "engine/drawing/texture.h"

namespace Engine::Gui {

class OwnLetters {
public:
    static constexpr float Size = 18; // units, of all text

    OwnLetters();
    void Want(const std::string& text);
    void Update(float scale); // draws what is wanted, for that many pixels a unit
    const Ptr<Texture>& Picture() const { return picture; }

private:
    void Draw();
    std::vector<bool> wanted; // by code
    float drawnFor = 0;
    Ptr<Texture> picture;
};

} // namespace Engine::Gui
