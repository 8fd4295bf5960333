#pragma once

#include "engine/core/Files.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace content {

/// The root of a film's template. The events of its animation call `Sound` and `Mood`.
class Film : public engine::Component {
    COMPONENT(Film, engine::Component); // Fields: size, density, seconds.

public:
    /// Plays the template in an engine without a screen, and writes what that shows and sounds as an MP4 file.
    /// `name` is its path below `sources`.
    static engine::Result<> Shoot(const engine::Path& sources, const engine::Path& made, const std::string& name,
                                  const engine::Path& video);

    /// An effect or a piece of music, of the game's or the films' own, begins now: `Sound(play/pop)`.
    void Sound(const std::string& name);
    /// The figure of that name plays a state of its own animation: `Mood(lumi Happy)`.
    void Mood(const std::string& figureAndState);

private:
    struct Cue {
        std::string sound;
        double seconds = 0;
    };

    engine::Result<> RecordPictures(const engine::Path& video);
    engine::Result<> AddSound(const engine::Path& made, const engine::Path& silent, const engine::Path& video) const;

    engine::Vec2 mSize; ///< UI units around the origin.
    float mDensity = 1; ///< Pixels for each unit.
    float mSeconds = 0;
    std::vector<Cue> mCues;
};

} // namespace content
