// Every window, by its samples in tools/gallery/windows/. One feature alone: ./test AllWindows.Work/Lobby

#include "engine/core/Random.h"
#include "engine/device/Screen.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Button.h"
#include "gallery/WindowSamples.h"
#include "game/frame/UIEvent.h"
#include "game/tables/LocailManager.h"
#include "game/ui/windows/UIResource.h"
#include "support/SaveTest.h"
#include "support/WindowFlaws.h"

#include <set>

namespace gallery {
namespace {

using namespace game;

// The notch and the foot go to SetNotch as its first and last value. The foot has a default, so a
// shape without one can leave it out, as "phone" does.
struct Shape {
    std::string_view name;
    int width;
    int height;
    float notch;
    float foot = 0;
};

constexpr Shape kShapes[] = {
    {"phone", 1080, 1920, 0}, {"long", 1080, 2340, 96, 60}, {"wide", 4480, 1920, 0}, {"tablet", 1440, 1920, 0}};

class AllWindows : public SaveTest, public testing::WithParamInterface<const WindowSamples*> {
protected:
    // Clears away whatever the previous sample left before it opens this one, then gives the
    // window the time that the sample asks for. The result can be null, and the callers test for
    // it.
    Ref<UIBaseWindow> Show(const WindowSample& sample) {
        ClearSample();
        sample.open();
        TickFor(sample.settleSeconds);
        return sample.FindShown();
    }

    /// A flaw is told once, with the first language and shape that show it.
    void CheckLooks(const WindowSample& sample, const Language& language, const Shape& shape) {
        // The shape is set before the window opens, so the window is laid out for it from the
        // start.
        Screen::Get().Resize(shape.width, shape.height);
        Screen::Get().SetNotch(shape.notch, 0, shape.foot);
        const Ref<UIBaseWindow> window = Show(sample);
        // A window that is missing becomes a list with the one flaw "doesn't open", so it is told
        // in the same way as a flaw in its looks.
        for (const std::string& flaw : window ? FlawsOf(window->Object()) : std::vector<std::string>{"doesn't open"}) {
            const std::string line = fmt::format("{}: {}", sample.Title(), flaw);
            // The line leaves out language and shape, so a flaw seen in "phone" is already in the
            // set when "long" shows it again. ADD_FAILURE doesn't end the test, and the remaining
            // flaws are still looked for.
            if (mTold.insert(line).second)
                ADD_FAILURE() << line << " (" << language.countryCode << ", " << shape.name << ")";
        }
    }

    void CheckBackKey(const WindowSample& sample) {
        const Ref<UIBaseWindow> window = Show(sample);
        if (!window) return;
        // Such a window must refuse the key itself, so its handler is asked directly and no event
        // is sent.
        if (sample.backKey == BackKey::HandsOn) {
            EXPECT_FALSE(window->OnKeyEscapeExcute()) << sample.Title() << " keeps the back key";
            return;
        }
        // Counted before the key, since only a rise from this number shows that another window has
        // opened.
        const size_t shownBefore = Windows().ShownWindows().size();
        UIEvent::Invoke<EventEscape>();
        Settle();
        // The window was there a moment ago. It is tested again because it may be gone altogether,
        // not just marked as closed.
        const bool closed = !window || window->IsClose();
        const bool openedAnother = Windows().ShownWindows().size() > shownBefore;
        // Closing is looked at first: a window that closes and opens another in its place counts
        // as Closes.
        const BackKey done = closed ? BackKey::Closes : openedAnother ? BackKey::OpensAnother : BackKey::Stays;
        EXPECT_EQ(done, sample.backKey) << sample.Title() << ": the back key doesn't do what the sample says";
    }

