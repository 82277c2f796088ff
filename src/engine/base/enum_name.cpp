/*
 * Turns the compiler's spelling of a template's value list into pairs of value and name, and
 * searches such a list in either direction. Text that matches no name is tried as a decimal
 * number.
 */
#include "engine/base/enum_name.h"

#include "engine/base/numbers.h"

namespace Engine {

std::vector<EnumNames::Member> EnumNames::Read(std::string_view spelled) {
    // "… [E = Engine::Ease, V = <(Engine::Ease)-16, …, Engine::Ease::Default, …>]"
    std::vector<Member> members;
    // The 5 is the length of "V = <", so the text now begins with the entry for Lowest.
    spelled.remove_prefix(spelled.rfind("V = <") + 5);
    for (int value = Lowest; !spelled.empty(); ++value) {
        const auto end = spelled.find_first_of(",>");
        const auto one = spelled.substr(0, end);
        // A cast stands for a value without a member; it is skipped but still counted by the loop.
        if (!one.starts_with('(')) members.push_back({value, one.substr(one.rfind(':') + 1)});
        // Skips ", " between entries; at the last one it takes ">]" and leaves nothing, which ends
        // the loop.
        spelled.remove_prefix(std::min(end, spelled.size() - 2) + 2);
    }
    return members;
}

std::string EnumText(const std::vector<EnumNames::Member>& names, int value) {
    for (auto& member : names) {
        if (member.value == value) return std::string(member.name);
    }
    return std::to_string(value);
}

std::optional<int> EnumValue(const std::vector<EnumNames::Member>& names, std::string_view text) {
    for (auto& member : names) {
        if (member.name == text) return member.value;
    }
    return ToNumber<int>(text);
}

} // namespace Engine
