#pragma once

#include "base/Callback.h"
#include "base/DateTime.h"
#include "core/Neighbours.h"
#include "features/GradeType.h"
#include "features/NoticeType.h"
#include "protocol/Forward.h"
#include "ui/framework/EUIResID.h"
#include "ui/framework/UIPanelOpenParamter.h"

#include <optional>
#include <string>
#include <vector>

class EventParam;
class Node;
struct PetPassivityInfo;

/// What the screens ask of features that aren't written yet, each under the name that it will have there. An operation
/// goes from here, with its callers, once its owner is there.
namespace Neighbours {

// red dots: NoticeManager
void RegisterTransform(Maybe<Node> node, NoticeType type);
void RefreshNotice(NoticeType type, bool state);
void RefreshNotice();

// EventData and the screens of single events
bool IsShown(EUIResID screen); // IsShow of the event's screen
bool HasRed(EUIResID screen); // HasRedPoint, likewise
bool IsFirstAllGet();
bool BDailyFirstGeted();
bool IsRebateOpen(); // IsOpenLimitShop, IsOpenFate, delayFirstPurchase648 and the daily recharge
bool CanShowOpenServerNew();
bool WishNotice(); // WishManager::EnablePickUpRewards
struct SignInData {
    std::string icon, title;
    int seconds = 0; // left; 0: it isn't shown
};
std::optional<SignInData> GetSignInData();
void SelectActivityTab(int tab); // UI_EventActivity
void SkipToLimitShop(bool onlyWhileOpen); // of activity 39
std::vector<int> GetChestTypeList(); // TableEvent16Chest: those of the running activity 39

// gifts that pop up: PopGiftManager
std::optional<DateTime> FirstPopGiftEnd();
void PopFirstGift();
void ClosePopGifts();

// the season's token: UserTokenManager and its service
bool IsTokenOpen();
bool TokenDataInitialized();
std::optional<DateTime> TokenEndTime();
int UserTokenCount();
void AddTokenListener(Callback<int> changed);
void RequestAllTokenData();
void UpdateTokenIcon();
void DisplayTokenRewards(); // UI_UserTokenView of the top screen

// the city war: GVGManager
int battleCoins();
int todayBuyCount();
DateTime GetFirstMatchTime();
bool bMyTeamBeDefeat();
bool IsCityWarOn(); // GetGVGState is `fire`
bool HasCityWarTeam();
bool IsNewCityWarTeam(EventParam& team); // EventGVGTeamParam::syncType below 1

// other modes
bool TakesPartInGuildWar(); // GuildWarManager
bool RefreshGuildWarNotice(); // GuildWarManager: there is something to do in it
bool IsUnlockArena(); // ArenaBattleManager
bool CanFastShow(int type); // MainFastShowManager, a `MainFastType`
bool IsRequestFirstPlayerInfo(); // RankAwardManager
struct FirstOfRank {
    int userId = 0;
    std::string name; // of the player, or of the guild
    int guildIcon = 0;
};
std::optional<FirstOfRank> GetFirstOfRank(int rankKey); // RankAwardManager

// collections and progress
float boneMaxTotal(); // BonemarketManager and its table; 0: not known
bool BoneMarketNotice();
bool IsBadgePoolOpen(); // BadgeManager::IsOpened
bool IsGuildStudyDue(); // GuildSkillManager; true once
bool ShowBeastRedPoint(); // BeastManager
bool IsCanBookRedNotice(); // BookManager
bool RoleNotice(); // LeadManager and DisplayRoleTreasure
bool MagicFindingNotice(); // UI_Prop
bool IsTeamPowerRedpoint(); // Util
bool BagNotice(); // Util: full, or with things to use
bool HasNewUnlock(); // UI_UnlockFunction
void ReleaseAchievements(); // AchievementManager
std::string GetNearestNewbeeGoal(); // NewbeeDayManager: with its progress
bool NewbeeDayNotice();
void GetNewItem(int itemId, int count); // UI_NewItemTip
void ShowResources(int page); // UI_TipsResources

// the tutorial
void TeachAtHome(); // NewbeeGuide: lessons of chests and of what has just opened
void PopUpAtHome(); // MainFastShowManager: adverts and offers, each once a login
bool HasLivenessAward(); // MissionManager: box 4 isn't taken
void TriggerReplayGuide(int guideId, bool ignoreTrigger); // NewbeeGuide
void StartGuidance(int step); // sends EID_NewbeeGuidance_Start with a NewbeeParam
void TriggerGuideOfMainScene(); // NewBeeFingerManager::startByLoadMainSceneGuideType
bool isSkipRename(); // NewbeeGuide
bool WantsToyInLesson(int typeId); // the steps that teach to grant wishes

// visits to friends: FriendVisitManager
struct Visited {
    std::string role_name, role_icon, grade_cup_icon;
    int head_frame_id = 0, top_rank = 0;
    int role_level = 1;
    int64_t role_exp = 0;
    int vipLevel = 0;
    std::vector<Ptr<PetPassivityInfo>> petPassivityList {};
};
std::optional<Visited> GetVisited(); // nothing at home
std::string TakeReturnMainPanelName(); // whom the player has just left; once
void LeaveFriend();

// people, statistics, adverts
bool HasRedMoment(); // CricleOfFriends::HasRedPoint
bool IsChestAdReady(); // AdManager
void PlayChestAd(Callback<> watched); // AdManager
void OnChestAdShown(); // QoDataAnalyticsManager
Ptr<UIPanelOpenParamter> PlayerInfoParam(); // OpenPlayerInfoParam with the friend or the player
Ptr<UIPanelOpenParamter> RankListParam(const Ptr<ActionResult>& reply); // rankListParam with the reply's list
void OnStart(); // QoDataAnalyticsManager, with the player's data
void RequestCancelAllNotification(); // QoNotificationManager
bool IsAdReady(); // AdManager
int MainAdCD(); // UI_MainAd::GetCD

}
