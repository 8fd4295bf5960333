/*
 * Types out the lines of one story row, one after another, and calls back when the last has been
 * tapped away. SetStoryIndex starts at the first line, and PlayTyping shows the line at mIndex or,
 * past the end, finishes. A tap goes to OnTypeerSkip, which either completes the typing or moves
 * on through OnNext.
 */
#include "game/tutorial/UITutorialStory.h"

#include "engine/core/Describe.h"
#include "engine/ui/Typewriter.h"
#include "game/assets/SoundManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/story/StoryCharacterBase.h"
#include "game/ui/util/UIExtension.h"

namespace game {
namespace {

constexpr int kLumiSpeaksSound = 24001;

} // namespace

DESCRIBE(UITutorialStory) {
    FIELD(mLabel);
    FIELD(mTyper);
    FIELD(mEndSymbol).Optional();
    FIELD(mDirectObject).Optional();
    FIELD(mStoryCharacter).Optional();
    OPERATION(OnTypeerSkip);
    OPERATION(OnNext);
}

void UITutorialStory::OnCreated() {
    mTyper->onFinished.Set(*this, [this] { OnTyperEnd(); });
}

void UITutorialStory::SetStoryIndex(int index, std::function<void()> endCallback) {
    // An unknown index counts as a story with no lines: PlayTyping finishes at once, and the
    // callback runs before this method returns.
    mTable = TableStore::GetNullableData<TutorialStoryTable>(index);
    mTypingEndCallback = std::move(endCallback);
    mIndex = 0;
    PlayTyping();
}

size_t UITutorialStory::LineCount() const {
    return mTable ? mTable->stringArray.size() : 0;
}

void UITutorialStory::PlayTyping() {
    const bool isOver = mIndex >= LineCount();
    if (mEndSymbol) mEndSymbol->SetActive(false);
    if (mDirectObject) mDirectObject->SetActive(isOver);
    if (isOver) {
        // Taken out first, so further taps past the end don't call it again, and it may itself set
        // a new story here.
        if (const auto callback = std::exchange(mTypingEndCallback, {})) callback();
        return;
    }
    // The list of emotions may be shorter than that of the lines; the character then keeps its
    // last one.
    if (mStoryCharacter && mIndex < mTable->emotion.size())
        mStoryCharacter->SetEmotion(static_cast<Emotion>(mTable->emotion[mIndex]));
    SoundManager::PlaySound(kLumiSpeaksSound);
    SetText(mLabel, TextTables::GetText(mTable->stringArray[mIndex]));
    mTyper->Restart();
}

void UITutorialStory::OnTyperEnd() {
    if (mIndex >= LineCount()) return;
    if (mEndSymbol) mEndSymbol->SetActive(true);
    // With three lines this holds at mIndex 2, as soon as the last one is typed out and before it
    // is tapped away.
    if (mIndex + 1 == LineCount() && mCallbackAutoTyperEnd) mCallbackAutoTyperEnd();
}

void UITutorialStory::OnTypeerSkip() {
    // The first tap on a line that is still being typed completes it, and the next one leaves it.
    if (mTyper->IsTyping()) mTyper->Finish();
    else OnNext();
}

void UITutorialStory::OnNext() {
    ++mIndex;
    PlayTyping();
}

} // namespace game
