// show CONTENT LAYOUT OUT.png [WxH] [SECONDS] [CHANGE …]
//
// Draws a layout as the game would, for who works on it. CONTENT is the packer's output, LAYOUT a bundle in it without
// its endings, as "ui/mainmenu/loadingui", or a built-in one, as "UI/ConfirmUI". Changes stand in for the game's code:
// +NODE and -NODE switch nodes on and off, NODE=text writes, NODE@x,y,scale moves, PARENT:LAYOUT@x,y,scale puts another
// layout below a node, PARENT*NODE a copy.

#include "engine/content/bundle.h"
#include "engine/device/window.h"
#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/frame.h"
#include "engine/text/text.h"

#include <cstdio>
#include <fmt/format.h>

using namespace Engine;
namespace fs = std::filesystem;

namespace {

fs::path bundles;
std::vector<Ptr<Bundle>> open; // what is in use stays open

Ptr<Bundle> Open(const fs::path& file) {
    const auto request = Bundle::OpenFile(file);
    while (!request->IsDone()) RunFrame(0);
    if (!request->bundle) throw std::runtime_error(file.string() + " is no bundle");
    open.push_back(request->bundle);
    return request->bundle;
}

// Layouts find the atlases and textures among the open bundles.
void OpenPictures() {
    for (const char* folder : {"uiatlas", "textures"}) {
        if (!fs::exists(bundles / folder)) continue;
        for (const auto& file : fs::recursive_directory_iterator(bundles / folder))
            if (file.is_regular_file()) Open(file.path());
    }
}

Ref<SceneObject> Place(const std::string& layout, Ref<SceneObject> parent) {
    if (const auto builtIn = Assets::BuiltIn<Template>(layout)) return builtIn->Instantiate(parent);
    const auto bundle = Open(bundles / (layout + ".prefab.bundle"));
    for (const auto& name : bundle->AssetNames())
        if (const auto made = bundle->Load<Template>(name)) return made->Instantiate(parent);
    throw std::runtime_error(layout + " holds no layout");
}

Ref<SceneObject> MakeCanvas(Vec2 screen) {
    auto canvas = SceneObject::Create("Canvas");
    SceneObject::Create("Camera", canvas)->AddComponent<Camera>();
    canvas->AddComponent<CanvasScaler>()->match = screen.x * 16 > screen.y * 9 ? 1 : 0;
    canvas->AddComponent<Canvas>();
    return canvas;
}

Ref<SceneObject> Find(const Ref<SceneObject>& root, const std::string& name) {
    Ref<SceneObject> found;
    root->Visit([&](SceneObject& object) {
        if (!found && object.name == name) found = &object;
        return !found;
    });
    if (!found) throw std::runtime_error("there is no node " + name);
    return found;
}

void Move(const Ref<SceneObject>& node, const std::string& where) {
    float x = 0, y = 0, scale = 1;
    std::sscanf(where.c_str(), "@%f,%f,%f", &x, &y, &scale);
    node->SetLocalPosition({x, y, 0});
    node->SetLocalScale({scale, scale, scale});
}

void Change(const Ref<SceneObject>& root, const std::string& change) {
    if (change[0] == '+' || change[0] == '-') return Find(root, change.substr(1))->SetActive(change[0] == '+');
    const size_t sign = change.find_first_of("=:*@");
    if (sign == change.npos) throw std::runtime_error("what does " + change + " mean?");
    const auto node = Find(root, change.substr(0, sign));
    const std::string what = change.substr(sign + 1), where = change.substr(std::min(change.size(), change.find('@')));
    switch (change[sign]) {
    case '=':
        node->GetComponentBelow<Text>(true)->text = what;
        break;
    case '*':
        SceneObject::Copy(Find(root, what), node)->SetActive(true);
        break;
    case ':':
        Move(Place(what.substr(0, what.find('@')), node), where);
        break;
    default:
        Move(node, where);
    }
}

void Run(const std::vector<std::string>& given) {
    int width = 1080, height = 1920;
    double seconds = 1;
    std::vector<std::string> changes;
    for (size_t i = 3; i < given.size(); ++i) {
        int x = 0, y = 0;
        if (std::sscanf(given[i].c_str(), "%dx%d", &x, &y) == 2) {
            width = x, height = y;
        } else if (isdigit(given[i][0])) {
            seconds = std::stod(given[i]);
        } else {
            changes.push_back(given[i]);
        }
    }
    Application::Get().content = given[0];
    bundles = fs::path(given[0]) / "Android/Velmira2";
    Window::Open({.isHeadless = true, .width = width, .height = height});
    OpenPictures();
    const auto canvas = MakeCanvas({float(width), float(height)});
    const auto layout = Place(given[1], canvas);
    for (const auto& change : changes) Change(layout, change);
    for (int frame = 0; frame < seconds * 60; ++frame) RunFrame(1 / 60.0);
    if (!Files::Write(given[2], Window::Screenshot().ToPng())) throw std::runtime_error("can't write " + given[2]);
}

} // namespace

int main(int count, char** arguments) {
    const std::vector<std::string> given(arguments + 1, arguments + count);
    if (given.size() < 3) {
        fmt::print(stderr, "usage: show CONTENT LAYOUT OUT.png [WxH] [SECONDS] [CHANGE …]\n");
        return 2;
    }
    try {
        Run(given);
        return 0;
    } catch (const std::exception& e) {
        fmt::print(stderr, "{}\n", e.what());
        return 1;
    }
}
