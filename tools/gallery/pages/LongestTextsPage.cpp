/*
 * Finds, for each language, the text that prints widest and shows it on a panel of its own, so
 * that the tightest fit can be seen. The page reads the sheets once and passes them to each panel,
 * which sets its fonts, measures a few button texts and then all of the language's texts.
 * Measuring is done with the visible labels themselves, so the fonts have to be set first.
 */
#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "game/tables/LocailManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/TextRows.h"
#include "inspect/Sheets.h"

namespace gallery {

using namespace inspect;

namespace {

constexpr std::array kButtonTexts{TextId::Ok, TextId::Cancel, TextId::Retry, TextId::LoginAgain, TextId::LoginLater};

/// Leaves the text in `label` that is widest on one line, and answers its id.
int ShowWidest(Label& label, const std::vector<Row>& texts) {
    // The label keeps its text, and the answer 0 stands for no text.
    if (texts.empty()) return 0;
    const Vec2 box = label.Size();
    // The box is taken away while measuring, so that its size has no say in the widths, and is put
    // back afterwards.
    label.SetSize({});
    const Row widest = std::ranges::max(texts, {}, [&](const Row& row) {
        // A copy, because line breaks become spaces only for measuring; the winner is shown with
        // its own breaks.
        std::string line = row.As<TextRow>().text;
        std::ranges::replace(line, '\n', ' ');
        label.SetText(line);
        return label.PrintedSize().x;
    });
    label.SetSize(box);
    // The label still holds whichever line was measured last, so the winner has to be set again.
    label.SetText(widest.As<TextRow>().text);
    return widest.Id();
}

} // namespace

/// One language's longest text on a panel, and its longest button.
class LongestTexts : public Component {
    COMPONENT(LongestTexts, Component);

public:
    void Show(const Sheets& sheets, const Language& language) {
        if (const std::optional<Row> fonts = sheets.Find("ResourceFontTable", language.fontRow)) {
            mSentence->Format().font = LocailManager::LoadFont(fonts->As<ResourceFontTable>().font);
            mButton->Format().font = LocailManager::LoadFont(fonts->As<ResourceFontTable>().font_label);
        }
        std::vector<Row> buttons;
        for (const TextId id : kButtonTexts) {
            // A button text that the language lacks is left out of the contest.
            if (const std::optional<Row> text = sheets.FindText(static_cast<int>(id), language))
                buttons.push_back(*text);
        }
        ShowWidest(*mButton, buttons);
        // Only this id reaches the caption; the button's is dropped.
        const int id = ShowWidest(*mSentence, TextsOf(sheets, language));
        mCaption->SetText(fmt::format("{}  {}", language.countryCode, id));
    }

private:
    Link<Label> mCaption;
    Link<Label> mSentence;
    Link<Label> mButton;
};

DESCRIBE(LongestTexts) {
    FIELD(mCaption);
    FIELD(mSentence);
    FIELD(mButton);
}

class LongestTextsPage : public Component {
    COMPONENT(LongestTextsPage, Component);

private:
    void OnCreated() override {
        // Gone when this method returns, so panels must not keep references into it.
        const std::unique_ptr<const Sheets> sheets = Sheets::ReadQuietly();
        for (const Language& language : kLanguages) {
            if (auto* panel = Instantiate<LongestTexts>("gallery/longest_texts/language", &mPanels->Object()))
                panel->Show(*sheets, language);
        }
    }

    Link<Grid> mPanels;
};

DESCRIBE(LongestTextsPage) {
    FIELD(mPanels);
}

} // namespace gallery
