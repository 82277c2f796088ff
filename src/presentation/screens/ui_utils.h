#pragma once
// How screens come and go, and lists that reuse their cells.

#include "presentation/screens/base_ui.h"

namespace GameFrame::UIUtils {

// Lasts as long as its movement.
Routine ObjectAnim(Ref<SceneObject> target, EUIAnim anim, float time);

// Binds each view to its row and shows it; views without a row are deactivated, rows without a view are handed to
// onCreate.
template <class View, class Row> void RefreshList(const std::vector<Ptr<View>>& views, const std::vector<Row>& rows,
                                                  const std::function<void(Ptr<View>, const Row&)>& onBind,
                                                  const std::function<void(const Row&)>& onCreate) {
    const auto now = views; // onCreate usually adds to them
    for (size_t i = 0; i < now.size(); ++i) {
        if (i < rows.size() && onBind) onBind(now[i], rows[i]);
        now[i]->gameObject->SetActive(i < rows.size());
    }
    for (size_t i = now.size(); i < rows.size() && onCreate; ++i) onCreate(rows[i]);
}

} // namespace GameFrame::UIUtils
