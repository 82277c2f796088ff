#include "resources/bundles/resource_collection.h"

#include "engine/content/bundle.h"
#include "kernel/text/platform_json.h"

namespace GameFrame {

namespace {
struct Names {
    DomainGroup domainGroup = DomainGroup::A;
    std::string Evaluate, LoginoutUIV, LoginoutUIH;
    RECORD(Names, domainGroup, Evaluate, LoginoutUIV, LoginoutUIH)
};
} // namespace

std::optional<ResourceCollection> ResourceCollection::Load() {
    const auto file = Assets::BuiltIn<TextAsset>("ResourceCollection");
    if (!file) return std::nullopt;
    const auto names = PlatformJson::Read<Names>(file->text);
    const auto layout = [](const std::string& path) {
        return path.empty() ? nullptr : Assets::BuiltIn<Template>(path);
    };
    return ResourceCollection{names.domainGroup, layout(names.Evaluate), layout(names.LoginoutUIV),
                              layout(names.LoginoutUIH)};
}

} // namespace GameFrame
