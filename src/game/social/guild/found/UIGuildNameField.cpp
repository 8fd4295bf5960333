/*
 * Guards the typing of a guild name and judges the finished one. Each change is either remembered
 * as accepted or undone by putting back the last accepted text.
 */
#include "game/social/guild/found/UIGuildNameField.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/text/Unicode.h"
#include "game/patch/PatchManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/util/ForbiddenWords.h"

namespace game {

DESCRIBE(UIGuildNameField) {}

void UIGuildNameField::OnCreated() {
    TextField::OnCreated();
    onChange.Add(*this, [this] { OnChangeInputGuildName(); });
}

void UIGuildNameField::Clear() {
    // Forgotten too, or a refused character could bring back a name from an earlier opening.
    mTempGuildName.clear();
    SetText("");
}

std::string UIGuildNameField::Name() const {
    return Composed(Trim(Text()));
}

void UIGuildNameField::OnChangeInputGuildName() {
    // If "Ab" was accepted and the next change adds a refused character, the field returns to
    // "Ab".
    if (TextTables::CheckingSpecialText(Text())) SetText(mTempGuildName);
    else mTempGuildName = Text();
}

std::string ComplainAboutGuildName(std::string_view name) {
    // The first check that fails supplies the complaint, so the order decides which one the player
    // reads.
    if (name.empty()) return std::string(TextTables::GetText(TextId::GuildNameMissing));
    if (TextTables::CheckingSpecialText(name)) return std::string(TextTables::GetText(TextId::ForbiddenWord));
    if (std::string complaint = PatchManager::Instance()->ComplainAboutLetters(name); !complaint.empty())
        return complaint;
    return UIUtils::ComplainAboutForbiddenWord(name);
}

} // namespace game
