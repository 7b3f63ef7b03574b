/*
 * Gives the screens a fixed set of functions to call for features that live elsewhere, so that
 * they compile and link against one namespace. Most bodies consist of PENDING(), whose result is
 * also returned where a value is needed. A few give a definite answer instead, and those answers
 * steer the callers. No state is kept here, so the functions can be called in any order.
 */
#include "screens/Neighbours.h"

#include "app/Outside.h"
#include "core/EventParam.h"
#include "core/Pending.h"
#include "engine/object/Node.h"

namespace Neighbours {

void RegisterTransform(Maybe<Node>, NoticeType) { PENDING(); }
void RefreshNotice(NoticeType, bool) { PENDING(); }
void RefreshNotice() { PENDING(); }

// The parameter has no name because the answer doesn't depend on the screen.
bool IsShown(EUIResID) { return PENDING(); }
bool HasRed(EUIResID) { return PENDING(); }
bool IsFirstAllGet() { return PENDING(); }
bool BDailyFirstGeted() { return PENDING(); }
bool IsRebateOpen() { return PENDING(); }
bool CanShowOpenServerNew() { return PENDING(); }
bool WishNotice() { return PENDING(); }
// An empty optional means that there is no data at all, so a caller has to test the result before
// it reads the icon, the title or the seconds.
std::optional<SignInData> GetSignInData()
{
    PENDING();
    return std::nullopt;
}
void SelectActivityTab(int) { PENDING(); }
void SkipToLimitShop(bool) { PENDING(); }
std::vector<int> GetChestTypeList() { return PENDING(); }

std::optional<DateTime> FirstPopGiftEnd()
{
    PENDING();
    return std::nullopt;
}
void PopFirstGift() { PENDING(); }
void ClosePopGifts() { PENDING(); }

bool IsTokenOpen() { return PENDING(); }
bool TokenDataInitialized() { return PENDING(); }
// As there is no end time, a caller that counts down has to cope with an empty result.
std::optional<DateTime> TokenEndTime()
{
    PENDING();
    return std::nullopt;
}
int UserTokenCount() { return PENDING(); }
// The callback isn't stored, so a caller can't rely on being told of a change.
void AddTokenListener(Callback<int>) { PENDING(); }
void RequestAllTokenData() { PENDING(); }
void UpdateTokenIcon() { PENDING(); }
void DisplayTokenRewards() { PENDING(); }

int battleCoins() { return PENDING(); }
int todayBuyCount() { return PENDING(); }
DateTime GetFirstMatchTime() { return PENDING(); }
bool bMyTeamBeDefeat() { return PENDING(); }
bool IsCityWarOn() { return PENDING(); }
bool HasCityWarTeam() { return PENDING(); }
// The event's parameter is left untouched, though it is passed by a reference that would allow
// changes.
bool IsNewCityWarTeam(EventParam&) { return PENDING(); }

bool TakesPartInGuildWar() { return PENDING(); }
bool RefreshGuildWarNotice() { return PENDING(); }
bool IsUnlockArena() { return PENDING(); }
// The answer depends on the type alone: 5 gives true, and another number, such as 4, gives false.
bool CanFastShow(int type)
{
    constexpr int kAdventure = 5;
    PENDING();
    return type == kAdventure; // there is always another stage
}
bool IsRequestFirstPlayerInfo() { return PENDING(); }
// The rank key plays no part in the result, which is empty for each of them.
std::optional<FirstOfRank> GetFirstOfRank(int)
{
    PENDING();
    return std::nullopt;
}

float boneMaxTotal() { return PENDING(); }
bool BoneMarketNotice() { return PENDING(); }
bool IsBadgePoolOpen() { return PENDING(); }
bool IsGuildStudyDue() { return PENDING(); }
bool ShowBeastRedPoint() { return PENDING(); }
bool IsCanBookRedNotice() { return PENDING(); }
bool RoleNotice() { return PENDING(); }
bool MagicFindingNotice() { return PENDING(); }
bool IsTeamPowerRedpoint() { return PENDING(); }
bool BagNotice() { return PENDING(); }
bool HasNewUnlock() { return PENDING(); }
void ReleaseAchievements() { PENDING(); }
std::string GetNearestNewbeeGoal() { return PENDING(); }
bool NewbeeDayNotice() { return PENDING(); }
void GetNewItem(int, int) { PENDING(); }
void ShowResources(int) { PENDING(); }

void TeachAtHome() { PENDING(); }
void PopUpAtHome() { PENDING(); }
bool HasLivenessAward() { return PENDING(); }
void TriggerReplayGuide(int, bool) { PENDING(); }
void StartGuidance(int) { PENDING(); }
void TriggerGuideOfMainScene() { PENDING(); }
bool isSkipRename()
{
    PENDING();
    return true; // without the tutorial nobody is led to it
}
bool WantsToyInLesson(int) { return PENDING(); }

// Empty also stands for being at home, so callers take the player's own data.
std::optional<Visited> GetVisited() { return std::nullopt; } // nobody can be visited yet
// An empty name tells the caller that no visit has just ended.
std::string TakeReturnMainPanelName() { return {}; }
void LeaveFriend() { PENDING(); }

Ptr<UIPanelOpenParamter> PlayerInfoParam() { return PENDING(); }
Ptr<UIPanelOpenParamter> RankListParam(const Ptr<ActionResult>&) { return PENDING(); }
// Passes the call straight on to Outside and adds no data of its own.
void OnStart() { Outside::OnStartAnalytics(); }
void RequestCancelAllNotification() { PENDING(); }
bool HasRedMoment() { return PENDING(); }
bool IsChestAdReady() { return PENDING(); }
// The callback isn't run here, so nothing that must happen may depend on it.
void PlayChestAd(Callback<>) { PENDING(); }
void OnChestAdShown() { PENDING(); }
bool IsAdReady() { return false; } // there are no adverts
int MainAdCD() { return PENDING(); }

}
