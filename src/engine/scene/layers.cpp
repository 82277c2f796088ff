/*
 * Looks a name up in a list kept for the whole run, with "Default" at 0; an unknown name is
 * appended, so the first gets 1.
 */
#include "engine/scene/layers.h"

#include "engine/base/numbers.h"

#include <algorithm>
#include <vector>

namespace Engine::Layers {

int Named(const std::string& name) {
    if (const auto number = ToNumber<int>(name)) return *number;
    static auto& names = *new std::vector<std::string>{"Default"};
    const auto found = std::ranges::find(names, name);
    const int index = int(found - names.begin());
    if (found == names.end()) names.push_back(name);
    return index;
}

} // namespace Engine::Layers
