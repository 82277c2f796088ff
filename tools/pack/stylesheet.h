#pragma once
// A stylesheet from which a part takes only the rules that concern it, so that it is drawn anew only when one of its
// own rules changes.

#include <set>
#include <string>
#include <vector>

namespace Pack {

class Stylesheet {
public:
    Stylesheet() = default;
    explicit Stylesheet(const std::string& css);
    // The rules that can apply where there are these names: ".class", "#id".
    std::string Concerning(const std::set<std::string>& names) const;

private:
    struct Rule {
        std::string text;
        std::vector<std::vector<std::string>> selectors; // the names that each asks for
    };
    std::vector<Rule> rules;
};

} // namespace Pack
