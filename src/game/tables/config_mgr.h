#pragma once
// The game's configuration tables. They come with the game; some are then replaced by the variant of the install's A/B
// channel, by an online parameter or by a newer copy from the content network, in this order.

#include "game/tables/config_rows.h"
#include "kernel/modules/control_base.h"
#include "resources/bundles/resources_info.h"

namespace Velmira2 {

// Rows by their id, in the order of the table's text. A row stays where it is as long as the program runs, even when
// its table has been replaced: screens hold rows.
template <class Row> class ConfigTable : public OrderedMap<int, Row> {
public:
    const Row* Get(int id) const {
        const auto found = this->find(id);
        return found == this->end() ? nullptr : &found->second;
    }
    // Those that came with the game, whatever has replaced them since.
    const OrderedMap<int, Row>& Own() const { return replaced.empty() ? *this : replaced.front(); }
    void Replace(OrderedMap<int, Row> rows) {
        OrderedMap<int, Row>& present = *this;
        replaced.push_back(std::exchange(present, std::move(rows)));
    }

private:
    std::list<OrderedMap<int, Row>> replaced;
};

class ConfigMgr : public GameFrame::BaseInstance<ConfigMgr> {
public:
    ConfigTable<ABTestConfig> dicABTest;
    ConfigTable<MaterialScoreConfig> dicMaterialScore;
    ConfigTable<ScoreStandardConfig> dicScoreStandard;
    ConfigTable<ScoreStarConfig> dicScoreStar;
    ConfigTable<CharacterModelConfig> dicCharacterModel;
    ConfigTable<MakeupItemConfig> dicMakeupItem;
    ConfigTable<MakeupItemBConfig> dicMakeupItemB;
    ConfigTable<MakeupItemCConfig> dicMakeupItemC;
    ConfigTable<MakeupStepParamConfig> dicMakeupStepParam;
    ConfigTable<ShopConfig> dicShop;
    ConfigTable<ChristmasSystemConfig> dicChristmasSystem;
    ConfigTable<PhotoBgConfig> dicPhotoBg;
    ConfigTable<BannerMoudleAConfig> dicBannerMoudleA;
    ConfigTable<BannerMoudleBConfig> dicBannerMoudleB;
    ConfigTable<BannerMoudleCConfig> dicBannerMoudleC;
    ConfigTable<BodyPartMixSystemConfig> dicBodyPartMixSystem;
    ConfigTable<WhiteListConfig> dicWhiteList;
    ConfigTable<BlackListConfig> dicBlackList;
    ConfigTable<ManicureItemConfig> dicManicureItem;
    ConfigTable<DiyColorConfig> dicDiyColor;
    ConfigTable<ManicureStepConfig> dicManicureStep;
    ConfigTable<PropConfig> dicProp;
    ConfigTable<ParentRandomSystemConfig> dicParentRandomSystem;
    ConfigTable<AudioAttributeConfig> dicAudioAttribute;

    void SetConfigABRes(Ptr<GameFrame::ResourcesInfo> bundle); // "data/config", before Initialize
    void Initialize();
    void InitChanelData(); // once the saved models are there

    // The device stands on the list that came as an online parameter.
    bool IsUserInWhiteList() const { return isInWhiteList; }
    bool IsUserInBlackList() const { return isInBlackList; }

private:
    void ApplyChannelVariants();

    bool IsInitialize = false;
    bool isInWhiteList = false, isInBlackList = false;
};

} // namespace Velmira2
