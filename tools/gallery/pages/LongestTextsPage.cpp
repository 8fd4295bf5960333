#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "engine/text/TextRenderer.h"
#include "game/tables/LocailManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/TextRows.h"
#include "inspect/Sheets.h"

namespace gallery {

using namespace inspect;

namespace {

constexpr std::array kButtonTexts{TextId::Ok, TextId::Cancel, TextId::Retry, TextId::LoginAgain, TextId::LoginLater};

/// Leaves the text in `label` that is widest on one line, and answers its id.
int ShowWidest(TextRenderer& label, const std::vector<Row>& texts) {
    if (texts.empty()) return 0;
    const Vec2 box = std::exchange(label.Format().box, {});
    const Row widest = std::ranges::max(texts, {}, [&](const Row& row) {
        std::string line = row.As<TextRow>().text;
        std::ranges::replace(line, '\n', ' ');
        label.SetText(line);
        return label.MeasuredSize().x;
    });
    label.Format().box = box;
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
            if (const std::optional<Row> text = sheets.FindText(static_cast<int>(id), language))
                buttons.push_back(*text);
        }
        ShowWidest(*mButton, buttons);
        const int id = ShowWidest(*mSentence, TextsOf(sheets, language));
        mCaption->SetText(fmt::format("{}  {}", language.countryCode, id));
    }

private:
    Link<TextRenderer> mCaption;
    Link<TextRenderer> mSentence;
    Link<TextRenderer> mButton;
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
        const std::unique_ptr<const Sheets> sheets = Sheets::ReadQuietly();
        for (size_t i = 0; i < kLanguages.size(); ++i) {
            auto* panel = Instantiate<LongestTexts>("gallery/longest_texts/language", &Object());
            if (!panel) return;
            panel->Object().SetPosition({0, mTop - mStep * static_cast<float>(i)});
            panel->Show(*sheets, kLanguages[i]);
        }
    }

    float mTop = 0;
    float mStep = 0;
};

DESCRIBE(LongestTextsPage) {
    type.Field("top", &LongestTextsPage::mTop);
    type.Field("step", &LongestTextsPage::mStep);
}

} // namespace gallery
