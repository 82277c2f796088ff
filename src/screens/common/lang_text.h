#pragma once
// Labels of the layouts that follow the language: the text on the same object is what the key says.

#include "engine/text/text.h"
#include "presentation/screens/ui_module.h"

namespace Velmira2::UI {

class LangText : public Component, public GameFrame::IUILang {
public:
    SHARED_TYPE(LangText, Component, key)
    std::string key;

    const std::string& Key() const override { return key; }
    void SetKey(const std::string& newKey) override; // the present one changes nothing
    std::string Value() const override { return label ? label->text : ""; }
    void SetValue(const std::string& text) override; // until the next refresh
    void Refresh() override { SetValue(TextOf(key)); }
    void OnStart() override { Refresh(); }

protected:
    virtual std::string TextOf(const std::string& key) const = 0;

private:
    Ref<Text> label;
};

// The framework's own texts
class GFUILangText : public LangText {
public:
    SHARED_TYPE(GFUILangText, LangText)

protected:
    std::string TextOf(const std::string& key) const override;
};

// The game's texts
class UILangText : public LangText {
public:
    SHARED_TYPE(UILangText, LangText)

protected:
    std::string TextOf(const std::string& key) const override;
};

// Once for another kind of label; there is one kind now.
class TMPLangText : public UILangText {
public:
    SHARED_TYPE(TMPLangText, UILangText)
};

} // namespace Velmira2::UI
