#pragma once
// The A/B channel of this install, and what the A/B table sets for it.

#include "game/base/saved_model.h"
#include "game/tables/config_rows.h"

namespace Velmira2 {

enum class ABChannelType { ChannelA, ChannelB, ChannelC };

// Saves nothing: the host keeps the channel.
class AB_Model : public GameFrame::DataManagerBase {
public:
    SHARED_TYPE(AB_Model, DataManagerBase)
    static std::vector<std::any> Attributes() { return SavedAs(ModelOrder::AB_Model); }

    void OnInit() override;
    void OnSave() override {}
    void OnRelease() override {}
    int ChannelType() const { return channel; } // the host may answer others than ABChannelType's: they count as A

private:
    int channel = 0;
};

namespace ABTest {

int GetABPackageKeyIndex(); // where the channel's value stands in the A/B table's arrays
// The channel's value; 0 when the table, which may come from outside, lacks it. ABTest::Get(&ABTestConfig::…)
int Get(std::vector<int> ABTestConfig::*values);

// What it opens
inline int GetCristmasActivityType() { return Get(&ABTestConfig::CristmasActivityOpen); }
inline bool IsOpenCristmasActivity() { return GetCristmasActivityType() == 1; }
inline int GetChildMixClothOpenType() { return Get(&ABTestConfig::ChildMixClothOpen); }
inline bool IsOpenFullbodyFunction() { return Get(&ABTestConfig::FullbodyFunctionOpen) == 1; }

} // namespace ABTest
} // namespace Velmira2
