/*
 * Describes, field by field, the records that configuration files fill: what a new account gets,
 * the rules of the board, and the numbers for everything around it. Each FIELD names a member of
 * the struct in the header, and Means attaches a unit, a lowest value, or the table that a number
 * points into. Nothing here computes anything; the texts tell how the numbers are read elsewhere.
 * Fields that are not used or set aside are described too, since files may still set them.
 */
#include "game/tables/rows/ConfigurationRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

// What a value means hangs on the field that keyword names, so meanings are given in the three
// records below and not here.
DESCRIBE(ConfigurationData) {
    FIELD(index);
    FIELD(keyword);
    FIELD(value);
}

DESCRIBE(AccountConfiguration) {
    FIELD(heartInit).Means(means::AtLeast(0));
    FIELD(goldInit).Means(means::AtLeast(0));
    FIELD(diaInit).Means(means::AtLeast(0));
    FIELD(starInit).Means(means::AtLeast(0));
    FIELD(avatarInit).Means(means::Row("AvatarTable"));
    // Runs side by side with itemCountInit: {11, 12} with {5, 1} gives five of item 11 and one of
    // item 12. An entry added to one list needs its partner at the same place in the other.
    FIELD(itemIdInit).Means(means::Item());
    FIELD(itemCountInit).Means(means::AtLeast(0, "how many of each in itemIdInit"));
    FIELD(buildingInit).Means(means::Row("BuildingTable"));
    // Zone 2, number 15 is 2 x 1000 + 15 = 2015. A number within a zone has to stay below 1000, or
    // it reads as a field of the next zone.
    FIELD(buildingPos).Means("field of each in buildingInit: zone x 1000 + number");
}

DESCRIBE(SystemConfiguration) {
    // Both ends are rows of NormalStageTable. Stages added after the last one lie outside the
    // range until the second number is raised.
    FIELD(mainStageRange).Means(means::Saying("{first, last}", means::Needed(means::Row("NormalStageTable"))));
    // Both this and awardBonusScore are paid per turn: with 5 turns left, 10 and 200 give 50 gold
    // and 1000 score. The gold may be 0, while the score starts at 1.
    FIELD(fomulaGold).Means(means::AtLeast(0, "gold for each turn left"));
    FIELD(awardBonusScore).Means(means::AtLeast(1, "score for each turn left"));
    FIELD(awardSpecialBlocks)
        .Means(
            means::Saying("set aside: after a win each turn left becomes one of these", means::Needed(means::Block())));
    FIELD(regenLimitCount).Means(means::AtLeast(1, "times that a stuck board gets new colours before the try is lost"));
    FIELD(mirelleTurnA).Means("moves or seconds left from which on Lumi looks worried");
    FIELD(clearADDailyCnt).Means("set aside: times a day that a win offers gold for an advertisement; 0: no limit");
    FIELD(clearADGold).Means("set aside: gold for that advertisement");
    FIELD(puzzleBlockSize).Means("set aside: width of a cell, in UI units");
    FIELD(puzzleMaxWidth).Means("set aside: most cells in a row");
    FIELD(puzzlePhaseDistance).Means("set aside: UI units between the boards of two phases");
    FIELD(rainbowSpecialBlocksRatio)
        .Means("share of all colour blocks that a rainbow turns into special ones; 0 is 0.2");
    FIELD(rainbowSpecialBlocksCount).Means("most blocks that a rainbow turns so; 0 is 7");
    // One list plays two parts: it names the pieces that set the effect off and the pieces that
    // come out of it. Adding a block here changes both.
    FIELD(rainbowSpecialBlocksMatchs)
        .Means(means::Saying("joined with one of these, a rainbow makes any of them", means::Needed(means::Block())));
    // Counts and scores share four places in the same order. With counts {10, 20, 30, 40}, a move
    // that breaks 25 pieces is past the second but short of the third, so it earns Great and the
    // second score.
    FIELD(complimentComboCounts).Means("pieces broken by one move that earn a {Good, Great, Excellent, Awesome}");
    FIELD(complimentComboScores).Means("points for a {Good, Great, Excellent, Awesome}");
    // Three fields make one bonus: contsDefeatsCntRange sets its start, this one the length of a
    // step, and contsDefeatsBonusProb the gain. With {5, 20} the weight grows by 5 a step and
    // stays at 20 from the fourth step on.
    FIELD(contsDefeatsCnt).Means("defeats in a row for each step of the bonus");
    FIELD(contsDefeatsCntRange).Means("defeats in a row at which the bonus starts");
    FIELD(contsDefeatsBonusProb).Means("weight that one colour gains: {for each step, at most}");
    // From here to the end of the record, a new value changes nothing in play.
    FIELD(maxStageLv).Means("not used");
    FIELD(staminaRegen).Means("not used");
    FIELD(fomulaLink).Means("not used");
    FIELD(fomulaResult1).Means("not used");
    FIELD(fomulaResult2).Means("not used");
    FIELD(puzzleMaxHeight).Means("not used");
    FIELD(awardSpecialTimeNumber).Means("not used");
    FIELD(mirelleTurnB).Means("not used");
    FIELD(awardRatioRevise).Means("not used");
    FIELD(exchangeTime).Means("not used");
    FIELD(skillCharge).Means("not used");
}

