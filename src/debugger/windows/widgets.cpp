/*
 * Wraps Dear ImGui items for the debugger pages: ImGui handles layout, input and identity, while
 * Gui measures the texts and writes them over the space an item has taken. SetSkin sets the
 * spacing that Row and Box count on. Box and Scroll open a scope in the constructor and close it
 * in the destructor, so nested ones end in reverse order.
 */
#include "debugger/windows/widgets.h"

#include "engine/drawing/painter.h"

#include <algorithm>
#include <fmt/format.h>
#include <numeric>

namespace CommonGameModule::Debugger {

namespace {

constexpr float Gap = 6, LowestRow = 30;

std::string Shown(const std::string& text) { return text.substr(0, text.find("###")); }

float Room() { return ImGui::GetContentRegionAvail().x; }

} // namespace

void SetSkin() {
    Gui::Start();
    ImGui::StyleColorsDark();
    ImGuiStyle& style = ImGui::GetStyle();
    style.WindowPadding = {10, 10};
    style.ItemSpacing = {Gap, Gap};
    style.ScrollbarSize = 22;
    style.GrabMinSize = 30;
    style.ScrollbarRounding = 0;
    auto grey = [&](std::initializer_list<int> parts, float light, float alpha = 1) {
        for (int part : parts) style.Colors[part] = {light, light, light * 1.1f, alpha};
    };
    grey({ImGuiCol_WindowBg}, 0.1f, 0.95f);
    grey({ImGuiCol_FrameBg, ImGuiCol_FrameBgHovered, ImGuiCol_ScrollbarBg, ImGuiCol_HeaderHovered}, 0.16f);
    grey({ImGuiCol_Button, ImGuiCol_Border}, 0.28f);
    grey({ImGuiCol_ScrollbarGrab, ImGuiCol_ScrollbarGrabHovered, ImGuiCol_SliderGrab}, 0.45f);
    style.Colors[ImGuiCol_ButtonActive] = style.Colors[ImGuiCol_HeaderActive] = {0.2f, 0.45f, 0.75f, 1};
    style.Colors[ImGuiCol_Header] = {0.15f, 0.3f, 0.5f, 1};
}

std::string Colored(Color color, const std::string& text) {
    const uint32_t c = Pack(color);
    return fmt::format("<color=#{:02x}{:02x}{:02x}{:02x}>{}</color>", c & 255, c >> 8 & 255, c >> 16 & 255, c >> 24,
                       text);
}

float BarHeight() { return std::min(50.0f, Gui::Size().y / 8); }

// Items

bool Button(const std::string& text, ImVec2 size, bool isOn) {
    if (size.x <= 0) size.x = Room();
    if (size.y <= 0) size.y = LowestRow;
    for (int part : {ImGuiCol_Button, ImGuiCol_ButtonHovered}) {
        ImGui::PushStyleColor(part, ImGui::GetStyleColorVec4(isOn ? ImGuiCol_Header : ImGuiCol_Button));
    }
    // ImGui draws no label after "##", but still takes the id from the text. At "###" the id
    // starts afresh, so "Info (12)###Info" stays the same button when the number changes.
    const bool isPressed = ImGui::Button(("##" + text).c_str(), size);
    ImGui::PopStyleColor(2);
    const ImVec2 low = ImGui::GetItemRectMin(), high = ImGui::GetItemRectMax();
    if (ImGui::IsItemVisible()) Gui::WriteInside(Shown(text), {low.x + 2, low.y}, {high.x - 2, high.y});
    return isPressed;
}

void Toggle(const std::string& text, bool& isOn, ImVec2 size) { isOn ^= Button(text, size, isOn); }

int Toolbar(const std::vector<std::string>& texts, int selected, float height) {
    std::vector<float> widths;
    for (auto& text : texts) widths.push_back(Gui::Measure(text, INFINITY).x + 2 * Gap);
    const float all = std::accumulate(widths.begin(), widths.end(), 0.0f);
    // Stretches or shrinks the buttons to fill the row: with room 404 and widths 50, 100 and 50,
    // two gaps of 2 leave 400, share is 2 and the buttons get 100, 200 and 100.
    const float share = (Room() - 2 * float(texts.size() - 1)) / all;
    ImGui::PushStyleVar(ImGuiStyleVar_ItemSpacing, {2, Gap});
    int now = selected;
    for (int i = 0; i < int(texts.size()); ++i) {
        if (i > 0) ImGui::SameLine();
        // Compared with selected, not now, so a pressed button lights up once the caller passes
        // the new index.
        if (Button(texts[size_t(i)], {widths[size_t(i)] * share, height}, i == selected)) now = i;
    }
    ImGui::PopStyleVar();
    return now;
}

void Caption(const std::string& text, ImVec2 size) {
    ImGui::Dummy(size);
    Gui::WriteInside(text, ImGui::GetItemRectMin(), ImGui::GetItemRectMax());
}

void Row(const std::vector<Cell>& cells) {
    float fixed = 0;
    for (auto& cell : cells) fixed += cell.width;
    const float room = Room();
    // Fixed cells together get at most 60% of the room: with room 400 and two of 240, share is 0.5
    // and each has 120, which leaves 160 for the cell without a width. The lower bound of 1 avoids
    // dividing by zero when no cell has a width.
    const float share = std::min(1.0f, room * 0.6f / std::max(fixed, 1.0f)); // in a narrow window all are narrow
    auto width = [&](const Cell& cell) { return (cell.width > 0 ? cell.width * share : room - fixed * share) - Gap; };

    float height = LowestRow - Gap;
    for (auto& cell : cells) height = std::max(height, Gui::Measure(cell.text, width(cell)).y);
    ImVec2 corner = ImGui::GetCursorScreenPos();
    // Claims the space even when the row is out of sight, so the scroll range stays right while
    // the writing is skipped.
    ImGui::Dummy({room, height});
    if (!ImGui::IsItemVisible()) return;
    for (auto& cell : cells) {
        Gui::Write(cell.text, corner, width(cell));
        corner.x += width(cell) + Gap;
    }
}

// Scopes

Box::Box() {
    ImGui::BeginGroup();
    ImGui::Indent(Gap);
    // An empty item still brings the item spacing, which keeps the content off the border; the
    // destructor does the same at the bottom.
    ImGui::Dummy({0, 0});
}

Box::~Box() {
    ImGui::Dummy({0, 0});
    ImGui::Unindent(Gap);
    ImGui::EndGroup();
    const ImVec2 low = ImGui::GetItemRectMin();
    const ImVec2 high{low.x + Room(), ImGui::GetItemRectMax().y};
    ImGui::GetWindowDrawList()->AddRect(low, high, ImGui::GetColorU32(ImGuiCol_Border));
}

Scroll::Scroll(const void* id, float height, bool isAtEnd) : isAtEnd(isAtEnd) {
    // The child name is the same for each scroll area; the pushed id keeps their scroll positions
    // apart.
    ImGui::PushID(id);
    ImGui::BeginChild("scroll", {0, height});
}

Scroll::~Scroll() {
    Gui::DragScroll();
    if (isAtEnd) ImGui::SetScrollY(1e6f); // cut to what there is
    ImGui::EndChild();
    ImGui::PopID();
}

} // namespace CommonGameModule::Debugger
