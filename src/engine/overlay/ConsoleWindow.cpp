/*
 * Draws a console as one pass of the overlay and feeds it from the keyboard. In each pass `Show`
 * first gives the typed events to `Receive`, which edits the line, walks the history or submits to
 * the `Console`; then it draws the output and the input line, so that they already show the
 * result. While the window is closed it doesn't ask for the keyboard, which leaves the keys to the
 * game.
 */
#include "engine/overlay/ConsoleWindow.h"

#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "engine/overlay/Dear.h"
#include "engine/overlay/Overlay.h"

namespace engine {
namespace {

/// In fractions of the screen, from its top left: clear of a phone's keyboard and of the corner's tools.
constexpr Rect kArea{{0.02f, 0.42f}, {0.98f, 0.79f}};
constexpr std::string_view kHint = "Type a command, or Tab";

/// Pure red can't be read on plum.
Color Softened(Color color) {
    // The alpha of a tag is dropped, so that no line can be printed invisibly. Halfway to cream,
    // pure red becomes about (255, 120, 108).
    return Lerp(color.WithAlpha(1), kOverlayCream, 0.5f);
}

/// Whether a finger drags the present window by what it shows, not by its scroll bar.
bool IsDraggingContent() {
    const Vec2 corner = FromDear(ImGui::GetWindowPos());
    const Rect content{corner, corner + FromDear(ImGui::GetWindowSize()) - Vec2{ImGui::GetStyle().ScrollbarSize, 0}};
    // What counts is where the press began: a drag that starts on the scroll bar and strays into
    // the text is still the scroll bar's. It asks about the current window, so call it between
    // `BeginChild` and `EndChild`.
    return ImGui::IsMouseDragging(0) && content.Contains(FromDear(ImGui::GetIO().MouseClickedPos[0]));
}

} // namespace

void ConsoleWindow::OnCreated() {
    Overlay::Open().Add(*this, [this] { Show(); });
}

void ConsoleWindow::Show() {
    if (!mOpen) return;
    Overlay& overlay = Overlay::Get();
    for (const InputEvent& event : overlay.TakeKeyboard()) Receive(event);
    // `TakeKeyboard` has already claimed the keys for this pass. In the repeated one `Show`
    // returns before asking, so the claim lapses within the same tick.
    if (!mOpen) return overlay.RepeatPass(); // Gives the keyboard back.

    const Vec2 screen = Screen::Get().Size();
    const float inputHeight = 2 * ImGui::GetFontSize();
    overlay.BeginPanel("console", {kArea.min * screen, kArea.max * screen});
    ShowOutput(ImGui::GetContentRegionAvail().y - inputHeight - ImGui::GetStyle().ItemSpacing.y);
    ShowInputLine(inputHeight);
    ImGui::End();
}

void ConsoleWindow::ShowOutput(float height) {
    ImGui::BeginChild("output", {0, height});
    ImGui::PushTextWrapPos();
    for (const Console::Line& line : mConsole.Lines()) {
        ImGui::PushStyleColor(ImGuiCol_Text, ToDear(Softened(line.color.value_or(kOverlayCream))));
        ImGui::TextUnformatted(line.text.c_str());
        ImGui::PopStyleColor();
        const Rect area{FromDear(ImGui::GetItemRectMin()), FromDear(ImGui::GetItemRectMax())};
        // Lines that are scrolled out of sight aren't noted, so `Overlay::Words` lists only what
        // can be seen.
        if (ImGui::IsItemVisible()) Overlay::Get().Note(line.text, area);
    }
    ImGui::PopTextWrapPos();

    if (std::exchange(mLinesSeen, mConsole.PrintedCount()) != mLinesSeen) {
        // The cursor is below the last line here, and 1 aligns that place with the lower edge.
        ImGui::SetScrollHereY(1);
        Overlay::Get().RepeatPass();
    } else if (IsDraggingContent()) {
        // The text follows the finger: 10 pixels down take 10 off the scroll position.
        ImGui::SetScrollY(ImGui::GetScrollY() - ImGui::GetIO().MouseDelta.y);
    }
    ImGui::EndChild();
}

void ConsoleWindow::ShowInputLine(float height) {
    const float em = ImGui::GetFontSize();
    const Vec2 corner = FromDear(ImGui::GetCursorScreenPos());
    const Rect box{corner, corner + Vec2{ImGui::GetContentRegionAvail().x, height}};
    const Vec2 padding{0.6f * em, (height - em) / 2};

    // A line that is too long slides left, so that the caret stays in sight.
    const float caret = ImGui::CalcTextSize(mShownInput.data(), mShownInput.data() + mEditor.ShownCaret()).x;
    // With a box 400 wide, a padding of 12 and the caret at 500, the text moves 500 - 400 + 24 =
    // 124 to the left, which puts the caret at 388, just inside the right padding. Up to 376
    // nothing moves.
    const Vec2 pen = box.min + padding - Vec2{std::max(caret - box.Size().x + 2 * padding.x, 0.0f), 0};
    const std::string_view text = mShownInput.empty() ? kHint : mShownInput;
    const auto ink = [](Color color) { return ImGui::GetColorU32(ToDear(color)); };

    ImDrawList& list = *ImGui::GetWindowDrawList();
    list.AddRectFilled(ToDear(box.min), ToDear(box.max), ink(kOverlayCream), ImGui::GetStyle().FrameRounding);
    list.PushClipRect(ToDear(box.min + padding / 2), ToDear(box.max - padding / 2), true);
    list.AddText(ToDear(pen), ink(kOverlayPlum.WithAlpha(mShownInput.empty() ? 0.45f : 1)), text.data(),
                 text.data() + text.size());
    list.AddRectFilled(ToDear(pen + Vec2{caret - 0.04f * em, -0.1f * em}),
                       ToDear(pen + Vec2{caret + 0.04f * em, 1.1f * em}), ink(kOverlayPlum));
    list.PopClipRect();
    Overlay::Get().Note(text, box);

    Application& application = Application::Get();
    const float top = Screen::Get().Size().y;
    // `typingPlace` counts y from the bottom, so the edges swap: on a screen 2000 high, a box from
    // 1500 to 1560 becomes 440 to 500.
    application.typingPlace = {{box.min.x, top - box.max.y}, {box.max.x, top - box.min.y}};
    application.typedLine = mEditor.Text();
    application.typedCaret = mEditor.Caret();
}

void ConsoleWindow::Receive(const InputEvent& event) {
    if (event.key == Key::Back) mOpen = false;
    else if (event.key == Key::Up) Recall(-1);
    else if (event.key == Key::Down) Recall(1);
    else if (event.key == Key::Tab) OfferNextKeyword();
    else if (mEditor.Apply(event) == LineEditor::Outcome::Submitted) Submit();
    // `ShowInputLine` measures this copy up to the editor's caret, so it must be renewed after
    // whatever changes the editor. All changes happen within this method.
    mShownInput = mEditor.ShownText();
}

void ConsoleWindow::Submit() {
    const std::string line = mEditor.Text();
    mEditor.SetText("");
    // Blank lines are left out, as `Console::Execute` ignores them too; repeated ones are kept.
    if (!Trim(line).empty()) mHistory.push_back(line);
    mRecalled = static_cast<int>(mHistory.size());
    mConsole.Execute(line);
}

void ConsoleWindow::Recall(int step) {
    const int count = static_cast<int>(mHistory.size());
    // With three lines in the history the fresh line is place 3: Up goes to 2, the newest, and
    // stops at 0, while Down stops at 3, which is empty.
    mRecalled = std::clamp(mRecalled + step, 0, count);
    mEditor.SetText(mRecalled < count ? mHistory[mRecalled] : "");
}

void ConsoleWindow::OfferNextKeyword() {
    const std::vector<Console::Command>& commands = mConsole.Commands();
    if (commands.empty()) return;
    auto next = std::ranges::find(commands, mEditor.Text(), &Console::Command::keyword);
    // Text that isn't exactly a keyword starts from the first command, and the last one wraps
    // around to it. The first test also keeps `++next` from going past the end.
    if (next == commands.end() || ++next == commands.end()) next = commands.begin();
    mEditor.SetText(next->keyword);
}

} // namespace engine
