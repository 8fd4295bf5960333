#pragma once

#include "engine/core/Files.h"
#include "engine/core/Service.h"

#include <future>
#include <map>
#include <variant>

namespace engine {

/// Small values by key, in a text file with a line for each.
/// Of a damaged file the good lines count; it is reported, and kept beside the new one.
class KeyValueFile {
public:
    using Value = std::variant<int, float, std::string>;

    KeyValueFile(Path file, Readers readers);
    /// Saves.
    ~KeyValueFile();
    KeyValueFile(const KeyValueFile&) = delete;
    KeyValueFile& operator=(const KeyValueFile&) = delete;

    bool Has(std::string_view key) const { return mValues.contains(key); }
    /// Null when the key is absent or holds another kind. Good until the next change.
    template <class T> const T* Find(std::string_view key) const {
        const auto found = mValues.find(key);
        return found == mValues.end() ? nullptr : std::get_if<T>(&found->second);
    }
    void Set(std::string_view key, Value value);
    void Remove(std::string_view key);

    /// The engine calls this once a tick; the `DiskQueue` writes. Failure is logged once, and tried again with the next
    /// change and at quit.
    void SaveSoon();
    /// For whoever builds on a change: it is on the disk when this returns.
    void SaveNow();

private:
    void Load();
    bool ReadLine(std::string_view line);
    void SetDamagedFileAside(int line, std::string_view what);
    std::string ToText() const;
    void Write();
    void NoteOutcome(const Result<>& written);

    Path mFile;
    Readers mReaders;
    std::map<std::string, Value, std::less<>> mValues;
    bool mChanged = false;
    bool mSavingFailed = false;
    std::future<Result<>> mLastWrite; ///< Valid until its outcome has been noted.
};

/// Settings of this installation.
class Preferences : public KeyValueFile, public Service<Preferences> {
public:
    explicit Preferences(const Path& folder) : KeyValueFile(folder / "preferences.txt", Readers::Anyone) {}
};

/// Secrets, in a file that only its owner can read.
class ProtectedStore : public KeyValueFile, public Service<ProtectedStore> {
public:
    explicit ProtectedStore(const Path& folder) : KeyValueFile(folder / "secrets.txt", Readers::OwnerOnly) {}
};

} // namespace engine
