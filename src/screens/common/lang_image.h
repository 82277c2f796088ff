#pragma once
// An image of the layouts whose picture differs by language.

#include "engine/drawing/graphic.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2::UI {

class MLangImage : public Component, public GameFrame::IUILang {
public:
    SHARED_TYPE(MLangImage, Component, key, autoSetSize)
    std::string key;
    bool autoSetSize = true; // to the picture's own size

    const std::string& Key() const override { return key; }
    void SetKey(const std::string& newKey) override; // the present one changes nothing
    // Kept for whoever wants it; the picture doesn't depend on it.
    std::string Value() const override { return value; }
    void SetValue(const std::string& newValue) override { value = newValue; }
    Ref<Image> Target();
    void Refresh() override;
    void OnStart() override { Show(); }

private:
    const std::vector<std::string>& ImageData() const; // the sprite's name, the atlas's
    void Show();
    Ref<Image> target;
    std::string value;
};

} // namespace Velmira2::UI
