#pragma once

#include "game/town/world/buildings/BuildingBase.h"

#include <functional>

namespace game {

enum class BuildingFunctionType;

/// A building that can do something for the player. Its information window has a button for that.
class FunctionalBuilding : public BuildingBase {
    COMPONENT(FunctionalBuilding, BuildingBase); // Field: mActiveFx.

public:
    using Callback = std::function<void()>;

    struct Done {
        bool worked = false;
        bool closesWindow = false; ///< The window that asked has nothing left to show.
    };

    /// Whether it can do it now.
    virtual bool IsActiveFunctionButton() const;
    virtual bool IsShowFunctionButton() const { return IsActiveFunctionButton(); }
    /// `onSuccess` lets the window show what has changed; it may run later.
    virtual Done OnFunction(Callback onSuccess);

    void Initialize(Zone& zone) override;
    void SetInfo(BuildingWrappingData& building) override;
    void OnRestore() override;

protected:
    enum class Force { No, Yes };

    /// Shows that something is ready.
    virtual void ShowActiveFx(bool isShow, Force force = Force::No);
    /// Whether it has a record whose row says that it does this.
    bool Does(BuildingFunctionType functionType) const;

    Callback mOnFunctionSuccess;

private:
    Link<SceneObject> mActiveFx;
    bool mIsShowFx = false;
};

} // namespace game
