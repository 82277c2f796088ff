#include "host/store.h"

#include "engine/system/application.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "engine/system/random.h"
#include "engine/system/time.h"
#include "kernel/text/platform_json.h"
#include "kernel/time/time_helper.h"

#include <algorithm>
#include <fmt/format.h>

namespace Host {

using namespace Engine;
namespace fs = std::filesystem;

namespace {

constexpr uintmax_t LargestEventFile = 2'000'000;

fs::path Folder() { return Application::Get().persistentData / "host"; }
fs::path StoreFile() { return Folder() / "store.json"; }

Remembered Read() {
    const auto text = Files::Read(StoreFile());
    if (!text) return {};
    try {
        return GameFrame::PlatformJson::Read<Remembered>(*text);
    } catch (const std::exception& error) {
        Files::SetAside(StoreFile(), error);
        return {};
    }
}

} // namespace

Store::Store(const std::string& version) : data(Read()), before(data) {
    if (data.deviceId.empty()) data.deviceId = Random::UniqueId();
    if (data.starts == 0) {
        data.installVersion = version;
        data.installTime = Time::UtcMilliseconds();
        data.firstDay = Today();
    }
    ++data.starts;
    data.lastVersion = version;
    data.lastStart = Time::UtcMilliseconds();
    Save();
    const fs::path file = Folder() / "events.txt";
    std::error_code missing;
    if (const auto size = fs::file_size(file, missing); !missing && size > LargestEventFile)
        fs::rename(file, Folder() / "events.before.txt", missing);
    events.open(file, std::ios::app);
}

bool Store::Save() const { return Files::Write(StoreFile(), GameFrame::PlatformJson::Write(data)); }

int Store::Today() { return int(std::chrono::floor<std::chrono::days>(Time::Local()).time_since_epoch().count()); }

void Store::Event(const std::string& id, const std::string& details) {
    events << GameFrame::TimeHelper::ToSecondsText(Time::Local()) << "  " << id << "  " << details << std::endl;
}

void Store::EventOnce(const std::string& key, const std::string& id, const std::string& details) {
    if (std::find(data.sentOnce.begin(), data.sentOnce.end(), key) != data.sentOnce.end()) return;
    data.sentOnce.push_back(key);
    Save();
    Event(id, details);
}

const Order* Store::NewOrder(const std::string& product) {
    const int64_t now = Time::UtcMilliseconds();
    data.orders.push_back({fmt::format("T{}-{}", now, data.orders.size() + 1), product, now});
    if (Save() && Files::Flush()) return &data.orders.back();
    data.orders.pop_back();
    Save(); // it may stand there, and not be on the disk
    return nullptr;
}

Order* Store::FindOrder(const std::string& id) {
    const auto found =
        std::find_if(data.orders.begin(), data.orders.end(), [&](auto& order) { return order.id == id; });
    return found == data.orders.end() ? nullptr : &*found;
}

} // namespace Host
