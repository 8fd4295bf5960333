/*
 * Shows a short message in a bubble that moves into place, stays long enough to be read and fades
 * out. The Open functions wrap the words in a record. SetInfo reads such a record, fits the bubble
 * to the text and starts the routine Show, which from then on sets the alpha and closes the window
 * when its time is up.
 */
#include "game/ui/windows/UIWindowToast.h"

#include "engine/core/Describe.h"
#include "engine/device/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/TouchRouter.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr int kToastSound = 20005;
constexpr float kMostLines = 8;
constexpr Vec2 kPadding{112, 60};
constexpr float kRise = 24;

// A text printed 600 units wide on two lines takes 1 + 600 * 2 / 400 = 4 seconds.
float SecondsToRead(const Label& words) {
    constexpr float kToNotice = 1;
    constexpr float kUnitsPerSecond = 400; // Some 18 letters, or 10 characters of Chinese.
    return kToNotice + words.PrintedSize().x * static_cast<float>(words.Layout().LineCount()) / kUnitsPerSecond;
}

} // namespace

DESCRIBE(UIWindowToast) {
    FIELD(mBubble);
    FIELD(mLabelToastMessage);
    FIELD(mMaxSizeX);
    FIELD(mHeihtSize);
}

DESCRIBE(UIWindowToastLogin) {}

UIWindowToastLogin* UIWindowToastLogin::Open(WindowText message, float duration, SortingLayerType layer,
                                             LayerInOrderType order) {
    const UIWindowToastData record{.mMessageS = std::move(message.words), .mDuration = duration};
    return UIManager::Instance()->OpenModalWindow<UIWindowToastLogin>(record, {layer, order});
}

UIWindowToast* UIWindowToast::Open(WindowText message, float duration, SortingLayerType layer, LayerInOrderType order) {
    const UIWindowToastData record{.mMessageS = std::move(message.words), .mDuration = duration};
    return UIManager::Instance()->OpenModalWindow<UIWindowToast>(record, {layer, order});
}

void UIWindowToast::SetInfo(const IUIInfoData& data) {
    UIBaseWindow::SetInfo(data);
    SetCloseDestory(true);
    const auto* record = data.As<UIWindowToastData>();
    if (!record || !mBubble || !mLabelToastMessage) return Close();
    // The text goes in first, because Show derives its length from the label's layout.
    ShowMessage(record->mMessageS);
    StartRoutine(Show(record->mStartDelay, record->mDuration));
    Object().SetPosition({0, -kRise});
    TweenMove(Object(), {}, motion::kAppear.seconds).In(Time::Real).Exclusive();
}

void UIWindowToast::ShowMessage(std::string_view message) {
    Label& label = *mLabelToastMessage;
    label.SetText(message);
    label.SetSize({});
    const auto width = static_cast<float>(std::max(mMaxSizeX, 1));
    const float widths = std::ceil(label.PrintedSize().x / width);
    // An estimate from the printed width. With the default sizes, one line of 1500 units gives 3
    // widths and 3 lines, so a label of 600 by 150 and a bubble of 712 by 210. Above 8 lines the
    // height stays at 400.
    const float lines = widths + static_cast<float>(label.Layout().LineCount()) - 1;
    if (widths > 1 || lines > kMostLines)
        label.SetSize({width, std::min(lines, kMostLines) * static_cast<float>(mHeihtSize)});
    mBubble->SetSize(label.Size() + kPadding);
}

Routine UIWindowToast::Show(float delay, float duration) {
    constexpr float kAtOnce = 0.3f; // Of its alpha, since a tap is answered in its own tick.
    mBubble->SetAlpha(delay > 0 ? 0 : kAtOnce);
    co_await Seconds(delay, Time::Real);
    SoundManager::PlaySound(kToastSound);
    // The duration asked for is a minimum. A tap can cut the reading time short, but not that, and
    // it leaves time to dim.
    float end = std::max(duration, SecondsToRead(*mLabelToastMessage));
    for (float shown = 0; shown < end; shown += kTickSeconds) {
        // Whoever taps on has read it.
        if (shown > kDoubleTapSeconds && std::ranges::any_of(Input::Get().Touches(), &Touch::began))
            end = std::min(end, std::max(duration, shown + motion::kDim.seconds));
        // The lowest of three wins: the rise from kAtOnce, the fall towards the end, and full
        // alpha.
        mBubble->SetAlpha(
            std::min({kAtOnce + shown / motion::kAppear.seconds, (end - shown) / motion::kDim.seconds, 1.0f}));
        co_await NextFrame();
    }
    Close();
}

} // namespace game
