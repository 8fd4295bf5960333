/*
 * Registers samples of the windows for login, linking, loading and recovering an account. An entry
 * gives the window's name, a variant, what the back key does to it, and the function that opens
 * it. Windows that depend on the player's state are opened by the helpers above the list, which
 * pass in a made-up account or game, or change the account manager and reset it after opening, so
 * that the next sample isn't affected.
 */
#include "app/standins/SignInStandIn.h"
#include "engine/ui/TextField.h"
#include "gallery/WindowSamples.h"
#include "game/account/GameAccountManager.h"
#include "game/account/link/UIAccountComparePopup.h"
#include "game/account/link/UIAccountConnectPopup.h"
#include "game/account/link/UIAccountLoadCheckPopup.h"
#include "game/account/link/UIAccountLoadLinkPopup.h"
#include "game/account/link/UIAccountLoadRelinkPopup.h"
#include "game/account/link/UIAccountLoadSavePopup.h"
#include "game/account/login/UISaveChoicePopup.h"
#include "game/account/login/UITermsOfServicePopup.h"
#include "game/account/login/UIWindowLogin.h"
#include "game/account/spare/UIAccountRecoverPopup.h"
#include "game/account/spare/UILogOutPopup.h"
#include "game/account/spare/UIWindowGameTesterLogin.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/AccountBodies.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"

namespace gallery {
namespace {

using namespace game;

// Shared by the popups that load, change or relink an account, so that they all speak of the same
// player.
const AuthUserInfo kMaple{.authType = LoginType::GooglePlay, .userId = "maple"};

// The long name and the large sums, such as 1'202'450 gold, show whether the labels have room for
// them.
AccountFindResData AccountOfMaple() {
    AccountFindResData account;
    // Taken from kMaple, because some popups receive both and the two must agree on the kind of
    // login.
    account.loginType = static_cast<int16_t>(kMaple.authType);
    account.lv = 1062;
    account.gold = 1'202'450;
    account.name = "Maplemarmalade";
    account.diamonds = 12'450;
    return account;
}

void TwoGames() {
    // A copy, so that the changes below don't reach the cached game, against which the popup
    // compares it.
    GamePlayFile there = CachingManager::Instance()->GameCache();
    // From here on some values are raised, so that the two games differ whatever the cache holds:
    // 4 stars here become 7 there.
    ++there.stageCache.final;
    there.inventoryCache.diamond.diamond += 50;
    there.inventoryCache.pice.star += 3;
    there.inventoryCache.items[1].quantity += 12;
    // The answer is ignored, so the choice leads to no saving or loading from here.
    UISaveChoicePopup::Ask(there, [](SaveSync::Keep) {});
}

void LoginAfterInvitation() {
    // The flag is up just while the window opens, which is when the window has to read it. Left
    // up, it would turn the plain login sample into this one as well.
    GameAccountManager::Instance()->mIsEventAccountConnect = true;
    Open<UIWindowLogin>();
    GameAccountManager::Instance()->mIsEventAccountConnect = false;
}

void LoginOfALinkedPlayer() {
    GameAccountManager& account = *GameAccountManager::Instance();
    // The manager is initialized before its platform is asked for and given a user.
    account.Initialize();
    account.CurrentAuthPlatform()->ChangeAuthProvider(
        {.authType = LoginType::GooglePlay, .userId = "KTRBN WXCDF GHJLS"});
    Open<UIWindowLogin>();
    // An empty user takes the link away again, so that samples opened later find a player who
    // isn't linked.
    account.CurrentAuthPlatform()->ChangeAuthProvider({});
}

// Opens the sign-in card and types a code into it. The code ends in M, where that of
// LoginOfALinkedPlayer ends in S, and is otherwise the same.
void SignInWithASlip() {
    UISignInStandIn::Open(LoginType::GooglePlay, {});
    const auto* card = UIManager::Instance()->FindUIWindow<UISignInStandIn>(Inactive::Skip);
    // Takes the first text field below the card, so the card must have one, and the field for the
    // code must come first.
    card->Object().FindAllBelow<TextField>(Inactive::Skip).front()->SetText("KTRBN WXCDF GHJLM");
}

void Recover() {
    // Two days, 7 hours, 33 minutes and 20 seconds. Added to the device's time, it leaves the same
    // span whenever the sample is opened.
    constexpr int64_t kSecondsLeft = 200'000;
    UIAccountRecoverPopup::Open(TimeManager::DeviceTime() + kSecondsLeft, {})->SetLabel("Maple", 62);
}

// clang-format off
const WindowSamples kSamples("Account", {
    {"UIWindowLogin", "", BackKey::HandsOn, [] { Open<UIWindowLogin>(); }},
    {"UIWindowLogin", "after the invitation", BackKey::HandsOn, LoginAfterInvitation},
    {"UIWindowLogin", "linked", BackKey::HandsOn, LoginOfALinkedPlayer},
    {"UITermsOfServicePopup", "", BackKey::Stays, [] { Open<UITermsOfServicePopup>(); }},
    {"UIAccountConnectPopup", "", BackKey::Closes, UIAccountConnectPopup::Open},
    {"UIAccountLoadLinkPopup", "", BackKey::Closes, [] { UIAccountLoadLinkPopup::Open({}); }},
    {"UISignInStandIn", "", BackKey::Closes, [] { UISignInStandIn::Open(LoginType::Facebook, {}); }},
    {"UISignInStandIn", "with a slip", BackKey::Closes, SignInWithASlip, 1.5f},
    {"UIAccountLoadChoicePopup", "", BackKey::Closes, [] { UIAccountLoadChoicePopup::Open(kMaple, AccountOfMaple(), {}); }},
    {"UISaveChoicePopup", "", BackKey::Closes, TwoGames},
    {"UIAccountLoadCheckPopup", "", BackKey::Closes, [] { UIAccountLoadCheckPopup::Open({}, TextId::GameHereIsReplaced); }},
    {"UIAccountLoadCheckPopup", "for a game that isn't linked", BackKey::Closes, [] { UIAccountLoadCheckPopup::Open({}, TextId::UnlinkedGameIsLost); }},
    {"UIAccountLoadCheckPopup", "for the further game", BackKey::Closes, [] { UIAccountLoadCheckPopup::Open({}, TextId::FurtherGameIsReplaced); }},
    {"UIAccountLoadSavePopup", "", BackKey::Closes, [] { UIAccountLoadSavePopup::Open({}); }},
    {"UIAccountLoadChangePopup", "", BackKey::Closes, [] { UIAccountLoadChangePopup::Open(kMaple, AccountOfMaple(), {}); }},
    {"UIAccountLoadRelinkPopup", "", BackKey::Closes, [] { UIAccountLoadRelinkPopup::Open(kMaple, {}); }},
    {"UIAccountRecoverPopup", "", BackKey::Closes, Recover},
    {"UILogOutPopup", "", BackKey::Closes, [] { UILogOutPopup::Open({}); }},
    {"UIWindowGameTesterLogin", "", BackKey::HandsOn, [] { Open<UIWindowGameTesterLogin>(); }},
});
// clang-format on

} // namespace
} // namespace gallery
