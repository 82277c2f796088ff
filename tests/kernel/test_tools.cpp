#include "kernel/modules/debugger_manager.h"
#include "kernel/tools/big_num_extension.h"
#include "kernel/tools/linked_list.h"
#include "kernel/tools/random_helper.h"
#include "kernel/tools/reference_pool.h"
#include "kernel/tools/utils.h"
#include "kernel_test.h"

namespace GameFrame {
namespace {

TEST(BigNumbers, ReadShortWithASuffix) {
    BigNumExtension::SetBigNumSymbol({{3, "K"}, {6, "M"}});
    const std::pair<const char*, const char*> cases[] = {
        {"0", "0"},          {"5", "0.05"},        {"50", "0.50"},         {"100", "1"},        {"123", "1.23"},
        {"1234", "12.3"},    {"12345", "123"},     {"99999", "999"},       {"100000", "1.00K"}, {"123456", "1.23K"},
        {"120000", "1.20K"}, {"12345678", "123K"}, {"123456789", "1.23M"},
    };
    for (auto& [amount, text] : cases) EXPECT_EQ(BigNumExtension::BigToString(mpz_class(amount)), text) << amount;
}

TEST(BigNumbers, KeepTheirDigits) {
    using B = BigNumExtension;
    const std::pair<mpz_class, const char*> amounts[] = {
        {B::GetPowByString("12.5", true, true), "1200"},
        {B::GetPowByString("12.5", false), "0"},
        {B::GetPowByString("1 2", false), "0"},
        {B::MulityWithFloat(100, 0.5f), "50"},
        {B::MulityWithFloat(1, 0.5f), "0"},
        {B::MulityWithTest(1, 0.1f), "1"},
        {B::Division(mpz_class(300), 1.5f), "200"},
        {B::Pow(1000, 2), "10000"},
        {B::OfflineGain(0, 100, 10, {{50, 200, 10000}, {300, 400, 10000}}), "1500"},
    };
    for (auto& [amount, text] : amounts) EXPECT_EQ(amount.get_str(), text);
    EXPECT_EQ(B::Division(mpz_class(300), mpz_class(200)), 100 / 66.0f); // to two digits
    EXPECT_EQ(B::Division(mpz_class(100000), mpz_class(200)), 500);      // more than a hundredfold
    EXPECT_EQ(B::MultiplyFloat(0.1, 3), 0.3);
    EXPECT_EQ(B::ReductDouble(0.3, 0.1), 0.2);
}

TEST(Chance, KeepsItsBounds) {
    Random::Seed(7);
    for (int i = 0; i < 100; ++i) {
        EXPECT_EQ(RandomHelper::Random(3, 3), 3);
        EXPECT_FALSE(RandomHelper::RandomPercent(0));
        EXPECT_TRUE(RandomHelper::RandomPercent(100));
        EXPECT_THAT(*RandomHelper::Randoms(3, 0, 3), testing::UnorderedElementsAre(0, 1, 2));
        EXPECT_EQ(RandomHelper::GetRandomWeight(std::vector<AdvertEntity>{{{0}, 1}, {{0}, 2}, {{5}, 3}}).index, 3);
        EXPECT_EQ(Utils::RandomId(1, 3, {1}), 2);
        std::vector<int> list{1, 2, 3};
        RandomHelper::Shuffle(list);
        EXPECT_NE(list[2], 3);
    }
    EXPECT_EQ(RandomHelper::Randoms(4, 0, 3), std::nullopt);
}

struct Note : IReference {
    std::string text;
    void Clear() override { text.clear(); }
};

struct Slip : IReference {
    void Clear() override {}
};

TEST(Recycling, GivesBackWhatWasReleased) {
    auto note = ReferencePool::Acquire<Note>();
    note->text = "old";
    const Note* address = note.get();
    ReferencePool::Release(std::move(note));
    EXPECT_THROW(ReferencePool::Release(std::move(note)), GameFrameException);
    note = ReferencePool::Acquire<Note>();
    EXPECT_EQ(note.get(), address);
    EXPECT_EQ(note->text, "");
    ReferencePool::Add<Note>(2);
    ReferencePool::Remove<Note>(5);
    const auto info = ReferencePool::GetAllReferencePoolInfos().at(0);
    EXPECT_EQ(info.UsingReferenceCount, 1);
    EXPECT_EQ(info.AddReferenceCount, 3);
    EXPECT_EQ(info.RemoveReferenceCount, 2);

    const std::string type = info.Type; // for who knows only its name
    ReferencePool::Add(type, 1);
    std::unique_ptr<IReference> other = ReferencePool::Acquire(type);
    EXPECT_TRUE(dynamic_cast<Note*>(other.get()));
    ReferencePool::Release(std::move(other));
    EXPECT_EQ(ReferencePool::GetAllReferencePoolInfos().at(0).UnusedReferenceCount, 1);
    ReferencePool::RemoveAll(type);
    EXPECT_EQ(ReferencePool::GetAllReferencePoolInfos().at(0).UnusedReferenceCount, 0);
    EXPECT_THROW(ReferencePool::Acquire("GameFrame.Nobody"), GameFrameException);
    ReferencePool::Release(std::make_unique<Slip>()); // made by others, and never asked for
    EXPECT_EQ(ReferencePool::Count(), 2);

    GameFrameLinkedList<std::string> list;
    list.AddLast("b");
    list.AddFirst("a");
    list.RemoveFirst();
    EXPECT_EQ(list.CachedNodeCount(), 1);
    list.AddAfter(list.Last(), "c");
    EXPECT_EQ(list.CachedNodeCount(), 0);
    EXPECT_EQ(Texts(list.begin(), list.end()), (Texts{"b", "c"}));
    list.AddFirst(list.Last());
    list.AddAfter(list.First(), list.AddFirst("a"));
    EXPECT_EQ(Texts(list.begin(), list.end()), (Texts{"c", "a", "b"}));
}

class Window : public IDebuggerWindow {
public:
    TYPE(Window, IDebuggerWindow)
    int steps = 0;
    void OnUpdate(float, float) override { ++steps; }
};

TEST(DebuggerWindows, StandInGroupsByPath) {
    DebuggerManager manager;
    auto system = New<Window>(), screen = New<Window>();
    manager.RegisterDebuggerWindow("Information/System", system);
    manager.RegisterDebuggerWindow("Information/Screen", screen);
    EXPECT_EQ(manager.DebuggerWindowRoot()->GetDebuggerWindowNames(), (Texts{"Information"}));
    for (auto* path : {"Information/System", "Information/System/Extra", ""}) {
        EXPECT_THROW(manager.RegisterDebuggerWindow(path, New<Window>()), GameFrameException) << path;
    }
    EXPECT_FALSE(manager.GetDebuggerWindow("Information/"));
    EXPECT_TRUE(manager.SelectDebuggerWindow("Information/Screen"));
    manager.Update(0, 0);
    manager.ActiveWindow = true;
    manager.Update(0, 0);
    EXPECT_EQ(screen->steps, 1);
    EXPECT_TRUE(manager.UnregisterDebuggerWindow("Information/Screen"));
    manager.Update(0, 0); // the selected one is gone
    EXPECT_EQ(screen->steps + system->steps, 1);
}

} // namespace
} // namespace GameFrame
