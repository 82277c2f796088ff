#include "resources/network/web_request_manager.h"

#include "engine/system/time.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/persistent.h"

namespace GameFrame {

DEFINE_TYPE(WebRequestManager)

namespace {
constexpr size_t LargeBody = 10240;
} // namespace

Ref<WebRequestManager> WebRequestManager::Instance() {
    static auto& instance = *new Ref<WebRequestManager>;
    return PersistentInstance(instance);
}

int WebRequestManager::AddWebRequest(const std::string& uri, std::optional<std::string> postData, int priority,
                                     Value userData, WebRequestCallBack callback) {
    if (uri.empty()) throw GameFrameException("无效的web地址");
    if (tasks.FreeAgentCount() == 0 && tasks.TotalAgentCount() < tasks.Capacity) tasks.AddAgent(New<WebRequestAgent>());
    static int lastSerialId = 0;
    auto task = std::make_shared<WebRequestTask>();
    task->SerialId = ++lastSerialId;
    task->Priority = priority;
    task->WebRequestUri = uri;
    task->PostData = std::move(postData);
    task->Timeout = Timeout;
    task->UserData = std::move(userData);
    task->HttpHead = commonHeaders;
    task->ResultCallBack = std::move(callback);
    tasks.AddTask(task);
    return task->SerialId;
}

int WebRequestManager::AddJson(const std::string& uri, const std::string& json, WebRequestCallBack callback,
                               Value userData) {
    CLog::Log("AddWebRequest:" + json);
    if (CLog::IsShowLog && json.size() > LargeBody) { CLog::Error(uri + "传输的数据大于10KB，请优化数据存储:" + json); }
    return AddWebRequest(uri, json, 0, std::move(userData), std::move(callback));
}

void WebRequestManager::SetRequestHeader(const std::string& name, const std::string& value) {
    CLog::NetLog("设置Header[" + name + "]：***"); // it may be a token
    commonHeaders[name] = value;
}

void WebRequestManager::OnUpdate() { tasks.Update(Time::Delta(), Time::UnscaledDelta()); }

void WebRequestManager::Shutdown() {
    tasks.Shutdown();
    SceneObject::Destroy(sceneObject);
}

} // namespace GameFrame
