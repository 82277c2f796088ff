#include "full_disk.h"
#include "game/play/game_helper.h"
#include "game/progress/config_lookups.h"
#include "game/progress/unlock_model.h"
#include "game/shop/iap_model.h"
#include "game_test.h"
#include "host/stand_in.h"
#include "kernel/saving/local_data_cipher.h"
#include "sdk/core/cash_data.h"
#include "services/purchases/iap_button.h"
#include "services/purchases/iap_manager.h"

#include <nlohmann/json.hpp>
#include <set>

namespace Velmira2 {
namespace {

using namespace GameFrame;
using testing::ElementsAre;
using testing::IsEmpty;
using VexSDK::IapManager;

constexpr const char *Unicorn = "Velmira2.product.prop.2002", *Peacock = "Velmira2.product.prop.2003";
constexpr int UnicornDress = 11706, PeacockDress = 11709;

// The game sells by the desktop's own host, whose order book outlives each run.
class Purchases : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        content = std::exchange(Application::Get().content, "content/plain");
        Begin(Selling);
    }
    void TearDown() override {
        MsgDispatcher::SendMessage(GlobalEventType::MineGameExitLogic);
        GameTest::TearDown();
        Application::Get().content = content;
    }

    // A new run. What the last one had in memory is lost.
    void Begin(const nlohmann::json& messages, const nlohmann::json& answers = nlohmann::json::object()) {
        const nlohmann::json settings{{"messages", messages}, {"answers", answers}};
        MsgDispatcher::SendMessage(GlobalEventType::MineGameExitLogic);
        MsgDispatcher::ClearEvent();
        IapManager::Instance->CloseIapProcedure();
        Files::Write(Application::Get().persistentData / "host.json", settings.dump());
        Host::InstallStandIn();
        VexSDK::CashDataUtility::SDKCashData = {};
        VexSDK::CashDataUtility::LoadCashData();
        Start();
        for (int i = 0; i < 2000 && !IapManager::Instance->IapProcedure; ++i) {
            RunFrame(0.001);
            usleep(1000); // a file is read
        }
        ASSERT_TRUE(IapManager::Instance->IapProcedure);
    }
    void Play(double seconds) {
        for (double t = 0; t < seconds; t += 0.5) RunFrame(0.5);
    }
    void SellOnlyAMonth() {
        const auto shop = Application::Get().persistentData / "shop";
        Files::Write(
            shop / "ProductConfigs.xml",
            R"(<Products ProductKey=""><Product GameKey="month" productID="a.month" productType="2"/></Products>)");
        Application::Get().content = shop;
        Begin(Selling);
    }
    // A new installation: only the host remembers.
    static void Forget() {
        Files::Flush();
        const auto& all = Application::Get().persistentData;
        std::vector<std::filesystem::path> files;
        for (auto& entry : std::filesystem::recursive_directory_iterator(all)) {
            if (entry.is_regular_file() && entry.path().parent_path() != all / "host") files.push_back(entry.path());
        }
        for (auto& file : files) std::filesystem::remove(file);
    }
    static void Buy(const char* product) { Get<IapModel>()->RequestBuyProduct(product, "", true, false); }
    static bool Has(int piece) { return UnlockManager::Instance().CheckItemUnlockState(piece); }
    int Thanks() const { return CountLogged("ReceiveProduct  ProductID"); }
    int Ordered() const { return CountLogged("调用安卓newOrderInfoByGameStatic"); }
    int Confirmed() const { return CountLogged("调用安卓buySuccessCallBackFormUserStatic"); }

    // The host sells without a question when it is told what to say of an order.
    static inline const nlohmann::json Selling = {{"startNewOrderCallback", nlohmann::json::object()}};
    static inline const nlohmann::json LostSuccess = {{"platSucceedCallback", nullptr}};
    static inline const nlohmann::json NoWord = {{"startNewOrderCallback", nullptr}, {"platSucceedCallback", nullptr}};
    static inline const nlohmann::json KnowsNoOrders = {{"hasUnFinishOrderStatic", false}};
    static void Tell(const char* message, const std::string& text) {
        Host::Post(message, text);
        RunFrame(0.1);
    }
    // Takes the overlay away, as the player's "No" does.
    static void GiveUp() { Tell("startRestoreStaticCallback", "[]"); }
    static void TellOfPaid(const std::string& order, const std::string& product) {
        const nlohmann::json paid{{"orderNo", order}, {"prodId", product}, {"platStatus", "1"}, {"clientStatus", "0"}};
        Tell("getFailedOrdersByPlatCallback", "[" + paid.dump() + "]");
    }

private:
    std::filesystem::path content;
};

