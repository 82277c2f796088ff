#include "classes.h"

#include <algorithm>
#include <regex>

namespace Pack {
namespace {

// The text between the braces that follow "class Name" or "struct Name".
std::string_view Body(std::string_view text, const std::string& name) {
    for (const char* kind : {"class ", "struct "}) {
        for (size_t at = 0; (at = text.find(kind + name, at)) != text.npos; ++at) {
            const size_t end = at + std::string_view(kind).size() + name.size();
            if (end < text.size() && (isalnum(static_cast<unsigned char>(text[end])) || text[end] == '_')) continue;
            const size_t open = text.find_first_of("{;", end);
            if (open == text.npos || text[open] == ';') continue;
            int depth = 0;
            for (size_t i = open; i < text.size(); ++i) {
                if (text[i] == '{') ++depth;
                if (text[i] == '}' && --depth == 0) return text.substr(open, i - open);
            }
        }
    }
    return {};
}

} // namespace

Classes::Classes(const fs::path& source) {
    if (!fs::exists(source)) return;
    for (const auto& file : fs::recursive_directory_iterator(source))
        if (file.path().extension() == ".h" || file.path().extension() == ".cpp") Read(ReadFile(file.path()));
}

void Classes::Read(const std::string& text) {
    static const std::regex declaration(R"(\n *(TYPE|RECORD|RECORD_OF)\((\w+)(?:,\s*([\w:]+))?)");
    static const std::regex reference(R"(\bRef<[\w:]+>+\s+(\w[\w\s,]*)[;={])"), word(R"(\w+)");
    for (std::sregex_iterator d(text.begin(), text.end(), declaration), none; d != none; ++d) {
        Class& known = classes[(*d)[2]];
        if ((*d)[1] != "RECORD") known.base = std::string((*d)[3]).substr(std::string((*d)[3]).rfind(':') + 1);
        const std::string body(Body(text, (*d)[2]));
        for (std::sregex_iterator r(body.begin(), body.end(), reference); r != none; ++r) {
            const std::string names = (*r)[1];
            for (std::sregex_iterator n(names.begin(), names.end(), word); n != none; ++n)
                known.references.insert(n->str());
        }
    }
}

bool Classes::IsReference(const std::string& name, const std::string& field) const {
    if (!Knows(name))
        return std::any_of(classes.begin(), classes.end(), [&](auto& c) { return c.second.references.contains(field); });
    for (auto known = classes.find(name); known != classes.end(); known = classes.find(known->second.base))
        if (known->second.references.contains(field)) return true;
    return false;
}

} // namespace Pack
