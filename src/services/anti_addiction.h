#pragma once
// What some platforms want children and parents to see: a notice of healthy play that runs along the edge of the
// screen, once a run, and a badge with the age from which the game is meant to be played.

#include "engine/motion/tween.h"
#include "engine/widgets/widgets.h"

namespace VexSDK {

class IAntiAddiction {
public:
    virtual ~IAntiAddiction() = default;
    virtual void InitAntiAddiction(Ref<SceneObject> parent, Rect UIrect, bool isTop, float OffsetY) = 0;
    virtual void ShowAntiAddiction(const std::string& ContentCorlor, const std::string& txtContent) = 0;
    virtual void CloseAntiAddiction() = 0;
};

} // namespace VexSDK

class AntiAddiction : public Engine::Component, public VexSDK::IAntiAddiction {
public:
    SHARED_TYPE(AntiAddiction, Engine::Component, AntiAddictionTxt)
    Engine::Ref<Engine::SceneObject> AntiAddictionTxt; // the text that runs

    void OnStart() override;
    void InitAntiAddiction(Engine::Ref<Engine::SceneObject> parent, Engine::Rect UIrect, bool isTop,
                           float OffsetY) override;
    // Empty ones leave white, and the notice's own text.
    void ShowAntiAddiction(const std::string& ContentCorlor, const std::string& txtContent) override;
    void CloseAntiAddiction() override;

private:
    static bool CheckNoticeAllowed();
    Engine::Routine ScrollNoticeRoutine();

    static inline bool noticeShown = false, noticeClosed = false; // also when it was refused
    float width = 0;
    Engine::Tween scrollTween;
};

namespace CommonGameModule::SDK {

class UnderAgeLimitLevel : public Engine::Component {
public:
    SHARED_TYPE(UnderAgeLimitLevel, Engine::Component, m_button, imgs)
    Engine::Ref<Engine::Button> m_button;
    std::vector<Engine::Ptr<Engine::Sprite>> imgs; // from 8, from 12, from 16

    void OnStart() override;

private:
    void OnClickBtn();
};

} // namespace CommonGameModule::SDK
