/*
 * Makes one slip at a time in the game's real content and expects the content check to name it. A
 * row of the table becomes a test of its own: the file's text is read, one piece of it is swapped,
 * the result is added as content, and the expected words are sought among the problems that
 * CheckContent answers. Because the rows quote real tables, an edit of the content can make a
 * quoted piece vanish, and then the row needs another place. A separate test does the same for
 * shaders, with a new file that doesn't compile.
 */
#include "inspect/ContentCheck.h"

#include "engine/core/Assets.h"
#include "support/EngineTest.h"

#include <gmock/gmock.h>

namespace inspect {
namespace {

/// One slip of a designer's hand in the game's real content.
struct Slip {
    // Becomes the last part of the test's name, so it must be unique in the table and consist of
    // letters, digits and underscores, as GoogleTest demands.
    const char* what;
    // Path within the content. Unless `right` is empty the file must exist, because its text is
    // read first. The expected message may blame another file: a row lost from tables/skill.csv
    // shows up as a helper without a skill.
    std::string file;
    // The first match in the file is the one that is replaced, so the piece must be long enough to
    // hit the right row. A leading line break ties it to the start of a row: "\n2," finds the row
    // with index 2, but not one with index 12. When it is empty, `wrong` is the whole text even if
    // the content has such a file already. So EventsWithoutRoom leaves six events in
    // server/events.csv and none of the usual ones.
    std::string right; ///< Empty: `wrong` is a new file.
    // Stands where `right` stood. Empty means that the piece is cut out, as for a lost setting or
    // an empty translation. It may bring its own line breaks, which move the lines below it but
    // not the line where the slip begins.
    std::string wrong;
    /// What the check must say. "@" is the file and the line of the slip.
    std::string said;
};

// A row should break one rule and leave the rest of the content as it is. Some slips need numbers
// that work together. In GoldBuysDiamonds, 10 of item 6 buy 500 of item 10, and 1000 of item 10
// buy 25 of item 6, so the 500 are worth 12.5 and the chain gives more than it took. In
// StageBehindTheSchedule the row with the later time ends with stage 10099, and it counts although
// the earlier row reached 10100. "@" fits where the complaint lands on the line of the slip;
// otherwise the place is written out or left away.
const Slip kSlips[] = {
    {"MistypedEnum", "tables/block.csv", "Normal,Green", "Nromal,Green",
     R"(@, column type: "Nromal" is no block type. Did you mean "Normal"?)"},
    {"MistypedColumn", "tables/stage.csv", "difficulty", "dificulty",
     "@, column dificulty: StageMapTable has no such field. Did you mean"},
    {"IdTwice", "tables/stage.csv", "10002,", "10001,", "@, column index:"},
    {"IdZero", "tables/avatar.csv", "\n2,", "\n0,", "@, column index:"},
    {"ListWithoutQuotes", "tables/block_match.csv", "\"{4,4}\"", "{4,4}", "@: this row has"},
    {"NumberTooLarge", "tables/sound.csv", "pop.ogg,1,", "pop.ogg,300,", "@, column bundleLoad:"},
    {"StraightQuote", "tables/text_en.csv", "Just now", "Just \"now\"", "@, column text: a straight quote"},
    {"MistypedSetting", "tables/config_FE.csv", "heartMax", "hartMax",
     "@, column keyword: \"hartMax\" is no setting of this file. Did you mean \"heartMax\"?"},
    {"SettingNamesNoItem", "tables/config_FE.csv", "stagereadyitem,\"{", "stagereadyitem,\"{777,",
     "@, column value: tables/item.csv has no row whose index is 777."},
    {"SettingLost", "tables/config_FE.csv", "\n2,heartMax,5,", "",
     "tables/config_FE.csv: the setting heartMax is missing, and the game needs it."},
    {"SettingOfNothing", "tables/config_FE.csv", "heartRegen,1200", "heartRegen,0",
     "@, column value: this must be at least 1, not 0."},
    {"SettingWithoutEntries", "tables/config_FE.csv", "continueCost,\"{9,15,25}\"", "continueCost,{}",
     "@, column value: this needs an entry."},
    {"HelperWithoutSkill", "tables/skill.csv", "\n1001,", "\n1901,", "helper 1001 has no row in tables/skill.csv."},
    {"RewardThatTakes", "tables/stage_normal.csv", ",1,6,5,0,", ",1,6,-5,0,",
     "@, column rewardCnt: this must be at least 0, not -5."},
    {"HoleInTheStages", "tables/stage_normal.csv", "\n10050,", "\n10950,",
     "there is no stage 10050, so nobody gets here."},
    {"BossWithoutEntrance", "tables/stage.csv", "10081,{81},2", "10081,{81},1",
     "@, column difficulty: level 81 has a boss, and 2 stands for one."},
    {"WeekWithoutChallenge", "tables/special_schedule.csv", "\n7,", "\n57,", "week 7 has no challenge."},
    {"WindowWithoutTemplate", "tables/uiprefab.csv", "\n30013,", "\n39013,",
     "tables/uiprefab.csv: row 30013 is missing: UIWindowStageReady couldn't open."},
    {"UnfairCookie", "tables/gacha.csv", "103102,1031,1", "103102,1031,2",
     "@, column probability: all prizes of this group are equally likely, so this is 1."},
    {"MistypedEvent", "server/events.csv", "BINGO", "BIGNO", "@: this is no kind of event. Did you mean \"BINGO\"?"},
    {"EventWithoutButton", "server/events.csv", "\n6,BINGO", "\n1,ATTENDANCE",
     "server/events.csv: ATTENDANCE has no button: draw art/events/e_attendance.svg."},
    {"EventWithoutKind", "server/events.csv", "\n6,BINGO", "\n2,GOLD",
     "server/events.csv: GOLD has no button: add its line to src/game/events/EventKinds.cpp."},
    {"EventsWithoutRoom", "server/events.csv", "",
     "index,name,week\n3,RUN,2\n4,BOOSTER,2\n10,ROULETTE,2\n13,CAPSULE,2\n14,FLORIST,2\n17,TREASURE,2\n",
     "server/events.csv: week 2 has 6 events, but the lobby room for 5."},
    {"BombsWithoutAPrice", "server/events.csv", "5,BOMB,3,2", "5,BOMB,3,0",
     "server/events.csv: BOMB needs its param1: see docs/tables.md."},
    {"NoticeLeadsToNoScreen", "server/notices.csv", ",STAGE,STAGE,", ",STAGES,STAGE,",
     "server/notices.csv: notice 3: there is no screen \"STAGES\". Did you mean \"STAGE\"?"},
    {"SettingsWithoutALimit", "server/settings.json", "\"newAccountsADay\": 1000,", "",
     "server/settings.json: it replaces the whole file, and lacks newAccountsADay."},
    {"SettingThatLocksAllOut", "server/settings.json", "\"networkPages\": 10000,", "\"networkPages\": 0,",
     "server/settings.json: networkSockets, networkPages, visitorSeconds and frameBytes are at least 1."},
    {"PresentNamesNoItem", "server/settings.json", "2001", "777", "server/settings.json: there is no item 777."},
    {"MailHasNoTitle", "server/settings.json", "20900007", "777", "server/settings.json: there is no text 777."},
    {"ArrowsInARing", "tables/e_marble_board.csv", "1009,SPECIAL,0,1011,1", "1009,FORWARD,2,0,0",
     "@, column parameter: from here the arrows lead around and around."},
    {"UnfairDraw", "tables/gacha.csv", "\n101102,1011,1,", "\n101102,1011,5,",
     "@, column probability: all prizes of this group are equally likely, so this is 1."},
    {"NoSuchText", "tables/avatar.csv", "24000002", "24999999", "@, column name: there is no text 24999999."},
    {"AvatarWithoutItem", "tables/avatar.csv", "\n2,", "\n3,",
     "@, column index: tables/item.csv has no row whose index is 3."},
    {"NoSuchSprite", "tables/item.csv", "icon_heart", "icon_heartt",
     "@, column icon: there is no sprite \"icon_heartt\". Did you mean \"icon_heart\"?"},
    {"NoSuchSound", "tables/stage_normal.csv", "{50}", "{110000077}",
     "@, column bgmSound: builtin/tables/sound.csv has no sound 110000077."},
    {"ClipInAnotherFolder", "tables/sound.csv", "Play,pop", "UI,pop",
     "@, column name: there is no sound clip \"ui/pop\"."},
    {"NoSuchLevel", "tables/stage.csv", "{7}", "{7777}",
     "@, column mapId: there is no drawing content/levels/7777.level."},
    {"IconOnlyOnBoards", "tables/block.csv", "fox,fox_goal", "fox,fox_icon",
     "@, column icon: the lobby shows fox_icon, so it must lie in content/art/goals/."},
    {"ItemOnlyOnBoards", "tables/item.csv", "icon_hammer", "crate_2",
     "@, column icon: the lobby shows crate_2, so it must lie in content/art/goals/."},
    {"NoSuchTemplate", "tables/block.csv", "block_red", "block_rde",
     "@, column resource: there is no file templates/tiles/block_rde.prefab."},
    {"WindowOfTheOtherOrigin", "builtin/tables/uiprefab.csv", "\n10000,0", "\n10000,1",
     "@, column path: there is no file templates/ui/"},
    {"NoSuchFont", "tables/font.csv", "mplus", "mplsu",
     "@, column font_label: there is no file fonts/mplsu. Did you mean \"mplus\"?"},
    {"GiftsThatLeaveTheRing", "tables/attendance.csv", "10003,10004", "10003,10001",
     "@, column next: the gifts have to follow each other in one ring."},
    {"MedalsAddedWrongly", "tables/e_playpass.csv", "103,1,8,24", "103,1,9,24",
     "@, column medalTotal: with this level it takes 25 medals in all."},
    {"CostumeInThePass", "tables/e_playpass.csv", "8,8,10,100,10,300", "8,8,10,100,4011,1",
     "@, column rewardId2: a costume is no prize: who has it already gets nothing."},
    {"EmptyPass", "tables/e_playpass.csv", "", "index,month,medal,medalTotal\n101,1,8,8\n",
     "tables/e_playpass.csv: month 2 has no level, but sells its pass."},
    {"IdInTheWrongTable", "tables/sound.csv", "\n10105,", "\n110000105,",
     "@, column index: the game looks for ids from 110000000 only in builtin/tables/sound.csv."},
    {"TranslationMissing", "tables/text_pt.csv", "1008013,agora mesmo\n", "",
     "tables/text_pt.csv: text 1008013 is missing; tables/text_en.csv has it in line"},
    {"TranslationEmpty", "tables/text_jp.csv", "たった今", "", "@, column text: this text is empty."},
    {"PlaceLost", "tables/text_es.csv", "hace {0} h", "hace (0) h",
     "@, column text: its places to fill are none, but in English {0}."},
    {"LetterNotInFont", "tables/text_en.csv", "Just now", "Déjà vu",
     "@, column text: the font jua lacks these letters: éà"},
    {"BuildingWithoutALevel", "tables/building_table.csv", "62,6,6,0,2,", "62,6,6,0,3,",
     "@, column buildingLevel: its group has no level 2."},
    {"HomeBeforeTheCottage", "tables/building_table.csv", "\n71,7,7,1,1,House,building_townhouse_1,townhouse_1,Big",
     "\n71,7,1,1,1,House,building_townhouse_1,townhouse_1,Small",
     "@, column orderNumber: the first lesson builds the first home, which must be the Cottage."},
    {"CostumeWithoutALook", "tables/verirod_costume.csv", "\n4014,", "\n4099,",
     "column baseId: this costume has no look: verirod_costume.csv needs a row 4014."},
    {"CostumeKeptAsAnother", "tables/item.csv", "icon_nib_royal,1,4014", "icon_nib_royal,1,4011",
     "@, column baseId: a costume is kept as itself: write 4014."},
    {"LookWithoutATemplate", "tables/verirod_costume.csv", "pip_straw,", "pip_starw,",
     "@, column resource: there is no file templates/characters/pip_starw/pip_starw.prefab."},
    {"CostumeThatNobodyWears", "tables/verirod_costume.csv", "pip_straw,", "straw_pip,",
     "@, column resource: it must begin with the name of who wears it, as pip_straw does."},
    {"ShopWithoutOffers", "tables/building_table.csv", "{1,4}", "{9,4}",
     "@, column baseStats: randomshop_table.csv has no group 9."},
    {"FieldWithoutAStart", "builtin/tables/config_account.csv", ",2006", "",
     "builtin/tables/config_account.csv: field 2006 would be dead: nothing stands there."},
    {"FieldTwiceAtTheStart", "builtin/tables/config_account.csv", "1011,1012,2001", "1011,1011,2001",
     "builtin/tables/config_account.csv: a field stands twice in buildingPos."},
    {"CodeLosesItsText", "tables/text_en.csv", "1008013,", "1008099,", "code asks for text 1008013 (JustNow)"},
    {"TextHiddenByAnother", "tables/text_server_en.csv", "11000256,", "1008013,",
     "@, column index: tables/text_en.csv has this id too"},
    {"GapInGroupSizes", "tables/block_match.csv", "{8,11}", "{9,11}", "no Count row covers a group of 8"},
    {"SharedPriority", "tables/block_match.csv", "{8,11}\",3", "{8,11}\",1",
     "@, column priority: line 2 has this priority"},
    {"NoHintPictures", "tables/block_match.csv", "hint_", "hnit_", "@, column icon: there is no sprite \"hnit_"},
    {"NoColumnForNearHits", "tables/block.csv", "nearExplodeMatch", "note",
     "@, column nearExplodeMatch: this column is missing, which would mean Blue."},
    {"NoWordOnCoveringBlasts", "tables/block.csv", "1,None,None,", "1,None,,",
     "@, column overlapExplodeMatch: an empty cell doesn't mean \"none\" here."},
    {"HammerWithoutATile", "tables/skill.csv", "InputId", "InputLoc",
     "@, column targetMainType: a bare position gives"},
    {"UnreadableSkillTarget", "tables/skill.csv", "{Normal}", "{Blue}",
     "@, column targetValue: \"Blue\" is no block type"},
    {"WindowSwitchedTwice", "tables/widget_switch.csv", "", "index,prefabName\n1,lobby\n2,shop\n3,lobby\n",
     "tables/widget_switch.csv:4, column prefabName: line 2 has \"lobby\" too"},
    {"UnequalLists", "tables/package.csv", "", "index,content,count\n1,{5},{1}\n2,\"{5,6}\",{1}\n",
     "tables/package.csv:3, column count: count needs one entry for each in content: 2, not 1."},
    {"UnequalSettings", "builtin/tables/config_account.csv", "itemCountInit,\"{", "itemCountInit,\"{1,",
     "@, column value: itemCountInit needs one entry for each in itemIdInit"},
    {"StartingItemOfAnotherStack", "tables/item.csv", "special_row,1,1001,", "special_row,1,1002,",
     "item 1001 is kept as 1002"},
    {"StageNumberedAsPlayersDo", "tables/stage_normal.csv", "\n10001,", "\n1,",
     "@, column index: stage 1 has the index 10001, and so on."},
    {"StarWithoutAScore", "tables/stage_normal.csv", "{200,2200,3150}", "{200,2200}",
     "@, column starScore: this needs a score for each of 3 stars."},
    {"ListPartedBySemicolons", "tables/stage_normal.csv", "{200,2200,3150}", "{200;2200;3150}",
     "@, column starScore: \"{200;2200;3150}\" is no list. Write it like \"{1,2,3}\"."},
    {"StarsThatFall", "tables/stage_normal.csv", "\"{", "\"{999999,", "@, column starScore: these must rise"},
    {"StageThatNeverOpens", "tables/config_BE.csv", "", "index,keyword,value\n1,mainStageRange,\"{10001,10005}\"\n",
     "column index: this stage never opens: mainStageRange in config_BE.csv ends with 10005."},
    {"StageBehindTheSchedule", "tables/stage_schedule.csv", "index,openStage,openTime\n",
     "index,openStage,openTime\n1,10100,2000000000\n2,10099,2100000000\n",
     "column index: this stage never opens: the latest row of stage_schedule.csv ends with 10099."},
    {"NoMoves", "tables/stage_normal.csv", "Moves,", "Moves,-", "@, column limitValue:"},
    {"ColourCutShort", "tables/block.csv", "#43c06d", "#43c06", "@, column scoreColor:"},
    {"StraightApostrophe", "tables/text_en.csv", "Just now", "It's now", "@, column text: a straight apostrophe"},
    {"StrayBrace", "tables/text_en.csv", "Just now", "Just {now}", "@, column text: a brace here"},
    {"Semicolons", "tables/shake.csv", "", "index;duration\n1;2\n", "@: the cells must be parted by commas."},
    {"NoSuchFallbackFont", "fonts/roles.txt", "quicksand", "quiksand", "@: there is no file fonts/quiksand.otf"},
    {"BrokenBoardTuning", "builtin/puzzle_conf.json", "popStagger", "popStager", "@: popStager: there is no such"},
    {"TemplateText", "builtin/templates/ui/dialog_common.prefab", "120100001", "29999999", "there is no text 29999999"},
    {"LessonOnAnotherLevel", "tables/tutorial.csv", "600900,4,10009", "600900,4,10005",
     "@, column className: level 5 needs a rainbow in column 4, row 3."},
    {"LessonWithoutWindow", "tables/tutorial.csv", "IngameTutorial4", "UIWindowToast",
     "@, column className: \"UIWindowToast\" is no window of a lesson."},
    {"StepOfTheWrongType", "tables/tutorialStep.csv", "6006031,3", "6006031,2", "@, column dialogue: there is no"},
    {"LetterWithoutLegend", "templates/ui/help/crate.prefab", "y111g", "yQ11g", "the legend doesn't explain \"Q\"."},
    {"ShortRowOfASlide", "templates/ui/help/crate.prefab", "bgyry", "bgyr",
     "\"bgyr\" must be as long as its slide's first row."},
    {"StrayTable", "tables/blocks.csv", "", "index\n",
     "tables/blocks.csv: the game reads no such table. Did you mean \"tables/block.csv\"?"},
    {"CouponWithTheCodeOfAnother", "server/coupons.csv", "3,COCOA", "3,Hello Lumi",
     "server/coupons.csv: coupon 3, Hello Lumi: an earlier row has this code"},
    {"StrayFileOfTheServer", "server/coupon.csv", "", "index\n",
     "server/coupon.csv: the server reads no such file. Did you mean \"server/coupons.csv\"?"},
    {"GoldBuysDiamonds", "tables/shop.csv", "",
     "index,itemId,itemCount,moneyType,price\n1,10,500,6,10\n2,6,25,10,1000\n",
     "a chain of trades that begins here turns 10 of item 6 into 12.5."},
    {"DrawReturnsMore", "tables/config_FE.csv", "verirodExchangeValue,10", "verirodExchangeValue,21",
     "@, column value: a chain of trades"},
    {"GiftWithoutLimit", "tables/shop.csv", "10,0,Day,1", "10,0,None,1", "@, column limitType: an offer that costs no"},
    {"LimitThatIsNeverCounted", "tables/shop.csv", "201,2,1,", "201,2,2,", "@, column onSale: purchases count"},
    {"AdThatIsNeverShown", "tables/shop.csv", "202,2,1,", "202,7,1,", "@, column moneyType: only"},
    {"OfferOfLessThanNothing", "tables/shop.csv", "shop_gold_heap,10,500", "shop_gold_heap,10,-500",
     "@, column itemCount:"},
    {"PriceThatPays", "tables/shop.csv", "10,0,Day,1", "10,-5,Day,1", "@, column price:"},
    {"PromisedAndNotGiven", "tables/attendance.csv", "10002,1,1,1,10,100", "10002,1,1,1,10,0",
     "@, column rewardCount: rewardId names item"},
    {"PrizesForNothing", "tables/e_magicpot.csv", "1010,10,", "1010,0,",
     "@, column gachaPrice: this must be at least 1"},
    {"WellWithoutEnd", "tables/building_table.csv", "{2,43200}", "{2,0}",
     "@, column baseStats: its seconds from gift to gift must be at least 1."},
    {"OverAtOnce", "tables/item.csv", ",0,1,1800,", ",0,1,0,", "@, column limitTime: it would be over at once"},
    {"TicketOutOfReach", "tables/config_FE.csv", "\"{2,5,8}\"", "\"{2,50,8}\"",
     "@, column value: these must rise from step to step."},
    {"TicketThatPromisesTwo", "tables/config_FE.csv", "eMarbleProvision,\"{1,1,1}\"", "eMarbleProvision,\"{1,2,1}\"",
     "@, column value: each ticket gives one, so it must show 1."},
    {"PackageWithoutContents", "tables/package.csv", "5001,", "5009,", "column package: a package has"},
    {"QuestThatIsNeverDone", "tables/quest.csv", "Attend,1,0,0,1,", "Attend,1,0,0,2,", "@, column require: a day has"},
    {"QuestForABlockThatNeverCounts", "tables/quest.csv", "DestroyBomb,4,0,0,", "DestroyObstacle,4,2,402,",
     "@, column target: block 402 never counts for this subType. It counts as 401: write that."},
    {"QuestThatCallsABlockAnItem", "tables/quest.csv", "Destroy,3,2,101", "Destroy,3,3,101",
     "@, column targetType: there is no item 101."},
    {"QuestForNoItem", "tables/quest.csv", "GetItem,5,3,10,", "GetItem,5,1,99,", "@, column target: tables/item.csv"},
    {"QuestsOwnRewardInTheList", "tables/quest.csv", ",6,3,1,", ",6,3,0,", "@, column sortTop:"},
    {"PatchMissing", "tables/e_bingo_quest.csv", "\n2005,", "\n2010,", "@, column index: a day's nine quests"},
    {"RewardOfAnotherLine", "tables/e_bingo_reward.csv", "{1001,1002,1003}", "{1001,1002,1004}",
     "@, column questList: by `rewardBox`"},
    {"BrokenTemplate", "builtin/templates/ui/x.prefab", "", "<Object>\n<SpriteRenderer spirte='lumi'/></Object>",
     "builtin/templates/ui/x.prefab:2:"},
    {"BrokenAnimation", "templates/tiles/x.anim", "", "<Controller>\n<State", "templates/tiles/x.anim:2:"},
    {"BrokenConfiguration", "builtin/game_conf.json", "\"mFpsLog\"", "\"mFPSLog\"",
     "@: mFPSLog: there is no such member."},
};

// GoogleTest makes a new fixture object for each slip, and a failure names the slip concerned
// instead of stopping the others. The slips come from INSTANTIATE_TEST_SUITE_P below; without it
// none of them would run.
class ContentCheckTest : public EngineTest, public testing::WithParamInterface<Slip> {};

TEST_P(ContentCheckTest, Names) {
    const Slip& slip = GetParam();
    // This is a copy, so the swap below changes the test's own text and not what the assets hold.
    // A slip with an empty `right` starts from an empty text and doesn't read the file, which may
    // not exist.
    std::string text = slip.right.empty() ? "" : *Assets::Get().Read(slip.file);
    // Searching for an empty piece succeeds at 0, so new files pass the following assertion and
    // need no branch of their own.
    const size_t place = text.find(slip.right);
    // It has to be an ASSERT: with no place found, `replace` below would throw instead of telling
    // which file has changed.
    ASSERT_NE(place, std::string::npos) << slip.file << " has changed: pick another place for this slip.";
    std::string said = slip.said;
    if (said.starts_with('@')) said.replace(0, 1, fmt::format("{}:{}", slip.file, LineAt(text, place + 1)));
    // `replace` changes `text` in place and answers it, so the file is added with its slip. This
    // has to come before CheckContent, which would otherwise see the content without it.
    AddContent(slip.file, text.replace(place, slip.right.size(), slip.wrong));

    std::string lines;
    // One slip can cause several complaints, for instance when other tables point to the row that
    // vanished. Joining them into one text lets the expected words stand in whichever problem has
    // them, and a failure then prints the full list.
    for (const Problem& problem : CheckContent()) lines += problem.ToString() + '\n';
    // A part of a message is enough, so `said` may end early, as "@, column index:" does, where
    // the rest of the wording doesn't matter. The test doesn't demand that the slip is the only
    // problem. On the other hand, a `said` that is too short could match a complaint about
    // something else, so it should at least name the file, the column or the value.
    EXPECT_THAT(lines, testing::HasSubstr(said));
}

using ShaderCheckTest = EngineTest;

TEST_F(ShaderCheckTest, NamesWhatTheDriverRefuses) {
    AddContent("shaders/Typo.frag", "vec4 Shade() {\n    retrun tint;\n}\n");
    const std::vector<Problem> problems = CheckShaders();
    // One problem means that the mistake is reported once and that the shaders which the game
    // already has give no complaint. It is an ASSERT because the next line reads the first entry,
    // which an empty list doesn't have.
    ASSERT_EQ(problems.size(), 1u);
    // Compares no more than the file and the line, since the words after them depend on the
    // graphics driver.
    EXPECT_THAT(problems[0].ToString(), testing::StartsWith("shaders/Typo.frag:2:"));
}

INSTANTIATE_TEST_SUITE_P(, ContentCheckTest, testing::ValuesIn(kSlips),
                         [](const auto& slip) { return slip.param.what; });

} // namespace
} // namespace inspect
