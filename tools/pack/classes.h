#pragma once
// What layouts may say, read from the declarations in src/: TYPE(Class, Base, fields…) and RECORD(Class, fields…).

#include "files.h"

#include <map>

namespace Pack {

class Classes {
public:
    explicit Classes(const fs::path& source);

    bool Knows(const std::string& name) const { return classes.contains(name); }
    // As it is declared, "Ref<Graphic>" or "float"; nothing when the class and its bases have no such field.
    std::string TypeOf(const std::string& name, const std::string& field) const;

private:
    struct Class {
        std::string base;
        std::map<std::string, std::string> fields; // name, type
    };
    void Read(const std::string& text);

    std::map<std::string, Class> classes;
};

} // namespace Pack
