#pragma once
// Asks the player for a permission at a good moment: after so many visits to the home screen and so many seconds of
// play. A game defines what it wants once; each visit asks for the most important one that is due.

#include <memory>
#include <string>

namespace VexSDK {

enum class PermissionType { Push, IDFA };

class PermissionRequestBase {
public:
    virtual ~PermissionRequestBase() = default;
    virtual int GetPriority() const { return 0; } // the highest is asked
    virtual bool CheckRequestPermission(int openHomeUITimes, float gameTimes) = 0;
    virtual void RequestPermission() = 0;
    virtual void ActivelyRequestPermission() {} // the game asks by itself

protected:
    bool ParsingParams(const std::string& text); // "3_120"; may leave the count changed when the seconds are wrong
    bool IsDue(int openHomeUITimes, float gameTimes) const {
        return openHomeUITimes >= needOpenUICount && gameTimes >= needGameTimes;
    }
    void AskAtOnce();
    std::string Thresholds() const;

    int needOpenUICount = 2;
    float needGameTimes = 60;
    bool isNeedRequestPermission = false;
};

namespace PermissionMgr {
void DefineRequestPermission(PermissionType type);
void TriggerPermissionRequest(int openHomeUITimes, float gameTimes);
void ActivelyRequestPermission(PermissionType type);
void ClearPermissions();
bool UserNotificationPermission();
bool IDFAPermission();
} // namespace PermissionMgr

} // namespace VexSDK
