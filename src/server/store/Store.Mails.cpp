#include "server/store/Store.h"
#include "engine/core/MessagePack.h"

namespace server {

Mail Store::AddMail(int64_t userKey, Mail mail) {
    mail.id =
        mDatabase.Number("UPDATE counters SET value = value + 1 WHERE name = 'mailId' RETURNING value").value_or(0);
    mDatabase.Run("INSERT INTO mails VALUES (?, ?, FALSE, ?, ?)",
                  {userKey, mail.id, mail.expire, Blob{ToMessagePack(mail)}});
    return mail;
}

std::vector<Mail> Store::Mailbox(int64_t userKey, int64_t now) {
    std::vector<Mail> mails;
    mDatabase.Run("SELECT record, expire FROM mails WHERE userKey = ? AND NOT isOpened AND expire >= ? ORDER BY id",
                  {userKey, now}, [&](const Database::Row& row) {
                      Result<Mail> mail = FromMessagePack<Mail>(row.Bytes(0));
                      if (!mail) return;
                      mail->expire = row.Number(1);
                      mails.push_back(std::move(*mail));
                  });
    return mails;
}

std::optional<Mail> Store::OpenMail(int64_t userKey, int64_t mailId, int64_t now) {
    constexpr Sql kOpen =
        "UPDATE mails SET isOpened = TRUE WHERE userKey = ? AND id = ? AND NOT isOpened AND expire >= ? "
        "RETURNING record";
    const std::optional<std::string> record = mDatabase.Bytes(kOpen, {userKey, mailId, now});
    if (!record) return std::nullopt;
    Result<Mail> mail = FromMessagePack<Mail>(*record);
    return mail ? std::optional(std::move(*mail)) : std::nullopt;
}

void Store::ReturnOpenedMails(int64_t userKey, int64_t earliestExpiry) {
    mDatabase.Run("UPDATE mails SET isOpened = FALSE, expire = MAX(expire, ?) WHERE userKey = ? AND isOpened",
                  {earliestExpiry, userKey});
}

void Store::DeleteMail(int64_t userKey, int64_t mailId) {
    mDatabase.Run("DELETE FROM mails WHERE userKey = ? AND id = ?", {userKey, mailId});
}

void Store::DeleteOpenedMails(int64_t userKey) {
    mDatabase.Run("DELETE FROM mails WHERE userKey = ? AND isOpened", {userKey});
}

void Store::DeleteExpiredMails(int64_t userKey, int64_t now) {
    mDatabase.Run("DELETE FROM mails WHERE userKey = ? AND NOT isOpened AND expire < ?", {userKey, now});
}

} // namespace server
