#pragma once
// The functions that the host may offer, for screens: whether one is open, and buttons that show only while it is.

#include "kernel/services.h"

namespace GameFrame::SDKExtension {

// The state is kept once asked for; a refresh asks again.
inline bool IsOpen(SDKOpenFunction function, bool isRefresh = false) {
    return Services::Sdk().GetSDKOpenFunctionState(function, isRefresh);
}
inline void BindFunctionBtn(SDKOpenFunction function, const std::vector<Ref<Button>>& buttons) {
    Services::Sdk().BindFunctionBtn(function, buttons);
}
inline void BindFunctionBtn(SDKOpenFunction function, Ref<Button> button, const Args& arguments = {}) {
    Services::Sdk().BindFunctionBtn(function, {button}, arguments);
}

} // namespace GameFrame::SDKExtension
