#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Service.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

class Prefab;

/// A scene is the template "scenes/NAME". If its outermost element is a bare <Object>, each child becomes a root.
class Scenes : public Service<Scenes> {
public:
    enum class Mode {
        Single,   ///< All roots go first, but for those that are kept across scenes.
        Additive, ///< It joins what is there.
    };
    /// False if there is no such scene; nothing has changed then.
    using Done = std::function<void(bool loaded)>;

    /// The scene is read at the end of this tick and comes to life at the end of the next. Loads queue up.
    void Load(std::string name, Mode mode, Done done = {});
    bool IsLoading() const { return !mRequests.empty(); }
    /// The last one that was loaded as `Single`.
    const std::string& Current() const { return mCurrent; }

    /// One step of loading, between two ticks.
    void Advance();

private:
    struct Request {
        std::string name;
        Mode mode;
        Done done;
        Asset<Prefab> prefab;
    };

    void Open(const Request& request);

    std::vector<Request> mRequests;
    std::string mCurrent;
};

} // namespace engine
