#pragma once
// A snapshot of the loaded bundles and who needs them, for the diagnostic screens.

#include "kernel/text/platform_json.h"

namespace GameFrame {

enum class EStatus { None, CheckBundle, Loading, Checking, Success, Fail };

struct DependBundle {
    std::string BundleName;
    int RefCount = 0;
    int Status = 0; // Fail for one that isn't loaded
    RECORD(DependBundle, BundleName, RefCount, Status)
};

struct DebugProviderInfo {
    std::string BundleName;
    int DependCount = 0;
    std::string SpawnTime;
    int RefCount = 0;
    int Status = 0;
    std::vector<DependBundle> DependBundleInfos;
    RECORD(DebugProviderInfo, BundleName, DependCount, SpawnTime, RefCount, Status, DependBundleInfos)
    int CompareTo(const DebugProviderInfo& other) const { return BundleName.compare(other.BundleName); }
};

struct DebugReport {
    std::vector<DebugProviderInfo> ProviderInfos;
    int FrameCount = 0, BundleCount = 0, AssetCount = 0;
    RECORD(DebugReport, ProviderInfos, FrameCount, BundleCount, AssetCount)
    static std::string Serialize(const DebugReport& report) { return PlatformJson::Write(report); }
    static DebugReport Deserialize(std::string_view json) { return PlatformJson::Read<DebugReport>(json); }
};

} // namespace GameFrame
