/*
 * Turns the command line into one job: it either works on the stored data once and ends, or serves
 * players until listening stops. ReadOptions gathers the words into Options, and Run takes the
 * first job that it finds asked for, in the order help, publishing, letters, one player, removing,
 * restoring, serving. Publishing and printing may go on beside a running server, while removing
 * and restoring pass through TakeOver first, which refuses if there is one. Failures travel
 * upwards as Result until main logs the reason and answers 1.
 */
#include "engine/core/Log.h"
#include "engine/core/Problem.h"
#include "engine/core/Text.h"
#include "game/packages/Folders.h"
#include "game/packages/PackageList.h"
#include "game/protocol/LimitedEvent.h"
#include "server/AboutPlayer.h"
#include "server/ChangedGoods.h"
#include "server/Journal.h"
#include "server/Letters.h"
#include "server/Listener.h"
#include "server/Neighbours.h"
#include "server/Removal.h"
#include "server/Restoring.h"

#include <fmt/ranges.h>
#include <openssl/rand.h>
#include <sys/ioctl.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/stat.h>

#include <csignal>

namespace server {
namespace {

constexpr std::string_view kUsage =
    R"(./serve [OPTIONS]                   a server for several players: ./play --server HOST:PORT
./serve publish FOLDER [--data ...] gives that server and its players what a folder laid out like content/ changes
  --phones            hands out the game too, for the browsers of phones in the same network, and has neighbours
  --port N            8080 unless told; 0 takes any that is free
  --listen ADDRESS    127.0.0.1 unless told; 0.0.0.0, which --phones means, lets other machines in
  --data FOLDER       where the accounts and the published packages are kept
  --letters           prints what players have written to support, and ends; their server may run on meanwhile
  --player PLAYER     prints what that player has, has bought and signs in with, in the same way
  --remove PLAYER     deletes all of that player, by the number in a letter's head, and ends; stop the server first
  --restore FILE      brings an unpacked backup back, keeps what was bought since, and ends; stop the server first
  --neighbours        brings a dozen made-up players, as the bundled server has them
  --event NAME        lets that timed event run now, whatever the calendar says: MARBLE, ROULETTE ...
  --fault KIND:NAME   the next download of that file goes wrong: Missing, Stall, Cut, Slow or Corrupt, as in Cut:tables
)";

// The defaults make a plain server. An empty path, list or optional means that the option wasn't
// given, and that is what Run tests to choose a job.
struct Options {
    ListenerOptions listener;
    std::string listen; ///< An address, if one was told.
    Path data = PlayerFolder() / "shared-server";
    /// `./serve publish` has filled it: `files` lists what its owner has changed, one a line, made/ is a content build
    /// with that, and for-server/ has what the server itself reads.
    Path toPublish;
    std::vector<std::pair<WebFault, std::string>> faults;
    std::vector<std::string> events;
    bool listsLetters = false;
    std::optional<int64_t> toShow;
    std::optional<int64_t> toRemove;
    Path toRestore;
    bool hasNeighbours = false;
    bool help = false;
};

// Takes one option with its value, which ReadOptions has found not to be empty. If an option comes
// twice, the later value replaces the former, except that --fault and --event add to their lists.
Result<> ReadOption(std::string_view name, std::string_view value, Options& options) {
    if (name == "--port") {
        const std::optional<uint16_t> port = ParseNumber<uint16_t>(value);
        if (!port) return Fail("--port wants a number up to 65535.");
        options.listener.port = *port;
    } else if (name == "--fault") {
        const std::vector<std::string_view> parts = Split(value, ':');
        // Cut:tables gives the parts Cut and tables, and Cut must be the name of a WebFault. Three
        // parts, as in Cut:tables:x, are refused like one, so a file's name can't hold a colon.
        const std::optional<WebFault> fault = parts.size() == 2 ? ParseEnum<WebFault>(parts[0]) : std::nullopt;
        if (!fault) return Fail("--fault wants a kind and a file, like Cut:tables.");
        options.faults.emplace_back(*fault, parts[1]);
    } else if (name == "--listen") {
        options.listen = value == "localhost" ? "127.0.0.1" : value;
    } else if (name == "--data") {
        options.data = value;
    } else if (name == "--event") {
        if (!ParseEnum<LimitedEvent>(value))
            return Fail("--event knows no \"{}\"; see LimitedEvent.h.{}", value,
                        DidYouMean(value, EnumOf<LimitedEvent>().Names()));
        options.events.emplace_back(value);
    } else if (name == "--player" || name == "--remove") {
        std::optional<int64_t>& player = name == "--player" ? options.toShow : options.toRemove;
        player = ParseNumber<int64_t>(value);
        if (!player) return Fail("{} wants a player's number, as --letters shows it.", name);
    } else if (name == "--restore") {
        options.toRestore = value;
    } else if (name == "--publish") {
        options.toPublish = value;
    } else {
        return Fail("There is no option {}; see ./serve --help.", name);
    }
    return {};
}

// Flags stand alone; whatever else comes takes the next word as its value. For --port 0 --phones,
// the first round reads --port, moves i on to 0 and passes both to ReadOption, and the second
// round starts at --phones. A value that is missing or empty fails before ReadOption is asked.
Result<Options> ReadOptions(std::span<const std::string_view> words) {
    Options options;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string_view name = words[i];
        if (name == "--help" || name == "-h") options.help = true;
        else if (name == "--letters") options.listsLetters = true;
        else if (name == "--neighbours") options.hasNeighbours = true;
        else if (name == "--phones") options.listener.invitesPhones = options.hasNeighbours = true;
        else if (name == "--bundled") options.listener.isBundled = options.hasNeighbours = true;
        else if (++i == words.size() || words[i].empty()) return Fail("{} wants a value; see ./serve --help.", name);
        else if (const Result<> read = ReadOption(name, words[i], options); !read) return read.Why();
    }
    // Decided after the loop, so that --listen wins over --phones whichever comes first. With
    // neither, the listener keeps its own default address.
    if (!options.listen.empty()) options.listener.address = options.listen;
    else if (options.listener.invitesPhones) options.listener.address = "0.0.0.0";
    return options;
}

