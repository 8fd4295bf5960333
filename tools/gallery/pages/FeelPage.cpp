/*
 * Builds one slider for each entry of a table of dials and lets it write straight into the shared
 * puzzle configuration that the board beneath uses. A slider speaks in shares from 0 to 1, which
 * the dial's range turns into a value and back. Each change refreshes the printed values, and the
 * end of a drag logs the whole configuration as JSON. The base class reloads the configuration
 * when the page is left.
 */
#include "engine/core/Describe.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "gallery/pages/LiveBoard.h"
#include "game/puzzle/board/view/PuzzleConfiguration.h"

namespace gallery {

using namespace game;

namespace {

using Feel = PuzzleConfiguration;

struct Dial {
    const char* name;
    float least;
    float most;
    float step;
    float (*get)(const Feel&);
    void (*set)(Feel&, float);
};

// Pop rhythm sets two staggers together but reads back only popStagger. Rising notes is a whole
// number in the configuration, hence the casts.
constexpr std::array kDials{
    Dial{"Rise", 10, 50, 1, [](const Feel& f) { return f.flow.rise; }, [](Feel& f, float v) { f.flow.rise = v; }},
    Dial{"Damping", 0, 5, 0.25f, [](const Feel& f) { return f.flow.damping; },
         [](Feel& f, float v) { f.flow.damping = v; }},
    Dial{"Pop rhythm", 0, 0.06f, 0.005f, [](const Feel& f) { return f.popStagger; },
         [](Feel& f, float v) { f.popStagger = f.noteStagger = v; }},
    Dial{"Landing squash", 0, 0.2f, 0.01f, [](const Feel& f) { return f.landSquash; },
         [](Feel& f, float v) { f.landSquash = v; }},
    Dial{"Rising notes", 1, 11, 1, [](const Feel& f) { return static_cast<float>(f.risingNotes); },
         [](Feel& f, float v) { f.risingNotes = static_cast<int>(std::lround(v)); }},
};

} // namespace

/// A live board with sliders for how it feels. What they set holds until the page is left.
class FeelPage final : public LiveBoard {
    COMPONENT(FeelPage, LiveBoard);

private:
    void OnCreated() override {
        for (const Dial& dial : kDials) AddSlider(dial);
        mSliders->Reposition();
        ShowValues();
    }

    void AddSlider(const Dial& dial) {
        SceneObject& row = *Instantiate("gallery/feel/slider", &mSliders->Object());
        row.Get<Label>().SetText(dial.name);
        Slider& slider = *row.FindBelow<Slider>(Inactive::Include);
        // Both ends count as stops: Rise has (50 - 10) / 1 + 1 = 41. Rounding matters because a
        // quotient such as 0.06 / 0.005 may land just under 12.
        slider.SetSteps(static_cast<int>(std::lround((dial.most - dial.least) / dial.step)) + 1);
        slider.SetValue((dial.get(Feel::Instance()) - dial.least) / (dial.most - dial.least), Notify::No);
        // Capturing the dial by reference works because it lives in kDials, which outlasts the
        // sliders.
        slider.onChange.Add(*this, [this, &dial](float share) {
            // Rounding to thousandths removes float noise from the value; a dial with a step finer
            // than 0.001 would lose it here.
            dial.set(Feel::Instance(), std::round(Lerp(dial.least, dial.most, share) * 1000) / 1000);
            ShowValues();
        });
        slider.onDragFinished.Add(*this, [] { LogInfo("puzzle_conf.json would hold:\n{}", ToJson(Feel::Instance())); });
    }

    void ShowValues() {
        const Feel& feel = Feel::Instance();
        mValues->SetText(fmt::format("puzzle_conf.json:  \"rise\": {:g}, \"damping\": {:g}, \"popStagger\": {:g},\n"
                                     "\"noteStagger\": {:g}, \"landSquash\": {:g}, \"risingNotes\": {}",
                                     feel.flow.rise, feel.flow.damping, feel.popStagger, feel.noteStagger,
                                     feel.landSquash, feel.risingNotes));
    }

    Link<Grid> mSliders;
    Link<Label> mValues;
};

DESCRIBE(FeelPage) {
    FIELD(mSliders);
    FIELD(mValues);
}

} // namespace gallery
