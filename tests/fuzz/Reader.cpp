#include "fuzz/Reader.h"

#include <algorithm>
#include <array>

namespace fuzz {

std::vector<Reader> AllReaders() {
    std::vector<Reader> all;
    for (const auto& some : {WireReaders(), VisitorReaders(), ContentReaders(), DeviceReaders()})
        all.insert(all.end(), some.begin(), some.end());
    return all;
}

std::pair<std::string_view, std::string_view> SplitAtFirstLine(std::string_view bytes) {
    const size_t end = std::min(bytes.find('\n'), bytes.size());
    return {bytes.substr(0, end), bytes.substr(std::min(end + 1, bytes.size()))};
}

std::string WithAnotherWord(std::string text, engine::Random& random) {
    constexpr std::array<std::string_view, 10> kExtremes{"0",  "1",      "-1",   "2147483647",          "-2147483648",
                                                         "99", "100000", "1e38", "9223372036854775807", ""};
    const auto isInWord = [](char letter) { return std::isalnum(letter & 0xff) || letter == '-' || letter == '_'; };
    std::vector<std::string_view> words;
    for (auto begin = text.cbegin(); begin != text.cend();) {
        begin = std::find_if(begin, text.cend(), isInWord);
        const auto end = std::find_if_not(begin, text.cend(), isInWord);
        if (begin != end) words.emplace_back(begin, end);
        begin = end;
    }
    if (words.empty()) return text;
    const auto anyOf = [&random](const auto& list) { return list[random.Range(0, static_cast<int>(list.size()))]; };
    const std::string_view old = anyOf(words);
    const std::string another(random.Range(0, 2) == 0 ? anyOf(words) : anyOf(kExtremes));
    return text.replace(old.data() - text.data(), old.size(), another);
}

} // namespace fuzz
