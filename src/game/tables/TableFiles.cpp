/*
 * Describes the data files to the loaders as one constant list. TableStore walks it from top to
 * bottom and picks entries by group, or by record for a configuration file, so the order within a
 * group is the order of reading. The group also settles the source, built-in resources or
 * packages, while the pace settles how a group load spreads over frames. Paths are put together
 * only when a file is read, because some names depend on the country code.
 */
#include "game/tables/TableFiles.h"

#include "game/tables/rows/AttendanceRows.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/EffectRows.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/FilmRows.h"
#include "game/tables/rows/GuildRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/QuestRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/tables/rows/SkillRows.h"
#include "game/tables/rows/StageRows.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tables/rows/TextRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/tables/rows/WindowRows.h"

namespace game {
namespace {

// Makes the entry of a file that fills one Record. Its rows are parsed as ConfigurationData
// whichever record they are for, and TableStore::ReadConfiguration then sets the record's fields
// from them. That method finds the entry by the address of the type description and takes the
// first match, so a second entry for the same record would be passed over.
template <class Record> TableFile ConfigurationFile(TableGroup group, std::string_view name) {
    // The values go by position, so the pace is written out although it is the default: the
    // record's type and its maker come after it.
    return {group,
            name,
            KindOf<ConfigurationData>(),
            TablePace::Whole,
            &RequireWhole(Record::StaticType()),
            KindOf<Record>().make};
}

} // namespace

// Callers may hand over the country code without asking whether the name uses it, since fmt
// ignores surplus arguments: "item.csv" with "en" gives "tables/item.csv".
std::string TableFile::PathFor(std::string_view countryCode) const {
    // The name is no compile-time constant, so fmt can't check it while compiling. A name with a
    // lone brace, or with a second "{}", ends in a format_error here.
    return "tables/" + fmt::format(fmt::runtime(name), countryCode);
}

// The list is built once, at the first call, and its entries keep their addresses.
// TableStore::AddTableSync relies on that, as it holds a pointer to an entry from one step to the
// next.
std::span<const TableFile> AllTableFiles() {
    using enum TableGroup;
    using enum TablePace;
    // Two files of Texts share the kind TextTable, and merging keeps the row that came first: an
    // id in both gets its text from "text_{}.csv", not from "text_server_{}.csv", so their order
    // matters. "sound.csv" and "uiprefab.csv" are listed twice with different kinds, once for the
    // built-in resources and once for the packages. Names are views, so they must be literals or
    // something else that outlives the list.
    static const std::vector<TableFile> files = {
        ConfigurationFile<AccountConfiguration>(Account, "config_account.csv"),
        {SystemTexts, "text_system_{}.csv", KindOf<ResourceTextTable>()},
        {BuiltIn, "sound.csv", KindOf<ResourceSoundData>()},
        {BuiltIn, "uiprefab.csv", KindOf<ResourceUIPrefabTable>()},
        {BuiltIn, "europe.csv", KindOf<EuropeTable>()},
        {BuiltIn, "text_filter_all.csv", KindOf<FilterTable>()},

        {Sounds, "sound.csv", KindOf<SoundData>(), WholeThenWait},
        {Avatars, "avatar.csv", KindOf<AvatarTable>(), WholeThenWait},

        {Stages, "special_schedule.csv", KindOf<ChallengeSchedule>(), WholeThenWait},
        {Stages, "stage_schedule.csv", KindOf<StageScheduleTable>(), WholeThenWait},
        {Stages, "stage_reward.csv", KindOf<StageRewardTable>(), WholeThenWait},
        {Stages, "stage.csv", KindOf<StageMapTable>(), Spread},
        {Stages, "stage_normal.csv", KindOf<NormalStageTable>(), Spread},
        {Stages, "stage_special.csv", KindOf<SpecialStageTable>(), Spread},
        {Stages, "stage_special_reward.csv", KindOf<ChallengeRankingRward>(), Spread},

        {Town, "verirod_table.csv", KindOf<VeriRodTable>()},
        {Town, "verirod_costume.csv", KindOf<VeriRodCostumeTable>()},
        {Town, "debuff_table.csv", KindOf<VeriRodDebuffTable>(), WholeThenWait},
        {Town, "building_table.csv", KindOf<BuildingTable>(), Spread},
        {Town, "randomshop_table.csv", KindOf<RandomShopTable>(), Spread},

        {Blocks, "block.csv", KindOf<BlockData>(), Spread},
        {BlockMatches, "block_match.csv", KindOf<BlockMatchData>()},
        {BlockBlasts, "block_mix_hint.csv", KindOf<BlockMixhintData>()},
        {BlockBlasts, "block_explode_range.csv", KindOf<BlockExplodeRangeData>()},

        {Windows, "uiprefab.csv", KindOf<UIPrefabTable>(), Spread},

        {Fonts, "font.csv", KindOf<ResourceFontTable>(), Spread},
        {Texts, "text_{}.csv", KindOf<TextTable>(), Spread},
        {Texts, "text_server_{}.csv", KindOf<TextTable>(), Spread},

        {Events, "e_bingo_quest.csv", KindOf<QuestBaseTable>(), WholeThenWait},
        {Events, "e_run.csv", KindOf<EventRunTable>()},
        {Events, "e_booster.csv", KindOf<EventBoosterTable>()},
        {Events, "e_bingo_reward.csv", KindOf<EventBingoRewardTable>()},
        {Events, "e_wake.csv", KindOf<EventWakeTable>()},
        {Events, "e_roulette.csv", KindOf<EventRouletteTable>()},
        {Events, "e_marble.csv", KindOf<EventMarble>(), WholeThenWait},
        {Events, "e_marble_board.csv", KindOf<EventMarbleBoard>()},
        {Events, "e_fortune.csv", KindOf<EventFortuneTable>()},
        {Events, "e_capsule.csv", KindOf<EventCapsuleTable>()},
        {Events, "e_florist.csv", KindOf<EventFloristTable>()},
        {Events, "e_magicpot.csv", KindOf<EventMagicpotTable>()},
        {Events, "e_treasure.csv", KindOf<EventTreasureTable>(), WholeThenWait},
        {Events, "e_nightshift.csv", KindOf<EventNightShiftTable>()},
        {Events, "e_nightshift_quest.csv", KindOf<EventNightShiftQuestTable>()},
        {Events, "e_waffle.csv", KindOf<EventWaffleTable>()},
        {Events, "e_waffle_gacha.csv", KindOf<EventWaffleGachaTable>()},
        {Events, "e_block_collect.csv", KindOf<EventBlockCollectTable>(), WholeThenWait},

        ConfigurationFile<SystemConfiguration>(Configuration, "config_BE.csv"),
        ConfigurationFile<ContentsConfiguration>(Configuration, "config_FE.csv"),

        {Skills, "skill.csv", KindOf<SkillTable>()},
        {Skills, "skill_directinggroup.csv", KindOf<SkillDirectingGroupTable>()},
        {Skills, "skill_directing.csv", KindOf<SkillDirectingTable>()},

        {Quests, "quest.csv", KindOf<QuestTable>()},

        {Items, "item.csv", KindOf<ItemTable>()},
        {Items, "gacha.csv", KindOf<GachaTable>()},
        {Items, "package.csv", KindOf<PackageTable>()},
        {Shop, "shop.csv", KindOf<ShopTable>()},

        {Effects, "shake.csv", KindOf<CameraShakeTable>()},
        {Effects, "effect.csv", KindOf<EffectTable>()},

        {Attendance, "return_gift.csv", KindOf<ReturnGiftTable>()},
        {Attendance, "attendance.csv", KindOf<AttendanceTable>()},
        {Attendance, "e_playpass.csv", KindOf<PlayPassTable>()},

        {Stories, "story.csv", KindOf<StoryTable>()},
        {Widgets, "widget_switch.csv", KindOf<GoodsShowWidgetTable>()},

        {Tutorials, "tutorial.csv", KindOf<TutorialTable>()},
        {Tutorials, "tutorialStep.csv", KindOf<TutorialStepTable>()},
        {Tutorials, "tutorialStory.csv", KindOf<TutorialStoryTable>()},
        {Tutorials, "tutorialPage.csv", KindOf<TutorialPageTable>()},

        {Films, "ova.csv", KindOf<OvaTable>()},

        {Guilds, "badge.csv", KindOf<GuildBadgeTable>()},
        {Guilds, "team_language.csv", KindOf<GuildLanguageTable>()},
        {Guilds, "raidBoss.csv", KindOf<RaidBossTable>()},
        {Guilds, "raidLv.csv", KindOf<RaidLevelTable>()},
        {Guilds, "raidReward.csv", KindOf<RaidRewardTable>()},
        {Guilds, "raidBonus.csv", KindOf<RaidBonusTable>()},
        {Guilds, "raid_RankingReward.csv", KindOf<RaidRankingRewardTable>()},
    };
    return files;
}

} // namespace game
