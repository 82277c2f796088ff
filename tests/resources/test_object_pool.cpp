#include "kernel/kernel_test.h"
#include "kernel/tools/game_frame_exception.h"
#include "resources/pools/normal_pool.h"
#include "resources/pools/object_pool_manager.h"
#include "resources/pools/stack_pool.h"

namespace GameFrame {
namespace {

class ObjectPool : public KernelTest {
protected:
    Ptr<ObjectPoolBase> Make(ObjectPoolBase::Options options) {
        return GameFrameEntry::GetModule<ObjectPoolManager>()->CreateSingleSpawnObjectPool(UIFormObject::TypeInfo(),
                                                                                           options);
    }
    Ptr<ObjectBase> Piece(const std::string& name, int priority = 0) {
        auto piece = New<UIFormObject>(name, nullptr, SceneObject::Create(name), parking);
        piece->Priority = priority;
        return piece;
    }
    static Texts Names(const Ptr<ObjectPoolBase>& pool) {
        Texts names;
        for (auto& info : pool->GetAllObjectInfos()) names.push_back(info.Name);
        return names;
    }
    Ref<SceneObject> parking = SceneObject::Create("parking");
};

TEST_F(ObjectPool, DropsIdleObjectsBeyondItsCapacity) {
    auto pool = Make({.capacity = 2});
    pool->Register(Piece("important", 5), false);
    pool->Register(Piece("first", 1), false);
    pool->Register(Piece("second", 1), false);
    EXPECT_THAT(Names(pool), testing::ElementsAre("important", "second"));

    // None of these can go: the pool grows, and shrinks when one comes back.
    const auto inUse = pool->Spawn("second");
    pool->SetLocked(pool->Spawn("important"), true);
    pool->Register(Piece("third"), true);
    EXPECT_EQ(pool->Count(), 3);
    const int hash = inUse->HashCode();
    pool->Unspawn(inUse);
    EXPECT_THAT(Names(pool), testing::ElementsAre("important", "third"));
    EXPECT_FALSE(inUse->Target);
    EXPECT_EQ(inUse->HashCode(), hash);
    EXPECT_THROW(pool->Unspawn(parking), GameFrameException);
}

TEST_F(ObjectPool, DropsWhatNobodyUsedForLong) {
    auto pool = Make({.expireTime = 10});
    pool->Register(Piece("old"), false);
    auto step = [&](int seconds) {
        for (int i = 0; i < seconds; ++i) {
            RunFrame(1);
            GameFrameEntry::GetModule<ObjectPoolManager>()->OnModuleUpdate(1, 1);
        }
    };
    step(9);
    EXPECT_EQ(pool->Count(), 1);
    step(1);
    EXPECT_EQ(pool->Count(), 0);
}

TEST_F(ObjectPool, AReturnedPieceComesBackWhereItWas) {
    auto pool = Make({});
    auto list = SceneObject::Create("list");
    pool->Register(Piece("cell"), true);
    auto cell = SceneObject::Find("cell");
    cell->SetParent(list);
    pool->Unspawn(cell);
    EXPECT_EQ(cell->Parent(), parking);
    EXPECT_FALSE(cell->IsActive());
    EXPECT_FALSE(pool->CanSpawn("other"));
    const auto piece = pool->Spawn("cell");
    EXPECT_EQ(piece->Target.As<SceneObject>(), cell);
    EXPECT_EQ(cell->Parent(), list);
    EXPECT_TRUE(cell->IsActive());
    EXPECT_FALSE(pool->CanSpawn("cell")); // one at a time

    SceneObject::Destroy(cell); // with its scene
    pool->Unspawn(piece);
    EXPECT_EQ(pool->CanReleaseCount(), 1);
    EXPECT_FALSE(pool->Spawn("cell"));
}

struct LastPiece : ObjectBase {
    TYPE(LastPiece, ObjectBase)
    using ObjectBase::ObjectBase;
    void OnUnspawn() override { GameFrameEntry::GetModule<ObjectPoolManager>()->DestroyObjectPool(TypeInfo()); }
    void Release() override {}
};

TEST_F(ObjectPool, MayEndWhileAPieceIsGivenBack) {
    auto pool = GameFrameEntry::GetModule<ObjectPoolManager>()->CreateSingleSpawnObjectPool(LastPiece::TypeInfo());
    pool->Register(New<LastPiece>(parking), true);
    pool->Unspawn(parking);
    EXPECT_EQ(pool->Count(), 0);
}

TEST(CollectionPool, HandsOutWhatCameBackEmpty) {
    auto* list = ListPool<int>::Get();
    list->push_back(1);
    EXPECT_NE(ListPool<int>::Get(), list);
    ListPool<int>::Release(list);
    ListPool<int>::Release(list); // once more does nothing
    EXPECT_EQ(ListPool<int>::Get(), list);
    EXPECT_TRUE(list->empty());
    EXPECT_NE(ListPool<int>::Get(), list);
}

} // namespace
} // namespace GameFrame
