/*
 * Splits a text into lines of words, cutting each line at its first "#". Lines left without words
 * are dropped but still counted, so later numbers don't shift.
 */
#include "engine/text/WordLines.h"

#include "engine/core/Text.h"

#include <sstream>

namespace engine {

std::vector<WordLine> ReadWordLines(std::string_view text) {
    std::vector<WordLine> lines;
    int number = 0;
    for (const std::string_view written : Split(text, '\n')) {
        WordLine line{++number};
        std::istringstream words{std::string(written.substr(0, written.find('#')))};
        for (std::string word; words >> word;) line.words.push_back(word);
        if (!line.words.empty()) lines.push_back(std::move(line));
    }
    return lines;
}

} // namespace engine
