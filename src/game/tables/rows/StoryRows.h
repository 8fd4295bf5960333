/*
 * Declares the rows for stories and tutorials with their enums. Some columns hold the enum itself
 * and others its bare number, so renumbering an enum also changes what existing table rows mean.
 */
#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Fade.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(Emotion, None, Idle, Angry, Smile, Sad, Happy, Shock);
// None is -1, so Left is 0 and is what a fresh StoryTable starts with; a line without a speaker
// has to say None.
NAMED_ENUM(Direction, None = -1, Left, Right);
// Counts on from 1, so LOBBY_NEW_FRIEND is 6. A condition of 0 matches no name, and inserting a
// name in the middle would shift those after it.
NAMED_ENUM(TutorialCondition, LOBBY_STAGE_CLEAR = 1, LOBBY_TUTORIAL_CLEAR, STAGE_START_IMAGE, STAGE_START_ACTION,
           STAGE_END, LOBBY_NEW_FRIEND);

/// One line of a story.
struct StoryTable {
    int index = 0;
    int group = 0;
    int script = 0;
    int sound = 0;
    Direction direction{};
    int leftChar = 0;
    Emotion leftEmotion{};
    int rightChar = 0;
    Emotion rightEmotion{};
    Fade fade{};
    float fadeTime = 0;
    int16_t inActing = 0;
    int16_t title = 0;
    int16_t type = 0;

    DESCRIBED(StoryTable);
};

struct TutorialTable {
    int index = 0;
    int16_t condition = 0; ///< A `TutorialCondition`.
    int16_t conditionValue = 0;
    std::vector<int> step;
    std::string className;
    std::string iconimg;
    int freezeStage = 0;
    int16_t skip = 0;
    int16_t skipOffline = 0;
    int16_t end = 0;

    DESCRIBED(TutorialTable);
};

struct TutorialStepTable {
    int index = 0;
    int16_t type = 0;
    int dialogue = 0;

    DESCRIBED(TutorialStepTable);
};

struct TutorialStoryTable {
    int index = 0;
    std::vector<int> stringArray;
    std::vector<int> emotion; ///< Each is an `Emotion`.

    DESCRIBED(TutorialStoryTable);
};

struct TutorialPageTable {
    int index = 0;
    int16_t type = 0;
    int desc = 0;
    std::vector<std::string> fileName; ///< Templates of slides, shown in turn.

    DESCRIBED(TutorialPageTable);
};

} // namespace game
