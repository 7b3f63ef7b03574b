/*
 * Decides what plays over the city map: the end or start banner of a season, the notice of newly
 * opened cities, the banner of the decisive hour or, failing these, a tutorial lesson.
 * CheckAndShowAnimation tests them in a fixed order and starts at most one per call. PlayFlagged
 * reports the banner's timer flag and hands the check on as the banner's follow-up, so due banners
 * come one after another. The chain moves forward because a flag that is set makes the next check
 * pass over its banner.
 */
#include "screens/guild/city/UI_GVGMode.h"

#include "core/player/PlayerTutorial.h"
#include "net/requests/GuildWarRequests.h"
#include "screens/guild/city/CityWarMap.h"
#include "settings/ModeSettings.h"
#include "tables/guild/CityWarTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/Time.h"

using CityLook::Season;

namespace {

// Indexed by group minus one: group 3 takes the third greeting here and city 3013 below. The two
// arrays must stay equally long, since HasGroup takes its upper bound from kFirstCities alone.
constexpr const char* kGroupGreetings[]
    = { "你和你的俱乐部被分配到了[FF0000]{0}[-]", "你和你的俱乐部被分配到了[FFD800]{0}[-]",
          "你和你的俱乐部被分配到了[8CD600]{0}[-]", "你和你的俱乐部被分配到了[35ABFF]{0}[-]" };
constexpr int kFirstCities[] = { 1012, 2012, 3013, 4011 }; // by group, like the greetings

// Groups run from 1 to 4, and another number counts as no group. Ask this before indexing either
// array with myGvgGroup - 1.
bool HasGroup() { return Season().myGvgGroup >= 1 && Season().myGvgGroup <= std::ssize(kFirstCities); }

/// Among those that the player's group has to itself; 0 without one.
int HighestOwnCity()
{
    constexpr int kHighestOwn = 5;
    int best = 0;
    for (const DataGVGCity& city : TableGVGCity::Instance().Values()) {
        const auto id = static_cast<int>(city.cityId);
        // The strict comparison keeps the first city in table order among those of equal level.
        // Cities of level 6 and up are passed over.
        if (city.cityLevel > GVGManager::CityLevel(best) && city.cityLevel <= kHighestOwn && Season().IsOnMySide(city)
            && Season().IsCanChallengeCity(id)) {
            best = id;
        }
    }
    return best;
}

}

void UI_GVGMode::CheckAndShowAnimation(float time)
{
    const GVGManager& war = Season();
    if (war.GetGVGState() == GVGState::prepare) {
        if (!war.HasTimerFlag(GVGTimerFlag::EndEnter)) {
            PlayFlagged(Ui("FR_GVGEnd"), GVGTimerFlag::EndEnter, time);
        }
    } else if (!war.HasTimerFlag(GVGTimerFlag::FirstEnter)) {
        if (HasGroup()) {
            // Without a group the banner still plays, but its text is left as it was.
            Ui("FR_GVGStart")["LB_Des"].Text(
                Kit::Words(kGroupGreetings[war.myGvgGroup - 1], GVGManager::GetGroupConfig(war.myGvgGroup).name));
        }
        PlayFlagged(Ui("FR_GVGStart"), GVGTimerFlag::FirstEnter, time);
    } else if (ShowCityUnlock(time)) {
        return;
    } else if (war.GetGVGState() == GVGState::fire) {
        const View banner = Ui("FR_GVGMultiScoreTime");
        banner["LB_Des"].Text(Kit::Words("挑战领地[ffd800]无限制[-]，所有领地产出[ffd800]x{0}[-]！",
            Format("{0}%", GameDefines::GVGFirePercent * 100)));
        // This banner has no flag and no follow-up check. With one, the check would land here
        // again and replay it for as long as the state is fire.
        StartRoutine(CityLook::DelayShowAnimator(banner, time));
    } else if (!Util::IsGuiding() && !NewbeeGuide::Instance().bIsGuiding()) {
        BeginLesson();
    }
}

/// Only the latest round has its banner, and only by day. Its number is its flag.
bool UI_GVGMode::ShowCityUnlock(float time)
{
    constexpr const char* kLevels[] = { "3级/4级", "5级/6级", "7级" };
    int round = std::size(kLevels);
    // The loop has no lower bound of its own, so IsUnlockCityByRound must hold for 0 at the
    // latest; round 0 then means that there is nothing to announce.
    while (!Season().IsUnlockCityByRound(round)) {
        --round;
    }
    if (round == 0 || Util::GetCurrentDateTime().Hour() < CityWarClock::kOpens || Season().HasTimerFlag(round)) {
        return false;
    }
    const View banner = Ui("FR_GVGCityUnlock");
    // The last argument is the round's lower city level: round 1 gives 3, round 2 gives 5 and
    // round 3 gives 7, in step with kLevels.
    CityLook::WriteUnlock(
        banner, Kit::Words(kLevels[round - 1]), Season().GetAllCanChallengeName(round), 2 * round + 1);
    PlayFlagged(banner, round, time);
    return true;
}

void UI_GVGMode::PlayFlagged(View banner, int flag, float time)
{
    // The flag must be set by the time the follow-up check asks for it, or the same banner would
    // play again. That check passes 0, so the next banner adds no delay.
    NetManager::RequestGVGTimerFlagDone(flag);
    StartRoutine(CityLook::DelayShowAnimator(banner, time, { this, [this] { CheckAndShowAnimation(0); } }));
}

void UI_GVGMode::BeginLesson()
{
    constexpr int kSecondsToFirstIncome = 1800;
    const PlayerTutorial& player = PlayerTutorial::Instance();
    const CityWarMap& map = Kit::PageOf<CityWarMap>(Ui(), "FR_World");
    NewbeeGuide& guide = NewbeeGuide::Instance();
    // At most one lesson starts per call. Until the first one is finished, the other two aren't
    // considered.
    if (!player.isNewbeeFinished(CityLessons::kFirstCity)) {
        guide.gvgMapSelect_1 = map.PictureOf(HasGroup() ? kFirstCities[Season().myGvgGroup - 1] : 0);
        guide.TriggerReplayGuide(CityLessons::kFirstCity, true);
    } else if (CityLessons::IsSecondTeamDue() && HighestOwnCity() != 0) {
        guide.gvgMapSelect_2 = map.PictureOf(HighestOwnCity());
        guide.TriggerReplayGuide(CityLessons::kSecondTeam, true);
    } else if (!player.isNewbeeFinished(CityLessons::kIncome)
        && Season().GetHangupTeamTime() >= kSecondsToFirstIncome) {
        guide.TriggerReplayGuide(CityLessons::kIncome, true);
    }
}
