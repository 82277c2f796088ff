#include "engine/widgets/gui.h"

#include "engine/drawing/painter.h"
#include "engine/drawing/screen.h"
#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/system/frame.h"
#include "engine/system/time.h"
#include "engine/widgets/gui_letters.h"
#include "engine/widgets/input.h"

#include <imgui/imgui_internal.h>
#include <imgui/imgui_stdlib.h>

namespace Engine::Gui {

namespace {

bool isInFrame = false;
float scale = 1, nextScale = 1;

std::optional<OwnLetters>& Letters() {
    static auto& letters = *new std::optional<OwnLetters>;
    return letters;
}

Painter& Brush() {
    static auto& painter = *new Painter;
    return painter;
}

constexpr std::pair<ImGuiKey_, KeyCode> Keys[] = {
    {ImGuiKey_Tab, KeyCode::Tab},
    {ImGuiKey_LeftArrow, KeyCode::Left},
    {ImGuiKey_RightArrow, KeyCode::Right},
    {ImGuiKey_UpArrow, KeyCode::Up},
    {ImGuiKey_DownArrow, KeyCode::Down},
    {ImGuiKey_Home, KeyCode::Home},
    {ImGuiKey_End, KeyCode::End},
    {ImGuiKey_Delete, KeyCode::Delete},
    {ImGuiKey_Backspace, KeyCode::Backspace},
    {ImGuiKey_Space, KeyCode::Space},
    {ImGuiKey_Enter, KeyCode::Enter},
    {ImGuiKey_Escape, KeyCode::Back},
    {ImGuiKey_A, KeyCode::A},
    {ImGuiKey_C, KeyCode::C},
    {ImGuiKey_V, KeyCode::V},
    {ImGuiKey_X, KeyCode::X},
    {ImGuiKey_Z, KeyCode::Z},
};

// A point of the screen in the GUI's units, whose y goes down.
ImVec2 ToUnits(Vec2 screen) { return {screen.x / scale, Size().y - screen.y / scale}; }

// A finger that has lifted is nowhere, else what it touched would stay lit until the next touch.
ImVec2 Pointer() {
    static std::optional<Vec2> lifted; // there, and nothing has moved since
    const Vec2 now = Input::PointerPosition();
    const bool isTouched = !Input::Touches().empty();
    if (isTouched)
        lifted = now;
    else if (now != lifted || Input::ScrollDelta() != 0)
        lifted.reset();
    return lifted && !isTouched ? ImVec2(-FLT_MAX, -FLT_MAX) : ToUnits(now);
}

void TakeInput(ImGuiIO& io) {
    io.DisplaySize = {Size().x, Size().y};
    io.DeltaTime = std::max(Time::UnscaledDelta(), 1e-4f);
    io.MousePos = Pointer();
    if (Input::WentPointerDown()) io.MousePosPrev = io.MousePos; // a finger comes from nowhere
    io.MouseDown[0] = Input::IsPointerDown();
    io.MouseWheel = Input::ScrollDelta();
    io.AddInputCharactersUTF8(Input::TypedText().c_str());
    for (auto& [key, code] : Keys) io.KeysDown[int(code)] = Input::IsKeyDown(int(code));
    io.KeyCtrl = Input::IsKeyDown(int(KeyCode::Control));
}

void Begin() {
    if (!World::Get().WantsGui()) return;
    Start();
    scale = nextScale;
    // A scale may change as long as a button is held.
    if (!Input::IsPointerDown() || !Letters()->Picture()) Letters()->Update(scale);
    TakeInput(ImGui::GetIO());
    ImGui::NewFrame();
    isInFrame = true;
}

void End() {
    if (!std::exchange(isInFrame, false)) return;
    ImGui::ErrorCheckEndFrameRecover(nullptr); // an error that left OnGui has left windows open
    ImGui::Render();
    if (!Screen::IsDrawn()) return;
    Screen::Bind();
    Paint(Application::ScreenSize());
}

[[maybe_unused]] const bool isInFrames = [] {
    World::Get(); // its calls to OnGui come before the end
    InPhase(Phase::Draw, Begin);
    InPhase(Phase::Gui, End);
    return true;
}();

// The part of a list that one command draws, with y turned up.
void Draw(const ImDrawList& list, const ImDrawCmd& command, const Matrix& upwards) {
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    constexpr unsigned Most = 0xfffc; // whole triangles that 16 bits can count
    for (unsigned from = 0; from < command.ElemCount; from += Most) {
        vertices.clear();
        indices.clear();
        for (unsigned i = from; i < std::min(command.ElemCount, from + Most); ++i) {
            const auto& v = list.VtxBuffer[int(command.VtxOffset + list.IdxBuffer[int(command.IdxOffset + i)])];
            indices.push_back(uint16_t(vertices.size()));
            vertices.push_back({Vec2{v.pos.x, v.pos.y}, v.col, {v.uv.x, v.uv.y}});
        }
        Brush().Mesh(upwards, vertices, indices, Ptr<Texture>(static_cast<Texture*>(command.GetTexID())));
    }
}

} // namespace

void Start() {
    if (ImGui::GetCurrentContext()) return;
    ImGui::CreateContext();
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = nullptr;
    for (auto& [key, code] : Keys) io.KeyMap[key] = int(code);
    io.SetClipboardTextFn = [](void*, const char* text) { Input::SetClipboard(text); };
    io.GetClipboardTextFn = [](void*) {
        static std::string text;
        text = Input::Clipboard();
        return text.c_str();
    };
    io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
    Letters().emplace();
}

void Stop() {
    if (!ImGui::GetCurrentContext()) return;
    ImGui::DestroyContext();
    Letters().reset();
    isInFrame = false;
}

void SetScale(float to) { nextScale = std::max(to, 0.1f); }
float Scale() { return scale; }
Vec2 Size() { return Application::ScreenSize() / scale; }

// ImGui itself tells what is under the pointer of the last frame: too late for a finger, which is nowhere before it
// touches.
bool Covers(Vec2 screen) {
    const ImGuiContext* context = ImGui::GetCurrentContext();
    if (!context || !World::Get().WantsGui()) return false;
    return std::ranges::any_of(context->Windows, [at = ToUnits(screen)](const ImGuiWindow* window) {
        return window->Active && !window->Hidden && window->Rect().Contains(at);
    });
}

bool IsTyping() { return ImGui::GetCurrentContext() && World::Get().WantsGui() && ImGui::GetIO().WantTextInput; }

bool TextField(const char* id, std::string& text) {
    const bool hasChanged = ImGui::InputText(id, &text);
    Letters()->Want(text);
    return hasChanged;
}

void Attempt(const std::function<void()>& draw) {
    const auto& open = ImGui::GetCurrentContext()->CurrentWindowStack;
    const int before = open.Size;
    try {
        draw();
    } catch (...) {
        while (open.Size > before) {
            ImGui::ErrorCheckEndWindowRecover(nullptr);
            const bool isChild = open.back().Window->Flags & ImGuiWindowFlags_ChildWindow;
            isChild ? ImGui::EndChild() : ImGui::End();
        }
        ImGui::ErrorCheckEndWindowRecover(nullptr);
        throw;
    }
}

void DragScroll() {
    static ImGuiID dragged = 0; // the child, as long as it is held
    static bool isSideways = false;
    const ImGuiIO& io = ImGui::GetIO();
    if (!io.MouseDown[0]) {
        dragged = 0;
        isSideways = false;
        return;
    }
    ImGuiWindow* window = ImGui::GetCurrentWindow();
    constexpr float Threshold = 8;
    if (!dragged && !isSideways && ImGui::IsMouseDragging(0, Threshold)) {
        const ImVec2 way = ImGui::GetMouseDragDelta(0, Threshold);
        isSideways = std::abs(way.x) > std::abs(way.y); // that moves a slider
        const bool isMine =
            window->ScrollMax.y > 0 && window->InnerRect.Contains(io.MouseClickedPos[0]) &&
            ImGui::IsWindowHovered(ImGuiHoveredFlags_AllowWhenBlockedByActiveItem | ImGuiHoveredFlags_ChildWindows);
        if (!isSideways && isMine) {
            dragged = window->ID;
            ImGui::ClearActiveID();
        }
    }
    if (dragged == window->ID) ImGui::SetScrollY(ImGui::GetScrollY() - io.MouseDelta.y);
}

void Paint(Vec2 pixels) {
    const ImDrawData* data = ImGui::GetCurrentContext() ? ImGui::GetDrawData() : nullptr;
    if (!data || data->TotalIdxCount == 0) return;
    const Vec2 size = Size();
    Matrix upwards;
    upwards.m[5] = -1;
    upwards.m[7] = size.y;
    Painter& painter = Brush();
    painter.Begin({size * 0.5f, size * 0.5f, pixels});
    for (int i = 0; i < data->CmdListsCount; ++i) {
        for (const auto& command : data->CmdLists[i]->CmdBuffer) {
            const auto& clip = command.ClipRect;
            painter.Clip({clip.x, size.y - clip.w}, {clip.z, size.y - clip.y});
            Draw(*data->CmdLists[i], command, upwards);
        }
    }
    painter.Finish();
}

} // namespace Engine::Gui
