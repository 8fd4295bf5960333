#include "app/standins/SignInName.h"

#include "engine/core/Text.h"
#include "engine/text/Unicode.h"
#include "engine/text/WideLetters.h"
#include "game/frame/Game.h"

#include <random>

namespace game::SignInName {
namespace {

/// No vowels, which make words, nor what looks like one. Their number is a prime: so the check finds every wrong
/// letter, and any two that were swapped.
constexpr std::string_view kLetters = "BCDFGHJKLMNPRSTVWXZ";
constexpr size_t kLength = 15;
constexpr size_t kGroup = 5;

/// 0 for a drawn name.
size_t Remainder(std::string_view letters) {
    size_t sum = 0;
    for (size_t i = 0; i < letters.size(); ++i) sum += (letters.size() - i) * kLetters.find(letters[i]);
    return sum % kLetters.size();
}

std::string InGroups(std::string_view letters) {
    return fmt::format("{} {} {}", letters.substr(0, kGroup), letters.substr(kGroup, kGroup),
                       letters.substr(2 * kGroup));
}

/// In capitals, and without what separates them: keyboards add blanks, points and long dashes by themselves. Those of
/// Japan may type wide letters.
std::u32string WithoutSeparators(std::string_view typed) {
    constexpr std::u32string_view kSeparators = U".,-_‐‑‒–—―−ー";
    std::u32string letters;
    for (const char32_t typedLetter : ToCodePoints(ToUpper(typed))) {
        const char32_t letter = Narrow(typedLetter);
        const bool separates = IsBlank(letter) || IsInvisible(letter) || kSeparators.find(letter) != kSeparators.npos;
        if (!separates) letters += letter;
    }
    return letters;
}

} // namespace

std::string Draw() {
    std::random_device random; // Never the game's seeded chance.
    std::uniform_int_distribution<size_t> any(0, kLetters.size() - 1);
    std::string letters;
    while (letters.size() < kLength - 1) letters += kLetters[any(random)];
    letters += kLetters.front();
    letters.back() = kLetters[(kLetters.size() - Remainder(letters)) % kLetters.size()];
    return InGroups(letters);
}

std::string Read(std::string_view typed) {
    const std::u32string all = WithoutSeparators(typed);
    const auto isOurs = [](char32_t letter) {
        return letter < 0x80 && kLetters.find(static_cast<char>(letter)) != kLetters.npos;
    };
    if (all.size() != kLength || !std::ranges::all_of(all, isOurs)) return std::string(Trim(typed));
    const std::string letters(all.begin(), all.end());
    return Remainder(letters) == 0 ? InGroups(letters) : "";
}

} // namespace game::SignInName
