#include "game/base/game_screens.h"

#include "engine/scene/routine.h"
#include "engine/system/log.h"
#include "engine/widgets/pointer.h"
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

namespace {

enum class Curtains { Away, Closing, Closed, Opening };

// Tips and the banner's strip lie above whatever screen is open.
bool BelongsToNoScreen(const BaseUI& screen) {
    return screen.UINode == EUINode::UITip || screen.UINode == EUINode::UIStory;
}

class Passing {
public:
    static Passing& Now() {
        static auto& now = *new Passing;
        return now;
    }

    // The curtains may also go without a word, with every screen at the end of the game.
    Curtains State() const { return Module()->GetUI("CutscenesUI") ? state : Curtains::Away; }

    void Begin(Action open, const GameScreens::Passage& passage) {
        std::vector<Ref<SceneObject>> held;
        for (auto& [name, screen] : Module()->UIList()) {
            if (screen->gameObject && !BelongsToNoScreen(*screen)) held.push_back(screen->gameObject);
        }
        auto cover = [this, open, staying = passage.staying] {
            state = Curtains::Closed;
            Guard("change of screens", [&] { GoOn(open, staying); });
            state = Curtains::Opening;
        };
        const auto curtains = GameScreens::Open("CutscenesUI", {Action(cover), passage.opened, passage.hold});
        if (!curtains) return;
        state = Curtains::Closing;
        for (auto& layout : held) SetTakesPointer(layout, false);
        GiveBack(curtains, held, passage.staying.empty());
    }

    void GoOn(const Action& open, std::vector<std::string> staying) {
        staying.push_back("CutscenesUI");
        for (auto& [name, screen] : Module()->UIList()) {
            if (BelongsToNoScreen(*screen)) staying.push_back(name);
        }
        Module()->CloseAllExclude(staying);
        open();
    }

private:
    static Ptr<UIModule> Module() { return GameFrameEntry::GetModule<UIModule>(); }

    // Curtains that can't be loaded leave everything as it was; otherwise only what stays open hears touches again.
    static Task<void> GiveBack(Ptr<BaseUI> curtains, std::vector<Ref<SceneObject>> held, bool nothingStays) {
        co_await curtains->Await();
        if (curtains->gameObject && nothingStays) co_return;
        if (curtains->gameObject) co_await Until([] { return Now().State() != Curtains::Closing; });
        for (auto& [name, screen] : Module()->UIList()) {
            if (std::ranges::find(held, screen->gameObject) != held.end()) SetTakesPointer(screen->gameObject, true);
        }
    }

    Curtains state = Curtains::Away;
};

Task<void> ChangeOnceAway(Action open, GameScreens::Passage passage) {
    co_await Until([] { return Passing::Now().State() == Curtains::Away; });
    GameScreens::Change(open, passage);
}

} // namespace

void GameScreens::Change(Action open, const Passage& passage) {
    switch (Passing::Now().State()) {
    case Curtains::Away:
        return Passing::Now().Begin(std::move(open), passage);
    case Curtains::Closing:
        return;
    case Curtains::Closed: // one change leads to the next
        return Passing::Now().GoOn(open, passage.staying);
    case Curtains::Opening:
        ChangeOnceAway(std::move(open), passage);
    }
}

namespace {

Task<void> CloseOnceOpen(Ptr<BaseUI> screen, Ptr<BaseUI> next) {
    co_await next->Await();
    if (!next->gameObject) {
        if (screen->gameObject) screen->StandInFront(); // it may have changed its place for the next one
        SetTakesPointer(screen->gameObject, true);
        co_return;
    }
    next->TakeTapsSoon();
    // What doesn't fade out itself is to be seen until the next one has come.
    if (screen->CloseAnim == EUIAnim::None) co_await Seconds(UIModule::UIScaleInTime);
    screen->CloseSelf();
}

} // namespace

void GameScreens::Replace(Ptr<BaseUI> screen, const std::string& className, const Args& arguments) {
    const auto next = Open(className, arguments);
    if (!next) return;
    SetTakesPointer(screen->gameObject, false);
    CloseOnceOpen(screen, next);
}

} // namespace Velmira2
