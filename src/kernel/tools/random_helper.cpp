#include "kernel/tools/random_helper.h"

#include "kernel/tools/clog.h"

namespace GameFrame {

std::optional<std::vector<int>> RandomHelper::Randoms(int count, int min, int max) {
    if (max - min < count) {
        CLog::FrameworkLog(Format("随机次数[{0}]大于区间值[{1}]", count, max - min));
        return std::nullopt;
    }
    if (max < min) {
        CLog::FrameworkLog(Format("随机区间值错误[{0}]小于[{1}]", max, min));
        return std::nullopt;
    }
    std::vector<int> all(size_t(max - min));
    std::iota(all.begin(), all.end(), min);
    return RandomGetNum(all, count, false);
}

} // namespace GameFrame
