#include "game/save/files/SaveFolder.h"

#include "game/save/files/SaveCodec.h"

#include <algorithm>

namespace game {
namespace {

constexpr std::string_view kTableTemporary = "ptable.json.new";
constexpr std::string_view kPlayTemporary = "pinfo.json.new";
constexpr std::string_view kLogTemporary = "plogs.json.new";

bool Holds(const std::vector<std::string>& names, std::string_view name) {
    return std::ranges::find(names, name) != names.end();
}

bool IsTableRenameOwed(const std::vector<std::string>& names) {
    return Holds(names, kTableTemporary) && !Holds(names, kPlayTemporary);
}

std::string FreeNameBeside(std::string_view name, const std::vector<std::string>& names) {
    for (int number = 1;; ++number) {
        std::string free = fmt::format("{}.unreadable{}", name, number);
        if (!Holds(names, free)) return free;
    }
}

/// A hiccup of the disk at the start must not pass for a lost save.
auto Patiently(const auto& read) {
    constexpr int kTries = 3;
    auto outcome = read();
    for (int tries = 1; !outcome && tries < kTries; ++tries) outcome = read();
    return outcome;
}

/// Runs the steps in their order, up to the first that fails.
Result<> InTurn(const auto&... steps) {
    Result<> outcome;
    static_cast<void>(((outcome = steps()) && ...));
    return outcome;
}

} // namespace

StoredSave SaveFolder::Read() {
    StoredSave save;
    const Result<std::vector<std::string>> names = Patiently([&] { return mDisk->List(); });
    const auto mayBeThere = [&](std::string_view name) { return !names || Holds(*names, name); };

    // The rename may fail, in a folder that can't be written; so the temporary is read where it lies.
    if (names && IsTableRenameOwed(*names)) save.table = ReadRecord<GameTableFile>(kTableTemporary, save);
    else if (mayBeThere(GAME_TABLE_FILE_NAME)) save.table = ReadRecord<GameTableFile>(GAME_TABLE_FILE_NAME, save);
    if (mayBeThere(GAME_CACHE_FILE_NAME)) save.play = ReadRecord<GamePlayFile>(GAME_CACHE_FILE_NAME, save);
    save.isPlayUnreadable = names && Holds(*names, GAME_CACHE_FILE_NAME) && !save.play;
    if (mayBeThere(GAME_LOG_FILE_NAME)) save.logs = ReadRecord<GameLogFile>(GAME_LOG_FILE_NAME, save);

    if (const Result<> tidied = Tidy(); !tidied) save.troubles.push_back(tidied.Reason());
    return save;
}

template <class Record> std::optional<Record> SaveFolder::ReadRecord(std::string_view name, StoredSave& save) {
    const Result<std::string> bytes = Patiently([&] { return mDisk->Read(name); });
    Result<Record> record = bytes ? DecodeSave<Record>(*bytes) : bytes.Why();
    if (record) return std::move(*record);

    save.troubles.push_back(fmt::format("{} is unreadable, and is kept under another name: {}", name, record.Reason()));
    mUnread.push_back(name == kTableTemporary ? GAME_TABLE_FILE_NAME : name);
    return std::nullopt;
}

Result<> SaveFolder::Write(SaveBytes bytes) {
    ASSERT(bytes.play || !bytes.table);
    if (bytes.table) mOwedTable = std::move(bytes.table);
    if (bytes.former) mOwedFormer = std::move(bytes.former);
    if (Result<> tidied = Tidy(); !tidied) return tidied;

    if (Result<> kept = KeepFormerState(); !kept) return kept;
    // The state matters more than the logs, and is tried even without them.
    const Result<> logs = bytes.logs ? WriteLogs(*bytes.logs) : Result<>();
    const Result<> state = bytes.play ? WriteState(*bytes.play) : Result<>();
    if (logs && state) return {};

    mIsTidy = false;
    static_cast<void>(Tidy()); // If that fails too, the next write begins with it.
    return state ? logs : state;
}

Result<> SaveFolder::Tidy() {
    if (mIsTidy) return {};
    const Result<std::vector<std::string>> names = mDisk->List();
    if (!names) return names.Why();

    Result<> tidied;
    if (!names->empty()) {
        // What is decided from these names must not be undone by a power cut, so they are synced first.
        const auto sync = [&] { return mDisk->SyncFolder(); };
        tidied = InTurn(sync, [&] { return SettleTemporaries(*names); }, [&] { return SetUnreadFilesAside(); }, sync);
    }
    mIsTidy = static_cast<bool>(tidied);
    if (mIsTidy) mUnread.clear();
    return tidied;
}

Result<> SaveFolder::SettleTemporaries(const std::vector<std::string>& names) {
    if (IsTableRenameOwed(names)) {
        if (Result<> renamed = mDisk->Rename(kTableTemporary, GAME_TABLE_FILE_NAME); !renamed) return renamed;
    }
    // The table's goes first, and for good: left alone, it would pass for a finished write.
    for (const std::string_view temporary : {kTableTemporary, kPlayTemporary, kLogTemporary}) {
        if (!Holds(names, temporary)) continue;
        Result<> removed = InTurn([&] { return mDisk->Remove(temporary); }, [&] { return mDisk->SyncFolder(); });
        if (!removed) return removed;
    }
    return {};
}

Result<> SaveFolder::SetUnreadFilesAside() {
    if (mUnread.empty()) return {};
    const Result<std::vector<std::string>> names = mDisk->List();
    if (!names) return names.Why();
    for (const std::string_view name : mUnread) {
        if (!Holds(*names, name)) continue;
        if (Result<> renamed = mDisk->Rename(name, FreeNameBeside(name, *names)); !renamed) return renamed;
    }
    return {};
}

Result<> SaveFolder::KeepFormerState() {
    if (!mOwedFormer) return {};
    constexpr int kMost = 3;
    const auto name = [](int number) { return fmt::format("{}.former{}", GAME_CACHE_FILE_NAME, number); };
    // The others move on only for one that is whole.
    if (Result<> written = Prepare(name(0), *mOwedFormer); !written) return written;
    const Result<std::vector<std::string>> names = mDisk->List();
    if (!names) return names.Why();
    for (int number = kMost; number > 0; --number) {
        if (!Holds(*names, name(number - 1))) continue;
        if (Result<> renamed = mDisk->Rename(name(number - 1), name(number)); !renamed) return renamed;
    }
    mOwedFormer.reset();
    return {};
}

Result<> SaveFolder::WriteLogs(const std::string& bytes) {
    if (bytes == mStoredLogs) return {};
    Result<> written = bytes.empty() ? mDisk->Remove(GAME_LOG_FILE_NAME)
                                     : InTurn([&] { return Prepare(kLogTemporary, bytes); },
                                              [&] { return mDisk->Rename(kLogTemporary, GAME_LOG_FILE_NAME); });
    mStoredLogs = written ? std::optional(bytes) : std::nullopt;
    return written;
}

Result<> SaveFolder::WriteState(std::string_view play) {
    const auto preparePlay = [&] { return Prepare(kPlayTemporary, play); };
    const auto prepareTable = [&] { return Prepare(kTableTemporary, *mOwedTable); };
    const auto renamePlay = [&] { return mDisk->Rename(kPlayTemporary, GAME_CACHE_FILE_NAME); };
    const auto renameTable = [&] { return mDisk->Rename(kTableTemporary, GAME_TABLE_FILE_NAME); };
    // A disk may store names in any order; only a sync between two steps keeps theirs.
    const auto sync = [&] { return mDisk->SyncFolder(); };

    if (!mOwedTable) return InTurn(preparePlay, renamePlay, sync);
    Result<> written = InTurn(preparePlay, sync, prepareTable, sync, renamePlay, sync, renameTable, sync);
    if (written) mOwedTable.reset();
    return written;
}

Result<> SaveFolder::Prepare(std::string_view temporary, std::string_view bytes) {
    return InTurn([&] { return mDisk->Write(temporary, bytes); }, [&] { return mDisk->SyncFile(temporary); });
}

} // namespace game
