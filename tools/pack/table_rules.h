#pragma once
// What the game relies on in its tables and a table's author can break.

#include "faults.h"

#include <map>
#include <nlohmann/json.hpp>
#include <vector>

namespace Pack {

struct Table {
    std::string file;
    nlohmann::ordered_json rows;
    std::vector<size_t> lines; // where each row begins
};

using Tables = std::map<std::string, Table>;

struct Shelf;
void CheckTables(const Tables& tables, const Shelf& shelf, Faults& faults);

} // namespace Pack