    /// Mostly on its buttons, at the pace of double taps; whenever it has gone, it is opened again.
    void TapAtRandom(const WindowSample& sample) {
        constexpr int kTaps = 40;
        // The fixed seed repeats the same taps in each run, so a failure can be played again.
        Random random(7);
        Show(sample);
        for (int tap = 0; tap < kTaps; ++tap) {
            // An earlier tap or back key may have closed the window. If it can't be opened again,
            // the tapping ends here, as CheckLooks tells of windows that don't open.
            const Ref<UIBaseWindow> window = sample.FindShown() ? Ref(sample.FindShown()) : Show(sample);
            if (!window) return;
            const std::vector<Button*> buttons = window->Object().FindAllBelow<Button>(Inactive::Skip);
            // Drawn even when a button replaces it below. Dropping the draw for those taps would
            // shift the random numbers that follow.
            Vec2 point = Vec2{random.Range(0.0f, 1.0f), random.Range(0.0f, 1.0f)} * Screen::Get().Size();
            // Taps 0, 4, 8 and so on land anywhere, which makes 10 of the 40. The other 30 go to a
            // random button, if the window has one.
            if (!buttons.empty() && tap % 4 != 0)
                point = ScreenPointOf(buttons[random.Range(0, static_cast<int>(buttons.size()))]->Object());
            // Press and release each get a tick of their own, so the game sees them in separate
            // frames.
            for (const InputEvent::Kind kind : {InputEvent::Kind::Press, InputEvent::Kind::Release}) {
                Input::Get().Push({.kind = kind, .position = point});
                Tick();
            }
            TickFor(random.Range(0.0f, 0.4f));
            // Comes after taps 7, 15, 23, 31 and 39.
            if (tap % 8 == 7) UIEvent::Invoke<EventEscape>();
        }
    }

private:
    // The lines "title: flaw" that CheckLooks has already told. googletest builds a new fixture
    // for each test, so each feature starts with an empty set.
    std::set<std::string> mTold;
};

// Looks are checked in each language and shape. Back keys and random taps come afterwards and run
// only once, in the language and shape that the loops leave behind.
TEST_P(AllWindows, Work) {
    const std::span<const WindowSample> samples = GetParam()->Samples();
    for (const Language& language : kLanguages) {
        // No window of the old language should be open while the content is loaded anew.
        ClearSample();
        LocailManager::Instance()->ChangeLanguage(language.type, LocailManager::Choice::ForThisRun);
        ReloadContent();
        for (const WindowSample& sample : samples) {
            for (const Shape& shape : kShapes) CheckLooks(sample, language, shape);
        }
    }
    for (const WindowSample& sample : samples) CheckBackKey(sample);
    for (const WindowSample& sample : samples) TapAtRandom(sample);
    ClearSample();
}

// The feature becomes the last part of the test's name, as in AllWindows.Work/Lobby. googletest
// wants these names unique and made of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, AllWindows, testing::ValuesIn(WindowSamples::All().begin(), WindowSamples::All().end()),
                         [](const auto& each) { return std::string(each.param->Feature()); });

TEST(AllWindowsSamples, EachBuiltWindowHasOne) {
    for (const UIResource::Entry& entry : UIResource::Entries()) {
        const bool isBuilt = UIResource::GetResourceType(entry.id);
        EXPECT_FALSE(isBuilt && WindowSamples::Of(entry.className).empty())
            << entry.className << " needs a sample in tools/gallery/windows/";
    }
}

class AllWindowsFlaws : public WindowTest {};

// Turns the check round: each snippet has a flaw on purpose, and FlawsOf must name it first.
TEST_F(AllWindowsFlaws, AreFound) {
    const struct {
        std::string_view parts;
        std::string_view flaw;
    } cases[] = {
        {R"(<Label name="a"/>)", "a is empty"},
        {R"(<Label name="a" text="Far too many words" size="120,30"/>)", "has the size"},
        {R"(<Label name="a" text="Small" scale="0.5"/>)", "has the size 20.0"},
        {R"(<Label name="a" text="Far too many words" size="200,50" overflow="Clamp"/>)", "is cut off"},
        {R"(<Label name="a" text="At the edge" pos="680,0"/>)", "is cut off"},
        {R"(<Label name="a" text="&#x13000;"/>)", "has no font for"},
        {R"(<Button name="a" size="100,100" pos="0,920"/>)", "a lies outside the safe area"},
        {R"(<Label name="a" text="+3"/><Label name="b" text="Streak"/>)", "\"Streak\" lies on \"+3\""},
        {R"(<HitBox name="a" size="1100,1920"/>)", "lets touches through"},
        {R"(<Button name="a" size="60,60"/><Button name="b" size="60,60" pos="60,0"/>)", "\"b\" is in the way"},
    };
    Screen::Get().Resize(1440, 1920);
    // The names run from flawed1 upwards, so no case replaces the template of another.
    for (int number = 0; const auto& [parts, flaw] : cases) {
        const std::string name = fmt::format("flawed{}", ++number);
        AddContent(fmt::format("templates/{}.prefab", name), fmt::format("<Panel>{}</Panel>", parts));
        SceneObject& window = *Instantiate(name, &UIRoot::Get().Object());
        // The new panel gets one frame before it is measured.
        Tick();
        const std::vector<std::string> flaws = FlawsOf(window);
        // Only the first flaw counts, and a part of its text is enough.
        EXPECT_TRUE(!flaws.empty() && flaws[0].find(flaw) != std::string::npos)
            << parts << " gives " << testing::PrintToString(flaws);
        window.Destroy();
    }
}

} // namespace
} // namespace gallery
