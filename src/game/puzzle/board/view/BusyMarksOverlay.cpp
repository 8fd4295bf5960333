#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/overlay/Overlay.h"
#include "game/frame/developer/ConsoleManager.h"
#include "game/puzzle/board/PuzzleBoard.h"

namespace game {

/// For developers: "marks" in the console shows what the board on this object is busy with, and who holds it.
class BusyMarksOverlay final : public Component {
    COMPONENT(BusyMarksOverlay, Component);

    void OnCreated() override {
        if (!ConsoleManager::IsInstance() || !ConsoleManager::Instance()) return;
        ConsoleManager::Instance()->Initialize().Register(
            {.keyword = "marks", .description = "Shows or hides the board's busy marks.", .callback = Toggle});
        Overlay::Open().Add(*this, [this] { Draw(); });
    }

    static std::string Toggle(Console::Arguments) {
        sIsShown = !sIsShown;
        return sIsShown ? "The busy marks are shown." : "The busy marks are hidden.";
    }

    void Draw() const {
        if (!sIsShown) return;
        const std::string marks = Object().Get<PuzzleBoard>().Conditions().Describe();
        Overlay::Get().Label(Screen::Get().Size() * Vec2{0.02f, 0.17f}, marks.empty() ? "Idle" : marks);
    }

    static inline bool sIsShown = false; ///< It outlasts the round.
};

DESCRIBE(BusyMarksOverlay) {}

} // namespace game
