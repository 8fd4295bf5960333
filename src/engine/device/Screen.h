#pragma once

#include "engine/core/Math.h"
#include "engine/core/Service.h"

namespace engine {

/// Layouts are made for this many UI units. On any screen it fits whole, and the rest of the screen shows more.
constexpr Vec2 kReferenceScreen{1080, 1920};
constexpr float kUIUnitsPerWorldUnit = 960;

/// What the picture is shown on. Screen points are pixels from its lower left corner.
class Screen : public Service<Screen> {
public:
    Screen(int width, int height) { Resize(width, height); }

    int Width() const { return mWidth; }
    int Height() const { return mHeight; }
    Vec2 Size() const { return {static_cast<float>(mWidth), static_cast<float>(mHeight)}; }
    void Resize(int width, int height) {
        mWidth = std::max(width, 1);
        mHeight = std::max(height, 1);
    }

    /// From fractions of width and height, counted from the top left.
    Vec2 PointAt(Vec2 fraction) const { return Vec2{fraction.x, 1 - fraction.y} * Size(); }

    float PixelsPerUIUnit() const { return std::min(Size().x / kReferenceScreen.x, Size().y / kReferenceScreen.y); }
    /// 1080 x 1920 at 9:16, 1080 x 2340 on a long phone, 1440 x 1920 at 3:4.
    Vec2 UISize() const { return Size() / PixelsPerUIUnit(); }

    /// What neither a notch nor the system's bar covers, in UI units around the screen's middle.
    Rect SafeArea() const { return {-UISize() / 2 + Vec2{mSides, mFoot}, UISize() / 2 - Vec2{mSides, mNotch}}; }
    /// UI units at the top, on a turned phone at both sides, and at the foot, where the system's bar lies.
    void SetNotch(float top, float sides = 0, float foot = 0) {
        mNotch = top;
        mSides = sides;
        mFoot = foot;
    }

private:
    int mWidth = 1;
    int mHeight = 1;
    float mNotch = 0;
    float mSides = 0;
    float mFoot = 0;
};

} // namespace engine