TEST_F(Purchases, WhatWasPaidBeforeAKillIsDeliveredAndConfirmedOnce) {
    Begin(LostSuccess);
    Buy(Unicorn);
    RunFrame(0.1);
    EXPECT_FALSE(Has(UnicornDress));

    Begin(LostSuccess);
    Play(30);
    for (int piece : ShopConfigManager::Instance().GetShopConfigByProductID(Unicorn)->Gift) EXPECT_TRUE(Has(piece));
    EXPECT_TRUE(Get<IapModel>()->HasBuyProduct(Unicorn));
    EXPECT_TRUE(Get<IapModel>()->HasBuyNoAdsProduct());
    EXPECT_FALSE(Has(PeacockDress));

    Begin(LostSuccess);
    Play(30);
    EXPECT_TRUE(Has(UnicornDress));
    EXPECT_EQ(Thanks(), 1);
    EXPECT_EQ(Confirmed(), 1);
}

TEST_F(Purchases, WhatIsPaidForAndOnItsWayIsNotPaidForAgain) {
    Begin(LostSuccess);
    Buy(Unicorn);
    RunFrame(0.1);
    Begin(LostSuccess);
    Buy(Unicorn);
    Play(28); // nobody is asked whether to go on waiting
    EXPECT_TRUE(Has(UnicornDress));
    EXPECT_EQ(Ordered(), 1);

    const auto press = [this] {
        Buy(Peacock);
        GiveUp();
        return Ordered();
    };
    nlohmann::json withoutList = NoWord;
    withoutList["getFailedOrdersByPlatCallback"] = nullptr;
    Begin(withoutList, {{"hasUnFinishOrderStatic", true}});
    EXPECT_EQ(press(), 1);
    Play(40);
    EXPECT_EQ(press(), 1);

    Begin(NoWord, {{"hasUnFinishOrderStatic", true}}); // and the list never has it
    EXPECT_EQ(press(), 1);
    EXPECT_EQ(press(), 1);
    Play(30);
    EXPECT_EQ(press(), 2);
    EXPECT_EQ(press(), 2);
}

TEST_F(Purchases, WhoWasKilledWhilePayingPaysOnce) {
    Begin(NoWord, KnowsNoOrders);
    Buy(Unicorn);
    Begin(NoWord, KnowsNoOrders);
    Buy(Unicorn);
    Play(28);
    EXPECT_TRUE(Has(UnicornDress));
    EXPECT_EQ(Ordered(), 1);

    nlohmann::json unpaid = NoWord;
    unpaid["getFailedOrdersByPlatCallback"] = nlohmann::json::array();
    Begin(unpaid, KnowsNoOrders);
    Buy(Peacock);
    Begin(unpaid, KnowsNoOrders);
    Play(15);
    Buy(Peacock);
    GiveUp();
    EXPECT_EQ(Ordered(), 2);
    Play(10);
    Buy(Peacock);
    EXPECT_EQ(Ordered(), 3);
}

// The player left at the question. The press that waits for that order brings the next question by itself.
TEST_F(Purchases, WhoPressesAgainWaitsForNoOrderThatNeverWas) {
    nlohmann::json unpaid = NoWord;
    unpaid["getFailedOrdersByPlatCallback"] = nlohmann::json::array();
    Begin(unpaid, KnowsNoOrders);
    Buy(Peacock);
    Begin(unpaid, KnowsNoOrders);
    Buy(Peacock);
    Tell("payFailedCallback", R"({"orderId":"zero"})"); // the platform may clear up meanwhile
    Play(28);                                           // nobody is asked whether to go on waiting
    EXPECT_EQ(Ordered(), 2);

    Tell("startNewOrderCallback", R"({"orderId":"second"})");
    GiveUp();
    Buy(Peacock);
    TellOfPaid("first", "velmira2.peacock");
    Play(28);
    EXPECT_EQ(Ordered(), 2);
}

