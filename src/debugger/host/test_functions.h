#pragma once
// Functions for testers: each behind a button, called with the text that stands in the field above them.

#include "engine/base/delegate.h"

namespace CommonGameModule::Debugger {

class TestFunctions {
public:
    using Callback = Delegate<const std::string&>; // several values have spaces between them
    struct Function {
        std::string functionName;
        Callback functionCallBack;
    };
    std::vector<Function> all; // in the order of their buttons
    std::string inputText = "1";

    Function* Find(const Callback& callback);
    void Rename(const Callback& callback, const std::string& name); // nothing for one that isn't there
    void Draw();
};

} // namespace CommonGameModule::Debugger
