#pragma once
// What the stand-in remembers of this device, in "host/store.json", and the events that it was told, in
// "host/events.txt".

#include "engine/base/type.h"
#include "host/native_host.h"

#include <fstream>

namespace Host {

// A purchase: paid when it stands here, delivered once the game has said so.
struct Order {
    std::string id, product;
    int64_t time = 0; // UTC milliseconds
    bool isDelivered = false;
    RECORD(Order, id, product, time, isDelivered)
};

struct Remembered {
    std::string deviceId, installVersion, lastVersion;
    int64_t installTime = 0, lastStart = 0;
    int firstDay = 0, starts = 0, channel = 0;
    bool isWithoutAds = false, isWithoutVideos = false;
    std::string intent = "{}";
    std::vector<std::string> sentOnce; // events
    std::vector<Order> orders;
    RECORD(Remembered, deviceId, installVersion, lastVersion, installTime, lastStart, firstDay, starts, channel,
           isWithoutAds, isWithoutVideos, intent, sentOnce, orders)
};

class Store {
public:
    explicit Store(const std::string& version); // counts this start
    Remembered data;
    Remembered before; // as the last run left it
    bool Save() const; // whether it is stored

    static int Today(); // days, by the local clock
    int DaysSinceFirstLaunch() const { return Today() - data.firstDay; }

    void Event(const std::string& id, const std::string& details);
    void EventOnce(const std::string& key, const std::string& id, const std::string& details);

    const Order* NewOrder(const std::string& product); // nothing when the disk doesn't take it: then nobody pays
    Order* FindOrder(const std::string& id);

private:
    std::ofstream events;
};

} // namespace Host
