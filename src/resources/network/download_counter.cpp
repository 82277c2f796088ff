#include "resources/network/download_counter.h"

#include "kernel/tools/game_frame_exception.h"

namespace GameFrame {

DownloadCounter::DownloadCounter(float updateInterval, float recordInterval)
    : updateInterval(updateInterval), recordInterval(recordInterval) {
    if (updateInterval <= 0) throw GameFrameException("Update interval is invalid.");
    if (recordInterval <= 0) throw GameFrameException("Record interval is invalid.");
}

void DownloadCounter::RecordDownloadedLength(int64_t length) {
    if (length <= 0) return;
    if (records.empty() || records.back().age >= updateInterval) records.push_back({0, 0});
    records.back().length += length;
}

void DownloadCounter::Update(float unscaledSeconds) {
    for (auto& record : records) record.age += unscaledSeconds;
    while (!records.empty() && records.front().age >= recordInterval) records.pop_front();
    if (records.empty()) {
        *this = DownloadCounter(updateInterval, recordInterval);
        return;
    }
    secondsCovered = std::min(secondsCovered + unscaledSeconds, recordInterval);
    untilUpdate -= unscaledSeconds;
    if (untilUpdate > 0 || secondsCovered == 0) return;
    int64_t length = 0;
    for (auto& record : records) length += record.length;
    speed = float(length) / secondsCovered;
    untilUpdate += updateInterval;
}

} // namespace GameFrame
