#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Files.h"
#include "engine/core/Service.h"
#include "engine/core/Text.h"

#include <typeindex>

namespace engine {

/// A place that content files come from. Paths are relative and use "/": "templates/common/button.prefab".
class AssetSource {
public:
    virtual ~AssetSource() = default;

    virtual bool Has(std::string_view path) const = 0;
    virtual Result<std::string> Read(std::string_view path) const = 0;
    /// The paths of all files in a folder and below it.
    virtual std::vector<std::string> List(std::string_view folder) const = 0;
};

/// A plain folder. No path leads out of it.
class FolderSource final : public AssetSource {
public:
    /// It shows nothing of the folders `leftOut`, which end with "/".
    explicit FolderSource(Path folder, std::vector<std::string> leftOut = {})
        : mFolder(std::move(folder)), mLeftOut(std::move(leftOut)) {}

    bool Has(std::string_view path) const override;
    Result<std::string> Read(std::string_view path) const override;
    std::vector<std::string> List(std::string_view folder) const override;

private:
    bool Shows(std::string_view path) const;

    Path mFolder;
    std::vector<std::string> mLeftOut;
};

/// The one door to content: its files, and what has been loaded from them.
class Assets : public Service<Assets> {
public:
    /// Of two sources that have a file, the one mounted later gives it.
    void Mount(std::shared_ptr<const AssetSource> source);
    void Unmount(const AssetSource& source);

    bool Has(std::string_view path) const;
    Result<std::string> Read(std::string_view path) const;
    /// Sorted; with an `ending`, only paths that end so.
    std::vector<std::string> List(std::string_view folder, std::string_view ending = "") const;

    /// Loads on first use. For callers that report a failure themselves, with their file and line.
    template <class T> Result<Asset<T>> TryLoad(std::string_view name) {
        const Entry& entry = Fetch(typeid(T), name, LoadErased<T>);
        if (!entry.asset) return entry.failure;
        return std::static_pointer_cast<const T>(entry.asset);
    }

    /// Loads on first use. What can't be loaded is null, and is reported once.
    template <class T> Asset<T> Load(std::string_view name) {
        Entry& entry = Fetch(typeid(T), name, LoadErased<T>);
        if (!entry.asset) ReportOnce(entry, name);
        return std::static_pointer_cast<const T>(entry.asset);
    }

    /// The next use reads the files anew. Whoever holds an asset keeps it.
    void Forget();
    template <class T> void Forget() { Forget(typeid(T)); }
    /// Forgets what nobody else holds.
    void ForgetUnused();

private:
    struct Entry {
        Asset<void> asset;
        Failure failure;
        bool reported = false;
    };
    using Loader = Entry (*)(Assets&, std::string_view);

    template <class T> static Entry LoadErased(Assets& assets, std::string_view name) {
        Result<Asset<T>> loaded = T::Load(assets, name);
        return loaded ? Entry{*loaded, {}} : Entry{nullptr, loaded.Why()};
    }

    Entry& Fetch(std::type_index type, std::string_view name, Loader load);
    void Forget(std::type_index type);
    const AssetSource* SourceOf(std::string_view path) const;
    static void ReportOnce(Entry& entry, std::string_view name);

    std::vector<std::shared_ptr<const AssetSource>> mSources;
    std::unordered_map<std::type_index, TextMap<Entry>> mLoaded;
};

} // namespace engine
