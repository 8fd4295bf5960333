#pragma once

// Every event of the `UIEvent` bus. They tell views that something has happened; commands are game messages.

#include "game/frame/EventBus.h"
#include "game/frame/UIEventData.h"

namespace game {

template <class Payload = NoPayload> struct UIAmbitEventBase : Event<UIAmbitEventBase, Payload> {};

// The whole game
struct EventEscape : UIAmbitEventBase<> {}; ///< The back key went down.
struct EventLangueChange : UIAmbitEventBase<> {};
struct EventGoodsChange : UIAmbitEventBase<> {};
struct UIWriteCacingEvent : UIAmbitEventBase<> {}; ///< Asks for the changed save to be written now.
struct EventLocalMode : UIAmbitEventBase<> {};     ///< The game went on or off line.
struct EventConnectedPlatform : UIAmbitEventBase<> {};
struct UICloseEvent : UIAmbitEventBase<UICloseData> {};
struct UIActiveBannerEvent : UIAmbitEventBase<UIActiveBannerData> {};

// From a folder to one above it, which it may not call
struct EventSaveWriteFailed : UIAmbitEventBase<> {}; ///< Save to app, which opens the dialog.
struct EventSaveReplaced : UIAmbitEventBase<> {};    ///< Save to town: the records that it held on to are gone.
struct EventSaveUnreadable : UIAmbitEventBase<> {};  ///< Save to app: the play file was there, and is ruined.
struct EventAdCountsRenewed : UIAmbitEventBase<BoolEventData> {}; ///< Save to advertisements; true on a new day.
struct EventFriendHeartsRenewed : UIAmbitEventBase<> {};          ///< Save to friends.
struct EventLoggedOut : UIAmbitEventBase<> {};                    ///< Account to friends and the login scene.

// Lobby and shop
struct EventLobbyRefresh : UIAmbitEventBase<> {};
struct EventStageReady : UIAmbitEventBase<> {};
struct EventStoryShow : UIAmbitEventBase<BoolEventData> {};
struct EventFreeGoldAdCount : UIAmbitEventBase<> {}; ///< No view listens so far.
struct EventFreeContinueAdCount : UIAmbitEventBase<> {};
struct EventBeginnerPackage : UIAmbitEventBase<> {};
struct EventShopBuyRemoveItem : UIAmbitEventBase<> {}; ///< The removal of ads was bought.
struct EventCostume : UIAmbitEventBase<> {};
struct EventVesselsRefrsh : UIAmbitEventBase<> {};
struct EventVesselsButtonChanage : UIAmbitEventBase<UIVesselsButtonEventData> {};

// Badges that must be redrawn
struct EventLobbyAllBadge : UIAmbitEventBase<> {};
struct EventQuestBadge : UIAmbitEventBase<> {};
struct EventFriendBadge : UIAmbitEventBase<> {};
struct EventMailBadge : UIAmbitEventBase<> {};
struct EventBattlePassBadge : UIAmbitEventBase<> {};
struct EventAttendBadge : UIAmbitEventBase<> {};
struct AllEventWidgetBadge : UIAmbitEventBase<> {};
struct FreeItemCharacterBadge : UIAmbitEventBase<> {};
struct FreeItemGoldBadge : UIAmbitEventBase<> {};
struct FreeItemPackageBadge : UIAmbitEventBase<> {};

// Stage
struct EventCameraShake : UIAmbitEventBase<int> {}; ///< An animation asks for this row of the shake table.
struct EventPhaseTransStart : UIAmbitEventBase<> {};
struct EventSkillCancel : UIAmbitEventBase<> {};
struct InGameSkillUseCountRefresh : UIAmbitEventBase<> {};
struct EventChangeExpression : UIAmbitEventBase<ExpressionData> {};
struct EventHideExpression : UIAmbitEventBase<BoolEventData> {};
struct EventStageFrameMode : UIAmbitEventBase<IntEventData> {}; ///< The number of the frame.
struct EventStageText : UIAmbitEventBase<StageTextData> {};
struct EventStageHandleInputTouch : UIAmbitEventBase<> {};
struct EventStageFailAction : UIAmbitEventBase<EventStageFailData> {};

// Town
struct UIWorldChangeEvent : UIAmbitEventBase<UIWordZoomEventData> {};
struct EventProduceComplete : UIAmbitEventBase<UIProduceComepleteData> {};
struct EventBuildingChange : UIAmbitEventBase<> {};
struct EventPimChange : UIAmbitEventBase<> {};
struct EventBuildingEditModeStart : UIAmbitEventBase<> {};
struct EventBuildingEditModeEnd : UIAmbitEventBase<> {};
struct EventCreatePimDebuff : UIAmbitEventBase<UIPimDebuffCreateData> {};

// Guild
struct EventGuildRefresh : UIAmbitEventBase<> {};
struct EventGuildBadgeRefresh : UIAmbitEventBase<> {};
struct EventGuildChatRefresh : UIAmbitEventBase<> {};

// For views to listen to; nothing raises these so far
struct EventLimitedBtn : UIAmbitEventBase<> {}; ///< The buttons of the timed events are laid out anew.
struct DebugLogEvent : UIAmbitEventBase<SimulatorLogEventData> {}; ///< A line for the simulator's log.

} // namespace game
