#pragma once

#include "game/frame/GameConfiguration.h"
#include "game/frame/Singleton.h"
#include "game/packages/AssetBundleManager.h"

namespace play {

/// For tools and tests, which do without the scenes. Brings the content up in one go:
/// configuration, language, packages, tables, fonts and the window manager.
class StartContent : public game::Singleton<StartContent> {
public:
    void Start();
    /// Reads tables, texts and fonts anew, and templates when they are next used. What is on the screen stays as it is.
    void Reload();

private:
    static void LoadTables();
};

} // namespace play
