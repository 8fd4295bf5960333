/*
 * Describes the log records and turns three of them into the form in which they travel. The
 * records with a 2 at the end have the same field names as their originals, but hold long numbers
 * as text. UploadForm copies the rest unchanged and leaves the original as it is.
 */
#include "game/protocol/LogRecords.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(CommonLogData) {
    FIELD(date);
    FIELD(type);
    FIELD(subType);
    FIELD(idx);
    FIELD(quantity);
    FIELD(total);
    FIELD(val1);
    FIELD(val2);
    FIELD(val3);
    FIELD(val4);
}

DESCRIBE(ShopLogData) {
    FIELD(productId);
    FIELD(moneyType);
    FIELD(price);
    FIELD(pDate);
    FIELD(date);
}

DESCRIBE(PlayLogData) {
    FIELD(stageId);
    FIELD(result);
    FIELD(leftCnt);
    FIELD(contCnt);
    FIELD(starScore);
    FIELD(date);
    FIELD(itemUsedCnt);
}

DESCRIBE(ReturnLogData) {
    FIELD(date);
    FIELD(days);
}

DESCRIBE(TutorialLogData) {
    FIELD(date);
    FIELD(registered);
}

DESCRIBE(MailfailLog) {
    FIELD(date);
    FIELD(mailId);
}

DESCRIBE(SaveFailLog) {
    FIELD(pDate);
    FIELD(userKey);
    FIELD(msg);
}

// The same names in the same order as CommonLogData; only the types differ.
DESCRIBE(CommonLogData2) {
    FIELD(date);
    FIELD(type);
    FIELD(subType);
    FIELD(idx);
    FIELD(quantity);
    FIELD(total);
    FIELD(val1);
    FIELD(val2);
    FIELD(val3);
    FIELD(val4);
}

DESCRIBE(MailfailLog2) {
    FIELD(date);
    FIELD(mailId);
}

DESCRIBE(SaveFailLog2) {
    FIELD(pDate);
    FIELD(userKey);
    FIELD(msg);
}

// The values are matched to members by position. Five strings in a row would be swapped without an
// error from the compiler, so keep to the order of CommonLogData2.
CommonLogData2 UploadForm(const CommonLogData& log) {
    using std::to_string;
    return {log.date,
            log.type,
            log.subType,
            log.idx,
            to_string(log.quantity),
            to_string(log.total),
            to_string(log.val1),
            to_string(log.val2),
            to_string(log.val3),
            log.val4};
}

// Only the id becomes text, so 77 is sent as "77"; the date stays a number.
MailfailLog2 UploadForm(const MailfailLog& log) {
    return {log.date, std::to_string(log.mailId)};
}

SaveFailLog2 UploadForm(const SaveFailLog& log) {
    return {log.pDate, std::to_string(log.userKey), log.msg};
}

} // namespace game
