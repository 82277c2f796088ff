#include "layout.h"

#include "engine/motion/animation.h"
#include "parallel.h"
#include "resources/bundles/asset_path.h"

#include <fmt/format.h>
#include <numeric>
#include <random>
#include <sstream>

namespace Pack {
namespace {

using Engine::Kind;
using Engine::Shape;

using Path = std::vector<Element*>; // from the root down

bool IsNode(const Element& element) { return element.name == "node"; }

template <class Visit> void EachNode(Path& path, const Visit& visit) {
    visit(path);
    for (auto& child : path.back()->children) {
        if (!IsNode(child)) continue;
        path.push_back(&child);
        EachNode(path, visit);
        path.pop_back();
    }
}

template <class Visit> void EachNode(Element& root, const Visit& visit) {
    Path path = {&root};
    EachNode(path, visit);
}

bool EndsWith(const Path& path, std::string_view ending) {
    for (auto node = path.rbegin(); node != path.rend(); ++node) {
        const size_t slash = ending.rfind('/');
        if ((*node)->Get("name") != ending.substr(slash == ending.npos ? 0 : slash + 1)) return false;
        if (slash == ending.npos) return true;
        ending = ending.substr(0, slash);
    }
    return false;
}

// Numbers the nodes that others refer to.
class References {
public:
    std::string To(Element& node) {
        if (!node.Find("id")) node.Set("id", std::to_string(++last));
        return "#" + node.Get("id");
    }

    // The node of that name or path ending that is nearest: below the node that asks, else below its parent, and so on.
    std::string Resolve(const std::string& name, const Path& from, const std::string& where) {
        for (size_t length = from.size(); length > 0; --length) {
            std::vector<Element*> found;
            Path path(from.begin(), from.begin() + long(length));
            EachNode(path, [&](const Path& at) {
                if (EndsWith(at, name)) found.push_back(at.back());
            });
            if (found.size() == 1) return To(*found[0]);
            if (found.size() > 1)
                throw Refusal(where, fmt::format("\"{}\" may be the node at {} or the one at {}", name, found[0]->where,
                                                 found[1]->where));
        }
        throw Refusal(where, fmt::format("there is no node \"{}\"", name));
    }

private:
    int last = 0;
};

// The nodes that an animation switches on and off.
std::set<const Element*> SwitchedByAnimations(Element& root, const fs::path& folder) {
    std::set<const Element*> switched;
    EachNode(root, [&](const Path& path) {
        for (auto& component : path.back()->children) {
            const fs::path file = folder / (component.Get("animations") + ".anim");
            if (component.name != "Animator" || !fs::exists(file)) continue;
            for (auto& clip : ParseXml(ReadFile(file), file.string()).children) {
                for (auto& track : clip.children) {
                    if (track.Get("property") != "active") continue;
                    std::istringstream nodes(track.Get("node"));
                    for (std::string node; nodes >> node;) {
                        EachNode(*path.back(), [&](const Path& below) {
                            if (EndsWith(below, node)) switched.insert(below.back());
                        });
                    }
                }
            }
        }
    });
    return switched;
}

// Cuts what the SpriteRenderers ask for out of the drawing and puts their nodes where the pieces stand on it.
//
// What is worn together lies together on the pages of its atlas: all that shows at first or without warning, and each
// choice for itself, as a dress. What looks the same on every figure lies in an atlas that they share.
class Figure {
public:
    Figure(Element& root, const fs::path& folder, Drawings& drawings, SharedSprites& shared, Cache& cache,
           Faults& faults)
        : drawing(root.Take("drawing")), look(root.Take("look")), unit(Take(root, "unit", 100)),
          detail(Take(root, "detail", 1)), finest(Take(root, "finest", 100)) {
        if (root.Find("origin")) {
            const auto numbers = Numbers(root, "origin", 2);
            originX = numbers[0], originY = numbers[1];
            root.Remove("origin");
        }
        switched = SwitchedByAnimations(root, folder);
        Collect(root, "", "");
        std::vector<Sprite> sprites = DrawPieces(root.Get("name"), drawings, shared, faults);
        Place(root, 0, 0);
        atlas = PackAtlas("_parts", std::move(sprites), cache, root.Get("name"));
    }

    Entries atlas;
    std::set<std::string> atlases; // the shared ones

private:
    static double Take(Element& element, const char* attribute, double otherwise) {
        if (!element.Find(attribute)) return otherwise;
        const double number = Numbers(element, attribute, 1)[0];
        if (number <= 0) throw Refusal(element.where, fmt::format("{} must be above 0", attribute));
        element.Remove(attribute);
        return number;
    }

