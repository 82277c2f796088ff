#pragma once
// One download of the DownloadManager's queue, and the agent that carries it out.

#include "engine/content/web_request.h"
#include "engine/scene/component.h"
#include "resources/network/download_file.h"
#include "resources/network/task_pool.h"

namespace GameFrame {

struct DownloadTask : TaskBase {
    std::string DownloadPath, DownloadUri;
    int64_t FlushSize = 0; // bytes
    float Timeout = 0;     // real seconds for the whole download
    Value UserData;
    std::string Description() const override { return DownloadPath; }
};

// Fetches an address. Whoever brings another way of doing so tells of it through the same three.
class DownloadAgentHelperBase : public Component {
public:
    ENGINE_TYPE_INFO(DownloadAgentHelperBase, Component)
    Delegate<std::string_view> DownloadAgentHelperUpdateBytes;
    Delegate<uint64_t> DownloadAgentHelperComplete;              // how many bytes came
    Delegate<bool, const std::string&> DownloadAgentHelperError; // what came is useless; the error

    // Both positions count among the bytes that are asked for.
    virtual void Download(const std::string& uri, std::optional<uint64_t> fromPosition = {},
                          std::optional<uint64_t> toPosition = {}) = 0;
    virtual void Reset() = 0;
    void OnCreate() override { sceneObject->SurviveSceneLoads(); }
};

class WebRequestDownloadAgentHelper : public DownloadAgentHelperBase {
public:
    TYPE(WebRequestDownloadAgentHelper, DownloadAgentHelperBase)
    void Download(const std::string& uri, std::optional<uint64_t> fromPosition = {},
                  std::optional<uint64_t> toPosition = {}) override;
    void Reset() override;
    void OnDestroy() override { Reset(); }

private:
    void OnDone();
    Ptr<WebRequest> request;
};

class DownloadAgent : public ITaskAgent<DownloadTask> {
public:
    ENGINE_TYPE_INFO(DownloadAgent, Counted)
    const Type& GetType() const override { return TypeInfo(); }
    explicit DownloadAgent(Ref<DownloadAgentHelperBase> helper);

    Delegate<const DownloadAgent&> DownloadAgentStart;
    Delegate<const DownloadAgent&, int64_t> DownloadAgentUpdate; // how many bytes came
    Delegate<const DownloadAgent&> DownloadAgentSuccess;
    Delegate<const DownloadAgent&, const std::string&> DownloadAgentFailure;
    int64_t CurrentLength() const { return savedLength; }
    float WaitTime() const { return waitTime; } // real seconds since the start

    StartTaskStatus Start() override;
    void Update(float unscaledSeconds) override;
    void Reset() override;
    void Shutdown() override { SceneObject::Destroy(helper->sceneObject); }

private:
    void OnBytes(std::string_view bytes);
    void OnComplete(uint64_t length);
    void OnError(bool deleteDownloading, const std::string& message);

    const Ref<DownloadAgentHelperBase> helper;
    std::optional<DownloadFile> file;
    int64_t savedLength = 0;
    float waitTime = 0;
};

} // namespace GameFrame
