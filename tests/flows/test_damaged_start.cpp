// The game with one of its files damaged.

#include "flow.h"

namespace {

class Damaged : public Flow {
protected:
    void SetUp() override {
        Flow::SetUp();
        fs::create_directories(folder / "bin");
        fs::create_directories(content);
        fs::copy_file(program, folder / "bin/velmira2");
        for (auto* part : {"Android", "builtin.zip", "ProductConfigs.xml"})
            fs::copy(packed / part, content / part, fs::copy_options::recursive);
        program = folder / "bin/velmira2";
    }
    void Damage(const std::string& file) { fs::resize_file(content / file, fs::file_size(packed / file) / 2); }

    const fs::path packed = program.parent_path().parent_path() / "content", content = folder / "content";
};

TEST_F(Damaged, StartWithoutItsFilesSaysWhatToDo) {
    const struct {
        const char *file, *notice;
    } cases[] = {{"builtin.zip", "PlainToast"},
                 {"Android/Velmira2/ABFiles.txt", "HostToast"},
                 {"Android/Velmira2/Velmira2", "HostToast"},
                 {"Android/Velmira2/ui/uiroot.prefab.bundle", "HostToast"},
                 {"Android/Velmira2/data/config.bundle", "HostToast"},
                 {"Android/Velmira2/ui/mainmenu/loadingui.prefab.bundle", "HostToast"}};
    for (auto& [file, notice] : cases) {
        Damage(file);
        Play({std::string("wait ") + notice, "quit"});
        EXPECT_THAT(Read("log"), testing::HasSubstr("Please install it again.")) << file;
        fs::copy_file(packed / file, content / file, fs::copy_options::overwrite_existing);
    }
}

TEST_F(Damaged, WhereTheNextScreenCantComeTheOneBeforeGoesOn) {
    for (auto* screen : {"familychoiceui", "mainui"})
        Damage(std::string("Android/Velmira2/ui/mainmenu/") + screen + ".prefab.bundle");
    Play({"wait BtnStart", "step 30", "tap BtnChildren", "step 30", "tap BtnShop", "wait BtnPurpleBuy", "step 60",
          "tap BtnClose", "step 60", "tap BtnStart", "wait BtnMakeup", "step 60", "tap BtnMakeup", "wait OK_Btn",
          "step 30", "tap OK_Btn", "step 30", "tap OK_Btn", "quit"});
}

} // namespace
