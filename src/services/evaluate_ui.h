#pragma once
// Asks the player to rate the game: at most once a day, three times in all, and never again after an answer. Online
// parameters choose the dialog and how many stars lead to the store.

#include "engine/scene/template.h"
#include "engine/widgets/widgets.h"
#include "presentation/screens/ui_object.h"

#include <memory>

namespace VexSDK::Evaluate {

enum class EvaluateStyle { Close, old, new2Point4, new2Point5, new2Point51, new3Point4, new3Point5, new2Point1 };

class EvaluateUI {
public:
    static void Open(const std::string& param, Ptr<Template> dialog, Action closed); // without one the built-in one
    static void CloseOpened();                                                       // if there is one

private:
    explicit EvaluateUI(const std::string& param);
    void Build(Ptr<Template> dialog);
    void Fit() const;
    void Close();
    void CountShowing() const;

    void SetupAsk(const GameFrame::OutletObjects& outlets);
    void SetupOld(const GameFrame::OutletObjects& outlets);
    void SetupStars(const GameFrame::OutletObjects& outlets);
    void OnStarClick(const std::string& name);

    void Report(const std::string& label) const;
    bool HasStars() const;

    static inline EvaluateUI* current = nullptr; // of the whole run, in the style of its first showing
    Ref<SceneObject> root;
    EvaluateStyle style;
    Action closeCallback;
    bool isRated = false;
    Ref<SceneObject> choiceGroup;              // the stars that were chosen
    std::vector<Ref<SceneObject>> choiceStars; // in it
    Ref<Button> nextButton, falseButton, trueButton;
};

// A game's own way to ask, with a reward for a good rating.
class IDriveEvaluateProcedure : public std::enable_shared_from_this<IDriveEvaluateProcedure> {
public:
    virtual ~IDriveEvaluateProcedure() = default;
    void Begin(const std::string& param);
    void OnUserChoice(int stars); // once

protected:
    virtual void OpenDirveEvaluateUI() = 0;
    virtual void SendReward() = 0;
    virtual void CloseDirveEvaluateUI() = 0;

    EvaluateStyle style = EvaluateStyle::new3Point4;
    int rewardStars = 4; // the fewest that earn it

private:
    static Routine RewardAfterDelay(std::shared_ptr<IDriveEvaluateProcedure> self, double time);
    bool choiceMade = false;
};

} // namespace VexSDK::Evaluate
