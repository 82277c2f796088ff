#include "resources/network/download_agent.h"

#include "kernel/tools/clog.h"

namespace GameFrame {

namespace {
constexpr int RangeNotSatisfiableErrorCode = 416;
constexpr uint64_t LargestFile = INT32_MAX; // bytes
} // namespace

void WebRequestDownloadAgentHelper::Download(const std::string& uri, std::optional<uint64_t> fromPosition,
                                             std::optional<uint64_t> toPosition) {
    if (!DownloadAgentHelperUpdateBytes || !DownloadAgentHelperComplete || !DownloadAgentHelperError) {
        return CLog::Error("Download agent helper handler is invalid.");
    }
    request = WebRequest::Get(uri);
    request->largest = LargestFile;
    if (fromPosition) {
        request->headers["Range"] = Format("bytes={0}-{1}", *fromPosition, toPosition ? TextForm(*toPosition) : "");
    }
    request->receive = [this](std::string_view bytes) {
        DownloadAgentHelperUpdateBytes(bytes);
        return true;
    };
    request->WhenDone(On<&WebRequestDownloadAgentHelper::OnDone>(this));
    request->Send();
}

void WebRequestDownloadAgentHelper::OnDone() {
    const auto done = request; // whoever is told resets it
    if (done->HasError())
        DownloadAgentHelperError(done->responseCode == RangeNotSatisfiableErrorCode, done->error);
    else
        DownloadAgentHelperComplete(done->received);
}

void WebRequestDownloadAgentHelper::Reset() {
    if (const auto running = std::exchange(request, nullptr)) running->Dispose();
}

DownloadAgent::DownloadAgent(Ref<DownloadAgentHelperBase> given) : helper(given) {
    if (!helper) throw GameFrameException("Download agent helper is invalid.");
    helper->DownloadAgentHelperUpdateBytes = On<&DownloadAgent::OnBytes>(this);
    helper->DownloadAgentHelperComplete = On<&DownloadAgent::OnComplete>(this);
    helper->DownloadAgentHelperError = On<&DownloadAgent::OnError>(this);
}

StartTaskStatus DownloadAgent::Start() {
    const auto task = Task;
    if (DownloadFile::IsTaken(task->DownloadPath)) return StartTaskStatus::HasToWait;
    try {
        file.emplace(task->DownloadPath);
    } catch (const std::exception& error) {
        CLog::DownloadLog(std::string("exception=") + error.what());
        OnError(false, error.what());
        return StartTaskStatus::UnknownError;
    }
    DownloadAgentStart(*this);
    if (Task == task) helper->Download(task->DownloadUri); // a listener may have removed it
    return StartTaskStatus::CanResume;
}

void DownloadAgent::Update(float unscaledSeconds) {
    waitTime += unscaledSeconds;
    if (waitTime < Task->Timeout) return;
    CLog::DownloadLog("任务超时了=" + NumberText(waitTime));
    OnError(false, "Timeout");
}

void DownloadAgent::OnBytes(std::string_view bytes) {
    try {
        file->Write(bytes, Task->FlushSize);
    } catch (const std::exception& error) {
        OnError(false, error.what());
        return;
    }
    savedLength += int64_t(bytes.size());
    DownloadAgentUpdate(*this, int64_t(bytes.size()));
}

void DownloadAgent::OnComplete(uint64_t length) {
    try {
        if (int64_t(length) != savedLength) throw GameFrameException("Internal download error.");
        file->ReplaceTarget();
    } catch (const std::exception& error) {
        OnError(false, error.what());
        return;
    }
    const auto task = Task;
    helper->Reset();
    file.reset();
    DownloadAgentSuccess(*this);
    task->Done = true;
}

void DownloadAgent::OnError(bool deleteDownloading, const std::string& message) {
    const auto task = Task;
    helper->Reset();
    if (deleteDownloading) file->Delete();
    file.reset();
    DownloadAgentFailure(*this, message);
    task->Done = true;
}

void DownloadAgent::Reset() {
    helper->Reset();
    file.reset();
    savedLength = 0;
    waitTime = 0;
}

} // namespace GameFrame
