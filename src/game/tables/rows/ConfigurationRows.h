/*
 * Holds the typed form of the configuration files: one struct for a raw line and three records
 * that such lines fill, one field at a time. The keyword of a line picks the member, and the
 * member's type decides how much of the value is taken: one part for a number or a text, the whole
 * list for a vector. A member that no line sets keeps the initialiser given here. DESCRIBED ties
 * each struct to the DESCRIBE block in the source file, which tells what its members mean.
 */
#pragma once

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

/// One line of a configuration file: it sets the field `keyword` of one of the records below.
struct ConfigurationData {
    int index = 0;
    // Must match the member's name as it is spelt, so fomulaGold and debuffTutorialIdex are
    // written just so in the files. Renaming a member cuts it off from files that use the old
    // name.
    std::string keyword;
    // From "10,20,30" continueCost gets three prices, while heartMax would get 10. Texts are cut
    // as well: a noticeLink or friendInviteFb with a comma in it ends at that comma.
    std::vector<std::string> value; ///< Cut at every comma; a field that is no list takes the first part.

    DESCRIBED(ConfigurationData);
};

/// What a new account begins with.
struct AccountConfiguration {
    int heartInit = 0;
    int goldInit = 0;
    int diaInit = 0;
    int starInit = 0;
    // Narrower than the other indexes here: an avatar's index has to stay at 32767 or below.
    int16_t avatarInit = 0;
    std::vector<int> itemIdInit;
    std::vector<int> itemCountInit;
    std::vector<int> buildingInit;
    std::vector<int> buildingPos;

    DESCRIBED(AccountConfiguration);
};

/// The rules of stage and board.
struct SystemConfiguration {
    std::vector<int> mainStageRange;
    int fomulaGold = 0;
    // A float, so a turn can be worth a fraction such as 2.5, while the gold of fomulaGold is
    // whole.
    float awardBonusScore = 0;
    std::vector<int> awardSpecialBlocks;
    int regenLimitCount = 0;
    int mirelleTurnA = 0;
    int clearADDailyCnt = 0;
    int clearADGold = 0;

    // For `PhaseWay`, which is set aside.
    int puzzleBlockSize = 0;
    int puzzleMaxWidth = 0;
    int puzzlePhaseDistance = 0;

    // The initial 0 of this and the next member stands for a built-in number and not for none, so
    // rainbows keep their effect when no file sets them.
    float rainbowSpecialBlocksRatio = 0;
    int rainbowSpecialBlocksCount = 0;
    std::vector<int> rainbowSpecialBlocksMatchs;
    std::vector<int> complimentComboCounts;
    std::vector<int> complimentComboScores;
    int contsDefeatsCnt = 0;
    int contsDefeatsCntRange = 0;
    std::vector<int> contsDefeatsBonusProb;

    // Files may set these, but nothing reads them.
    int maxStageLv = 0;
    float staminaRegen = 0;
    float fomulaLink = 0;
    float fomulaResult1 = 0;
    float fomulaResult2 = 0;
    int puzzleMaxHeight = 0;
    int awardSpecialTimeNumber = 0;
    int mirelleTurnB = 0;
    float awardRatioRevise = 0;
    int exchangeTime = 0;
    std::vector<int> skillCharge;

    DESCRIBED(SystemConfiguration);
};

/// The numbers of everything around the board. Times are seconds; `...Start` and the like are stage indexes.
struct ContentsConfiguration {
    // Hearts and stages
    int heartMax = 0;
    int heartRegen = 0;
    int heartUnlimit = 0;
    int presentStartLevel = 0;
    int noticeLobbyOpen = 0;
    // The order is that of the continues within one try, so sorting or shortening the list changes
    // what players pay.
    std::vector<int> continueCost;
    int continueLimit = 0;
    int continueExtraTurn = 0;
    int continueExtraTime = 0;
    std::vector<int> stagereadyitem;
    std::vector<int> ingamestageitem;
    int starRewardCount = 0;
    int challengeStart = 0;
    int maxChallengeStep = 0;
    int64_t specialRefreshTime = 0;
    int64_t specialRankingRefreshTime = 0;
    // The number of a text, not the text itself, unlike friendInviteFb, which holds its words
    // directly.
    int challengeTitleString = 0;
    int loadingTipMax = 0;

    // Account, device and network
    int64_t timezoneChange = 0;
    // Holds an item and then its amount, as do accountLinkReward, teamMakeCost and
    // teamNameChangeCost. A file has to give both parts on one line.
    std::vector<int> nameChangeCost;
    int nameChangeFreeCount = 0;
    std::vector<int> accountLinkReward;
    int64_t returnLoginPage = 0;
    int comIndicator = 0;
    int platformTimeOut = 0;
    int webRequestTimeOut = 0;
    int reWebRequestTimeOut = 0;
    int checkDisk = 0;
    std::string noticeLink;

