#pragma once
// The speed of all downloads together, over the last seconds.

#include <cstdint>
#include <deque>

namespace GameFrame {

class DownloadCounter {
public:
    explicit DownloadCounter(float updateInterval = 1, float recordInterval = 10); // seconds, above 0

    float UpdateInterval() const { return updateInterval; }
    float RecordInterval() const { return recordInterval; }
    void SetUpdateInterval(float seconds) { *this = DownloadCounter(seconds, recordInterval); } // counts anew
    void SetRecordInterval(float seconds) { *this = DownloadCounter(updateInterval, seconds); }
    float CurrentSpeed() const { return speed; } // bytes a second
    void RecordDownloadedLength(int64_t length);
    void Update(float unscaledSeconds);

private:
    struct Record {
        int64_t length;
        float age;
    };
    float updateInterval, recordInterval;
    std::deque<Record> records; // oldest first
    float speed = 0, secondsCovered = 0, untilUpdate = 0;
};

} // namespace GameFrame
