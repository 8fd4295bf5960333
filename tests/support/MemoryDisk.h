#pragma once

#include "engine/core/Random.h"
#include "game/save/files/Disk.h"

#include <functional>
#include <map>

namespace game {

/// A save's folder in memory, as unkind as a disk is allowed to be.
class MemoryDisk : public Disk {
public:
    enum class Call { List, Read, Write, SyncFile, Rename, Remove, SyncFolder };
    enum class Fault {
        None,
        Fails, ///< This call does nothing, though a write may leave half of its bytes: a full disk.
        Stops, ///< The program dies here: this call and all later ones fail, until `Restart` or `CutPower`.
    };

    /// Asked before each call, with the file's name; for a rename, the new one.
    std::function<Fault(Call, std::string_view name)> faults;

    bool HasStopped() const { return mHasStopped; }
    /// Only the program ended: what it wrote is there, though not safe from a later power cut.
    void Restart() { mHasStopped = false; }
    /// Each change of a name that wasn't synced is kept or lost by chance, and unsynced bytes are cut short.
    void CutPower(Random& random);

    /// Straight to and from the platter, past all faults.
    void Put(std::string_view name, std::string bytes);
    std::optional<std::string> Get(std::string_view name) const;
    std::vector<std::string> Names() const;

    Result<std::vector<std::string>> List() override;
    Result<std::string> Read(std::string_view name) override;
    Result<> Write(std::string_view name, std::string_view bytes) override;
    Result<> SyncFile(std::string_view name) override;
    Result<> Rename(std::string_view from, std::string_view to) override;
    Result<> Remove(std::string_view name) override;
    Result<> SyncFolder() override;

private:
    struct File {
        std::string bytes;
        bool isSynced = false;
    };
    using Folder = std::map<std::string, std::shared_ptr<File>, std::less<>>;

    /// `file` loses one name and gets another; either may be empty.
    struct NameChange {
        std::string from;
        std::string to;
        std::shared_ptr<File> file;

        void ApplyTo(Folder& folder) const;
    };

    Fault Ask(Call call, std::string_view name);
    void Change(NameChange change);

    Folder mFolder;
    Folder mSyncedFolder;
    std::vector<NameChange> mUnsyncedChanges;
    bool mHasStopped = false;
};

} // namespace game
