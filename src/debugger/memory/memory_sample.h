#pragma once
// What lives in the engine now: assets, scene objects and components, each with its size.

#include "engine/base/type.h"

namespace CommonGameModule::Debugger {

struct LivingObject {
    std::string name;
    const Type* type;
    int64_t size; // bytes, with what it holds on the graphics card
};
std::vector<LivingObject> LivingObjects();

// The order of names for a reader: below 0 when the first comes first.
int CompareNames(const std::string& a, const std::string& b);

} // namespace CommonGameModule::Debugger
