#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Listeners.h"

namespace engine {
class Label;
}

namespace simulator {

/// A button that shows one value of an enum by its caption, and the next at each tap.
class ChoiceList : public engine::Component {
    COMPONENT(ChoiceList, Component);

public:
    engine::Listeners<> onChange;

    template <class Enum> void Fill(std::initializer_list<std::pair<std::string_view, Enum>> entries) {
        mEntries.clear();
        for (const auto& [caption, value] : entries) mEntries.emplace_back(caption, static_cast<int>(value));
        Show(0);
    }
    /// A value that it doesn't have selects the first.
    template <class Enum> void Select(Enum value) {
        Show(std::ranges::find(mEntries, static_cast<int>(value), &Entry::second) - mEntries.begin());
    }
    template <class Enum> Enum Value() const { return static_cast<Enum>(mEntries.at(mChosen).second); }

private:
    using Entry = std::pair<std::string, int>;

    void Next() { Show(mChosen + 1); }
    void Show(size_t entry);

    engine::Link<engine::Label> mCaption;
    std::vector<Entry> mEntries;
    size_t mChosen = 0;
};

} // namespace simulator
