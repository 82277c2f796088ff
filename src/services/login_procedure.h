#pragma once
// How a game logs its player in, and what is known of the login. The saved models go by it; this game has none.

#include "kernel/saving/data_manager.h"
#include "kernel/services.h"
#include "sdk/core/util.h"

namespace VexSDK {

using GameFrame::AccountType;

class ILoginProcedure {
public:
    static inline AccountType accountType = AccountType::None;
    static inline bool IsLoginInvalid = false; // the game server no longer takes the login

    virtual ~ILoginProcedure() = default;
    virtual void Init(const std::string&, const std::string&) {} // called by the game itself, with what it needs
    virtual void loginCallback(int code, const std::string& userInfo) {}
    virtual void loginCallback3p0(int type, const std::optional<LoginUserData>& user) {} // 1: logged in, with the user
    // The account was closed, and its data goes next. From then on no model is saved or uploaded, until the pool makes
    // them anew.
    virtual void SdkLinginOutCallBack() {}
    virtual void LoginInvalid() {}
    virtual void LoginInvalid(int code) {}
    bool IsLogining() const { return isLogining; }

protected:
    // Meanwhile only what the player does is stored, and none of it uploaded. Held until "GF_LoginSynDataOver", it lets
    // no older copy win.
    void SetLogining(bool value) {
        isLogining = value;
        GameFrame::DataManagerPool::Instance().SetStorageDisabled(value);
    }

private:
    bool isLogining = false;
};

} // namespace VexSDK
