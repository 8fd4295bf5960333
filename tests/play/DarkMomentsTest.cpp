// Between two places the screen darkens once. More would look like a load that has failed.

#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"
#include "game/account/login/UIWindowLogin.h"
#include "game/patch/UIWindowLoading.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowFade.h"
#include "game/ui/windows/UIWindowSceneLoading.h"
#include "support/PlayTest.h"

namespace game {
namespace {

class DarkMoments : public PlayTest {
protected:
    // Gives null unless the window is there and active, so callers must test the result.
    template <class Window> static Window* Find() {
        return UIManager::Instance()->FindUIWindow<Window>(Inactive::Skip);
    }
    /// Wholly: a dark that lifts for a frame or two flickers.
    static bool IsDark() {
        // Either window can darken the screen. The fade counts only when its dark is practically
        // opaque. If it isn't, the cover of the scene change is looked at, and it counts as dark
        // while its scenery is less than half visible.
        const auto* fade = Find<UIWindowFade>();
        if (fade && fade->Object().FindChild("dark", Depth::Descendants)->Get<Widget>().GetColor().a > 0.99f)
            return true;
        const auto* cover = Find<UIWindowSceneLoading>();
        return cover && cover->Object().FindChild("scenery", Depth::Descendants)->Get<Panel>().Alpha() < 0.5f;
    }

    /// How much of the light all open windows take together.
    static float Dusk() {
        // Each dim lets a part of the light through, and the parts are multiplied. Two dims of 0.5
        // leave 0.25 of the light, so the dusk is 0.75.
        float light = 1;
        for (const Ref<UIBaseWindow> window : UIManager::Instance()->ShownWindows()) {
            const SceneObject* dim = window->Object().FindChild("dim", Depth::Descendants);
            if (dim && dim->IsActive()) light *= 1 - dim->Get<Widget>().GetColor().a;
        }
        return 1 - light;
    }

    /// How often the screen darkens until then.
    static int CountUntil(const std::function<bool()>& isThere) {
        int moments = 0;
        // A dark that already lies on the screen when the counting begins isn't counted.
        bool wasDark = IsDark();
        WaitUntil([&] {
            const bool isDark = IsDark();
            // Counts only the step from light to dark. Light, dark, dark, light, dark makes two
            // moments.
            if (isDark && !std::exchange(wasDark, isDark)) ++moments;
            wasDark = isDark;
            // Never ends in the dark, so a place that is reached behind the cover counts only once
            // the cover has lifted.
            return !isDark && isThere();
        });
        return moments;
    }
};

TEST_F(DarkMoments, OneLiesBetweenTheTitleAndTheTownAndOneBeforeEachStage) {
    Begin("--reached 12");
    WaitUntil([] { return play::CanTap("play"); });
    Play("wait 1; tap @play");
    // Runs at each light moment of the wait. As soon as both title windows are gone, the scene
    // must already be the lobby, so nothing else may show in between.
    const auto isInTown = [] {
        const bool isTitleShown = Find<UIWindowLogin>() || Find<UIWindowLoading>();
        EXPECT_TRUE(isTitleShown || Scene() == GameSceneType::LobbyScene);
        return !isTitleShown;
    };
    EXPECT_EQ(CountUntil(isInTown), 1);

    // "Goals" alone isn't proof of the board, so "Helpers" must also be gone from the screen.
    const auto isOnTheBoard = [] { return Shows("Goals") && !Shows("Helpers"); };
    Play("enter; tap @start; wait 1; tap @start");
    EXPECT_EQ(CountUntil(isOnTheBoard), 1);
    Play("win; tap @next; wait 1; tap @start");
    EXPECT_EQ(CountUntil(isOnTheBoard), 1);
}

TEST_F(DarkMoments, TheFirstLessonBeginsInTheDuskOfTheGoals) {
    Begin();
    WaitUntil([] { return play::CanTap("play"); });
    Play("wait 1; tap @play; until \"Goals\"; wait 1");
    // Keeps the lowest dusk between the goals and the first lesson. A single bright frame would
    // pull it below 0.4.
    float least = Dusk();
    WaitUntil([&] {
        least = std::min(least, Dusk());
        return Shows("Tap two");
    });
    EXPECT_GT(least, 0.4f);
}

} // namespace
} // namespace game
