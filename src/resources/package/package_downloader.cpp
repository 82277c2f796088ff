#include "resources/package/package_downloader.h"

#include "engine/content/web_request.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "engine/system/time.h"

namespace GameFrame {

namespace {
constexpr double Patience = 60; // seconds for one request
} // namespace

Task<std::string> Fetch(std::string url, int64_t largest) {
    const auto request = WebRequest::Get(url);
    request->largest = uint64_t(largest);
    request->Send();
    const double end = Time::Unscaled() + Patience;
    co_await Until([=] { return request->IsDone() || Time::Unscaled() >= end; });
    request->Dispose();
    if (!request->IsDone()) throw std::runtime_error(url + ": Timeout");
    if (request->HasError()) throw std::runtime_error(url + ": " + request->error);
    co_return request->bytes;
}

PackageDownloader::PackageDownloader(CdnRemoteServices remote, std::string folder, std::vector<PackageBundle> missing)
    : remote(std::move(remote)), folder(std::move(folder)), files(std::move(missing)) {
    for (auto& file : files) bytes += file.size;
}

Task<void> PackageDownloader::BeginDownload() {
    const Ptr<PackageDownloader> alive(this);
    std::vector<Task<void>> lines;
    for (int i = 0; i < AtOnce; ++i) lines.push_back(DownloadRest());
    for (auto& line : lines) co_await line;
    if (OnDownloadOverCallback) Guard("end of a download", [&] { OnDownloadOverCallback(fault.empty()); });
    if (!fault.empty()) throw std::runtime_error(fault);
}

Task<void> PackageDownloader::DownloadRest() {
    while (started < files.size()) co_await Download(&files[started++]);
}

Task<void> PackageDownloader::Download(const PackageBundle* file) {
    if (OnStartDownloadFileCallback) {
        Guard("start of a download", [&] { OnStartDownloadFileCallback(file->name, file->size); });
    }
    const std::string name = file->StoredFile();
    std::string failure;
    for (int attempt = 0; attempt <= FurtherAttempts; ++attempt) {
        try {
            const std::string url =
                attempt % 2 == 0 ? remote.GetRemoteMainURL(name) : remote.GetRemoteFallbackURL(name);
            const std::string content = co_await Fetch(url, file->size);
            if (!file->IsContentOf(content)) throw std::runtime_error(name + " has another content than it should");
            if (!Files::Write(folder + name, content)) throw std::runtime_error(name + " can't be stored");
            Count(*file);
            co_return;
        } catch (const std::exception& error) { failure = error.what(); }
    }
    fault = failure;
}

void PackageDownloader::Count(const PackageBundle& file) {
    ++filesDone;
    bytesDone += file.size;
    if (!OnDownloadProgressCallback) return;
    Guard("progress of a download",
          [&] { OnDownloadProgressCallback(TotalDownloadCount(), filesDone, bytes, bytesDone); });
}

} // namespace GameFrame
