#pragma once
// Tools for texts: patterns, pieces, placeholders, versions.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace GameFrame::StringTools {

using Texts = std::vector<std::string>;

// Patterns know lookahead and lookbehind. An empty text or pattern has no match; a broken pattern throws.
std::optional<std::string> GetFirstMatch(const std::string& text, const std::string& pattern);
std::optional<Texts> GetAllMatchs(const std::string& text, const std::string& pattern);
std::optional<Texts> Split(const std::string& text, const std::string& pattern);
std::optional<std::string> Replace(const std::string& text, const std::string& pattern, const std::string& replacement);
std::string RemoveReturn(std::string_view text);

std::optional<std::string> GetExName(const std::string& text); // behind the last "."
std::string RemoveExName(const std::string& text);
std::string ChangePathFormat(std::string path);                               // "\" becomes "/"
std::string SubstringIndexOf(const std::string& text, char character, int n); // up to its n-th one, counted from 0

// Fills as many numbers as the text has placeholders: a lone "{5}" stays.
std::string Format(std::string text, const Texts& arguments);
bool IsNumber(const std::string& text);
bool IsFolderName(std::string_view text); // a single one, which doesn't lead out again
bool isNeedUpdata(const std::string& latestVersion, const std::string& currentVersion); // is the current one older?
Texts SplitStr(std::string_view text, char separator);                                  // no piece for an empty text
std::string Trim(std::string_view text);
std::string Lower(std::string text);         // the letters A to Z only
int String2Unicode(const std::string& text); // of one character: its UTF-16 code
std::vector<int> String2Unicodes(const std::string& text);

std::string Encode(const std::string& text, const std::string& encoding); // "UTF-16LE"; throws for an unknown one
std::u16string ToUtf16(std::string_view text);

} // namespace GameFrame::StringTools
