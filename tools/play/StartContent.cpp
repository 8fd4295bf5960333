/*
 * Loads the game's content in one blocking pass: the managers first, then tables, packages and
 * fonts, and last what shows windows. Start and Reload share the middle part, so both load in the
 * same order.
 */
#include "play/StartContent.h"

#include "game/assets/EffectManager.h"
#include "game/assets/SoundManager.h"
#include "game/frame/SystemManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/LocailManager.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIManager.h"

namespace play {

using namespace game;

void StartContent::Start() {
    GameConfiguration::Current().Initialize();
    SystemManager::Instance()->Initialize();
    GameTableManager::Instance()->Initialize();
    LocailManager::Instance()->Initialize();
    LoadTables();
    UIManager::Instance()->Initialize();
    // The result is dropped on purpose: the call is there so that the instance exists from now on,
    // as with the scene manager below.
    UIIndicator::Instance();
    GameSceneManager::Instance();
}

void StartContent::Reload() {
    // Packages and tables are let go before they are loaded again. Windows and the indicator's
    // template come last, so that what is built from them next comes from the new content.
    AssetBundleManager::Instance()->Release();
    GameTableManager::Instance()->Terminate();
    LoadTables();
    UIManager::Instance()->RetireWindows();
    UIIndicator::Instance()->ForgetTemplate();
}

void StartContent::LoadTables() {
    // Tables come in two parts, one before the packages and one after them. Each is finished
    // before the next line, which may count on it.
    GameTableManager::Instance()->LoadResourcesTables().Finish();
    LocailManager::Instance()->LoadResourceFont();
    AssetBundleManager::Instance()->LoadAllBuiltIn();
    GameTableManager::Instance()->LoadBundleTables().Finish();
    LocailManager::Instance()->LoadFont(LocailManager::Announce::Yes);
    SoundManager::Instance()->Initialize();
    EffectManager::Instance()->Initialize();
}

} // namespace play
