#pragma once
// The points that a game brings in the Christmas activity: each small step has those of the dearest thing chosen in it.

#include "game/progress/activity_model.h"
#include "game/progress/step_list.h"

namespace Velmira2 {

class ChristmasScore {
public:
    std::vector<ChristmasScoreData> ChristmasScoreDatas;
    int NewChristmasPoints = 0; // of the looks sent in since the tree was last seen

    void InitChristmasScoreList(const CharacterModelConfig& character);
    void initManicureChristmasScoreList();
    void SetChristmasScore(int bigStepProgress, int smallStepProgress, int unlockType, bool isActivityMaterial);
    bool UploadChristmasMakeup(); // false without a photo: nothing is sent
};

} // namespace Velmira2
