#pragma once

#include "engine/core/Ref.h"
#include "game/frame/Game.h"

#include <source_location>
#include <string>
#include <utility>
#include <vector>

namespace game {

/// What a board is busy with. Bit flags.
enum class PBCondiType : uint32_t {
    Idle = 0,
    Rearranging = 1,   ///< A gravity pass, an explosion or a recolouring runs; the next gravity pass waits. Counted.
    ApplyGravity = 2,  ///< From a turn's start event to its end event.
    MatchDetected = 4, ///< A tapped group pops or merges.
    TileExploed = 8,   ///< No taps.
    TileSwapping = 16, ///< Two pieces slide into a combo. No taps.
    Awarding = 32,     ///< The stage's closing show. No taps.
    AwardSkiped = 64,
    AccumulEmptyTiles = 128, ///< Reserved: nothing sets it.
    FreezeSimulated = 256,   ///< The blocks stand still.
    FreezeCollider = 512,    ///< Reserved: nothing sets it.
    Acting = 1024, ///< A piece is making its own move. Taps count, but bots and the stage's end wait. Counted.
};

constexpr PBCondiType operator|(PBCondiType a, PBCondiType b) {
    return static_cast<PBCondiType>(static_cast<uint32_t>(a) | static_cast<uint32_t>(b));
}

/// While one of these is set, a turn is not over.
constexpr PBCondiType kBusyConditions = PBCondiType::Rearranging | PBCondiType::ApplyGravity |
                                        PBCondiType::MatchDetected | PBCondiType::TileExploed |
                                        PBCondiType::TileSwapping;

class BoardConditions;

/// A condition that gives itself back: when its routine ends or is stopped. It is void once another level has loaded.
class [[nodiscard]] ConditionHold {
public:
    ConditionHold() = default;
    ConditionHold(ConditionHold&& other) noexcept { *this = std::move(other); }
    ConditionHold& operator=(ConditionHold&& other) noexcept;
    ~ConditionHold() { Release(); }

    void Release();

private:
    friend class BoardConditions;

    Ref<BoardConditions> mOwner;
    PBCondiType mCondition = PBCondiType::Idle;
    uint64_t mCountedMark = 0; ///< 0 for a condition that is not counted.
};

/// The conditions of one board, and who set them when. The plain operations switch a bit, whoever else has set it;
/// the counted ones (ARC) clear it when the last holder lets go. Prefer a hold to a pair of calls.
class BoardConditions final : public Referable {
public:
    using Where = std::source_location;

    /// Whether any of the bits is set.
    bool HasPBCondition(PBCondiType condition) const { return (mBits & static_cast<uint32_t>(condition)) != 0; }

    ConditionHold Hold(PBCondiType condition, Where where = Where::current());
    ConditionHold HoldARC(PBCondiType condition, Where where = Where::current());

    void AddPBCondition(PBCondiType condition, Where where = Where::current());
    void RemovePBCondition(PBCondiType condition);
    void AddPBConditionARC(PBCondiType condition, Where where = Where::current());
    /// Lets one holder go, and answers whether the bit is clear now.
    bool RemovePBConditionARC(PBCondiType condition);

    void Reset();

    /// A line for each mark: "Rearranging  0.2 s  PuzzleBoard.Gravity.cpp:31". Empty when idle.
    std::string Describe() const;
    /// The watchdog: logs an error, once, for a busy mark that has been held for so long that the board must hang.
    void ReportHangs();

private:
    friend class ConditionHold;

    struct Mark {
        PBCondiType condition;
        Where where;
        double since = 0;
        uint64_t countedAs = 0; ///< 0 for a condition that is not counted.
        bool reported = false;
    };

    bool RemoveCounted(PBCondiType condition, uint64_t number);

    uint32_t mBits = 0;
    std::vector<Mark> mMarks;
    uint64_t mLastNumber = 0;
};

} // namespace game
