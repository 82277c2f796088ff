/*
 * Turns an XML layout into scene objects and their components' fields. A Template holds the parsed
 * document, and an instantiation walks it with a fresh Builder. The Builder makes held nodes and
 * adds their components, then reads the fields in a second pass, so that a reference may point to
 * a node further down. Release comes last, when the tree is filled and stands under its parent.
 * Texts become values in Read, which throws std::invalid_argument when one doesn't fit. The
 * Builder logs that and goes on, while PlaceNode and ReadText pass it to their caller.
 */
#include "engine/scene/template.h"

#include "engine/base/colors.h"
#include "engine/base/numbers.h"
#include "engine/scene/layers.h"
#include "engine/system/log.h"

#include <fmt/format.h>
#include <pugixml.hpp>
#include <strings.h>
#include <unordered_map>

namespace Engine {

namespace {

using Nodes = std::unordered_map<std::string_view, Ref<SceneObject>>; // by id

[[noreturn]] void Refuse(std::string_view text, std::string_view wanted) {
    throw std::invalid_argument(fmt::format("\"{}\" is no {}", text, wanted));
}

// The result is a view into the given text and lives no longer than that. Blank text gives an
// empty view. For "  ab " first is 2 and the last character is at 3, so the length is 3 + 1 - 2 =
// 2.
std::string_view Trim(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\n");
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(" \t\n") + 1 - first);
}

// Calls take at least once, for empty text with an empty part. "1,,2" gives three parts with an
// empty one in the middle, and a comma at the end adds an empty last part.
template <class Take> void EachPart(std::string_view text, Take take) {
    while (true) {
        const auto comma = text.find(',');
        take(Trim(text.substr(0, comma)));
        if (comma == text.npos) return;
        text.remove_prefix(comma + 1);
    }
}

template <class T> T Number(std::string_view text, std::string_view wanted) {
    const auto number = ToNumber<T>(text);
    if (!number) Refuse(text, wanted);
    return *number;
}

bool ReadBool(std::string_view text) {
    if (text != "true" && text != "false") Refuse(text, "true or false");
    return text == "true";
}

// As many numbers as there are, which must be one of the counts.
struct Numbers {
    std::array<float, 4> values{};
    size_t count = 0;

