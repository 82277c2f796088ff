#pragma once
// Sends the log's lines to a collecting server, one batch a second at most: for test builds, and only when a server is
// set. Refused batches are sent again; when too many fail for half a minute, it stops.

#include "kernel/tools/persistent.h"

#include <deque>
#include <mutex>

namespace GameFrame {

struct MsgLogData {
    std::string time, appver, pkg, dev_id, message, vex_id;
    int seq = 0;
    RECORD(MsgLogData, time, appver, pkg, dev_id, message, vex_id, seq)
};

class RemoteLogManager : public Component {
public:
    SHARED_TYPE(RemoteLogManager, Component)
    static Ref<RemoteLogManager> Instance();
    static inline std::string Host = LOG_HOST; // "https://…"; without one nothing is collected

    static constexpr size_t MaxPendingRecords = 50, MaxFailedBatches = 20;
    static constexpr int MaxSendingCount = 20;

    bool IsActive = false, IsActivated = false;

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void AddRecord(std::string message); // from any thread
    void Activate();
    void Send();
    std::string NextBatch(); // empty when there is nothing to send
    Routine Upload(std::string batch);
    void KeepFailed(std::string batch);

    std::string AppVersion, PackageName, VexId, DeviceId;
    std::mutex lock; // guards the records, their number and the device's id
    std::vector<MsgLogData> PendingRecords;
    int Sequence = 0;

    std::deque<std::string> FailedBatches;
    double NextSendTime = 0, GiveUpTime = 0;
    int SendingCount = 0;
    bool IsFailing = false, hasAsked = false;
    int listener = 0;
};

} // namespace GameFrame