    // `choice`: what must be put on before the element is seen; empty for what shows at first.
    void Collect(Element& element, std::string choice, std::string shared) {
        if (IsNode(element) && element.Find("shared")) shared = element.Take("shared");
        if (const std::string part = element.Get("part"); !part.empty() && !IsNode(element)) {
            const double own = Take(element, "detail", detail);
            const std::string meets = element.Take("meets");
            if (!meets.empty() && meets != "left" && meets != "right")
                throw Refusal(element.where, "a part meets another one at its \"left\" or its \"right\"");
            const auto [place, isNew] = places.try_emplace(part, wanted.size());
            if (isNew) {
                Cut cut{drawing, look, part, std::min(own, finest)};
                cut.limit = LargestSprite;
                // Drawn for a small place it is another picture.
                wanted.push_back(
                    {cut, element.where, {}, shared.empty() || own <= finest ? shared : shared + "_small", meets});
            }
            wanted[place->second].choices.insert(choice);
        }
        if (const std::string page = IsNode(element) ? element.Take("page") : ""; !page.empty()) {
            choice = page;
        } else if (choice.empty() && element.Get("active") == "false" && !switched.contains(&element)) {
            choice = fmt::format("{:04}", ++choices);
        }
        for (auto& child : element.children) Collect(child, choice, shared);
    }

    // Gives back what lies in the layout's own atlas.
    std::vector<Sprite> DrawPieces(const std::string& name, Drawings& drawings, SharedSprites& shared, Faults& faults) {
        std::vector<Sprite> sprites(wanted.size());
        std::vector<Piece> drawn(wanted.size());
        // Figures that are made at the same time begin with different pieces: what one draws the others find.
        std::vector<size_t> order(wanted.size());
        std::iota(order.begin(), order.end(), 0);
        std::shuffle(order.begin(), order.end(), std::mt19937(std::hash<std::string>()(name)));
        InParallel(wanted.size(), [&](size_t next) {
            const size_t i = order[next];
            const Wanted& piece = wanted[i];
            faults.Guard([&] {
                drawn[i] = drawings.Draw(piece.cut, piece.where);
                Sprite sprite{piece.cut.part, drawn[i].picture};
                sprite.unit = unit * drawn[i].picture.width / drawn[i].width;
                sprite.meets = piece.meets;
                if (!piece.meets.empty()) {
                    // One pixel narrower, as in the atlas. The two overlap by a tenth of one, else a pixel of the
                    // screen may fall between them; not in their very middle, where often a whole column lies.
                    const double pixel = unit / sprite.unit;
                    drawn[i].x += pixel * (piece.meets == "left" ? 1.1 : 0.2);
                    drawn[i].width -= pixel;
                }
                if (!piece.choices.contains("")) sprite.group = fmt::format("{}", fmt::join(piece.choices, " "));
                if (piece.atlas.empty())
                    sprites[i] = std::move(sprite);
                else
                    shared.Add(piece.atlas, std::move(sprite), piece.where);
            });
        });
        for (size_t i = 0; i < wanted.size(); ++i) {
            pieces[wanted[i].cut.part] = std::move(drawn[i]);
            if (!wanted[i].atlas.empty()) atlases.insert(wanted[i].atlas);
        }
        return sprites;
    }

    // x and y: where the parent is, in world units from the root.
    void Place(Element& node, double parentX, double parentY) {
        double x = 0, y = 0;
        for (auto& component : node.children) {
            const std::string part = IsNode(component) ? "" : component.Take("part");
            if (part.empty()) continue;
            const Piece& piece = pieces.at(part);
            const std::string& shared = wanted[places.at(part)].atlas;
            component.Set("sprite", (shared.empty() ? "." : shared) + "/" + part);
            x = (piece.x + piece.width / 2 - originX) / unit;
            y = (originY - piece.y - piece.height / 2) / unit;
        }
        if (node.Find("at")) {
            const auto at = Numbers(node, "at", node.Get("at").find(',') == node.Get("at").rfind(',') ? 2 : 3);
            x = parentX + at[0];
            y = parentY + at[1];
        } else if (x != parentX || y != parentY) {
            node.Set("at", fmt::format("{:.4f},{:.4f}", x - parentX, y - parentY));
        }
        for (auto& child : node.children)
            if (IsNode(child)) Place(child, x, y);
    }

