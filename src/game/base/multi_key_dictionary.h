#pragma once
// A dictionary of dictionaries. [first] makes the inner one when it is absent.

#include "engine/base/ordered_map.h"

namespace Velmira2 {

template <class K1, class K2, class V> class MultiKeyDictionary
    : public Engine::OrderedMap<K1, Engine::OrderedMap<K2, V>> {
public:
    bool ContainsKey(const K1& first, const K2& second) const {
        const auto inner = this->find(first);
        return inner != this->end() && inner->second.contains(second);
    }
};

} // namespace Velmira2
