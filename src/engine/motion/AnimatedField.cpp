#include "engine/motion/AnimatedField.h"

#include "engine/core/ValueTypes.h"

#include <cstring>

namespace engine {
namespace {

/// "scale.x" is number 0 of "scale", "color.a" number 3 of "color".
std::optional<size_t> TakeAxis(std::string_view& path) {
    if (path.size() < 3 || path[path.size() - 2] != '.') return std::nullopt;
    const size_t letter = std::string_view("xyzwrgba").find(path.back());
    if (letter == std::string_view::npos) return std::nullopt;
    path.remove_suffix(2);
    return letter % 4;
}

Component* OwnerOf(const SceneObject& object, std::string_view field) {
    for (Component& component : object.Components()) {
        if (component.Type().FindField(field)) return &component;
    }
    return nullptr;
}

Failure NoSuchField(const SceneObject& object, std::string_view field) {
    std::vector<std::string_view> known{"pos", "rot", "scale", "active", "alpha"};
    for (const Component& component : object.Components()) {
        for (const Field& each : component.Type().fields) known.push_back(each.name);
    }
    return Fail("\"{}\" has no field \"{}\".{}", object.Name(), field, DidYouMean(field, known));
}

Failure NoSuchObject(const SceneObject& root, std::string_view name) {
    std::vector<const SceneObject*> objects{&root};
    std::vector<std::string_view> known;
    for (size_t i = 0; i < objects.size(); ++i) {
        for (const SceneObject& child : objects[i]->Children()) known.push_back(objects.emplace_back(&child)->Name());
    }
    return Fail("there is no object \"{}\".{}", name, DidYouMean(name, known));
}

} // namespace

Result<AnimatedField> AnimatedField::Find(SceneObject& root, const TrackTarget& target) {
    SceneObject* object = target.object.empty() ? &root : root.FindChild(target.object, Depth::Descendants);
    if (!object) return NoSuchObject(root, target.object);
    if (object == &root && target.field == "active") return Fail("an animation can't switch its own object.");

    std::string_view path = target.field;
    if (path == "alpha" && !OwnerOf(*object, path)) path = "color.a";
    const std::optional<size_t> axis = TakeAxis(path);
    AnimatedField field;
    field.mObject = object;
    if (const Result<> found = field.FindField(path); !found) return found.Why();
    if (axis) {
        if (*axis >= field.mCount) return Fail("there is no {}.", target.field);
        field.mFirst = *axis;
        field.mCount = 1;
    }
    return field;
}

Result<> AnimatedField::FindField(std::string_view path) {
    const auto found = [this](Kind kind, int count) {
        mKind = kind;
        mCount = static_cast<size_t>(count);
        return Result<>();
    };
    if (path == "pos") return found(Kind::Position, 2);
    if (path == "rot") return found(Kind::Rotation, 1);
    if (path == "scale") return found(Kind::Scale, 2);
    if (path == "active") return found(Kind::Active, 0);

    mComponent = OwnerOf(*mObject, FirstFieldOf(path));
    if (!mComponent) return NoSuchField(*mObject, FirstFieldOf(path));
    if (path == "enabled") return found(Kind::Enabled, 0);
    if (path.find('[') != std::string_view::npos) return Fail("an entry of a list can't be animated.");
    const Result<FieldValue> field = FollowPath(mComponent->Type(), mComponent.Get(), path);
    if (!field) return field.Why();
    if (!field->type->parse) return Fail("a {} can't be animated.", field->type->name);
    mField = *field;
    return found(Kind::Field, mField.type->floatCount);
}

Result<> AnimatedField::Check(const Track& track) {
    if (mCount > 0) {
        if (track.Width() == 1 || track.Width() == mCount) return {};
        return Fail("each key should be {}.", mCount == 1 ? "one number" : fmt::format("1 or {} numbers", mCount));
    }
    Borrow();
    Result<> taken;
    for (size_t i = 0; taken && i < track.Keys().size(); ++i) taken = SetText(track.Keys()[i].text);
    GiveBack();
    return taken;
}

void AnimatedField::Show(const Track& track, float time) {
    if (!Exists()) return;
    if (mCount > 0) {
        Track::Numbers numbers = GetNumbers();
        std::copy_n(track.NumbersAt(time).begin(), mCount, numbers.begin() + mFirst);
        SetNumbers(numbers);
    } else if (track.HasCurve() && mKind == Kind::Field && mField.type->kind == ValueKind::Integer) {
        const auto number = static_cast<int64_t>(std::floor(track.NumbersAt(time)[0]));
        if (mField.type->getInteger(mField.value) == number) return;
        mField.type->setInteger(mField.value, number);
        mComponent->OnFieldsChanged();
    } else if (const Track::Key& key = track.KeyAt(time); std::exchange(mShownKey, &key) != &key) {
        std::ignore = SetText(key.text); // What it can't take was named when the template loaded.
    }
}

void AnimatedField::Borrow() {
    mShownKey = nullptr;
    if (!Exists() || std::exchange(mBorrowed, true)) return;
    if (mCount > 0) mOwnNumbers = GetNumbers();
    else mOwnText = GetText();
}

void AnimatedField::GiveBack() {
    if (!std::exchange(mBorrowed, false) || !Exists()) return;
    if (mCount == 0) {
        std::ignore = SetText(mOwnText);
        return;
    }
    Track::Numbers numbers = GetNumbers();
    std::copy_n(mOwnNumbers.begin() + mFirst, mCount, numbers.begin() + mFirst);
    SetNumbers(numbers);
}

Track::Numbers AnimatedField::GetNumbers() const {
    if (mKind == Kind::Position) return {mObject->Position().x, mObject->Position().y};
    if (mKind == Kind::Rotation) return {mObject->Rotation()};
    if (mKind == Kind::Scale) return {mObject->Scale().x, mObject->Scale().y};
    Track::Numbers numbers{};
    std::memcpy(numbers.data(), mField.value, mField.type->floatCount * sizeof(float));
    return numbers;
}

void AnimatedField::SetNumbers(const Track::Numbers& numbers) {
    if (mKind == Kind::Position) return mObject->SetPosition({numbers[0], numbers[1]});
    if (mKind == Kind::Rotation) return mObject->SetRotation(numbers[0]);
    if (mKind == Kind::Scale) return mObject->SetScale({numbers[0], numbers[1]});
    if (numbers == GetNumbers()) return;
    std::memcpy(mField.value, numbers.data(), mField.type->floatCount * sizeof(float));
    mComponent->OnFieldsChanged();
}

std::string AnimatedField::GetText() const {
    if (mKind == Kind::Field) return mField.type->print(mField.value);
    return (mKind == Kind::Active ? mObject->IsActiveSelf() : mComponent->IsEnabled()) ? "true" : "false";
}

Result<> AnimatedField::SetText(std::string_view text) {
    if (mKind == Kind::Field) {
        const Result<> read = mField.type->parse(mField.value, text);
        if (read && mObject->IsInWorld()) mComponent->OnFieldsChanged();
        return read;
    }
    const Result<bool> on = detail::ReadBool(text);
    if (!on) return on.Why();
    if (mKind == Kind::Active) mObject->SetActive(*on);
    else mComponent->SetEnabled(*on);
    return {};
}

} // namespace engine
