// Times on buttons and popups: parts of two digits each, as "01:05:09".
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>

inline std::string time_text(std::initializer_list<std::int64_t> parts) {
    std::string text;
    for (const auto part : parts) {
        if (!text.empty()) text += ':';
        if (part < 10) text += '0';
        text += std::to_string(part);
    }
    return text;
}