    // Counting goes on beyond the four that are kept, so that five numbers are refused by their
    // count and not silently cut. Values that aren't given stay 0, which readers of a shorter form
    // rely on.
    Numbers(std::string_view text, std::initializer_list<size_t> counts) {
        EachPart(text, [&](std::string_view part) {
            if (count < values.size()) values[count] = Number<float>(part, "number");
            ++count;
        });
        if (std::find(counts.begin(), counts.end(), count) == counts.end())
            Refuse(text, fmt::format("list of {} numbers", fmt::join(counts, " or ")));
    }
    float operator[](size_t i) const { return values[i]; }
};

// The "#" is required here, whatever else ParseColor might read.
Color ReadColor(std::string_view text) {
    const auto color = text.starts_with('#') ? ParseColor(text) : std::nullopt;
    if (!color) Refuse(text, "colour (#RRGGBB[AA])");
    return *color;
}

// A single number turns about z, the usual turn in a flat layout: "90" gives (0, 0, 90).
Vec3 ReadTurn(std::string_view text) {
    const Numbers n(text, {1, 3});
    return n.count == 1 ? Vec3(0, 0, n[0]) : Vec3(n[0], n[1], n[2]);
}

// Upper and lower case are the same here. The sizes are compared first because strncasecmp looks
// at no more than text.size() characters: without that, "Left" would match a member "LeftTop".
int ReadMember(const std::vector<EnumNames::Member>& members, std::string_view text) {
    for (auto& member : members) {
        if (member.name.size() == text.size() && strncasecmp(member.name.data(), text.data(), text.size()) == 0)
            return member.value;
    }
    std::string names;
    for (auto& member : members) names.append(names.empty() ? "" : ", ").append(member.name);
    Refuse(text, "one of " + names);
}

// Empty text clears the reference, "#id" looks the id up among the given nodes. Anything else is
// refused, as is an id that isn't in the table.
void ReadReference(const Shape& shape, void* value, std::string_view text, const Nodes& nodes) {
    if (text.empty()) return shape.setRef(value, nullptr);
    const auto node = text.starts_with('#') ? nodes.find(text.substr(1)) : nodes.end();
    if (node == nodes.end()) Refuse(text, "node of this layout");
    if (shape.kind == Kind::ObjectRef) return shape.setRef(value, node->second);
    // The shape knows which class the field takes, so the components are tried in the order they
    // were added: setRef, then getRef to see whether it took. The first that fits stays.
    for (auto& component : node->second->GetComponents<Component>()) {
        shape.setRef(value, component);
        if (shape.getRef(value)) return;
    }
    throw std::invalid_argument(fmt::format("node \"{}\" has no {}", node->second->name, shape.record()->Name()));
}

// Nothing checks the cast: T must be the type that belongs to the shape's kind.
template <class T> T& To(void* value) { return *static_cast<T*>(value); }

// Simple values are converted before they are assigned, so a refused text leaves the field with
// what the class gave it. A list is different: it is cleared first and keeps the items that were
// read before the bad one.
void Read(const Shape& shape, void* value, const std::string& text, const AssetFinder& find, const Nodes& nodes) {
    switch (shape.kind) {
    case Kind::Bool:
        To<bool>(value) = ReadBool(text);
        break;
    case Kind::Int32:
        To<int32_t>(value) = Number<int32_t>(text, "whole number");
        break;
    case Kind::Int64:
        To<int64_t>(value) = Number<int64_t>(text, "whole number");
        break;
    case Kind::Float:
        To<float>(value) = Number<float>(text, "number");
        break;
    case Kind::Double:
        To<double>(value) = Number<double>(text, "number");
        break;
    case Kind::Text:
        To<std::string>(value) = text;
        break;
    case Kind::Enum:
        shape.enumSet(value, ReadMember(*shape.names(), text));
        break;
    case Kind::Vec2: {
        const Numbers n(text, {2});
        To<Vec2>(value) = {n[0], n[1]};
        break;
    }
    case Kind::Vec3: {
        const Numbers n(text, {2, 3});
        // With two numbers n[2] is still 0: "5,6" gives (5, 6, 0).
        To<Vec3>(value) = {n[0], n[1], n[2]};
        break;
    }
    case Kind::Rect: {
        const Numbers n(text, {4});
        To<Rect>(value) = {n[0], n[1], n[2], n[3]};
        break;
    }
    case Kind::Color:
        To<Color>(value) = ReadColor(text);
        break;
    case Kind::Quat:
        To<Quat>(value) = Quat::FromEuler(ReadTurn(text));
        break;
    case Kind::ObjectRef:
    case Kind::ComponentRef:
        ReadReference(shape, value, text, nodes);
        break;
    case Kind::AssetRef: {
        // Empty text means no asset and doesn't ask the finder. Without a finder any other text is
        // refused.
        auto asset = find && !text.empty() ? find(*shape.record(), text) : nullptr;
        if (!asset && !text.empty())
            throw std::invalid_argument(fmt::format("there is no {} \"{}\"", shape.record()->Name(), text));
        shape.setAsset(value, asset);
        break;
    }
    case Kind::Nullable:
        // Empty text goes to the item like any other, so it is no way to write an absent value.
        Read(*shape.item, shape.make(value), text, find, nodes);
        break;
    case Kind::List:
        shape.clear(value);
        // Needed because EachPart would hand over one empty part and so append an item. As commas
        // separate the items, "1,2" can't fill a list of Vec2: each part would be one number. Such
        // items are written as child elements.
        if (text.empty()) break;
        EachPart(text, [&](std::string_view part) {
            Read(*shape.item, shape.append(value), std::string(part), find, nodes);
        });
        break;
    case Kind::Record:
    case Kind::Map:
        throw std::invalid_argument("this field has no text form");
    }
}

using Fields = std::unordered_map<std::string_view, const Field*>;

// Builds a type's table at its first use. References into an unordered_map survive later
// insertions and the map is never deleted, so the result may be kept. If two fields share a name,
// the later one in AllFields is found.
const Fields& FieldsOf(const Type& type) {
    static auto& known = *new std::unordered_map<const Type*, Fields>;
    auto [found, isNew] = known.try_emplace(&type);
    if (isNew) {
        for (auto* field : type.AllFields()) found->second[field->name] = field;
    }
    return found->second;
}

// By full and by short name. A short name means the engine's class before one of the game; nothing where it is
// ambiguous.
const auto& ComponentTypes() {
    static const auto& types = *[] {
        auto* all = new std::unordered_map<std::string_view, const Type*>;
        for (auto* type : Type::DerivedFrom(Component::TypeInfo())) {
            all->emplace(type->fullName, type);
            // For a first holder of the short name, same->second is the type itself and nothing
            // changes. Two game classes A::Door and B::Door leave null, the mark for ambiguous. An
            // Engine::Door takes the name whether it comes before or after them.
            const auto [same, isNew] = all->emplace(type->Name(), type);
            if (same->second == type || (same->second && same->second->Namespace() == "Engine")) continue;
            same->second = type->Namespace() == "Engine" ? type : nullptr;
        }
        return all;
    }();
    return types;
}

// The attributes that place a node, in the order in which they build on each other.
struct NodeAttribute {
    const char* name;
    void (*set)(SceneObject& object, const std::string& text);
};
// Place goes through this table, so the order of the attributes in the XML doesn't matter. The
// entries that do nothing at the end are needed too: without them FindAttribute would report
// "name" or "id" as unknown.
constexpr NodeAttribute NodeAttributes[] = {
    {"pivot",
     [](SceneObject& object, const std::string& text) {
         const Numbers n(text, {2});
         object.SetPivot({n[0], n[1]});
     }},
    {"anchors",
     [](SceneObject& object, const std::string& text) {
         const Numbers n(text, {2, 4});
         const Vec2 min{n[0], n[1]};
         // Two numbers put both anchors on one point, four stretch the node between them.
         object.SetAnchors(min, n.count == 2 ? min : Vec2{n[2], n[3]});
     }},
    {"size",
     [](SceneObject& object, const std::string& text) {
         const Numbers n(text, {2});
         object.SetSizeDelta({n[0], n[1]});
     }},
    {"fill",
     [](SceneObject& object, const std::string& text) {
         const Numbers n(text, {1, 4});
         object.SetAnchors({0, 0}, {1, 1});
         // The numbers are margins inwards: left, bottom, right, top. The upper right corner is
         // measured from its own anchor, where inwards is negative, hence the -1. "10" gives
         // offsets (10, 10) and (-10, -10); "1,2,3,4" gives (1, 2) and (-3, -4).
         object.SetOffsets({n[0], n[n.count == 1 ? 0 : 1]},
                           Vec2{n[n.count == 1 ? 0 : 2], n[n.count == 1 ? 0 : 3]} * -1);
     }},
    {"at",
     [](SceneObject& object, const std::string& text) {
         const Numbers n(text, {2, 3});
         object.SetAnchoredPosition({n[0], n[1]});
         // Comes after the anchored position, because it reads back the x and y that result from
         // it. A z of 0, written or left out, leaves the node's z as it is.
         if (n[2] != 0) object.SetLocalPosition({object.LocalPosition().x, object.LocalPosition().y, n[2]});
     }},
    {"scale",
     [](SceneObject& object, const std::string& text) {
         const Numbers n(text, {1, 2, 3});
         // With two numbers z must become 1, as the missing value reads as 0 and would flatten the
         // node.
         object.SetLocalScale(n.count == 1 ? Vec3::One() * n[0] : Vec3(n[0], n[1], n.count == 3 ? n[2] : 1));
     }},
    {"turn", [](SceneObject& object, const std::string& text) { object.SetLocalEuler(ReadTurn(text)); }},
    {"active", [](SceneObject& object, const std::string& text) { object.SetActive(ReadBool(text)); }},
    {"tag", [](SceneObject& object, const std::string& text) { object.tag = text; }},
    {"layer", [](SceneObject& object, const std::string& text) { object.layer = Layers::Named(text); }},
    // For the packer and for the references.
    {"name", [](SceneObject&, const std::string&) {}},
    {"id", [](SceneObject&, const std::string&) {}},
    {"outlet", [](SceneObject&, const std::string&) {}},
    {"outlets", [](SceneObject&, const std::string&) {}},
};

const NodeAttribute* FindAttribute(std::string_view name) {
    for (auto& attribute : NodeAttributes) {
        // The string_view makes this a comparison of characters, not of pointers.
        if (attribute.name == name) return &attribute;
    }
    return nullptr;
}

bool IsNode(pugi::xml_node element) { return std::string_view(element.name()) == "node"; }

// Makes the objects first and reads the components' fields then, when everything that they may refer to is there.
class Builder {
public:
    // Both are kept as references, so they must outlive the builder.
    Builder(const std::string& layout, const AssetFinder& find) : layout(layout), find(find) {}

