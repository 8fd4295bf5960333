#include "game/tables/rows/QuestRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(QuestBaseTable) {
    FIELD(index);
    FIELD(subType);
    FIELD(group);
    FIELD(targetType);
    FIELD(target).Means("what is counted; depends on subType");
    FIELD(require).Means(means::AtLeast(1));
    FIELD(desc).Means(means::Text());
}

DESCRIBE(QuestTable) {
    FIELD(type);
    FIELD(name).Means(means::Text());
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardcount).Means(means::AtLeast(0));
    FIELD(sortTop);
    FIELD(next);
    FIELD(step);
}

} // namespace game
