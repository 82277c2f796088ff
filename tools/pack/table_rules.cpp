#include "table_rules.h"

#include "game/play/game_control.h"
#include "layout.h"
#include "resources/bundles/asset_path.h"

#include <algorithm>
#include <fmt/format.h>
#include <functional>
#include <set>
#include <sstream>

namespace Pack {
namespace {

using Json = nlohmann::ordered_json;

struct Row {
    const Json& json;
    int place; // from 1
    const Tables& tables;
    const Shelf& shelf;

    Json operator[](const char* member) const { return json.value(member, Json()); }
    int Int(const char* member) const {
        return json.contains(member) && json[member].is_number() ? json[member].get<int>() : 0;
    }
};

const Json& Rows(const Tables& tables, const std::string& table) {
    static const Json none = Json::array();
    const auto found = tables.find(table);
    return found == tables.end() ? none : found->second.rows;
}

// Whether a row of the table has these values; a table that is not there is not asked.
bool Has(const Tables& tables, const std::string& table, const std::map<const char*, Json>& values) {
    const Json& rows = Rows(tables, table);
    return !tables.contains(table) || std::any_of(rows.begin(), rows.end(), [&](const Json& row) {
        return std::all_of(values.begin(), values.end(),
                           [&](auto& v) { return row.value(v.first, Json()) == v.second; });
    });
}

bool IsBetween(double value, double low, double high) { return value >= low && value <= high; }

// [{"datas":[kind, value]}]: free without an entry.
std::pair<int, int> Unlock(const Row& row) {
    const Json conditions = row["UnlockCondition"];
    if (!conditions.is_array() || conditions.empty()) return {0, 0};
    const Json datas = conditions[0].value("datas", Json::array());
    return datas.size() == 2 ? std::pair(datas[0].get<int>(), datas[1].get<int>()) : std::pair(-1, 0);
}

using Steps = std::vector<std::pair<int, std::vector<int>>>; // big step, its small steps

std::vector<int> Split(const std::string& text) {
    std::vector<int> numbers;
    std::istringstream in(text);
    for (std::string number; std::getline(in, number, '/');) numbers.push_back(atoi(number.c_str()));
    return numbers;
}

Steps StepsOf(const Json& character) {
    Steps steps;
    for (const auto& step : character.value("MakeupStep", Json::array())) {
        const Json datas = step.value("datas", Json::array());
        if (datas.size() == 2)
            steps.emplace_back(atoi(datas[0].get<std::string>().c_str()), Split(datas[1].get<std::string>()));
    }
    return steps;
}

long PlaceOf(const Steps& steps, int big) {
    return std::find_if(steps.begin(), steps.end(), [&](auto& step) { return step.first == big; }) - steps.begin();
}

bool HasEachStepOnce(const Steps& steps) {
    std::set<int> seen;
    return std::all_of(steps.begin(), steps.end(), [&](auto& step) { return seen.insert(step.first).second; });
}

bool HasParameters(const Steps& steps, const Tables& tables) {
    for (const auto& [big, smalls] : steps)
        for (int small : smalls)
            if (!Has(tables, "MakeupStepParamConfig", {{"BigStep", big}, {"SmallStep", small}})) return false;
    return true;
}

using namespace Velmira2;

Step StepIn(const Row& row) { return StepOf(row.Int("BigStep"), row.Int("SmallStep")); }

// Whether a step in which something is chosen can be left at once; no answer: either will do.
std::optional<bool> CanSkip(Step step) {
    if (step == Step::Lip) return std::nullopt;
    return BigProcess(step) != BigProcess(Step::EyeColor) && BigProcess(step) != BigProcess(Step::BodyCloth);
}

bool HasMaterials(const Row& character) {
    for (const auto& [big, smalls] : StepsOf(character.json))
        for (int small : smalls)
            if (const auto material = MaterialOf(StepOf(big, small)); material != MakeupMaterialType::None)
                if (!Has(character.tables, "MakeupItemConfig",
                         {{"CharacterModelIndex", character["ModelIndex"]}, {"MakeupMaterialType", int(material)}}))
                    return false;
    return true;
}

bool HasFamilies(const Row& mother) {
    const Json fathers = mother["Combination"];
    return std::all_of(fathers.begin(), fathers.end(), [&](auto& father) {
        return Has(mother.tables, "ParentRandomSystemConfig", {{"ID", father}, {"Gender", 1}}) &&
               Has(mother.tables, "BodyPartMixSystemConfig", {{"MomId", mother["ID"]}, {"FatherId", father}});
    });
}

bool HasSprite(const Shelf& shelf, const std::string& atlas, const std::string& sprite) {
    const auto found = shelf.atlases.find(atlas);
    return found != shelf.atlases.end() && found->second.contains(sprite);
}

// As she waits at home, writes, and has her hair washed.
bool HasPictures(const Row& character) {
    return HasSprite(character.shelf, "loading", fmt::format("Character_Unlock_{}", character.place)) &&
           HasSprite(character.shelf, "icon", fmt::format("head_{}", character.place)) &&
           HasSprite(character.shelf, "main", fmt::format("area_{:03}", character.place));
}

// In the row above her, pale and bright. Clothes have none.
bool HasSigns(const Row& step) {
    const std::string sign = fmt::format("{}_{}", step.Int("BigStep"), step.Int("SmallStep"));
    return step["BigStep"] == BigStepStruct::FullBodyClothes ||
           (HasSprite(step.shelf, "main", sign) && HasSprite(step.shelf, "main", sign + "_1"));
}

// Without its card a package isn't seen.
bool HasCard(const Row& package) {
    const std::string id = std::to_string(package.Int("ID"));
    return HasSprite(package.shelf, "shop", "icon" + id) &&
           (id == "2001" || HasSprite(package.shelf, "shop", "bg" + id)); // no more ads: on the card of another
}

bool HasScore(const Row& sound) {
    using GameFrame::AssetPath::Lower;
    const std::string path = Lower(sound.json.value("ResPath", ""));
    return std::ranges::any_of(sound.shelf.sounds, [&](auto& name) { return path == "audio/" + Lower(name); });
}

struct RowRule {
    const char* table;
    const char* fault;
    std::function<bool(const Row&)> holds;

