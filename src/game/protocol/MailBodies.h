#pragma once

#include "game/protocol/PacketBody.h"
#include "game/protocol/PlayerRecords.h"
#include "game/protocol/RewardItem.h"

namespace game {

/// The `expire` of bought goods: the last second of the year 9999.
inline constexpr int64_t kMailNeverExpires = 253'402'300'799;

struct RQMailListPacketBody {
    static constexpr std::string_view kApi = "api/mail/all";

    DESCRIBED(RQMailListPacketBody);
};

struct RSMailListPacketBody {
    int count = 0;
    std::vector<Mail> mails;

    DESCRIBED(RSMailListPacketBody);
};

struct RQMailOpenPacketBody {
    static constexpr std::string_view kApi = "api/mail/open";
    static constexpr bool kIsChange = true;

    std::vector<std::string> mails;  ///< Their ids, in decimal.
    std::optional<GoldTabData> gold; ///< The totals with the mails' goods; absent where they bring none.
    std::optional<DiaTabData> diamond;
    std::optional<HeartTabData> heart;
    std::optional<StarTabData> star;
    std::vector<ItemApiData> items;
    std::optional<std::vector<int64_t>> openedMails; ///< Those that the save knows of, without these.

    DESCRIBED(RQMailOpenPacketBody);
};

struct RSMailOpenPacketBody {
    int count = 0;
    std::vector<Mail> mails; ///< What is left in the mailbox.
    std::vector<int64_t> openMails;
    std::vector<RewardItem> rewardItems;

    DESCRIBED(RSMailOpenPacketBody);
};

} // namespace game
