#include "classes.h"

#include <regex>
#include <vector>

namespace Pack {
namespace {

std::vector<std::string> Words(const std::string& text) {
    static const std::regex word(R"([\w:]+)");
    return {std::sregex_token_iterator(text.begin(), text.end(), word), std::sregex_token_iterator()};
}

// What stands in the braces after "class Name" or "struct Name".
std::string Body(const std::string& text, const std::string& name) {
    std::smatch head;
    if (!std::regex_search(text, head, std::regex("\\b(class|struct) " + name + "\\b[^;{]*\\{"))) return {};
    const size_t start = size_t(head.position() + head.length());
    int depth = 1;
    size_t end = start;
    for (; end < text.size() && depth > 0; ++end) depth += text[end] == '{' ? 1 : text[end] == '}' ? -1 : 0;
    return text.substr(start, end - start - 1);
}

// The statements of a class body, without what is in braces.
std::vector<std::string> Statements(const std::string& body) {
    std::vector<std::string> statements(1);
    int depth = 0;
    for (size_t i = 0; i < body.size(); ++i) {
        if (body[i] == '{') ++depth;
        if (depth == 0 && body[i] != ';') statements.back() += body[i];
        bool ends = depth == 0 && body[i] == ';';
        if (body[i] == '}' && --depth == 0) { // a function's end, or an initial value's
            const size_t next = body.find_first_not_of(" \n", i + 1);
            ends = next != body.npos && body[next] != ',' && body[next] != ';';
        }
        if (ends) statements.emplace_back();
    }
    return statements;
}

// "float a = 1, b" declares two names of the type float.
void ReadDeclaration(const std::string& statement, std::map<std::string, std::string>& fields) {
    static const std::regex form(R"(^\s*([\w:]+(<[^=;()]*>)?)\s+(\w[^]*)$)"), name(R"((^|,)\s*(\w+)\s*(?=[,=]|$))");
    std::smatch parts;
    if (!std::regex_match(statement, parts, form)) return;
    const std::string names = parts[3];
    for (std::sregex_iterator n(names.begin(), names.end(), name), none; n != none; ++n)
        if (const auto field = fields.find((*n)[2]); field != fields.end()) field->second = parts[1];
}

} // namespace

Classes::Classes(const fs::path& source) {
    static const std::regex comment("//[^\n]*");
    // The engine's own first: a class of the game that shares its name with one of them is not meant.
    for (const fs::path& folder : {source / "engine", source}) {
        if (!fs::exists(folder)) continue;
        for (const auto& file : fs::recursive_directory_iterator(folder))
            if (file.path().extension() == ".h" || file.path().extension() == ".cpp")
                Read(std::regex_replace(ReadFile(file.path()), comment, ""));
    }
}

void Classes::Read(const std::string& text) {
    static const std::regex declaration(R"(\n *(TYPE|SHARED_TYPE|RECORD|RECORD_OF)\(([^()]*)\))"),
        boundary(R"(\b(public|protected|private):|\b[A-Z_]+\([^()]*\))");
    for (std::sregex_iterator d(text.begin(), text.end(), declaration), none; d != none; ++d) {
        auto words = Words((*d)[2]);
        if (words.empty() || classes.contains(words[0])) continue;
        Class& known = classes[words[0]];
        size_t first = 1;
        if ((*d)[1] != "RECORD" && words.size() > 1) known.base = words[first++];
        known.base.erase(0, known.base.rfind(':') + 1);
        for (size_t i = first; i < words.size(); ++i) known.fields.emplace(words[i], "");
        for (const auto& statement : Statements(std::regex_replace(Body(text, words[0]), boundary, ";")))
            ReadDeclaration(statement, known.fields);
    }
}

std::string Classes::TypeOf(const std::string& name, const std::string& field) const {
    for (auto known = classes.find(name); known != classes.end(); known = classes.find(known->second.base))
        if (const auto found = known->second.fields.find(field); found != known->second.fields.end())
            return found->second.empty() ? "?" : found->second;
    return {};
}

} // namespace Pack