DESCRIBE(ContentsConfiguration) {
    FIELD(heartMax).Means(means::AtLeast(1));
    // One heart at a time: with heartMax 5 and 1800 here, going from none to full takes 5 x 1800 =
    // 9000 seconds. Raising heartMax alone therefore lengthens the full wait.
    FIELD(heartRegen).Means(means::AtLeast(1, "seconds for one heart"));
    FIELD(heartUnlimit).Means(means::Saying("endless hearts", means::Needed(means::Item())));
    // Fields worded like this hold the stage that must be won, not the first one with the feature:
    // at 20, it comes once stage 20 is cleared, not when it is reached.
    FIELD(presentStartLevel).Means("stage whose clearing brings notices and the Sunday present");
    FIELD(noticeLobbyOpen).Means("stage whose clearing opens the lobby, and brings continues");
    // With {10, 20, 30} the fourth continue costs 30, as does each later one, so the list can be
    // shorter than continueLimit.
    FIELD(continueCost)
        .Means(means::Saying("of the first continue, the second ...; the last price goes on",
                             means::AtLeast(1, means::PriceIn("diamonds"))));
    FIELD(continueLimit).Means("continues in one try");
    // A continue has two sizes, one in moves and one in seconds. A change to what the price buys
    // has to look at both.
    FIELD(continueExtraTurn).Means(means::AtLeast(1, "moves that a continue gives"));
    FIELD(continueExtraTime).Means(means::AtLeast(1, "seconds that a continue gives"));
    FIELD(stagereadyitem).Means(means::Saying("helpers before a stage", means::Needed(means::Item())));
    FIELD(ingamestageitem).Means(means::Saying("helpers in a stage", means::Needed(means::Item())));
    FIELD(starRewardCount).Means("set aside: stars for a draw after a win");
    FIELD(challengeStart).Means("stage whose clearing opens the weekly challenge");
    FIELD(maxChallengeStep).Means(means::AtLeast(1, "stages of a week's challenge"));
    FIELD(specialRefreshTime).Means("seconds before the ranking may be refreshed by hand");
    FIELD(specialRankingRefreshTime).Means("seconds before the ranking is fetched again by itself");
    FIELD(challengeTitleString).Means(means::Saying("title of the mail with a ranking's prize", means::Text()));
    FIELD(loadingTipMax).Means("number of loading pictures");
    FIELD(timezoneChange).Means("days between two changes of the time zone");
    // The list is one pair, an item and its amount, unlike continueCost, where each entry is a
    // price of its own.
    FIELD(nameChangeCost).Means(means::ItemAndAmount());
    FIELD(nameChangeFreeCount).Means("changes of the name that are free");
    FIELD(accountLinkReward).Means(means::ItemAndAmount());
    FIELD(returnLoginPage).Means("seconds of offline play after which going online says so first");
    FIELD(comIndicator).Means("seconds before the busy indicator shows");
    // A larger value acts as 10: with 30 the indicator still gives up after 10 seconds.
    FIELD(platformTimeOut).Means("seconds after which the busy indicator gives up, at most 10");
    FIELD(webRequestTimeOut).Means("seconds that the server has for an answer");
    FIELD(reWebRequestTimeOut).Means("set aside: seconds for the answer to a repeated request");
    FIELD(checkDisk).Means("free megabytes below which the lobby warns");
    FIELD(noticeLink).Means("web address");
    FIELD(friendStart).Means("stage whose clearing opens friends");
    FIELD(friendMax).Means(means::AtLeast(1));
    FIELD(friendMaxSns).Means("most friends from a social network");
    FIELD(friendMaxSnsReward).Means("set aside: gold for having friendMaxSns friends");
    FIELD(friendSendMax).Means("hearts a day");
    FIELD(friendInviteReceiveMax).Means(means::AtLeast(1, "invitations that can wait for an answer"));
    FIELD(friendInviteFb).Means("set aside: text of an invitation");
    FIELD(teamStart).Means("stage whose clearing opens guilds");
    FIELD(teamMakeCost).Means(means::ItemAndAmount());
    FIELD(teamNameChangeCost).Means(means::ItemAndAmount());
    FIELD(teamMemberLimit).Means(means::AtLeast(1));
    FIELD(teamHeartCoolTime).Means("seconds between two requests for hearts");
    // The text counts the fields below it, from translateAddress to translateRegionHeader. A field
    // put in among them would make it point at the wrong ones.
    FIELD(translateOnOff).Means("1 offers to translate a guild's chat, by the service that the next five name");
    FIELD(translateAddress).Means("web address");
    FIELD(translateKey).Means("key of that service, a secret");
    FIELD(translateKeyHeader).Means("header that carries translateKey");
    FIELD(translateRegion).Means("where the service stands");
    FIELD(translateRegionHeader).Means("header that carries translateRegion");
    FIELD(freeGold).Means(means::Saying("set aside", means::Row("ShopTable")));
    // This is an item, while adremovePackageIndex is a row of ShopTable. Both stand for the same
    // benefit, but a number from one table means nothing in the other.
    FIELD(adRemove).Means(means::Saying("no advertisements between stages", means::Needed(means::Item())));
    FIELD(adremovePackageIndex)
        .Means(means::Saying("no advertisements, as the lobby offers it", means::Row("ShopTable")));
    FIELD(advanceReservation).Means(means::Saying("a purchase that any account may collect", means::Row("ShopTable")));
    FIELD(beginnerPackageIndex).Means(means::Saying("the welcome basket", means::Row("ShopTable")));
    FIELD(beginnerPackageStart).Means("stage whose clearing brings the welcome basket");
    // Counted in seconds, so an offer of one day is 24 x 3600 = 86400.
    FIELD(beginnerPackageTime).Means("seconds for which the welcome basket is offered");
    FIELD(startAdLimit).Means("stage whose clearing begins the advertisements between stages");
    FIELD(adTimeLimit).Means(means::AtLeast(1, "seconds from one advertisement between stages to the next"));
    FIELD(continueCommercial).Means("continues a day for an advertisement");
    FIELD(adGameHeartCount).Means("hearts a day for an advertisement");
    FIELD(adBoostMainCnt).Means("boosts a day for an advertisement");
    FIELD(adBoostOpenStage).Means("stage whose clearing brings the boost for an advertisement");
    FIELD(adBoostSpecialBlock).Means(means::Saying("the boost puts in one of these", means::Needed(means::Block())));
    FIELD(adBoostScoreProb).Means("not used: share of the score that an advertisement would add");
    FIELD(adMemorylimitAOS).Means("megabytes up to which a phone counts as short of memory");
    // Loading and showing are timed one after the other: with 10 here and 5 in adShowTimeOut, the
    // wait can reach 15 seconds.
    FIELD(adRequestTimeOut).Means("seconds that an advertisement may take to load");
    FIELD(adShowTimeOut).Means("seconds that a loaded advertisement may take to show");
    // One number serves in two places, so the item and the shop entry must carry the same index;
    // changing one alone parts them.
    FIELD(attendanceId)
        .Means(means::Saying("the golden pass, also its index in shop.csv", means::Needed(means::Item())));
    FIELD(playpassTicket).Means(means::Saying("the pass's medals", means::Needed(means::Item())));
    // The number is looked up in the column type of GachaTable, not in its index, so it names the
    // kind of draw and not a single row.
    FIELD(eTreasureGacha)
        .Means(means::Saying("prizes of the treasure isle", means::Needed(means::Row("GachaTable", "type"))));
    FIELD(eBoosterMax).Means(means::AtLeast(1, "steps of the streak of wins"));
    // Each entry is one ticket, and the numbers are totals for the day: {3, 6, 10} brings the
    // third ticket at ten stages, not at 3 + 6 + 10. eRouletteProvision then has to hold as many
    // entries, {1, 1, 1}.
    FIELD(eRouletteRequire).Means(means::AtLeast(1, "stages played in a day at which each ticket comes"));
    FIELD(eRouletteProvision).Means("what each ticket shows: always 1, since it gives one spin");
    FIELD(eMarbleRequire).Means(means::AtLeast(1, "missiles set off in a day at which each ticket comes"));
    FIELD(eMarbleProvision).Means("what each ticket shows: always 1, since it gives one die");
    FIELD(eCapsuleRequire).Means(means::AtLeast(1, "quest rewards collected in a day at which each turn comes"));
    // Each entry brings a portion of the same size. With {50, 120} and an eMagicpotCount of 5, 120
    // blocks bring 2 x 5 = 10 reagent. Blocks popped in a lost stage do not count.
    FIELD(eMagicpotRequire)
        .Means(means::AtLeast(1, "blocks popped in the day's won stages at which each portion of reagent comes"));
    FIELD(eMagicpotCount).Means(means::AtLeast(1, "reagent in a portion"));
    FIELD(bombReward)
        .Means(means::Saying("prizes of the BOMB event", means::Needed(means::Row("RandomShopTable", "shopGroup"))));
    FIELD(delayTimeAfterRecover).Means("seconds without a new ailment after a cure");
    FIELD(delayTimeAfterReceive).Means("seconds without a new ailment after its gold is collected");
    FIELD(recoveryDelay).Means("seconds between two cures for an advertisement");
    FIELD(debuffTutorialIdex).Means(means::Saying("lesson of the first ailment", means::Row("TutorialTable")));
    FIELD(verirodEventUpdateTime).Means(means::AtLeast(1, "seconds between two gains of happiness"));
    // The two rates build on each other: at 70 here and 60 in verirodFowardRate, a resident idles
    // 30 times in 100 and walks on in the same direction 0.7 x 60 = 42 times.
    FIELD(verirodMoveRate).Means("percent of the times that a resident walks rather than idles");
    FIELD(verirodFowardRate).Means("percent of a resident's walks that go on in the same direction");
    FIELD(minipimidleTimeControl).Means("seconds that a resident idles");
    // The place in the list is the number of the voyage that day, and each entry is a shopGroup of
    // RandomShopTable, not the index of a row.
    FIELD(vesselsReward)
        .Means(means::Saying("gifts of a day's first voyage, its second ...",
                             means::Needed(means::Row("RandomShopTable", "shopGroup"))));
    FIELD(refreshBaseTime).Means(means::AtLeast(1, "seconds after which the town shop has new offers"));
    FIELD(refreshDelay).Means("seconds between two refreshes of the town shop by hand");
    FIELD(refreshType).Means(means::Needed(means::Item()));
    // The price climbs with each refresh: at 100, with a refreshIncreaseValue of 20, the third
    // costs 100 + 2 x 20 = 140. Both are counted in the item that refreshType names, so changing
    // that item changes what both are worth.
    FIELD(refreshValue).Means(means::PriceInItemOf("refreshType"));
    FIELD(refreshIncreaseValue)
        .Means(means::Saying("on top for each refresh before", means::PriceInItemOf("refreshType")));
    FIELD(baseVerirodIndex)
        .Means(means::Saying("stands in for a missing one", means::Needed(means::Row("VeriRodCostumeTable"))));
    FIELD(costumeRandomshopGroup)
        .Means(
            means::Saying("what the wardrobe draws from", means::Needed(means::Row("RandomShopTable", "shopGroup"))));
    // A player who has both pays with the ticket first; verirodGachaType and its value come in
    // once no ticket is left.
    FIELD(goldGachaTicket)
        .Means(means::Saying("pays for a draw of the wardrobe before verirodGachaType does",
                             means::Needed(means::Item())));
    FIELD(verirodGachaType).Means(means::Needed(means::Item()));
    FIELD(verirodGachaValue).Means(means::AtLeast(1, means::PriceInItemOf("verirodGachaType")));
    // A costume drawn twice is not kept twice: the second turns into verirodExchangeValue of this
    // item.
    FIELD(verirodExchangeType)
        .Means(means::Saying("given for a costume that the player has", means::Needed(means::Item())));
    FIELD(verirodExchangeValue).Means(means::AtLeast(1, "how many of verirodExchangeType"));
    // The fields from here on have no effect whatever they are set to; some resemble live ones,
    // such as continueCostGold beside continueCost.
    FIELD(continueCostGold).Means("not used");
    FIELD(requestDivideCount).Means("not used");
    FIELD(gachaPriceGold).Means("not used");
    FIELD(gachaPriceDia).Means("not used");
    FIELD(charSynthRequire).Means("not used");
    FIELD(allowance).Means("not used");
    FIELD(allowance2).Means("not used");
    FIELD(friendInviteReceiveValid).Means("not used");
    FIELD(subMissionRegen).Means("not used");
    FIELD(subMission).Means("not used");
    FIELD(charSynthGold).Means("not used");
    FIELD(continueLimitTime).Means("not used");
    FIELD(ovaUrl).Means("not used");
    FIELD(freeGachaTime).Means("not used");
    FIELD(eventStart).Means("not used");
    FIELD(themeChangeCost).Means("not used");
    FIELD(freeGoldCount).Means("not used");
    FIELD(charAniResource).Means("not used");
    FIELD(imagineThemes).Means("not used");
    FIELD(specialMission).Means("not used");
    FIELD(friendSuggest).Means("not used");
    FIELD(specialMissionExpireItem).Means("not used");
    FIELD(subtitlesPath).Means("not used");
    FIELD(subtitlesOpening).Means("not used");
    FIELD(offlineModeWaitingTime).Means("not used");
    FIELD(adBoostSpecialCnt).Means("not used");
    FIELD(adPieceDailyCnt).Means("not used");
    FIELD(adPieceReward).Means("not used");
    FIELD(adBannerPro).Means("not used");
    FIELD(adBannerQa).Means("not used");
    FIELD(adRewardPro).Means("not used");
    FIELD(adRewardQa).Means("not used");
    FIELD(adMemorylimitIOS).Means("not used");
    FIELD(starRewardGacha).Means("not used");
    FIELD(starRewardMaxCount).Means("not used");
    FIELD(collectRewardId).Means("not used");
    FIELD(collectRewarCount).Means("not used");
}

} // namespace game
