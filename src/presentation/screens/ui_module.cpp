#include "presentation/screens/ui_module.h"

#include "engine/drawing/canvas.h"
#include "engine/motion/rest.h"
#include "engine/system/log.h"
#include "kernel/application/missing_files.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "presentation/lang/lang_module.h"
#include "presentation/screens/ui_utils.h"
#include "resources/res_pipeline.h"

namespace GameFrame {

UIModule::UIModule() {
    LangModule::OnLangTypeChanged.Add([self = Ref<UIModule>(this)] {
        if (self) self->RefreshLang();
    });
}

void UIModule::OnModuleInit(const Args&) {
    if (IsInitialized) return CompleteInit();
    Engine::Log::Info("开始加载UIModule");
    canvas = SceneObject::FindWithTag("GFUICanvas");
    if (!canvas) Engine::Log::Error("UIcanvas未找到");
    const auto camera = canvas ? canvas->ChildAt("UICamera") : nullptr;
    if (!camera) Engine::Log::Error("UI相机未找到");
    if (!canvas) return;
    if (camera) UICamera = camera->GetComponent<Camera>();
    canvas->SurviveSceneLoads();
    auto place = [self = Ptr<UIModule>(this)](auto info) {
        auto root = info ? info->Instantiate(true) : nullptr;
        if (root)
            self->PlaceRoot(root);
        else
            EndForMissingFiles();
    };
    ResPipeline::LoadPrefab("UI/UIRoot", place, true); // nothing steps the loads yet
}

void UIModule::PlaceRoot(Ref<SceneObject> root) {
    UIRoot = root;
    root->SetParent(canvas);
    root->SetLocalScale(Vec3::One());
    root->Fill();
    auto scaler = canvas->GetComponent<CanvasScaler>();
    const float width = canvas->GetRect().width;
    if (AppSetting::IsPortrait && AppSetting::isHeightCtrWidthFixedWidth && scaler && scaler->match == 1 &&
        width > 720) {
        root->SetOffsets({(width - 720) / 2, 0}, {-(width - 720) / 2, 0});
    }
    CompleteInit();
}

void UIModule::OnModuleShutdown() {
    for (auto& screen : Latest()) Guard("ending the screens", [&] { screen->Dispose(); });
    screens.clear();
    IsInitialized = false;
    SceneObject::Destroy(canvas);
}

// Opening

Ptr<BaseUI> UIModule::Open(const std::string& nameSpace, const std::string& className, const Args& arguments) {
    const Type* type = Type::Find(nameSpace + "." + className);
    if (type && type->Is(BaseUI::TypeInfo())) return Open(*type, arguments);
    Engine::Log::Error("no screen of the class " + nameSpace + "." + className);
    return nullptr;
}

Ptr<BaseUI> UIModule::Open(const Type& type, const Args& arguments) {
    const std::string name(type.Name());
    if (auto open = GetUI(name)) return open;
    Ptr<BaseUI> screen;
    const bool isOpening = Guard("opening " + name, [&] {
        screen = Make<BaseUI>(type);
        screens[name] = screen;
        screen->OpenScreen(arguments);
    });
    if (!isOpening) {
        screens.erase(name); // the next Show tries again
        if (screen) screen->m_isDispose = true;
    }
    return screen;
}

Ptr<BaseUI> UIModule::GetUI(const std::string& className) const {
    auto found = screens.find(className);
    return found == screens.end() ? nullptr : found->second;
}

void UIModule::LoadUI(const std::string& path, const std::string& node, LayoutLoaded completed) {
    ResPipeline::LoadPrefab("UI/" + path, [self = Ptr<UIModule>(this), path, node, completed](auto info) {
        CLog::AssetBundlesLog(Format("LoadPrefab{0}完成[{1}]", path, info ? info->mainObject : nullptr));
        const auto layout = info ? info->Instantiate(false) : nullptr;
        if (!layout) {
            Engine::Log::Error("the layout UI/" + path + " can't be loaded");
            return completed(nullptr, info);
        }
        UpdateManager::Instance()->StartRoutine(
            [=] { return self->PlaceLayout(layout, node, [=] { completed(layout, info); }); });
    });
}

Routine UIModule::PlaceLayout(Ref<SceneObject> layout, std::string node, Action completed) {
    co_await Until([this] { return UIRoot || !canvas; });
    if (UIRoot && layout) {
        layout->SetParent(_GetUINode(node));
        layout->Fill();
        co_await NextFrame();
        co_await NextFrame();
    }
    completed();
}

Ref<SceneObject> UIModule::_GetUINode(const std::string& name) {
    if (auto known = nodes.find(name); known != nodes.end() && known->second) return known->second;
    auto node = UIRoot->ChildAt(name);
    if (!node) {
        CLog::Error("未找到UI节点:" + name);
        node = canvas;
    }
    return nodes[name] = node;
}

Ref<Canvas> UIModule::Canvas() const { return canvas ? canvas->GetComponent<Engine::Canvas>() : nullptr; }

Ref<SceneObject> UIModule::Loading() {
    if (!loading && UIRoot) loading = UIRoot->ChildAt("Loading");
    return loading;
}

int UIModule::GetWindowNum() const {
    int highest = 0;
    for (auto& [name, screen] : screens) {
        if (screen->UINode == EUINode::UIWindow && screen->gameObject) highest = std::max(highest, screen->windowIndex);
    }
    return highest;
}

// Closing

void UIModule::CloseForName(const std::string& className) {
    if (auto screen = GetUI(className)) CloseScreen(screen);
}

void UIModule::CloseScreen(Ptr<BaseUI> screen) {
    Unregister(*screen);
    screen->ScreenCloseRoutine();
}

void UIModule::Unregister(const BaseUI& screen) {
    const std::string name(screen.GetType().Name());
    if (GetUI(name).Get() == &screen) screens.erase(name);
}

std::vector<Ptr<BaseUI>> UIModule::Latest() const {
    std::vector<Ptr<BaseUI>> latest;
    for (auto& [name, screen] : screens) latest.insert(latest.begin(), screen);
    return latest;
}

std::vector<Ptr<BaseUI>>& UIModule::OpenUIStack() {
    static auto& stack = *new std::vector<Ptr<BaseUI>>;
    return stack;
}

void UIModule::CloseAll() {
    const auto all = Latest();
    screens.clear();
    OpenUIStack().clear();
    for (auto& screen : all) screen->ScreenCloseRoutine();
}

void UIModule::CloseAllNow() {
    const auto all = Latest();
    screens.clear();
    OpenUIStack().clear();
    for (auto& screen : all) screen->CloseNow();
}

void UIModule::CloseAllExclude(const std::vector<std::string>& classNames) {
    for (auto& screen : Latest()) {
        if (std::ranges::find(classNames, screen->GetType().Name()) == classNames.end()) CloseScreen(screen);
    }
}

void UIModule::LetCoveredRest() const {
    std::vector<Ref<SceneObject>> covered;
    auto highest = EUINode::UIMain; // node of the later dialogs; what stands on a higher one lies above them
    for (auto& screen : Latest()) {
        const EUINode node = screen->UINode;
        if (highest > EUINode::UIMain && node <= highest) covered.push_back(screen->gameObject);
        if (node == EUINode::UIWindow || node == EUINode::UIPopup) highest = std::max(highest, node);
    }
    LetRest(std::move(covered));
}

Routine UIModule::UIAnim(Ref<SceneObject> target, EUIAnim anim) {
    co_await UIUtils::ObjectAnim(target, anim,
                                 anim == EUIAnim::FadeOut    ? 0.35f
                                 : anim == EUIAnim::ScaleOut ? 0.2f
                                                             : UIScaleInTime);
}

void UIModule::RefreshLang() {
    if (!canvas) return;
    auto widgets = canvas->GetComponentsBelow<IUILang>(true);
    for (auto widget = widgets.rbegin(); widget != widgets.rend(); ++widget) {
        Guard("text in another language", [&] { (*widget)->Refresh(); });
    }
}

} // namespace GameFrame
