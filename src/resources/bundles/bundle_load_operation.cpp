#include "resources/bundles/bundle_load_operation.h"

#include "engine/content/web_request.h"
#include "engine/system/log.h"
#include "kernel/saving/local_data_cipher.h"

namespace GameFrame {

namespace {

Ptr<BundleRequest> Load(const std::string& address, std::function<std::string(const std::string&)> decipher) {
    auto request = New<BundleRequest>();
    auto web = WebRequest::Get(address);
    web->WhenDone([request, web, decipher] {
        if (web->HasError())
            Engine::Log::Error("bundle \"" + web->url + "\": " + web->error);
        else
            Guard("bundle \"" + web->url + "\"", [&] { request->bundle = Bundle::OpenBytes(decipher(web->bytes)); });
        request->Finish();
    });
    web->Send();
    return request;
}

} // namespace

Ptr<BundleRequest> BundleWebLoad(const std::string& address) {
    return Load(address, [](const std::string& bytes) { return bytes; });
}

Ptr<BundleRequest> EncryptedBundleWebLoad(const std::string& address, const std::string& key) {
    return Load(address, [key](const std::string& bytes) { return LocalDataCipher::DecryptBytes(bytes, key); });
}

} // namespace GameFrame
