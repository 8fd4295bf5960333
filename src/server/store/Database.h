#pragma once

#include "engine/core/Files.h"
#include "game/frame/Game.h"

#include <cstdio>
#include <memory>
#include <unordered_map>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace server {

using namespace engine;

/// The words of a statement. Only a literal makes one, so whatever comes from outside has to be a parameter.
struct Sql {
    consteval Sql(const char* literal) : words(literal) {}

    const char* words;
};

/// A parameter that is no text.
struct Blob {
    std::string_view bytes;
};

/// What becomes of a file that SQLite finds damaged when it is opened.
enum class Damaged { Refused, SetAside };

/// One SQLite file. All that is run between two `Commit`s is one transaction. A statement that fails spoils it: the
/// following ones do nothing and find nothing, and `Commit` tells why. So callers need not check each.
class Database {
public:
    using Parameters = std::initializer_list<std::variant<int64_t, std::string_view, Blob>>;

    class Row {
    public:
        explicit Row(sqlite3_stmt* statement) : mStatement(statement) {}

        int64_t Number(int column) const;
        /// Of a text or a blob; valid until the next row.
        std::string_view Bytes(int column) const;

    private:
        friend class Database;

        sqlite3_stmt* mStatement;
    };

    /// An empty path gives a database in memory. No other server gets a file as long as it is open here, and no other
    /// user of the machine can read it. Programs of its owner may, also while we write.
    static Result<Database> Open(const Path& file, Sql schema, Damaged damaged);
    /// Beside the server that writes it, or without one.
    static Result<Database> OpenToRead(const Path& file);
    /// Whether a server has it open.
    static bool IsInUse(const Path& file);
    /// Closes the file and renames it, so that the next `Open` makes a new one. The last two are kept, as
    /// "players.db.damaged1" (the newest) and "2".
    static Result<> SetAside(Database database);

    /// To read what is left of a file that another will replace. No server gets it meanwhile. What can't be read is
    /// skipped, and `Commit` tells of the first such thing. A file that isn't there has empty tables.
    static Result<Database> OpenFormer(const Path& file, Sql schema);
    /// Puts `next`, which is its successor, in place of `file`, of which `former` was opened. Answers where that is
    /// now.
    static Result<Path> Replace(const Path& file, Database former, Database next);
    /// Makes a new file with all that this one has.
    Result<> CopyTo(const Path& file);

    void Run(Sql sql, Parameters parameters = {}, const std::function<void(const Row&)>& eachRow = {});
    /// The parameters are the columns of a row, which may be another database's.
    void Run(Sql sql, const Row& row);
    /// The first column of the last row.
    std::optional<int64_t> Number(Sql sql, Parameters parameters = {});
    std::optional<std::string> Bytes(Sql sql, Parameters parameters = {});

    /// Returns once the disk has it all. After a failure nothing of the transaction is left.
    Result<> Commit();
    void Rollback();
    /// Leaves nothing of what was deleted. It takes as much room again while it runs, and some seconds for each 100 MB.
    Result<> Rebuild();
    /// Whether any statement so far has met damage. No later one can mend it.
    bool IsDamaged() const { return mIsDamaged; }

private:
    struct Closer {
        void operator()(std::FILE* lock) const;
        void operator()(sqlite3* connection) const;
        void operator()(sqlite3_stmt* statement) const;
    };

    Result<> Lock(const Path& file);
    /// Answers SQLite's status.
    int Connect(const Path& file, int flags);

    using Binder = std::function<int(sqlite3_stmt* statement)>;
    void RunBound(Sql sql, const Binder& bind, const std::function<void(const Row&)>& eachRow = {});
    Result<> Execute(Sql sql, const Binder& bind = {}, const std::function<void(const Row&)>& eachRow = {});
    bool IsInTransaction() const;

    std::unique_ptr<std::FILE, Closer> mLock;
    std::unique_ptr<sqlite3, Closer> mConnection;
    /// By the address of their literals.
    std::unordered_map<const char*, std::unique_ptr<sqlite3_stmt, Closer>> mStatements;
    Result<> mHealth;
    bool mIsDamaged = false;
    bool mSkipsFailures = false;
};

} // namespace server
