#include "engine/core/Text.h"
#include "engine/text/Unicode.h"
#include "game/protocol/UserBodies.h"
#include "server/Changes.h"
#include "server/Endpoint.h"
#include "server/Identities.h"
#include "server/Merge.h"

namespace server {
namespace {

constexpr size_t kFewestLetters = 2;
constexpr size_t kMostLetters = 12;

/// Other players see names in labels and in sentences: no quotes, no markup, nothing that can't be seen.
bool IsFitForNames(char32_t codePoint) {
    if (codePoint < 0x80)
        return std::isalnum(static_cast<int>(codePoint)) ||
               std::u32string_view(U" -_.").find(codePoint) != std::u32string_view::npos;
    constexpr char32_t kBlankBraille = 0x2800;
    return codePoint <= 0xffff && codePoint != kReplacementMark && codePoint != kBlankBraille && !IsBlank(codePoint) &&
           !IsInvisible(codePoint) && !IsLineBreak(codePoint);
}

/// Such names are kept for the accounts that are still to come.
bool LooksLikeFirstName(std::string_view lowerName, const Catalogue& catalogue) {
    const std::string prefix = ToLower(catalogue.settings.namePrefix);
    return lowerName.starts_with(prefix) && ParseNumber<int64_t>(lowerName.substr(prefix.size()));
}

bool IsAvailable(std::string_view name, Call& call) {
    if (name.size() > kLongestWord || Trim(name) != name) return false;
    if (const size_t letters = CountLetters(name); letters < kFewestLetters || letters > kMostLetters) return false;
    if (!std::ranges::all_of(ToCodePoints(name), IsFitForNames)) return false;

    const std::string lowerName = ToLower(name);
    const auto isInName = [&](const std::string& word) { return lowerName.find(word) != std::string::npos; };
    if (std::ranges::any_of(call.catalogue.forbiddenWords, isInName)) return false;
    const std::optional<int64_t> bearer = call.store.BearerOf(name);
    return bearer ? *bearer == call.account.userKey : !LooksLikeFirstName(lowerName, call.catalogue);
}

/// The game takes the price itself, and sends what is left.
Answer<RSUserNameChangePacketBody> ChangeName(Call& call, const RQBUserNameChangePacketBody& request) {
    if (!IsAvailable(request.name, call)) return ResponseError::UNAVAILABLE_NICKNAME;
    if (request.gold && request.gold->gold < 0) return ResponseError::GOLD_NOTENOUGH;
    if (request.diamond && request.diamond->diamond < 0) return ResponseError::DIAMOND_NOTENOUGH;

    Account& account = call.account;
    account.name = request.name;
    if (account.nameCount < std::numeric_limits<int16_t>::max()) ++account.nameCount;
    call.store.ReserveName(account.userKey, account.name);
    const ResponseError refusal = StoreChange(call, [&](AllTabs& tabs) {
        Replace(tabs.gold, request.gold);
        Replace(tabs.diamond, request.diamond);
        return ResponseError::NONE;
    });
    if (refusal != ResponseError::NONE) return refusal;
    return RSUserNameChangePacketBody{account.nameCount, account.name};
}

const Endpoint kEndpoint(ChangeName, Access::Change);

} // namespace
} // namespace server
