/*
 * Renders the stored inquiries as text. `ListLetters` chooses the body type by who wrote,
 * `Describe` decodes the record under a head line, and `Quoted` wraps the player's words.
 */
#include "server/Letters.h"

#include "engine/core/MessagePack.h"
#include "engine/text/Unicode.h"
#include "game/protocol/UserBodies.h"
#include "server/store/Store.h"

#include <fmt/chrono.h>

namespace server {
namespace {

template <class Body> std::string Describe(const StoredReport& report, std::string_view sender, int columns) {
    const Result<Body> letter = FromMessagePack<Body>(report.record);
    const std::string head = fmt::format("{:%F %R} UTC, from {}", fmt::gmtime(report.time), sender);
    // A broken record still shows its time and sender, and the list goes on.
    if (!letter) return head + ": it can't be read.\n";
    return fmt::format("{}, topic {}:\n{}{}\n", head, letter->type, Quoted(letter->email, columns),
                       Quoted(letter->request, columns));
}

} // namespace

std::string Quoted(std::string_view words, int columns) {
    // What a terminal breaks itself would begin without an indent.
    const int longestLine = std::max(columns - 8, 12);
    // From here on a line ends after a blank. With 80 columns that is column 60, and a word that
    // runs on is cut at 72. The minimum above keeps this from going below 0.
    const int fullLine = longestLine - 12;
    std::string quoted = "    ";
    int column = 0;
    bool isAfterBlank = false;
    for (const char32_t codePoint : ToCodePoints(words)) {
        const bool isNewLine = codePoint == '\n';
        const int width = codePoint < 0x80 ? 1 : 2; // At most.
        if (isNewLine || column + width > longestLine || (isAfterBlank && column >= fullLine)) {
            quoted += "\n    ";
            column = 0;
        }
        // The break is already written, and the mark for control characters mustn't replace it.
        if (isNewLine) continue;
        AppendCodePoint(quoted, IsControl(codePoint) ? kReplacementMark : codePoint);
        column += width;
        isAfterBlank = IsBlank(codePoint);
    }
    return quoted + "\n";
}

std::string ListLetters(Store& store, int columns) {
    std::string list;
    for (const StoredReport& report : store.ReportsOfAll(ReportKind::Inquiry)) {
        // Guests' records have a body type of their own, and no positive number as reporter.
        if (report.reporter <= 0) list += Describe<RQCustomerSatisfactionGuestBody>(report, "a guest", columns);
        else list += Describe<RQCustomerSatisfactionBody>(report, fmt::format("player {}", report.reporter), columns);
    }
    return list.empty() ? "There are no letters.\n" : list;
}

} // namespace server
