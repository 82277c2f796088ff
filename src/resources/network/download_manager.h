#pragma once
// Downloads files in the background, the highest priority first. A file at the target stays as it is until the new one
// is whole.

#include "resources/network/download_agent.h"
#include "resources/network/download_counter.h"

namespace GameFrame {

struct DownloadEventArgs {
    int SerialId = 0;
    std::string DownloadPath, DownloadUri;
    int64_t CurrentLength = 0; // bytes so far; none of a failure
    Value UserData;
    std::string ErrorMessage; // of a failure
};

class DownloadManager : public Component {
public:
    SHARED_TYPE(DownloadManager, Component)
    static Ref<DownloadManager> Instance();

    // For the downloads added from then on
    int64_t FlushSize = 1024 * 1024; // bytes that may wait to be written
    float Timeout = 300;             // seconds for a whole download

    // Each download starts, goes on block by block, and either succeeds or fails, unless it is removed.
    using Event = Listeners<const DownloadEventArgs&>;
    Event DownloadStart, DownloadUpdate, DownloadSuccess, DownloadFailure;

    // Answers the download's number, counted from 1.
    int AddDownload(const std::string& downloadPath, const std::string& downloadUri, int priority = 0,
                    Value userData = {});
    int HaveDownTask(const std::string& downloadUri) const; // the first one of that address, or -1
    bool HaveDownTask(int serialId) const { return tasks.HaveDownTask(serialId); }
    void ChangeDownTaskPriority(int serialId, int priority) { tasks.ChangeTaskPriority(serialId, priority); }
    bool RemoveDownload(int serialId) { return tasks.RemoveTask(serialId); }
    void RemoveAllDownloads() { tasks.RemoveAllTasks(); }

    bool Paused() const { return tasks.Paused; }
    void SetPaused(bool paused) { tasks.Paused = paused; }      // what runs goes on
    float CurrentSpeed() const { return speed.CurrentSpeed(); } // bytes a second
    std::vector<TaskInfo> GetAllDownloadInfos() const { return tasks.GetAllTaskInfos(); }
    int TotalAgentCount() const { return tasks.TotalAgentCount(); }
    int FreeAgentCount() const { return tasks.FreeAgentCount(); }
    int WorkingAgentCount() const { return tasks.WorkingAgentCount(); }
    int WaitingTaskCount() const { return tasks.WaitingTaskCount(); }

    void AddDownloadAgentHelper(Ref<DownloadAgentHelperBase> helper);
    void Shutdown();
    void OnUpdate() override;

private:
    void OnDownloadAgentStart(const DownloadAgent& agent) { Raise(DownloadStart, agent); }
    void OnDownloadAgentUpdate(const DownloadAgent& agent, int64_t length);
    void OnDownloadAgentSuccess(const DownloadAgent& agent) { Raise(DownloadSuccess, agent); }
    void OnDownloadAgentFailure(const DownloadAgent& agent, const std::string& message) {
        Raise(DownloadFailure, agent, message);
    }
    static void Raise(const Event& event, const DownloadAgent& agent, const std::string& message = "");

    TaskPool<DownloadTask> tasks;
    DownloadCounter speed;
};

} // namespace GameFrame
