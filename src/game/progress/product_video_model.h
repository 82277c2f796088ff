#pragma once
// How many videos the player has watched towards each shop package, by the package's ID.

#include "game/base/saved_model.h"

namespace Velmira2 {

struct ProductVideoParams {
    int ProductID = 0, WatchVideoNums = 0;
    RECORD(ProductVideoParams, ProductID, WatchVideoNums)
};
struct ProductParams {
    std::optional<std::vector<ProductVideoParams>> productVideoList;
    RECORD(ProductParams, productVideoList)
};

class ProductModel : public SavedModel<ProductParams> {
public:
    SHARED_TYPE(ProductModel, DataManagerBase)
    static std::vector<std::any> Attributes() { return SavedAs(ModelOrder::ProductModel); }

    int GetWatchVideoNums(int productId);
    void AddWatchVideoNums(int productId);

private:
    ProductVideoParams& Entry(int productId);
};

} // namespace Velmira2
