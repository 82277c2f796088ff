#include "kernel/text/json.h"

#include "kernel/text/string_tools.h"

#include <cstring>
#include <memory>

namespace GameFrame {

namespace {

using Types::As;

// A quotation mark and line breaks would end the text for the reader. Every other character, "\" included, is itself.
constexpr std::pair<char, std::string_view> Marks[] = {{'"', "\\u0022"}, {'\r', "\\u000d"}, {'\n', "\\u000a"}};

std::string Marked(const std::string& text) {
    std::string marked;
    for (char c : text) {
        auto mark = std::find_if(std::begin(Marks), std::end(Marks), [&](auto& m) { return m.first == c; });
        if (mark == std::end(Marks))
            marked += c;
        else
            marked += mark->second;
    }
    return marked;
}

std::string Unmarked(std::string text) {
    for (auto& [c, mark] : Marks) {
        for (auto at = text.find(mark); at != std::string::npos; at = text.find(mark, at + 1))
            text.replace(at, mark.size(), 1, c);
    }
    return text;
}

JsonPtr Node(std::string type, std::string value = "") {
    auto node = std::make_shared<JsonData>();
    node->Type = std::move(type);
    node->Value = std::move(value);
    return node;
}

class Scanner {
public:
    explicit Scanner(const std::string& text) : text(text) {}

    JsonPtr Value() {
        const char c = Next();
        if (c != '{' && c != '[') return Scalar(c);
        if (++depth > Deepest) throw std::invalid_argument("nested too deeply");
        auto node = c == '{' ? Object() : Array();
        --depth;
        return node;
    }

private:
    char Next() {
        while (at < text.size() && text[at] == ' ') ++at;
        return at < text.size() ? text[at++] : 0;
    }

    // One wrong bit makes each of the two brackets the other.
    static bool IsEnd(char c) { return !c || c == ']' || c == '}'; }

    JsonPtr Object() {
        auto node = Node(DataType::OBJECT);
        for (char c = Next(); !IsEnd(c); c = Next()) {
            if (c == ',') continue;
            std::string key;
            for (; c && c != ':' && c != '}'; c = at < text.size() ? text[at++] : 0) {
                if (c != '"' && c != '{') key += c;
            }
            key = Unmarked(StringTools::Trim(key));
            if (key.empty()) break;
            node->Members[key] = Value();
        }
        return node;
    }

    JsonPtr Array() {
        auto node = Node(DataType::ARRAY);
        while (true) {
            const char c = Next();
            if (IsEnd(c)) return node;
            if (c == ',') continue;
            --at;
            if (auto item = Value()) node->Items.push_back(item);
        }
    }

    JsonPtr Scalar(char first) {
        if (first == '"') {
            const size_t end = std::min(text.find('"', at), text.size());
            auto node = Node(DataType::STRING, Unmarked(text.substr(at, end - at)));
            at = end + 1;
            return node;
        }
        if (first == '}' || first == ']') {
            --at;
            return nullptr;
        }
        const size_t end = std::min(text.find_first_of("\",}]", at), text.size());
        const std::string whole = StringTools::Lower(first + text.substr(at, end - at)),
                          word = StringTools::Trim(whole);
        at = end;
        if (whole.starts_with('n')) return nullptr;
        if (whole.starts_with('t') || whole.starts_with('f'))
            return Node(DataType::BOOL, word == "true" ? "true" : "false");
        char* after = nullptr;
        const double number = std::strtod(word.c_str(), &after);
        if (word.empty() || after != word.c_str() + word.size()) throw std::invalid_argument("no number: " + word);
        const bool isWhole = word.find_first_not_of("-0123456789") == std::string::npos;
        return Node(DataType::NUMBER, isWhole ? word : NumberText(number));
    }

