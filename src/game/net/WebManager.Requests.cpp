#include "game/net/WebManager.h"
#include "engine/core/Log.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/ui/windows/UIIndicator.h"

namespace game {

void WebManager::CancelRequests() {
    // Its answer would be taken for that of the next request.
    if (mRequests.IsInFlight()) CloseToSocket();
    mRequests.FailAll();
}

void WebManager::SendNextRequest() {
    if (mRequests.IsEmpty()) return;
    if (!IsConnected()) return ConnectForRequests();
    if (const std::optional<SocketIOEvent> event = mRequests.Next()) mSocket.EmitEncodedData(*event);
}

void WebManager::OnAnswer(const SocketIOEvent& event) {
    const Result<> taken = mRequests.Answer(event);
    if (taken) return;
    // What the server has stored is now unknown. The login on the next connection finds it out.
    LogWarning("The answer {} of {} bytes is bad: {}", event.name, event.data.size(), taken.Reason());
    CloseToSocket();
}

void WebManager::ConnectForRequests() {
    if (mIsConnectingForRequests || mIsRequestHostInfo) return;
    mIsConnectingForRequests = true;
    RequestConnect([this](bool isConnected) {
        mIsConnectingForRequests = false;
        if (isConnected || mRequests.IsEmpty()) return;
        if (mRequests.WantsNetworkPopup()) UINetworkErrorPopup::OpenModal();
        UIIndicator::SetIndicator(false);
        mRequests.FailAll();
    });
}

} // namespace game
