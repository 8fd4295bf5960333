#pragma once

#include "game/town/world/buildings/FunctionalBuilding.h"

namespace game {

/// The balloon dock. Its balloons sail out for each voyage, and come back with a gift: the states "Out" and "In" of
/// its animations, which rest at their ends.
class VesselsBuilding : public FunctionalBuilding {
    COMPONENT(VesselsBuilding, FunctionalBuilding); // Field: mOutSoundIndex.

public:
    enum class VesselsState { None, Anchor, SailBack, Sailling, SaillingFinish };

    VesselsState Sailing() const { return mState; }
    /// Lets them go at once where the next voyage has begun.
    void CheckSailling();

    Done OnFunction(Callback onSuccess) override;
    void OnWorldLoadFirst() override;
    void SetInfo(BuildingWrappingData& building) override;
    void OnRestore() override;

private:
    enum class Speed { Sailing, Immediate };

    void Update() override;
    void PlayInAnimation(Speed speed);
    void PlayOutAnimation(Speed speed);
    void Sail(std::string_view clip, Speed speed, VesselsState onTheWay, VesselsState there);
    Routine ArriveLater(VesselsState there);
    void Arrive(VesselsState there);
    /// The lobby's shortcut to the voyage follows the dock while they are away.
    void TellLobby(bool areAway);

    int mOutSoundIndex = 164;
    VesselsState mState = VesselsState::None;
    RoutineHandle mVoyage;
};

} // namespace game
