#pragma once
// What the asset-bundle manager was asked for. It steps these every frame, and they end whatever happens:
// `co_await operation`, then read the result.

#include "engine/content/scenes.h"

namespace GameFrame {

class AssetBundleLoadOperation : public Request {
public:
    std::string m_AssetBundleName;
    bool isRefused = false; // there is no such bundle, no manifest yet, or all has been unloaded meanwhile

    void Update();
    void Refuse();

protected:
    // Goes on once the bundle is there with all it depends on, or has failed and is absent. True when done.
    virtual bool Proceed(const Ptr<Bundle>& loaded) = 0;
};

class AssetBundleLoadBundleOperation : public AssetBundleLoadOperation {
public:
    Ptr<Bundle> bundle; // absent when it can't be read

protected:
    bool Proceed(const Ptr<Bundle>& loaded) override;
};

class AssetBundleLoadAssetOperation : public AssetBundleLoadOperation {
public:
    std::string m_AssetName;
    const Type* m_Type = nullptr;
    Ptr<Asset> asset; // absent when the bundle has none of that name and kind

protected:
    bool Proceed(const Ptr<Bundle>& loaded) override;

private:
    Ptr<AssetRequest> m_Request;
};

class AssetBundleLoadLevelOperation : public AssetBundleLoadOperation {
public:
    std::string m_LevelName;
    bool m_IsAdditive = false;
    float Progress() const override { return m_Request ? m_Request->Progress() : 0; }
    bool HasSucceeded() const { return m_Request && m_Request->IsDone() && !m_Request->hasFailed; }

protected:
    bool Proceed(const Ptr<Bundle>& loaded) override;

private:
    Ptr<SceneRequest> m_Request;
};

// Done from the start, without the manager: for an asset that comes from elsewhere.
class AssetBundleLoadAssetOperationSimulation : public AssetBundleLoadAssetOperation {
public:
    explicit AssetBundleLoadAssetOperationSimulation(Ptr<Asset> simulated) {
        asset = std::move(simulated);
        Finish();
    }
};
class AssetBundleLoadOperationSimulation : public AssetBundleLoadBundleOperation {
public:
    AssetBundleLoadOperationSimulation() { Finish(); } // with no bundle
};

} // namespace GameFrame
