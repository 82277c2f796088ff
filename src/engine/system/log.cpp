#include "engine/system/log.h"

#include <algorithm>
#include <condition_variable>
#include <cstdio>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine::Log {

namespace {

struct Entry {
    int id;
    Listener call;
    std::vector<std::thread::id> inside; // the threads that call it right now, each as often as it does
};

struct State {
    std::mutex lock;
    std::condition_variable left; // somebody has left a listener
    std::vector<std::shared_ptr<Entry>> listeners;
    int lastId = 0;
    bool printsInfos = true;
};

State& Shared() {
    static auto& state = *new State;
    return state;
}

// A listener may log, stop itself or throw.
class Visit {
public:
    explicit Visit(std::shared_ptr<Entry> visited) : entry(std::move(visited)) {
        std::lock_guard hold(Shared().lock);
        const auto& listeners = Shared().listeners;
        isWanted = std::find(listeners.begin(), listeners.end(), entry) != listeners.end();
        if (isWanted) entry->inside.push_back(std::this_thread::get_id());
    }
    ~Visit() {
        if (!isWanted) return;
        std::lock_guard hold(Shared().lock);
        entry->inside.erase(std::find(entry->inside.begin(), entry->inside.end(), std::this_thread::get_id()));
        Shared().left.notify_all();
    }
    bool isWanted;

private:
    const std::shared_ptr<Entry> entry;
};

void Write(std::string_view text, LogType type) {
    std::vector<std::shared_ptr<Entry>> listeners;
    {
        std::lock_guard hold(Shared().lock);
        if (type != LogType::Log || Shared().printsInfos) std::fprintf(stderr, "%.*s\n", int(text.size()), text.data());
        listeners = Shared().listeners;
    }
    for (auto& entry : listeners) {
        if (const Visit visit(entry); visit.isWanted) entry->call(text, "", type);
    }
}

} // namespace

void Info(std::string_view text) { Write(text, LogType::Log); }
void Warning(std::string_view text) { Write(text, LogType::Warning); }
void Error(std::string_view text) { Write(text, LogType::Error); }
void Exception(std::string_view place, const std::exception& error) {
    Write(std::string(place) + ": " + error.what(), LogType::Exception);
}

void PrintInfos(bool arePrinted) {
    std::lock_guard hold(Shared().lock);
    Shared().printsInfos = arePrinted;
}

int Listen(Listener listener) {
    std::lock_guard hold(Shared().lock);
    Shared().listeners.push_back(std::make_shared<Entry>(++Shared().lastId, std::move(listener)));
    return Shared().lastId;
}

void StopListening(int id) {
    std::unique_lock hold(Shared().lock);
    auto& listeners = Shared().listeners;
    const auto found = std::find_if(listeners.begin(), listeners.end(), [&](auto& entry) { return entry->id == id; });
    if (found == listeners.end()) return;
    const auto entry = *found;
    listeners.erase(found);
    auto isMine = [](auto thread) { return thread == std::this_thread::get_id(); };
    Shared().left.wait(hold, [&] { return std::all_of(entry->inside.begin(), entry->inside.end(), isMine); });
}

} // namespace Engine::Log
