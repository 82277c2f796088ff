#include "game/progress/product_video_model.h"

namespace Velmira2 {

DEFINE_TYPE(ProductModel)

int ProductModel::GetWatchVideoNums(int productId) { return Entry(productId).WatchVideoNums; }

void ProductModel::AddWatchVideoNums(int productId) {
    ++Entry(productId).WatchVideoNums;
    OnSave();
}

ProductVideoParams& ProductModel::Entry(int productId) {
    if (!record.productVideoList) record.productVideoList.emplace();
    auto& list = *record.productVideoList;
    const auto found =
        std::find_if(list.begin(), list.end(), [&](auto& entry) { return entry.ProductID == productId; });
    return found != list.end() ? *found : list.emplace_back(ProductVideoParams{productId});
}

} // namespace Velmira2
