// The lessons on the board that only show and tell. Their words stand in tutorialStory.csv.

#include "engine/core/Describe.h"
#include "game/stage/tutorials/BoardLesson.h"
#include "game/stage/tutorials/LessonCells.h"

namespace game {

/// The line: the group that makes one, and then the row that it sweeps.
class IngameTutorial2 final : public BoardLesson {
    COMPONENT(IngameTutorial2, BoardLesson);

private:
    void Highlight(int position) override {
        if (position == 0) SetHighlight(LessonCells::kGroupForLine);
        if (position == 1) SetBombHighlight(LessonCells::kSpecial);
    }
};

/// The bomb: the group that makes one, and then all that it blows up.
class IngameTutorial3 final : public BoardLesson {
    COMPONENT(IngameTutorial3, BoardLesson);

private:
    void Highlight(int position) override {
        if (position == 0) SetHighlight(LessonCells::kGroupForBomb);
        if (position == 1) SetBombHighlight(LessonCells::kSpecial);
    }
};

/// Crates, and then the blocks whose pops break them.
class IngameTutorial4 final : public BoardLesson {
    COMPONENT(IngameTutorial4, BoardLesson);

private:
    void Highlight(int position) override {
        if (position == 0) SetHighlight(LessonCells::kCrates);
        if (position == 1) SetHighlight(LessonCells::kBesideCrates);
    }
};

/// Two special blocks that join.
class IngameTutorial5 final : public BoardLesson {
    COMPONENT(IngameTutorial5, BoardLesson);

private:
    void Highlight(int position) override {
        if (position == 0) SetHighlight(LessonCells::kPair);
    }
};

/// The rainbow: the group that makes one, and then the rainbow itself.
class IngameTutorial6 final : public BoardLesson {
    COMPONENT(IngameTutorial6, BoardLesson);

private:
    void Highlight(int position) override {
        if (position == 0) SetHighlight(LessonCells::kGroupForRainbow);
        if (position == 1) SetHighlight({{LessonCells::kRainbow}});
    }
};

DESCRIBE(IngameTutorial2) {}
DESCRIBE(IngameTutorial3) {}
DESCRIBE(IngameTutorial4) {}
DESCRIBE(IngameTutorial5) {}
DESCRIBE(IngameTutorial6) {}

} // namespace game
