#pragma once

#include "engine/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Problem.h"
#include "game/account/AuthErrorCode.h"
#include "game/account/SaveSync.h"
#include "server/LocalServer.h"
#include "support/MemoryDisk.h"
#include "support/SlowDisk.h"

namespace game {

/// What a player of the rig owns.
struct Belongings {
    int64_t gold = 0; ///< On top of what a new account has.
    int stages = 0;

    bool operator==(const Belongings&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Belongings& belongings);

/// The game's save, server link and account manager against the real server, with the wires and the disk in the test's
/// hand. It loads no tables and can show no window, so that a life of many crashes takes milliseconds.
class SyncRig {
public:
    using Fault = server::LocalServer::Fault;

    enum class ServerKind { Shared, Bundled };
    explicit SyncRig(ServerKind kind = ServerKind::Shared);

    /// A new device with an empty disk, on which the game is running.
    void NewPlayer();
    /// The game dies, and starts again. It is logged out then.
    void Crash();
    /// The game will die when it has next put its play file in place, and not yet its table.
    void CrashBetweenRenames();
    int Crashes() const { return mCrashes; }
    server::LocalServer& Server() { return *mServer; }
    MemoryDisk& SaveDisk() { return *mDisk; }
    /// From the next start on, the disk lets one write through each so many ticks, or when the game waits. 0: at once.
    void SetTicksToWrite(int ticks) { mTicksToWrite = ticks; }
    /// The server is there again, without any account.
    void LoseServerData();
    /// The game dies, and finds its table file unreadable when it starts again.
    void TearTable();
    /// What it now has of the player, for `ServerGoesBack`.
    void BackUpServer();
    bool HasBackup() const { return mBackup.has_value(); }
    void ServerGoesBack();
    /// Another device of the player changes what the server has.
    void PlayElsewhere(const std::function<void(AllTabs&)>& play);
    /// The game ends, and the device then has the files that it had at the last `CopyDevice`.
    void CopyDevice();
    bool HasCopy() const { return !mCopy.empty(); }
    void RestoreDevice();
    /// The same, and what it had until now is the copy: two devices play in turns.
    void SwitchDevice();
    /// Device and server are as the version before opened mails, change marks and former ids has left them.
    void ComeFromOldVersion();
    /// For all that passes from now on.
    void SetFaults(std::function<Fault()> faults) { mFaults = std::move(faults); }

    /// Time passes. A game whose disk has stopped starts again.
    void Wait(float seconds);
    /// False if it doesn't hold within a minute.
    bool WaitUntil(const std::function<bool()>& holds);
    /// Until nobody waits for the server.
    bool Settle();
    /// Until the game has restored its session by itself.
    bool CatchUp();

    /// The login window's button. `UNKNOWN` if the game dies meanwhile.
    AuthErrorCode LogIn();
    /// The player's answer, when asked which of two games to keep, and how many seconds it takes.
    struct Choice {
        SaveSync::Keep keep{};
        float seconds = 0;
    };
    using Chooser = std::function<Choice(const GameTableFile& servers)>;
    void ChooseBy(Chooser chooser) { mChooser = std::move(chooser); }
    void WillKeep(SaveSync::Keep keep) {
        ChooseBy([keep](const GameTableFile&) { return Choice{keep}; });
    }
    int Questions() const { return mQuestions; }
    /// Marks the save dirty, and writes nothing.
    static void Gain(int64_t gold);
    /// One more stage and `kWinGold`. As in the game, the disk may need a while.
    static void Win();
    static constexpr int64_t kWinGold = 10;

    /// Puts a mail with so much gold into the mailbox.
    Mail SendMail(int gold, int title = 0);
    /// It turns into two mails: one with so much gold, and one with twice that.
    Mail SendPackage(int gold, int title = 0);
    std::vector<Mail> Mailbox();
    /// Opened or not.
    std::vector<Mail> AllMails();
    /// As the mail window does it. It doesn't wait.
    static void OpenMail(const Mail& mail);
    /// What it brings in the end, in units of `kWinGold`.
    static int WorthOf(const Mail& mail);
    /// The goods of a mail. A title other than 0 is noted in `paidGoldSum`: see `TimesTaken`.
    static void TakeGoods(GoldTabData& gold, const Mail& mail);
    /// How often `kWinGold` was taken from mails with this title, up to 7.
    static int TimesTaken(const GoldTabData& gold, int title);
    static constexpr int kLastTitle = 20;

    Belongings OnDevice() const;
    Belongings OnServer();
    /// The tabs that differ between device and server, by name.
    std::string Differences();
    int64_t UserKey() const { return mUserKey; }
    /// What a new account has.
    int64_t StartGold() const { return mStartGold; }

private:
    struct Backup {
        server::Account account;
        AllTabs tabs;
        std::vector<Mail> mails;
        std::vector<int64_t> opened; ///< Before the last change.
        std::vector<int64_t> lastOpened;
    };
    struct Question {
        std::function<void(SaveSync::Keep)> onChosen;
        SaveSync::Keep keep{};
        int64_t due = 0;
    };

    Mail Send(int item, int quantity, int title);
    void StartServer();
    void StartGame();
    void EndGame();
    void Tick();
    std::vector<Mail> MailsAfter(const std::function<void(server::Store&)>& change);

    // Without content the game complains of each window that it can't open.
    ProblemCollector mProblems;
    LogListener mSilence{[](LogLevel, std::string_view) {}, LogListener::Terminal::Silenced};

    TemporaryFolder mPlayerFolder;
    int64_t mTicks = 0;
    ServerKind mServerKind;
    std::shared_ptr<server::LocalServer> mServer;
    std::optional<Backup> mBackup;
    std::function<Fault()> mFaults;
    int64_t mStartGold = 0;

    int mPlayers = 0;
    int mCrashes = 0;
    Chooser mChooser;
    std::optional<Question> mQuestion; ///< The window that asks is open.
    int mQuestions = 0;
    int64_t mUserKey = 0;
    std::shared_ptr<MemoryDisk> mDisk;
    SlowDisk mSlowDisk;
    int mTicksToWrite = 0;
    std::map<std::string, std::string> mCopy;
    std::optional<Engine> mEngine;
};

} // namespace game
