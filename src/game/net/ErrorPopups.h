#pragma once

// The dialogs for result codes. The link shows those of `ShowErrorPopup` by itself; a feature asks for the others.

#include "game/protocol/ResponseError.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

/// "That name is taken.[2010]"
std::string ErrorWords(TextId text, ResponseError code);

/// For the codes about account and version, and three of the game's; it does nothing for the rest. A blocked,
/// withdrawn or doubly used account also ends the session.
void ShowErrorPopup(ResponseError code);
/// Its button leads to the login scene.
void ShowSessionExpiredPopup();
/// The server has refused the save, since the player's game went on elsewhere.
void ShowPlayedElsewherePopup();

namespace UIUtils {

/// A system message stands in front of everything, and outlasts the scene.
enum class SystemMessage { No, Yes };

/// False for a code without a text: nothing opens, and `callback` hears `Confirm` at once.
bool WebErrPopup(ResponseError code, DialogCallback callback = {}, SystemMessage system = SystemMessage::No);
/// Tells a player why what they have just asked for came to nothing, with words for every code. For those that the link
/// tells of by itself nothing opens, and `callback` hears `Confirm` at once.
void ShowFailure(ResponseError code, DialogCallback callback = {});
/// An empty message opens nothing, and `callback` runs at once.
void ErrPopup(std::string_view message, std::function<void()> callback = {});

} // namespace UIUtils
} // namespace game
