/*
 * Turns error codes into dialogs and toasts, and ends the session where a code demands it. The
 * errors of single features are rows of `kFeatureErrors`, shown by `WebErrPopup`; those of the
 * account, the version and a few others have their own handling in `ShowErrorPopup`. `ShowFailure`
 * sorts a failed request: no answer, a known code, or an unknown one. The way back to the login
 * goes through `EventSessionEnded`, so nothing here changes the scene itself.
 */
#include "game/net/ErrorPopups.h"

#include "engine/device/Device.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/LoginState.h"
#include "game/net/ConnectionEvents.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebAddresses.h"
#include "game/scenes/GameSceneManager.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

using enum ResponseError;
using Option = DialogButtonOptionType;

// The words and the buttons for one code. A row that names no buttons gets `EdgeAndButtonOne`.
struct ErrorText {
    ResponseError code;
    TextId text;
    Option buttons = Option::EdgeAndButtonOne;
};

// Codes may share a text: `FRIEND_FULL_OTHER` and `USER_WITHDRAW` both read as a player who was
// not found, and only the number in brackets tells them apart. The search takes the first row of a
// code, so a second row for it would have no effect.
constexpr ErrorText kFeatureErrors[] = {
    {ALREADY_DELETE, TextId::AlreadyDeleted},
    {YOU_ALREADY_ATTEND, TextId::AlreadyAttended},
    {YOU_DONT_HAVE_CHARACTER, TextId::CharacterNotOwned},
    {USER_NOT_FOUND, TextId::PlayerNotFound},
    {ALREADY_FRIEND, TextId::ServerAlreadyFriend, Option::ButtonOne},
    {NO_FRIEND_REQUEST, TextId::NotFriendsAnyMore},
    {FRIEND_FULL_ME, TextId::FriendListFull, Option::ButtonOne},
    {NO_FRIEND_HEART, TextId::NoFriendHeart, Option::ButtonOne},
    {UNAVAILABLE_NICKNAME, TextId::NicknameUnavailable},
    {FRIEND_HEART_FULL, TextId::HeartsFull},
    {FRIEND_CANT_ADD_ME, TextId::CannotBefriendYourself},
    {FRIEND_FULL_OTHER, TextId::PlayerNotFound},
    {HEART_FULL, TextId::ServerHeartsFull},
    {USER_WITHDRAW, TextId::PlayerNotFound},
    {NO_MORE_HEART_SEND, TextId::NoMoreHeartsToSend},
    {GUILD_NOT_FOUND, TextId::GuildNotFound},
    {GUILD_FULL, TextId::GuildFull},
    {GUILD_ALREADY_JOINED, TextId::GuildAlreadyJoined},
    {GUILD_STAGE_TOO_LOW, TextId::GuildStageTooLow},
    {GUILD_NOT_MEMBER, TextId::GuildNotMember},
    {GUILD_NOT_LEADER, TextId::GuildNotLeader},
    {GUILD_NOT_EMPTY, TextId::GuildNotEmpty},
    {GUILD_WORDS_UNFIT, TextId::GuildWordsUnfit},
    {GUILD_NAME_TAKEN, TextId::GuildNameTaken},
    {GUILD_HEART_TOO_SOON, TextId::GuildHeartTooSoon},
    {GUILD_TOO_LATE, TextId::GuildTooLate},
    {CANT_CONTINUE_PLAY, TextId::CannotContinue},
    {STAGE_DONE, TextId::StageAlreadyOver},
    {MISSION_TIME_OVER, TextId::EventOver},
    {PURCHASED_LIMIT, TextId::PurchaseLimitReached},
    {NO_PRODUCT, TextId::NoSuchProduct},
    {UNFINISHED_QUEST, TextId::QuestUnfinished},
    {ALREADY_RECEIVED_MISSION_REWARD, TextId::MissionRewardTaken},
    {ALL_CHARACTER_MAX_LEVEL, TextId::AllCharactersAtTop},
    {LACK_OF_ITEM_QUANTITY, TextId::NotEnoughItems},
};

/// Null without words in the player's language.
const ErrorText* FindErrorText(ResponseError code) {
    const ErrorText* error = std::ranges::find(kFeatureErrors, code, &ErrorText::code);
    // The test for the end must come first, since there is no row to read a text from when the
    // code was not found.
    return error == std::end(kFeatureErrors) || TextTables::GetText(error->text).empty() ? nullptr : error;
}

/// Those that `ShowErrorPopup` tells of.
constexpr std::array kLinkErrors{ACCOUNT_BLOCKED, ACCOUNT_WITHDRAW,     OVERLAP_LOGIN, VERSION_WRONG,
                                 STAGE_NOTPLAY,   ALREADY_FLOOR_REWARD, MAIL_EXPIRED};

void ShowSystemMessage(TextId text, ResponseError code, void (*onConfirm)() = nullptr) {
    UIWindowDialogCommon::SystemMessageOpen(Option::EdgeAndButtonOne, ErrorWords(text, code),
                                            [onConfirm](DialogButtonClickType click) {
                                                // Only a confirming click runs `onConfirm`; any
                                                // other click just ends the dialog's part in it.
                                                // Null means that there is nothing to do afterwards.
                                                if (onConfirm && click == DialogButtonClickType::Confirm) onConfirm();
                                            });
}

void GoToLogin() {
    UIEvent::Invoke<EventSessionEnded>(SessionEnd::BackToLogin);
}

void GoToLoginUnlessThere() {
    // The login scene may be the current one when the account is refused, and then it is not
    // entered again.
    if (GameSceneManager::Instance()->GetCurSceneType() != GameSceneType::LoginScene) GoToLogin();
}

