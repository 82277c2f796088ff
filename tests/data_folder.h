#pragma once
// A test with an empty folder for the program's data.

#include "engine/system/application.h"
#include "engine/system/files.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <unistd.h>

namespace Engine {

class DataFolderTest : public testing::Test {
protected:
    void SetUp() override {
        Application::Get().persistentData = folder;
        Files::BeginRun(folder);
    }
    void TearDown() override {
        Files::Flush();
        std::filesystem::remove_all(folder);
        Application::Get() = {};
    }
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("data_{}", getpid());
};

} // namespace Engine
