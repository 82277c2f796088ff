#pragma once
// What the player has bought, and the way of the screens to buy and to restore.

#include "engine/base/value.h"
#include "game/base/saved_model.h"

namespace Velmira2 {

// Keys of the products that the rules know, as the product table and the shop's rows name them
namespace Product {
inline constexpr const char* NoAds = "Velmira2.product.prop.2001";
inline constexpr const char* Everything = "Velmira2.product.prop.2005";
inline bool IsEverything(const std::string& key) { return key.find(Everything) != std::string::npos; }
} // namespace Product

struct IapConst {
    enum class IapProductType { NoAds, comsumer, nonComsumer };
    enum class IapProdructId { RemoveADS = 2001 };
};

struct IapData {
    std::vector<std::string> buyProductList; // each once
    RECORD(IapData, buyProductList)
};

class IapModel : public SavedModel<IapData> {
public:
    SHARED_TYPE(IapModel, DataManagerBase)
    static std::vector<std::any> Attributes() { return SavedAs(ModelOrder::IapModel); }

    void OnInit() override;
    void RequestBuyProduct(const std::string& productKey, const std::string& ext, bool flagA, bool flagB);
    void RequestRestore();
    bool HasBuyProduct(const std::string& productKey) const;
    bool HasBuyNoAdsProduct() const;
    bool BuyAll(); // all that the shop has; both answer whether it is stored
    bool Buy(const std::string& productKey);
    void InitRestoreBuyStatus() {} // nothing is asked of the platform by itself

private:
    void OnBuyProductSuccess(const Args& arguments);
    bool Add(const std::vector<std::string>& productKeys);
};

} // namespace Velmira2
