#pragma once
// The languages, in the order of the tables' columns, and rows that have a cell for each.

#include "kernel/tools/config_read.h"

namespace GameFrame {

enum class ELangType {
    ZH_CN,
    ZH_TW,
    EN,
    JA,
    KO,
    RU,
    SP,
    Fr,
    Po,
    Ge,
    AR,
    It,
    Ma,
    Vi,
    In,
    Th,
    PL,
    Tr,
    Sv,
    Ro,
    Nl,
    Nb,
    Fi,
    Hu,
    Cs,
};
inline constexpr int LanguageCount = int(ELangType::Cs) + 1;

// The languages that a build carries: a bit for each.
using LocalELangLibrary = int;
inline constexpr LocalELangLibrary LibraryOf(ELangType language) { return 1 << int(language); }

template <class Cell> struct LangRow : BaseConfig {
    std::string id;
    Cell zh_cn, zh_tw, en, ja, ko, ru, sp, fr, po, ge, ar, It, Ma, Vi, In, Th, PL, Tr, Sv, Ro, Nl, Nb, Fi, Hu, Cs;
    RECORD(LangRow, id, zh_cn, zh_tw, en, ja, ko, ru, sp, fr, po, ge, ar, It, Ma, Vi, In, Th, PL, Tr, Sv, Ro, Nl, Nb,
           Fi, Hu, Cs)
    const std::string& UniqueID() const { return id; }

    // Nothing for what is no language.
    const Cell* Find(ELangType language) const {
        static constexpr Cell LangRow::*cells[] = {
            &LangRow::zh_cn, &LangRow::zh_tw, &LangRow::en, &LangRow::ja, &LangRow::ko, &LangRow::ru, &LangRow::sp,
            &LangRow::fr,    &LangRow::po,    &LangRow::ge, &LangRow::ar, &LangRow::It, &LangRow::Ma, &LangRow::Vi,
            &LangRow::In,    &LangRow::Th,    &LangRow::PL, &LangRow::Tr, &LangRow::Sv, &LangRow::Ro, &LangRow::Nl,
            &LangRow::Nb,    &LangRow::Fi,    &LangRow::Hu, &LangRow::Cs};
        static_assert(std::size(cells) == LanguageCount);
        return unsigned(language) < std::size(cells) ? &(this->*cells[unsigned(language)]) : nullptr;
    }
};
using LangData = LangRow<std::string>;               // a text
using ImageData = LangRow<std::vector<std::string>>; // a sprite's name and its atlas's

} // namespace GameFrame
