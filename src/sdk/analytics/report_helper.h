#pragma once
// A record of any kind as properties for an event, every value as a text: {"level":"3"}. What has no value is left out.

#include "kernel/text/platform_json.h"
#include "sdk/analytics/event_records.h"

namespace VexSDK::ReportHelper {

std::string TextsOnly(const std::string& json);

template <class T> std::string ToNewReportJsonProperties(const T& record) {
    if constexpr (std::is_base_of_v<NewReport::JsonProperties::NewReportJsonPropertiesBase, T>)
        return TextsOnly(record.ToJson());
    else
        return TextsOnly(GameFrame::PlatformJson::Write(record));
}

} // namespace VexSDK::ReportHelper
