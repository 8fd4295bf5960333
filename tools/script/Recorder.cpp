/*
 * Listens to the engine's input and writes each event as a script step, with a wait before it
 * where ticks went by. mFramesWritten holds the frame that the script has reached so far, and
 * Write measures each pause against it. A press is held back until it is clear whether it is a
 * tap, so whatever is written in between must write the held press first to keep the order.
 */
#include "script/Recorder.h"

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "script/Script.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

std::string Quoted(std::string_view text) {
    std::string quoted = "\"";
    for (const char letter : text) {
        if (letter == '"' || letter == '\\') quoted += '\\';
        quoted += letter;
    }
    return quoted + '"';
}

std::string SecondsOf(int64_t ticks) {
    return fmt::format("{:.2f}", static_cast<double>(ticks) / kTicksPerSecond);
}

} // namespace

Recorder::Recorder(const Path& file, std::string_view heading) : mFile(file), mFramesWritten(Clock::Get().Frame()) {
    mFile << heading << std::endl;
    Input::Get().SetObserver([this](const InputEvent& event) { Record(event); });
}

Recorder::~Recorder() {
    // The observer holds `this`, so it has to go before the members do.
    Input::Get().SetObserver({});
    WriteHeldPress();
    // Counting from the frame after the current one makes the last wait cover the ticks up to now.
    Write(Clock::Get().Frame() + 1, 0, "quit");
}

void Recorder::Record(const InputEvent& event) {
    const Vec2 point = ScreenToScript(event.position);
    const std::string place = fmt::format("{:.0f} {:.0f}", point.x, point.y);
    const auto write = [this](std::string_view step) {
        WriteHeldPress();
        Write(Clock::Get().Frame(), 1, step);
    };
    switch (event.kind) {
    case Kind::Wheel: write(fmt::format("wheel {} {}", place, event.amount)); break;
    case Kind::Pinch: write(fmt::format("pinch {}", event.amount)); break;
    case Kind::Key: write(event.key == Key::Back ? "back" : "key " + ToLowerAscii(EnumName(event.key))); break;
    case Kind::Text: write("type " + Quoted(event.text)); break;
    case Kind::Composition: write("compose " + Quoted(event.text)); break;
    case Kind::Line: break; // Only phones send it, and nobody records there.
    case Kind::Press:
    case Kind::Move:
    case Kind::Release:
    case Kind::Cancel: RecordTouch(event, place); break;
    }
}

void Recorder::RecordTouch(const InputEvent& event, const std::string& place) {
    const int64_t frame = Clock::Get().Frame();
    if (event.kind == Kind::Press && !mTouch && event.touch >= kLeftMouseButton) {
        mTouch = event.touch;
        mHeldPress = Press{frame, place};
    }
    if (event.kind == Kind::Press || event.touch != mTouch) return;

    const bool ends = event.kind != Kind::Move;
    if (ends) mTouch.reset();
    // Places are compared as rounded text, so trembling within a UI unit is still a tap. A press
    // in frame 101 released in frame 107 is written as one tap held for 6 ticks, which takes 7
    // when played.
    if (mHeldPress && mHeldPress->place == place) {
        if (!ends) return;
        const int64_t held = frame - mHeldPress->frame;
        Write(mHeldPress->frame, held + 1, fmt::format("tap {} {}", place, SecondsOf(held)));
        mHeldPress.reset();
        return;
    }
    WriteHeldPress();
    Write(frame, 0, (ends ? "release " : "move ") + place);
}

void Recorder::WriteHeldPress() {
    if (const std::optional<Press> press = std::exchange(mHeldPress, {}))
        Write(press->frame, 0, "press " + press->place);
}

void Recorder::Write(int64_t frame, int64_t ticks, std::string_view step) {
    // With 100 frames written, a key in frame 161 gets a wait of 161 - 1 - 100 = 60 ticks, and the
    // count becomes 161. A second key in that frame comes to -1, raised to 0; the count then runs
    // one ahead, and the next pause is one tick shorter.
    const int64_t pause = std::max<int64_t>(0, frame - 1 - mFramesWritten);
    if (pause > 0) mFile << "wait " << SecondsOf(pause) << '\n';
    mFile << step << std::endl;
    mFramesWritten += pause + ticks;
}

} // namespace engine
