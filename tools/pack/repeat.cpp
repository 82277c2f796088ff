#include "repeat.h"

#include <algorithm>
#include <regex>
#include <sstream>

namespace Pack {
namespace {

std::vector<Element> Items(const std::string& each, const std::string& where, const Element& lists) {
    const auto list = std::ranges::find(lists.children, each, &Element::name);
    std::vector<Element> items;
    if (list != lists.children.end()) items = list->children;
    std::istringstream words(list == lists.children.end() ? each : list->text);
    for (std::string word; words >> word;) items.push_back({"each", where, "", {{"each", word}}, {}});
    for (size_t i = 0; i < items.size(); ++i) items[i].Set("number", std::to_string(i + 1));
    return items;
}

// False when it asks for what the item may lack and does.
bool Fill(std::string& text, const Element& item) {
    static const std::regex named(R"(\{(\w+)(\??)\})");
    std::string filled;
    for (std::smatch found; std::regex_search(text, found, named); text = found.suffix().str()) {
        const std::string name = found.str(1);
        if (found.length(2) > 0 && !item.Find(name)) return false;
        filled += found.prefix().str() + item.Need(name); // which may be for an outer item to fill
    }
    text.insert(0, filled);
    return true;
}

void Fill(Element& element, const Element& item) {
    std::erase_if(element.attributes, [&](auto& attribute) { return !Fill(attribute.second, item); });
    for (auto& child : element.children) Fill(child, item);
}

void Repeat(Element& element, const Element& lists) {
    std::vector<Element> all;
    for (auto& child : element.children) {
        Repeat(child, lists);
        const std::string each = child.Take("each");
        if (each.empty()) {
            all.push_back(std::move(child));
            continue;
        }
        for (const auto& item : Items(each, child.where, lists)) Fill(all.emplace_back(child), item);
    }
    element.children = std::move(all);
}

} // namespace

Element ReadXml(const fs::path& file, const Element& lists) {
    Element root = ParseXml(ReadFile(file), file.string());
    Repeat(root, lists);
    return root;
}

} // namespace Pack
