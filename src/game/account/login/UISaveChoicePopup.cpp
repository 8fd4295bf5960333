/*
 * Asks which of two games to keep when the device and the server each have one, and hands the
 * answer to the callback given to Ask. A click sets mKept and reports, while closing the window
 * reports with mKept still at Neither. Replacing the game here, or a server game that is further
 * on, first takes the typed word of UIAccountLoadCheckPopup.
 */
#include "game/account/login/UISaveChoicePopup.h"

#include "engine/core/Describe.h"
#include "game/account/link/UIAccountLoadCheckPopup.h"
#include "game/frame/LoginState.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/protocol/AccountBodies.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/TextIds.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIManager.h"

namespace game {

using SaveSync::Keep;

DESCRIBE(UISaveChoicePopup) {}

void UISaveChoicePopup::Ask(const GameTableFile& servers, std::function<void(Keep)> onChosen) {
    auto* popup = UIManager::Instance()->OpenModelessWindow<UISaveChoicePopup>();
    // Without a window nobody can choose, so the caller gets its answer at once and isn't left
    // waiting.
    if (!popup) return onChosen(Keep::Neither);

    popup->mKept = Keep::Neither;
    // Remembered so that Choose can tell whether the login has changed while the question was
    // open.
    popup->mSessionId = LoginState::Current().sessionId;
    const AccountFindResData there{.loginType = static_cast<int16_t>(CurrentLoginType()),
                                   .lv = static_cast<int16_t>(servers.stageCache.Lv()),
                                   .gold = servers.inventoryCache.gold.gold,
                                   .name = servers.userCache.user.name};
    // The login waits under the busy indicator, which must not lie over the question.
    UIIndicator::SetIndicator(false);
    // The code is left aside, as mKept already tells a choice from a closed window.
    popup->SetLabel({}, there, [popup, onChosen = std::move(onChosen)](AuthErrorCode) {
        UIIndicator::SetIndicator(true);
        onChosen(popup->mKept);
    });
    popup->ShowDifferences(servers);
    // With the server at stage 40 and this device at 35, keeping the game here asks for the word.
    // With equal stages it doesn't.
    popup->mIsServersFurther = servers.stageCache.Lv() > CachingManager::Instance()->GameCache().stageCache.Lv();
}

void UISaveChoicePopup::OnCurrentAccountClick() {
    if (mIsServersFurther) ChooseAfter(TextId::FurtherGameIsReplaced, Keep::Mine);
    else Choose(Keep::Mine);
}

void UISaveChoicePopup::OnServerAccountClick() {
    ChooseAfter(TextId::GameHereIsReplaced, Keep::Servers);
}

void UISaveChoicePopup::ChooseAfter(TextId warning, Keep kept) {
    const auto choose = [self = Ref(this), kept] {
        if (self) self->Choose(kept);
    };
    // This window stays open under the check, so a player who backs out of typing can still choose
    // the other game.
    UIAccountLoadCheckPopup::Open(choose, warning);
}

void UISaveChoicePopup::Choose(Keep kept) {
    mKept = kept;
    // Nothing is changed by a choice that outlasts its connection: the next login asks again.
    if (mSessionId != LoginState::Current().sessionId) UINetworkErrorPopup::OpenModal();
    Report(AuthErrorCode::SUCCESS);
}

} // namespace game