    std::string drawing, look;
    double unit, detail, finest, originX = 0, originY = 0;
    struct Wanted {
        Cut cut;
        std::string where;
        std::set<std::string> choices; // that it belongs to
        std::string atlas;             // that the figures share, if any
        std::string meets;             // the side where another piece goes on
    };
    std::vector<Wanted> wanted;
    std::map<std::string, size_t> places; // in `wanted`, by part
    std::set<const Element*> switched;
    int choices = 0;
    std::map<std::string, Piece> pieces;
};

// Looks up what the components name, and notes the bundles behind it.
class Names {
public:
    Names(const Shelf& shelf, const std::set<std::string>& shared, const fs::path& folder, Layout& layout,
          Faults& faults)
        : shelf(shelf), shared(shared), folder(folder), layout(layout), faults(faults) {}

    void Resolve(Element& root) {
        EachNode(root, [&](const Path& path) {
            if (IsNode(*path.back())) CheckNode(*path.back());
            for (auto& component : path.back()->children) {
                if (IsNode(component)) continue;
                const std::string enabled = component.Take("enabled");
                Try(component.where, [&] { ResolveFields(component, Engine::ComponentNamed(component.name), path); });
                if (component.name == "UILangText") CheckText(component);
                if (enabled.empty()) continue;
                Try(component.where, [&] { CheckPlain(Engine::Types::ShapeOf<bool>(), enabled); });
                component.Set("enabled", enabled);
            }
        });
        if (IsNode(root)) {
            CollectOutlets(root);
        } else { // a scene
            for (auto& node : root.children) CollectOutlets(node);
        }
    }

private:
    // What the engine refuses gets its place.
    template <class Work> void Try(const std::string& where, const Work& work) {
        faults.Guard([&] {
            try {
                work();
            } catch (const std::invalid_argument& refused) { throw Refusal(where, refused.what()); }
        });
    }

    void CheckNode(const Element& node) {
        faults.Guard([&] { node.Need("name"); });
        std::lock_guard lock(engine);
        static const auto scratch = Engine::SceneObject::CreateHeld("scratch");
        for (const auto& [name, value] : node.attributes)
            Try(node.where, [&] { Engine::PlaceNode(*scratch, name, value); });
    }

    // Lists the outlets below a node in a component of that node.
    void CollectOutlets(Element& owner) {
        Element outlets{"UIOutlet", owner.where};
        std::map<std::string, std::string> taken; // name, where
        CollectOutlets(owner, outlets, taken);
        owner.Remove("outlets");
        if (!outlets.children.empty()) owner.children.insert(owner.children.begin(), std::move(outlets));
    }

    void CollectOutlets(Element& above, Element& outlets, std::map<std::string, std::string>& taken) {
        for (auto& node : above.children) {
            if (!IsNode(node)) continue;
            if (node.Find("outlet")) {
                const std::string kind = node.Take("outlet"), name = node.Get("name");
                if (const auto [other, isFirst] = taken.emplace(name, node.where); !isFirst)
                    faults.Add(fmt::format("{}: outlet \"{}\" is already at {}", node.where, name, other->second));
                outlets.children.push_back({"OutletInfos", node.where});
                outlets.children.back().attributes = {
                    {"Name", name}, {"ComponentType", kind}, {"Object", references.To(node)}};
            }
            if (node.Get("outlets") == "own")
                CollectOutlets(node);
            else
                CollectOutlets(node, outlets, taken);
        }
    }

    void ResolveFields(Element& element, const Engine::Type& type, const Path& path) {
        for (auto& [name, value] : element.attributes)
            Try(element.where, [&] { Resolve(value, ShapeOf(type, name), path, element.where); });
        for (auto& child : element.children)
            Try(child.where, [&] { ResolveChild(child, ShapeOf(type, child.name), path); });
    }

    // A record, or one of a list of records, sprites, nodes, texts.
    void ResolveChild(Element& child, const Shape& shape, const Path& path) {
        if (shape.kind == Kind::Record) return ResolveFields(child, *shape.record(), path);
        if (shape.kind == Kind::List || shape.kind == Kind::Nullable) return ResolveChild(child, *shape.item, path);
        std::string value = child.Get("value");
        Resolve(value, shape, path, child.where);
        child.Set("value", value);
    }

    static const Shape& ShapeOf(const Engine::Type& type, const std::string& name) {
        for (auto* field : type.AllFields())
            if (field->name == name) return *field->shape;
        throw std::invalid_argument(fmt::format("{} has no field \"{}\"", type.Name(), name));
    }

