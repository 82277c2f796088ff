#pragma once
// Random choices: chances, ranges, weighted picks, draws without repetition.

#include "engine/base/enum_name.h"
#include "engine/system/random.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

namespace GameFrame {

struct RandomObject {
    int Weight = 0;
};

struct AdvertEntity : RandomObject {
    int index = 0;
};

class RandomHelper {
public:
    static bool RandomPercent(int chance) { return Engine::Random::Range(0, 100) < chance; }
    static int Random(int min, int max) { // both included
        if (int64_t(max) + 1 < min) throw std::invalid_argument("a range that ends before it begins");
        return int(min + int64_t(Engine::Random::Next() % std::max<uint64_t>(1, uint64_t(int64_t(max) + 1 - min))));
    }
    static int Random(const std::vector<int>& bounds) {
        return bounds.size() > 1 ? Random(bounds[0], bounds[1]) : bounds.at(0);
    }
    template <class T> static const T& Random(const std::vector<T>& list) {
        return list.at(size_t(Engine::Random::Range(0, int(list.size()))));
    }
    template <class E> static E RandomEnum() { return static_cast<E>(Random(Engine::NamesOf<E>()).value); }

    // Different numbers below max; nothing when there aren't so many.
    static std::optional<std::vector<int>> Randoms(int count, int min, int max);

    // Every element but the first two changes its place at least once.
    template <class T> static void Shuffle(std::vector<T>& list) {
        for (int i = int(list.size()) - 1; i > 1; --i) std::swap(list[size_t(i)], list[size_t(Random(0, i - 1))]);
    }

    // An element as often as its Weight says; the first when all weigh nothing.
    template <class T> static const T& GetRandomWeight(const std::vector<T>& list) {
        const int total = std::accumulate(list.begin(), list.end(), 0, [](int sum, auto& t) { return sum + t.Weight; });
        int draw = Engine::Random::Range(0, total);
        for (auto& element : list) {
            if (draw < element.Weight) return element;
            draw -= element.Weight;
        }
        return list.at(0);
    }
    // Different elements, heavy ones more likely; nothing when there aren't so many.
    template <class T> static std::optional<std::vector<T>> GetRandomWeight(const std::vector<T>& list, int count) {
        if (count <= 0 || size_t(count) > list.size()) return std::nullopt;
        if (size_t(count) == list.size()) return list;
        int max = 0;
        for (auto& element : list) max += element.Weight + 1;
        std::vector<std::pair<int, size_t>> keys;
        for (size_t i = 0; i < list.size(); ++i)
            keys.emplace_back(list[i].Weight + Engine::Random::Range(0, max) + 1, i);
        std::sort(keys.rbegin(), keys.rend());
        std::vector<T> picked;
        for (int i = 0; i < count; ++i) picked.push_back(list[keys[size_t(i)].second]);
        return picked;
    }

    // Draws without repetition. Without a copy, each place drawn holds the last undrawn element afterwards.
    template <class T> static std::vector<T> RandomGetNum(std::vector<T>& list, int count, bool copy) {
        std::vector<T> copied;
        if (copy) copied = list;
        std::vector<T>&from = copy ? copied : list, drawn;
        for (int last = int(from.size()) - 1; last >= 0 && int(drawn.size()) < count; --last) {
            T& place = from[size_t(Random(0, last))];
            drawn.push_back(place);
            place = from[size_t(last)];
        }
        return drawn;
    }
};

} // namespace GameFrame