// A parent may agree hours later. Whoever says nothing more of it for a day locks nobody out.
TEST_F(Purchases, WhatThePlatformStillCountsAsOpenIsNotOrderedAgainForADay) {
    nlohmann::json undecided = NoWord;
    const auto none = nlohmann::json::array();
    const nlohmann::json stateless{{{"orderNo", "A"}, {"prodId", "velmira2.unicorn"}}};
    for (const auto& list : {none, nlohmann::json(), nlohmann::json("<html>busy</html>"), stateless}) {
        undecided["getFailedOrdersByPlatCallback"] = list;
        Forget();
        Begin(undecided, KnowsNoOrders);
        const int before = Ordered();
        Buy(Unicorn);
        Begin(undecided, {{"hasUnFinishOrderStatic", list == none}});
        for (const auto& [hours, orders] : {std::pair(0, 1), {23, 1}, {1, 2}}) {
            RunFrame(hours * 3600);
            Buy(Unicorn);
            Play(28);
            GiveUp();
            EXPECT_EQ(Ordered() - before, orders) << hours << list;
        }
    }
}

// The platform may deny for a moment what was paid days ago, or before an update.
TEST_F(Purchases, WhoComesBackLaterAndPressesAtOncePaysOnce) {
    const std::string file = GamePath::Instance().UserDataPath + "Velmira2CashData.txt";
    for (const char* record : {"", R"({"OpenProducts":["velmira2.unicorn"]})"}) { // its own, and an older program's
        Forget();
        Begin(NoWord, KnowsNoOrders);
        const int before = Ordered();
        Buy(Unicorn);
        EXPECT_THAT(*Files::Read(file), testing::HasSubstr(R"("OpenProducts":["velmira2.unicorn"])"))
            << "it reads ours";
        if (*record) Files::Write(file, record);
        Time::Simulate(std::chrono::sys_days(std::chrono::year(2024) / 2 / (*record ? 9 : 6)));
        Begin(NoWord, KnowsNoOrders);
        Buy(Unicorn);
        Play(28);
        EXPECT_TRUE(Has(UnicornDress)) << record;
        EXPECT_EQ(Ordered() - before, 1) << record;
    }
}

TEST_F(Purchases, NothingIsOrderedThatWouldBeForgotten) {
    const FullDisk full;
    Buy(Unicorn);
    EXPECT_EQ(Ordered(), 0);
}

// The platform knows nothing of its order yet, and takes the overlay away by a word about something else.
TEST_F(Purchases, APackageThatWasJustOrderedIsNotOrderedAgain) {
    const std::pair<const char*, const char*> words[] = {
        {"platSucceedCallback", R"({"orderId":"older"})"},
        {"payFailedCallback", R"({"orderId":"older"})"},
        {"startNewOrderCallback", R"({"orderId":""})"},
        {"startRestoreStaticCallback", "[]"},
    };
    for (auto& [message, text] : words) {
        Forget();
        Begin(NoWord, KnowsNoOrders);
        const int before = Ordered();
        Buy(Peacock);
        GiveUp();
        Buy(Unicorn);
        Tell(message, text);
        Buy(Unicorn);
        EXPECT_EQ(Ordered() - before, 2) << message;
    }
}

// It may have been refused hours after it was asked for, in an earlier run.
TEST_F(Purchases, AnUnknownOrdersFailureFreesNothingThatIsUnderWay) {
    Begin(NoWord, KnowsNoOrders);
    Buy(Unicorn);
    Tell("startNewOrderCallback", R"({"orderId":"A"})");
    Tell("payFailedCallback", R"({"orderId":"of the last run"})");
    Buy(Unicorn);
    EXPECT_EQ(Ordered(), 1);
}

TEST_F(Purchases, WhatIsListedAfterItsDeliveryIsOnlyConfirmedAgain) {
    TellOfPaid("A", "velmira2.unicorn");
    TellOfPaid("A", "velmira2.unicorn");
    EXPECT_EQ(Thanks(), 1);
    EXPECT_EQ(Confirmed(), 2);

    Begin(NoWord);
    Buy(Peacock);
    Tell("startNewOrderCallback", R"({"orderId":"B"})");
    Tell("platSucceedCallback", R"({"orderId":"B"})");
    TellOfPaid("B", "velmira2.peacock");
    EXPECT_EQ(Thanks(), 2);
    EXPECT_EQ(Confirmed(), 4);
}

