#include "services/server/ai_chat.h"

#include "kernel/text/platform_json.h"
#include "kernel/tools/clog.h"
#include "kernel/tools/persistent.h"

namespace VexSDK {

using namespace GameFrame;

DEFINE_TYPE(AIChat)
DEFINE_TYPE(AIMgr)

AIChatRequest::State AIChatRequest::Check() const {
    if (!m_webRequest->IsDone()) return Waiting;
    if (!m_webRequest->HasError()) return Answered;
    if (m_callBack) m_callBack("<color=#FF0500>[AI:]错误[" + m_webRequest->error + "]</color>");
    return Failed;
}

void AIChatRequest::CallBack() const {
    std::string text;
    try {
        text = PlatformJson::Read<AIRespondData>(m_webRequest->bytes).choices.at(0).message.content;
    } catch (const std::exception& error) { return CLog::Warning("解析服务器数据错误：" + std::string(error.what())); }
    if (m_callBack) m_callBack(text);
}

void AIChat::Await(Ptr<WebRequest> request, AIAnswer callBack) {
    if (isDisposed) return request->Dispose();
    requests[++lastNumber] = {std::move(request), std::move(callBack)};
}

void AIChat::Update() {
    const auto now = requests; // who hears an answer may ask again, or dispose the chat
    for (auto& [number, request] : now) {
        if (!requests.contains(number)) continue;
        const auto state = request.Check();
        if (state == AIChatRequest::Waiting) continue;
        requests.erase(number);
        if (state == AIChatRequest::Answered) request.CallBack();
    }
}

void AIChat::Dispose() {
    for (auto& [number, request] : std::exchange(requests, {})) request.m_webRequest->Dispose();
    isDisposed = true;
}

static Ref<AIMgr>& Manager() {
    static auto& manager = *new Ref<AIMgr>;
    return manager;
}

Ref<AIMgr> AIMgr::Instance() { return PersistentInstance(Manager()); }

void AIMgr::OnCreate() {
    if (!Manager()) {
        Manager() = this;
        return sceneObject->SurviveSceneLoads();
    }
    CLog::Warning("场景里面有多个AIMgr，删除后创建的一个");
    SceneObject::Destroy(sceneObject);
}

} // namespace VexSDK
