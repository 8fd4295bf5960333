#include "game/ui/UIServices.h"

#include "game/frame/Singleton.h"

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
    Installed::Instance()->services = std::move(services);
}

void UIServices::ShowNetworkError(TextId, TextId, TextId) {}

void UIServices::QuitGame() {
    Engine::Get().RequestQuit();
}

} // namespace game
