#include "resources/bundles/patch_manifest.h"

#include "kernel/text/string_tools.h"
#include "kernel/tools/clog.h"

#include <charconv>

namespace GameFrame {

namespace {

template <class N> N Number(const std::string& field) {
    const std::string text = StringTools::Trim(field);
    N number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) {
        throw std::runtime_error("\"" + field + "\" is no number that fits");
    }
    return number;
}

} // namespace

std::string PatchElement::GetFileString() const {
    return Format("{0}|{1}|{2}|{3}|{4}", EName, ObfuscatorName, MD5, Size, Version);
}

PatchManifest::PatchManifest(const std::string& text) {
    if (text.empty()) {
        CLog::AssetBundlesLog("清单文件为空");
        return;
    }
    const auto lines = StringTools::SplitStr(text, '\n');
    for (size_t i = 0; i < lines.size(); ++i) {
        try {
            i == 0 ? ReadHeader(lines[i]) : ReadEntry(lines[i]);
        } catch (const std::exception& error) {
            throw std::runtime_error(Format("line {0} of the bundle list: {1}", i + 1, error.what()));
        }
    }
}

void PatchManifest::ReadHeader(const std::string& line) {
    const auto fields = StringTools::SplitStr(line, '|');
    if (fields.size() < 2) throw std::runtime_error("the header has less than two fields");
    ResourceVersion = Number<int>(fields[0]);
    ResourceVersionData = fields[1];
    IsEncrypAB = fields.size() >= 4;
    if (IsEncrypAB) RandomSeed = fields[3];
}

void PatchManifest::ReadEntry(const std::string& line) {
    const auto fields = StringTools::SplitStr(line, '|');
    if (fields.size() < 4) return;
    const int version = fields.size() == 5 ? Number<int>(fields[4]) : ResourceVersion;
    const PatchElement element{fields[0], fields[1], fields[2], Number<uint64_t>(fields[3]), version};
    if (!DicPatchInfo.emplace(element.EName, element).second) {
        throw std::runtime_error("\"" + element.EName + "\" stands there twice");
    }
}

const PatchElement* PatchManifest::TryGetValue(const std::string& name) const {
    auto found = DicPatchInfo.find(name);
    return found == DicPatchInfo.end() ? nullptr : &found->second;
}

bool PatchManifest::ContainsByMD5(const PatchElement& element) const {
    auto* known = TryGetValue(element.EName);
    return known && known->MD5 == element.MD5;
}

int PatchManifest::CheckVer(const PatchElement& element) const {
    auto* known = TryGetValue(element.EName);
    if (!known || known->Version < element.Version) return 1;
    return known->Version == element.Version ? 0 : 2;
}

} // namespace GameFrame
