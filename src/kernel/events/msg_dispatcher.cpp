#include "kernel/events/msg_dispatcher.h"

namespace GameFrame {

namespace {
using Handlers = std::unordered_map<std::string, Listeners<const Args&>>;

Handlers& All() {
    static auto& handlers = *new Handlers;
    return handlers;
}

std::function<void(const std::string&, const Args&)>& Watcher() {
    static auto& watcher = *new std::function<void(const std::string&, const Args&)>;
    return watcher;
}
} // namespace

void MsgDispatcher::AddEventListener(const std::string& name, EventHandler handler) {
    All()[name].Add(std::move(handler));
}

void MsgDispatcher::RemoveEventListener(const std::string& name, const EventHandler& handler) {
    auto found = All().find(name);
    if (found == All().end()) return;
    found->second.Remove(handler);
    if (found->second.Empty()) All().erase(found);
}

bool MsgDispatcher::HasEventListener(const std::string& name) { return All().contains(name); }

void MsgDispatcher::SendMessage(const std::string& name, const Args& arguments) {
    if (Watcher()) Watcher()(name, arguments);
    auto found = All().find(name);
    if (found == All().end()) return;
    const auto handlers = found->second; // one of them may clear the bus
    handlers(arguments);
}

void MsgDispatcher::SendMessageGetKey(const std::string& name, const Args& arguments) {
    if (!HasEventListener(name)) return;
    std::vector<Value> longer(arguments.begin(), arguments.end());
    longer.push_back(name);
    SendMessage(name, Args(std::move(longer)));
}

void MsgDispatcher::ClearEvent() { All().clear(); }

void MsgDispatcher::Watch(std::function<void(const std::string&, const Args&)> watcher) {
    Watcher() = std::move(watcher);
}

} // namespace GameFrame
