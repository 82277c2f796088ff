#include "kernel/events/update_manager.h"

#include "engine/system/log.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

DEFINE_TYPE(UpdateManager)

Ref<UpdateManager> UpdateManager::Instance() {
    static auto& instance = *new Ref<UpdateManager>;
    return PersistentInstance(instance);
}

int UpdateManager::Add(List& list, UpdateHandle handle) {
    auto isTaken = [&](int id) {
        for (auto* entries : {&HandleList, &ForceHandleList, &FixedUpdateHandle}) {
            if (std::any_of(entries->begin(), entries->end(), [&](auto& entry) { return entry.id == id; })) return true;
        }
        return false;
    };
    do lastId = lastId > 2147483645 ? 1 : lastId + 1;
    while (isTaken(lastId));
    list.push_back({lastId, std::move(handle)});
    return lastId;
}

int UpdateManager::AddHandle(UpdateHandle handle) { return Instance()->Add(Instance()->HandleList, std::move(handle)); }
int UpdateManager::AddForceHandle(UpdateHandle handle) {
    return Instance()->Add(Instance()->ForceHandleList, std::move(handle));
}
int UpdateManager::AddFixedHandle(UpdateHandle handle) {
    return Instance()->Add(Instance()->FixedUpdateHandle, std::move(handle));
}

void UpdateManager::RemoveHandleById(int id) { Instance()->idsToRemove.push_back(id); }
void UpdateManager::RemoveHandle(const UpdateHandle& handle) {
    auto& queue = Instance()->handlesToRemove;
    if (std::find(queue.begin(), queue.end(), handle) == queue.end()) queue.push_back(handle);
}

void UpdateManager::AddUpdateData(int id, const std::string& actionName, const std::string& handle) {
    const bool isNew = Instance()->updateData.emplace(id, UpdateData{actionName, handle}).second;
    if (!isNew) CLog::Error("重复添加：" + std::to_string(id));
}

void UpdateManager::WorkOffRemovals() {
    for (int id : std::exchange(idsToRemove, {})) {
        for (auto* list : {&HandleList, &ForceHandleList, &FixedUpdateHandle}) {
            std::erase_if(*list, [&](auto& entry) { return entry.id == id; });
        }
        updateData.erase(id);
    }
    for (auto& handle : std::exchange(handlesToRemove, {})) {
        auto removeFirst = [&](List& list) {
            auto found = std::find_if(list.begin(), list.end(), [&](auto& entry) { return entry.handle == handle; });
            if (found == list.end()) return false;
            list.erase(found);
            return true;
        };
        if (!removeFirst(HandleList)) removeFirst(ForceHandleList);
        removeFirst(FixedUpdateHandle);
    }
}

void UpdateManager::Run(const List& list) {
    const List now = list;
    for (auto& entry : now) Guard("per-frame callback", [&] { entry.handle(); });
}

void UpdateManager::OnUpdate() {
    if (isPause) return;
    WorkOffRemovals();
    Run(ForceHandleList);
    Run(HandleList);
}

void UpdateManager::OnFixedUpdate() {
    if (!isPause) Run(FixedUpdateHandle);
}

} // namespace GameFrame