int64_t Now() {
    return std::chrono::system_clock::to_time_t(std::chrono::system_clock::now());
}

// Sixteen random bytes, written as 32 hexadecimal digits. The format pads each byte to two digits,
// so 5 becomes 05 and the length stays the same.
std::string NewSecret() {
    std::array<unsigned char, 16> bytes{};
    const bool isRandom = RAND_bytes(bytes.data(), bytes.size()) == 1;
    ASSERT(isRandom);
    return fmt::format("{:02x}", fmt::join(bytes, ""));
}

/// Each player takes a file descriptor.
void AllowManyPlayers() {
    rlimit limit{};
    if (getrlimit(RLIMIT_NOFILE, &limit) != 0) return;
    // A process may raise its own limit up to the hard one without being root: with 1024 now and
    // 4096 as the hard limit, it gets 4096. If either call fails, the former limit simply stays.
    limit.rlim_cur = limit.rlim_max;
    setrlimit(RLIMIT_NOFILE, &limit);
}

/// Frozen, we can't see the game end, and would keep our data from the next one.
void DieWithTheGame() {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
}

Result<> Publish(const Packages& packages, const Path& folder, const Path& data) {
    // A new file asked for with 0666 becomes 0644, and a folder with 0777 becomes 0755. A stricter
    // setting of the caller, such as 077, would keep the server's user from reading them.
    umask(S_IWGRP | S_IWOTH); // The server may run as another user.
    const Result<std::string> list = ReadFile(folder / "files");
    if (!list) return list.Why();
    // The views point into list, which has to live as long as they do. If no file is named, the
    // steps below take that as the wish to withdraw what is published.
    const std::vector<std::string_view> files = Split(Trim(*list), '\n');
    for (const std::string_view file : files) {
        if (!file.starts_with("server/") && !IsInPackages(file))
            LogWarning("{} is left out: it is in no package, and nothing for the server.", file);
    }
    const Path forServer = folder / "for-server";
    if (!files.empty()) {
        // So that the next publishing can tell which of them it lacks.
        if (Result<> written = WriteFile(forServer / Packages::kListOfFiles, *list); !written) return written;
    }
    std::vector<Path> nextFolders = ContentFolders();
    nextFolders.push_back(forServer);
    const Result<Catalogue> next = Catalogue::Load(nextFolders);
    if (!next) return next.Why();
    // Whatever describes the former state has to be gathered before packages.Publish replaces it.
    // If the former catalogue can't be loaded, publishing goes on, and only the two comparisons at
    // the end are left out.
    const std::vector<Path> formerFolders = packages.WithPublished(ContentFolders());
    const Result<Catalogue> former = Catalogue::Load(formerFolders);
    const std::vector<std::string> missingRows = MissingRows(files, formerFolders, forServer);
    const std::string formerList = packages.FilesOfLastPublished();
    std::vector<std::string_view> missingFiles = Split(Trim(formerList), '\n');
    // Leaves what was published last time and isn't now: a, b and c before and b now leave a and
    // c. The views point into formerList.
    std::erase_if(missingFiles, [&](std::string_view file) { return std::ranges::count(files, file) > 0; });
    using enum Packages::IfNothingDiffers;
    const Result<std::vector<std::string>> names =
        packages.Publish(folder / "made/assetbundles", forServer, files.empty() ? Withdraw : Refuse);
    if (!names) return names.Why();

    if (files.empty()) fmt::print("What was published before is withdrawn.\n");
    else fmt::print("Published: {}\n", fmt::join(*names, ", "));
    if (!Store::IsInUse(data))
        fmt::print("No server runs with the data in {}. The next one there takes it over.\n", data.string());
    if (!files.empty() && !missingFiles.empty())
        fmt::print("Careful: this replaces all that was published before, which had these files, too. Add those that "
                   "should still hold: {}.\n",
                   fmt::join(missingFiles, ", "));
    if (!missingRows.empty())
        fmt::print("Careful: a published table replaces the whole one, so these rows are gone. Copy those that should "
                   "stay into yours.\n  {}\n",
                   fmt::join(missingRows, "\n  "));
    if (!former) return {};
    if (const std::vector<std::string> coupons = RenamedCoupons(*former, *next); !coupons.empty())
        fmt::print("Careful: whoever has used a coupon can't use another with its index. Give these a new one: {}.\n",
                   fmt::join(coupons, ", "));
    const std::vector<std::string> changes = ChangedGoods(*former, *next);
    if (changes.empty()) return {};
    fmt::print(
        "Careful: running games and former versions still sell what they have read, but the server has changed.\n"
        "  {}\nNew contents want a new index, and what was sold stays: docs/server.md.\n",
        fmt::join(changes, "\n  "));
    return {};
}

