#include "game/puzzle/board/level/drawing/Legend.h"

namespace game::drawing {

void Legend::AddObstacles() {}

} // namespace game::drawing
