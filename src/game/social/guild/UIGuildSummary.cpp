/*
 * Fills a template's badge, name and optional labels from a guild. A ranking entry is first turned
 * into a `GuildData`, so both kinds take the same path. Badges and language names are looked up in
 * tables by static functions, which work without a summary.
 */
#include "game/social/guild/UIGuildSummary.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/protocol/GuildBodies.h"
#include "game/save/Settings.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/GuildRows.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIGuildSummary) {
    FIELD(mGuildBadge);
    FIELD(mGuildName);
    FIELD(mGuildMemberCount).Optional();
    FIELD(mGuildScore).Optional();
    FIELD(mLanguage).Optional();
    FIELD(mMemo).Optional();
    FIELD(mLockIcon).Optional();
}

void UIGuildSummary::Show(const GuildData& guild) {
    ShowBadge(*mGuildBadge, guild.badge);
    mGuildName->SetText(guild.name);
    if (mGuildMemberCount)
        mGuildMemberCount->SetText(fmt::format("{}/{}", guild.memberCnt, Settings().teamMemberLimit));
    if (mGuildScore) mGuildScore->SetText(UIUtils::GetCountComma(guild.point));
    if (mLanguage) mLanguage->SetText(LanguageCode(guild.language));
    if (mMemo) mMemo->SetText(guild.memo);
    // Join type 0 shows no lock, any higher one does.
    if (mLockIcon) mLockIcon->SetActive(guild.joinType > 0);
}

void UIGuildSummary::Show(const GuildRankData& guild) {
    // Fields not named here, such as the memo, keep their defaults.
    Show(GuildData{.id = guild.id,
                   .name = guild.name,
                   .memberCnt = static_cast<int16_t>(guild.memberCnt),
                   .point = guild.point,
                   .badge = guild.badge,
                   .joinType = guild.joinType,
                   .language = guild.language});
}

void UIGuildSummary::ShowBadge(Picture& picture, int badge) {
    // A badge without a row hides the picture, which would otherwise keep the sprite of the guild
    // shown before.
    const auto row = TableStore::GetNullableData<GuildBadgeTable>(badge);
    picture.Object().SetActive(row != nullptr);
    if (row) picture.SetSprite(row->resources);
}

std::string UIGuildSummary::LanguageCode(int language) {
    // Row ids are one higher than the guild's number: language 0 reads row 1.
    return ToUpper(TableStore::GetData<GuildLanguageTable>(language + 1)->code);
}

std::string UIGuildSummary::LanguageName(int language) {
    return TableStore::GetData<GuildLanguageTable>(language + 1)->language;
}

} // namespace game
