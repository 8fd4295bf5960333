#pragma once

#include "game/ui/rating/RatingDialog.h"

namespace game {

enum class ReviewVariant { InviteToRate, AskForFeedback };

/// Follows `UIWindowDialogAppraise`, in the variant that fits the player's answer.
class UIWindowDialogReview : public RatingDialog {
    COMPONENT(UIWindowDialogReview, RatingDialog);

public:
    static UIWindowDialogReview* Open(ReviewVariant variant, DialogCallback callBack);

private:
    std::vector<Link<SceneObject>> mViewObject; ///< By variant.
};

} // namespace game
