#pragma once
// What the diagnostic windows are made of: Dear ImGui's items in one look, large enough for a finger, with texts that
// may have tags and Chinese letters. A text that changes names its item behind "###": "Info (12)###Info".

#include "engine/base/object.h"
#include "engine/widgets/gui.h"

#include <vector>

namespace CommonGameModule::Debugger {

void SetSkin();
std::string Colored(Color color, const std::string& text); // by a tag
float BarHeight(); // of a row of tabs or switches: less where large letters leave little room for the page

// A size of 0 takes the rest of the row, or the height of a text.
bool Button(const std::string& text, ImVec2 size = {}, bool isOn = false);
void Toggle(const std::string& text, bool& isOn, ImVec2 size = {});
// Buttons that share the row by the length of their texts. Returns the one that is selected now.
int Toolbar(const std::vector<std::string>& texts, int selected, float height);

void Caption(const std::string& text, ImVec2 size);

// Texts beside each other. One without a width takes the rest.
struct Cell {
    std::string text;
    float width = 0;
};
void Row(const std::vector<Cell>& cells);

// These end with their scope, also when an error does.

class Box { // a border around what is drawn
public:
    Box();
    ~Box();
};

class Scroll { // a part that scrolls by wheel, by its bar, and dragged anywhere
public:
    explicit Scroll(const void* id, float height = 0, bool isAtEnd = false);
    ~Scroll();

private:
    bool isAtEnd;
};

} // namespace CommonGameModule::Debugger
