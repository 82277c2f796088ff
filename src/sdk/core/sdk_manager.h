#pragma once
// What the managers on the SDK's root object have in common: they take messages of the host, and hear when the game
// starts anew in a running program.
//
//     class AdsManager : public SdkManager, public AdsBridge {
//     public:
//         SHARED_TYPE(AdsManager, SdkManager)
//         static inline Ref<AdsManager> Instance;
//         HostMessages Messages() override { return {{"afterVideo", [this](auto& text) { afterVideo(text); }}}; }

#include "engine/scene/component.h"

namespace VexSDK {

using HostMessages = std::vector<std::pair<std::string_view, std::function<void(const std::string& text)>>>;

class SdkManager : public Component {
public:
    SHARED_TYPE(SdkManager, Component)
    // Those that the host may send it, once and for all. Any other is dropped.
    virtual HostMessages Messages() { return {}; }
    // Every start of a game after the first one in this program.
    virtual void OnGameStartsAgain() {}
    virtual void NotifyScreenSizeChanged() {}
};

} // namespace VexSDK
