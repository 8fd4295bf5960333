/*
 * Keeps the inquiries of players and guests as reports in the store. Both handlers pack their
 * request as MessagePack and hand it to Keep, which checks the size and answers with an empty
 * body.
 */
#include "engine/core/MessagePack.h"
#include "game/protocol/UserBodies.h"
#include "server/Endpoint.h"

namespace server {
namespace {

// This is 16384 bytes, measured on the packed request; exactly that many still pass.
constexpr size_t kLargestInquiry = size_t{16} << 10;

template <class Body> Answer<Body> Keep(Call& call, std::string_view inquiry) {
    if (inquiry.size() > kLargestInquiry) return ResponseError::NOT_ALLOWED_ACCESS;
    call.store.AddReport(call.Reporter(), ReportKind::Inquiry, call.now, inquiry, call.catalogue.settings.reportBytes);
    return Body();
}

Answer<RSCustomerSatisfactionBody> Inquire(Call& call, const RQCustomerSatisfactionBody& request) {
    return Keep<RSCustomerSatisfactionBody>(call, ToMessagePack(request));
}

Answer<RSCustomerSatisfactionGuestBody> InquireAsGuest(Call& call, const RQCustomerSatisfactionGuestBody& request) {
    RQCustomerSatisfactionGuestBody withoutSecret = request;
    // Cleared in a copy before packing, so that the udid doesn't get into the stored report.
    withoutSecret.udid.clear();
    return Keep<RSCustomerSatisfactionGuestBody>(call, ToMessagePack(withoutSecret));
}

const Endpoint kEndpoint(Inquire, Access::Player);
const Endpoint kGuestEndpoint(InquireAsGuest, Access::Bare);

} // namespace
} // namespace server
