#pragma once
// One web request of the WebRequestManager's queue, and the agent that carries it out.

#include "engine/content/web_request.h"
#include "engine/scene/component.h"
#include "resources/network/task_pool.h"

namespace GameFrame {

enum class WebRequestPhase { Start, Success, Failure };

struct WebRequestEventArgs {
    int SerialId = 0;
    std::string WebRequestUri;
    Value UserData;
    std::string WebResponseBytes; // of a success
    std::string ErrorMessage;     // of a failure
};

// Called with Start, then once with Success or Failure, unless the request is removed.
using WebRequestCallBack = std::function<void(WebRequestPhase, const WebRequestEventArgs&)>;

struct WebRequestTask : TaskBase {
    std::string WebRequestUri;
    std::optional<std::string> PostData; // without it, it is a GET
    float Timeout = 0;                   // real seconds from its start
    Value UserData;
    OrderedMap<std::string, std::string> HttpHead;
    WebRequestCallBack ResultCallBack;
    std::string Description() const override { return WebRequestUri; }
};

// The fields of a form, for whoever posts one.
struct WebFormInfo {
    OrderedMap<std::string, std::string> Form;
    Value UserData;
};

// Sends a request and tells the analytics how it went.
class WebRequestAgentHelper : public Component {
public:
    TYPE(WebRequestAgentHelper, Component)
    Delegate<const std::string&> WebRequestAgentHelperComplete; // the answer's bytes
    Delegate<const std::string&> WebRequestAgentHelperError;

    void Send(const WebRequestTask& task);
    void Reset();
    void OnCreate() override { sceneObject->SurviveSceneLoads(); }
    void OnDestroy() override;

private:
    void OnDone();
    Ptr<WebRequest> request;
    double startTime = 0;
};

class WebRequestAgent : public ITaskAgent<WebRequestTask> {
public:
    TYPE(WebRequestAgent, Counted)
    WebRequestAgent();
    StartTaskStatus Start() override;
    void Update(float unscaledSeconds) override;
    void Reset() override { helper->Reset(); }
    void Shutdown() override { SceneObject::Destroy(helper->sceneObject); }

private:
    void OnComplete(const std::string& bytes) { End(WebRequestPhase::Success, bytes, ""); }
    void OnError(const std::string& message) { End(WebRequestPhase::Failure, "", message); }
    void End(WebRequestPhase phase, const std::string& bytes, const std::string& message);
    void Tell(WebRequestPhase phase, const std::string& bytes = "", const std::string& message = "") const;

    const Ref<WebRequestAgentHelper> helper;
    float waitTime = 0;
};

} // namespace GameFrame
