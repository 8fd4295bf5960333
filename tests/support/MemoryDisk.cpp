/*
 * Keeps two maps of names: the folder as the program sees it, and the one that would survive a
 * power cut. Changes of names go into the first and into a queue; a folder sync copies the first
 * over the second and empties the queue, while a power cut replays a random part of the queue on
 * the second and continues from that. Both maps share the file objects, so bytes and their sync
 * flag belong to a file and not to a name.
 */
#include "support/MemoryDisk.h"

namespace game {
namespace {

Failure Refused() {
    return {"the disk refuses"};
}

} // namespace

void MemoryDisk::NameChange::ApplyTo(Folder& folder) const {
    // The old name goes only if it still leads to this very file. After a power cut has dropped an
    // earlier change, it may be absent or lead to another file, which must stay.
    if (const auto old = folder.find(from); old != folder.end() && old->second == file) folder.erase(old);
    if (!to.empty()) folder[to] = file;
}

void MemoryDisk::Change(NameChange change) {
    change.ApplyTo(mFolder);
    mUnsyncedChanges.push_back(std::move(change));
}

MemoryDisk::Fault MemoryDisk::Ask(Call call, std::string_view name) {
    if (mHasStopped) return Fault::Stops;
    const Fault fault = faults ? faults(call, name) : Fault::None;
    mHasStopped = fault == Fault::Stops;
    return fault;
}

void MemoryDisk::CutPower(Random& random) {
    for (const NameChange& change : std::exchange(mUnsyncedChanges, {})) {
        if (random.Range(0, 2) == 0) change.ApplyTo(mSyncedFolder);
    }
    mFolder = mSyncedFolder;
    for (const auto& [name, file] : mFolder) {
        // The exchange also marks the file as synced: what has survived the cut is on the platter
        // now, and a later cut must not shorten it again.
        if (!std::exchange(file->isSynced, true))
            file->bytes.resize(random.Range(0, static_cast<int>(file->bytes.size()) + 1));
    }
    Restart();
}

void MemoryDisk::Put(std::string_view name, std::string bytes) {
    const NameChange change = {.to = std::string(name), .file = std::make_shared<File>(File{std::move(bytes), true})};
    change.ApplyTo(mFolder);
    change.ApplyTo(mSyncedFolder);
}

std::optional<std::string> MemoryDisk::Get(std::string_view name) const {
    const auto found = mFolder.find(name);
    return found == mFolder.end() ? std::nullopt : std::optional(found->second->bytes);
}

std::vector<std::string> MemoryDisk::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, file] : mFolder) names.push_back(name);
    return names;
}

Result<std::vector<std::string>> MemoryDisk::List() {
    if (Ask(Call::List, "") != Fault::None) return Refused();
    return Names();
}

Result<std::string> MemoryDisk::Read(std::string_view name) {
    if (Ask(Call::Read, name) != Fault::None || !mFolder.contains(name)) return Refused();
    return *Get(name);
}

Result<> MemoryDisk::Write(std::string_view name, std::string_view bytes) {
    // After a stop not even half of the bytes may arrive. The call that causes the stop passes
    // this line and does leave its half.
    if (mHasStopped) return Refused();
    const bool succeeds = Ask(Call::Write, name) == Fault::None;
    if (!mFolder.contains(name)) Change({.to = std::string(name), .file = std::make_shared<File>()});
    *mFolder.find(name)->second = {std::string(succeeds ? bytes : bytes.substr(0, bytes.size() / 2))};
    return succeeds ? Result<>() : Refused();
}

Result<> MemoryDisk::SyncFile(std::string_view name) {
    if (Ask(Call::SyncFile, name) != Fault::None || !mFolder.contains(name)) return Refused();
    mFolder.find(name)->second->isSynced = true;
    return {};
}

Result<> MemoryDisk::Rename(std::string_view from, std::string_view to) {
    if (Ask(Call::Rename, to) != Fault::None || !mFolder.contains(from)) return Refused();
    Change({std::string(from), std::string(to), mFolder.find(from)->second});
    return {};
}

Result<> MemoryDisk::Remove(std::string_view name) {
    if (Ask(Call::Remove, name) != Fault::None) return Refused();
    if (mFolder.contains(name)) Change({.from = std::string(name), .file = mFolder.find(name)->second});
    return {};
}

Result<> MemoryDisk::SyncFolder() {
    if (Ask(Call::SyncFolder, "") != Fault::None) return Refused();
    mSyncedFolder = mFolder;
    mUnsyncedChanges.clear();
    return {};
}

} // namespace game
