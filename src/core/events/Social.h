/*
 * Provides the ids for events about contact between players, from friend requests and talks to
 * invitations and mails.
 */
#pragma once

#include "core/Forward.h"

/// Friends, chat, mails and invitations.

inline constexpr EventID EID_CheckPrivateChatPanelActive { 8 };
inline constexpr EventID EID_UpdateFriends { 47 };
inline constexpr EventID EID_RecentMainTalk { 48 };
inline constexpr EventID EID_UpdateMails { 49 };
inline constexpr EventID EID_GetAWorldTalk { 73 };
inline constexpr EventID EID_GetAGuildTalk { 74 };
inline constexpr EventID EID_FreeBattleKeyRecieved { 87 };
inline constexpr EventID EID_UpdateRedPacket { 88 };
inline constexpr EventID EID_PopularityChanged { 92 };
inline constexpr EventID EID_InvitePlayerCountsChanged { 97 };
inline constexpr EventID EID_GetAddFriendRequest { 100 };
inline constexpr EventID EID_GetRecommendFriend { 106 };
inline constexpr EventID EID_RequestAddFriendListChanged { 107 };
// Going by the names, the four ids from 108 to 111 are nested rather than paired side by side: 108
// opens what 111 closes, and 109 opens what 110 closes.
inline constexpr EventID EID_OpenWaitOthersInvitePanel { 108 };
inline constexpr EventID EID_OpenWaitInvitePanel { 109 };
inline constexpr EventID EID_CloseWaitInvitePanel { 110 };
inline constexpr EventID EID_CloseWaitOthersInvitePanel { 111 };
inline constexpr EventID EID_GetFriendInvite { 116 };
inline constexpr EventID EID_GetFreeBattleInvite { 117 };
inline constexpr EventID EID_TodayGiveFreeMoneyCountsChanged { 123 };
inline constexpr EventID EID_GetNewPrivateTalk { 128 };
inline constexpr EventID EID_FriendStealHairBack { 238 };
inline constexpr EventID EID_FriendPassivityBack { 239 };
inline constexpr EventID EID_MyFriendVisitLogBack { 240 };
inline constexpr EventID EID_BeInvitedResponse { 264 };
inline constexpr EventID EID_refreshFriendView { 344 };
inline constexpr EventID EID_Report { 345 };
inline constexpr EventID EID_NoSpeaker { 425 };
inline constexpr EventID EID_GetGVGTalk { 437 };
inline constexpr EventID EID_SyncChatMessages { 442 };
// 443 is the highest id in these event headers. The numbers just below this pair, 438 to 441, are
// in Ranks.h, so look there too before adding one.
inline constexpr EventID EID_SyncWorldSpeakers { 443 };
