#include "resources/bundles/version_mondule.h"

#include "engine/content/web_request.h"
#include "engine/system/application.h"
#include "engine/system/log.h"
#include "kernel/application/missing_files.h"
#include "kernel/events/update_manager.h"
#include "kernel/modules/game_frame_entry.h"
#include "kernel/saving/app_setting.h"
#include "kernel/saving/file_manager.h"
#include "kernel/saving/keyword_encryption.h"
#include "kernel/services.h"
#include "kernel/tools/clog.h"
#include "resources/bundles/resources_module.h"

namespace GameFrame {

void VersionMondule::OnModuleInit(const Args&) {
    if (IsInitialized || AppSetting::UseNewRes) return CompleteInit();
    UpdateManager::Instance()->StartRoutine([self = Ptr<VersionMondule>(this)] { return self->FindBundleList(); });
}

Routine VersionMondule::FindBundleList() {
    // The list's place depends on all three.
    co_await KeywordEncryption::LoadKeywordMap();
    co_await AppSetting::LoadProjectSetting();
    co_await Services::Sdk().AwaitLoadGameInfo();
    const std::string game = AppSetting::MineGameName();
    const auto type = GPAssetPackType(Services::Sdk().GetGameAssetType(game));
    if (type != GPAssetPackType::Disable) {
        CLog::FrameworkLog("资源进行了谷歌资源分包");
        co_await Seconds(0.5);
        co_await ReadPackList(type);
        co_return;
    }
    co_await NextFrame();
    if (auto known = servicesByGame.find(game); known != servicesByGame.end())
        Complete(known->second);
    else
        co_await ReadStreamingList();
}

Routine VersionMondule::ReadStreamingList() {
    const bool isNamed = AppSetting::IsDYResMode_Web() && !AppSetting::DynamicABFile.empty();
    const std::string address =
        AppSetting::StreamingAssetsURL() + (isNamed ? AppSetting::DynamicABFile : AppSetting::ABFiles);
    Engine::Log::Info("StreamingABFiles" + address);
    auto request = WebRequest::Get(address);
    request->Send();
    co_await request;
    auto services = std::make_shared<PatchBundleServices>();
    std::string fault = request->error;
    try {
        if (!request->HasError()) {
            Engine::Log::Info(AppSetting::IsReleaseAB ? "ABFileStreaming正式：" : "ABFileStreaming测试：");
            const std::string text =
                AppSetting::IsReleaseAB ? FileManager::Instance().DecryptString(request->bytes) : request->bytes;
            if (text.empty()) throw std::runtime_error("the list is empty");
            services->ReadStreamingPatchManifest(text);
        }
    } catch (const std::exception& error) { fault = error.what(); }
    if (!fault.empty()) {
        CLog::Error("加载ABFileStreaming错误：" + fault);
        EndForMissingFiles();
        co_return;
    }
    if (!servicesByGame.emplace(AppSetting::MineGameName(), services).second) {
        CLog::Warning("已经缓存了ABFile文件，又重新加载了一遍");
    }
    Complete(services);
}

namespace {

std::string WithStreamingAssets(std::string folder) {
    const std::string word = "assets", path = Application::StreamingAssetsPath();
    for (size_t at = 0; (at = folder.find(word, at)) != std::string::npos; at += path.size()) {
        folder.replace(at, word.size(), path);
    }
    return folder;
}

} // namespace

Routine VersionMondule::ReadPackList(GPAssetPackType type) {
    const std::string game = AppSetting::MineGameName();
    std::string root = Services::Sdk().GetGoogleAssetPath(game);
    if (root.empty()) {
        CLog::Error("谷歌资源未下载完成");
        Services::Sdk().ShowToast("警告：谷歌资源未下载完成");
    }
    while (root.empty()) { // the store is still at it
        co_await Seconds(1);
        root = Services::Sdk().GetGoogleAssetPath(game);
    }
    std::shared_ptr<IBundleServices> services;
    std::string text;
    if (type == GPAssetPackType::InstallTime) {
        root = WithStreamingAssets(root);
        const std::string address = root + "/" + AppSetting::ABFiles;
        CLog::FrameworkLog("开始加载谷歌分包资源abfile文件:" + address);
        auto request = WebRequest::Get(address);
        request->Send();
        co_await request;
        if (request->HasError()) CLog::Error("加载谷歌资源abfile错误：" + request->error);
        text = request->HasError() ? "" : request->bytes;
    } else {
        CLog::FrameworkLog("开始读取abfile文件Ondemand:" + root + "/" + AppSetting::ABFiles);
    }
    try {
        text = type == GPAssetPackType::InstallTime
                   ? FileManager::Instance().DecryptString(text)
                   : FileManager::Instance().ReadFilByEncrypt(root + "/" + AppSetting::ABFiles);
        if (text.empty())
            CLog::Error("谷歌资源abfile文件为空");
        else
            services = std::make_shared<ManifestBundleServices>(text, root, type);
    } catch (const std::exception& error) { CLog::Error("加载谷歌资源abfile错误：" + std::string(error.what())); }
    if (services)
        Complete(services);
    else
        EndForMissingFiles();
}

void VersionMondule::Complete(std::shared_ptr<IBundleServices> services) {
    GameFrameEntry::GetModule<ResourcesModule>()->bundleServices = std::move(services);
    CLog::FrameworkLog("初始化VersionMondule完成");
    CompleteInit();
}

} // namespace GameFrame
