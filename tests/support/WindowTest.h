#pragma once

#include "engine/render/Camera.h"
#include "engine/text/ShownWords.h"
#include "engine/ui/UIRoot.h"
#include "game/ui/windows/UIManager.h"
#include "script/Player.h"
#include "support/GameTest.h"
#include "support/NoErrors.h"

namespace game {

/// A test that opens windows, and uses them as a player does. It fails if an error is logged.
class WindowTest : public GameTest {
protected:
    static UIManager& Windows() { return *UIManager::Instance(); }
    /// The window of this class that is shown and not closing, or null.
    template <class Window> static Window* Shown() {
        return Windows().FindUIWindow<Window>(Inactive::Skip, [](Window& window) { return !window.IsClose(); });
    }
    /// A name, or names joined by "/". An unknown one ends this test, and lists the names that there are.
    static SceneObject& PartOf(const Component& window, std::string_view name);
    static std::string TextOf(const Component& window, std::string_view label);
    static Vec2 ScreenPointOf(const SceneObject& object) {
        return UIRoot::Get().GetCamera().WorldToScreen(object.WorldPosition());
    }

    static void Tap(const Component& window, std::string_view part) {
        player::Tap(ScreenPointOf(PartOf(window, part)));
    }
    static void PressBack() { player::Do({.kind = InputEvent::Kind::Key, .key = Key::Back}); }
    static bool Shows(std::string_view words) { return FindWords(words).has_value(); }
    /// Until all windows have opened or closed, and their buttons take the next tap.
    void Settle() { TickFor(0.5f); }

    /// A callback that adds its word to the diary.
    auto Note(std::string word) {
        return [this, word = std::move(word)] { mDiary += (mDiary.empty() ? "" : " ") + word; };
    }
    /// The words noted since the last call, in their order.
    std::string TakeDiary() { return std::exchange(mDiary, {}); }

private:
    NoErrors mNoErrors;
    std::string mDiary;
};

} // namespace game
