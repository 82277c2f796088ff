#include "services/purchases/product_table.h"

#include "kernel/tools/clog.h"
#include "sdk/core/bridge.h"

#include <algorithm>
#include <pugixml.hpp>

namespace VexSDK::Iap {

using GameFrame::CLog;

std::optional<ProductTable> ReadProductTable(const std::string& xml) {
    pugi::xml_document document;
    const auto result = document.load_buffer(xml.data(), xml.size(), pugi::parse_default | pugi::parse_comments);
    if (!result) {
        CLog::Error(std::string("内购配置文件错误: ") + result.description());
        ToolBridge::ShowToast("警告：内购配置文件错误");
        return std::nullopt;
    }
    const auto root = document.document_element();
    const auto isElement = [](const pugi::xml_node& node) { return node.type() == pugi::node_element; };
    if (root.name() != std::string_view("Products") || !std::all_of(root.begin(), root.end(), isElement)) {
        CLog::Error("内购配置文件错误: only elements inside Products");
        return std::nullopt;
    }

    ProductTable table;
    if (const auto key = root.attribute("ProductKey"))
        table.productKey = key.value();
    else
        CLog::Warning("未找到订阅商品的查询ProductKey");
    CLog::IAPLog("ProductKey=" + table.productKey);
    for (const auto& row : root) {
        const auto text = [&](const char* attribute) { return std::string(row.attribute(attribute).value()); };
        const std::string key = text("GameKey");
        if (!table.products.emplace(key, {key, text("productID"), text("productType"), text("GameName")}).second)
            CLog::Error("初始化商品列表错误，存在相同的商品ID[" + key + "]");
        if (std::ranges::find(IapDefine::Types, text("productType")) == std::end(IapDefine::Types))
            CLog::Error("IAP: productType [" + text("productType") + "] of " + key + " can't be delivered");
    }
    CLog::IAPLog("从xml文件中初始化商品内购表完成");
    return table;
}

} // namespace VexSDK::Iap
