#pragma once

#include "engine/text/Font.h"

#include <span>

namespace engine {

/// Fonts in the order in which they are asked for a letter. Each is opened when the first letter gets as far as it;
/// one that can't be is reported once and passed over.
class FontChain {
public:
    FontChain() = default;
    explicit FontChain(const std::vector<std::string>& names);

    void PutFirst(Asset<Font> font);
    /// Null if none can be opened.
    const Font* First();
    /// The first that can show the whole letter, or null. It lives as long as this chain.
    const Font* FontFor(std::string_view letter);
    /// The same for each letter of a text, but a word is in one font if any has it whole: "José" looks torn in two.
    std::vector<const Font*> FontsFor(std::span<const std::string_view> letters);
    /// The letters of `text` that none of them has, each once.
    std::string MissingLetters(std::string_view text);

private:
    struct Entry {
        std::string name;
        Asset<Font> font;

        const Font* Open();
    };

    template <class Test> const Font* FirstThat(Test shows);

    std::vector<Entry> mEntries;
};

} // namespace engine
