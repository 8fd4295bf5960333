#pragma once

#include "game/tables/RowRef.h"

namespace game {

struct AccountConfiguration;
struct ContentsConfiguration;
struct SystemConfiguration;

class ConfigurationTables {
public:
    // Each is null until it is loaded, and when its file is missing.
    const RowRef<SystemConfiguration>& SystemConf() const { return mSystemConf; }
    const RowRef<ContentsConfiguration>& ContentsConf() const { return mContentsConf; }
    const RowRef<AccountConfiguration>& AccountConf() const { return mAccountConf; }

    // Seconds.
    int WebRequestTimeOut() const;
    int ReWebRequestTimeOut() const;
    int PlatformWebRequestTimeOut() const;
    /// The time-out of the application's own configuration, which holds over the tables' unless it is 0.
    void OverrideWebRequestTimeOut(int seconds) { mWebRequestTimeOutOverride = seconds; }

protected:
    const ConfigurationTables& Configuration() const { return *this; }

    RowRef<SystemConfiguration> mSystemConf;
    RowRef<ContentsConfiguration> mContentsConf;
    RowRef<AccountConfiguration> mAccountConf;

private:
    int mWebRequestTimeOutOverride = 0;
};

} // namespace game
