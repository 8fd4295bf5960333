/*
 * Keeps track of what the board is busy with: a bit for each condition and, beside it, marks that
 * tell where it was set and since when. A plain condition has one mark, which a new call replaces,
 * while counted ones add a numbered mark for each call and clear the bit when the last goes. A
 * `ConditionHold` gives either kind back through `Release`, and `ReportHangs` reads the marks to
 * log what has lasted too long.
 */
#include "game/puzzle/board/state/BoardConditions.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

#include <algorithm>

namespace game {
namespace {

constexpr double kHangSeconds = 20;

std::string_view NameOf(PBCondiType condition) {
    switch (condition) {
    case PBCondiType::Rearranging: return "Rearranging";
    case PBCondiType::ApplyGravity: return "ApplyGravity";
    case PBCondiType::MatchDetected: return "MatchDetected";
    case PBCondiType::TileExploed: return "TileExploed";
    case PBCondiType::TileSwapping: return "TileSwapping";
    case PBCondiType::Awarding: return "Awarding";
    case PBCondiType::AwardSkiped: return "AwardSkiped";
    case PBCondiType::FreezeSimulated: return "FreezeSimulated";
    case PBCondiType::Acting: return "Acting";
    default: return "several";
    }
}

uint32_t BitsOf(PBCondiType condition) {
    return static_cast<uint32_t>(condition);
}

} // namespace

ConditionHold& ConditionHold::operator=(ConditionHold&& other) noexcept {
    std::swap(mOwner, other.mOwner);
    std::swap(mCondition, other.mCondition);
    std::swap(mCountedMark, other.mCountedMark);
    // After the swap `other` has what this hold kept before, which is given up here and not
    // whenever `other` dies.
    other.Release();
    return *this;
}

void ConditionHold::Release() {
    // Emptying `mOwner` first makes a second call do nothing.
    BoardConditions* owner = std::exchange(mOwner, nullptr).Get();
    if (owner && mCountedMark != 0) owner->RemoveCounted(mCondition, mCountedMark);
    else if (owner) owner->RemovePBCondition(mCondition);
}

ConditionHold BoardConditions::Hold(PBCondiType condition, Where where) {
    AddPBCondition(condition, where);
    ConditionHold hold;
    hold.mOwner = this;
    hold.mCondition = condition;
    return hold;
}

ConditionHold BoardConditions::HoldARC(PBCondiType condition, Where where) {
    AddPBConditionARC(condition, where);
    ConditionHold hold;
    hold.mOwner = this;
    hold.mCondition = condition;
    // The number that the call above has just given out, so that this hold can remove its own
    // mark.
    hold.mCountedMark = mLastNumber;
    return hold;
}

void BoardConditions::AddPBCondition(PBCondiType condition, Where where) {
    // Drops the earlier plain mark, so place and time are those of the latest call; counted marks
    // stay.
    RemovePBCondition(condition);
    mBits |= BitsOf(condition);
    mMarks.push_back({condition, where, Clock::Get().Now(Time::Game)});
}

void BoardConditions::RemovePBCondition(PBCondiType condition) {
    mBits &= ~BitsOf(condition);
    std::erase_if(mMarks, [this](const Mark& mark) { return mark.countedAs == 0 && !HasPBCondition(mark.condition); });
}

void BoardConditions::AddPBConditionARC(PBCondiType condition, Where where) {
    mBits |= BitsOf(condition);
    mMarks.push_back({condition, where, Clock::Get().Now(Time::Game), ++mLastNumber});
}

bool BoardConditions::RemovePBConditionARC(PBCondiType condition) {
    return RemoveCounted(condition, 0);
}

// A call that knows no number takes the oldest mark, so a hold may find its own gone and take another's.
bool BoardConditions::RemoveCounted(PBCondiType condition, uint64_t number) {
    const auto counts = [condition](const Mark& mark) { return mark.countedAs != 0 && mark.condition == condition; };
    // Plain marks carry the number 0, so a search for 0 would hit one of them.
    auto mark = number != 0 ? std::ranges::find(mMarks, number, &Mark::countedAs) : mMarks.end();
    if (mark == mMarks.end()) mark = std::ranges::find_if(mMarks, counts);
    if (mark != mMarks.end()) mMarks.erase(mark);
    // With marks 1 and 2 held, releasing 1 leaves the bit set. Releasing 2 clears it, along with a
    // plain mark of the same condition.
    if (std::ranges::none_of(mMarks, counts)) RemovePBCondition(condition);
    return !HasPBCondition(condition);
}

void BoardConditions::Reset() {
    BeginNewLife();
    mBits = 0;
    mMarks.clear();
}

std::string BoardConditions::Describe() const {
    std::string lines;
    for (const Mark& mark : mMarks) {
        const std::string_view path = mark.where.file_name();
        lines += fmt::format("{}  {:.1f} s  {}:{}\n", NameOf(mark.condition), Clock::Get().Now(Time::Game) - mark.since,
                             path.substr(path.rfind('/') + 1), mark.where.line());
    }
    return lines;
}

void BoardConditions::ReportHangs() {
    const double limit = Clock::Get().Now(Time::Game) - kHangSeconds;
    bool found = false;
    for (Mark& mark : mMarks) {
        const bool isBusy = (BitsOf(mark.condition) & BitsOf(kBusyConditions | PBCondiType::Acting)) != 0;
        // `reported` is set last, and only for a busy mark past the limit, so each mark sets off
        // the log once. At 121 s the limit is 101 s, and a mark from 100 s is reported.
        if (isBusy && mark.since < limit && !std::exchange(mark.reported, true)) found = true;
    }
    if (found) LogError("The board hangs. It is held by:\n{}", Describe());
}

} // namespace game
