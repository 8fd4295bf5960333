#pragma once

#include "game/save/SaveFiles.h"
#include "game/save/files/Disk.h"

namespace game {

// MessagePack, whatever the names say.
constexpr std::string_view GAME_TABLE_FILE_NAME = "ptable.json";
constexpr std::string_view GAME_CACHE_FILE_NAME = "pinfo.json";
constexpr std::string_view GAME_LOG_FILE_NAME = "plogs.json";

/// A file that is missing or unreadable gives no record.
struct StoredSave {
    std::optional<GameTableFile> table;
    std::optional<GamePlayFile> play;
    std::optional<GameLogFile> logs;
    bool isPlayUnreadable = false;
    std::vector<std::string> troubles; ///< For the log.
};

/// The encoded files of one write. Those that are absent stay as they are.
struct SaveBytes {
    std::optional<std::string> logs; ///< Empty: the file goes.
    std::optional<std::string> play;
    std::optional<std::string> table; ///< Only together with `play`.
    /// The state that `play` replaces, if it is worth keeping.
    std::optional<std::string> former;
};

/// The three files of a save. Whenever the power goes, play and table file are both those of one write.
///
/// Beside them lie the last three states that gave way to another, as "pinfo.json.former1" (the newest) to "3".
///
/// Each is written as a temporary and renamed. The rename of the play file is the moment at which a write counts:
/// the table's temporary is made after the play's and renamed after it, so if it is found alone, it is the true table.
class SaveFolder {
public:
    explicit SaveFolder(std::shared_ptr<Disk> disk) : mDisk(std::move(disk)) {}

    /// Finishes or undoes a write that was cut off, and keeps an unreadable file as "pinfo.json.unreadable1".
    StoredSave Read();
    /// A table that could not be written goes with the next play file.
    Result<> Write(SaveBytes bytes);

private:
    template <class Record> std::optional<Record> ReadRecord(std::string_view name, StoredSave& save);
    Result<> Tidy();
    Result<> SettleTemporaries(const std::vector<std::string>& names);
    Result<> SetUnreadFilesAside();
    Result<> KeepFormerState();
    Result<> WriteLogs(const std::string& bytes);
    Result<> WriteState(std::string_view play);
    Result<> Prepare(std::string_view temporary, std::string_view bytes);

    std::shared_ptr<Disk> mDisk;
    bool mIsTidy = false;                  ///< No temporary lies about, and no file is waiting to be set aside.
    std::vector<std::string_view> mUnread; ///< If such a file is there, nothing may be written over it.
    std::optional<std::string> mOwedTable;
    std::optional<std::string> mOwedFormer;
    std::optional<std::string> mStoredLogs; ///< What the log file holds, if that is known.
};

} // namespace game
