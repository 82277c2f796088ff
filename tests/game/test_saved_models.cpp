#include "game/progress/activity_model.h"
#include "game/progress/config_lookups.h"
#include "game/progress/makeup_model.h"
#include "game/progress/product_video_model.h"
#include "game/progress/unlock_model.h"
#include "game/tables/channel_model.h"
#include "game_test.h"
#include "kernel/saving/local_data_cipher.h"

namespace Velmira2 {
namespace {

using namespace GameFrame;
using Kind = CharacterMakeupProgress;

class SavedModels : public GameTest {
protected:
    static std::string Stored(const std::string& model) { return LocalDataCipher::ReadLocalDataFile(model, true); }
    static void Store(const std::string& model, const std::string& text) {
        LocalDataCipher::SaveLocalDataFile(model, text, true);
    }
    static std::string Look(int character) { // what the home screen would show
        const auto* progress = Get<MakeupModel>()->GetMakeupModelProgress(character);
        return progress ? PlatformJson::Write(progress->presentMakeup) : "none";
    }
    // One big step as the game plays it: choices go into the list that the step shares with the record.
    static void Play(int character, int number, int process, std::vector<MakeupMaterialBean> choices) {
        const auto model = Get<MakeupModel>();
        const auto list = model->GetUseMaterialList(character);
        for (auto& choice : choices) {
            if (auto* present = list->Find(choice.materialType))
                *present = choice;
            else
                list->materials.push_back(choice);
        }
        BigStepStruct step;
        step.bigStepNumber = number;
        step.bigProcess = process;
        step.finishSmallStepList = {{1, 1}};
        model->FinishMakeupBigProcess(character, step, list);
    }
    void SetUnlockType(int type) {
        texts["ABTestConfig"] = Format(R"({"Datas":[{"ID":1,"CharaterUnlockType":[{0}]}]})", type);
        Start();
    }
};

constexpr const char* firstProgress =
    R"({"cumulateBigStepCount":0,"cumulateSmallStepCount":0,"cumulatePlayProgressCount":0,"Diamonds":200,)"
    R"("timeStampADS":null,"isFinishedFullBodyDressingGuide":false,"isFinishedMakeupGuide":false,"VibrationOpenNum":-1,)"
    R"("FansNums":0,"LikesNums":0,"FullBodyClothChoiceNums":0,"FullBodyPantsChoiceNums":0,"FullBodySkritChoiceNums":0,)"
    R"("FullBodyDressChoiceNums":0,"FullBodyShoeChoiceNums":0,"FullBodyBagChoiceNums":0,"FullBodyWingsChoiceNums":0,)"
    R"("previousCharacterModelNumber":0,"modelProgressList":null,"IsFirstPlayManicure":1,"IsHadMixMakeup":false,)"
    R"("IsMixShowFingerTip":false,"IsChildShowFingerTip":false,"StartMixRandomTimes":0,"EnterMixClothTimes":0,)"
    R"("EnterChildWearClothTimes":0,"EnterChildTakePhotoTimes":0,"ChildStepBackToLoadingTimes":0,)"
    R"("ChildStepEnterOverUITimes":0})";

TEST_F(SavedModels, BeginAsTheirFilesAlwaysDid) {
    EXPECT_EQ(Stored("MakeupModel"), firstProgress);
    EXPECT_EQ(
        Stored("ActivityModel"),
        R"({"ChristmasScore":0,"ChristmasLastLevel":0,"GiftGetRewardList":null,"isFinishMakeupOpenChristmas":false,)"
        R"("isTodayShowChristmasTipsUI":true,"isGameOverShowChristmasTips":false,"lastOpenAppDay":0})");
    EXPECT_EQ(Stored("ProductModel"), R"({"productVideoList":null})");
    EXPECT_TRUE(Stored("UnlockModel").starts_with(R"({"ModelUnlockDataList":[{"ConditionNum":)"));
    EXPECT_EQ(Stored("AB_Model"), "");
}

TEST_F(SavedModels, AStoredRecordComesBackAsItWas) {
    const std::string list =
        R"([{"modelIndex":2,"presentMakeup":{"finishStepList":[{"bigProcess":1,"smallStepList":null},)"
        R"({"bigProcess":9,"smallStepList":[1,2]}],"useMakeupMaterialList":[{"materialType":2,"materialIndex":5,)"
        R"("stickersMaterialList":null},{"materialType":13,"materialIndex":0,"stickersMaterialList":[{"materialIndex":3,)"
        R"("localPosX":0.10000000149011612,"localPosY":-2.5}]}],"finishStatus":false},"isFinishMakeupSuccessed":true,)"
        R"("isCharacterShowUnlockUI":false,"isCharacterPreviewUnlock":false,"isCompleteMakeup":true,"isResetMakeup":false,)"
        R"("isCompleteDressup":false,"isResetDressup":false,"isCompleteManicure":false,"isResetManicure":true},)"
        R"({"modelIndex":3,"presentMakeup":null,"isFinishMakeupSuccessed":false,"isCharacterShowUnlockUI":false,)"
        R"("isCharacterPreviewUnlock":true,"isCompleteMakeup":false,"isResetMakeup":false,"isCompleteDressup":false,)"
        R"("isResetDressup":false,"isCompleteManicure":false,"isResetManicure":false}])";
    std::string text = firstProgress;
    text.replace(text.find("null,\"IsFirstPlay"), 4, list);
    text.replace(text.find("null"), 4, "\"1700000000000\"");
    Store("MakeupModel", text);
    Start();
    DataManagerPool::Instance().SaveData();
    EXPECT_EQ(Stored("MakeupModel"), text);
    EXPECT_EQ(Get<MakeupModel>()->TimeStampADS(), 1700000000000);
}

TEST_F(SavedModels, ADamagedFileIsSetAside) {
    const auto file = [](const std::string& model) { return LocalDataCipher::LocalDataPath(model, true); };
    Get<MakeupModel>()->SetDiamonds(950);
    const auto before = FileManager::Instance().ReadFileBytes(file("MakeupModel"));
    for (const std::string model : {"MakeupModel", "ActivityModel", "ProductModel", "UnlockModel"}) {
        Store(model, R"({"Diamonds":950,"modelPro)");
    }
    Start();
    EXPECT_EQ(Get<MakeupModel>()->Diamonds(), 200);
    for (const std::string model : {"MakeupModel", "ActivityModel", "ProductModel", "UnlockModel"}) {
        EXPECT_TRUE(FileManager::Instance().IsFileExists(file(model) + ".unreadable")) << model;
    }
}

TEST_F(SavedModels, ANewMakeupKeepsTheDressAndForgetsTheOldChoices) {
    SetUnlockType(0);
    const auto model = Get<MakeupModel>();
    Play(1, 10, 10, {{17, 4}});
    model->FinishMakeup(1, Kind::Dressup);
    Play(1, 1, 1, {});
    Play(1, 6, 5, {{6, 3}});
    Play(1, 7, 7, {{9, 2}, {13, 2}, {14, 1}});
    model->FinishMakeup(1, Kind::Makeup);
    EXPECT_EQ(model->GetUseMaterialList(1)->materials.size(), 5u);

    model->SetMakeupStepIsReset(1, Kind::Makeup, true);
    Play(1, 1, 1, {});
    Play(1, 6, 5, {{6, 5}}); // no headgear this time
    Start();                 // as after a kill
    EXPECT_EQ(Look(1),
              R"({"finishStepList":[{"bigProcess":10,"smallStepList":[1]},{"bigProcess":1,"smallStepList":[1]},)"
              R"({"bigProcess":5,"smallStepList":[1]}],"useMakeupMaterialList":[)"
              R"({"materialType":17,"materialIndex":4,"stickersMaterialList":null},)"
              R"({"materialType":14,"materialIndex":1,"stickersMaterialList":null},)"
              R"({"materialType":6,"materialIndex":5,"stickersMaterialList":null}],"finishStatus":false})");
    const auto* progress = Get<MakeupModel>()->GetMakeupModelProgress(1);
    EXPECT_TRUE(progress->isCompleteDressup && progress->isResetMakeup && !progress->isCompleteMakeup);

    Get<MakeupModel>()->SetAllMakeupStepReset(1);
    EXPECT_EQ(Look(1), R"({"finishStepList":null,"useMakeupMaterialList":null,"finishStatus":false})");
}

TEST_F(SavedModels, TheUnlockTypeDecidesWhoIsFinished) {
    const struct {
        int type;
        bool afterOne, afterAll, isScreenDue, isScreenDueAgain;
    } cases[] = {{0, true, true, true, false},
                 {1, false, true, true, false},
                 {2, false, false, true, true},
                 {3, false, false, false, false}};
    for (auto& c : cases) {
        Store("MakeupModel", firstProgress);
        SetUnlockType(c.type);
        const auto model = Get<MakeupModel>();
        model->FinishMakeup(2, Kind::Dressup);
        EXPECT_EQ(model->IsFinishMakeupSuccess(2), c.afterOne) << c.type;
        model->FinishMakeup(2, Kind::Makeup);
        model->FinishMakeup(2, Kind::Manicure);
        EXPECT_EQ(model->IsFinishMakeupSuccess(2), c.afterAll) << c.type;
        EXPECT_EQ(UnlockManager::Instance().CheckModelUnlockState(2), c.isScreenDue) << c.type;
        EXPECT_EQ(UnlockManager::Instance().CheckModelUnlockState(2), c.isScreenDueAgain) << c.type;
        model->FinishMakeup(5, Kind::Makeup);
        EXPECT_EQ(UnlockManager::Instance().CheckModelUnlockState(5), c.type == 2) << c.type; // nobody comes after her
    }
}

TEST_F(SavedModels, TablesFromOutsideDoNotStopThem) {
    for (const char* table :
         {R"({"Datas":[]})", R"({"Datas":[{"ID":2}]})", R"({"Datas":[{"ID":1,"CharaterUnlockType":[2]}]})"}) {
        host->answers["getAppChannelId"] = 2;
        texts["ABTestConfig"] = table;
        Start();
        EXPECT_EQ(ABTest::Get(&ABTestConfig::CharaterUnlockType), 0);
        Get<MakeupModel>()->FinishMakeup(1, Kind::Makeup);
        EXPECT_TRUE(Get<MakeupModel>()->IsFinishMakeupSuccess(1));
    }
    EXPECT_EQ(Get<MakeupModel>()->GetMakeupModelIndexByLv(99), 0);
    texts["CharacterModelConfig"] = R"({"Datas":[{"ID":1,"ModelIndex":-3},{"ID":2,"ModelIndex":900}]})";
    Start();
    EXPECT_EQ(Get<UnlockModel>()->GetCharacterModelUnlockData(900), nullptr);
    Get<UnlockModel>()->RefreshCharacterModelCompleteTime(-3);
}

TEST_F(SavedModels, TheNextCharacterFollowsTheLastOneFinished) {
    const auto model = Get<MakeupModel>();
    EXPECT_EQ(model->GetNextMakeupModelIndex(), 1);
    model->SelectCharacterModelIndex(5);
    EXPECT_EQ(model->GetNextMakeupModelIndex(), 5); // nothing done yet
    Play(5, 1, 1, {});
    EXPECT_EQ(model->GetNextMakeupModelIndex(), 5); // under way
    model->FinishMakeup(2, Kind::Manicure);         // has no look
    model->SelectCharacterModelIndex(2);
    EXPECT_EQ(model->GetNextMakeupModelIndex(), 3);

    EXPECT_EQ(model->JumpMakeupStep(), 1);
    for (int character = 1; character <= 5; ++character) model->FinishMakeup(character, Kind::Makeup);
    EXPECT_EQ(model->JumpMakeupStep(), 1);
    EXPECT_TRUE(model->GetMakeupModelProgress(1)->isCompleteMakeup); // not before the player has been asked
    EXPECT_TRUE(model->IsFirstPlayManicure());
    EXPECT_FALSE(model->IsFirstPlayManicure());
}

TEST_F(SavedModels, RewardsAreGivenOnce) {
    texts["ChristmasSystemConfig"] =
        R"({"Datas":[{"ID":1,"Score":10,"GiftIcon":"cap"},{"ID":2,"Score":60,"GiftIcon":"star"}]})";
    Start();
    const auto activity = Get<ActivityModel>();
    activity->AddAllScore({});
    EXPECT_EQ(activity->ChristmasScore(), 8);
    activity->AddAllScore({{1, {{1, 10}, {2, 35}}}, {4, {{1, 0}}}});
    EXPECT_EQ(activity->ChristmasScore(), 61);
    EXPECT_FALSE(activity->HasAllRewards()); // they wait at the tree
    EXPECT_EQ(activity->GetGiftGetRewardList(), (Texts{"cap", "star"}));
    EXPECT_TRUE(activity->HasAllRewards());
    EXPECT_EQ(activity->GetGiftGetRewardList(), Texts());

    const auto shop = Get<ProductModel>();
    EXPECT_EQ(shop->GetWatchVideoNums(2003), 0);
    shop->AddWatchVideoNums(2003);
    UnlockManager::Instance().UnlockItem(10101);
    UnlockManager::Instance().UnlockItem(10101);
    DataManagerPool::Instance().SaveData();
    EXPECT_TRUE(Stored("UnlockModel").ends_with(R"("ItemUnlockDataList":[10101]})"));
    Start();
    EXPECT_EQ(Get<ProductModel>()->GetWatchVideoNums(2003), 1);
    EXPECT_TRUE(UnlockManager::Instance().CheckItemUnlockState(10101));
}

} // namespace
} // namespace Velmira2
