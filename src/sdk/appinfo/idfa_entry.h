#pragma once
// Leads the player to allow tracking by the advertising id, for a reward. The platform asks; this keeps the state.

#include "engine/base/value.h"
#include "engine/widgets/widgets.h"

namespace VexSDK {

enum class IDFAEnterState {
    NoIDFA,         // the device has none: nothing is shown
    NoOpenIDFA,     // not allowed yet
    NoReceiveAward, // allowed, the reward waits
    ReceiveAward,   // the reward was given, for good
};

enum TrackState { NotYetAsked = -1, Allowed = 1, NoId = 2 }; // as the platform tells it

namespace IDFAHelper {
inline IDFAEnterState iDFAState = IDFAEnterState::NoIDFA;
inline bool isShowIDFAEnter = false;
bool RefreshIDFAEnterState(); // whether to offer it now
IDFAEnterState RefreshIDFAState();
void ClickIDFAEnterBtn(); // when it is offered
void ClickOpenIDFA();
void MarkIDFAOpened();
void ReceiveIDFAAward();
void ReportIDFAEvent(const std::string& action);
} // namespace IDFAHelper

// On the panel that offers it
class IDFAMono : public Component {
public:
    SHARED_TYPE(IDFAMono, Component, btnOpenIDFA, btnReceiveAward, objReceiveTips)
    Ref<Button> btnOpenIDFA, btnReceiveAward;
    Ref<SceneObject> objReceiveTips;
    Action ReceiveAwardCallBack;

    void RefreshButtons();
    void OnClickOpenIDFA() { IDFAHelper::ClickOpenIDFA(); }
    void OnClickReceiveAward();
    void OnStart() override;
    void OnUpdate() override;

private:
    IDFAEnterState startState = IDFAEnterState::NoIDFA;
    double nextCheckTime = 0;
};

} // namespace VexSDK
