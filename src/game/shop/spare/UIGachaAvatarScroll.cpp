#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/ui/Picture.h"
#include "game/shop/items/Offers.h"

namespace game {

/// A strip of avatars that begins anywhere in its list, and goes round.
class UIGachaAvatarScroll : public Component {
    COMPONENT(UIGachaAvatarScroll, Component);

public:
    void SetAvatarList(RowList<AvatarTable> avatars, Random& chance) {
        mAvatarList = std::move(avatars);
        mIndex = mAvatarList.empty() ? -1 : chance.Range(0, static_cast<int>(mAvatarList.size()));
        for (int slot = 0; slot < std::ssize(mAvatarItems); ++slot) Fill(slot);
    }

    /// With its first slot the strip moves on by its whole length.
    void RefrshItem(int slot) {
        if (slot == 0 && mIndex >= 0) mIndex = static_cast<int>((mIndex + mAvatarItems.size()) % mAvatarList.size());
        Fill(slot);
    }

private:
    void Fill(int slot) {
        if (mIndex < 0 || slot < 0 || slot >= std::ssize(mAvatarItems)) return;
        mAvatarItems[slot]->SetSprite(IconOfItem(mAvatarList[(mIndex + slot) % mAvatarList.size()]->index));
    }

    std::vector<Link<Picture>> mAvatarItems;
    RowList<AvatarTable> mAvatarList;
    int mIndex = -1; ///< Of the avatar in the first slot.
};

DESCRIBE(UIGachaAvatarScroll) {
    FIELD(mAvatarItems);
    OPERATION(RefrshItem);
}

} // namespace game
