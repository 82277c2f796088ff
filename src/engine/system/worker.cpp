#include "engine/system/worker.h"

#include "engine/system/application.h"
#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/system/time.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <list>
#include <memory>
#include <mutex>
#include <thread>

namespace Engine::Workers {

namespace {

constexpr auto FrameShare = std::chrono::milliseconds(8);

struct Job {
    std::function<void()> work;
    std::function<bool()> answer; // only touched by the main thread
    int askedIn = Time::Frame();
    std::atomic<bool> isWorked = false;

    bool IsDue() const { return isWorked && askedIn != Time::Frame(); }
};

class Pool {
public:
    static Pool& Get() {
        static auto& pool = *new Pool; // never ends: a thread may still be at work when the program does
        return pool;
    }

    void Add(std::shared_ptr<Job> job) {
        jobs.push_back(job);
        job->isWorked = !job->work;
        if (job->isWorked) return;
        {
            std::lock_guard lock(mutex);
            waiting.push_back(std::move(job));
        }
        wake.notify_one();
    }

    bool IsBusy() const {
        return std::any_of(jobs.begin(), jobs.end(), [](auto& job) { return !job->isWorked; });
    }

    void Answer() {
        using Clock = std::chrono::steady_clock;
        const auto end = Clock::now() + FrameShare;
        for (auto job = jobs.begin(); job != jobs.end();) {
            if (!(*job)->IsDue()) {
                ++job;
                continue;
            }
            bool isDone = false, isLate = false;
            while (!isDone && !isLate) {
                isDone = !Guard("load", [&] { isDone = (*job)->answer(); }) || isDone;
                isLate = Clock::now() >= end && !Application::Get().isAgent; // whose frames don't depend on the clock
            }
            if (isDone) {
                (*job)->answer = nullptr; // here, not where the worker lets go of the job
                job = jobs.erase(job);
            }
            if (isLate) return;
        }
    }

private:
    Pool() {
        const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
        for (unsigned i = 0; i < count; ++i) std::thread([this] { Work(); }).detach();
    }

    void Work() {
        while (true) {
            std::unique_lock lock(mutex);
            wake.wait(lock, [this] { return !waiting.empty(); });
            auto job = std::move(waiting.front());
            waiting.pop_front();
            lock.unlock();
            Guard("worker", job->work);
            job->work = nullptr; // before the answer, so that the main thread is the last to hold what both share
            job->isWorked = true;
        }
    }

    std::list<std::shared_ptr<Job>> jobs; // the main thread's, in the order in which they were asked for
    std::mutex mutex;
    std::condition_variable wake;
    std::deque<std::shared_ptr<Job>> waiting;
};

const bool installed = [] {
    InPhase(Phase::Loads, [] { Pool::Get().Answer(); });
    return true;
}();

} // namespace

void Run(std::function<void()> work, std::function<bool()> answer) {
    auto job = std::make_shared<Job>();
    job->work = std::move(work);
    job->answer = std::move(answer);
    Pool::Get().Add(std::move(job));
}

bool IsBusy() { return Pool::Get().IsBusy(); }

} // namespace Engine::Workers