    // Held: nothing in it is active yet.
    Ref<SceneObject> Build(pugi::xml_node node) { return Build(node, nullptr); }

    // Call it once, after the last Build: ids of nodes built later would not be found.
    void ReadFields() {
        for (auto& [element, component] : components) {
            Component& target = *component;
            // SetEnabled belongs to the component and is no field of its type, so it is handled
            // here and passed over in ReadRecord.
            if (auto enabled = element.attribute("enabled")) {
                Try(element, "enabled", [&] { target.SetEnabled(ReadBool(enabled.value())); });
            }
            ReadRecord(element, target.GetType(), &target);
        }
    }

private:
    // Goes depth first, in the order of the document, so siblings stand as they are written. Text
    // and comments between the elements are passed over.
    Ref<SceneObject> Build(pugi::xml_node node, Ref<SceneObject> parent) {
        auto object = SceneObject::CreateHeld(node.attribute("name").value());
        if (parent) {
            object->SetParent(parent);
            // Before Place, so that the node's own "layer" can replace the inherited one.
            object->layer = parent->layer;
        }
        // The key is a view into the document, which outlives the builder. Of two nodes with the
        // same id, the one built later is found.
        if (auto id = node.attribute("id")) nodes[id.value()] = object;
        Place(*object, node);
        for (auto child : node.children()) {
            if (IsNode(child))
                Build(child, object)->Release();
            else if (child.type() == pugi::node_element)
                Try(child, "", [&] { Add(*object, child); });
        }
        return object;
    }

