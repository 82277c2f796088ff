#pragma once
// A tree of scene objects as a layout describes it, and scenes made of several.

#include "engine/base/asset.h"
#include "engine/scene/scene_object.h"

namespace pugi {
class xml_node;
class xml_document;
} // namespace pugi

namespace Engine {

class Bundle;

// Where a layout's texts for pictures, fonts and other assets lead.
using AssetFinder = std::function<Ptr<Asset>(const Type& kind, const std::string& text)>;

class Template : public Asset {
public:
    SHARED_TYPE(Template, Asset)
    Template();
    Template(std::string xml, AssetFinder find); // throws for broken XML, naming the place
    ~Template() override;

    // As active as its root says. With held, nothing in it is active before Release.
    Ref<SceneObject> Instantiate(Ref<SceneObject> parent = nullptr, bool held = false) const;
    Ref<SceneObject> Instantiate(Vec3 position, Quat rotation) const;
    std::vector<Ref<SceneObject>> InstantiateScene() const; // a <scene>'s top-level objects
    size_t Bytes() const override;

private:
    std::unique_ptr<pugi::xml_document> document;
    AssetFinder find;
};

// What an element of a layout stands for: a component by its full or short name. Throws std::invalid_argument when
// there is none, or when several share the short name.
const Type& ComponentNamed(std::string_view name);

// Places a node as one of its attributes says. Throws std::invalid_argument for an unknown one or an unfit text.
void PlaceNode(SceneObject& node, std::string_view attribute, const std::string& text);

// Reads a field from its text in a layout: "1,2", "#FF8800", "true", a member's name, "common/btn_close".
// Throws std::invalid_argument when the text doesn't fit the field.
void ReadText(const Shape& shape, void* value, const std::string& text, const AssetFinder& find);

} // namespace Engine
