/*
 * Shows one boss with the guild's logs against it. `SetInfo` copies the record into the popup,
 * sorts the logs, fills the boss part through `ShowBoss` and then starts the list, whose rows read
 * the copy by index.
 */
#include "game/social/raid/UIGuildRaidRecordPopup.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/frame/Ratio.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/raid/UIRaidBossImageHelper.h"
#include "game/social/raid/UIRaidBossSummary.h"
#include "game/social/raid/UIScrollItemGuildRaidRecord.h"
#include "game/tables/lookups/GuildTables.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/GuildRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIGuildRaidRecordPopup) {
    FIELD(mBossIcon);
    FIELD(mBossNameLabel);
    FIELD(mBossRemainHpRatioLabel);
    FIELD(mBoss);
    FIELD(mMemberCountLabel);
    FIELD(mListView);
}

void UIGuildRaidRecordPopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    const auto* record = data.As<Data>();
    // Data of another type closes the popup before anything is read from it.
    if (!record) return Close();
    mRecord = *record;
    // The sort must come before the list starts, because the rows take the first log's damage as
    // the highest. Logs with equal damage keep the order they came in.
    std::ranges::stable_sort(mRecord.logs, std::greater(), &RaidBossLogData::damage);
    ShowBoss();

    mListView->OnUpdateItem = [this](int index, SceneObject& row) {
        row.Get<UIScrollItemGuildRaidRecord>().SetInfo(mRecord.logs[index], mRecord.boss.maxHp,
                                                       mRecord.logs.front().damage);
    };
    mListView->Init(static_cast<int>(mRecord.logs.size()));
}

void UIGuildRaidRecordPopup::ShowBoss() {
    const RaidBossData& boss = mRecord.boss;
    const auto row = GuildTables::GetRaidBossTableByBossId(boss.bossId);
    mBossIcon->SetInfo(boss.bossId);
    mBossNameLabel->SetText(row ? TextTables::GetText(row->name) : "");
    mBossRemainHpRatioLabel->SetText(UIUtils::GetCountPersent(Percent(boss.remainHp, boss.maxHp)));
    mBoss->Show(boss);
    // Logs against guild members: 3 logs in a guild of 20 read "3/20".
    mMemberCountLabel->SetText(
        fmt::format("{}/{}", mRecord.logs.size(), GuildManager::Instance()->GetMyGuildMemberDatas().size()));
}

} // namespace game
