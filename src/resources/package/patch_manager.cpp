#include "resources/package/patch_manager.h"

#include "kernel/events/update_manager.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/tools/clog.h"

namespace GameFrame {

void PatchManager::StartPatch(Action completed) {
    UpdateManager::Instance()->StartRoutine(Run(*this, std::move(completed)));
}

Routine PatchManager::Run(PatchManager self, Action completed) {
    try {
        co_await self.Patch();
    } catch (const std::exception& error) { CLog::Error(error.what()); }
    if (completed) completed();
}

Task<void> PatchManager::Patch() {
    const auto module = GameFrameEntry::GetModule<PackageResourcesModule>();
    if (module->PlayMode != EPlayMode::Host) {
        CLog::Log(" 当前为单机模式跳过热更过程");
        co_return;
    }
    const auto package = module->Package;
    const int64_t newest = co_await package->RequestVersion();
    if (package->Version() >= newest) {
        CLog::Log("本地版本号超前 跳过热更");
        co_return;
    }
    const auto downloader = co_await package->PreDownload(newest);
    if (downloader->TotalDownloadCount() > 0) {
        downloader->OnDownloadProgressCallback = OnDownloadProgressCallback;
        downloader->OnStartDownloadFileCallback = OnStartDownloadFileCallback;
        const auto download = downloader->BeginDownload();
        if (process == PatchProcess::V1) co_return;
        co_await download;
    }
    co_await package->UpdateManifest(newest);
}

void TagPatchManager::StartPatch(const std::vector<std::string>& tags, Action completed) {
    const auto module = GameFrameEntry::GetModule<PackageResourcesModule>();
    if (module->PlayMode != EPlayMode::Host) {
        const std::string message = "当前为单机模式 无法使用下载功能";
        CLog::Error(message);
        if (ErrorAction) ErrorAction(message);
        return;
    }
    const auto downloader = module->Package->DownloaderFor(tags);
    if (downloader->TotalDownloadCount() == 0) {
        if (completed) completed();
        return;
    }
    downloader->OnDownloadProgressCallback = OnDownloadProgressCallback;
    downloader->OnStartDownloadFileCallback = OnStartDownloadFileCallback;
    downloader->OnDownloadOverCallback = OnDownloadOverCallback;
    downloader->BeginDownload();
}

} // namespace GameFrame
