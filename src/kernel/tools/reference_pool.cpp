#include "kernel/tools/reference_pool.h"

#include "kernel/text/text_form.h"

#include <map>
#include <typeindex>

namespace GameFrame {

struct ReferencePool::Collections {
    std::mutex lock;
    OrderedMap<std::string, std::shared_ptr<Collection>> byType;
    // Complete when the program begins
    std::map<std::string, Maker> makers;
    std::map<std::type_index, std::string> names;
};

ReferencePool::Collections& ReferencePool::All() {
    static auto& all = *new Collections;
    return all;
}

std::shared_ptr<ReferencePool::Collection> ReferencePool::Find(const std::string& type) {
    auto& all = All();
    const auto maker = all.makers.find(type);
    if (maker == all.makers.end()) throw GameFrameException(Format("Reference type '{0}' is invalid.", type));
    std::lock_guard hold(all.lock);
    auto& found = all.byType[type];
    if (!found) found = std::make_shared<Collection>(type, maker->second);
    return found;
}

std::string ReferencePool::Know(std::string name, const std::type_info& type, Maker make) {
    All().makers[name] = make;
    All().names[type] = name;
    return name;
}

void ReferencePool::GiveBack(std::unique_ptr<IReference> reference) {
    if (!reference) throw GameFrameException("Reference is invalid.");
    const IReference& object = *reference;
    const auto name = All().names.find(typeid(object));
    const auto collection = Find(name == All().names.end() ? typeid(object).name() : name->second);
    reference->Clear();
    collection->Return(std::move(reference));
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
    std::unique_lock hold(lock);
    ++info.UsingReferenceCount;
    ++info.AcquireReferenceCount;
    if (unused.empty()) {
        ++info.AddReferenceCount;
        hold.unlock();
        return make();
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

void ReferencePool::Collection::Add(int count) {
    std::lock_guard hold(lock);
    for (; count > 0; --count, ++info.AddReferenceCount) unused.push_back(make());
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
