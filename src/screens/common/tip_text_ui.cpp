#include "screens/common/tip_text_ui.h"

#include "engine/motion/tween.h"
#include "game/base/n_logger.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/lang/lang_module.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(TipTextUI)

void TipTextUI::InitializeLater() {
    inAnima = GetArg<TipAnima>(0);
    outAnima = GetArg<TipAnima>(1);
    tipTemplate = Get("objTip");
    above = tipTemplate->AnchoredPosition().y;
    const auto canvas = gameObject->GetOrAddComponent<Canvas>();
    canvas->overrideSorting = true;
    canvas->sortingLayer = "Top";
    canvas->sortingOrder = 0;
    NLogger::Log("[TipTextUI] Awake");
}

void TipTextUI::PushTip(const std::string& languageKey, TipPlace place) {
    if (!tipTemplate) return;
    const float height = place == TipPlace::Above ? above : -gameObject->GetRect().height / 2;
    tipTemplate->SetAnchoredPosition({tipTemplate->AnchoredPosition().x, height});
    const auto tip = SceneObject::Copy(tipTemplate, gameObject);
    tip->SetActive(true);
    const auto first = tip->Child(0);
    const auto label = first ? first->GetComponent<Text>() : nullptr;
    if (label) label->text = GameFrameEntry::GetModule<LangModule>()->Get(languageKey);
    AddTipToQueue(tip);
}

void TipTextUI::AddTipToQueue(Ref<SceneObject> tip) {
    tipQueue.push_back(tip);
    Run([=, this] { return TipShowRoutine(tip); });
    LiftOlderTips();
    if (int(tipQueue.size()) > TipControl::tipMaxCount) PlayTipHide(tipQueue.front());
}

void TipTextUI::LiftOlderTips() {
    const float lowest = tipTemplate->AnchoredPosition().y, height = tipTemplate->GetRect().height;
    for (size_t i = 0; i + 1 < tipQueue.size(); ++i) {
        const float above = float(tipQueue.size() - 1 - i);
        if (tipQueue[i]) Tweens::MoveAnchoredY(tipQueue[i], lowest + height * above, TipControl::animaInTime);
    }
}

Routine TipTextUI::TipShowRoutine(Ref<SceneObject> tip) {
    TipControl::I()->PlayTipAnima(tip, inAnima, ShowUIType::ShowIn, TipControl::animaInTime);
    co_await Seconds(TipControl::animaInTime);
    co_await Seconds(TipControl::stayTime);
    if (tip) PlayTipHide(tip); // it may have had to go earlier
}

void TipTextUI::PlayTipHide(Ref<SceneObject> tip) {
    Run([=, this] { return TipHideRoutine(tip); });
}

Routine TipTextUI::TipHideRoutine(Ref<SceneObject> tip) {
    std::erase(tipQueue, tip); // at once: the next one that is too many sends another away
    TipControl::I()->PlayTipAnima(tip, outAnima, ShowUIType::ShowOut, TipControl::animaInTime);
    co_await Seconds(hideDelay);
    SceneObject::Destroy(tip);
}

} // namespace Velmira2::UI::MainMenu
