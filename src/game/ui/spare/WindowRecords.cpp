#include "game/ui/spare/WindowRecords.h"

namespace game {

// Nothing else includes them, and a window can only be opened with a plain record.
static_assert(std::is_constructible_v<IUIInfoData, UIWindowInvenData>);
static_assert(std::is_constructible_v<IUIInfoData, UIWindowPackageData>);
static_assert(std::is_constructible_v<IUIInfoData, UIWindowDialogSimpleData>);
static_assert(std::is_constructible_v<IUIInfoData, UIWindowDialogOfflineData>);
static_assert(std::is_constructible_v<IUIInfoData, UIWindowCharacterInfoData>);

} // namespace game