    void Place(SceneObject& object, pugi::xml_node node) {
        // A node that gives anchors or a pivot but no size gets 100 by 100. This stands before the
        // loop so that "fill" can still replace it.
        if (!node.attribute("size") && (node.attribute("anchors") || node.attribute("pivot")))
            object.SetSizeDelta({100, 100});
        int known = 0;
        for (auto& [name, set] : NodeAttributes) {
            auto attribute = node.attribute(name);
            if (!attribute) continue;
            ++known;
            Try(node, name, [&] { set(object, attribute.value()); });
        }
        // If the table accounted for as many attributes as there are, none is unknown and the
        // second pass is spared. With name, at and a misspelt "sise", known is 2 of 3, and the
        // pass below finds the third.
        if (known == std::distance(node.attributes_begin(), node.attributes_end())) return;
        for (auto attribute : node.attributes()) {
            // PlaceNode doesn't know the name either, so it throws, and that puts the message in
            // the log.
            if (!FindAttribute(attribute.name()))
                Try(node, attribute.name(), [&] { PlaceNode(object, attribute.name(), attribute.value()); });
        }
    }

    void Add(SceneObject& object, pugi::xml_node element) {
        // An unknown component throws before anything is stored, so ReadFields never meets a
        // half-made entry.
        components.emplace_back(element, object.AddComponent(ComponentNamed(element.name())));
    }

