#pragma once

#include "game/account/SaveSync.h"
#include "game/account/link/UIAccountComparePopup.h"

namespace game {

enum class TextId;

/// The player's game has gone on in two places: here is the one of this device, and there the server's.
class UISaveChoicePopup : public UIAccountComparePopup {
    COMPONENT(UISaveChoicePopup, UIAccountComparePopup);

public:
    /// Closing it chooses neither.
    static void Ask(const GameTableFile& servers, std::function<void(SaveSync::Keep)> onChosen);

private:
    void OnCurrentAccountClick() override;
    void OnServerAccountClick() override;
    /// Once the player has typed the word.
    void ChooseAfter(TextId warning, SaveSync::Keep kept);
    void Choose(SaveSync::Keep kept);

    SaveSync::Keep mKept{};
    std::string mSessionId; ///< In which the server has told its game.
    bool mIsServersFurther = false;
};

} // namespace game
