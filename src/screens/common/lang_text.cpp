#include "screens/common/lang_text.h"

#include "kernel/modules/game_frame_entry.h"
#include "presentation/lang/game_frame_lang.h"
#include "presentation/lang/lang_module.h"

namespace Velmira2::UI {

using namespace GameFrame;

DEFINE_TYPE(LangText)
DEFINE_TYPE(GFUILangText)
DEFINE_TYPE(UILangText)
DEFINE_TYPE(TMPLangText)

void LangText::SetKey(const std::string& newKey) {
    if (newKey == key) return;
    key = newKey;
    Refresh();
}

void LangText::SetValue(const std::string& text) {
    if (!label) label = sceneObject->GetComponent<Text>();
    label->text = text;
}

std::string GFUILangText::TextOf(const std::string& key) const { return GameFrameLang::Get(key); }
std::string UILangText::TextOf(const std::string& key) const {
    return GameFrameEntry::GetModule<LangModule>()->Get(key);
}

} // namespace Velmira2::UI
