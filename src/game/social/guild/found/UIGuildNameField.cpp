#include "game/social/guild/found/UIGuildNameField.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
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
    mTempGuildName.clear();
    SetText("");
}

std::string UIGuildNameField::Name() const {
    return std::string(Trim(Text()));
}

void UIGuildNameField::OnChangeInputGuildName() {
    if (TextTables::CheckingSpecialText(Text())) SetText(mTempGuildName);
    else mTempGuildName = Text();
}

std::string ComplainAboutGuildName(std::string_view name) {
    if (name.empty()) return std::string(TextTables::GetText(TextId::GuildNameMissing));
    if (TextTables::CheckingEmoji(name) || TextTables::CheckingSpecialText(name))
        return std::string(TextTables::GetText(TextId::ForbiddenWord));
    return UIUtils::ComplainAboutForbiddenWord(name);
}

} // namespace game
