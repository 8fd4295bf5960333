#pragma once

#include <string_view>

/// The texts stand in players' files: never change one.
namespace game::LocalPrefs {

// Settings
constexpr std::string_view PREFS_SETTING_LANGUAGE_TYPE = "PREFS_SETTING_LANGUAGE_TYPE2";
constexpr std::string_view PREFS_SETTING_SOUND_BGM_VOLUME = "PREFS_SETTING_SOUND_BGM_VOLUME";
constexpr std::string_view PREFS_SETTING_SOUND_FX_VOLUME = "PREFS_SETTING_SOUND_FX_VOLUME";
constexpr std::string_view PREFS_SETTING_SOUND_BGM_MUTE = "PREFS_SETTING_SOUND_BGM_MUTE";
constexpr std::string_view PREFS_SETTING_SOUND_FX_MUTE = "PREFS_SETTING_SOUND_FX_MUTE";
constexpr std::string_view PREFS_SETTING_VIBRATE_ON = "PREFS_SETTING_VIBRATE_ON";
constexpr std::string_view PREFS_SETTING_OPENING_VIDEO_ON = "PREFS_SETTING_OPENING_VIDEO_ON";
constexpr std::string_view PREFS_OVA_USE_SAVE = "Ova_UseSave";
constexpr std::string_view PREFS_SETTING_PUSH_HEART_FULL = "PREFS_SETTING_PUSH_HEART_FULL";
constexpr std::string_view PREFS_SETTING_PUSH_MANAGE = "PREFS_SETTING_PUSH_MANAGE";
constexpr std::string_view PREFS_SETTING_PUSH_NIGHT = "PREFS_SETTING_PUSH_NIGHT";
constexpr std::string_view PREFS_SETTING_MAIL_SORT = "PREFS_SETTING_MAIL_SORT";
constexpr std::string_view PREFS_GUILDCHAT_TRANSLATE = "PREFS_GUILDCHAT_TRANSLATE";
constexpr std::string_view PREFS_SAVE_CHAT_LANGUAGE = "PREFS_SAVE_CHAT_LANGUAGE";

// What has happened on this installation
constexpr std::string_view PREFS_NEW_USER = "PREFS_NEW_USER";
constexpr std::string_view PREFS_STRING_TERMS_SERVICE = "PREFS_STRING_TERMS_SERVICE";
constexpr std::string_view PREFS_SETTING_APPRAISE = "PREFS_SETTING_APPRAISE";
constexpr std::string_view PREFS_CHALLENGEMODE_START = "PREFS_CHALLENGEMODE_START";
constexpr std::string_view PREFS_AD_LOAD_FAIL_COUNT = "PREFS_AD_LOAD_FAIL_COUNT";
constexpr std::string_view PREFS_AD_REWARD_COUNT = "AD_R_";

// The last login. Whoever knows the user's id or token has the game, so it is kept in the protected store.
constexpr std::string_view PREFS_STRING_AUTH_TYPE = "PREFS_STRING_AUTH_TYPE";
constexpr std::string_view PREFS_STRING_AUTH_USER_ID = "PREFS_STRING_AUTH_USER_ID";
constexpr std::string_view PREFS_STRING_AUTH_ACCTOKEN = "PREFS_STRING_AUTH_ACCTOKEN";

// One for each account: `GetKey("{0}_{1}", key, userKey)`
constexpr std::string_view PREFS_SETTING_MAIL_BADGE = "PREFS_SETTING_MAIL_BADGE";
constexpr std::string_view PREFS_SETTING_SHOPBUY_SEND_MAIL = "PREFS_SETTING_SHOPBUY_SEND_MAIL";

// One for each account: `GetKey("{0}{1}", key, userKey)`
constexpr std::string_view PREFS_LAST_RECIEVE_CHAT_TIME = "PREFS_LAST_RECIEVE_CHAT_TIME";

} // namespace game::LocalPrefs
