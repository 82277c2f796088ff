#include "presentation/sdk/video_btn_manager.h"

#include "engine/system/log.h"
#include "presentation/lazy_table.h"

namespace GameFrame::VideoBtnManager {

namespace {
LazyTable<VideoBtnData>& Table() {
    static auto& table =
        *new LazyTable<VideoBtnData>({"VideoBtnConfig", "视频表", "videoBtn", "读取视频按钮数据", LogTAG::GameTAG1});
    return table;
}
} // namespace

const VideoBtnData* GetVideoBtnData(int id) {
    const VideoBtnData* row = Table().Find(id);
    if (!row) Engine::Log::Info(Format("未找到视频按钮数据===[{0}]", id));
    return row;
}

void InvalidateVideoBtnData() { Table().Invalidate(); }
void SetVideoBtnData(OrderedMap<int, VideoBtnData> rows) { Table().Set(std::move(rows)); }
void LoadVideoBtnData() { Table().Read(); }

} // namespace GameFrame::VideoBtnManager
