#include "engine/widgets/layout_group.h"

#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/text/text.h"

namespace Engine {

namespace {

auto& EnabledParts() {
    static auto& parts = *new std::vector<Ref<LayoutPart>>;
    return parts;
}

int Depth(const SceneObject& object) {
    int depth = 0;
    for (auto at = object.Parent(); at; at = at->Parent()) ++depth;
    return depth;
}

// What the object's layout element prefers; this size where it leaves that open.
Vec2 PreferredOr(Vec2 size, const SceneObject& object) {
    if (const auto element = object.GetComponent<LayoutElement>()) {
        if (element->preferred.x >= 0) size.x = element->preferred.x;
        if (element->preferred.y >= 0) size.y = element->preferred.y;
    }
    return size;
}

// The size that a child takes in a group.
Vec2 SizeOf(const SceneObject& child) { return PreferredOr(child.GetRect().Size(), child); }

// The size that an object's own content asks for.
Vec2 ContentSize(const SceneObject& object) {
    Vec2 size = object.GetRect().Size();
    if (const auto group = object.GetComponent<LayoutGroup>()) {
        size = group->PreferredSize();
    } else if (const auto text = object.GetComponent<Text>()) {
        size = text->PreferredSize();
    } else if (const auto image = object.GetComponent<Image>(); image && image->sprite) {
        size = image->sprite->rect.Size();
    }
    return PreferredOr(size, object);
}

// Puts a child where its upper left corner lies at that point of the parent's rectangle.
void Put(SceneObject& child, const Rect& parent, Vec2 corner, Vec2 size) {
    const Vec2 anchor{parent.x, parent.y + parent.height};
    child.SetAnchors({0, 1}, {0, 1});
    child.SetSizeDelta(size);
    child.SetAnchoredPosition(corner - anchor + Vec2{size.x * child.Pivot().x, size.y * (child.Pivot().y - 1)});
}

} // namespace

class LayoutPass {
public:
    static void Settle(const std::vector<Ref<LayoutPart>>& parts, bool all) {
        // Two rounds do for what can settle at all: sizes that depend on one another in a circle can't.
        for (int round = 0; round < 4; ++round, all = false) {
            auto due = Due(parts, all);
            if (due.empty()) return;
            for (auto part = due.rbegin(); part != due.rend(); ++part) {
                Guard("layout", [&] { (*part)->Fit(); });
            }
            for (auto& part : due) {
                Guard("layout", [&] {
                    part->Place();
                    part->seen = part->Now();
                });
            }
        }
    }
    static bool IsSettled(LayoutPart& part) { return part.seen == part.Now(); }

private:
    // Outermost first
    static std::vector<Ref<LayoutPart>> Due(const std::vector<Ref<LayoutPart>>& parts, bool all) {
        std::vector<std::pair<int, Ref<LayoutPart>>> found; // with their depth
        for (auto& part : parts) {
            if (part && (all || !IsSettled(*part))) found.push_back({Depth(*part->sceneObject), part});
        }
        std::ranges::stable_sort(found, {}, [](auto& entry) { return entry.first; });
        std::vector<Ref<LayoutPart>> due;
        for (auto& [depth, part] : found) due.push_back(part);
        return due;
    }
};

namespace {
[[maybe_unused]] const bool isLayoutInFrame =
    (InPhase(Phase::Layout, [] { LayoutPass::Settle(EnabledParts(), false); }), true);
} // namespace

void RebuildLayout(Ref<SceneObject> root) {
    std::vector<Ref<LayoutPart>> parts;
    root->Visit([&](SceneObject& object) {
        if (!object.IsActive() && !(root == Ref<SceneObject>(&object))) return false;
        for (auto& part : object.GetComponents<LayoutPart>()) {
            if (part->IsEnabled()) parts.push_back(part);
        }
        return true;
    });
    LayoutPass::Settle(parts, true);
}

// LayoutPart

void LayoutPart::OnEnable() {
    EnabledParts().push_back(this);
    if (!LayoutPass::IsSettled(*this)) RebuildLayout(sceneObject); // else one above has done it
}

void LayoutPart::OnDisable() { std::erase(EnabledParts(), Ref<LayoutPart>(this)); }

LayoutPart::Seen LayoutPart::Now() {
    const auto parent = sceneObject->Parent();
    return {sceneObject->Changes(), sceneObject->GetRect().Size(), parent ? parent->GetRect().Size() : Vec2(),
            Matter()};
}

// Groups

std::vector<Ref<SceneObject>> LayoutGroup::Elements() const {
    std::vector<Ref<SceneObject>> elements;
    for (int i = 0; i < sceneObject->ChildCount(); ++i) {
        const auto child = sceneObject->Child(i);
        if (!child || !child->IsActive() || !child->HasRect()) continue;
        const auto element = child->GetComponent<LayoutElement>();
        if (!element || !element->ignore) elements.push_back(child);
    }
    return elements;
}

Rect LayoutGroup::Inner() const {
    const Rect own = sceneObject->GetRect();
    return {own.x + padding.x, own.y + padding.y, own.width - padding.x - padding.width,
            own.height - padding.y - padding.height};
}

Vec2 LayoutGroup::Start(Vec2 block) const {
    const Rect inner = Inner();
    return {inner.x + (inner.width - block.x) * float(align) / 2,
            inner.y + inner.height - (inner.height - block.y) * float(verticalAlign) / 2};
}

Vec2 HorizontalGroup::PreferredSize() {
    Vec2 size;
    const auto elements = Elements();
    for (auto& element : elements) {
        const Vec2 own = SizeOf(*element);
        size = {size.x + own.x, std::max(size.y, own.y)};
    }
    size.x += spacing * float(std::max<size_t>(elements.size(), 1) - 1);
    return size + Vec2{padding.x + padding.width, padding.y + padding.height};
}

void HorizontalGroup::Place() {
    const Rect own = sceneObject->GetRect(), inner = Inner();
    float x = Start(PreferredSize() - Vec2{padding.x + padding.width, 0}).x;
    for (auto& element : Elements()) {
        Vec2 size = SizeOf(*element);
        if (stretchHeight) size.y = inner.height;
        Put(*element, own, {x, Start(size).y}, size);
        x += size.x + spacing;
    }
}

LayoutPart::Settings HorizontalGroup::Matter() {
    Settings settings = LayoutGroup::Matter();
    settings[6] = spacing;
    settings[7] = stretchHeight;
    return settings;
}

Vec2 VerticalGroup::PreferredSize() {
    Vec2 size;
    const auto elements = Elements();
    for (auto& element : elements) {
        const Vec2 own = SizeOf(*element);
        size = {std::max(size.x, own.x), size.y + own.y};
    }
    size.y += spacing * float(std::max<size_t>(elements.size(), 1) - 1);
    return size + Vec2{padding.x + padding.width, padding.y + padding.height};
}

void VerticalGroup::Place() {
    const Rect own = sceneObject->GetRect(), inner = Inner();
    float y = Start(PreferredSize() - Vec2{0, padding.y + padding.height}).y;
    for (auto& element : Elements()) {
        Vec2 size = SizeOf(*element);
        if (stretchWidth) size.x = inner.width;
        Put(*element, own, {Start(size).x, y}, size);
        y -= size.y + spacing;
    }
}

LayoutPart::Settings VerticalGroup::Matter() {
    Settings settings = LayoutGroup::Matter();
    settings[6] = spacing;
    settings[7] = stretchWidth;
    return settings;
}

// Grid

std::pair<int, int> GridGroup::Counts(int cells) const {
    auto by = [&](int count) { return (cells + count - 1) / count; };
    if (rows > 0) return {by(rows), rows};
    if (columns > 0) return {columns, by(columns)};
    const float step = cellSize.x + spacing.x;
    const int fitting = step > 0 ? std::max(1, int((Inner().width + spacing.x + 0.01f) / step)) : 1;
    return {fitting, by(fitting)};
}

Vec2 GridGroup::BlockSize(int cells) const {
    const auto [across, down] = Counts(cells);
    if (cells == 0) return {};
    return {float(across) * (cellSize.x + spacing.x) - spacing.x, float(down) * (cellSize.y + spacing.y) - spacing.y};
}

Vec2 GridGroup::PreferredSize() {
    return BlockSize(int(Elements().size())) + Vec2{padding.x + padding.width, padding.y + padding.height};
}

void GridGroup::Place() {
    const auto elements = Elements();
    const int cells = int(elements.size());
    const auto [across, down] = Counts(cells);
    // A single row or column that isn't full is as long as it is.
    const int shownAcross = std::min(across, cells), shownDown = std::min(down, cells);
    const Vec2 step = cellSize + spacing;
    const Vec2 start = Start({float(shownAcross) * step.x - spacing.x, float(shownDown) * step.y - spacing.y});
    for (int i = 0; i < cells; ++i) {
        const int column = rows > 0 ? i / down : i % across, row = rows > 0 ? i % down : i / across;
        Put(*elements[i], sceneObject->GetRect(), {start.x + float(column) * step.x, start.y - float(row) * step.y},
            cellSize);
    }
}

LayoutPart::Settings GridGroup::Matter() {
    Settings settings = LayoutGroup::Matter();
    const float own[] = {cellSize.x, cellSize.y, spacing.x, spacing.y, float(columns), float(rows)};
    std::ranges::copy(own, settings.begin() + 6);
    return settings;
}

// Fitters

void ContentFitter::Fit() {
    if (!horizontal && !vertical) return;
    const Vec2 now = sceneObject->GetRect().Size();
    Vec2 wanted = ContentSize(*sceneObject);
    if (const auto parent = sceneObject->Parent(); fillsParent && parent) {
        const Vec2 room = parent->GetRect().Size();
        wanted = {std::max(wanted.x, room.x), std::max(wanted.y, room.y)};
    }
    sceneObject->SetSize({horizontal ? wanted.x : now.x, vertical ? wanted.y : now.y});
}

LayoutPart::Settings ContentFitter::Matter() {
    if (!horizontal && !vertical) return {};
    const Vec2 wanted = ContentSize(*sceneObject);
    return {float(horizontal), float(vertical), float(fillsParent), wanted.x, wanted.y};
}

void AspectFitter::Fit() {
    if (mode == AspectMode::None || ratio <= 0) return;
    const Vec2 now = sceneObject->GetRect().Size();
    if (mode == AspectMode::WidthControlsHeight) return sceneObject->SetSize({now.x, now.x / ratio});
    if (mode == AspectMode::HeightControlsWidth) return sceneObject->SetSize({now.y * ratio, now.y});
    const auto parent = sceneObject->Parent();
    if (!parent || !parent->HasRect()) return;
    const Vec2 outer = parent->GetRect().Size();
    const bool isWider = outer.x > outer.y * ratio; // the parent, than the picture
    const bool byHeight = isWider == (mode == AspectMode::FitInParent);
    sceneObject->SetAnchors({0, 0}, {1, 1});
    sceneObject->SetSize(byHeight ? Vec2{outer.y * ratio, outer.y} : Vec2{outer.x, outer.x / ratio});
    sceneObject->SetAnchoredPosition({});
}

} // namespace Engine
