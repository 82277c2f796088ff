#include "kernel/config_read.h"

namespace GameFrame {

std::optional<std::string> ConfigRead::Load(const std::string& table) {
    if (!Source) {
        CLog::Error("ResourcesInfo为NULL");
        return std::nullopt;
    }
    return Source(table);
}

std::string_view ConfigRead::Array(std::string_view text) {
    text = PlatformJson::From(text, '[');
    int depth = 0;
    bool isText = false;
    for (size_t i = 0; i < text.size(); ++i) {
        if (isText) {
            if (text[i] == '\\')
                ++i;
            else if (text[i] == '"')
                isText = false;
        } else if (text[i] == '"') {
            isText = true;
        } else if (text[i] == '[') {
            ++depth;
        } else if (text[i] == ']' && --depth == 0) {
            return text.substr(0, i + 1);
        }
    }
    return text;
}

} // namespace GameFrame
