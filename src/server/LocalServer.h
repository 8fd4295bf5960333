#pragma once

#include "engine/net/Transport.h"
#include "server/Server.h"
#include "server/web/Site.h"

#include <deque>

namespace server {

/// The server in the game's own process, for scripts and tests: the same rules and frames, without sockets.
///
///     const auto server = *server::LocalServer::Make({.content = ContentFolders()});
///     Network::Get().Install(server);
///
/// It answers at every address, and outlives engines: install it again in each. Several games may share one.
class LocalServer final : public Transport, public std::enable_shared_from_this<LocalServer> {
public:
    struct Options {
        /// As `ContentFolders` gives them.
        std::vector<Path> content;
        /// Empty: all stays in memory, and outlasts `Stop` and `Crash` all the same.
        Path dataFolder;
        /// As the one that comes with the game, which keeps a copy for that alone.
        bool isBundled = false;
        /// Unix milliseconds. Without one it is the running engine's date, which follows the ticks once it is
        /// pretended.
        std::function<int64_t()> clock;
    };

    /// A request, an answer or a push on its way; an answer's request is stored by then.
    struct Passage {
        enum class Way { ToServer, ToGame };

        Way way;
        std::string_view event; ///< "RQLoginPacket"
        std::string_view frame; ///< All of it.
    };

    struct Fault {
        enum class Kind {
            None,
            Lose,
            Cut,    ///< It is lost, and the connection breaks.
            Crash,  ///< It is lost with the server, which has served a request but not flushed it.
            Refuse, ///< Of an answer: it says `SYSTEM_ERROR` instead.
        };

        Kind kind = Kind::None;
        /// Seconds. Later frames wait behind it. A request still arrives if the game has closed its socket meanwhile.
        double delay = 0;
    };

    /// It is running.
    static Result<std::shared_ptr<LocalServer>> Make(Options options);

    void Start();
    /// Answers that are on their way still arrive.
    void Stop();
    /// All that is on its way is lost.
    void Crash();
    bool IsRunning() const { return mServer.has_value(); }

    /// Decides the fate of each event from now on.
    void SetFaults(std::function<Fault(const Passage&)> faults) { mFaults = std::move(faults); }
    /// Only the next event of this name, which tells its way. It goes before `SetFaults`.
    void FailOnce(std::string_view event, Fault fault) { mPlannedFaults.emplace_back(event, fault); }
    /// All that is delayed arrives now.
    void EndDelays();
    void CutConnections();
    /// Of the games that connect from now on. Empty is this machine, as in `Server::Open`.
    void SetAddress(std::string address) { mAddress = std::move(address); }

    // For a test's own look and hand, also while the server is stopped.
    std::optional<Account> AccountOf(int64_t userKey) { return mStore.ReadAccount(userKey); }
    std::optional<AllTabs> TabsOf(int64_t userKey) { return mStore.ReadTabs(userKey); }
    std::vector<Mail> MailboxOf(int64_t userKey) { return mStore.Mailbox(userKey, 0); }
    /// Answers it with its id. Without an expiry it never expires.
    Mail AddMail(int64_t userKey, Mail mail);
    Store& Stored() { return mStore; }
    Catalogue& Content() { return mCatalogue.Present(); }
    Site& Web() { return mSite; }
    /// Processor time that it has taken from the game's thread, where a real server would have its own.
    double MillisecondsAtWork() const { return mMillisecondsAtWork; }
    /// The server's latest log lines.
    const std::deque<std::string>& Said() const { return mSaid; }

    bool IsReachable(std::string_view) override { return true; }
    std::unique_ptr<HttpTransfer> Fetch(const HttpRequest& request) override;
    std::unique_ptr<SocketLink> Connect(const std::string& url) override;

private:
    struct Wire;
    class Link;

    LocalServer(const Options& options, LiveCatalogue catalogue, Store store);

    Fault FaultOf(Passage::Way way, std::string_view frame);
    void Send(Wire& wire, std::string frame);
    void Deliver();
    void Answer();
    int64_t DueAfter(double seconds) const;

    std::function<int64_t()> mClock;
    bool mIsBundled = false;
    LiveCatalogue mCatalogue;
    Store mStore;
    Site mSite;
    std::optional<Server> mServer;
    std::vector<std::shared_ptr<Wire>> mWires;

    std::function<Fault(const Passage&)> mFaults;
    std::vector<std::pair<std::string, Fault>> mPlannedFaults;
    std::string mAddress;
    int64_t mSecretsMade = 0;
    double mMillisecondsAtWork = 0;
    std::deque<std::string> mSaid;
};

} // namespace server
