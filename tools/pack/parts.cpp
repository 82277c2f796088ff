#include "parts.h"

#include <fmt/format.h>

namespace Pack {
namespace {

constexpr int Deepest = 20;

bool IsLetter(char c) { return isalpha(static_cast<unsigned char>(c)) || c == '_'; }

// "$name" is replaced by the attribute of the <use>; "$name|default" runs to the end of the text.
std::string Fill(std::string_view text, const Element& use, const std::string& where) {
    std::string filled;
    while (!text.empty()) {
        const size_t dollar = text.find('$');
        filled += text.substr(0, dollar);
        if (dollar == text.npos) break;
        text.remove_prefix(dollar + 1);
        if (text.empty() || !IsLetter(text[0])) {
            filled += '$';
            continue;
        }
        size_t end = 0;
        while (end < text.size() && (IsLetter(text[end]) || isdigit(static_cast<unsigned char>(text[end])))) ++end;
        const std::string name(text.substr(0, end));
        text.remove_prefix(end);
        const std::string* value = use.Find(name);
        if (text.starts_with('|')) {
            filled += value ? *value : Fill(text.substr(1), use, where);
            break;
        }
        if (!value) throw Refusal(use.where, fmt::format("the part at {} asks for \"{}\"", where, name));
        filled += *value;
    }
    return filled;
}

void FillAll(Element& element, const Element& use) {
    for (auto& attribute : element.attributes) attribute.second = Fill(attribute.second, use, element.where);
    element.text = Fill(element.text, use, element.where);
    for (auto& child : element.children) FillAll(child, use);
}

void Replace(Element& element, const Layouts& layouts, int depth);

// The part that a <use> names, filled and overridden by it.
Element Part(const Element& use, const Layouts& layouts, int depth) {
    const auto written = layouts.find("parts/" + use.Need("part"));
    if (written == layouts.end()) throw Refusal(use.where, fmt::format("there is no part \"{}\"", use.Get("part")));
    if (depth > Deepest) throw Refusal(use.where, "parts use each other without end");
    Element part = written->second;
    FillAll(part, use);
    Replace(part, layouts, depth + 1);
    for (const std::string_view name : NodeAttributes)
        if (const std::string* value = use.Find(name)) part.Set(name, *value);
    part.children.insert(part.children.end(), use.children.begin(), use.children.end());
    return part;
}

void Replace(Element& element, const Layouts& layouts, int depth) {
    for (auto& child : element.children) Replace(child, layouts, depth);
    if (element.name == "use") element = Part(element, layouts, depth);
}

} // namespace

void PutPartsInPlace(Element& element, const Layouts& layouts) { Replace(element, layouts, 0); }

} // namespace Pack