void RefuseAccount(TextId text, ResponseError code, void (*onConfirm)() = nullptr) {
    // The session ends before the dialog is shown, so the player's click has no say in it. The
    // indicator is switched off before the dialog asks for that click.
    UIEvent::Invoke<EventSessionEnded>(SessionEnd::Refused);
    UIIndicator::SetIndicator(false);
    ShowSystemMessage(text, code, onConfirm);
}

/// The dialog never closes, so a second one would only lie on top of the first.
void AskForUpdate() {
    const std::string words = ErrorWords(TextId::UpdateRequired, VERSION_WRONG);
    // An update dialog is recognised by its words alone. They include the code's number, so other
    // dialogs with a similar text do not match.
    const auto asksAlready = [&words](UIWindowDialogCommon& shown) { return shown.Description() == words; };
    if (UIManager::Instance()->FindUIWindow<UIWindowDialogCommon>(Inactive::Skip, asksAlready)) return;

    const auto update = [](DialogButtonClickType click) {
        // The store page is the fallback, opened after a confirming click if the device could not
        // start the latest version itself.
        if (click != DialogButtonClickType::Confirm || Device::Get().StartLatestVersion()) return;
        OpenInBrowser(GameConfiguration::Current().GoogleStoreURL());
    };
    if (auto* dialog = UIWindowDialogCommon::SystemMessageOpen(Option::ButtonOne, words, update))
        dialog->SetDontClose(true, true);
}

} // namespace

std::string ErrorWords(TextId text, ResponseError code) {
    // A text "Mail expired" with a code of 12 would read "Mail expired[12]".
    return fmt::format("{}[{}]", TextTables::GetText(text), static_cast<int>(code));
}

void ShowErrorPopup(ResponseError code) {
    // The three account codes all end the session and differ in the click that follows. A blocked
    // account goes to the login unless it is there, a withdrawn one goes nowhere, and a login
    // elsewhere goes there in any case.
    switch (code) {
    case ACCOUNT_BLOCKED: return RefuseAccount(TextId::AccountBlocked, code, GoToLoginUnlessThere);
    case ACCOUNT_WITHDRAW: return RefuseAccount(TextId::AccountWithdrawn, code);
    case OVERLAP_LOGIN: return RefuseAccount(TextId::SignedInElsewhere, code, GoToLogin);
    case VERSION_WRONG: return AskForUpdate();
    case STAGE_NOTPLAY: return ShowSystemMessage(TextId::StageNotPlayable, code);
    case ALREADY_FLOOR_REWARD: return ShowSystemMessage(TextId::FloorRewardTaken, code);
    case MAIL_EXPIRED: return ShowSystemMessage(TextId::MailExpired, code);
    // Other codes pass without a word here; those of `kFeatureErrors` are shown by `WebErrPopup`.
    default: return;
    }
}

// Unlike `RefuseAccount`, this raises no event until the player confirms, and then only the one
// that leads to the login. `ShowPlayedElsewherePopup` does the same.
void ShowSessionExpiredPopup() {
    // The number in brackets is the text's own.
    ShowSystemMessage(TextId::SessionEnded, static_cast<ResponseError>(TextId::SessionEnded), GoToLogin);
}

void ShowPlayedElsewherePopup() {
    ShowSystemMessage(TextId::PlayedElsewhere, ASYNC_CACHE_ID, GoToLogin);
}

// Answers whether a dialog was opened. The callback is not lost without one: it runs at once, as
// if the player had confirmed, so a caller can put its next step there in both cases.
bool UIUtils::WebErrPopup(ResponseError code, DialogCallback callback, SystemMessage system) {
    const ErrorText* error = FindErrorText(code);
    if (!error) {
        if (callback) callback(DialogButtonClickType::Confirm);
        return false;
    }
    const std::string words = ErrorWords(error->text, code);
    if (system == SystemMessage::Yes)
        UIWindowDialogCommon::SystemMessageOpen(error->buttons, words, std::move(callback));
    else UIWindowDialogCommon::Open(error->buttons, words, std::move(callback));
    return true;
}

// The callback belongs to the dialogs for codes that the server sent. When no answer came, it is
// not run.
void UIUtils::ShowFailure(ResponseError code, DialogCallback callback) {
    if (code == NO_ANSWER) {
        // A logout ends all requests, and that is no trouble with the network.
        if (!LoginState::Current().loggedIn) return;
        // This may come ten seconds after the question. A dialog would stand over the board by then.
        const bool isInStage = GameSceneManager::Instance()->GetCurSceneType() == GameSceneType::StageScene;
        if (isInStage) UIWindowToast::Open(TextId::NoConnectionTitle);
        else UINetworkErrorPopup::OpenModal();
    } else if (FindErrorText(code) || std::ranges::count(kLinkErrors, code) > 0) {
        // The codes of `kLinkErrors` have no row in `kFeatureErrors`. For them this opens nothing
        // and only runs the callback, which avoids a second dialog beside that of
        // `ShowErrorPopup`.
        WebErrPopup(code, std::move(callback));
    } else {
        // A code whose row has no words in the player's language ends here too, so the player at
        // least sees its number.
        UIWindowDialogCommon::Open(Option::ButtonOne, ErrorWords(TextId::UnknownError, code), std::move(callback));
    }
}

void UIUtils::ErrPopup(std::string_view message, std::function<void()> callback) {
    // The wrapper drops the kind of click, so the callback runs however the dialog is answered. It
    // also allows an empty callback.
    const DialogCallback onClick = [callback = std::move(callback)](DialogButtonClickType) {
        if (callback) callback();
    };
    // With no message there is nothing to read, and the callback runs right away.
    if (message.empty()) onClick(DialogButtonClickType::Confirm);
    else UIWindowDialogCommon::Open(Option::ButtonOne, message, onClick);
}

} // namespace game
