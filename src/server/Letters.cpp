#include "server/Letters.h"

#include "engine/core/MessagePack.h"
#include "engine/text/Unicode.h"
#include "game/protocol/UserBodies.h"
#include "server/store/Store.h"

#include <fmt/chrono.h>

namespace server {
namespace {

template <class Body> std::string Describe(const StoredReport& report, std::string_view sender) {
    const Result<Body> letter = FromMessagePack<Body>(report.record);
    const std::string head = fmt::format("{:%F %R} UTC, from {}", fmt::gmtime(report.time), sender);
    if (!letter) return head + ": it can't be read.\n";
    return fmt::format("{}, topic {}:\n{}{}\n", head, letter->type, Quoted(letter->email), Quoted(letter->request));
}

} // namespace

std::string Quoted(std::string_view words) {
    std::string quoted = "    ";
    for (const char32_t codePoint : ToCodePoints(words)) {
        if (codePoint == '\n') quoted += "\n    ";
        else AppendCodePoint(quoted, IsControl(codePoint) ? kReplacementMark : codePoint);
    }
    return quoted + "\n";
}

std::string ListLetters(Store& store) {
    std::string list;
    for (const StoredReport& report : store.ReportsOfAll(ReportKind::Inquiry)) {
        if (report.reporter <= 0) list += Describe<RQCustomerSatisfactionGuestBody>(report, "a guest");
        else list += Describe<RQCustomerSatisfactionBody>(report, fmt::format("player {}", report.reporter));
    }
    return list.empty() ? "There are no letters.\n" : list;
}

} // namespace server
