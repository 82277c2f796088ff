#include "engine/widgets/gui.h"

#include "engine/base/application.h"
#include "engine/base/frame.h"
#include "engine/base/time.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/screen.h"
#include "engine/scene/world.h"
#include "engine/text/text.h"
#include "engine/widgets/input.h"

namespace Engine::Gui {

namespace {

constexpr float Height = 960; // of the screen, in the GUI's units

bool isInFrame = false;

Ptr<Texture>& Letters() {
    static auto& texture = *new Ptr<Texture>;
    return texture;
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
    {ImGuiKey_Z, KeyCode::Z},
};

// Latin letters, and the Chinese ones of the logs.
void LoadLetters(ImFontAtlas& fonts) {
    constexpr float Size = 20;
    const auto font = Font::Named("text");
    bool isFirst = true;
    for (auto& file : font ? font->files : std::vector<std::string>()) {
        const bool isChinese = file.ends_with(".ttc");
        if (!isChinese && !isFirst) continue;
        ImFontConfig config;
        config.MergeMode = !isFirst;
        config.OversampleH = 1;
        config.FontNo = isChinese ? 2 : 0;
        fonts.AddFontFromFileTTF(file.c_str(), Size, &config,
                                 isChinese ? fonts.GetGlyphRangesChineseSimplifiedCommon() : nullptr);
        isFirst = false;
    }
    unsigned char* bytes = nullptr;
    int width = 0, height = 0;
    fonts.GetTexDataAsAlpha8(&bytes, &width, &height);
    Pixels pixels(width, height);
    std::transform(bytes, bytes + size_t(width) * height, pixels.data.begin(), [](uint8_t cover) {
        return Pixel{cover, 0, 0, 255};
    });
    fonts.ClearTexData();
    Letters() = New<Texture>();
    Letters()->name = "gui letters";
    Letters()->isCoverage = true;
    Letters()->SetPixels(std::move(pixels));
}

Vec2 Units() {
    const Vec2 screen = Application::ScreenSize();
    return {Height * screen.x / std::max(screen.y, 1.0f), Height};
}

// A point of the screen in the GUI's units, whose y goes down.
ImVec2 ToUnits(Vec2 screen) {
    const Vec2 at = screen * (Height / Application::ScreenSize().y);
    return {at.x, Height - at.y};
}

void TakeInput(ImGuiIO& io) {
    const Vec2 size = Units();
    io.DisplaySize = {size.x, size.y};
    io.DeltaTime = std::max(Time::UnscaledDelta(), 1e-4f);
    io.MousePos = ToUnits(Input::PointerPosition());
    io.MouseDown[0] = Input::IsPointerDown();
    io.MouseWheel = Input::ScrollDelta();
    io.AddInputCharactersUTF8(Input::TypedText().c_str());
    for (auto& [key, code] : Keys) io.KeysDown[int(code)] = Input::IsKeyDown(int(code));
}

void Begin() {
    if (!World::Get().WantsGui()) return;
    Start();
    TakeInput(ImGui::GetIO());
    ImGui::NewFrame();
    isInFrame = true;
}

void End() {
    if (!std::exchange(isInFrame, false)) return;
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
        Brush().Mesh(upwards, vertices, indices, Letters());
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
    LoadLetters(*io.Fonts);
}

void Stop() {
    if (!ImGui::GetCurrentContext()) return;
    ImGui::DestroyContext();
    Letters() = nullptr;
    isInFrame = false;
}

// ImGui itself knows what is under a pointer one frame later: too late for a finger, which is nowhere before it
// touches.
bool Covers(Vec2 screen) {
    const ImDrawData* data = ImGui::GetCurrentContext() ? ImGui::GetDrawData() : nullptr;
    if (!data || !World::Get().WantsGui()) return false;
    const ImVec2 at = ToUnits(screen);
    return std::any_of(data->CmdLists, data->CmdLists + data->CmdListsCount, [&](const ImDrawList* window) {
        ImVec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
        for (const auto& vertex : window->VtxBuffer) {
            low = {std::min(low.x, vertex.pos.x), std::min(low.y, vertex.pos.y)};
            high = {std::max(high.x, vertex.pos.x), std::max(high.y, vertex.pos.y)};
        }
        return at.x >= low.x && at.y >= low.y && at.x < high.x && at.y < high.y;
    });
}

void Paint(Vec2 pixels) {
    const ImDrawData* data = ImGui::GetCurrentContext() ? ImGui::GetDrawData() : nullptr;
    if (!data || data->TotalIdxCount == 0) return;
    const Vec2 size = Units();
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