    static constexpr int Deepest = 100;
    const std::string& text;
    size_t at = 0;
    int depth = 0;
};

double Number(const std::string& text) {
    size_t used = 0;
    const double value = std::stod(text, &used);
    if (used != text.size()) throw std::invalid_argument("no number: " + text);
    return value;
}

template <class T> T Whole(const std::string& text) {
    size_t used = 0;
    const long long value = std::stoll(text, &used);
    if (used != text.size() || value != T(value)) throw std::invalid_argument("no whole number of this size: " + text);
    return T(value);
}

} // namespace

void Json::Bind(const Shape& shape, void* value, const JsonData& node) {
    switch (shape.kind) {
    case Kind::Bool:
        As<bool>(value) = node.ToBool();
        break;
    case Kind::Int32:
        As<int32_t>(value) = Whole<int32_t>(node.Value);
        break;
    case Kind::Int64:
        As<int64_t>(value) = Whole<int64_t>(node.Value);
        break;
    case Kind::Float:
        As<float>(value) = float(Number(node.Value));
        break;
    case Kind::Double:
        As<double>(value) = Number(node.Value);
        break;
    case Kind::Text:
        As<std::string>(value) = node.Value;
        break;
    case Kind::Nullable:
        Bind(*shape.item, shape.make(value), node);
        break;
    case Kind::List:
        shape.clear(value); // of what the field begins with
        for (auto& item : node.Items) Bind(*shape.item, shape.append(value), *item);
        break;
    case Kind::Map:
        if (!node.Members.empty()) shape.clear(value);
        for (auto& [key, member] : node.Members) {
            if (!member) continue;
            auto read = [&](void* to) { Bind(*shape.key, to, *Node(DataType::STRING, key)); };
            Bind(*shape.item, shape.appendKey(value, read), *member);
        }
        break;
    case Kind::Record:
        for (auto* field : shape.record()->AllFields()) {
            auto member = node.Members.find(std::string(field->name));
            if (member != node.Members.end() && member->second) Bind(*field->shape, field->in(value), *member->second);
        }
        break;
    default:
        break;
    }
}

void Json::Write(const Shape& shape, const void* value, std::string& text) {
    void* plain = const_cast<void*>(value);
    auto separate = [&](bool& isFirst) {
        if (!std::exchange(isFirst, false)) text += ',';
    };
    bool isFirst = true;
    switch (shape.kind) {
    case Kind::Bool:
        text += As<bool>(value) ? "true" : "false";
        break;
    case Kind::Int32:
        text += std::to_string(As<int32_t>(value));
        break;
    case Kind::Int64:
        text += std::to_string(As<int64_t>(value));
        break;
    case Kind::Float:
        text += NumberText(As<float>(value));
        break;
    case Kind::Double:
        text += NumberText(As<double>(value));
        break;
    case Kind::Text:
        text += '"' + Marked(As<std::string>(value)) + '"';
        break;
    case Kind::Nullable:
        if (void* held = shape.get(plain))
            Write(*shape.item, held, text);
        else
            text += "null";
        break;
    case Kind::List:
        text += '[';
        for (size_t i = 0; i < shape.count(value); ++i) {
            void* item = shape.at(plain, i);
            if (shape.item->kind == Kind::Nullable && !shape.item->get(item)) {
                throw std::invalid_argument("a list with an empty element would come back shorter");
            }
            separate(isFirst);
            Write(*shape.item, item, text);
        }
        text += ']';
        break;
    case Kind::Map:
        text += '{';
        for (size_t i = 0; i < shape.count(value); ++i) {
            if (shape.item->kind == Kind::Nullable && !shape.item->get(shape.at(plain, i))) continue;
            separate(isFirst);
            Write(*shape.key, shape.keyAt(plain, i), text);
            text += ':';
            Write(*shape.item, shape.at(plain, i), text);
        }
        text += '}';
        break;
    case Kind::Record:
        text += '{';
        for (auto* field : shape.record()->AllFields()) {
            separate(isFirst);
            text += '"' + std::string(field->name) + "\":";
            Write(*field->shape, field->in(plain), text);
        }
        text += '}';
        break;
    default:
        break;
    }
}

namespace {
// A line break goes with the blank behind it.
std::string OneLine(std::string text) {
    for (const char* lineBreak : {"\r ", "\n ", "\r", "\n"}) {
        const size_t length = std::strlen(lineBreak);
        for (size_t at = 0; (at = text.find(lineBreak, at)) != std::string::npos;) text.erase(at, length);
    }
    return text;
}
} // namespace

JsonPtr Json::ToObject(const std::string& text) {
    const std::string oneLine = OneLine(text);
    try {
        const auto root = Scanner(oneLine).Value();
        return root && (root->Type == DataType::OBJECT || root->Type == DataType::ARRAY) ? root : nullptr;
    } catch (const std::invalid_argument&) { return nullptr; }
}

std::string Json::ToJson(const JsonPtr& tree) {
    if (!tree) return "null";
    if (tree->Type == DataType::STRING) return '"' + Marked(tree->Value) + '"';
    if (tree->Type != DataType::OBJECT && tree->Type != DataType::ARRAY) return tree->Value;
    std::string text;
    for (auto& [key, member] : tree->Members) text += ",\"" + Marked(key) + "\":" + ToJson(member);
    for (auto& item : tree->Items) text += ',' + ToJson(item);
    text.erase(0, 1);
    return tree->Type == DataType::OBJECT ? '{' + text + '}' : '[' + text + ']';
}

std::string JsonTools::GetDataType(const Shape& shape) {
    switch (shape.kind) {
    case Kind::Int32:
    case Kind::Int64:
    case Kind::Float:
    case Kind::Double:
        return DataType::NUMBER;
    case Kind::Text:
        return DataType::STRING;
    case Kind::Bool:
        return DataType::BOOL;
    case Kind::Map:
        return DataType::DICTIONARY;
    case Kind::List:
        return DataType::ARRAY;
    case Kind::Record:
        return DataType::OBJECT;
    case Kind::Nullable:
        return GetDataType(*shape.item);
    default:
        return DataType::OTHER;
    }
}

void JsonData::SetScalar(std::string type, std::string value) {
    Type = std::move(type);
    Value = std::move(value);
}

void JsonData::SetValue(std::vector<JsonPtr> items) {
    Type = DataType::ARRAY;
    Items = std::move(items);
}

std::vector<std::string> JsonData::GetKeys() const {
    std::vector<std::string> keys;
    for (auto& [key, member] : Members) keys.push_back(key);
    return keys;
}

JsonPtr JsonData::Get(const std::string& key) const {
    const auto found = Members.find(key);
    return found == Members.end() ? nullptr : found->second;
}

int JsonData::ToInt() const { return Value.empty() ? 0 : Whole<int>(Value); }
float JsonData::ToFloat() const { return Value.empty() ? 0 : float(Number(Value)); }
bool JsonData::ToBool() const { return StringTools::Lower(Value) == "true"; }

Engine::Value JsonData::ToValue() const {
    if (Type == DataType::ARRAY) return Items;
    if (Type == DataType::BOOL) return ToBool();
    if (Type == DataType::NUMBER) return ToFloat();
    return Value;
}

} // namespace GameFrame
