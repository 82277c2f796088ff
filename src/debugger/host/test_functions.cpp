#include "debugger/host/test_functions.h"

#include "debugger/windows/widgets.h"
#include "engine/system/log.h"

namespace CommonGameModule::Debugger {

TestFunctions::Function* TestFunctions::Find(const Callback& callback) {
    const auto found = std::ranges::find(all, callback, &Function::functionCallBack);
    return found == all.end() ? nullptr : &*found;
}

void TestFunctions::Rename(const Callback& callback, const std::string& name) {
    if (auto* function = Find(callback)) function->functionName = name;
}

void TestFunctions::Draw() {
    Gui::Label("输入对应的数值 多数据用空格分开");
    ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, {10, 12});
    ImGui::SetNextItemWidth(-1);
    Gui::TextField("##input", inputText);
    ImGui::PopStyleVar();
    Gui::Label("选择测试功能");
    const Scroll list(this, std::max(150.0f, ImGui::GetContentRegionAvail().y));
    const auto now = all; // one may add others
    for (auto& [name, callback] : now) {
        if (Button(name, {0, 50}) && callback) Guard("GM, " + name, [&] { callback(inputText); });
    }
}

} // namespace CommonGameModule::Debugger
