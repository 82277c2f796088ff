#pragma once
// XML elements that know where they were written, so that a refusal can say so.

#include "files.h"

#include <vector>

namespace Pack {

struct Element {
    std::string name, where, text;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<Element> children;

    const std::string* Find(std::string_view attribute) const;
    std::string Get(std::string_view attribute, std::string_view otherwise = "") const;
    const std::string& Need(std::string_view attribute) const; // refuses when it is not there
    void Set(std::string_view attribute, std::string value);
    void Remove(std::string_view attribute);
    std::string Take(std::string_view attribute); // its value, removed; empty when it is not there
};

// `name` is the file's name in refusals.
Element ParseXml(const std::string& text, const std::string& name);
std::string WriteXml(const Element& element);

// "1,2.5" as numbers; refuses other counts than `count`.
std::vector<double> Numbers(const Element& element, std::string_view attribute, size_t count);

} // namespace Pack