    bool IsBroken(const Row& row) const {
        try {
            return !holds(row);
        } catch (const Json::exception&) { // a text where a number belongs
            return true;
        }
    }
};

const RowRule RowRules[] = {
    {"ABTestConfig", "only one row is read, with \"ID\" 1", [](auto& row) { return row.place == 1 && row["ID"] == 1; }},
    {"ABTestConfig", "every array has three values, one a channel",
     [](auto& row) {
         return std::all_of(row.json.begin(), row.json.end(), [](auto& v) { return !v.is_array() || v.size() == 3; });
     }},
    {"CharacterModelConfig", "\"ID\" and \"ModelIndex\" are the row's place, from 1",
     [](auto& row) { return row["ID"] == row.place && row["ModelIndex"] == row.place; }},
    {"CharacterModelConfig", "the atlas \"loading\", \"icon\" or \"main\" lacks a picture of hers", HasPictures},
    {"CharacterModelConfig", "\"ModelName\" is \"Character_00\" and the place",
     [](auto& row) { return row["ModelName"] == fmt::format("Character_{:03}", row.place); }},
    {"CharacterModelConfig",
     "\"MakeupStep\" begins with make-up, has every big step once, 10 among them, and 8 before 6",
     [](auto& row) {
         const Steps steps = StepsOf(row.json);
         return !steps.empty() && steps[0].first != 10 && HasEachStepOnce(steps) &&
                PlaceOf(steps, 10) < long(steps.size()) && PlaceOf(steps, 8) <= PlaceOf(steps, 6);
     }},
    {"CharacterModelConfig", "a step of \"MakeupStep\" has no row in MakeupStepParamConfig",
     [](auto& row) { return HasParameters(StepsOf(row.json), row.tables); }},
    {"CharacterModelConfig", "a step of \"MakeupStep\" has no material in MakeupItemConfig", HasMaterials},
    {"MakeupStepParamConfig", "the game has no such step", [](auto& row) { return IsKnown(StepIn(row)); }},
    {"MakeupStepParamConfig", "the atlas \"main\" lacks the signs of the step, as \"3_1\" and \"3_1_1\"", HasSigns},
    {"MakeupStepParamConfig", "\"MakeupMaterialType\" or \"CanSkip\" does not fit the step",
     [](auto& row) {
         const auto material = MaterialOf(StepIn(row));
         return material == MakeupMaterialType::None ||
                (row["MakeupMaterialType"] == int(material) &&
                 row["CanSkip"] == CanSkip(StepIn(row)).value_or(row["CanSkip"] == true));
     }},
    {"MakeupStepParamConfig",
     "a painted step needs \"BrushSize\" from 0.1 to 5 and \"BrushCompleteRatio\" from 0.1 to 1",
     [](auto& row) {
         return !GameControl::IsPainted(StepIn(row)) || (IsBetween(row.json.value("BrushSize", 0.0), 0.1, 5) &&
                                                         IsBetween(row.json.value("BrushCompleteRatio", 0.0), 0.1, 1));
     }},
    {"MakeupStepParamConfig", "\"ModelScaleDuration\" and \"FocusDuration\" are above 0",
     [](auto& row) {
         return row.json.value("ModelScaleDuration", 0.0) > 0 && row.json.value("FocusDuration", 0.0) > 0;
     }},
    {"MakeupItemConfig", "unlocked by a video or a character that VideoBtnConfig has no row for",
     [](auto& row) {
         const auto [kind, value] = Unlock(row);
         return (kind != 1 && kind != 2) || Has(row.tables, "VideoBtnConfig", {{"id", value}});
     }},
    {"PhotoBgConfig", "the first row is \"background_default_1\"",
     [](auto& row) { return row.place != 1 || row["TextureName"] == "background_default_1"; }},
    {"PhotoBgConfig", "VideoBtnConfig has no row 1001, which every background asks for",
     [](auto& row) {
         return Has(row.tables, "VideoBtnConfig", {{"id", 1001}});
     }},
    {"ManicureStepConfig", "\"ID\" and \"Type\" are one number from 1 to 6",
     [](auto& row) { return row["ID"] == row["Type"] && row.Int("ID") >= 1 && row.Int("ID") <= 6; }},
    {"ManicureStepConfig", "ManicureItemConfig has no row of this \"Type\"",
     [](auto& row) {
         return Has(row.tables, "ManicureItemConfig", {{"Type", row["Type"]}});
     }},
    {"DiyColorConfig", "\"SortIndex\" 1 is white: it tints restored stickers",
     [](auto& row) {
         return row["SortIndex"] != 1 || row["RGB"] == Json({255, 255, 255});
     }},
    {"ParentRandomSystemConfig", "a father of \"Combination\" has no row, or no mixes with her", HasFamilies},
    {"BodyPartMixSystemConfig", "\"MixOrigin\" has a number for each parent, and one above 0",
     [](auto& row) {
         const Json given = row["MixOrigin"];
         return given.size() == 2 && (given[0] > 0 || given[1] > 0);
     }},
    {"BodyPartMixSystemConfig", "VideoBtnConfig has no row of its \"VideoId\"",
     [](auto& row) {
         return Has(row.tables, "VideoBtnConfig", {{"id", row["VideoId"]}});
     }},
    {"ShopConfig", "\"ProductID\" is \"Velmira2.product.prop.\" and the \"ID\"",
     [](auto& row) { return row["ProductID"] == fmt::format("Velmira2.product.prop.{}", row.Int("ID")); }},
    {"ShopConfig", "plain/ProductConfigs.xml has no such product: it can't be bought",
     [](auto& row) { return row.shelf.products.contains(row["ProductID"]); }},
    {"ShopConfig", "the atlas \"shop\" has no \"icon\" or \"bg\" with this \"ID\"", HasCard},
    {"AudioConfig", "there is no score for \"ResPath\"", HasScore},
};

// Columns that count from `first` among the rows that agree in `within`, in their order.
struct CountRule {
    const char* table;
    std::vector<const char*> within;
    const char* column;
    bool mayLeaveOut;
    std::function<int(const Row&)> first;
};

const CountRule CountRules[] = {
    // The lists of face paint and stickers begin with a cell for none. Not everybody has every piece that is drawn.
    {"MakeupItemConfig",
     {"CharacterModelIndex", "MakeupMaterialType"},
     "MakeupMaterialLocation",
     true,
     [](auto& row) { return row["MakeupMaterialType"] == 12 || row["MakeupMaterialType"] == 13 ? 0 : 1; }},
    {"ManicureItemConfig", {"Type"}, "SortIndex", false, [](auto&) { return 1; }},
};

template <class... Row> std::map<std::string, const Engine::Type*> ByName() {
    return {{std::string(Row::TypeInfo().Name()), &Row::TypeInfo()}...};
}

// What the game reads the rows into.
const auto RowTypes =
    ByName<ABTestConfig, MaterialScoreConfig, ScoreStandardConfig, ScoreStarConfig, CharacterModelConfig,
           MakeupItemConfig, MakeupStepParamConfig, ShopConfig, ChristmasSystemConfig, PhotoBgConfig,
           BannerMoudleAConfig, BodyPartMixSystemConfig, WhiteListConfig, BlackListConfig, ManicureItemConfig,
           DiyColorConfig, ManicureStepConfig, PropConfig, ParentRandomSystemConfig, AudioAttributeConfig>();

const std::pair<const char*, const char*> Unique[] = {{"MakeupItemConfig", "MakeupMaterialID"}};

template <class Visit>
void EachRow(const Tables& tables, const Shelf& shelf, const std::string& name, const Visit& visit) {
    const auto table = tables.find(name);
    if (table == tables.end()) return;
    const auto& [file, rows, lines] = table->second;
    for (size_t i = 0; i < rows.size(); ++i)
        visit(Row{rows[i], int(i) + 1, tables, shelf}, fmt::format("{}:{}", file, lines[i]));
}

void CheckColumns(const Table& table, const Engine::Type& row, Faults& faults) {
    for (auto* field : row.AllFields()) {
        const std::string name(field->name);
        const bool isThere =
            std::any_of(table.rows.begin(), table.rows.end(), [&](auto& r) { return r.contains(name); });
        if (!isThere && !table.rows.empty())
            faults.Add(fmt::format("{}:{}: no row has \"{}\", which the game reads", table.file, table.lines[0], name));
    }
}

void CheckUnique(const Tables& tables, const Shelf& shelf, const std::string& table, const char* column,
                 Faults& faults) {
    std::set<std::string> seen;
    EachRow(tables, shelf, table, [&](const Row& row, const std::string& where) {
        if (row.json.contains(column) && !seen.insert(row[column].dump()).second)
            faults.Add(fmt::format("{}: \"{}\" {} is there already", where, column, row[column].dump()));
    });
}

} // namespace

void CheckTables(const Tables& tables, const Shelf& shelf, Faults& faults) {
    for (const auto& [name, table] : tables)
        for (const char* key : {"ID", "id"}) CheckUnique(tables, shelf, name, key, faults);
    for (const auto& [name, row] : RowTypes)
        if (const auto table = tables.find(name); table != tables.end()) CheckColumns(table->second, *row, faults);
    for (const auto& [table, column] : Unique) CheckUnique(tables, shelf, table, column, faults);

    for (const auto& rule : RowRules)
        EachRow(tables, shelf, rule.table, [&](const Row& row, const std::string& where) {
            if (rule.IsBroken(row)) faults.Add(where + ": " + rule.fault);
        });

    for (const auto& rule : CountRules) {
        std::map<std::string, int> next;
        EachRow(tables, shelf, rule.table, [&](const Row& row, const std::string& where) {
            std::string group;
            for (const char* column : rule.within) group += row[column].dump() + ' ';
            const auto [expected, isFirst] = next.try_emplace(group, rule.first(row));
            const int value = row.Int(rule.column);
            const bool leavesOut = rule.mayLeaveOut && !isFirst && value > expected->second;
            if (value != expected->second && !leavesOut)
                faults.Add(fmt::format("{}: \"{}\" would be {} here: it counts upwards{}", where, rule.column,
                                       expected->second, rule.mayLeaveOut ? "" : " without gaps"));
            expected->second = value + 1;
        });
    }
}

} // namespace Pack
