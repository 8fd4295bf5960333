#pragma once

namespace engine {

/// The ordinary letter, digit or sign for a wide one of Japanese keyboards. All else stays as it is.
constexpr char32_t Narrow(char32_t letter) {
    return letter >= U'！' && letter <= U'～' ? letter - U'！' + U'!' : letter;
}

} // namespace engine