TEST_F(Purchases, AWordAboutAnotherOrderDoesNotKeepWhatIsOnItsWayWaiting) {
    Begin(LostSuccess);
    Buy(Unicorn);
    Begin(NoWord);
    Buy(Peacock);
    GiveUp();
    Buy(Unicorn);
    Tell("startNewOrderCallback", R"({"orderId":"the peacock's"})");
    Play(28);
    EXPECT_TRUE(Has(UnicornDress));
    Buy("Velmira2.product.prop.2004"); // which nothing covers
    EXPECT_EQ(Ordered(), 3);
}

TEST_F(Purchases, AClockThatWasPutBackDelaysNoDelivery) {
    Begin(LostSuccess);
    Buy(Unicorn);
    const auto file = Application::Get().persistentData / "host/store.json";
    auto book = nlohmann::json::parse(*Files::Read(file));
    auto& time = book["orders"][0]["time"];
    time = time.get<int64_t>() + 3600'000;
    Files::Write(file, book.dump());
    Begin(LostSuccess);
    Play(10);
    EXPECT_TRUE(Has(UnicornDress));
}

TEST_F(Purchases, AnOrderThatCannotBeSavedStaysOpen) {
    Begin(LostSuccess);
    const std::filesystem::path file = LocalDataCipher::LocalDataPath("UnlockModel", true);
    Files::Flush();
    std::filesystem::remove(file);
    std::filesystem::create_directories(file / "in the way");
    Buy(Unicorn);
    Play(30);
    EXPECT_GT(Thanks(), 1); // it was tried
    EXPECT_EQ(Confirmed(), 0);
    EXPECT_FALSE(Get<IapModel>()->HasBuyNoAdsProduct()); // nobody was told

    std::filesystem::remove_all(file);
    Play(10);
    EXPECT_EQ(Confirmed(), 1);
    EXPECT_TRUE(Get<IapModel>()->HasBuyNoAdsProduct());
}

// A host's book may outlive a power cut that takes what the game wrote last.
TEST_F(Purchases, WhatIsOrderedOrConfirmedLiesOnTheDisk) {
    struct Cashier : VexSDK::RecordingHost {
        explicit Cashier(std::vector<std::string>& onTheWay) : onTheWay(onTheWay) {}
        Host::Value Call(const std::string& method, const Host::Values& arguments) override {
            if (method == "newOrderInfoByGameStatic" || method == "buySuccessCallBackFormUserStatic") {
                for (auto& entry : std::filesystem::directory_iterator(Application::Get().persistentData / "unflushed"))
                    onTheWay.push_back(entry.path().filename());
            }
            return RecordingHost::Call(method, arguments);
        }
        std::vector<std::string>& onTheWay;
    };
    std::vector<std::string> onTheWay;
    Host::Install(std::make_unique<Cashier>(onTheWay));
    TellOfPaid("A", "velmira2.unicorn");
    Buy(Peacock);
    EXPECT_EQ(Confirmed(), 1);
    EXPECT_EQ(Ordered(), 1);
    EXPECT_THAT(onTheWay, IsEmpty());
}

TEST_F(Purchases, WhatNobodyKnowsIsNeitherConfirmedNorToldAgainAndAgain) {
    for (int i = 0; i < 3; ++i) {
        Tell("getFailedOrdersByPlatCallback",
             R"([{"orderNo":"X1","prodId":"other.thing","platStatus":"1","clientStatus":"0"},)"
             R"({"orderNo":"X2","prodId":"velmira2.unicorn","platStatus":"1","clientStatus":"1"},)"
             R"({"orderNo":"X3","prodId":"velmira2.unicorn","platStatus":"0","clientStatus":"0"},)"
             R"({"orderNo":"X4","prodId":"sold.no.more","platStatus":"1","clientStatus":"1"}])");
    }
    EXPECT_EQ(CountLogged("productID=[other.thing]"), 1);
    EXPECT_EQ(CountLogged("调用安卓buySuccessCallBackFormUserStatic: orderId[X2]"), 3);
    EXPECT_EQ(CountLogged("调用安卓buySuccessCallBackFormUserStatic: orderId[X4]"), 3);
    EXPECT_EQ(Confirmed(), 6);
    EXPECT_FALSE(Has(UnicornDress));

    Tell("getFixOrdersByPlatCallback",
         R"([{"orderNo":"F1","prodId":"other.thing"},{"orderNo":"F2","prodId":"velmira2.unicorn"}])");
    EXPECT_TRUE(Has(UnicornDress));
    EXPECT_EQ(CountLogged("调用安卓fixOrderResultByPlatStatic"), 1);
}

TEST_F(Purchases, OneTouchBuysOneThingAndALostAnswerFreesTheNext) {
    Begin(LostSuccess);
    Buy(Unicorn);
    Buy(Peacock);
    EXPECT_EQ(Ordered(), 1);
    Play(28); // the order comes back, before anybody is asked about it
    EXPECT_TRUE(Has(UnicornDress));
    Buy(Peacock);
    EXPECT_EQ(Ordered(), 2);
    Host::Post("platSucceedCallback", R"({"orderId":"T1","json":""})"); // a late word about another order
    RunFrame(0.1);
    EXPECT_FALSE(Has(PeacockDress));
    Buy("Velmira2.product.prop.2004");
    EXPECT_EQ(Ordered(), 2); // the overlay is still up
    Play(30);
    EXPECT_TRUE(Has(PeacockDress));
}

TEST_F(Purchases, AnOrderWithoutAnyWordEndsItsPurchase) {
    Begin(NoWord);
    Buy(Unicorn);
    Play(28);
    EXPECT_TRUE(Has(UnicornDress));
    Buy(Peacock);
    EXPECT_EQ(Ordered(), 2);
}

// The platform says nothing until the player has given up and buys something else.
TEST_F(Purchases, AWordThatMayBeAboutAnOlderOrderBringsNothing) {
    const std::pair<std::string, std::string> announced[] = {{"A", "B"}, {"B", "A"}, {"", "B"}};
    for (auto& [first, second] : announced) {
        Forget();
        Begin(NoWord, KnowsNoOrders);
        const int before = Confirmed();
        Buy(Unicorn);
        GiveUp();
        Buy(Peacock);
        for (auto& order : {first, second}) {
            Tell("startNewOrderCallback", R"({"orderId":")" + order + R"("})");
            Tell("platSucceedCallback", R"({"orderId":")" + order + R"("})");
        }
        EXPECT_EQ(Confirmed(), before) << first;
        TellOfPaid("B", "velmira2.peacock");
        EXPECT_TRUE(Has(PeacockDress)) << first;
        EXPECT_FALSE(Has(UnicornDress)) << first;
    }
}

// What was paid for one thing must never bring another: it would be confirmed, and lost.
TEST_F(Purchases, AWordSaidTwiceOrAFailureOfAnOlderOrderBringsNothingWrong) {
    Begin(NoWord, KnowsNoOrders);
    Buy(Unicorn);
    Tell("startNewOrderCallback", R"({"orderId":"A"})");
    GiveUp();
    Buy(Peacock);
    Tell("startNewOrderCallback", R"({"orderId":"A"})");
    Tell("platSucceedCallback", R"({"orderId":"A"})");
    EXPECT_FALSE(Has(PeacockDress));
    EXPECT_EQ(Confirmed(), 0);

    Tell("payFailedCallback", R"({"orderId":"A"})");
    Buy(Unicorn);
    Tell("startNewOrderCallback", R"({"orderId":"B"})"); // the peacock's
    Tell("platSucceedCallback", R"({"orderId":"B"})");
    EXPECT_FALSE(Has(UnicornDress));
    EXPECT_EQ(Confirmed(), 0);
}

TEST_F(Purchases, AfterAPaymentThatFailedUnannouncedTheNextOneIsItsOwn) {
    Begin(NoWord);
    Buy(Unicorn);
    Tell("payFailedCallback", R"({"orderId":""})");
    Buy(Peacock);
    Tell("startNewOrderCallback", R"({"orderId":"B"})");
    Tell("platSucceedCallback", R"({"orderId":"B"})");
    EXPECT_TRUE(Has(PeacockDress));
}

TEST_F(Purchases, ASubscriptionIsConfirmedOnceItsStateHasBroughtIt) {
    SellOnlyAMonth();
    const auto poll = [this] {
        TellOfPaid("S1", "a.month");
        return Confirmed();
    };
    EXPECT_EQ(poll(), 0);
    EXPECT_EQ(poll(), 0);
    Tell("getSubscriptionResultCallBack", R"({"pProductID":"a.month","iStatue":"1","expiresDate":"soon"})");
    EXPECT_EQ(poll(), 1);
    EXPECT_EQ(Thanks(), 1);
}

TEST_F(Purchases, WhatIsListedAndCannotBeDeliveredYetIsNotOrderedAgain) {
    SellOnlyAMonth();
    for (int i = 0; i < 3; ++i) {
        Buy("month");
        Play(25);
        GiveUp();
    }
    EXPECT_EQ(Ordered(), 1);
}

TEST_F(Purchases, RestoringBringsBackWhatWasBoughtAndClaimsNothingElse) {
    const auto restore = [this] {
        Get<IapModel>()->RequestRestore();
        Play(1);
        return CountLogged("恢复成功");
    };
    EXPECT_EQ(restore(), 0);
    Buy(Peacock);
    Play(1);
    EXPECT_TRUE(Has(PeacockDress));

    Forget();
    Begin(Selling);
    EXPECT_FALSE(Has(PeacockDress));
    EXPECT_GT(restore(), 0);
    EXPECT_TRUE(Has(PeacockDress));
    EXPECT_FALSE(Has(UnicornDress));
}

TEST_F(Purchases, AButtonShowsTheStoresPriceAndBuysWhatItNames) {
    Begin(Selling,
          {{"getProductInfoStatic", {{"velmira2.unicorn", R"({"price":"2.99","priceCountryApiCode":"EUR"})"}}}});
    const auto place = SceneObject::Create("place");
    place->SetActive(false);
    const auto click = place->AddComponent<Button>();
    const auto button = place->AddComponent<IAPButton>();
    const auto price = SceneObject::Create("price", place)->AddComponent<Engine::Text>();
    button->m_GameKey = Unicorn;
    button->m_PriceText = price;
    button->m_DefaultPrice = "?";
    place->SetActive(true);
    RunFrame(0.1);
    EXPECT_EQ(price->text, "EUR2.99");
    click->Press();
    Play(1);
    EXPECT_TRUE(Has(UnicornDress));

    button->ResetIapBtnData(Peacock, nullptr, 0);
    EXPECT_EQ(price->text, "?");
    click->Press();
    Play(1);
    EXPECT_TRUE(Has(PeacockDress));
}

using WithoutPurchases = GameTest;

TEST_F(WithoutPurchases, TheirButtonsAreGone) {
    host->answers["getOnlineConfigParams(iOSpay)"] = std::string("1");
    RunFrame(0.1);
    const auto place = SceneObject::Create("place");
    place->AddComponent<Button>();
    place->AddComponent<IAPButton>();
    RunFrame(0.1);
    EXPECT_FALSE(place->IsActive());
}

// What the code takes for granted of the shop's rows, and no other test would see.
TEST_F(Purchases, TheShopSellsWhatItSays) {
    const auto products = VexSDK::Iap::ReadProductTable(*Files::Read("content/plain/ProductConfigs.xml"));
    ASSERT_TRUE(products);
    std::set<std::string> keys, ids;
    for (auto& [key, product] : products->products) {
        keys.insert(key);
        ids.insert(product.productID);
    }
    EXPECT_EQ(ids.size(), products->products.size());

    std::set<std::string> sold;
    std::multiset<int> packaged;
    double parts = 0;
    for (auto& [id, row] : Tables().dicShop) {
        sold.insert(row.ProductID);
        const auto& how = row.UnlockCondition.at(0).datas;
        const bool isForVideos = ProductUnlockType(how.at(0)) == ProductUnlockType::Video;
        EXPECT_EQ(isForVideos, row.VideoNums > 0) << id;
        if (row.ProductID == Product::Everything || row.ProductID == Product::NoAds) continue;
        packaged.insert(row.Gift.begin(), row.Gift.end());
        if (!isForVideos) parts += std::stod(row.money);
    }
    EXPECT_EQ(keys, sold);

    std::multiset<int> locked;
    for (auto& [id, item] : Tables().dicMakeupItem) {
        if (!item.UnlockCondition.empty() &&
            MakeupUnlockType(item.UnlockCondition[0].datas.at(0)) == MakeupUnlockType::Purchase)
            locked.insert(item.MakeupMaterialID);
    }
    EXPECT_EQ(packaged, locked); // each in one package

    const auto& all = *ShopConfigManager::Instance().GetShopConfigByProductID(Product::Everything);
    EXPECT_EQ(std::multiset<int>(all.Gift.begin(), all.Gift.end()), locked);
    EXPECT_EQ(all.VideoNums, 0); // it marks "no ads" as bought, and videos leave them on
    EXPECT_EQ(all.Price, fmt::format("{:.2f}", parts));
    EXPECT_EQ(all.Discount, std::lround(100 * (1 - std::stod(all.money) / parts)));
}

} // namespace
} // namespace Velmira2
