#pragma once
// The rewarded-video buttons: the table "VideoBtnConfig" by video id, and what the SDK's root tells a button.

#include "engine/base/delegate.h"
#include "kernel/tools/config_read.h"

namespace GameFrame {

enum class VideFlag { Flag1, Flag2, Flag3 }; // the placement that it plays
// Hidden until a video is found ready; shown always; shown and armed again after each video.
enum class BtnShowType { Condition, SingleShow, MultipleShow };
enum class BtnState { Hide, ActiveNotClick, Active }; // the second: shown, but no video is ready

struct VideoBtnData : BaseConfig {
    int id = 0;
    GameFrame::VideFlag VideFlag{};
    BtnShowType showType{};
    int AudioId = 0; // of its click; -1: none
    std::string Video_param1, Video_param2, ReportLable;
    RECORD(VideoBtnData, id, VideFlag, showType, AudioId, Video_param1, Video_param2, ReportLable)
    int UniqueID() const { return id; }
    GameFrame::VideFlag videFlag() const { return VideFlag; }
};

using VideoBtnEvent = Listeners<bool>; // the video was watched to its end

struct IVexVideoBtn {
    virtual ~IVexVideoBtn() = default;
    virtual void SetButtonState(BtnState state) = 0;
    virtual void VideoBtnShow(bool isShown) = 0;
};

namespace VideoBtnManager {

const VideoBtnData* GetVideoBtnData(int id); // absent without a row: the button hides itself
void InvalidateVideoBtnData();               // with every start of the SDK; the next look-up reads the table again
void SetVideoBtnData(OrderedMap<int, VideoBtnData> rows);
void LoadVideoBtnData();

} // namespace VideoBtnManager
} // namespace GameFrame
