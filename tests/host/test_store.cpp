#include "engine/base/application.h"
#include "engine/base/files.h"
#include "failing_open.h"
#include "full_disk.h"
#include "host/store.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace Host {
namespace {

namespace fs = std::filesystem;
using namespace Engine;

class StoreTest : public testing::Test {
protected:
    void SetUp() override {
        Application::Get().persistentData = folder;
        Files::BeginRun(folder);
    }
    void TearDown() override {
        Files::Flush();
        fs::remove_all(folder);
        Application::Get() = {};
    }
    const fs::path folder = fs::temp_directory_path() / fmt::format("store_{}", getpid());
};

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
}

} // namespace
} // namespace Host
