#include "screens/common/lang_image.h"

#include "kernel/modules/game_frame_entry.h"
#include "presentation/lang/lang_module.h"
#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI {

using namespace GameFrame;

DEFINE_TYPE(MLangImage)

Ref<Image> MLangImage::Target() {
    if (!target) target = sceneObject->GetComponent<Image>();
    return target;
}

const std::vector<std::string>& MLangImage::ImageData() const {
    return GameFrameEntry::GetModule<LangModule>()->GetImageData(key);
}

void MLangImage::SetKey(const std::string& newKey) {
    if (newKey == key) return;
    key = newKey;
    Show();
}

void MLangImage::Refresh() {
    const auto& data = ImageData();
    if (data.size() >= 2) CLog::LogByColor(Color{1, 0, 0, 1}, "str0:" + data[0], " str1:" + data[1]);
    Show();
}

void MLangImage::Show() {
    const auto& data = ImageData();
    if (data.size() < 2 || data[1].empty()) return;
    UIExtension::SetSprite(Target(), data[0], data[1], autoSetSize);
}

} // namespace Velmira2::UI
