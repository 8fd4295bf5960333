/*
 * Declares the records of the player's log, in the form that is saved and, for three of them, a
 * second form for sending. A record is kept with plain numbers and passes through UploadForm when
 * it is sent. The saved forms can be compared with one another; the sending forms can't. A field
 * added to a record with two forms has to be added to both and to its UploadForm.
 */
#pragma once

// What the player did, as it waits in the save and travels to the server. Dates are Unix seconds.

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

struct CommonLogData {
    int64_t date = 0;
    int16_t type = 0;    ///< A `LogType`.
    int16_t subType = 0; ///< A `LogSubType`.
    int idx = 0;
    int64_t quantity = 0;
    int64_t total = 0;
    int64_t val1 = 0;
    int64_t val2 = 0;
    int64_t val3 = 0;
    std::string val4;

    // Compares every member, so two records are equal only if their dates match as well.
    bool operator==(const CommonLogData&) const = default;

    DESCRIBED(CommonLogData);
};

struct ShopLogData {
    int productId = 0;
    int16_t moneyType = 0;
    int price = 0;
    int64_t pDate = 0; ///< Of the purchase.
    // A second time beside that of the purchase, so don't take one for the other when sorting.
    int64_t date = 0;

    bool operator==(const ShopLogData&) const = default;

    DESCRIBED(ShopLogData);
};

struct PlayLogData {
    int16_t stageId = 0;
    int16_t result = 0; ///< A `StageResult`.
    int16_t leftCnt = 0;
    int16_t contCnt = 0;
    int starScore = 0;
    int64_t date = 0;
    // Text in spite of its name, so it can't be added up like the counts above.
    std::string itemUsedCnt;

    bool operator==(const PlayLogData&) const = default;

    DESCRIBED(PlayLogData);
};

struct ReturnLogData {
    int64_t date = 0;
    int days = 0;

    bool operator==(const ReturnLogData&) const = default;

    DESCRIBED(ReturnLogData);
};

struct TutorialLogData {
    int64_t date = 0;
    int64_t registered = 0;

    bool operator==(const TutorialLogData&) const = default;

    DESCRIBED(TutorialLogData);
};

struct MailfailLog {
    int64_t date = 0;
    int64_t mailId = 0;

    bool operator==(const MailfailLog&) const = default;

    DESCRIBED(MailfailLog);
};

struct SaveFailLog {
    int64_t pDate = 0;
    int64_t userKey = 0;
    std::string msg;

    bool operator==(const SaveFailLog&) const = default;

    DESCRIBED(SaveFailLog);
};

// On the wire, the long numbers of these three are decimal texts.

struct CommonLogData2 {
    // Stays a number, unlike the other 64-bit values of this record.
    int64_t date = 0;
    int16_t type = 0;
    int16_t subType = 0;
    int idx = 0;
    // The member order matters: UploadForm fills this struct by position.
    std::string quantity;
    std::string total;
    std::string val1;
    std::string val2;
    std::string val3;
    std::string val4;

    DESCRIBED(CommonLogData2);
};

struct MailfailLog2 {
    int64_t date = 0;
    std::string mailId;

    DESCRIBED(MailfailLog2);
};

struct SaveFailLog2 {
    int64_t pDate = 0;
    // Decimal, so the key 1234 is "1234" and a key of 0 is "0", not an empty text.
    std::string userKey;
    std::string msg;

    DESCRIBED(SaveFailLog2);
};

// The type of the record picks the overload. Records without a second form have none.
CommonLogData2 UploadForm(const CommonLogData& log);
MailfailLog2 UploadForm(const MailfailLog& log);
SaveFailLog2 UploadForm(const SaveFailLog& log);

} // namespace game
