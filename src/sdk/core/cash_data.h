#pragma once
// What the SDK itself remembers: per game whether ads were removed and which orders are open, for the device the games
// played and an id.

#include "engine/base/type.h"

#include <functional>

namespace VexSDK {

struct GuideCashData {
    int guideId = 0, count = 0;
    RECORD(GuideCashData, guideId, count)
};

struct CashData {
    std::vector<GuideCashData> StartguideCount, CompleteguideCount;
    std::vector<std::string> OnceReportKeys; // ids of events that are sent once only, on another platform
    int RemoveAdsState = 0;                  // 1: removed
    std::vector<std::string> OnceReportEvent, EventReportQueue, EventReportFailQueue; // kept as they were found
    std::vector<std::string> OpenProducts;      // ordered from the store: nobody has said how it ended
    OrderedMap<std::string, int64_t> OpenSince; // UTC milliseconds, by product; unknown where an older program ordered
    RECORD(CashData, StartguideCount, CompleteguideCount, OnceReportKeys, RemoveAdsState, OnceReportEvent,
           EventReportQueue, EventReportFailQueue, OpenProducts, OpenSince)

    // The guide's entry, made when it is missing.
    static GuideCashData& GetGuideCashData(int id, std::vector<GuideCashData>& list);
};

struct GlobalCashData {
    std::vector<std::string> GameIsplayed;
    std::string lastGameName;
    std::optional<std::string> dev_id;
    RECORD(GlobalCashData, GameIsplayed, lastGameName, dev_id)
};

// The records are changed in place and saved by whoever changed them.
namespace CashDataUtility {
inline CashData SDKCashData;
inline GlobalCashData SDKGlobalCashData;
void LoadCashData(); // also sees to the device's id
bool SaveCashData(); // whether it is stored
void SaveGlobalCashData();
// For a platform that doesn't remember which events it was sent: an id goes out the first time only.
void ReportOnce(const std::string& eventId, const std::function<void()>& send);
} // namespace CashDataUtility

} // namespace VexSDK
