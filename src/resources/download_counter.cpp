#include "resources/download_counter.h"

namespace GameFrame {

void DownloadCounter::RecordDownloadedLength(int64_t length) {
    if (records.empty() || records.back().age >= UpdateInterval) records.push_back({0, 0});
    records.back().length += length;
}

void DownloadCounter::Update(float unscaledSeconds) {
    for (auto& record : records) record.age += unscaledSeconds;
    while (!records.empty() && records.front().age >= RecordInterval) records.pop_front();
    if (records.empty()) {
        *this = {};
        return;
    }
    secondsCovered = std::min(secondsCovered + unscaledSeconds, RecordInterval);
    untilUpdate -= unscaledSeconds;
    if (untilUpdate > 0 || secondsCovered == 0) return;
    int64_t length = 0;
    for (auto& record : records) length += record.length;
    speed = float(length) / secondsCovered;
    untilUpdate += UpdateInterval;
}

} // namespace GameFrame
