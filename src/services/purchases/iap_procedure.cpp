#include "services/purchases/iap_procedure.h"

namespace VexSDK::Iap {

DEFINE_TYPE(IapProcedureBase)

const ProductData* IapProcedureBase::Find(const std::string& gameKey, const std::string& operation) const {
    const auto* product = GetProductData(gameKey);
    if (!product && !Products().empty()) GameFrame::CLog::Log(operation + "错误,未找到GameKey[" + gameKey + "]");
    return product;
}

std::string IapProcedureBase::GetCurrProductId(const std::string& gameKey) const {
    const auto* product = Find(gameKey, "GetCurrProductId");
    return product ? product->productID : "";
}

bool IapProcedureBase::CheckProductId(const std::string& gameKey, const std::string& productId) const {
    const auto* product = Find(gameKey, "CheckProductId");
    return product && product->productID == productId;
}

} // namespace VexSDK::Iap
