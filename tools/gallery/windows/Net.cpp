/*
 * Registers the network error popup, opened as a modal that the back key closes.
 */
#include "gallery/WindowSamples.h"
#include "game/net/UINetworkErrorPopup.h"

namespace gallery {
namespace {

const WindowSamples
    kSamples("Net", {{"UINetworkErrorPopup", "", BackKey::Closes, [] { game::UINetworkErrorPopup::OpenModal(); }}});

} // namespace
} // namespace gallery
