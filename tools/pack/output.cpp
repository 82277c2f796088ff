#include "output.h"

#include "engine/text/font_faces.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/md5.h"
#include "kernel/saving/xxtea.h"
#include "parallel.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace Pack {
namespace {

using GameFrame::AppSetting;
using GameFrame::XXTEAHelper;
using GameFrame::MD5Utils::MD5;

constexpr const char* Game = "Velmira2"; // names the folder of the bundles, and their manifest
constexpr int Version = 1;

Bundle Manifest(const std::vector<Bundle>& bundles) {
    nlohmann::ordered_json manifest = nlohmann::ordered_json::object();
    for (const auto& bundle : bundles)
        if (!bundle.raw) manifest[bundle.name] = bundle.needs;
    return {Game, {{"AssetBundleManifest.manifest", manifest.dump()}}};
}

// What stands before an enciphered bundle; nobody reads it back.
std::string Header(const std::string& bundle) {
    const std::string digest = MD5(bundle);
    std::string header;
    while (header.size() < AppSetting::BundleOffset) header += digest;
    return XXTEAHelper::Encrypt(std::string(header.rbegin(), header.rend()), GENERAL_KEY)
        .substr(0, AppSetting::BundleOffset);
}

std::string Encipher(const std::string& name, const std::string& bundle, const std::string& key) {
    return name.starts_with("data/") ? XXTEAHelper::Encrypt(bundle, key) : Header(bundle) + bundle;
}

void RemoveOthers(const fs::path& folder, const std::set<fs::path>& written) {
    std::vector<fs::path> others;
    for (const auto& file : fs::recursive_directory_iterator(folder))
        if (file.is_regular_file() && !written.contains(file.path())) others.push_back(file.path());
    for (const auto& file : others) fs::remove(file);
}

void WriteBundles(std::vector<Bundle> bundles, const fs::path& folder, bool cipher) {
    bundles.push_back(Manifest(bundles));
    std::string key; // of this build
    for (const auto& bundle : bundles)
        if (bundle.name.starts_with("data/")) key = MD5(Zip(bundle.entries)).substr(0, 8);

    std::vector<std::string> lines(bundles.size());
    InParallel(bundles.size(), [&](size_t i) {
        const Bundle& bundle = bundles[i];
        std::string bytes = bundle.raw ? bundle.entries.begin()->second : Zip(bundle.entries);
        if (cipher && !bundle.raw) bytes = Encipher(bundle.name, bytes, key);
        WriteIfChanged(folder / bundle.name, bytes);
        lines[i] = fmt::format("{0}|{0}|{1}|{2}|{3}\n", bundle.name, MD5(bytes), bytes.size(), Version);
    });
    std::string list = cipher ? fmt::format("{}|{}||{}\n", Version, Game, key) : fmt::format("{}|{}\n", Version, Game);
    for (const auto& line : lines) list += line;
    WriteIfChanged(folder / AppSetting::ABFiles, XXTEAHelper::Encrypt(list, GENERAL_KEY));

    std::set<fs::path> written = {folder / AppSetting::ABFiles};
    for (const auto& bundle : bundles) written.insert(folder / bundle.name);
    RemoveOthers(folder, written);
}

// The installed fonts, linked.
void WriteFonts(const fs::path& folder) {
    fs::create_directories(folder);
    Engine::FontChains chains = Engine::InstalledFonts();
    for (auto& [name, files] : chains) {
        for (auto& file : files) {
            const fs::path from = file.path, to = folder / from.filename();
            if (!fs::exists(from)) throw Refusal(from, "this font is not installed");
            if (!fs::exists(to)) {
                fs::remove(to); // a link that leads nowhere
                fs::create_symlink(from, to);
            }
            file.path = from.filename();
        }
    }
    WriteIfChanged(folder / "fonts.json", nlohmann::json(chains).dump());
}

} // namespace

void WriteContent(const Content& content, const fs::path& out, bool cipher) {
    WriteBundles(content.bundles, out / "Android" / Game, cipher);
    WriteIfChanged(out / "builtin.zip", Zip(content.builtin));
    for (const auto& [name, bytes] : content.plain) WriteIfChanged(out / name, bytes);
    WriteFonts(out / "fonts");
}

} // namespace Pack
