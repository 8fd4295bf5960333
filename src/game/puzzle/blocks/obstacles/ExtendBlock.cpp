#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/ExtendTextRenderer.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// A letter cube: a crate that shows the letter which its template names.
class ExtendBlock final : public ObstacleBlock {
    COMPONENT(ExtendBlock, ObstacleBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        ObstacleBlock::Create(board, birth);
        auto* text = Object().FindBelow<ExtendTextRenderer>(Inactive::Include);
        if (text && !mAlphabet.empty()) text->InitText(mAlphabet);
    }

private:
    std::string mAlphabet;
};

DESCRIBE(ExtendBlock) {
    FIELD(mAlphabet);
}

} // namespace game
