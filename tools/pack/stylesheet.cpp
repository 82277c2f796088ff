#include "stylesheet.h"

#include <algorithm>
#include <regex>

namespace Pack {
namespace {

std::vector<std::string> Split(const std::string& text, const char* between) {
    const std::regex separator(between);
    return {std::sregex_token_iterator(text.begin(), text.end(), separator, -1), std::sregex_token_iterator()};
}

std::vector<std::string> Names(const std::string& selector) {
    static const std::regex name(R"([.#][\w-]+)");
    if (selector.find_first_of("([\\") != selector.npos) return {}; // not read here: always kept
    return {std::sregex_token_iterator(selector.begin(), selector.end(), name), std::sregex_token_iterator()};
}

} // namespace

Stylesheet::Stylesheet(const std::string& css) {
    static const std::regex comment(R"(/\*[^]*?\*/)");
    const std::string text = std::regex_replace(css, comment, "");
    if (text.find('@') != text.npos) {
        rules.push_back({text, {{}}});
        return;
    }
    for (const auto& rule : Split(text, "\\}")) {
        const size_t open = rule.find('{');
        if (open == rule.npos) continue;
        rules.push_back({rule + "}", {}});
        for (const auto& selector : Split(rule.substr(0, open), ",")) rules.back().selectors.push_back(Names(selector));
    }
}

std::string Stylesheet::Concerning(const std::set<std::string>& names) const {
    std::string kept;
    for (const auto& rule : rules) {
        const bool concerns = std::any_of(rule.selectors.begin(), rule.selectors.end(), [&](auto& asked) {
            return std::all_of(asked.begin(), asked.end(), [&](auto& name) { return names.contains(name); });
        });
        if (concerns) kept += rule.text;
    }
    return kept;
}

} // namespace Pack