    void Resolve(std::string& value, const Shape& shape, const Path& path, const std::string& where) {
        switch (shape.kind) {
        case Kind::List: {
            std::string all;
            for (size_t from = 0, end = 0; end < value.size(); from = end + 1) {
                end = std::min(value.find(',', from), value.size());
                std::string one = value.substr(from, end - from);
                Resolve(one, *shape.item, path, where);
                all += (from ? "," : "") + one;
            }
            value = all;
            break;
        }
        case Kind::Nullable:
            return Resolve(value, *shape.item, path, where);
        case Kind::ObjectRef:
        case Kind::ComponentRef:
            if (!value.empty()) value = references.Resolve(value, path, where);
            break;
        case Kind::AssetRef:
            if (!value.empty()) CheckAsset(std::string(shape.record()->Name()), value, where);
            break;
        case Kind::Text:
            break;
        default:
            CheckPlain(shape, value);
        }
    }

    // Numbers, colours, members of enumerations: tried out on as many bytes as the largest of them has.
    static void CheckPlain(const Shape& shape, const std::string& value) {
        alignas(std::max_align_t) std::byte scratch[sizeof(Engine::Color)];
        Engine::ReadText(shape, scratch, value, nullptr);
    }

    void CheckAsset(const std::string& kind, const std::string& value, const std::string& where) {
        if (kind == "Sprite") {
            CheckSprite(value, where);
        } else if (kind == "Texture") {
            Known(shelf.textures.contains(value), "texture", value, where);
            Need("textures/" + value);
        } else if (kind == "AudioClip") {
            Known(shelf.sounds.contains(value), "sound", value, where);
            Need("audio/" + value);
        } else if (kind == "Material") {
            Known(shelf.materials.contains(value), "material", value, where);
        } else if (kind == "Font") {
            Known(value == "title" || value == "text", "font", value, where);
        } else if (kind == "AnimationSet") {
            AddAnimations(value, where);
        }
    }

    void AddAnimations(const std::string& name, const std::string& where) {
        const fs::path file = folder / (name + ".anim");
        Known(fs::exists(file), "animation", file, where);
        const std::string text = WriteXml(ParseXml(ReadFile(file), file.string()));
        Try(file, [&] {
            std::lock_guard lock(engine);
            Engine::AnimationSet(text, [&](const Engine::Type&, const std::string& sprite) {
                CheckSprite(sprite, file);
                return nullptr;
            });
        });
        layout.parts[name + ".anim"] = text;
    }

    void CheckSprite(const std::string& value, const std::string& where) {
        if (value.starts_with("./")) return; // cut for this layout
        const size_t slash = value.rfind('/');
        if (const std::string atlas = value.substr(0, slash); shared.contains(atlas))
            return Need("uiatlas/" + atlas + ".spriteatlas");
        const auto atlas = shelf.atlases.find(value.substr(0, slash));
        Known(slash != value.npos && atlas != shelf.atlases.end(), "atlas of sprite", value, where);
        Known(atlas->second.contains(value.substr(slash + 1)), "sprite", value, where);
        Need("uiatlas/" + atlas->first + ".spriteatlas");
    }

    void CheckText(const Element& label) {
        const std::string key = label.Get("key");
        faults.Guard([&] { Known(key.empty() || shelf.texts.contains(key), "text", key, label.where); });
    }

    static void Known(bool known, const char* kind, const std::string& name, const std::string& where) {
        if (!known) throw Refusal(where, fmt::format("there is no {} \"{}\"", kind, name));
    }

    void Need(const std::string& asset) {
        const std::string bundle = GameFrame::AssetPath::Bundle(asset);
        if (std::find(layout.needs.begin(), layout.needs.end(), bundle) == layout.needs.end())
            layout.needs.push_back(bundle);
    }

    static inline std::mutex engine; // whose objects aren't made for several threads
    const Shelf& shelf;
    const std::set<std::string>& shared; // atlases
    const fs::path& folder;
    Layout& layout;
    Faults& faults;
    References references;
};

} // namespace

Layout LayoutBuilder::Build(Element written, const fs::path& folder) const {
    Layout layout;
    PutPartsInPlace(written, layouts);
    std::set<std::string> atlases;
    if (written.Find("drawing")) {
        Figure figure(written, folder, drawings, shared, cache, faults);
        layout.parts = std::move(figure.atlas);
        atlases = std::move(figure.atlases);
    }
    Names(shelf, atlases, folder, layout, faults).Resolve(written);
    layout.root = std::move(written);
    return layout;
}

} // namespace Pack
