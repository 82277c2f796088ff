#pragma once
// The templates of the dialogs that differ with the group of domains that the game belongs to: the built-in JSON text
// "ResourceCollection", which names the group and the paths of built-in templates.

#include "engine/scene/template.h"

#include <optional>

namespace GameFrame {

enum class DomainGroup { None, A, B, C, D, E };

struct ResourceCollection {
    DomainGroup domainGroup = DomainGroup::A;
    Ptr<Template> Evaluate, LoginoutUIV, LoginoutUIH; // each absent when it isn't there

    static std::optional<ResourceCollection> Load(); // nothing without that text; throws for one that is no JSON
};

} // namespace GameFrame
