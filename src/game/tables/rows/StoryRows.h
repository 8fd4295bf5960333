#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Fade.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(Emotion, None, Idle, Angry, Smile, Sad, Happy, Shock);
NAMED_ENUM(Direction, None = -1, Left, Right);
NAMED_ENUM(TutorialCondition, LOBBY_STAGE_CLEAR = 1, LOBBY_TUTORIAL_CLEAR, STAGE_START_IMAGE, STAGE_START_ACTION,
           STAGE_END, LOBBY_NEW_FRIEND);

/// One line of a story.
struct StoryTable {
    int index = 0;
    int group = 0; ///< The story.
    int script = 0;
    int sound = 0;
    Direction direction{}; ///< Who speaks.
    int leftChar = 0;
    Emotion leftEmotion{};
    int rightChar = 0;
    Emotion rightEmotion{};
    Fade fade{};
    float fadeTime = 0;   ///< Seconds; `InOut` takes half of it each way.
    int16_t inActing = 0; ///< What the scene's animations do at this line: story_lobby.anim, story_night.anim.
    int16_t title = 0;    ///< The layout of the text box; 1 leaves the speech balloons alone.
    int16_t type = 0;

    DESCRIBED(StoryTable);
};

struct TutorialTable {
    int index = 0;
    int16_t condition = 0;      ///< A `TutorialCondition`.
    int16_t conditionValue = 0; ///< The stage; for `LOBBY_TUTORIAL_CLEAR` only the order.
    std::vector<int> step;
    std::string className; ///< What runs it.
    std::string iconimg;
    int freezeStage = 0;     ///< 1: the stage waits for it.
    int16_t skip = 0;        ///< 1: the player may end it.
    int16_t skipOffline = 0; ///< 1: it ends at once for a player who isn't logged in.
    int16_t end = 0;

    DESCRIBED(TutorialTable);
};

struct TutorialStepTable {
    int index = 0;
    int16_t type = 0; ///< What `dialogue` names: 1 a story, 2 a `TutorialStoryTable` row, 3 a `TutorialPageTable` row.
    int dialogue = 0;

    DESCRIBED(TutorialStepTable);
};

struct TutorialStoryTable {
    int index = 0;
    std::vector<int> stringArray;
    std::vector<int> emotion; ///< One for each text.

    DESCRIBED(TutorialStoryTable);
};

struct TutorialPageTable {
    int index = 0;
    int16_t type = 0; ///< 1: its files are videos, otherwise pictures.
    int desc = 0;
    std::vector<std::string> fileName; ///< Templates of slides, shown in turn.

    DESCRIBED(TutorialPageTable);
};

} // namespace game
