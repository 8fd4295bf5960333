#pragma once

#include "game/account/link/UIAccountStepPopup.h"

namespace engine {
class Grid;
class Label;
} // namespace engine

namespace game {

struct AccountFindResData;
struct GameTableFile;

/// What tells a player which game an account holds.
class UIAccountColumn : public Component {
    COMPONENT(UIAccountColumn, Component);

public:
    void Show(std::string_view name, int stage, int64_t gold, LoginType type);
    /// A row below the gold, until the next `Show`.
    void ShowMore(size_t row, int64_t count);

private:
    void ShowRow(size_t row, bool isShown);

    Link<Label> mLevel;
    Link<Label> mGold;
    Link<Label> mNickName;
    Link<Picture> mLinkIcon;
    Link<Grid> mGoldTable;
    std::vector<Link<SceneObject>> mMoreIcons;
    std::vector<Link<Label>> mMoreCounts;
};

/// The game on this device beside that of the account which holds the chosen identity: keep the one, or load the other.
class UIAccountComparePopup : public UIAccountStepPopup {
    COMPONENT(UIAccountComparePopup, UIAccountStepPopup);

protected:
    void SetLabel(const AuthUserInfo& attemptAuth, const AccountFindResData& account, AuthCallback selectCallBack);
    /// Further goods, where the two games differ in them.
    void ShowDifferences(const GameTableFile& there);
    virtual void OnCurrentAccountClick() { Close(); }
    virtual void OnServerAccountClick() { LoadServerAccount(); }
    void LoadServerAccount();

private:
    void ShowDifference(size_t row, int64_t here, int64_t there);

    Link<UIAccountColumn> mLocal;
    Link<UIAccountColumn> mServer;
    AuthUserInfo mAttemptAuth;
};

/// For a player with a social identity, who can always come back to the game that is left.
class UIAccountLoadChangePopup : public UIAccountComparePopup {
    COMPONENT(UIAccountLoadChangePopup, UIAccountComparePopup);

public:
    static UIAccountLoadChangePopup* Open(const AuthUserInfo& connectAuth, const AccountFindResData& connectAccount,
                                          AuthCallback selectCallBack);
};

/// For a player whose game only this device can reach, so leaving it takes a typed confirmation.
class UIAccountLoadChoicePopup : public UIAccountComparePopup {
    COMPONENT(UIAccountLoadChoicePopup, UIAccountComparePopup);

public:
    static UIAccountLoadChoicePopup* Open(const AuthUserInfo& connectAuth, const AccountFindResData& connectAccount,
                                          AuthCallback selectCallBack);

private:
    void OnCurrentAccountClick() override;
    void OnServerAccountClick() override;
};

} // namespace game