    // Serves components and the records nested in them. Attributes come first, then child
    // elements, so where both name the same field the element has the last word.
    void ReadRecord(pugi::xml_node element, const Type& type, void* record) {
        auto& fields = FieldsOf(type);
        // Throws instead of returning null, so that the Try around the call logs the field and the
        // others are still read.
        auto field = [&](const char* name) {
            auto found = fields.find(name);
            if (found == fields.end()) throw std::invalid_argument(fmt::format("{} has no such field", type.Name()));
            return found->second;
        };
        for (auto attribute : element.attributes()) {
            // Only directly below a node is the element a component. In a nested record, "enabled"
            // is a field like any other.
            if (IsNode(element.parent()) && std::string_view(attribute.name()) == "enabled") continue;
            Try(element, attribute.name(), [&] {
                auto* f = field(attribute.name());
                Read(*f->shape, f->in(record), attribute.value(), find, nodes);
            });
        }
        for (auto child : element.children()) {
            if (child.type() != pugi::node_element) continue;
            // Elements of the same name add up in a list: the first clears it, also of what an
            // attribute put there, and the following ones append.
            Try(child, "", [&] {
                auto* f = field(child.name());
                void* value = f->in(record);
                // The layout's list takes the place of the class's own.
                if (f->shape->kind == Kind::List && !child.previous_sibling(child.name())) f->shape->clear(value);
                ReadElement(child, *f->shape, value);
            });
        }
    }

    // One element makes one list item: the list appends an empty item, and the same element is
    // then read with the item's shape. Plain values stand in the attribute "value"; if it is
    // missing, they are read from empty text.
    void ReadElement(pugi::xml_node element, const Shape& shape, void* value) {
        switch (shape.kind) {
        case Kind::Record:
            return ReadRecord(element, *shape.record(), value);
        case Kind::List:
            return ReadElement(element, *shape.item, shape.append(value));
        case Kind::Nullable:
            return ReadElement(element, *shape.item, shape.make(value));
        default:
            Read(shape, value, element.attribute("value").value(), find, nodes);
        }
    }

    // A fault costs only what it stands in.
    template <class F> void Try(pugi::xml_node element, const char* attribute, F read) {
        try {
            read();
        } catch (const std::exception& error) {
            std::string path, inner;
            // Climbs from the element to the root and puts names in front: nodes into path, other
            // elements into inner. For the attribute "color" of an Image in node Ok below node
            // Panel, path is "Panel/Ok" and inner becomes "Image.color".
            for (auto at = element; at && at.type() == pugi::node_element; at = at.parent()) {
                std::string& part = IsNode(at) ? path : inner;
                if (std::string_view(at.name()) == "scene") break;
                part = (IsNode(at) ? at.attribute("name").value() : at.name()) + (part.empty() ? "" : "/" + part);
            }
            if (*attribute) inner += inner.empty() ? attribute : std::string(".") + attribute;
            Log::Error(fmt::format("layout \"{}\", node \"{}\", {}: {}", layout, path, inner, error.what()));
        }
    }

    const std::string& layout;
    const AssetFinder& find;
    Nodes nodes;
    // In the order of the document: filled by Add, read by ReadFields.
    std::vector<std::pair<pugi::xml_node, Ref<Component>>> components;
};

struct DepthCheck : pugi::xml_tree_walker {
    // The outermost element has depth 0, so 100 levels pass. Returning false stops the walk and
    // makes traverse return false. The limit also bounds the recursion in Builder, which follows
    // the nesting.
    bool for_each(pugi::xml_node&) override { return depth() < 100; }
};

} // namespace

