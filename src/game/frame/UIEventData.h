#pragma once

// What the events of UIEventCatalogue.h carry.

#include "engine/core/Color.h"
#include "engine/core/Enum.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(ExpressionAni, IDLE, IDLE_BAD1, IDLE_BAD2, BAD, GOOD, GREAT, EXCELLENT, AWESOME, PROGRESS, SUGGEST, REWARD,
           WIN, DEFEAT, STUN);
NAMED_ENUM(StageTextType, Destory, Score);
NAMED_ENUM(SimulatorDebugLogType, Log, Warning, Error, ALL_Warning, ALL, CNT);

template <class T> struct ValueEventData {
    T mValue{};
};
using IntEventData = ValueEventData<int>;
using BoolEventData = ValueEventData<bool>;

struct EventSkillData {
    int mBlockIndex = 0;
    Vec2 mTouchPos;
    Ref<SceneObject> mTouchObject;
};

struct ExpressionData {
    ExpressionAni mExpression = ExpressionAni::IDLE;
};

struct EventStageFailData {
    Ref<Component> mTargetBlock; ///< The tile that made the stage fail.
};

struct StageTextData {
    StageTextType mTextType = StageTextType::Destory;
    Color mColor = kTransparent;
    std::string mText;
    Vec2 mPos; ///< A world point: under the board's camera for `Score`, under the UI camera for `Destory`.
};

struct UICloseData {
    const TypeInfo* mUIType = nullptr; ///< The class of the window that has closed.
};

struct UIActiveBannerData {
    bool isOn = false;
};

struct UIProduceComepleteData {
    bool isBuilding = false;
    int64_t id = 0;
    bool isFirstcheck = false;
};

struct UIPimDebuffCreateData {
    int64_t id = 0;
    bool isFirstcheck = false;
};

struct UIWordZoomEventData {
    float zoomScale = 0;
};

struct UIVesselsButtonEventData {
    Ref<SceneObject> target;
    bool isActive = false;
};

struct SimulatorLogEventData {
    SimulatorDebugLogType eLogType = SimulatorDebugLogType::Log;
    std::string mValue;
};

} // namespace game
