#pragma once
// JSON of records by their field lists: compact, members in the order of declaration, null for absent texts and lists.
// Reading leaves absent members as the record was made, and raises an error for text that is no JSON.

#include "engine/base/type.h"

#include <nlohmann/json_fwd.hpp>

namespace GameFrame::PlatformJson {

nlohmann::ordered_json ToTree(const Shape& shape, const void* value);
// A value that doesn't fit its field leaves the field as it is.
void FromTree(const Shape& shape, void* value, const nlohmann::ordered_json& tree);

std::string Write(const Shape& shape, const void* value);
void Read(std::string_view text, const Shape& shape, void* value);

template <class T> std::string Write(const T& value) { return Write(Types::ShapeOf<T>(), &value); }
template <class T> T Read(std::string_view text) {
    T value{};
    Read(text, Types::ShapeOf<T>(), &value);
    return value;
}

// The one value that begins at the text's first such character, "{" or "[": configuration texts may have something in
// front of it and behind it.
void ReadFrom(char first, std::string_view text, const Shape& shape, void* value);
template <class T> T ReadFrom(char first, std::string_view text) {
    T value{};
    ReadFrom(first, text, Types::ShapeOf<T>(), &value);
    return value;
}

} // namespace GameFrame::PlatformJson