const Type& ComponentNamed(std::string_view name) {
    const auto found = ComponentTypes().find(name);
    if (found == ComponentTypes().end()) throw std::invalid_argument(fmt::format("there is no component \"{}\"", name));
    // The null that ComponentTypes leaves for an ambiguous short name.
    if (!found->second)
        throw std::invalid_argument(
            fmt::format("several components are called \"{}\": write the namespace, too", name));
    return *found->second;
}

// Sets this one attribute and nothing else: neither the order of the table nor the default size of
// Place applies, so who sets several must order them. "name", "id" and the outlets are accepted
// without effect.
void PlaceNode(SceneObject& node, std::string_view name, const std::string& text) {
    auto* attribute = FindAttribute(name);
    if (!attribute) throw std::invalid_argument(fmt::format("a node has no \"{}\"", name));
    attribute->set(node, text);
}

void ReadText(const Shape& shape, void* value, const std::string& text, const AssetFinder& find) {
    // There are no nodes here, so a reference can be cleared with empty text, but "#id" is
    // refused.
    Read(shape, value, text, find, {});
}

// Makes a single object without a name.
Template::Template() : Template("<node/>", nullptr) {}

Template::Template(std::string xml, AssetFinder find)
    : document(std::make_unique<pugi::xml_document>()), find(std::move(find)) {
    // load_buffer copies the text, so the document doesn't depend on xml after this.
    const auto result = document->load_buffer(xml.data(), xml.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) {
        const size_t place = std::min(size_t(result.offset), xml.size());
        const auto line = 1 + std::count(xml.begin(), xml.begin() + ptrdiff_t(place), '\n');
        throw std::runtime_error(fmt::format("line {}: {}", line, result.description()));
    }
    DepthCheck check;
    // Checked once here, so that instantiating needn't watch the depth.
    if (!document->traverse(check)) throw std::runtime_error("its elements are nested too deeply");
}

// Stands here because unique_ptr needs the complete xml_document to delete it, and the header only
// declares it.
Template::~Template() = default;

// An estimate from fixed costs and text lengths: <node id="a"/> counts 64 + 4 for the element and
// 40 + 2 + 1 for the attribute, 111 in all.
size_t Template::Bytes() const {
    struct : pugi::xml_tree_walker {
        size_t bytes = 0;
        bool for_each(pugi::xml_node& node) override {
            constexpr size_t Node = 64, Attribute = 40; // as the reader keeps them
            bytes += Node + std::strlen(node.name()) + std::strlen(node.value());
            for (auto& a : node.attributes()) bytes += Attribute + std::strlen(a.name()) + std::strlen(a.value());
            return true;
        }
    } counter;
    document->traverse(counter);
    return counter.bytes;
}

Ref<SceneObject> Template::Instantiate(Ref<SceneObject> parent, bool held) const {
    Builder builder(name, find);
    auto object = builder.Build(document->document_element());
    builder.ReadFields();
    // The local placement from the layout is kept. Build wasn't told of this parent, so the root
    // doesn't take over its layer as inner nodes do from theirs.
    if (parent) object->SetParent(parent);
    if (!held) object->Release();
    return object;
}

// Replaces the root's own place and turn from the layout. Both are set while it is held, so that
// its components find it in place when they become active.
Ref<SceneObject> Template::Instantiate(Vec3 position, Quat rotation) const {
    auto object = Instantiate(nullptr, true);
    object->SetPosition(position);
    object->SetRotation(rotation);
    object->Release();
    return object;
}

std::vector<Ref<SceneObject>> Template::InstantiateScene() const {
    // One builder for all top-level nodes, so that references can lead from one to another. Hence
    // also three passes: build all, read the fields, release.
    Builder builder(name, find);
    std::vector<Ref<SceneObject>> objects;
    for (auto node : document->document_element().children("node")) objects.push_back(builder.Build(node));
    builder.ReadFields();
    for (auto& object : objects) {
        // A reference to an object that was destroyed in the meantime tests absent; it stays in
        // the result as such.
        if (object) object->Release();
    }
    return objects;
}

} // namespace Engine
