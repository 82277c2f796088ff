#include "resources/network/download_manager.h"

#include "engine/system/log.h"
#include "engine/system/time.h"
#include "kernel/tools/persistent.h"
#include "kernel/tools/utils.h"

namespace GameFrame {

DEFINE_TYPE(DownloadManager)

Ref<DownloadManager> DownloadManager::Instance() {
    static auto& instance = *new Ref<DownloadManager>;
    return PersistentInstance(instance);
}

int DownloadManager::AddDownload(const std::string& downloadPath, const std::string& downloadUri, int priority,
                                 Value userData) {
    if (downloadPath.empty()) throw GameFrameException("Download path is invalid.");
    if (downloadUri.empty()) throw GameFrameException("Download uri is invalid.");
    if (tasks.TotalAgentCount() <= tasks.Capacity && tasks.WaitingTaskCount() >= tasks.FreeAgentCount()) {
        AddDownloadAgentHelper(Helper::CreateHelper<WebRequestDownloadAgentHelper>());
    }
    static int lastSerialId = 0;
    auto task = std::make_shared<DownloadTask>();
    task->SerialId = ++lastSerialId;
    task->Priority = priority;
    task->DownloadPath = downloadPath;
    task->DownloadUri = downloadUri;
    task->FlushSize = FlushSize;
    task->Timeout = Timeout;
    task->UserData = std::move(userData);
    tasks.AddTask(task);
    return task->SerialId;
}

void DownloadManager::AddDownloadAgentHelper(Ref<DownloadAgentHelperBase> helper) {
    auto agent = New<DownloadAgent>(helper);
    agent->DownloadAgentStart = On<&DownloadManager::OnDownloadAgentStart>(this);
    agent->DownloadAgentUpdate = On<&DownloadManager::OnDownloadAgentUpdate>(this);
    agent->DownloadAgentSuccess = On<&DownloadManager::OnDownloadAgentSuccess>(this);
    agent->DownloadAgentFailure = On<&DownloadManager::OnDownloadAgentFailure>(this);
    tasks.AddAgent(agent);
}

int DownloadManager::HaveDownTask(const std::string& downloadUri) const {
    int first = -1;
    for (auto& task : tasks.Tasks()) {
        if (task->DownloadUri != downloadUri || task->Done) continue;
        if (first < 0 || task->SerialId < first) first = task->SerialId;
    }
    return first;
}

void DownloadManager::OnDownloadAgentUpdate(const DownloadAgent& agent, int64_t length) {
    speed.RecordDownloadedLength(length);
    Raise(DownloadUpdate, agent);
}

void DownloadManager::Raise(const Event& event, const DownloadAgent& agent, const std::string& message) {
    const auto task = agent.Task; // a listener may remove it
    const int64_t length = message.empty() ? agent.CurrentLength() : 0;
    const DownloadEventArgs arguments{task->SerialId, task->DownloadPath, task->DownloadUri,
                                      length,         task->UserData,     message};
    Guard("listener of " + task->DownloadUri, [&] { event(arguments); });
}

void DownloadManager::OnUpdate() {
    tasks.Update(Time::Delta(), Time::UnscaledDelta());
    speed.Update(Time::UnscaledDelta());
}

void DownloadManager::Shutdown() {
    tasks.Shutdown();
    SceneObject::Destroy(sceneObject);
}

} // namespace GameFrame
