#pragma once

#include "settings/GameDefines.h"

#include <string>

/// Services around the game: reports, logins, the rating page.
namespace GameDefines {

inline bool EnableLeanCloud_LeavePoint = false; // report leave points to the log service
inline bool EnableLeanCloud_Exception = false; // report exceptions to the log service
inline bool EnableLeanCloud_PayLog = false; // report payments to the log service
inline bool EnableLeanCloud_Feedback = false; // send feedback to the log service
inline bool EnableLeanCloud_MD5Compare = true; // compare table digests with the log service
inline bool OPEN_FACEBOOK_LOGIN = false; // offer the Facebook login
/// Whether the player can log in with the account that he has at one of them.
inline bool OffersPlatforms() { return QQInstalled || WXInstalled || OPEN_FACEBOOK_LOGIN; }
inline bool SHOW_PELKO1_PLAYER_ENTER_BUTTON = false; // show the first-player entry button of the server list
inline int32_t COMMENT_BUTTON_SHOW = 1; // whether the rating button is shown; the version check and the platform say
inline std::string COMMENT_BUTTON_URL; // address of the rating page
inline std::string QuestUrlCallBack; // where a questionnaire reports back; set when it opens
inline constexpr int32_t MAX_SCREEN_SHOT_COUNT = 10; // screenshot numbers stay below it
inline constexpr int32_t _tick_to_sec = 10000000; // date-time ticks per second

}
