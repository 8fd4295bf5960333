/*
 * Plays the running engine by pushing input events and then letting ticks pass in which they
 * count. Time moves in one place, Tick, which calls passTick and stops early once the engine has
 * been asked to quit; PassTicksWith swaps what passTick does. Words are looked up on the screen
 * before they are tapped, and a failed search lists what is shown instead. Pictures are drawn and
 * read back on demand, and a film is a row of such pictures with ticks between them.
 */
#include "script/Player.h"

#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/render/Graphics.h"
#include "engine/text/ShownWords.h"
#include "script/Ticks.h"

namespace engine::player {
namespace {

using Kind = InputEvent::Kind;

int TicksIn(float seconds) {
    return static_cast<int>(std::lround(seconds * kTicksPerSecond));
}

std::function<void()> passTick = [] { Engine::Get().Tick(); };

void Tick(int count) {
    for (int i = 0; i < count && !HasQuit(); ++i) passTick();
}

Failure NotShown(std::string_view words) {
    constexpr size_t kMostListed = 30;
    std::string shown;
    for (size_t count = 0; const ShownWords& each : AllShownWords()) {
        if (++count <= kMostListed) shown += fmt::format(" \"{:.40}\"", each.text);
    }
    return Fail("\"{}\" is not on the screen. It shows:{}", words, shown.empty() ? " no words" : shown);
}

} // namespace

void PassTicksWith(std::function<void()> tick) {
    passTick = std::move(tick);
}

void Wait(float seconds) {
    Tick(TicksIn(seconds));
}

void Do(InputEvent event) {
    Input::Get().Push(std::move(event));
    Tick(1);
}

void Tap(Vec2 point, float heldSeconds) {
    Do({.kind = Kind::Press, .position = point});
    // The press has already taken one tick, so the release comes TicksIn(heldSeconds) ticks after
    // it. With 0 seconds this asks for -1 ticks, which lets none pass, and the tap takes two ticks
    // in all.
    Tick(TicksIn(heldSeconds) - 1);
    Do({.kind = Kind::Release, .position = point});
}

void Drag(Vec2 from, Vec2 to, float seconds) {
    Do({.kind = Kind::Press, .position = from});
    // At least one step, because the last one carries the release: with none the touch would stay
    // down.
    const int ticks = std::max(1, TicksIn(seconds));
    for (int tick = 1; tick <= ticks; ++tick) {
        const Vec2 point = Lerp(from, to, static_cast<float>(tick) / static_cast<float>(ticks));
        Do({.kind = tick < ticks ? Kind::Move : Kind::Release, .position = point});
    }
}

Result<> TapWords(std::string_view words) {
    const std::optional<Vec2> point = FindWords(words);
    if (!point) return NotShown(words);
    Tap(*point);
    return {};
}

Result<> WaitForWords(std::string_view words, Words state) {
    constexpr int kPatience = 600;
    // The words are looked for before the first tick, so a state that already holds costs no time.
    for (int tick = 0; FindWords(words).has_value() != (state == Words::Shown); ++tick) {
        if (tick < kPatience) Tick(1);
        else return state == Words::Shown ? NotShown(words) : Fail("\"{}\" is still on the screen.", words);
    }
    return {};
}

Result<Image> TakePicture() {
    if (const Result<> drawn = Engine::Get().Draw(); !drawn) return drawn.Why();
    return Graphics::Get().ReadPicture();
}

Result<Image> TakeFilm(float seconds) {
    constexpr int kFrames = 12;
    constexpr int kColumns = 6;
    constexpr int kFrameHeight = 640;
    std::vector<std::vector<Image>> rows(kFrames / kColumns);
    for (int frame = 0, ticksPassed = 0; frame < kFrames; ++frame) {
        // Frame 0 is due at once and frame 11 after the whole time. Of 36 ticks, frames 1 and 2
        // are due after 36 / 11 = 3 and 72 / 11 = 6, and only the ticks since the last due one are
        // let pass.
        const int due = TicksIn(seconds) * frame / (kFrames - 1);
        Tick(due - std::exchange(ticksPassed, due));
        const Result<Image> picture = TakePicture();
        if (!picture) return picture.Why();
        rows[frame / kColumns].push_back(
            picture->Resized(picture->width * kFrameHeight / picture->height, kFrameHeight));
    }
    return Sheet(rows);
}

Image Sheet(const std::vector<std::vector<Image>>& rows) {
    constexpr int kMargin = 8;
    constexpr Pixel kPaper{64, 64, 72, 255};
    int width = 0;
    int height = kMargin;
    std::vector<int> rowTops;
    for (const std::vector<Image>& row : rows) {
        int rowWidth = kMargin;
        for (const Image& picture : row) rowWidth += picture.width + kMargin;
        width = std::max(width, rowWidth);
        rowTops.push_back(height);
        // The first picture stands for the height of its row, and an empty row adds none. Two rows
        // of 640 get the tops 8 and 656 on a sheet 1304 high.
        height += row.empty() ? 0 : row.front().height + kMargin;
    }

    Image sheet = Image::Filled(width, height, kPaper);
    for (size_t row = 0; row < rows.size(); ++row) {
        for (int left = kMargin; const Image& picture : rows[row]) {
            sheet.Paste(picture, left, rowTops[row]);
            left += picture.width + kMargin;
        }
    }
    return sheet;
}

Result<> Save(const Result<Image>& picture, const Path& file) {
    return picture ? picture->SavePng(file) : picture.Why();
}

void Quit() {
    Engine::Get().RequestQuit();
}

bool HasQuit() {
    return Engine::Get().QuitRequested();
}

} // namespace engine::player
