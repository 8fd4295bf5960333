#pragma once

#include "engine/scene/Component.h"
#include "game/puzzle/board/BoardTypes.h"
#include "game/puzzle/board/SkillCastingInput.h"

namespace simulator {

using namespace game;

class Round;
struct ToolEffect;

enum class Tool { Hammer, Bomb, Brush };

/// Leads a round through the use of one booster: the board dims, the player aims, the tool strikes. It costs no move.
class Casting final : public Component, public SkillCastingInput {
public:
    explicit Casting(Round& round) : mRound(round) {}

    bool IsIdle() const { return mStep == Step::Idle; }
    /// From its choice until it strikes.
    std::optional<Tool> ToolInHand() const;
    /// Choosing the one in hand puts it down.
    void Choose(Tool tool);
    /// Once it strikes, only for a board that is laid out anew.
    void Stop();

    double InputStartTime() const override { return mInputStartTime; }
    bool WantsPosition() const override { return mTool == Tool::Bomb; }
    bool InputAvaliave(const Tile& tile) const override;
    void OnInput(Tile& tile) override;
    void OnInput(Vec2 worldPosition) override;

private:
    /// A chosen tool is aimed once the blocks have come to rest.
    enum class Step { Idle, Chosen, Aiming, Striking };

    void Update() override;
    void BeginAiming();

    Routine SwingHammer(Ref<Tile> tile);
    Routine DropBomb(Vec2 position);
    Routine PaintSpecial(Ref<Tile> tile);
    Routine WindUp(ToolEffect effect, Vec2 position, TileList targets);
    void Finish();

    Round& mRound; ///< On the same object.
    Step mStep = Step::Idle;
    Tool mTool = Tool::Hammer;
    double mInputStartTime = 0;
};

} // namespace simulator
