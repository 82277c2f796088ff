#include "screens/looks/game_collection_test_ui.h"

#include "presentation/widgets/ui_extension.h"

namespace Velmira2::UI::MainMenu {

using namespace GameFrame;

DEFINE_TYPE(GCTestItem)
DEFINE_TYPE(GameCollectionTestUI)

void GCTestItem::InitializeLater() {
    UIExtension::AddClick(gameObject, [this] {
        if (onClick) onClick(Ptr<GCTestItem>(this));
    });
}

void GCTestItem::Dispose() {
    BaseItem::Dispose();
    onClick = nullptr;
}

} // namespace Velmira2::UI::MainMenu
