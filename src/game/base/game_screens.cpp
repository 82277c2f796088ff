#include "game/base/game_screens.h"

#include "engine/base/log.h"
#include "kernel/modules/game_frame_entry.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2 {

using namespace GameFrame;

bool GameScreens::Exists(const std::string& className) {
    const Type* type = Type::Find(className);
    if (type && type->Is(BaseUI::TypeInfo())) return true;
    Engine::Log::Info("no screen " + className + " yet");
    return false;
}

Ptr<BaseUI> GameScreens::Open(const std::string& className, const Args& arguments) {
    if (!Exists(className)) return nullptr;
    return GameFrameEntry::GetModule<UIModule>()->Open(*Type::Find(className), arguments);
}

void GameScreens::Close(const std::string& className) {
    GameFrameEntry::GetModule<UIModule>()->CloseForName(className);
}

void GameScreens::Change(const std::string& closed, Action open) {
    Open("CutscenesUI", {[closed, open] {
             Close(closed);
             open();
         }});
}

} // namespace Velmira2
