#pragma once
// The configuration tables: one JSON file each, {"Datas":[rows]}.

#include "bundle.h"
#include "faults.h"

#include <nlohmann/json_fwd.hpp>

namespace Pack {

struct Shelf;

nlohmann::ordered_json ParseJson(const std::string& text, const std::string& file);

// All tables as text assets; a variant without a file of its own is a copy of its table.
Entries BuildTables(const fs::path& folder, const Shelf& shelf, Faults& faults);

} // namespace Pack