/// Of the terminal, also if `less` stands in between.
int Columns() {
    winsize size{};
    // Standard output may be a pipe to less, so standard error is asked, which can still be the
    // terminal. A width of 0 counts as unknown.
    const bool isTerminal = ioctl(STDERR_FILENO, TIOCGWINSZ, &size) == 0 && size.ws_col > 0;
    return isTerminal ? std::min<int>(size.ws_col, kColumns) : kColumns;
}

/// Also while a server runs on the data.
Result<> Print(const Path& data, const std::function<Result<std::string>(Store&)>& read) {
    Result<Store> store = Store::OpenToRead(data);
    if (!store) return store.Why();
    const Result<std::string> text = read(*store);
    // Asked before the text is looked at: a read that failed on the way may have left gaps in the
    // text, so nothing is printed then.
    if (Result<> wasRead = store->Flush(); !wasRead) return wasRead;
    if (!text) return text.Why();
    fmt::print("{}", *text);
    return {};
}

/// No server may run meanwhile. Root goes on as the owner of the data, or it would leave files that no server can open.
Result<> TakeOver(const Path& data) {
    if (Store::IsInUse(data))
        return Fail("A server runs with the data in {}. Stop it, do this, and start it again.", data.string());
    struct stat found{};
    // The database's owner counts before the folder's. If neither is there, no owner has to be
    // matched, and we go on as we are.
    const bool isThere = stat((data / "players.db").c_str(), &found) == 0 || stat(data.c_str(), &found) == 0;
    // The group goes first, since setuid gives up root's rights, without which setgid would be
    // refused. The change holds for the rest of the process, so whatever is opened after TakeOver
    // is opened as that owner.
    if (geteuid() != 0 || !isThere || (setgid(found.st_gid) == 0 && setuid(found.st_uid) == 0)) return {};
    return Fail("Root can't act as the owner of {}: {}.", data.string(), std::generic_category().message(errno));
}

