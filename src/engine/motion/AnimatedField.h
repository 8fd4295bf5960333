#pragma once

#include "engine/core/FieldPath.h"
#include "engine/motion/Track.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// The target of a track, found once in a tree of objects. When that has gone, nothing is written.
class AnimatedField {
public:
    /// Leads nowhere.
    AnimatedField() = default;
    static Result<AnimatedField> Find(SceneObject& root, const TrackTarget& target);

    /// Whether the field can take all keys of the track.
    Result<> Check(const Track& track);
    void Show(const Track& track, float time);

    /// Remembers the present value, unless one is remembered already.
    void Borrow();
    /// Puts the remembered value back.
    void GiveBack();

private:
    enum class Kind { Position, Rotation, Scale, Active, Enabled, Field };

    Result<> FindField(std::string_view path);
    bool Exists() const { return mObject && (mKind < Kind::Enabled || mComponent); }
    Track::Numbers GetNumbers() const;
    void SetNumbers(const Track::Numbers& numbers);
    std::string GetText() const;
    Result<> SetText(std::string_view text);

    Kind mKind = Kind::Field;
    Link<SceneObject> mObject;
    Link<Component> mComponent;
    FieldValue mField;
    // The numbers of the value that are meant. None for what only takes text.
    size_t mFirst = 0;
    size_t mCount = 0;

    const Track::Key* mShownKey = nullptr;
    bool mBorrowed = false;
    Track::Numbers mOwnNumbers{};
    std::string mOwnText;
};

} // namespace engine
