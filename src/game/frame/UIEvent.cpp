#include "game/frame/UIEvent.h"

#include "engine/core/HtmlColor.h"
#include "game/frame/Singleton.h"

namespace game::UIEvent {
namespace {

struct State : Singleton<State> {
    EventBus<UIAmbitEventBase> bus;
    bool questBadge = false;
    bool shopFreeCharactersBadge = false;
    bool shopFreeGoldBadge = false;
    bool shopFreePackageBadge = false;
    bool shopFreeHeartBadge = false;
};

bool IsShown(bool State::* badge) {
    return State::IsInstance() && State::Instance()->*badge;
}

template <class E> void Show(bool State::* badge, bool shown) {
    State* state = State::Instance();
    if (state && std::exchange(state->*badge, shown) != shown) Invoke<E>();
}

} // namespace

EventBus<UIAmbitEventBase>* Bus() {
    State* state = State::Instance();
    return state ? &state->bus : nullptr;
}

void RemoveAllEvents() {
    if (auto* bus = Bus()) bus->RemoveAll();
}

void SendSkillCancel() {
    Invoke<EventSkillCancel>();
}

void SendExpression(ExpressionAni expression) {
    Invoke<EventChangeExpression>({expression});
}

void SendHideExpression(bool isHide) {
    Invoke<EventHideExpression>({isHide});
}

void SendStageScore(int score, Vec2 worldPosition, std::string_view htmlColor) {
    if (score < 1) return;
    const Color color = ParseHtmlColor(htmlColor).value_or(kTransparent);
    Invoke<EventStageText>({StageTextType::Score, color, std::to_string(score), worldPosition});
}

bool QuestBadge() {
    return IsShown(&State::questBadge);
}

void SetQuestBadge(bool shown) {
    Show<EventQuestBadge>(&State::questBadge, shown);
}

bool ShopFreeCharactersBadge() {
    return IsShown(&State::shopFreeCharactersBadge);
}

void SetShopFreeCharactersBadge(bool shown) {
    Show<FreeItemCharacterBadge>(&State::shopFreeCharactersBadge, shown);
}

bool ShopFreeGoldBadge() {
    return IsShown(&State::shopFreeGoldBadge);
}

void SetShopFreeGoldBadge(bool shown) {
    Show<FreeItemGoldBadge>(&State::shopFreeGoldBadge, shown);
}

bool ShopFreePackageBadge() {
    return IsShown(&State::shopFreePackageBadge);
}

void SetShopFreePackageBadge(bool shown) {
    Show<FreeItemPackageBadge>(&State::shopFreePackageBadge, shown);
}

bool ShopFreeHeartBadge() {
    return IsShown(&State::shopFreeHeartBadge);
}

void SetShopFreeHeartBadge(bool shown) {
    Show<FreeItemHartBadge>(&State::shopFreeHeartBadge, shown);
}

} // namespace game::UIEvent
