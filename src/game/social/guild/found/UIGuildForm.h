#pragma once

#include "game/protocol/GuildBodies.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
class Picture;
class TextField;
class Tweener;
} // namespace engine

namespace game {

class UIGuildLanguageButton;

/// What a guild is like: badge, motto, and who may join. Its founder fills it in, and its leader may change it later.
class UIGuildForm : public UIBasePopup {
    COMPONENT(UIGuildForm, UIBasePopup);

public:
    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;
    bool OnKeyEscapeExcute() override;

protected:
    void Fill(const GuildData& guild);
    /// With all that has been chosen so far.
    GuildData Filled() const;

private:
    void OnButtonChangeBadge();
    void OnButtonJoinTypeChange();
    void OnButtonJoinLv(int steps);
    void OnOpenChangeLanguage();
    void OnCloseChangeLanguage();
    void ChangeLanguage(int language);
    void ShowChoices();

    Link<Picture> mGuildBadge;
    Link<Tweener> mBadgeLands;
    Link<SceneObject> mLabelBadge; ///< Stands in the place of a badge until there is one.
    Link<TextField> mInputGuildMemo;
    Link<Label> mLabelJoinType;
    Link<Label> mLabelJoinLv;
    Link<Label> mGuildLanguage;
    Link<SceneObject> mSelectLanguagePopup;
    std::vector<Link<UIGuildLanguageButton>> mLanguageArray;
    GuildData mChosen;
};

/// The stage that a guild asks of newcomers, after so many steps. Where `most` is 0 there is no upper end.
int StepJoinLv(int joinLv, int steps, int least, int most);

} // namespace game