    // Friends and guilds
    int friendStart = 0;
    int friendMax = 0;
    int friendMaxSns = 0;
    int friendMaxSnsReward = 0;
    int friendSendMax = 0;
    int friendInviteReceiveMax = 0;
    std::string friendInviteFb;
    int teamStart = 0;
    std::vector<int> teamMakeCost;
    std::vector<int> teamNameChangeCost;
    int teamMemberLimit = 0;
    int teamHeartCoolTime = 0;
    int translateOnOff = 0;
    std::string translateAddress;
    std::string translateKey; ///< Never log or show it.
    std::string translateKeyHeader;
    std::string translateRegion;
    std::string translateRegionHeader;

    // Shop
    int freeGold = 0;
    int adRemove = 0;
    int adremovePackageIndex = 0;
    int advanceReservation = 0;
    int beginnerPackageIndex = 0;
    int beginnerPackageStart = 0;
    int64_t beginnerPackageTime = 0;

    // Advertisements
    int startAdLimit = 0;
    int64_t adTimeLimit = 0;
    int continueCommercial = 0;
    int adGameHeartCount = 0;
    int adBoostMainCnt = 0;
    int adBoostOpenStage = 0;
    std::vector<int> adBoostSpecialBlock;
    float adBoostScoreProb = 0;
    int adMemorylimitAOS = 0;
    // Both time limits for advertisements are floats, so 2.5 seconds can be set; webRequestTimeOut
    // takes whole seconds.
    float adRequestTimeOut = 0;
    float adShowTimeOut = 0;

    // Events; a list `...Require` and its `...Provision` go step by step together.
    int attendanceId = 0;
    int playpassTicket = 0;
    int eTreasureGacha = 0;
    int eBoosterMax = 0;
    // An empty list has no steps, so no ticket comes from it.
    std::vector<int> eRouletteRequire;
    std::vector<int> eRouletteProvision;
    std::vector<int> eMarbleRequire;
    std::vector<int> eMarbleProvision;
    std::vector<int> eCapsuleRequire;
    std::vector<int> eMagicpotRequire;
    int eMagicpotCount = 0;
    int bombReward = 0;

    // Town
    int delayTimeAfterRecover = 0;
    int delayTimeAfterReceive = 0;
    int recoveryDelay = 0;
    int debuffTutorialIdex = 0;
    int verirodEventUpdateTime = 0;
    int verirodMoveRate = 0;
    int verirodFowardRate = 0;
    float minipimidleTimeControl = 0;
    // Groups of RandomShopTable are held in three widths: up to 65535 here, up to 32767 in
    // costumeRandomshopGroup, and as an int in bombReward. A group that is to serve in all three
    // has to fit the narrowest.
    std::vector<uint16_t> vesselsReward;
    int refreshBaseTime = 0;
    float refreshDelay = 0;
    int refreshType = 0;
    // The price and its increase are 64 bits wide, so their sum over many refreshes should be kept
    // in 64 bits too.
    int64_t refreshValue = 0;
    int64_t refreshIncreaseValue = 0;
    int baseVerirodIndex = 0;
    int16_t costumeRandomshopGroup = 0;
    int goldGachaTicket = 0;
    int verirodGachaType = 0;
    int verirodGachaValue = 0;
    int verirodExchangeType = 0;
    int verirodExchangeValue = 0;

    // Files may set these, but nothing reads them.
    int continueCostGold = 0;
    int requestDivideCount = 0;
    int gachaPriceGold = 0;
    int gachaPriceDia = 0;
    int charSynthRequire = 0;
    int allowance = 0;
    int allowance2 = 0;
    int friendInviteReceiveValid = 0;
    int subMissionRegen = 0;
    int subMission = 0;
    int charSynthGold = 0;
    int continueLimitTime = 0;
    std::string ovaUrl;
    int freeGachaTime = 0;
    int16_t eventStart = 0;
    int themeChangeCost = 0;
    int freeGoldCount = 0;
    std::string charAniResource;
    std::vector<int> imagineThemes;
    int16_t specialMission = 0;
    int16_t friendSuggest = 0;
    std::vector<int16_t> specialMissionExpireItem;
    std::vector<std::string> subtitlesPath;
    std::string subtitlesOpening;
    int offlineModeWaitingTime = 0;
    int adBoostSpecialCnt = 0;
    int adPieceDailyCnt = 0;
    int adPieceReward = 0;
    std::vector<std::string> adBannerPro;
    std::vector<std::string> adBannerQa;
    std::vector<std::string> adRewardPro;
    std::vector<std::string> adRewardQa;
    int adMemorylimitIOS = 0;
    int starRewardGacha = 0;
    int starRewardMaxCount = 0;
    int collectRewardId = 0;
    int collectRewarCount = 0;

    DESCRIBED(ContentsConfiguration);
};

} // namespace game
