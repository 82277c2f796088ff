#include "engine/system/call_stack.h"

#include <algorithm>
#include <cxxabi.h>
#include <elf.h>
#include <execinfo.h>
#include <fcntl.h>
#include <link.h>
#include <memory>
#include <string_view>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Engine {

namespace {

struct Function {
    uintptr_t begin, end;
    const char* name;
};

// The program's file; it stays mapped, because the names lie in it.
std::string_view ProgramFile() {
    const int file = open("/proc/self/exe", O_RDONLY | O_CLOEXEC);
    struct stat about {};
    if (file < 0 || fstat(file, &about) != 0) return {};
    void* bytes = mmap(nullptr, size_t(about.st_size), PROT_READ, MAP_PRIVATE, file, 0);
    close(file);
    return bytes == MAP_FAILED ? std::string_view()
                               : std::string_view(static_cast<char*>(bytes), size_t(about.st_size));
}

uintptr_t ProgramStart() {
    uintptr_t start = 0;
    dl_iterate_phdr(
        [](dl_phdr_info* program, size_t, void* to) {
            *static_cast<uintptr_t*>(to) = program->dlpi_addr;
            return 1; // the program itself comes first
        },
        &start);
    return start;
}

// All of them, also those that the dynamic linker never hears of: coroutines, lambdas, local functions.
std::vector<Function> ReadFunctions() {
    std::vector<Function> functions;
    const std::string_view file = ProgramFile();
    if (file.empty()) return functions;
    const uintptr_t start = ProgramStart();
    const auto& header = *reinterpret_cast<const Elf64_Ehdr*>(file.data());
    const auto* sections = reinterpret_cast<const Elf64_Shdr*>(file.data() + header.e_shoff);
    for (const auto* section = sections; section != sections + header.e_shnum; ++section) {
        if (section->sh_type != SHT_SYMTAB) continue;
        const char* names = file.data() + sections[section->sh_link].sh_offset;
        const auto* symbol = reinterpret_cast<const Elf64_Sym*>(file.data() + section->sh_offset);
        for (const auto* end = symbol + section->sh_size / sizeof(Elf64_Sym); symbol != end; ++symbol) {
            if (ELF64_ST_TYPE(symbol->st_info) != STT_FUNC || symbol->st_size == 0) continue;
            const uintptr_t begin = start + symbol->st_value;
            functions.push_back({begin, begin + symbol->st_size, names + symbol->st_name});
        }
    }
    std::ranges::sort(functions, {}, &Function::begin);
    return functions;
}

// Without what stands in brackets, which can be longer than all the rest, and without a result's type.
std::string Short(std::string_view name) {
    std::string text;
    int depth = 0;
    for (size_t i = 0; i < name.size(); ++i) {
        const char c = name[i];
        const bool isOperator = text.ends_with("operator");
        if (isOperator && name.substr(i).starts_with("()")) {
            text += "()";
            ++i;
        } else if (!isOperator && (c == '(' || c == '<' || c == '[' || c == '{')) {
            ++depth;
        } else if (!isOperator && (c == ')' || c == '>' || c == ']' || c == '}')) {
            --depth;
        } else if (depth == 0) {
            text += c;
        }
    }
    for (size_t at; (at = text.find("::::")) != text.npos;) text.erase(at, 2); // a namespace or lambda without a name
    for (std::string_view end : {" ", " const"}) {
        while (text.ends_with(end)) text.resize(text.size() - end.size());
    }
    const auto space = text.rfind(' ');
    return space == text.npos || text.substr(0, space).ends_with("operator") ? text : text.substr(space + 1);
}

std::string NameOf(const Function& function) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(function.name, nullptr, nullptr, &status), std::free);
    return name ? Short(name.get()) : function.name;
}

} // namespace

CallStack CallStack::Here() {
    constexpr int Most = 40;
    CallStack stack;
    stack.calls.resize(Most);
    stack.calls.resize(size_t(backtrace(stack.calls.data(), Most)));
    return stack;
}

std::vector<std::string> CallStack::Names() const {
    static const auto& functions = *new std::vector(ReadFunctions());
    if (functions.empty()) return {"?"};
    std::vector<std::string> names;
    for (void* call : calls) {
        const uintptr_t at = reinterpret_cast<uintptr_t>(call) - 1; // it tells where the call returns to
        const auto next = std::ranges::upper_bound(functions, at, {}, &Function::begin);
        if (next == functions.begin() || at >= std::prev(next)->end) continue; // in a library
        std::string name = NameOf(*std::prev(next));
        if (!name.starts_with("std::")) names.push_back(std::move(name));
    }
    return names;
}

} // namespace Engine
