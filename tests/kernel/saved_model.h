#pragma once
// A model as the game has them.

#include "kernel/saving/data_manager.h"

namespace GameFrame {

struct Progress {
    int level = 0;
    std::string note;
    RECORD(Progress, level, note)
};

class SavedModel : public DataManagerBase {
public:
    SHARED_TYPE(SavedModel, DataManagerBase)
    static std::vector<std::any> Attributes() { return {ModelRegister{"Velmira2", true, 2}}; }

    Progress progress;
    void OnInit() override { progress = ReadRecord<Progress>().value_or(Progress()); }
    void OnSave() override { SaveLocalData(PlatformJson::Write(progress)); }
    void OnRelease() override {}
    void UpdateDataCallBack(const std::string& json) override {
        progress = json.empty() ? Progress() : PlatformJson::Read<Progress>(json);
    }
};

} // namespace GameFrame
