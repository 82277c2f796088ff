#include "screens/looks/game_collection_test_ui.h"

namespace Velmira2::UI::MainMenu {

DEFINE_TYPE(GCTestItem)
DEFINE_TYPE(GameCollectionTestUI)

} // namespace Velmira2::UI::MainMenu
