#pragma once

#include "game/ui/windows/UIWindowCache.h"

namespace game {

class BuildingField;

struct UIFieldInfoData {
    int fieldId = 0;
};

/// A window that changes what stands on a field. While it is open, the lobby's buttons and the residents keep away.
class TownEditWindow : public UIWindowCache {
    COMPONENT(TownEditWindow, UIWindowCache);

public:
    using Data = UIFieldInfoData;

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    void OnCreated() override;
    void OnDeactivated() override { EndEditMode(); }

protected:
    int FieldId() const { return mFieldId; }
    /// Null once the town has gone.
    BuildingField* GetField() const;

private:
    void EndEditMode();
    /// Another building may stand there now.
    void OnSaveReplaced();

    int mFieldId = 0;
    bool mIsEditing = false;
};

} // namespace game
