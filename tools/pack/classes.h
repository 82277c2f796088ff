#pragma once
// What layouts may say, read from the declarations in src/: TYPE(Class, Base, fields…) and RECORD(Class, fields…).

#include "files.h"

#include <map>
#include <set>
#include <vector>

namespace Pack {

class Classes {
public:
    explicit Classes(const fs::path& source);

    bool Knows(const std::string& name) const { return classes.contains(name); }
    // Whether the field refers to a scene object or a component. Of a record, whose class a layout does not say, this
    // answers whether any class has such a field.
    bool IsReference(const std::string& name, const std::string& field) const;

private:
    struct Class {
        std::string base;
        std::set<std::string> references;
    };
    void Read(const std::string& text);

    std::map<std::string, Class> classes;
};

} // namespace Pack
