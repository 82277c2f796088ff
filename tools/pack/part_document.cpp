#include "part_document.h"

#include <sstream>
#include <unordered_set>

namespace Pack {
namespace {

using Ids = std::unordered_map<std::string, pugi::xml_node>;

bool IsNamed(const pugi::xml_node& node, std::string_view name) { return node.name() == name; }

// The ids that a text refers to: url(#id), or all of it when it is "#id".
std::vector<std::string> References(std::string_view text) {
    if (text.starts_with('#')) return {std::string(text.substr(1))};
    std::vector<std::string> ids;
    for (size_t at = 0; (at = text.find("url(", at)) != text.npos;) {
        const size_t hash = text.find_first_not_of("\"' ", at + 4), end = text.find_first_of("\"' )", hash);
        if (hash != text.npos && text[hash] == '#') ids.emplace_back(text.substr(hash + 1, end - hash - 1));
        at = hash;
    }
    return ids;
}

class Pruner {
public:
    Pruner(const pugi::xml_node& root, const Ids& ids, const Stylesheet& styles,
           const std::vector<pugi::xml_node>& parts)
        : ids(ids) {
        std::vector<std::string> used; // parts that stand in the definitions are shown by a use
        for (const auto& part : parts) {
            std::vector<size_t> above;
            bool defined = IsNamed(part, "symbol");
            for (auto node = part.parent(); node && node != root.parent(); node = node.parent()) {
                defined |= IsNamed(node, "defs") || IsNamed(node, "symbol");
                above.push_back(node.hash_value());
                RequireFromAttributes(node);
            }
            if (defined) {
                used.emplace_back(part.attribute("id").value());
                Require(used.back());
            } else {
                shown.insert(part.hash_value());
                ancestors.insert(above.begin(), above.end());
            }
            RequireFrom(part);
        }
        std::string css;
        for (size_t known = 0; known != names.size();) { // a rule may refer to what other rules concern
            known = names.size();
            css = styles.Concerning(names);
            RequireFromText(css);
        }
        Copy(root, document);
        document.first_child().prepend_child("style").text() = css.c_str();
        for (const auto& id : used)
            document.first_child().append_child("use").append_attribute("href") = ("#" + id).c_str();
    }

    pugi::xml_document document;

private:
    void Require(const std::string& id) {
        const auto found = ids.find(id);
        if (found == ids.end() || !required.insert(found->second.hash_value()).second) return;
        HoldAbove(found->second);
        RequireFrom(found->second);
    }
    void HoldAbove(const pugi::xml_node& node) {
        for (auto above = node.parent(); above; above = above.parent()) {
            holders.insert(above.hash_value());
            NoteNames(above);
        }
    }
    void RequireFromText(const std::string& text) {
        for (const auto& id : References(text)) Require(id);
    }
    void RequireFromAttributes(const pugi::xml_node& node) {
        for (const auto& attribute : node.attributes()) RequireFromText(attribute.value());
        NoteNames(node);
    }
    void NoteNames(const pugi::xml_node& node) {
        names.insert("#" + std::string(node.attribute("id").value()));
        std::istringstream classes(node.attribute("class").value());
        for (std::string name; classes >> name;) names.insert("." + name);
    }
    void RequireFrom(const pugi::xml_node& node) {
        RequireFromAttributes(node);
        for (const auto& child : node.children()) RequireFrom(child);
    }

    static void Show(pugi::xml_node node) {
        auto style = node.attribute("style") ? node.attribute("style") : node.append_attribute("style");
        style = (std::string(style.value()) + ";display:inline!important").c_str();
    }

    static pugi::xml_node Shallow(const pugi::xml_node& from, pugi::xml_node to) {
        auto copy = to.append_child(from.name());
        for (const auto& attribute : from.attributes()) copy.append_copy(attribute);
        return copy;
    }

    void Copy(const pugi::xml_node& from, pugi::xml_node to) {
        auto copy = Shallow(from, to);
        if (from.parent().type() != pugi::node_document) Show(copy);
        for (const auto& child : from.children()) {
            if (shown.contains(child.hash_value()))
                Show(copy.append_copy(child));
            else if (ancestors.contains(child.hash_value()))
                Copy(child, copy);
            else
                Define(child, copy);
        }
    }

    // What is only referred to must not be drawn where it stands.
    void Define(const pugi::xml_node& from, pugi::xml_node to) {
        const bool whole = required.contains(from.hash_value());
        if (whole || holders.contains(from.hash_value())) {
            if (!IsNamed(to, "defs") && !IsNamed(from, "defs")) to = to.append_child("defs");
            if (whole) {
                to.append_copy(from);
                return;
            }
            auto copy = Shallow(from, to);
            for (const auto& child : from.children()) Define(child, copy);
        }
    }

    const Ids& ids;
    std::unordered_set<size_t> shown, ancestors, required, holders;
    std::set<std::string> names; // of all that is needed, as selectors write them
};

} // namespace

pugi::xml_document PartDocument(const Drawn& drawing, const std::vector<pugi::xml_node>& parts) {
    return std::move(Pruner(drawing.document.document_element(), drawing.ids, drawing.styles, parts).document);
}

} // namespace Pack
