#include "kernel/tools/reference_pool.h"

namespace GameFrame {

struct ReferencePool::Collections {
    std::mutex lock;
    OrderedMap<std::string, std::shared_ptr<Collection>> byType;
};

ReferencePool::Collections& ReferencePool::All() {
    static auto& all = *new Collections;
    return all;
}

std::shared_ptr<ReferencePool::Collection> ReferencePool::Find(const std::string& type) {
    auto& all = All();
    std::lock_guard hold(all.lock);
    auto& found = all.byType[type];
    if (!found) found = std::make_shared<Collection>(type);
    return found;
}

int ReferencePool::Count() {
    auto& all = All();
    std::lock_guard hold(all.lock);
    return int(all.byType.size());
}

std::vector<ReferencePoolInfo> ReferencePool::GetAllReferencePoolInfos() {
    auto& all = All();
    std::lock_guard hold(all.lock);
    std::vector<ReferencePoolInfo> infos;
    for (auto& [type, collection] : all.byType) infos.push_back(collection->Info());
    return infos;
}

void ReferencePool::ClearAll() {
    auto& all = All();
    std::lock_guard hold(all.lock);
    all.byType.clear();
}

std::unique_ptr<IReference> ReferencePool::Collection::Take() {
    std::lock_guard hold(lock);
    ++info.UsingReferenceCount;
    ++info.AcquireReferenceCount;
    if (unused.empty()) {
        ++info.AddReferenceCount;
        return nullptr;
    }
    auto oldest = std::move(unused.front());
    unused.pop_front();
    return oldest;
}

void ReferencePool::Collection::Return(std::unique_ptr<IReference> reference) {
    std::lock_guard hold(lock);
    --info.UsingReferenceCount;
    ++info.ReleaseReferenceCount;
    unused.push_back(std::move(reference));
}

void ReferencePool::Collection::Put(std::unique_ptr<IReference> reference) {
    std::lock_guard hold(lock);
    ++info.AddReferenceCount;
    unused.push_back(std::move(reference));
}

void ReferencePool::Collection::Remove(int count) {
    std::lock_guard hold(lock);
    count = std::clamp(count, 0, int(unused.size()));
    info.RemoveReferenceCount += count;
    unused.erase(unused.begin(), unused.begin() + count);
}

ReferencePoolInfo ReferencePool::Collection::Info() {
    std::lock_guard hold(lock);
    ReferencePoolInfo now = info;
    now.UnusedReferenceCount = int(unused.size());
    return now;
}

} // namespace GameFrame
