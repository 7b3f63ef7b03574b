/*
 * Decides which red dots and claim labels the home screen's buttons carry. RefreshDots has
 * NoticeManager update its notices first, then sets the buttons' own dots and the mission button's
 * label. Friend notices reach the same dots through noticeCallBack, while the questionnaire keeps
 * its own date in Preferences.
 */
#include "screens/home/UI_Main.h"

#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "engine/storage/Preferences.h"
#include "features/NoticeSystem.h"
#include "features/UnLockType.h"
#include "features/home/NoticeManager.h"
#include "features/home/NoticeTable.h"
#include "features/missions/AchievementManager.h"
#include "features/missions/MissionManager.h"
#include "util/Time.h"
#include "util/goods/Items.h"

using NoticeSystem::NoticeSystemManager;

// --- friends

void UI_Main::WatchFriends()
{
    NoticeSystemManager& notices = NoticeSystemManager::Instance();
    const auto friends = NoticeSystem::NoticeType::Main_Friend;
    // Registered before the Nodify calls below, so that their news can already reach
    // noticeCallBack.
    notices.RegiNotifyCallBack(friends, NoticeSystemManager::NotifyCallBack::Of<&UI_Main::noticeCallBack>(this), true);
    if (!PlayerSocial::Instance()._requestAddFriendList.empty()) {
        notices.Nodify(NoticeSystem::NoticeType::Root_Friend_Apply, true);
    }
    notices.Nodify(friends, NoticeTable::Waits("BT_Friend"));
}

void UI_Main::noticeCallBack(NoticeSystem::NoticeType, bool) { ShowOwnDots(); }

// --- the questionnaire: once a day from five o'clock

void UI_Main::ShowRedPoint()
{
    constexpr int kFromHour = 5;
    const std::string key = Format("{0}questDate", PlayerProfile::Instance().ID);
    const DateTime now = Util::GetCurrentDateTime();
    // Without a stored date the present one is saved, so the first day shows no dot. With the 3rd
    // stored, the dot is off on the 4th at 04:59 and on from 05:00. The player's ID in the key
    // keeps accounts on one device apart.
    if (!Preferences::HasKey(key)) {
        Preferences::SetString(key, now.ToString());
    }
    DateTime seen = now;
    DateTime::TryParse(Preferences::GetString(key), seen);
    BT_Question["red_notice_obj"].Show(now.Hour() >= kFromHour && now.Day() != seen.Day());
}

// --- the missions' title gives way while something can be taken there

void UI_Main::CheckMissionCommonRedPoint()
{
    MissionManager& missions = MissionManager::Instance();
    const bool awardWaits = missions.IsCanGetMissoinAward() || missions.IsCanGetLivenessAward()
        || missions.IsCanGetMainMissionAward() || AchievementManager::Instance().GetCanGetRewardAchievementCount() > 0;
    // The claim label needs both a waiting award and unlocked missions; exactly one of the two
    // labels is shown.
    const bool named = !awardWaits || !Util::IsUnlockFunction(UnLockType::Mission);
    tMissionButton["FR_Title"].Show(named);
    tMissionButton["LB_Claim"].Show(!named);
}

// --- all others

/// Those that no type stands for.
void UI_Main::ShowOwnDots()
{
    for (const View& button : { tFriendButton, tBoneButton, tWish, BT_LimitActiity, BT_Forest, BT_LimitheroChest,
             BT_Spring, tBookPower, tStarPower, tPropPower, tWeaponPower, tBeastPower }) {
        // The node's name is the key into NoticeTable, so renaming a button cuts it off from its
        // notice.
        button["red_notice_obj"].Show(button.Shown() && NoticeTable::Waits(button.GetNode().Name()));
    }
}

void UI_Main::RefreshDots()
{
    NoticeManager::Instance().RefreshNotice();
    ShowOwnDots();
    CheckMissionCommonRedPoint();
}

Routine UI_Main::RefreshNotice()
{
    co_await Seconds(0.5f);
    RefreshDots();
}

void UI_Main::RefreshNoticeSoon()
{
    if (GetNode().ActiveInTree()) {
        StartRoutine(RefreshNotice());
    }
}
