#pragma once
// Questions to a service that answers in words. No such service is known here, so a plain chat asks nobody: a game that
// has one derives its own chat, sends the question in Ask and hands the request to Await.
// This game never runs it, only its tests do: it was asked for and stays.

#include "engine/content/web_request.h"
#include "engine/scene/component.h"

#include <map>

namespace VexSDK {

struct MessagesData {
    std::string role, content;
    RECORD(MessagesData, role, content)
};
struct AIPostData {
    std::vector<MessagesData> messages;
    RECORD(AIPostData, messages)
};

struct CompletionChoice {
    int index = 0;
    std::string finish_reason;
    MessagesData message;
    RECORD(CompletionChoice, index, finish_reason, message)
};
struct Usage {
    int completion_tokens = 0, prompt_tokens = 0, total_tokens = 0;
    RECORD(Usage, completion_tokens, prompt_tokens, total_tokens)
};
struct AIRespondData {
    std::string id, object;
    int64_t created = 0;
    std::string model;
    std::vector<CompletionChoice> choices;
    Usage usage;
    RECORD(AIRespondData, id, object, created, model, choices, usage)
};

using AIAnswer = std::function<void(const std::string& text)>;

struct AIChatRequest {
    Ptr<WebRequest> m_webRequest;
    AIAnswer m_callBack;

    enum State { Waiting, Answered, Failed };
    State Check() const; // tells of a failure
    void CallBack() const;
};

class AIChat : public Counted {
public:
    SHARED_TYPE(AIChat, Counted)
    virtual void Ask(const std::string& question, AIAnswer callBack) {}
    void Update(); // hands out what has been answered
    void Dispose();

protected:
    void Await(Ptr<WebRequest> request, AIAnswer callBack);

private:
    std::map<int, AIChatRequest> requests; // by their numbers
    int lastNumber = 0;
    bool isDisposed = false;
};

class AIMgr : public Component {
public:
    SHARED_TYPE(AIMgr, Component)
    static Ref<AIMgr> Instance();
    template <class Chat = AIChat, class... A> Ptr<Chat> CreateAIChat(A&&... arguments) {
        auto chat = New<Chat>(std::forward<A>(arguments)...);
        chats.push_back(chat);
        return chat;
    }
    void CloseChat(const Ptr<AIChat>&) {} // who made a chat updates and disposes it
    void OnCreate() override;

private:
    std::vector<Ptr<AIChat>> chats;
};

} // namespace VexSDK
