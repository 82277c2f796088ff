#include "resources/network/web_request_agent.h"

#include "engine/system/log.h"
#include "engine/system/time.h"
#include "kernel/services.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/utils.h"

#include <strings.h>

namespace GameFrame {

void WebRequestAgentHelper::Send(const WebRequestTask& task) {
    if (!WebRequestAgentHelperComplete || !WebRequestAgentHelperError) {
        return CLog::Error("Web request agent helper handler is invalid.");
    }
    request =
        task.PostData ? WebRequest::Post(task.WebRequestUri, *task.PostData) : WebRequest::Get(task.WebRequestUri);
    request->headers = task.HttpHead;
    auto isContentType = [](auto& header) { return strcasecmp(header.first.c_str(), "Content-Type") == 0; };
    if (std::none_of(task.HttpHead.begin(), task.HttpHead.end(), isContentType)) {
        request->headers["Content-Type"] = "application/json;charset=UTF-8";
    }
    startTime = Time::Unscaled();
    request->WhenDone(On<&WebRequestAgentHelper::OnDone>(this));
    request->Send();
}

void WebRequestAgentHelper::OnDone() {
    const auto done = request; // whoever is told resets it
    const int code = done->hasNetworkError ? 1 : done->hasHttpError ? 2 : 0;
    Services::Sdk().ReportGameNetInfo(done->url, code, done->error, int((Time::Unscaled() - startTime) * 1000));
    if (code == 0)
        WebRequestAgentHelperComplete(done->bytes);
    else
        WebRequestAgentHelperError(done->error);
}

void WebRequestAgentHelper::OnDestroy() {
    CLog::Log("摧毁下载辅助器");
    Reset();
}

void WebRequestAgentHelper::Reset() {
    if (const auto running = std::exchange(request, nullptr)) running->Dispose();
}

WebRequestAgent::WebRequestAgent() : helper(Helper::CreateHelper<WebRequestAgentHelper>()) {
    helper->WebRequestAgentHelperComplete = On<&WebRequestAgent::OnComplete>(this);
    helper->WebRequestAgentHelperError = On<&WebRequestAgent::OnError>(this);
}

StartTaskStatus WebRequestAgent::Start() {
    const auto task = Task;
    waitTime = 0;
    Tell(WebRequestPhase::Start);
    if (Task == task) helper->Send(*task); // its callback may have removed it
    return StartTaskStatus::CanResume;
}

void WebRequestAgent::Update(float unscaledSeconds) {
    waitTime += unscaledSeconds;
    if (waitTime < Task->Timeout) return;
    Services::Sdk().ReportGameNetInfo(Task->WebRequestUri, 0, "Timeout", int(Task->Timeout * 1000));
    OnError("Timeout");
}

void WebRequestAgent::End(WebRequestPhase phase, const std::string& bytes, const std::string& message) {
    const auto task = Task;
    helper->Reset(); // nothing more may come of it
    Tell(phase, bytes, message);
    task->Done = true;
}

void WebRequestAgent::Tell(WebRequestPhase phase, const std::string& bytes, const std::string& message) const {
    const auto task = Task;
    if (!task->ResultCallBack) return;
    Guard("callback of " + task->WebRequestUri, [&] {
        task->ResultCallBack(phase, {task->SerialId, task->WebRequestUri, task->UserData, bytes, message});
    });
}

} // namespace GameFrame
