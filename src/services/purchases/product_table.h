#pragma once
// What the game sells, as the store knows it: "ProductConfigs.xml".

#include "engine/base/type.h"

#include <optional>
#include <string>

namespace VexSDK::Iap {

struct ProductData {
    std::string GameKey;   // the game's name for it
    std::string productID; // the store's
    std::string productType;
    std::string GameName;
};

namespace IapDefine { // product types
inline constexpr const char *Consumable = "1", *NoConsumable = "0", *subscription = "2";
inline constexpr std::string_view Types[] = {Consumable, NoConsumable, subscription};
} // namespace IapDefine

struct ProductTable {
    OrderedMap<std::string, ProductData> products; // by GameKey
    std::string productKey;                        // with which the platform is asked for subscriptions
};

// Nothing, with a line in the log, when the text is no such table.
std::optional<ProductTable> ReadProductTable(const std::string& xml);

} // namespace VexSDK::Iap
