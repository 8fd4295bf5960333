#pragma once

#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

class Pim;

/// A way on which one resident walks back and forth, and idles now and then.
class PimPath : public Component {
    COMPONENT(PimPath, Component); // Fields: mId, points, idlePos.

public:
    /// What a path does next: the index of the point to walk to, if any.
    struct Step {
        int next = 0;
        bool isForward = true; ///< Which way it prefers from there on.
    };
    /// `chance` is a number from 0 up to 100 that decides whether it goes forward.
    static std::optional<Step> ChooseNext(int from, int pointCount, bool isForward, int forwardRate, int chance);

    int GetID() const { return mId; }
    std::span<const Vec2> Points() const { return points; }
    enum class Arrival { New, Changed };
    /// A changed figure stands where its predecessor stood, and goes on to where that was going. Null clears the path.
    void SetPim(Ref<Pim> pim, Arrival arrival = Arrival::New);
    bool IsEmpty() const { return !mPim; }

private:
    Routine PathRoutine(Ref<Pim> pim, Arrival arrival);
    Routine PatternMove(Ref<Pim> pim, Arrival arrival);
    Routine PatternIdle(Ref<Pim> pim, float seconds);
    void SetPosition(int index);

    int mId = 0;
    std::vector<Vec2> points; ///< In the zone's space.
    std::optional<Vec2> idlePos;

    Ref<Pim> mPim;
    int mPositionIndex = 0;
    int mNextIndex = 0;
    bool mPathFllp = true; ///< It tends towards the path's end.
    RoutineHandle mPathRoutine;
};

} // namespace game
