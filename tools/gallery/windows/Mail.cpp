#include "app/standins/StoreStandIn.h"
#include "gallery/WindowSamples.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/MailBodies.h"
#include "game/save/CachingManager.h"
#include "game/shop/purchase/UICouponPopup.h"
#include "game/social/mail/UIWindowMail.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ShopRows.h"

namespace gallery {
namespace {

using namespace game;

// A key in the shop table. StoreStandIn uses the row at once, so it has to exist.
constexpr int kPicnicBasket = 503;

void Mailbox(std::vector<Mail> mails) {
    CachingManager::Instance()->SetMailList(std::move(mails));
    Open<UIWindowMail>();
}

/// One with each title that the server writes, and one in an operator's own words.
std::vector<Mail> SomeMails() {
    constexpr int64_t kHour = 3600;
    const int64_t now = TimeManager::DeviceTime();
    // The letters run from the latest arrival, 7, to the first, 1. Their time left covers half an
    // hour, 5, 50 and 700 hours, and no end at all. The invitation carries no item, and the last
    // letter has content in place of a title.
    return {{.type = static_cast<int16_t>(MailType::INVITE_GUILD),
             .title = 20900006,
             .id = 7,
             .arrived = 7,
             .expire = now + 50 * kHour},
            {.itemId = 6, .quantity = 1300, .title = 20900004, .id = 1, .arrived = 6, .expire = kMailNeverExpires},
            {.itemId = 2001, .quantity = 2, .title = 20900001, .id = 2, .arrived = 5, .expire = now + 700 * kHour},
            {.itemId = 10, .quantity = 30000, .title = 20900005, .id = 3, .arrived = 4, .expire = now + 5 * kHour},
            {.itemId = 6, .quantity = 20, .title = 20900002, .id = 4, .arrived = 3, .expire = now + kHour / 2},
            {.itemId = 1011, .quantity = 3, .title = 20900003, .id = 5, .arrived = 2, .expire = now + 50 * kHour},
            {.itemId = 5, .quantity = 1, .id = 6, .arrived = 1, .expire = now + 50 * kHour, .content = "Sorry!"}};
}

void StoreStandIn() {
    UIStoreStandIn::Open(*TableStore::GetNullableData<ShopTable>(kPicnicBasket), {});
}

// clang-format off
const WindowSamples kSamples("Mail", {
    {"UIWindowMail", "", BackKey::Closes, [] { Mailbox(SomeMails()); }},
    {"UIWindowMail", "empty", BackKey::Closes, [] { Mailbox({}); }},
    {"UICouponPopup", "", BackKey::Closes, [] { Open<UICouponPopup>(); }},
    {"UIStoreStandIn", "", BackKey::Closes, StoreStandIn},
});
// clang-format on

} // namespace
} // namespace gallery
