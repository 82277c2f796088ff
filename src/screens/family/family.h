#pragma once
// The family in play. Each of its screens hands it on to the next one.

namespace Velmira2::UI::MainMenu {

struct Family {
    int MotherId = 0, FatherId = 0; // rows of ParentRandomSystemConfig
    int MixNum = 0;                 // pieces made for the child
    int MixScore = 0;               // the diamonds that they bring
};

} // namespace Velmira2::UI::MainMenu
