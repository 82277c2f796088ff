#include "kernel/text/string_tools.h"

#include "engine/base/numbers.h"

#include <unicode/regex.h>
#include <unicode/ucnv.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace GameFrame::StringTools {

namespace {

// The library wants to know how far back a lookbehind reaches: "+" and "*" in it mean up to 255 times.
std::string WithLimits(std::string pattern) {
    int depth = 0; // of open groups, counted from the lookbehind
    bool isSet = false;
    for (size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        if (c == '\\') {
            ++i; // what follows stands for itself
        } else if (isSet || c == '[') {
            isSet = c != ']';
        } else if (c == '(') {
            depth += depth > 0 || pattern.compare(i, 4, "(?<=") == 0 || pattern.compare(i, 4, "(?<!") == 0;
        } else if (c == ')') {
            depth -= depth > 0;
        } else if (depth > 0 && (c == '+' || c == '*')) {
            pattern.replace(i, 1, c == '+' ? "{1,255}" : "{0,255}");
        }
    }
    return pattern;
}

// Of what is special in the library's replacements, only "$1" is in ours.
std::string Plain(const std::string& replacement) {
    std::string plain;
    for (size_t i = 0; i < replacement.size(); ++i) {
        const bool isGroup = i + 1 < replacement.size() && replacement[i + 1] >= '0' && replacement[i + 1] <= '9';
        if (replacement[i] == '\\' || (replacement[i] == '$' && !isGroup)) plain += '\\';
        plain += replacement[i];
    }
    return plain;
}

class Pattern {
public:
    Pattern(const std::string& pattern, const std::string& text) : input(icu::UnicodeString::fromUTF8(text)) {
        UErrorCode status = U_ZERO_ERROR;
        const auto limited = icu::UnicodeString::fromUTF8(WithLimits(pattern));
        matcher = std::make_unique<icu::RegexMatcher>(limited, input, 0, status);
        if (U_FAILURE(status)) throw std::invalid_argument("broken pattern: " + pattern);
    }
    bool Next() { return matcher->find(); }
    std::string Group(int group = 0) {
        UErrorCode status = U_ZERO_ERROR;
        return Utf8(matcher->group(group, status));
    }
    int Groups() const { return matcher->groupCount(); }
    int Start() const {
        UErrorCode status = U_ZERO_ERROR;
        return matcher->start(status);
    }
    int End() const {
        UErrorCode status = U_ZERO_ERROR;
        return matcher->end(status);
    }
    std::string Piece(int from, int to) const { return Utf8(input.tempSubStringBetween(from, to)); }
    int Length() const { return input.length(); }
    std::string ReplaceAll(const std::string& with) {
        UErrorCode status = U_ZERO_ERROR;
        const auto replaced = matcher->replaceAll(icu::UnicodeString::fromUTF8(Plain(with)), status);
        if (U_FAILURE(status)) throw std::invalid_argument("broken replacement: " + with);
        return Utf8(replaced);
    }

private:
    static std::string Utf8(const icu::UnicodeString& text) {
        std::string utf8;
        return text.toUTF8String(utf8);
    }
    icu::UnicodeString input;
    std::unique_ptr<icu::RegexMatcher> matcher;
};

} // namespace

std::optional<Texts> GetAllMatchs(const std::string& text, const std::string& pattern) {
    if (text.empty() || pattern.empty()) return std::nullopt;
    Texts matches;
    for (Pattern p(pattern, text); p.Next();) matches.push_back(p.Group());
    return matches.empty() ? std::nullopt : std::optional(matches);
}

std::optional<std::string> GetFirstMatch(const std::string& text, const std::string& pattern) {
    if (text.empty() || pattern.empty()) return std::nullopt;
    Pattern p(pattern, text);
    if (!p.Next()) return std::nullopt;
    const std::string match = p.Group();
    return match.empty() ? std::nullopt : std::optional(match);
}

std::optional<Texts> Split(const std::string& text, const std::string& pattern) {
    if (text.empty() || pattern.empty()) return std::nullopt;
    Texts pieces;
    Pattern p(pattern, text);
    int from = 0;
    while (p.Next()) {
        pieces.push_back(p.Piece(from, p.Start()));
        for (int group = 1; group <= p.Groups(); ++group) pieces.push_back(p.Group(group));
        from = p.End();
    }
    pieces.push_back(p.Piece(from, p.Length()));
    return pieces;
}

std::optional<std::string> Replace(const std::string& text, const std::string& pattern,
                                   const std::string& replacement) {
    if (text.empty() || pattern.empty() || replacement.empty()) return std::nullopt;
    return Pattern(pattern, text).ReplaceAll(replacement);
}

