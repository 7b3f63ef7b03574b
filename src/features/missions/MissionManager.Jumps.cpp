/*
 * Takes the player from a mission to the place where it can be done. Most kinds are looked up in a
 * table of screens, which also names the function that has to be open and the page to show. Kinds
 * that depend on a parameter, on the home screen or on a schedule are handled one by one after the
 * table.
 */
#include "features/missions/MissionManager.h"

#include "core/MissionType.h"
#include "features/UnLockType.h"
#include "features/missions/Unlocking.h"
#include "features/modes/boss/WorldBossSchedule.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "util/Jumps.h"

namespace {

struct MissionPlace {
    MissionType type;
    EUIResID screen;
    // 0 means that no function is checked.
    int function = 0; // has to be open
    // Negative means that the screen opens without a page; 0 is a real page, so it can't serve as
    // the default.
    int page = -1;
};

// Searched by type from the top, so a second entry for the same type would never be reached.
constexpr MissionPlace kMissionPlaces[] = {
    { .type = MissionType::TotalRecharge, .screen = UIID_ShopNew },
    { .type = MissionType::MallPurchase, .screen = UIID_ShopNew },
    { .type = MissionType::GiveBanana, .screen = FriendView },
    { .type = MissionType::HarvestEquip, .screen = UIID_StageNew },
    { .type = MissionType::Evolve, .screen = UIID_MyRoomNew },
    { .type = MissionType::GuildBuild, .screen = UIID_Guild, .function = UnLockType::Guild, .page = 3 },
    { .type = MissionType::SpendBanana, .screen = UIID_ShopNew, .page = 2 },
    { .type = MissionType::AdventureMode, .screen = UIID_StageNew },
    { .type = MissionType::FriendPetWish, .screen = FriendView },
    { .type = MissionType::ClearEncounter, .screen = UIID_StageNew },
    { .type = MissionType::EndlessTrialClear, .screen = UIID_TrialTower, .function = UnLockType::TrialTower },
    { .type = MissionType::SellItem, .screen = UIID_ExchangeShop, .function = UnLockType::ExchangeShop },
    { .type = MissionType::SweepStage, .screen = UIID_StageNew, .function = UnLockType::PVEBattle },
    { .type = MissionType::ChallengeRescue, .screen = UIID_RescueMode, .function = UnLockType::RescueMode },
    { .type = MissionType::StrengthenEquip, .screen = UIID_MyRoomNew },
    { .type = MissionType::ChallengeTower, .screen = UIID_TrialTower, .function = UnLockType::TrialTower },
    { .type = MissionType::SpendDiamond, .screen = UIID_ShopNew, .page = 3 },
    { .type = MissionType::ShopLimitedGift, .screen = UIID_AllShops, .page = 0 },
    { .type = MissionType::UpgradeUnit, .screen = UIID_MyRoomNew },
    { .type = MissionType::LikeMoments, .screen = FriendView, .page = 3 },
    { .type = MissionType::Challenge2VE, .screen = UIID_CoopeationBoss, .function = UnLockType::JointBattle },
    { .type = MissionType::JoinDailyChallenge, .screen = UIID_DailyChallenge, .function = UnLockType::DailyChallenge },
    { .type = MissionType::WatchReplay, .screen = UIID_Replays },
    { .type = MissionType::BeastUpgrade, .screen = UIID_Beast, .function = UnLockType::Beast },
};

// Indexed by the mission's parameter, so the order matters and the repeated entry has to stay:
// parameters 2 and 3 both lead to the friend battle, and 4 to the new mode.
constexpr EUIResID kPlacesOfWins[]
    = { UIID_RankFight, UIID_ArcadeMode, UIID_FriendBattle, UIID_FriendBattle, UIID_NewMode };

void GoToMissionPlace(const MissionPlace& place)
{
    // Stops here if the function is closed, before any screen is opened.
    if (place.function != 0 && !Util::IsUnlockFunctionAndTips(place.function, false)) {
        return;
    }
    if (place.page < 0) {
        // FriendView is given an open parameter of its own, the other screens get none. This holds
        // only without a page; a friend entry with one, such as LikeMoments, takes the branch
        // below.
        OpenScreen(place.screen, place.screen == FriendView ? MakePtr<UIPanelOpenParamter>() : nullptr);
    } else {
        Util::SkilCommonFunction(UIConfig::ScreenName(place.screen), place.page, -1, {});
    }
}

}

// A type that matches no branch does nothing, and so does a won battle with a parameter outside
// the list, such as -1 or 5.
void MissionManager::MissionJumpByType(int type, int param)
{
    const auto kind = static_cast<MissionType>(type);
    if (const auto place = std::ranges::find(kMissionPlaces, kind, &MissionPlace::type);
        place != std::end(kMissionPlaces)) {
        GoToMissionPlace(*place);
    } else if (kind == MissionType::WinBattle && param >= 0 && param < std::ssize(kPlacesOfWins)) {
        OpenScreen(kPlacesOfWins[param]);
    } else if (kind == MissionType::CollectIdleGold) {
        // The mission panel is closed first, as the player is sent home rather than to a screen of
        // its own.
        UIFactory::Instance().PopGamePanel(UIID_MissionAndAchieve);
        Util::GoHome();
    } else if (kind == MissionType::JoinWorldBoss && WorldBossSchedule::IsShow()) {
        OpenScreen(UUID_WorldPvBoss);
    }
}
