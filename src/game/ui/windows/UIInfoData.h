#pragma once

#include <any>
#include <functional>

namespace game {

/// The `Data` of a window that is opened with nothing.
struct NoData {};

/// What a window is opened with: any plain record, or nothing. A window's own record stands in its header.
class IUIInfoData {
public:
    IUIInfoData() = default;
    IUIInfoData(NoData /*nothing*/) {}
    template <class Record>
        requires std::is_aggregate_v<Record>
    IUIInfoData(Record record) : mRecord(std::move(record)) {}

    explicit operator bool() const { return mRecord.has_value(); }
    /// Null when it holds nothing, or a record of another kind.
    template <class Record> const Record* As() const { return std::any_cast<Record>(&mRecord); }

private:
    std::any mRecord;
};

struct UIWindowCallBackData {
    std::function<void()> mCallBack;
};

struct UIIntInfoData {
    int mIntVal = 0;
};

struct UIBoolInfoData {
    bool mboolVal = false;
};

} // namespace game
