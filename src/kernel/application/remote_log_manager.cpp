#include "kernel/application/remote_log_manager.h"

#include "engine/content/web_request.h"
#include "engine/system/log.h"
#include "engine/system/random.h"
#include "engine/system/time.h"
#include "kernel/services.h"
#include "kernel/text/platform_json.h"
#include "kernel/time/time_helper.h"
#include "kernel/tools/clog.h"

#include <fmt/format.h>

namespace GameFrame {

DEFINE_TYPE(RemoteLogManager)

namespace {

constexpr double SendInterval = 1, Patience = 30;

struct Message {
    std::string uuid;
    std::vector<MsgLogData> data;
    RECORD(Message, uuid, data)
};

struct RemoteLogResponse {
    std::string code, msg;
    RECORD(RemoteLogResponse, code, msg)
};

bool IsAccepted(const std::string& reply) {
    try {
        return PlatformJson::Read<RemoteLogResponse>(reply).code == "0";
    } catch (const std::exception&) {
        Engine::Log::Error("远程日志：解析回执错误：" + reply);
        return false;
    }
}

} // namespace

Ref<RemoteLogManager> RemoteLogManager::Instance() {
    static auto& instance = *new Ref<RemoteLogManager>;
    return PersistentInstance(instance);
}

void RemoteLogManager::OnCreate() {
    sceneObject->SurviveSceneLoads();
    auto& sdk = Services::Sdk();
    AppVersion = sdk.VersionName();
    PackageName = sdk.PackageName();
    VexId = sdk.VexId();
    listener = Engine::Log::Listen([this](std::string_view text, std::string_view stack, LogType type) {
        if (CLog::IsShowLog && !Host.empty()) AddRecord(fmt::format("Salon:{}{}\n{}\n", EnumText(type), text, stack));
    });
}

void RemoteLogManager::OnDestroy() { Engine::Log::StopListening(listener); }

void RemoteLogManager::AddRecord(std::string message) {
    const std::string time = TimeHelper::ToSecondsText(Time::Local());
    std::lock_guard hold(lock);
    if (PendingRecords.size() > MaxPendingRecords) return;
    PendingRecords.push_back({time, AppVersion, PackageName, DeviceId, std::move(message), VexId, ++Sequence});
}

void RemoteLogManager::OnUpdate() {
    if (Host.empty()) return;
    if (!IsActivated) Activate();
    if (!IsActive || !CLog::IsShowLog) return;
    Send();
    if (IsFailing && Time::Now() > GiveUpTime) {
        Engine::Log::Warning("远程日志:发送消息失败次数过多，停止远程日志模块");
        IsActive = false;
    }
}

void RemoteLogManager::Activate() {
    const std::string id = Services::Sdk().DeviceId();
    {
        std::lock_guard hold(lock);
        DeviceId = id; // the line below has it, too
    }
    if (!id.empty() || !std::exchange(hasAsked, true)) Engine::Log::Info("设备ID：" + id);
    if (id.empty()) return; // asked again in the next frame
    Engine::Log::Info("获取到设备ID，激活远端日志");
    IsActive = IsActivated = true;
    Engine::Log::Info("远端日志工具初始化信息appVer=" + AppVersion + " pkg=" + PackageName + " vex_id=" + VexId +
                      " 设备ID=" + DeviceId);
}

void RemoteLogManager::Send() {
    if (SendingCount > MaxSendingCount) {
        Engine::Log::Warning("远程日志：发送数据过多");
        return;
    }
    if (Time::Now() < NextSendTime) return;
    NextSendTime = Time::Now() + SendInterval;
    std::string batch = NextBatch();
    if (batch.empty()) return;
    ++SendingCount;
    StartRoutine(Upload(std::move(batch)));
}

std::string RemoteLogManager::NextBatch() {
    if (!FailedBatches.empty()) {
        std::string oldest = std::move(FailedBatches.front());
        FailedBatches.pop_front();
        return oldest;
    }
    Message message;
    {
        std::lock_guard hold(lock);
        message.data = std::exchange(PendingRecords, {});
    }
    if (message.data.empty()) return "";
    message.uuid = Random::Guid() + std::to_string(TimeHelper::ToTimestampLong(Time::Local()));
    return PlatformJson::Write(message);
}

Routine RemoteLogManager::Upload(std::string batch) {
    auto request = WebRequest::Post(Host + "/api/logs/collect", batch);
    request->headers["Content-Type"] = "application/json";
    request->Send();
    co_await request;
    --SendingCount;
    if (request->HasError()) Engine::Log::Error("远程日志：发送失败Error:" + request->error);
    if (!request->HasError() && IsAccepted(request->bytes))
        IsFailing = false;
    else
        KeepFailed(std::move(batch));
}

void RemoteLogManager::KeepFailed(std::string batch) {
    if (FailedBatches.size() < MaxFailedBatches) {
        FailedBatches.push_back(std::move(batch));
        return;
    }
    if (!std::exchange(IsFailing, true)) GiveUpTime = Time::Now() + Patience;
    Engine::Log::Error("远程日志：已经超过最大失败存储容量");
}

} // namespace GameFrame