std::string RemoveReturn(std::string_view text) {
    std::string result(text);
    std::erase_if(result, [](char c) { return c == '\r' || c == '\n'; });
    return result;
}

std::optional<std::string> GetExName(const std::string& text) {
    const auto dot = text.rfind('.');
    return dot == std::string::npos || dot + 1 == text.size() ? std::nullopt : std::optional(text.substr(dot + 1));
}

std::string RemoveExName(const std::string& text) {
    const auto dot = text.rfind('.');
    return dot == std::string::npos || dot == 0 ? text : text.substr(0, dot);
}

std::string ChangePathFormat(std::string path) {
    std::replace(path.begin(), path.end(), '\\', '/');
    return path;
}

std::string SubstringIndexOf(const std::string& text, char character, int n) {
    if (n < 0) return text;
    size_t last = std::string::npos;
    for (size_t at = text.find(character); at != std::string::npos; at = text.find(character, at + 1)) {
        last = at;
        if (n-- == 0) break;
    }
    return text.substr(0, last);
}

std::string Format(std::string text, const Texts& arguments) {
    const auto places = GetAllMatchs(text, "\\{[0-9]+\\}");
    const size_t count = std::min(places ? places->size() : 0, arguments.size());
    for (size_t i = 0; i < count; ++i) {
        const std::string place = "{" + std::to_string(i) + "}";
        for (size_t at = text.find(place); at != std::string::npos; at = text.find(place, at + arguments[i].size())) {
            text.replace(at, place.size(), arguments[i]);
        }
    }
    return text;
}

bool IsNumber(const std::string& text) {
    const size_t from = text.starts_with('-') ? 1 : 0;
    const size_t point = std::min(text.find('.'), text.size());
    auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    return point > from && std::all_of(text.begin() + from, text.begin() + point, isDigit) &&
           std::all_of(text.begin() + std::min(point + 1, text.size()), text.end(), isDigit);
}

bool IsFolderName(std::string_view text) {
    return !text.empty() && text != "." && text != ".." && text.find_first_of("/\\") == std::string_view::npos;
}

bool isNeedUpdata(const std::string& latestVersion, const std::string& currentVersion) {
    if (currentVersion.empty()) return true;
    const Texts latest = SplitStr(latestVersion, '.'), current = SplitStr(currentVersion, '.');
    for (size_t i = 0; i < std::max(latest.size(), current.size()); ++i) {
        const int l = i < latest.size() ? Engine::ToNumber<int>(latest[i]).value() : 0;
        const int c = i < current.size() ? Engine::ToNumber<int>(current[i]).value() : 0;
        if (c != l) return c < l;
    }
    return false;
}

Texts SplitStr(std::string_view text, char separator) {
    Texts pieces;
    if (text.empty()) return pieces;
    for (size_t to; (to = text.find(separator)) != std::string_view::npos; text.remove_prefix(to + 1)) {
        pieces.emplace_back(text.substr(0, to));
    }
    pieces.emplace_back(text);
    return pieces;
}

std::string Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const auto from = text.find_first_not_of(blanks);
    if (from == std::string_view::npos) return "";
    return std::string(text.substr(from, text.find_last_not_of(blanks) - from + 1));
}

std::string Lower(std::string text) {
    for (char& c : text) {
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    }
    return text;
}

std::u16string ToUtf16(std::string_view text) {
    const auto wide = icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), int32_t(text.size())));
    return {wide.getBuffer(), size_t(wide.length())};
}

std::string Encode(const std::string& text, const std::string& encoding) {
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<UConverter, void (*)(UConverter*)> converter(ucnv_open(encoding.c_str(), &status),
                                                                       ucnv_close);
    const auto wide = icu::UnicodeString::fromUTF8(text);
    std::string bytes(size_t(UCNV_GET_MAX_BYTES_FOR_STRING(wide.length(), 4)), 0);
    bytes.resize(size_t(wide.extract(bytes.data(), int32_t(bytes.size()), converter.get(), status)));
    if (U_FAILURE(status)) throw std::invalid_argument("no encoding: " + encoding);
    return bytes;
}

int String2Unicode(const std::string& text) {
    uint32_t code = 0, factor = 1;
    for (char16_t unit : ToUtf16(text)) {
        code += unit * factor;
        factor *= 65536;
    }
    return int(code);
}

std::vector<int> String2Unicodes(const std::string& text) {
    const auto units = ToUtf16(text);
    return {units.begin(), units.end()};
}

} // namespace GameFrame::StringTools
