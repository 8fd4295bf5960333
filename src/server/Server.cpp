/*
 * Takes in the frames of all peers, runs the endpoint that an event names, and queues what goes
 * out. Receive hands events to Serve, which lets Admit check the envelope and call the endpoint
 * inside one attempt on the store; a failure ends in Drop. Answers, kicks and closings gather in
 * mWaitingForFlush and leave only through Flush, after the store's own flush. Sessions live in
 * mPeers, while mPeerOfPlayer names the one peer where a player is logged in; SetSession keeps the
 * two in step.
 */
#include "server/Server.h"

#include "game/protocol/Packets.h"
#include "server/Endpoint.h"
#include "server/Identities.h"
#include "server/TimeZones.h"

namespace server {
namespace {

/// Fills in who calls, and answers the code with which they are turned away.
ResponseError CheckEnvelope(const PacketBase& envelope, Access access, Call& call) {
    // Such a guest passes without an account being read; one that names a user key is checked like
    // anybody else.
    if (access == Access::Guest && envelope.userKey == 0) return ResponseError::NONE;
    const std::optional<Session>& session = call.session;
    if (!session || session->userKey != envelope.userKey || !IsSameSecret(session->id, envelope.sessionId))
        return ResponseError::SESSION_WRONG;

    std::optional<Account> account = call.store.ReadAccount(session->userKey);
    if (!account) return ResponseError::SYSTEM_ERROR;
    call.account = std::move(*account);
    call.account.timeGap = TimeGapOf(call.account.timeZone, call.now).value_or(0); // Sessions outlast summers.
    call.signature = envelope.sig;
    call.sentId = envelope.syncId < Account::kSyncIdLimit ? envelope.syncId : 0;
    call.changeMark = envelope.changeMark;
    if (access == Access::Change && call.sentId != call.account.syncId) return ResponseError::ASYNC_CACHE_ID;
    return ResponseError::NONE;
}

Result<Answer<std::string>> Admit(const Endpoint& endpoint, Call& call, std::string_view data) {
    // No envelope is opened here and call.account stays unfilled, so a bare endpoint must check
    // the session itself if it needs one.
    if (endpoint.access == Access::Bare) return endpoint.serve(call, data);
    const Result<RQPacket> packet = UnpackRequest(data);
    if (!packet) return packet.Why();
    const ResponseError refusal = CheckEnvelope(*packet, endpoint.access, call);
    if (refusal != ResponseError::NONE) return refusal;
    return endpoint.serve(call, packet->body);
}

std::string KickFrame() {
    const RSKickPacket kick{.reason = static_cast<int>(ResponseError::OVERLAP_LOGIN)};
    return EventFrame(GetPacketName<RSKickPacket>(), PackAnswer({}, ToMessagePack(kick)));
}

} // namespace

Server::PeerId Server::Open(std::string_view address) {
    const PeerId peer = ++mLastPeer;
    mPeers[peer] = {.origin = OriginOf(address, mCatalogue.Present().signingKey)};
    // A game that has lost its socket must not take one of the next server for it, so the id is no mere count.
    const RSConnected connected{.socketid = mSurroundings.newSecret()};
    mWaitingForFlush.push_back({peer, OpenFrame({.sid = connected.socketid})});
    mWaitingForFlush.push_back({peer, EventFrame(GetPacketName<RSConnected>(), ToMessagePack(connected))});
    return peer;
}

void Server::Receive(PeerId peer, std::string_view text) {
    if (!mPeers.contains(peer)) return;
    if (text.size() > kLongestFrame) return Drop(peer, "its frame is too long");
    const Result<Frame> frame = DecodeFrame(text);
    if (!frame) return Drop(peer, frame.Reason());

    if (frame->kind == Frame::Kind::Ping) {
        mWaitingForFlush.push_back({peer, std::string(kPongFrame)});
    } else if (frame->kind == Frame::Kind::Disconnect) {
        Close(peer);
    } else if (frame->kind == Frame::Kind::Event) {
        if (const Result<> served = Serve(peer, frame->event); !served) Drop(peer, served.Reason());
    }
}

void Server::Close(PeerId peer) {
    if (!mPeers.contains(peer)) return;
    // Must come before the erase: SetSession looks the peer up, and takes the player out of
    // mPeerOfPlayer.
    SetSession(peer, std::nullopt);
    mPeers.erase(peer);
    mWaitingForFlush.push_back({peer, std::nullopt});
}

std::vector<Server::Outgoing> Server::Flush() {
    mHasRenewedCatalogue = false;
    if (const Result<> flushed = mStore.Flush(); !flushed) {
        mSurroundings.log("The store has failed: " + flushed.Reason());
        // The queue is emptied first because Close appends to it. A peer with several frames gets
        // one closing, since the second Close no longer finds it; closings that were already
        // queued are kept.
        for (const Outgoing& unsendable : std::exchange(mWaitingForFlush, {})) {
            if (unsendable.frame) Close(unsendable.peer);
            else mWaitingForFlush.push_back(unsendable);
        }
    }
    return std::exchange(mWaitingForFlush, {});
}

bool Server::HasSession(PeerId peer) const {
    const auto found = mPeers.find(peer);
    return found != mPeers.end() && found->second.session;
}

Result<> Server::Serve(PeerId peer, const SocketIOEvent& event) {
    const Endpoint* endpoint = Endpoint::Find(event.name);
    if (!endpoint) return Fail("there is no event {}", event.name);

    if (!std::exchange(mHasRenewedCatalogue, true)) mCatalogue.Renew(mSurroundings.log);
    const Peer& sender = mPeers.at(peer);
    Call call{mStore,        mCatalogue.Present(), mSurroundings, mNameTries, mSurroundings.now(),
              sender.origin, sender.session};
    // The endpoint works on the call's own copy of the session, which reaches the peer only
    // through SetSession after a success.
    Result<Answer<std::string>> answer = Failure();
    bool isOvertaken = false;
    mStore.Attempt([&] {
        answer = Admit(*endpoint, call, event.data);
        // Checked after the endpoint has run, because a login sets its session only there.
        isOvertaken = call.session && IsOvertaken(peer, *call.session);
        // Only a real answer counts as success for the store; a refusal, a failure or an overtaken
        // login does not.
        return answer && std::holds_alternative<std::string>(*answer) && !isOvertaken;
    });
    if (!answer) return Fail("{} is broken: {}", event.name, answer.Reason());
    if (isOvertaken) return Fail("its game has gone on with a newer connection");

    std::string packet;
    // A refusal is an ordinary answer and the peer stays connected, unlike the failures above, for
    // which Receive drops it.
    if (const auto* refusal = std::get_if<ResponseError>(&*answer)) {
        mSurroundings.log(fmt::format("Peer {}: {} is refused with {}.", peer, endpoint->api, EnumName(*refusal)));
        packet = PackAnswer({.code = static_cast<int>(*refusal)}, "");
    } else {
        SetSession(peer, std::move(call.session));
        const std::string syncId = call.answeredId == 0 ? "" : std::to_string(call.answeredId);
        packet = PackAnswer({.syncId = syncId}, std::get<std::string>(*answer));
    }
    mWaitingForFlush.push_back({peer, EventFrame(endpoint->answerName, packet)});
    return {};
}

bool Server::IsOvertaken(PeerId peer, const Session& login) const {
    // Peer ids only grow, so the greater one is newer. If the player is on peer 7, a late login on
    // peer 5 from the same device is overtaken; from another device it goes through, and peer 7 is
    // kicked.
    const auto latest = mPeerOfPlayer.find(login.userKey);
    return latest != mPeerOfPlayer.end() && latest->second > peer &&
           mPeers.at(latest->second).session->device == login.device;
}

void Server::SetSession(PeerId peer, std::optional<Session> session) {
    std::optional<Session>& current = mPeers.at(peer).session;
    // Most calls hand back the session they were given, which is no new login.
    if (current && session && current->id == session->id) return;
    // Erased before the new entry is made, so a peer that logs in again as the same player does
    // not kick itself.
    if (current) mPeerOfPlayer.erase(current->userKey);
    current = std::move(session);
    if (!current) return;

    mSurroundings.log(fmt::format("Peer {}: player {} has logged in.", peer, current->userKey));
    // A player who was nowhere yields 0, which is no peer, as ids start at 1. The earlier peer
    // loses its session directly and not through SetSession, which would erase the entry that now
    // belongs to the new peer. Its socket stays open.
    if (const PeerId earlier = std::exchange(mPeerOfPlayer[current->userKey], peer); earlier != 0) {
        mPeers.at(earlier).session.reset();
        mWaitingForFlush.push_back({earlier, KickFrame()});
    }
}

void Server::Drop(PeerId peer, std::string_view reason) {
    mSurroundings.log(fmt::format("Peer {} is dropped: {}", peer, reason));
    Close(peer);
    // Close has just queued the closing as the last entry, so the peer must still be known when
    // Drop is called.
    mWaitingForFlush.back().reason = reason;
}

} // namespace server
