#include "engine/widgets/gui_letters.h"

#include "engine/text/rich_text.h"

#include <imgui/imgui.h>

namespace Engine::Gui {

OwnLetters::OwnLetters() : wanted(IM_UNICODE_CODEPOINT_MAX + 1) {
    std::fill(wanted.begin() + ' ', wanted.begin() + 0x100, true);
}

void OwnLetters::Want(const std::string& text) {
    for (auto& letter : ReadLetters(text, {.isRich = false})) {
        if (letter.code >= wanted.size() || wanted[letter.code]) continue;
        wanted[letter.code] = true;
        drawnFor = 0;
    }
}

void OwnLetters::Update(float scale) {
    if (std::exchange(drawnFor, scale) != scale) Draw();
}

void OwnLetters::Draw() {
    ImFontGlyphRangesBuilder builder;
    for (size_t code = 0; code < wanted.size(); ++code) {
        if (wanted[code]) builder.AddChar(ImWchar(code));
    }
    ImVector<ImWchar> ranges;
    builder.BuildRanges(&ranges);
    const bool isLatin = std::find(wanted.begin() + 0x100, wanted.end(), true) == wanted.end();

    ImFontAtlas& fonts = *ImGui::GetIO().Fonts;
    fonts.Clear();
    constexpr float Line = 1.25f; // by which ImGui measures a font, in letters
    const auto font = Font::Named("text");
    for (auto& file : font ? font->files : std::vector<FontFile>()) {
        ImFontConfig config;
        config.MergeMode = !fonts.ConfigData.empty();
        config.OversampleH = 1;
        config.FontNo = file.path.ends_with(".ttc") ? 2 : 0; // the simplified forms
        fonts.AddFontFromFileTTF(file.path.c_str(), Line * Size * drawnFor, &config, ranges.Data);
        if (isLatin) break; // the first file has them all
    }
    unsigned char* bytes = nullptr;
    int width = 0, height = 0;
    fonts.GetTexDataAsAlpha8(&bytes, &width, &height);
    fonts.Fonts[0]->Scale = 1 / drawnFor;
    Pixels pixels(width, height);
    std::transform(bytes, bytes + size_t(width) * height, pixels.data.begin(), [](uint8_t cover) {
        return Pixel{cover, 0, 0, 255};
    });
    fonts.ClearTexData();
    picture = New<Texture>();
    picture->name = "gui letters";
    picture->isCoverage = true;
    picture->SetPixels(std::move(pixels));
    fonts.SetTexID(picture.Get());
}

} // namespace Engine::Gui
