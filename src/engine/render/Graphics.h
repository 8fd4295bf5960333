#pragma once

#include "engine/core/Service.h"
#include "engine/render/Image.h"

namespace engine {

/// Draws what all cameras see. It touches no driver until the first picture is asked for.
class Graphics : public Service<Graphics> {
public:
    enum class Target {
        Window,    ///< The window's context is current.
        Offscreen, ///< It makes a context of its own, without any screen.
    };

    explicit Graphics(Target target);
    ~Graphics();

    /// Draws the present state at the size of `Screen`. Fails when there is no driver.
    Result<> Draw();
    /// What `Draw` has drawn last.
    Image ReadPicture() const;
};

} // namespace engine
