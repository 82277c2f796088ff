#include "presentation/screens/confirm_tips.h"

#include "engine/content/bundle.h"
#include "engine/system/log.h"
#include "engine/widgets/widgets.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/lang/lang_module.h"
#include "presentation/screens/ui_module.h"

namespace GameFrame::ConfirmTips {

namespace {

struct Answer {
    const char *outlet, *missing;
    Ref<Button> button;
    Action call;
};
enum { True, False, Reconnect };

struct Box {
    Ref<SceneObject> object, loading;
    Ref<Text> content;
    Answer answers[3] = {{"btnTrue", "未完成订单界面的确认按钮未找到"},
                         {"btnFalse", "未完成订单界面的取消按钮未找到"},
                         {"btnReconnect", "未完成订单界面的重连按钮未找到"}};
};
Box& TheBox() {
    static auto& box = *new Box;
    return box;
}

// A built-in layout among the screens' topmost.
Ref<SceneObject> Build(const char* path) {
    const auto layout = Assets::BuiltIn<Template>(path);
    if (!layout) {
        Engine::Log::Error(std::string("there is no built-in layout ") + path);
        return nullptr;
    }
    const auto object = layout->Instantiate(GameFrameEntry::GetModule<UIModule>()->_GetUINode("UIStory"));
    object->SetLocalScale(Vec3::One());
    object->SetActive(false);
    return object;
}

void CreateConfirmUI() {
    Box& box = TheBox();
    box.object = Build("UI/ConfirmUI");
    if (!box.object) return;
    const OutletObjects outlets(box.object);
    for (auto& answer : box.answers) {
        answer.button = outlets.GetComponen<Button>(answer.outlet);
        if (!answer.button) {
            Engine::Log::Error(answer.missing);
            continue;
        }
        answer.button->onClick.Add([&answer] {
            // The call may show the box anew.
            TheBox().object->SetActive(false);
            if (const Action call = answer.call) call();
        });
    }
    box.content = outlets.GetComponen<Text>("content");
}

void Offer(Answer& answer, const Caption& caption, Action call) {
    answer.call = std::move(call);
    if (!answer.button) return;
    answer.button->sceneObject->SetActive(true);
    if (const auto label = answer.button->sceneObject->GetComponentBelow<Text>()) label->text = caption.text;
}

// The box with its text and no answers yet.
bool Open(const std::string& content) {
    Box& box = TheBox();
    if (!box.object) CreateConfirmUI();
    if (!box.object) return false;
    box.object->SetActive(true);
    box.object->SetAsLastSibling(); // above the overlay
    if (box.content) box.content->text = content;
    for (auto& answer : box.answers) {
        if (answer.button) answer.button->sceneObject->SetActive(false);
    }
    return true;
}

} // namespace

Caption::Caption(GameFrameLangKey key) : text(GameFrameLang::Get(key)) {}
std::string Caption::OfGame(const std::string& key) { return GameFrameEntry::GetModule<LangModule>()->Get(key); }

void ShowConfirm(const std::string& content, Action onTrue, Caption trueCaption, Caption falseCaption, Action onFalse) {
    if (!Open(content)) return;
    Offer(TheBox().answers[True], trueCaption, std::move(onTrue));
    Offer(TheBox().answers[False], falseCaption, std::move(onFalse));
}

void ShowConfirm(const std::string& content, Caption caption, Action onClick) {
    if (Open(content)) Offer(TheBox().answers[Reconnect], caption, std::move(onClick));
}

void CloseConfirm() {
    if (TheBox().object) TheBox().object->SetActive(false);
}

void ShowLoadingUI() {
    auto& loading = TheBox().loading;
    if (!loading) {
        loading = Build("UI/LoadingUI");
        if (loading) loading->Fill();
    }
    if (loading) loading->SetActive(true);
}

void CloseLoadingUI() {
    if (TheBox().loading) TheBox().loading->SetActive(false);
}

} // namespace GameFrame::ConfirmTips
