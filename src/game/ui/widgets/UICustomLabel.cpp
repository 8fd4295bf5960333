/*
 * Writes the table text for the label's id when that id changes, and again at each
 * `EventLangueChange`.
 */
#include "game/ui/widgets/UICustomLabel.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/tables/lookups/TextTables.h"

namespace game {

DESCRIBE(UICustomLabel) {
    type.Field("StringKey", &Self::mStringKey);
}

void UICustomLabel::SetStringKey(int textId) {
    if (std::exchange(mStringKey, textId) != textId) ReplaceText();
}

void UICustomLabel::ReplaceText() {
    if (mStringKey >= 0) SetText(TextTables::GetText(mStringKey));
}

void UICustomLabel::OnCreated() {
    UILocailLabel::OnCreated();
    FollowLanguage();
}

void UICustomLabel::OnActivated() {
    UILocailLabel::OnActivated();
    FollowLanguage();
}

void UICustomLabel::FollowLanguage() {
    // Creation and activation both come here, so this keeps a label from listening twice. Once the
    // reference is empty, the next activation listens again and fetches the text anew.
    if (mListeningLife) return;
    mListeningLife = this;
    UIEvent::AddEvent<EventLangueChange, &Self::ReplaceText>(*this);
    ReplaceText();
}

} // namespace game
