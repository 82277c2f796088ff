#include "resources/bundles/asset_bundle_operations.h"

#include "resources/bundles/asset_bundle_manager.h"

namespace GameFrame {

void AssetBundleLoadOperation::Update() {
    if (IsDone()) return;
    if (isRefused || (!AssetBundleManager::IsLoading(m_AssetBundleName) &&
                      Proceed(AssetBundleManager::GetLoadedAssetBundle(m_AssetBundleName))))
        Finish();
}

void AssetBundleLoadOperation::Refuse() {
    if (IsDone()) return;
    isRefused = true;
    Finish();
}

bool AssetBundleLoadBundleOperation::Proceed(const Ptr<Bundle>& loaded) {
    bundle = loaded;
    return true;
}

bool AssetBundleLoadAssetOperation::Proceed(const Ptr<Bundle>& loaded) {
    if (!m_Request && !loaded) return true;
    if (!m_Request) m_Request = loaded->LoadLater(m_AssetName, *m_Type);
    asset = m_Request->asset;
    return m_Request->IsDone();
}

bool AssetBundleLoadLevelOperation::Proceed(const Ptr<Bundle>& loaded) {
    if (!m_Request && !loaded) return true;
    if (!m_Request) m_Request = Scenes::Load(m_LevelName, m_IsAdditive);
    return m_Request->IsDone();
}

} // namespace GameFrame
