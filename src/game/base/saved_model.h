#pragma once
// The game's saved models. Each is one record, kept under the class's name; the pool makes, saves and releases them in
// this order.

#include "kernel/saving/data_manager.h"

namespace Velmira2 {

enum class ModelOrder {
    AB_Model = 1,
    MakeupModel,
    ActivityModel,
    ProductModel,
    UnlockModel,
    ManicureModel,
    PhotosModel,
    IapModel
};

inline std::vector<std::any> SavedAs(ModelOrder order) {
    return {GameFrame::ModelRegister{"Velmira2", true, int(order)}};
}

// Without a stored record it begins with the record's defaults and saves them.
template <class Record> class SavedModel : public GameFrame::DataManagerBase {
public:
    void OnInit() override {
        auto saved = ReadRecord<Record>();
        const bool isNew = !saved;
        record = isNew ? Record() : std::move(*saved);
        if (isNew) OnSave();
    }
    void OnSave() override { SaveLocalData(GameFrame::PlatformJson::Write(record)); }
    void OnRelease() override {}

protected:
    Record record;
};

} // namespace Velmira2
