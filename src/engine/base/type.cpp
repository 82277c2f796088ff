/*
 * Gathers the TypeInfo functions handed over at program start and builds lookups by full and short
 * name from them on demand.
 */
#include "engine/base/type.h"

#include <map>

namespace Engine {

namespace {

// A local static, since classes register during static initialisation, whose order across files is
// not fixed.
std::vector<const Type& (*)()>& Added() {
    static auto& types = *new std::vector<const Type& (*)()>;
    return types;
}

// Described on first use, when every class has registered itself.
const std::map<std::string_view, const Type*>& All() {
    static auto& all = *new std::map<std::string_view, const Type*>;
    static size_t seen = 0;
    for (; seen < Added().size(); ++seen) {
        const Type& type = Added()[seen]();
        // The key views the text inside the Type, which must therefore outlive the map.
        all.emplace(type.fullName, &type);
    }
    return all;
}

} // namespace

void Types::Add(const Type& (*type)()) { Added().push_back(type); }

std::vector<const Field*> Type::AllFields() const {
    std::vector<const Field*> all;
    // Recursion puts the topmost base's fields first.
    if (base) all = base->AllFields();
    for (auto& field : fields) all.push_back(&field);
    return all;
}

const Type* Type::Find(std::string_view name) {
    if (auto found = All().find(name); found != All().end()) return found->second;
    static auto& shortNames = *new std::map<std::string_view, const Type*>; // nothing where two share a name
    static size_t seen = 0;
    // Rebuilt only when more types have become known. If A.Panel and B.Panel both exist, "Panel"
    // maps to null and only the full names work.
    if (seen != All().size()) {
        seen = All().size();
        shortNames.clear();
        for (auto& [full, type] : All()) {
            auto [at, isNew] = shortNames.emplace(type->Name(), type);
            if (!isNew) at->second = nullptr;
        }
    }
    auto found = shortNames.find(name);
    return found == shortNames.end() ? nullptr : found->second;
}

std::vector<const Type*> Type::DerivedFrom(const Type& base) {
    std::vector<const Type*> derived;
    for (auto& [name, type] : All()) {
        if (type != &base && type->Is(base)) derived.push_back(type);
    }
    return derived;
}

} // namespace Engine
