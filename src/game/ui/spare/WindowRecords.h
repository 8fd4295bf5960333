#pragma once

// Records that no window is opened with so far.

#include "game/tables/RowRef.h"
#include "game/ui/windows/UIBaseDialogWindow.h"

namespace game {

struct PackageTable;

struct UIWindowInvenData {
    int mTabIndex = 0;
};

struct UIWindowPackageData {
    int ItemName = 0; ///< A text id.
    RowRef<PackageTable> mTable;
};

struct UIWindowDialogSimpleData {
    DialogButtonOptionType mButtonOption = DialogButtonOptionType::None;
    int mDescription = 0; ///< A text id.
    std::function<void()> mCallBack;
};

struct UIWindowDialogOfflineData {
    bool isOffline = false;
    std::function<void(DialogButtonClickType)> callBack;
};

struct UIWindowCharacterInfoData {
    int mCharacterIdnex = 0;
    int mLevel = 0;
    std::function<void()> mCloseCallBack;
};

} // namespace game
