#pragma once

#include "game/ui/widgets/UILocailLabel.h"

namespace game {

/// Shows a text of the tables, always in the player's language: `<UICustomLabel StringKey="100000079"/>`
/// With a negative id it keeps whatever text it is given.
class UICustomLabel : public UILocailLabel {
    COMPONENT(UICustomLabel, UILocailLabel); // Fields: StringKey.

public:
    int StringKey() const { return mStringKey; }
    void SetStringKey(int textId);
    void ReplaceText();

protected:
    void OnCreated() override;
    void OnActivated() override;

private:
    void FollowLanguage();

    int mStringKey = -1;
    Ref<Component> mListeningLife; ///< A stay in a pool ends its listening.
};

} // namespace game
