#include "presentation/screens/red_dot_module.h"

#include "engine/system/log.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/text/text_form.h"

namespace GameFrame {

DEFINE_TYPE(RedDotTriggerBase)
DEFINE_TYPE(RedDotItemBase)
DEFINE_TYPE(RedDotModule)

void RedDotItemBase::OnCreate() {
    SaveRedDotTyoes();
    GameFrameEntry::GetModule<RedDotModule>()->RegisterItem(redDotTypes, this);
}

void RedDotItemBase::OnDestroy() {
    if (auto module = GameFrameEntry::HaveModule<RedDotModule>()) module->UnregisterItem(this);
}

void RedDotItemBase::CheckRedDot() {
    isShowing = GameFrameEntry::GetModule<RedDotModule>()->GetRedDotState(redDotTypes);
    RefreshRedDot(isShowing);
}

void RedDotModule::OnModuleInit(const Args&) {
    triggers.clear();
    items.clear();
    Engine::Log::Info("初始化RedDotModule完成");
    CompleteInit();
}

void RedDotModule::OnModuleStart() {
    for (const Type* type : Type::DerivedFrom(RedDotTriggerBase::TypeInfo())) {
        const auto* trigger = type->Attribute<RedDotTrigger>();
        if (!trigger) continue;
        Engine::Log::Info(type->fullName);
        if (trigger->GameName != AppSetting::MineGameName()) continue;
        auto& held = triggers[trigger->RedDotType];
        if (held) {
            Engine::Log::Warning(Format("RedDotModule---注册红点触发器时，检测到有红点类型【{0}】有重复的触发器，"
                                        "程序将使用最新的触发器",
                                        trigger->RedDotType));
        }
        held = Make<RedDotTriggerBase>(*type);
    }
}

void RedDotModule::RegisterItem(const std::vector<int>& types, Ref<RedDotItemBase> item) {
    for (int type : types) RegisterItem(type, item);
}

void RedDotModule::UnregisterItem(Ref<RedDotItemBase> item) {
    for (auto& [type, list] : items) std::erase(list, item);
}

bool RedDotModule::GetRedDotState(int type, const RedDotArgsBase* arguments) const {
    const auto found = triggers.find(type);
    return found != triggers.end() && found->second->ShowRedDot(arguments);
}

bool RedDotModule::GetRedDotState(const std::vector<int>& types, const RedDotArgsBase* arguments) const {
    return std::any_of(types.begin(), types.end(), [&](int type) { return GetRedDotState(type, arguments); });
}

void RedDotModule::NotifyAll(int redDotType, const RedDotArgsBase* arguments) {
    const auto found = items.find(redDotType);
    if (found == items.end()) return;
    const auto now = found->second; // a refresh may add or remove views
    for (auto& item : now) {
        if (!item) continue;
        const bool state = GetRedDotState(item->redDotTypes, arguments);
        if (std::exchange(item->isShowing, state) != state) item->RefreshRedDot(state);
    }
}

} // namespace GameFrame
