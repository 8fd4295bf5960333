#include "game/tables/rows/StoryRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(StoryTable) {
    FIELD(index);
    FIELD(group).Means("story id");
    FIELD(script).Means(means::Text());
    FIELD(sound).Means(means::Sound());
    FIELD(direction);
    FIELD(leftChar);
    FIELD(leftEmotion);
    FIELD(rightChar);
    FIELD(rightEmotion);
    FIELD(fade);
    FIELD(fadeTime).Means("seconds");
    FIELD(inActing);
    FIELD(title);
    FIELD(type);
}

DESCRIBE(TutorialTable) {
    FIELD(index);
    FIELD(condition).Means(
        "1 lobby after a stage, 2 lobby after a tutorial, 3 picture and 4 action at a stage's start, 5 stage's end, "
        "6 visit to a new friend");
    FIELD(conditionValue);
    FIELD(step).Means(means::Row("TutorialStepTable"));
    FIELD(className);
    FIELD(iconimg).Means(means::Sprite());
    FIELD(freezeStage);
    FIELD(skip);
    FIELD(skipOffline);
    FIELD(end);
}

DESCRIBE(TutorialStepTable) {
    FIELD(index);
    FIELD(type).Means("1 story, 2 tutorial story, 3 tutorial page");
    FIELD(dialogue).Means("id of what type says");
}

DESCRIBE(TutorialStoryTable) {
    FIELD(index);
    FIELD(stringArray).Means(means::Text());
    FIELD(emotion);
}

DESCRIBE(TutorialPageTable) {
    FIELD(index);
    FIELD(type);
    FIELD(desc).Means(means::Text());
    FIELD(fileName).Means(means::Template("ui/prefabs/help"));
}

} // namespace game
