/*
 * Describes story lines and the tutorials that play them. A tutorial waits for its condition, then
 * its steps lead to a story, a tutorial story or a page. Many columns are small codes whose
 * numbers must agree with the enums in StoryRows.h.
 */
#include "game/tables/rows/StoryRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(StoryTable) {
    FIELD(index);
    // Lines of one story share this value, while index tells them apart.
    FIELD(group).Means("story id");
    FIELD(script).Means(means::Text());
    FIELD(sound).Means(means::Sound());
    FIELD(direction).Means("who speaks");
    FIELD(leftChar).Means(means::Template("characters/story"));
    FIELD(leftEmotion);
    FIELD(rightChar).Means(means::Template("characters/story"));
    FIELD(rightEmotion);
    FIELD(fade).Means("Out darkens the screen first, In clears it, and InOut does both");
    // With InOut, a value of 1 gives half a second to darken and half a second to clear.
    FIELD(fadeTime).Means("seconds; InOut takes half of them each way");
    FIELD(inActing).Means(
        "1: the scene opens before this line, 2: it closes after it, from 3 on a picture of story_night.anim");
    FIELD(title).Means("1: a caption, which goes on by itself");
    FIELD(type).Means("not used");
}

DESCRIBE(TutorialTable) {
    FIELD(index);
    FIELD(condition).Means(
        "1 lobby after a stage, 2 lobby after a tutorial, 3 picture and 4 action at a stage's start, 5 stage's end, "
        "6 visit to a new friend");
    // Holds the full index, so stage 5 is written 10005.
    FIELD(conditionValue).Means("index of the stage; for condition 2 only the order");
    FIELD(step).Means(means::Row("TutorialStepTable"));
    FIELD(className).Means("window that runs it");
    FIELD(iconimg).Means(means::Sprite());
    FIELD(freezeStage).Means("1: the blocks stand still until it ends");
    FIELD(skip).Means("1: the player may end it");
    FIELD(skipOffline).Means("1: it ends at once for a player who isn't logged in");
    FIELD(end).Means("1: it is done once it ends, otherwise with the stage's win");
}

DESCRIBE(TutorialStepTable) {
    FIELD(index);
    FIELD(type).Means("1 story, 2 tutorial story, 3 tutorial page");
    // The table it points into depends on type. For type 1 it is a story id, thus StoryTable's
    // group and not its index.
    FIELD(dialogue).Means("id of what type says");
}

DESCRIBE(TutorialStoryTable) {
    FIELD(index);
    FIELD(stringArray).Means(means::Text());
    // Runs parallel to stringArray: {1, 5} shows the first text idle and the second happy.
    FIELD(emotion).Means("mood for each text: 1 idle, 2 angry, 3 smile, 4 sad, 5 happy, 6 shock");
}

DESCRIBE(TutorialPageTable) {
    FIELD(index);
    FIELD(type).Means("1: fileName is a film, otherwise slides");
    FIELD(desc).Means(means::Text());
    FIELD(fileName).Means(means::Template("ui/prefabs/help"));
}

} // namespace game
