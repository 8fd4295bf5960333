#include "game/tables/rows/ConfigurationRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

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
    FIELD(itemIdInit).Means(means::Item());
    FIELD(itemCountInit).Means(means::AtLeast(0));
    FIELD(buildingInit).Means(means::Row("BuildingTable"));
    FIELD(buildingPos);
}

DESCRIBE(SystemConfiguration) {
    FIELD(mainStageRange).Means(means::Needed(means::Row("NormalStageTable")));
    FIELD(maxStageLv);
    FIELD(fomulaGold).Means(means::AtLeast(0, "gold for each turn left"));
    FIELD(awardBonusScore).Means(means::AtLeast(1, "score for each turn left"));
    FIELD(awardSpecialBlocks).Means(means::Needed(means::Block()));
    FIELD(regenLimitCount).Means(means::AtLeast(1));
    FIELD(mirelleTurnA);
    FIELD(clearADDailyCnt);
    FIELD(clearADGold);
    FIELD(puzzleBlockSize);
    FIELD(puzzleMaxWidth);
    FIELD(puzzlePhaseDistance);
    FIELD(rainbowSpecialBlocksRatio);
    FIELD(rainbowSpecialBlocksCount);
    FIELD(rainbowSpecialBlocksMatchs).Means(means::Needed(means::Block()));
    FIELD(complimentComboCounts).Means("{Good, Great, Excellent, Awesome}");
    FIELD(complimentComboScores).Means("{Good, Great, Excellent, Awesome}");
    FIELD(contsDefeatsCnt).Means("defeats for each step of the bonus");
    FIELD(contsDefeatsCntRange).Means("defeats before the bonus starts");
    FIELD(contsDefeatsBonusProb).Means("{for each step, at most}");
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
    FIELD(heartRegen).Means(means::AtLeast(1, "seconds for one heart"));
    FIELD(heartUnlimit).Means(means::Needed(means::Item()));
    FIELD(presentStartLevel);
    FIELD(noticeLobbyOpen).Means("stage whose clearing opens the lobby");
    FIELD(continueCost).Means(means::AtLeast(1, means::PriceIn("diamonds")));
    FIELD(continueLimit);
    FIELD(continueExtraTurn).Means(means::AtLeast(1));
    FIELD(continueExtraTime).Means(means::AtLeast(1, "seconds"));
    FIELD(stagereadyitem).Means(means::Needed(means::Item()));
    FIELD(ingamestageitem).Means(means::Needed(means::Item()));
    FIELD(starRewardCount).Means(means::PriceIn("stars"));
    FIELD(challengeStart).Means("stage whose clearing opens the weekly challenge");
    FIELD(maxChallengeStep).Means(means::AtLeast(1));
    FIELD(specialRefreshTime).Means("seconds");
    FIELD(specialRankingRefreshTime).Means("seconds");
    FIELD(challengeTitleString).Means(means::Text());
    FIELD(loadingTipMax).Means("number of loading pictures");
    FIELD(timezoneChange).Means("days");
    FIELD(nameChangeCost).Means(means::ItemAndAmount());
    FIELD(nameChangeFreeCount);
    FIELD(accountLinkReward).Means(means::ItemAndAmount());
    FIELD(returnLoginPage).Means("seconds");
    FIELD(comIndicator).Means("seconds");
    FIELD(platformTimeOut).Means("seconds");
    FIELD(webRequestTimeOut).Means("seconds");
    FIELD(reWebRequestTimeOut).Means("seconds");
    FIELD(checkDisk).Means("megabytes");
    FIELD(noticeLink).Means("web address");
    FIELD(friendStart).Means("stage whose clearing opens friends");
    FIELD(friendMax).Means(means::AtLeast(1));
    FIELD(friendMaxSns);
    FIELD(friendMaxSnsReward).Means("gold");
    FIELD(friendSendMax).Means("hearts a day");
    FIELD(friendInviteReceiveMax).Means(means::AtLeast(1));
    FIELD(friendInviteFb);
    FIELD(teamStart).Means("stage whose clearing opens guilds");
    FIELD(teamMakeCost).Means(means::ItemAndAmount());
    FIELD(teamNameChangeCost).Means(means::ItemAndAmount());
    FIELD(teamMemberLimit).Means(means::AtLeast(1));
    FIELD(teamHeartCoolTime).Means("seconds");
    FIELD(translateOnOff);
    FIELD(translateAddress).Means("web address");
    FIELD(translateKey);
    FIELD(translateKeyHeader);
    FIELD(translateRegion);
    FIELD(translateRegionHeader);
    FIELD(freeGold).Means(means::Row("ShopTable"));
    FIELD(adRemove).Means(means::Needed(means::Item()));
    FIELD(adremovePackageIndex).Means(means::Row("ShopTable"));
    FIELD(advanceReservation).Means(means::Row("ShopTable"));
    FIELD(beginnerPackageIndex).Means(means::Row("ShopTable"));
    FIELD(beginnerPackageStart);
    FIELD(beginnerPackageTime).Means("seconds");
    FIELD(startAdLimit);
    FIELD(adTimeLimit).Means("seconds");
    FIELD(continueCommercial).Means("times a day");
    FIELD(adGameHeartCount).Means("times a day");
    FIELD(adBoostMainCnt).Means("times a day");
    FIELD(adBoostOpenStage);
    FIELD(adBoostSpecialBlock).Means(means::Needed(means::Block()));
    FIELD(adBoostScoreProb);
    FIELD(adMemorylimitAOS).Means("megabytes");
    FIELD(adRequestTimeOut).Means("seconds");
    FIELD(adShowTimeOut).Means("seconds");
    FIELD(attendanceId).Means(means::Needed(means::Item()));
    FIELD(playpassTicket).Means(means::Needed(means::Item()));
    FIELD(eTreasureGacha).Means(means::Needed(means::Row("GachaTable", "type")));
    FIELD(eBoosterMax).Means(means::AtLeast(1));
    FIELD(eRouletteRequire).Means(means::AtLeast(1));
    FIELD(eRouletteProvision).Means(means::AtLeast(1));
    FIELD(eMarbleRequire).Means(means::AtLeast(1));
    FIELD(eMarbleProvision).Means(means::AtLeast(1));
    FIELD(eCapsuleRequire);
    FIELD(eMagicpotRequire);
    FIELD(eMagicpotCount).Means(means::AtLeast(1));
    FIELD(bombReward).Means(means::Needed(means::Row("RandomShopTable", "shopGroup")));
    FIELD(delayTimeAfterRecover).Means("seconds");
    FIELD(delayTimeAfterReceive).Means("seconds");
    FIELD(recoveryDelay).Means("seconds");
    FIELD(debuffTutorialIdex).Means(means::Row("TutorialTable"));
    FIELD(verirodEventUpdateTime).Means(means::AtLeast(1, "seconds"));
    FIELD(verirodMoveRate).Means("percent");
    FIELD(verirodFowardRate).Means("percent");
    FIELD(minipimidleTimeControl).Means("seconds");
    FIELD(vesselsReward).Means(means::Needed(means::Row("RandomShopTable", "shopGroup")));
    FIELD(refreshBaseTime).Means(means::AtLeast(1, "seconds"));
    FIELD(refreshDelay).Means("seconds");
    FIELD(refreshType).Means(means::Needed(means::Item()));
    FIELD(refreshValue).Means(means::PriceInItemOf("refreshType"));
    FIELD(refreshIncreaseValue).Means(means::PriceInItemOf("refreshType"));
    FIELD(baseVerirodIndex).Means(means::Needed(means::Row("VeriRodCostumeTable")));
    FIELD(costumeRandomshopGroup).Means(means::Needed(means::Row("RandomShopTable", "shopGroup")));
    FIELD(goldGachaTicket).Means(means::Needed(means::Item()));
    FIELD(verirodGachaType).Means(means::Needed(means::Item()));
    FIELD(verirodGachaValue).Means(means::AtLeast(1, means::PriceInItemOf("verirodGachaType")));
    FIELD(verirodExchangeType).Means(means::Needed(means::Item()));
    FIELD(verirodExchangeValue).Means(means::AtLeast(1));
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
