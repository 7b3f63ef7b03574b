/*
 * Declares the requests for the player's profile and settings, the tutorial, the role screen and
 * daily resources. They are free functions in NetManager that return nothing, and some of them
 * decide not to send. A caller therefore can't take a call as proof that a request went out, nor
 * count on its callback running.
 */
#pragma once

#include <string_view>

#include "net/Forward.h"

// The fixed underlying type lets the enum be passed by value without its list of values, so this
// header needn't include it.
enum class NewbeeFingerType : int;

/// The player's profile and settings, the tutorial's progress and the small daily resources.
namespace NetManager {

// Profile and settings
void RequestRename(std::string_view name, ActionCallback callback = {});
void RequestChangeIcon(std::string_view icon, int frameIcon);
void ChangeSex(int sex);
void RequestChangeProvince(std::string_view province);
// Expects one text with a single comma between its two parts; other forms are sent as empty.
void ReqeustUpdatePrivence(std::string_view privence);
void RequestEnableProvince(bool bEnableShowProvince, bool bAddFriendEnable, ActionCallback callback = {});
void RequestSyncUserIcon(int userID, ActionCallback callback = {});
void RequestChangeDisplayAchieveIcon(std::string_view displayAchievemenIconStr);
void ChangeLanguage(int type);
void RequestGetLanguageCache(std::string_view key, bool isCity);
void RequestSetLanguageCache(std::string_view key, std::string_view value);
void ChangeSettings(int typeId, bool show, ActionCallback callback = {});
void RequestUpdateExp(int addexp);
void RequestFreeAnis(int isOk);

// Tutorial
void RequestCancelNeeBee(int id);
void RequestCheckShowNewBee(int id);
// May be called repeatedly for the same flag, as one already set locally isn't sent again.
void RequestNewbeeFlagBit(int flagbit);
void RequestChangeNewbeeFingerState(NewbeeFingerType type);
void RequestNewbeeGuideAddItem(int guildId, ActionCallback callback = {});
void UpdateNewbeeFormationUsed(int type);

// Role screen
void RequestRoleTalentAdd(ActionCallback callback = {});
void RequestRoleClothes(int type, int param, ActionCallback callback = {});
void RequestWearActiveSkill(std::string_view skillStr);
void RequestLeadTitleUpdate(int type, int titleId, ActionCallback callback = {});

// Daily resources, sharing and advertisements
void RequestBuyVit();
void RequestCostVit(int type);
void RequestUpdateResourceReturn(int type);
void SharePicSuccess(int shareType, ActionCallback callback = {});
void RequsetAccountAdsAward(int awardID);
void RequsetMainUIAdsAward(int awardID);

}
