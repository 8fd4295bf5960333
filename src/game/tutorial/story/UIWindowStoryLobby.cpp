/*
 * Steps through the rows of a scene, one line at a time. Play brings a line on, with a fade if it
 * has one; InShowAction, TypeLine and OnTyperEnd follow, and OnNext plays the next line or ends
 * the scene. mState tells how far the line has come and so what a tap does. Many steps wait for a
 * fade, an animation or a typewriter to call back, and they read Line(), which is valid only until
 * OnClose empties mStroy.
 */
#include "game/tutorial/story/UIWindowStoryLobby.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Typewriter.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/tables/GameTableManager.h"
#include "game/tutorial/story/StoryCharacterBase.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/FadeAction.h"

namespace game {
namespace {

// The values of a line's `inActing`, and of the animations' parameter.
constexpr int kShows = 1;
constexpr int kHides = 2;
constexpr std::string_view kActingParameter = "stroy";
/// Plays the further values. Its pictures are large, so only a scene that has such lines brings it along.
constexpr std::string_view kNight = "ui/tutorial/story_night";

constexpr float kCaptionSeconds = 3;
constexpr float kFadeBreakOffSeconds = 0.15f;

} // namespace

DESCRIBE(UIWindowStoryLobby) {
    FIELD(mFade);
    FIELD(mAni);
    FIELD(mGroup);
    FIELD(mLabelArray);
    FIELD(mTyperArray);
    FIELD(mBalloon);
    FIELD(mCharParent);
    FIELD(mName);
    FIELD(mEndSymbol);
    FIELD(mNightParent);
    OPERATION(OnTypeerSkip);
    OPERATION(OnSkip);
    OPERATION(OnStoryAniShowEnd);
    OPERATION(OnStoryAniShowOffEnd);
}

void UIWindowStoryLobby::SetInfo(const IUIInfoData& data) {
    for (const Link<Typewriter>& typer : mTyperArray) typer->onFinished.Set(*this, [this] { OnTyperEnd(); });
    UIEvent::Invoke<EventStoryShow>({false});
    UIBaseWindow::SetInfo(data);
}

void UIWindowStoryLobby::SetStoryIndex(int group, Callback callback) {
    const RowList<StoryTable>* lines = GameTableManager::Instance()->GetStoryGroupTable(group);
    mStroy = lines ? *lines : RowList<StoryTable>();
    // OnClose takes this callback, so it must be stored before an empty scene closes below.
    mCallback = std::move(callback);
    mIndex = 0;
    mIsSkipping = false;
    ClearStage();
    ShowOnly(mGroup, -1);
    if (std::ranges::any_of(mStroy, [](const auto& line) { return line->inActing > kHides; }))
        mNight = Instantiate<Animator>(kNight, mNightParent.Get());
    if (mStroy.empty()) OnClose();
    else Play();
}

bool UIWindowStoryLobby::IsCaption() const {
    return Line().title == 1;
}

void UIWindowStoryLobby::Play() {
    mState = StoryState::Wait;
    const Fade fade = Line().fade;
    // Without a fade, or when fading in, the line must be in place before the picture is visible.
    // The other fades set it up in their callback, once the old line is covered.
    if (fade == Fade::None || fade == Fade::In) SetUpLine();
    if (fade == Fade::None) return InShowAction();

    // The fade is a part of this window, and stops with it.
    UIWindowFadeData request{.mFadeActionType = fade, .mDuration = Line().fadeTime / (fade == Fade::InOut ? 2 : 1)};
    request.mFadeInCallBack = [this] { InShowAction(); };
    request.mFadeOutCallBack = [this, fade] {
        SetUpLine();
        // Out has no second half to go on from, so the line starts here. With InOut, the callback
        // for fading in does that.
        if (fade == Fade::Out) InShowAction();
    };
    mFade->Play(std::move(request));
}

void UIWindowStoryLobby::SetUpLine() {
    // Only the further values are set here. InShowAction sets kShows, and OnNext sets kHides once
    // the line is over.
    if (const int acting = Line().inActing; acting > kHides && mNight) {
        mAni->SetInteger(kActingParameter, acting);
        mNight->SetInteger(kActingParameter, acting);
    }
    mEndSymbol->SetActive(false);
    ShowOnly(mGroup, static_cast<int>(TextGroup()));
    // The text comes only with TypeLine; until then, the previous line must not show through a
    // fade or an animation.
    for (const Link<Label>& label : mLabelArray) SetText(label, "");
    if (!IsCaption()) ShowOnly(mBalloon, static_cast<int>(Line().direction));
    SetCharacter(Direction::Left, Line().leftChar, Line().leftEmotion);
    SetCharacter(Direction::Right, Line().rightChar, Line().rightEmotion);
}

void UIWindowStoryLobby::SetCharacter(Direction side, int characterIndex, Emotion emotion) {
    const auto place = static_cast<size_t>(side);
    Ref<StoryCharacterBase>& figure = mSides[place].figure;
    // The exchange gives back the previous index. A figure that stays for the next line is kept,
    // and only its side, emotion and focus are set again. A change from 3 to 0 removes it, and its
    // name is emptied.
    if (std::exchange(mSides[place].characterIndex, characterIndex) != characterIndex) {
        if (figure) figure->Object().Destroy();
        figure = StoryCharacterBase::Create(characterIndex, *mCharParent[place]);
    }
    SetText(mName[place], figure ? figure->Name() : "");
    if (!figure) return;
    figure->SetChacterDirection(side);
    figure->SetEmotion(emotion);
    figure->SetFocus(side == Line().direction);
}

void UIWindowStoryLobby::ClearStage() {
    if (mNight) mNight->Object().Destroy();
    // The exchange also sets the indices back to 0. Otherwise a next scene with the same character
    // would take it for present and create no figure.
    for (const Side& side : std::exchange(mSides, {})) {
        if (side.figure) side.figure->Object().Destroy();
    }
}

void UIWindowStoryLobby::InShowAction() {
    // The animation tells of its end only once in a scene.
    const bool hasShown = mAni->GetInteger(kActingParameter) == kShows;
    if (Line().inActing == kShows && !hasShown) mAni->SetInteger(kActingParameter, kShows);
    else TypeLine();
}

void UIWindowStoryLobby::OnStoryAniShowEnd() {
    // A skip has already typed the last line, and an animation that ends late must not type it
    // again.
    if (!mIsSkipping) TypeLine();
}

void UIWindowStoryLobby::TypeLine() {
    if (Line().sound > 0) SoundManager::PlaySound(Line().sound);
    // The state comes before the restart, because OnTyperEnd ignores an end that is reported in
    // any other state.
    mState = StoryState::Typer;
    SetText(mLabelArray[TextGroup()], TextTables::GetText(Line().script));
    mTyperArray[TextGroup()]->Restart();
}

void UIWindowStoryLobby::OnTyperEnd() {
    if (mState != StoryState::Typer) return;
    mState = StoryState::TyperEnd;
    // A caption goes on by itself after a while, so it shows no symbol that asks for a tap.
    if (IsCaption()) mCaptionTimer = StartRoutine(LeaveCaption());
    else mEndSymbol->SetActive(true);
}

Routine UIWindowStoryLobby::LeaveCaption() {
    co_await Seconds(kCaptionSeconds);
    OnNext();
}

void UIWindowStoryLobby::OnTypeerSkip() {
    if (mState == StoryState::TyperEnd) OnNext();
    else if (mState == StoryState::Typer) mTyperArray[TextGroup()]->Finish();
}

void UIWindowStoryLobby::OnNext() {
    // A tap may have come before the caption's time was up. Its timer would then move a later line
    // on.
    mCaptionTimer.Stop();
    mState = StoryState::Wait;
    // Such a line ends the scene, even if others follow it. OnStoryAniShowOffEnd closes the window
    // after the animation.
    if (Line().inActing == kHides) return mAni->SetInteger(kActingParameter, kHides);
    if (mIndex + 1 == mStroy.size()) return OnClose();
    ++mIndex;
    Play();
}

/// The last line stands complete, and the scene ends as it does after that line.
void UIWindowStoryLobby::OnSkip() {
    // An empty scene has no last line, and its size less one would wrap around. The flag lets
    // further skips do nothing until SetStoryIndex clears it.
    if (mStroy.empty() || std::exchange(mIsSkipping, true)) return;
    mIndex = mStroy.size() - 1;
    const auto end = [this] {
        SetUpLine();
        TypeLine();
        mTyperArray[TextGroup()]->Finish();
        // OnNext also stops the timer that a finished caption has just started, and it keeps the
        // scene's usual end, with its hiding animation if the line has one.
        OnNext();
    };
    mCaptionTimer.Stop();
    mState = StoryState::Wait;
    // A running fade is broken off first and gets the ending as its callback.
    if (mFade->IsPlaying()) mFade->StopOutFade(kFadeBreakOffSeconds, end);
    else end();
}

bool UIWindowStoryLobby::OnKeyEscapeExcute() {
    OnSkip();
    return true;
}

void UIWindowStoryLobby::OnClose() {
    // The callback leaves the member first and runs last, so it may start another scene without
    // this one clearing it.
    const Callback callback = std::exchange(mCallback, {});
    mState = StoryState::Wait;
    mStroy.clear();
    ClearStage();
    UIEvent::Invoke<EventStoryShow>({true});
    Close();
    if (callback) callback();
}

} // namespace game
