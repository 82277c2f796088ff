#include "sdk/analytics/report_helper.h"

#include "sdk/core/util.h"

#include <nlohmann/json.hpp>

namespace VexSDK {

std::string ReportHelper::TextsOnly(const std::string& json) {
    auto properties = nlohmann::ordered_json::object();
    for (auto& [name, text] : Util::ReadObject(json).values) {
        if (!text.empty()) properties[name] = text;
    }
    return properties.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

} // namespace VexSDK
