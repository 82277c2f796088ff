#include "engine/device/machine.h"

#include "engine/base/numbers.h"
#include "engine/drawing/screen.h"

#include <GLES3/gl32.h>
#include <SDL2/SDL.h>
#include <fmt/format.h>
#include <fstream>
#include <link.h>
#include <malloc.h>
#include <sys/utsname.h>

namespace Engine {

namespace {

// What stands behind the key in a line like "cpu MHz : 2000" or "PRETTY_NAME="…"".
std::string ValueIn(const char* file, std::string_view key) {
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        if (!line.starts_with(key)) continue;
        constexpr const char* blank = " \t\"=:";
        const auto from = line.find_first_not_of(blank, key.size());
        return from == line.npos ? "" : line.substr(from, line.find_last_not_of(blank) + 1 - from);
    }
    return "";
}

} // namespace

Machine Machine::Read() {
    Machine machine;
    utsname kernel{};
    uname(&kernel);
    machine.name = kernel.nodename;
    machine.model = ValueIn("/sys/class/dmi/id/product_name", "");
    machine.processor = ValueIn("/proc/cpuinfo", "model name");
    machine.megahertz = int(ToNumber<double>(ValueIn("/proc/cpuinfo", "cpu MHz")).value_or(0));
    machine.processors = SDL_GetCPUCount();
    machine.megabytes = SDL_GetSystemRAM();
    machine.system = ValueIn("/etc/os-release", "PRETTY_NAME") + ", " + kernel.sysname + " " + kernel.release;
    int percent = -1;
    machine.power = Power(SDL_GetPowerInfo(nullptr, &percent));
    machine.battery = percent < 0 ? -1 : float(percent) / 100;
    return machine;
}

Display Display::Read() {
    Display display;
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return display;
    auto made = [](const SDL_DisplayMode& mode) { return DisplayMode{mode.w, mode.h, mode.refresh_rate}; };
    SDL_DisplayMode mode;
    if (SDL_GetCurrentDisplayMode(0, &mode) == 0) display.current = made(mode);
    for (int i = 0; i < SDL_GetNumDisplayModes(0); ++i) {
        if (SDL_GetDisplayMode(0, i, &mode) == 0) display.modes.push_back(made(mode));
    }
    display.mayBlank = SDL_IsScreenSaverEnabled();
    display.hasCursor = SDL_ShowCursor(SDL_QUERY) == SDL_ENABLE;
    if (Screen::IsOpen()) display.swapInterval = SDL_GL_GetSwapInterval();
    return display;
}

const GraphicsCard& GraphicsCard::Read() {
    static GraphicsCard card;
    if (!card.version.empty() || !Screen::IsOpen()) return card;
    auto text = [](GLenum what) {
        const auto* told = glGetString(what);
        return std::string(told ? reinterpret_cast<const char*>(told) : "");
    };
    auto number = [](GLenum what) {
        GLint told = 0;
        glGetIntegerv(what, &told);
        return told;
    };
    card.name = text(GL_RENDERER);
    card.vendor = text(GL_VENDOR);
    card.version = text(GL_VERSION);
    card.major = number(GL_MAJOR_VERSION);
    card.minor = number(GL_MINOR_VERSION);
    card.largestTexture = number(GL_MAX_TEXTURE_SIZE);
    card.largestCube = number(GL_MAX_CUBE_MAP_TEXTURE_SIZE);
    card.targets = number(GL_MAX_DRAW_BUFFERS);
    for (int i = 0; i < number(GL_NUM_EXTENSIONS); ++i) {
        card.extensions.insert(reinterpret_cast<const char*>(glGetStringi(GL_EXTENSIONS, GLuint(i))));
    }
    return card;
}

HeapUse HeapUse::Read() {
    const auto heap = mallinfo2();
    return {int64_t(heap.uordblks + heap.hblkhd), int64_t(heap.arena + heap.hblkhd), int64_t(heap.fordblks)};
}

std::string BuildId() {
    std::string id;
    auto read = [](dl_phdr_info* program, size_t, void* to) {
        for (int i = 0; i < program->dlpi_phnum; ++i) {
            const auto& part = program->dlpi_phdr[i];
            if (part.p_type != PT_NOTE) continue;
            const auto* at = reinterpret_cast<const char*>(program->dlpi_addr + part.p_vaddr);
            for (const auto* end = at + part.p_memsz; at < end;) {
                const auto& note = *reinterpret_cast<const ElfW(Nhdr)*>(at);
                const auto padded = [](size_t size) { return (size + 3) & ~size_t(3); };
                const char* bytes = at + sizeof(note) + padded(note.n_namesz);
                if (note.n_type == NT_GNU_BUILD_ID) {
                    for (size_t k = 0; k < note.n_descsz; ++k)
                        *static_cast<std::string*>(to) += fmt::format("{:02x}", uint8_t(bytes[k]));
                    return 1;
                }
                at = bytes + padded(note.n_descsz);
            }
        }
        return 1; // the libraries that follow have ids of their own
    };
    dl_iterate_phdr(read, &id);
    return id;
}

} // namespace Engine
