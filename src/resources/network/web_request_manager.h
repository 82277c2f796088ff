#pragma once
// The queue of web requests: the highest priority first, at most WorkingTaskCapacity at a time.

#include "kernel/text/platform_json.h"
#include "resources/network/web_request_agent.h"

namespace GameFrame {

class WebRequestManager : public Component {
public:
    SHARED_TYPE(WebRequestManager, Component)
    static Ref<WebRequestManager> Instance();

    float Timeout = 30; // seconds, for the requests added from then on

    // Each answers the request's number, counted from 1. With a body it is a POST; an empty text is no body.
    int AddWebRequest(const std::string& uri, WebRequestCallBack callback, Value userData = {}, int priority = 0) {
        return AddWebRequest(uri, std::nullopt, priority, std::move(userData), std::move(callback));
    }
    int AddWebRequest(const std::string& uri, const std::string& text, WebRequestCallBack callback,
                      Value userData = {}) {
        return AddWebRequest(uri, text.empty() ? std::nullopt : std::optional(text), 0, std::move(userData),
                             std::move(callback));
    }
    template <class Record>
    requires requires { Record::TypeInfo(); }
    int AddWebRequest(const std::string& uri, const Record& object, WebRequestCallBack callback, Value userData = {}) {
        return AddJson(uri, PlatformJson::Write(object), std::move(callback), std::move(userData));
    }
    template <class Record>
    requires requires { Record::TypeInfo(); }
    int AddWebRequest(const std::string& uri, const Record& object, int priority, WebRequestCallBack callback) {
        return AddWebRequest(uri, PlatformJson::Write(object), priority, nullptr, std::move(callback));
    }
    int AddWebRequest(const std::string& uri, std::optional<std::string> postData, int priority, Value userData,
                      WebRequestCallBack callback);

    // They go with every request added from then on.
    void SetRequestHeader(const std::string& name, const std::string& value);
    void ClearRequestHeader() { commonHeaders.clear(); }

    // A removed request is stopped, and its callback hears no more.
    bool RemoveWebRequest(int serialId) { return tasks.RemoveTask(serialId); }
    void RemoveAllWebRequests() { tasks.RemoveAllTasks(); }

    std::vector<TaskInfo> GetAllWebRequestInfos() const { return tasks.GetAllTaskInfos(); }
    int WorkingTaskCapacity() const { return tasks.Capacity; }
    void SetWorkingTaskCapacity(int capacity) { tasks.Capacity = capacity; }
    int TotalAgentCount() const { return tasks.TotalAgentCount(); }
    int FreeAgentCount() const { return tasks.FreeAgentCount(); }
    int WorkingAgentCount() const { return tasks.WorkingAgentCount(); }
    int WaitingTaskCount() const { return tasks.WaitingTaskCount(); }

    void Shutdown();
    void OnUpdate() override;

private:
    int AddJson(const std::string& uri, const std::string& json, WebRequestCallBack callback, Value userData);

    TaskPool<WebRequestTask> tasks;
    OrderedMap<std::string, std::string> commonHeaders;
};

} // namespace GameFrame
