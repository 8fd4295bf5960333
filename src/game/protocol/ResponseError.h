#pragma once

#include "engine/core/Enum.h"

namespace game {

/// The result of a request. A server may send a number that has no name here. `NO_ANSWER`, `DONT_CONNECT` and
/// `ALREADY_REQUEST_HOST_INFO` come from the game's own side.
// clang-format off
NAMED_ENUM(ResponseError,
    NO_ANSWER = -1,
    NONE = 0,
    DONT_CONNECT = 1,
    SYSTEM_MAINTENANCE = 2,
    SYSTEM_ERROR = 1000,
    ACCOUNT_BLOCKED = 1001,
    ACCOUNT_WITHDRAW = 1002,
    SESSION_WRONG = 1003,
    VERSION_WRONG = 1004,
    NOT_FOUND_UDID = 1005,
    WRONG_DEVICE_ID = 1006,
    NOT_VERIFIED_ACCOUNT = 1007,
    NOT_ALLOWED_ACCESS = 1008,
    OVERLAP_LOGIN = 1009,
    SIGNATURE_FAIL = 1010,
    ALREADY_DELETE = 1013,
    ASYNC_CACHE_ID = 1111,
    HEART_NOTENOUGH = 2000,
    DIAMOND_NOTENOUGH = 2001,
    GOLD_NOTENOUGH = 2002,
    YOU_ALREADY_ATTEND = 2003,
    YOU_DONT_HAVE_CHARACTER = 2004,
    USER_NOT_FOUND = 2005,
    ALREADY_FRIEND = 2006,
    NO_FRIEND_REQUEST = 2007,
    FRIEND_FULL_ME = 2008,
    NO_FRIEND_HEART = 2009,
    UNAVAILABLE_NICKNAME = 2010,
    FRIEND_HEART_FULL = 2011,
    FRIEND_CANT_ADD_ME = 2012,
    FRIEND_FULL_OTHER = 2013,
    HEART_FULL = 2014,
    USER_WITHDRAW = 2019,
    NO_MORE_HEART_SEND = 2020,
    STAGE_NOTPLAY = 3000,
    CANT_CONTINUE_PLAY = 3001,
    STAGE_DONE = 3007,
    MISSION_TIME_OVER = 3010,
    ALREADY_FLOOR_REWARD = 3013,
    ALREADY_STAGE_CONTINUE = 3014,
    MAIL_EXPIRED = 4000,
    PURCHASED_LIMIT = 5000,
    NO_PRODUCT = 5001,
    ALREADY_PURCHASED = 5002,
    INVALID_RECEIPT = 5003,
    UNFINISHED_QUEST = 6000,
    ALREADY_RECEIVED_MISSION_REWARD = 6001,
    ALL_CHARACTER_MAX_LEVEL = 7000,
    LACK_OF_ITEM_QUANTITY = 8000,
    EVENT_NOT_COMPLETED = 9001,
    EVENT_NOT_VALID = 9002,
    COUPON_NOT_VALID = 9004,
    COUPON_ALREADY_USED = 9005,
    ALREADY_RECEIVED_BATTLEPASS_REWARD = 9008,
    ALREADY_REQUEST_HOST_INFO = 9009,
    COUPON_EXPIRED = 9010,
);
// clang-format on

constexpr bool IsAccountError(ResponseError code) {
    using enum ResponseError;
    return code == ACCOUNT_BLOCKED || code == ACCOUNT_WITHDRAW || code == SESSION_WRONG || code == OVERLAP_LOGIN ||
           code == ALREADY_DELETE;
}

/// The server's save is not the one that the request began from.
constexpr bool IsAnsyncCacheError(ResponseError code) {
    return code == ResponseError::ASYNC_CACHE_ID;
}

} // namespace game
