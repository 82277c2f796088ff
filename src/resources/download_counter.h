#pragma once
// The speed of all downloads together, over the last ten seconds.

#include <cstdint>
#include <deque>

namespace GameFrame {

class DownloadCounter {
public:
    static constexpr float UpdateInterval = 1, RecordInterval = 10; // seconds

    float CurrentSpeed() const { return speed; } // bytes a second
    void RecordDownloadedLength(int64_t length);
    void Update(float unscaledSeconds);

private:
    struct Record {
        int64_t length;
        float age;
    };
    std::deque<Record> records; // oldest first
    float speed = 0, secondsCovered = 0, untilUpdate = 0;
};

} // namespace GameFrame
