#include "data_folder.h"
#include "failing_open.h"
#include "full_disk.h"
#include "host/store.h"

namespace Host {
namespace {

using namespace Engine;
using StoreTest = DataFolderTest;

TEST_F(StoreTest, NobodyPaysForWhatCantBeKept) {
    ASSERT_TRUE(Store("1").NewOrder("dress"));
    {
        const FailingOpen always("store.json", 1000);
        Store store("1");
        EXPECT_TRUE(store.data.orders.empty());
        EXPECT_FALSE(store.NewOrder("shoes"));
    }
    Files::BeginRun(folder);
    Store store("1");
    ASSERT_EQ(store.data.orders.size(), 1u);
    EXPECT_EQ(store.data.orders[0].product, "dress");
    {
        const FullDisk full;
        EXPECT_FALSE(store.NewOrder("shoes"));
    }
    EXPECT_EQ(store.data.orders.size(), 1u);
    {
        const FailingOpen onFlush("store.json", 1000);
        EXPECT_FALSE(store.NewOrder("shoes"));
    }
    EXPECT_EQ(Store("1").data.orders.size(), 1u);
}

} // namespace
} // namespace Host
