#pragma once
// What is loaded rather than built in the scene. An asset lives as long as somebody holds it.

#include "engine/base/type.h"

namespace Engine {

class Asset : public Counted {
public:
    ENGINE_TYPE_INFO(Asset, Counted)
    const Type& GetType() const override { return TypeInfo(); }
    Asset();
    ~Asset() override;

    std::string name;                          // short: without folder and suffix
    virtual size_t Bytes() const { return 0; } // that it holds besides itself: for the memory windows

    static std::vector<Ref<Asset>> All(); // every living one, oldest first

private:
    uint64_t age; // counts up
};

class TextAsset : public Asset {
public:
    SHARED_TYPE(TextAsset, Asset)
    std::string text; // or bytes
    size_t Bytes() const override { return text.size(); }
};

} // namespace Engine
