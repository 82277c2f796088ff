#pragma once
// Who called whom. To take it costs little; only who reads it pays for the names.

#include <string>
#include <vector>

namespace Engine {

class CallStack {
public:
    static CallStack Here();
    // Functions of the program, the innermost first, without their arguments. "?" where the program's own table of
    // symbols was stripped.
    std::vector<std::string> Names() const;

private:
    std::vector<void*> calls;
};

} // namespace Engine
