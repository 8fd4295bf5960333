/*
 * Gives windows one place to ask for services that other parts of the game supply. Current returns
 * the installed object or, before any is installed, a plain one with the default answers, so
 * callers need no null check.
 */
#include "game/ui/UIServices.h"

#include "game/tables/lookups/TextTables.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

struct Installed : Singleton<Installed> {
    std::unique_ptr<UIServices> services;
};

} // namespace

UIServices& UIServices::Current() {
    static UIServices standIn;
    return Installed::IsInstance() ? *Installed::Instance()->services : standIn;
}

void UIServices::Install(std::unique_ptr<UIServices> services) {
    ASSERT(services);
    // This destroys the services installed before. A reference from Current must therefore not be
    // kept across an installation.
    Installed::Instance()->services = std::move(services);
}

void UIServices::ShowNetworkError() {
    const auto isOurs = [text = TextTables::GetText(TextId::NoConnectionTitle)](UIWindowDialogCommon& shown) {
        return !shown.IsClose() && shown.Description() == text;
    };
    if (UIManager::Instance()->FindUIWindow<UIWindowDialogCommon>(Inactive::Skip, isOurs)) return;
    UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, TextId::NoConnectionTitle, TextId::NeedsConnection,
                               {}, {}, SortingLayerType::Top, LayerInOrderType::Front);
}

void UIServices::QuitGame() {
    Engine::Get().RequestQuit();
}

} // namespace game
