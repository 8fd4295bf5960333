#pragma once

// Between objects, the world and the screen. The main camera is the one that draws first.

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/spare/Space.h"

namespace game {

/// Turned counter-clockwise.
inline Vec2 ToRotationVector(float degrees, Vec2 vector) {
    return Transform::From({}, degrees, {1, 1}).Vector(vector);
}

/// From the object's space into the world, as if nothing were scaled.
inline Vec2 ToTransformVector(const SceneObject& object, Vec2 point) {
    return object.WorldPosition() + ToRotationVector(object.WorldRotation(), point);
}

/// From the world into the object's space; without an object the point stays as it is.
inline Vec2 MultiplyPosition(Ref<SceneObject> object, Vec2 worldPoint) {
    return object ? object->ToWorld().Inverse().Point(worldPoint) : worldPoint;
}

namespace Math {

/// In pixels; zero without a camera.
inline Vec2 WorldPointToScreenSpace(Vec2 worldPoint) {
    return Camera::All().empty() ? Vec2{} : Camera::All().front()->WorldToScreen(worldPoint);
}

/// The edges of the view count as inside. False without a camera.
inline bool WorldPointInViewport(Vec2 worldPoint) {
    return !Camera::All().empty() && OverlapsRectangleCircle(Camera::All().front()->View(), worldPoint, 0);
}

/// Our cameras stand at z = 0 and look straight along z.
inline Vec3 ScreenPointToWorldPointOnPlane(Vec2 screenPoint, const Plane& plane, const Camera& camera) {
    const Vec2 point = camera.ScreenToWorld(screenPoint);
    return PlaneRayIntersection(plane, {{point.x, point.y, 0}, {0, 0, 1}});
}

} // namespace Math

/// Whether a sound from this object would come from within the picture. In doubt it does.
inline bool IsViewportPosition(Ref<SceneObject> object) {
    return !object || Camera::All().empty() || Math::WorldPointInViewport(object->WorldPosition());
}

} // namespace game
