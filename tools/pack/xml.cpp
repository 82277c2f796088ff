#include "xml.h"

#include <algorithm>
#include <fmt/format.h>
#include <pugixml.hpp>
#include <sstream>

namespace Pack {
namespace {

Element Convert(const pugi::xml_node& node, const std::string& text, const std::string& file) {
    Element element{node.name(), fmt::format("{}:{}", file, LineAt(text, size_t(node.offset_debug()))),
                    node.text().get()};
    for (const auto& a : node.attributes()) {
        if (element.Find(a.name())) throw Refusal(element.where, fmt::format("\"{}\" is given twice", a.name()));
        element.attributes.emplace_back(a.name(), a.value());
    }
    for (const auto& child : node.children())
        if (child.type() == pugi::node_element) element.children.push_back(Convert(child, text, file));
    return element;
}

void Build(pugi::xml_node node, const Element& element) {
    node.set_name(element.name.c_str());
    for (const auto& [name, value] : element.attributes) node.append_attribute(name.c_str()) = value.c_str();
    if (!element.text.empty()) node.text() = element.text.c_str();
    for (const auto& child : element.children) Build(node.append_child(pugi::node_element), child);
}

auto Position(auto& attributes, std::string_view name) {
    return std::find_if(attributes.begin(), attributes.end(), [&](const auto& a) { return a.first == name; });
}

} // namespace

const std::string* Element::Find(std::string_view attribute) const {
    const auto found = Position(attributes, attribute);
    return found == attributes.end() ? nullptr : &found->second;
}

std::string Element::Get(std::string_view attribute, std::string_view otherwise) const {
    const std::string* value = Find(attribute);
    return value ? *value : std::string(otherwise);
}

const std::string& Element::Need(std::string_view attribute) const {
    if (const std::string* value = Find(attribute)) return *value;
    throw Refusal(where, fmt::format("<{}> lacks \"{}\"", name, attribute));
}

void Element::Set(std::string_view attribute, std::string value) {
    const auto found = Position(attributes, attribute);
    if (found == attributes.end())
        attributes.emplace_back(attribute, std::move(value));
    else
        found->second = std::move(value);
}

void Element::Remove(std::string_view attribute) { Take(attribute); }

std::string Element::Take(std::string_view attribute) {
    const auto found = Position(attributes, attribute);
    if (found == attributes.end()) return {};
    std::string value = std::move(found->second);
    attributes.erase(found);
    return value;
}

Element ParseXml(const std::string& text, const std::string& name) {
    pugi::xml_document document;
    if (const auto result = document.load_string(text.c_str()); !result)
        throw Refusal(fmt::format("{}:{}", name, LineAt(text, size_t(result.offset))), result.description());
    return Convert(document.document_element(), text, name);
}

std::string WriteXml(const Element& element) {
    pugi::xml_document document;
    Build(document.append_child(pugi::node_element), element);
    std::ostringstream out;
    document.save(out, "", pugi::format_raw | pugi::format_no_declaration);
    return out.str();
}

std::vector<double> Numbers(const Element& element, std::string_view attribute, size_t count) {
    const std::string& text = element.Need(attribute);
    std::vector<double> numbers;
    std::istringstream in(text);
    in.imbue(std::locale::classic());
    double number;
    char comma = ',';
    while (comma == ',' && in >> number) {
        numbers.push_back(number);
        comma = 0;
        in >> comma;
    }
    if (numbers.size() != count || comma == ',' || !in.eof())
        throw Refusal(element.where, fmt::format("{}=\"{}\" is not {} numbers", attribute, text, count));
    return numbers;
}

} // namespace Pack
