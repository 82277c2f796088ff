#include "presentation/lang/game_frame_lang.h"

#include "engine/base/enum_name.h"
#include "presentation/lang/lang_module.h"

namespace GameFrame {

namespace {

using Row = GFLanguageConfig;
constexpr std::string Row::*Columns[] = { // by language
    &Row::ZH_CN, &Row::ZH_TW, &Row::EN, &Row::JA, &Row::KO, &Row::RU, &Row::SP, &Row::Fr, &Row::Po,
    &Row::Ge,    &Row::AR,    &Row::It, &Row::Ma, &Row::Vi, &Row::In, &Row::Th, &Row::PL, &Row::Tr,
    &Row::Sv,    &Row::Ro,    &Row::Ni, &Row::Nb, &Row::Fi, &Row::Hu, &Row::Cs};
static_assert(std::size(Columns) == LanguageCount);

} // namespace

std::string GameFrameLang::Get(GameFrameLangKey key) {
    return key <= GameFrameLangKey::Iap_UserTourist ? Get(Engine::EnumText(key)) : "";
}

std::string GameFrameLang::Get(const std::string& key) {
    return LangModule::WithLineEnds(Get(key, LangModule::LangTypeStatic));
}

std::string GameFrameLang::Get(const std::string& key, ELangType language) {
    static const auto& rows = *new auto(ReadBuiltInTable<GFLanguageConfig>("GFLanguageConfig"));
    const auto row = rows.find(key);
    if (row == rows.end()) return key;
    const auto column = unsigned(language) < LanguageCount ? language : ELangType::EN;
    return row->second.*Columns[int(column)];
}

} // namespace GameFrame