Result<> Restore(const Path& backup, const Path& data) {
    if (Result<> isOurs = TakeOver(data); !isOurs) return isOurs;
    // This has to follow TakeOver: root could read the backup, while the owner of the data may
    // not.
    if (access(backup.c_str(), R_OK) != 0)
        return Fail("The owner of {} can't read {}: {}.", data.string(), backup.string(),
                    std::generic_category().message(errno));
    const Result<std::string> restored = RestoreBackup(backup, data);
    if (!restored) return restored.Why();
    fmt::print("{}\n", *restored);
    return {};
}

Result<> Remove(int64_t player, const Path& data) {
    if (Result<> isOurs = TakeOver(data); !isOurs) return isOurs;
    // Opening to read fails where there is no data, so a mistyped --data ends here, and no new
    // file is made. This store is closed again before the next line opens one to write.
    if (const Result<Store> exists = Store::OpenToRead(data); !exists) return exists.Why();
    Result<Store> store = Store::Open(data);
    if (!store) return store.Why();
    const Result<std::string> removed = RemovePlayer(*store, player);
    // What was removed is told only after this, once it is sure to be stored. RemovePlayer's own
    // failure is kept until the file has been rebuilt.
    if (Result<> flushed = store->Flush(); !flushed) return flushed;
    if (removed) fmt::print("{}\n", *removed);
    // Also for a player who is gone already: the last time there may have been no room.
    if (const Result<> rebuilt = store->Rebuild(); !rebuilt)
        return Fail("Traces are left in the file, since it can't be written anew: {}. Make room, and run this again.",
                    rebuilt.Reason());
    if (!removed) return removed.Why();
    return {};
}

Result<> Run(std::span<const std::string_view> words) {
    const Result<Options> options = ReadOptions(words);
    if (!options) return options.Why();
    if (options->help) {
        fmt::print("{}", kUsage);
        return {};
    }
    const bool isBundled = options->listener.isBundled;
    if (isBundled) DieWithTheGame();
    Site site(ContentFolders(), options->data, Now);
    if (!options->toPublish.empty()) return Publish(site.OfferedPackages(), options->toPublish, options->data);
    if (options->listsLetters) return Print(options->data, [](Store& store) { return ListLetters(store, Columns()); });
    if (options->toShow)
        return Print(options->data, [&](Store& store) { return AboutPlayer(store, *options->toShow); });
    if (options->toRemove) return Remove(*options->toRemove, options->data);
    if (!options->toRestore.empty()) return Restore(options->toRestore, options->data);
    for (const auto& [fault, name] : options->faults) site.AddFault(fault, name);
    if (options->listener.invitesPhones) site.OfferGame(ProgramFolder() / "data/page");

    Result<LiveCatalogue> catalogue = LiveCatalogue::Load(ContentFolders(), options->data);
    if (!catalogue) return catalogue.Why();
    catalogue->Present().eventsNow = options->events;
    // The bundled server's one player has a save, which then goes up again.
    Result<Store> store = Store::Open(options->data, isBundled ? Damaged::SetAside : Damaged::Refused);
    if (!store) return store.Why();
    if (const Result<> noted = site.OfferedPackages().LeaveNote(); !noted) LogWarning("{}", noted.Reason());

    SettleNeighbours(*store, options->hasNeighbours ? Neighbours::Yes : Neighbours::No, Now());
    AllowManyPlayers();
    std::signal(SIGPIPE, SIG_IGN); // Whoever reads our lines may go away; the players must not suffer for it.
    // log refers to journal, and server is given log, so journal has to outlive server. Being
    // declared before it, it is destroyed after it.
    Journal journal(STDOUT_FILENO);
    const auto log = [&journal](std::string_view line) { journal.Write(line); };
    Server server(*store, *catalogue, {Now, NewSecret, log, isBundled});
    // The serving happens within this call. If a bundled server's store has met damage by then,
    // the file is set aside, and the outcome of that is answered in place of served.
    const Result<> served = Listen(options->listener, server, site, log);
    // The game starts us again.
    return isBundled && store->IsDamaged() ? Store::SetAside(std::move(*store)) : served;
}

} // namespace
} // namespace server

int main(int argc, char** argv) {
    const engine::Result<> result = server::Run(std::vector<std::string_view>(argv + 1, argv + argc));
    if (!result) engine::Log(engine::LogLevel::Error, result.Reason());
    return result ? 0 : 1;
}
