#include "kernel/text/platform_json.h"

#include <cmath>
#include <fmt/format.h>
#include <nlohmann/json.hpp>
#include <sstream>
#include <utility>

namespace GameFrame::PlatformJson {

using Tree = nlohmann::ordered_json;

namespace {

using Types::As;
template <class T> void Set(void* value, T to) { As<T>(value) = std::move(to); }

// A 32-bit float with the few digits that tell it from its neighbours, not those of the double it widens to.
Tree Short(float value) { return std::strtod(fmt::format("{}", value).c_str(), nullptr); }

Tree Numbers(std::initializer_list<float> values) {
    Tree tree = Tree::array();
    for (float value : values) tree.push_back(Short(value));
    return tree;
}

double Number(const Tree& tree) {
    if (tree.is_string()) return std::strtod(tree.get_ref<const std::string&>().c_str(), nullptr);
    return tree.is_boolean() ? tree.get<bool>() : tree.get<double>();
}

template <class T> void SetWhole(void* value, const Tree& tree) {
    if (tree.is_string()) {
        const Tree number = Tree::parse(tree.get_ref<const std::string&>(), nullptr, false);
        if (number.is_number()) SetWhole<T>(value, number);
        return;
    }
    if (tree.is_number_integer()) {
        const auto whole = tree.get<int64_t>();
        if (std::in_range<T>(whole)) Set(value, T(whole));
        return;
    }
    const double number = std::trunc(Number(tree));
    if (std::abs(number) < -double(std::numeric_limits<T>::min())) Set(value, T(number));
}

} // namespace

Tree ToTree(const Shape& shape, const void* value) {
    void* plain = const_cast<void*>(value); // the shapes' readers take what their writers take
    switch (shape.kind) {
    case Kind::Bool:
        return As<bool>(value);
    case Kind::Int32:
        return As<int32_t>(value);
    case Kind::Int64:
        return As<int64_t>(value);
    case Kind::Float:
        return Short(As<float>(value));
    case Kind::Double:
        return As<double>(value);
    case Kind::Text:
        return As<std::string>(value);
    case Kind::Enum:
        return shape.enumGet(value);
    case Kind::Nullable: {
        void* held = shape.get(plain);
        return held ? ToTree(*shape.item, held) : Tree();
    }
    case Kind::Record: {
        Tree tree = Tree::object();
        for (auto* field : shape.record()->AllFields()) {
            tree[std::string(field->name)] = ToTree(*field->shape, field->in(plain));
        }
        return tree;
    }
    case Kind::List: {
        Tree tree = Tree::array();
        for (size_t i = 0; i < shape.count(value); ++i) tree.push_back(ToTree(*shape.item, shape.at(plain, i)));
        return tree;
    }
    case Kind::Map: {
        Tree tree = Tree::object();
        for (size_t i = 0; i < shape.count(value); ++i) {
            const Tree key = ToTree(*shape.key, shape.keyAt(plain, i));
            tree[key.is_string() ? key.get<std::string>() : key.dump()] = ToTree(*shape.item, shape.at(plain, i));
        }
        return tree;
    }
    case Kind::Vec2:
        return Numbers({As<Vec2>(value).x, As<Vec2>(value).y});
    case Kind::Vec3:
        return Numbers({As<Vec3>(value).x, As<Vec3>(value).y, As<Vec3>(value).z});
    default:
        return Tree(); // what refers to the scene is not saved
    }
}

void FromTree(const Shape& shape, void* value, const Tree& tree) {
    const bool isNumber = tree.is_number() || tree.is_boolean() || tree.is_string();
    switch (shape.kind) {
    case Kind::Bool:
        if (tree.is_boolean())
            Set(value, tree.get<bool>());
        else if (tree.is_number())
            Set(value, tree.get<double>() != 0);
        break;
    case Kind::Int32:
        if (isNumber) SetWhole<int32_t>(value, tree);
        break;
    case Kind::Int64:
        if (isNumber) SetWhole<int64_t>(value, tree);
        break;
    case Kind::Float:
        if (isNumber) Set(value, float(Number(tree)));
        break;
    case Kind::Double:
        if (isNumber) Set(value, Number(tree));
        break;
    case Kind::Text:
        if (tree.is_string())
            Set(value, tree.get<std::string>());
        else if (tree.is_number() || tree.is_boolean())
            Set(value, tree.dump());
        else if (tree.is_null())
            Set(value, std::string());
        break;
    case Kind::Enum:
        if (tree.is_number())
            shape.enumSet(value, tree.get<int>());
        else if (tree.is_string()) {
            if (auto member = EnumValue(*shape.names(), tree.get_ref<const std::string&>()))
                shape.enumSet(value, *member);
        }
        break;
    case Kind::Nullable:
        if (tree.is_null())
            shape.clear(value);
        else
            FromTree(*shape.item, shape.make(value), tree);
        break;
    case Kind::Record:
        if (!tree.is_object()) break;
        for (auto* field : shape.record()->AllFields()) {
            if (auto found = tree.find(std::string(field->name)); found != tree.end()) {
                FromTree(*field->shape, field->in(value), *found);
            }
        }
        break;
    case Kind::List:
        if (!tree.is_array() && !tree.is_null()) break;
        shape.clear(value);
        for (auto& item : tree) FromTree(*shape.item, shape.append(value), item);
        break;
    case Kind::Map:
        if (!tree.is_object()) break;
        shape.clear(value);
        for (auto& [key, item] : tree.items()) {
            auto read = [&](void* to) { FromTree(*shape.key, to, key); };
            FromTree(*shape.item, shape.appendKey(value, read), item);
        }
        break;
    case Kind::Vec2:
        if (tree.is_array() && tree.size() == 2) Set(value, Vec2{tree[0], tree[1]});
        break;
    case Kind::Vec3:
        if (tree.is_array() && tree.size() == 3) Set(value, Vec3(tree[0], tree[1], tree[2]));
        break;
    default:
        break;
    }
}

std::string Write(const Shape& shape, const void* value) {
    return ToTree(shape, value).dump(-1, ' ', false, Tree::error_handler_t::replace);
}

void Read(std::string_view text, const Shape& shape, void* value) { FromTree(shape, value, Tree::parse(text)); }

void ReadFrom(char first, std::string_view text, const Shape& shape, void* value) {
    std::istringstream rest(std::string(text.substr(std::min(text.find(first), text.size()))));
    Tree tree;
    rest >> tree; // stops behind the value, where parse would complain of what follows
    FromTree(shape, value, tree);
}

} // namespace GameFrame::PlatformJson
