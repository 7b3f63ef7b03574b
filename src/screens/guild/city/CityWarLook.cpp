/*
 * Gives the city war screens their common pop-up behaviour, lesson checks, messages and drawing
 * helpers. The helpers keep no state: they read the season, the tables and the player's guild at
 * each call and write into the view they are given, so a caller has to call them again after a
 * change. Checks that return a text use an empty one for "nothing in the way".
 */
#include "screens/guild/city/CityWarLook.h"

#include "app/MainScene.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerTutorial.h"
#include "features/guild/club/MyGuild.h"
#include "net/requests/GuildWarRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "tables/guild/CityWarTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

namespace {

DateTime GetCurrentMondayTime0500()
{
    const DateTime day = Util::GameDay();
    // Counts back to Monday with Sunday as 0: Monday gives (1 + 6) % 7 = 0 days, Wednesday 2 and
    // Sunday 6.
    return day.AddDays(-((static_cast<int>(day.DayOfWeek()) + 6) % 7));
}

/// Seconds until the cities of a round open.
int GetCityUnlockTime(int unlockRound)
{
    constexpr int kSunday = 6, kLastRound = 3;
    // Date() drops the time of day, so that the opening hour is added to midnight.
    const DateTime monday = GetCurrentMondayTime0500().Date(), now = Util::GetCurrentDateTime();
    const auto opening = [monday](int day) { return monday.AddDays(day).AddHours(CityWarClock::kOpens); };
    // Rounds 1, 2 and 3 open 1, 3 and 5 days after Monday, that is on Tuesday, Thursday and
    // Saturday. A round outside 1 to 3 is moved to the nearest of them.
    const DateTime first = opening(2 * std::clamp(unlockRound, 1, kLastRound) - 1);
    // Once the round's own opening has passed, the count runs to Sunday's instead.
    return ToInt(((now < first ? first : opening(kSunday)) - now).TotalSeconds());
}

}

void CityPopUp::Initialize()
{
    for (const View& way : { Ui("BT_Close"), Ui("SP_Mask") }) {
        // Dismiss is virtual, so a pop-up that overrides it changes both ways of closing at once.
        way.Click([this] { Dismiss(); });
    }
}

void CityPopUp::HideAll(View screen)
{
    for (const Ref<CityPopUp>& popUp : screen.GetNode().AllBelow<CityPopUp>()) {
        popUp->Hide();
    }
}

bool CityLessons::IsSecondTeamDue()
{
    const GVGManager& war = CityLook::Season();
    // A second team that already exists ends the need for the lesson, even if the lesson was never
    // finished.
    return !PlayerTutorial::Instance().isNewbeeFinished(kSecondTeam)
        && war.totalBattleCount >= GVGManager::BattlesToUnlock(2) && !war.myTeamInfoDic.Contains(2);
}

void CityLessons::Finish(int lesson)
{
    // A lesson already marked as finished sends nothing, so callers needn't check first.
    if (!PlayerTutorial::Instance().isNewbeeFinished(lesson)) {
        NewbeeGuide::Instance().SendStepToServer(lesson);
    }
}

void CityLook::Track(std::string_view point, const ActionParam& properties)
{
    QoDataAnalyticsManager::Instance().OnTAEvent(point, properties);
}

void CityLook::TrackSection(std::string_view section)
{
    Track("gvg_enter_section", { { "section_type", std::string(section) } });
}

bool CityLook::IsShut()
{
    // Asking has a visible effect, the message below, so this belongs in answers to a tap and not
    // in code that runs on each refresh.
    const bool shut = Season().GetGVGState() == GVGState::prepare;
    if (shut) {
        Kit::Say(Kit::Words("赛季已结束，城市已关闭"));
    }
    return shut;
}

/// A city of the player's side is reached from below, the others from the middle of the map.
std::string CityLook::WhatCityNeeds(int cityId)
{
    const auto city = GVGManager::CityRow(cityId);
    // The order of the checks decides which reason is given: a round that hasn't opened is named
    // before a city that has to be taken first.
    if (Season().IsCanChallengeCity(cityId)) {
        return "";
    }
    if (city && !Season().IsUnlockCityByRound(city->unlockRound)) {
        return Kit::Words("{0}后解锁", Util::GetTime03Simple03(GetCityUnlockTime(city->unlockRound)));
    }
    if (city && !city->limitList.empty()) {
        // The list isn't empty here, so front and back both exist; with a single entry they are
        // the same one.
        const Ints& limit = Season().IsOnMySide(*city) ? city->limitList.front() : city->limitList.back();
        // An entry holds the id of the city needed and then the number of positions in it. A
        // shorter entry, or a city without a row, falls through to the general answer.
        if (const auto before = limit.size() >= 2 ? GVGManager::CityRow(limit[0]) : nullptr) {
            return Kit::Words("需要先占领{0}级城市{1}前{2}号据点", before->cityLevel,
                GVGManager::GetAllLimitChallengeName(city->limitList, before->cityLevel), limit[1]);
        }
    }
    // Must not be empty, since callers take an empty text as leave to enter.
    return Kit::Words("这里打不了");
}

void CityLook::EventCheckGuild()
{
    if (!MyGuild::Exists()) {
        Kit::Say(Kit::Words("您已被移出俱乐部"));
        MakePtr<MainScene>()->Load();
    }
}

void CityLook::OpenCity(int cityId, int mineId)
{
    const auto param = MakePtr<UIGVGOpenParamter>();
    param->cityId = cityId;
    param->mineId = mineId;
    OpenScreen(UIID_GVGCity, param);
}

bool CityLook::IsStale(DateTime time, int seconds)
{
    // The limit itself is already stale: with 60 seconds allowed, 59 is still fresh and 60 is not.
    return (Util::GetCurrentDateTime() - time).TotalSeconds() >= seconds;
}

void CityLook::ChangeTeam(int type, int teamId) { NetManager::RequestGVGTeamChange(type, ToText(teamId), "", ""); }

std::string CityLook::CityPicture(int cityLevel)
{
    constexpr int kHighest = 7;
    // Levels without a picture of their own use the nearest: 9 gives "city-7" and -1 gives
    // "city-0".
    return Format("city-{0}", std::clamp(cityLevel, 0, kHighest));
}

std::string CityLook::CityTitle(const DataGVGCity& city)
{
    return Kit::Words("【{0}级】{1}", city.cityLevel, Kit::Words(city.cityName));
}

Kit::Head CityLook::GuardHead()
{
    constexpr int kPlainFrame = 1000;
    return { .icon = "animal_icon_mini_01", .frame = kPlainFrame };
}

void CityLook::WriteGuild(View label, int guildId, std::string_view name)
{
    label.Literal(name).Tint(guildId == MyGuild::Id() ? "teal-shade" : "plum");
}

void CityLook::ShowGroup(View badge, int group)
{
    const GVGManager::Group config = GVGManager::GetGroupConfig(group);
    badge["SP_GroupName"].Text(config.shortName);
    badge["SP_GroupBg"].Picture(config.badge);
}

void CityLook::ShowPlate(View city, int cityId)
{
    // Both the open and the locked variant get the title, but only one is shown. Without a row the
    // name part is left as it was.
    if (const auto row = GVGManager::CityRow(cityId)) {
        const bool open = Season().IsCanChallengeCity(cityId);
        city["FR_CityName/FR_Unlock"].Show(open)["LB_CityName"].Text(CityTitle(*row));
        city["FR_CityName/FR_Locked"].Show(!open)["LB_CityName"].Text(CityTitle(*row));
    }
    const auto info = Season().GetCityInfo(cityId);
    // Show gets false for missing info as well as for a city without a guild, so the lines inside
    // can read `info` freely.
    if (const View holder = city["FR_Belong"]; holder.Show(info && info->guildId > 0).Shown()) {
        WriteGuild(holder["LB_GuildName"], info->guildId, info->guildName);
        ShowGroup(holder["FR_GroupIcon"], info->group);
    }
}

/// They share one place, and an enemy counts for more than a guild mate.
void CityLook::ShowMarks(View marks, const GVGMineInfo& holder)
{
    const bool own = holder.userId == PlayerProfile::Instance().ID, enemy = bool(Season().GetEnemyInfo(holder.userId));
    marks["FR_Me"].Show(own);
    marks["FR_Member"].Show(!own && !enemy && holder.guildId == MyGuild::Id());
    marks["FR_Enemy"].Show(enemy);
}

void CityLook::ShowYield(View yield, int cityId, int mineId)
{
    // The last argument is a time in hours, so 1 gives the hourly yield, with gold at index 0 and
    // score at index 1.
    const Ints amounts = TableGVGMine::Instance().GetAwardByTime(cityId, mineId, 1);
    yield["FR_Gold/LB_ResPerHour"].Text(Format("+{0}/h", amounts[0]));
    yield["FR_Score/LB_ResPerHour"].Text(Format("+{0}/h", amounts[1]));
}

void CityLook::ShowUnits(
    View list, const std::vector<Ptr<NewUnitData>>& animals, const std::vector<Ptr<NewUnitData>>& boards)
{
    std::vector<Ptr<NewUnitData>> units = animals;
    units.insert(units.end(), boards.begin(), boards.end());
    Kit::Fill(list, std::move(units), [&](View cell, const Ptr<NewUnitData>& unit, int index) {
        // The joined list no longer says which kind a unit is, so its index does: with 5 animals
        // and 2 boards, 0 to 4 are animals and 5 and 6 are boards. The animals must therefore come
        // first.
        ShowUnit(cell["Unit"], *unit, index < std::ssize(animals));
    });
    Kit::ScrollTo(list);
}

void CityLook::ShowUnit(View cell, const NewUnitData& unit, bool isAnimal)
{
    Kit::ShowUnit(cell, { .typeId = unit.typeId, .isAnimal = isAnimal, .level = unit.level, .star = unit.star });
}

std::string CityLook::Stationed(const FormationData& formation)
{
    // Animals and boards share the 11 places: 5 and 2 give 7/11.
    return Kit::Words("已驻扎 ({0}/11)", formation.actorsDic.Size() + formation.boardsDic.Size());
}

void CityLook::WriteUnlock(View banner, std::string_view levels, std::string_view cities, int pictureLevel)
{
    banner["SP_Picture"].Picture(CityPicture(pictureLevel));
    banner["LB_Word"].Text(Kit::Words("{0}城市已解锁", levels));
    // Without cities the label is emptied, so that the text of an earlier banner doesn't stay.
    banner["LB_Des"].Text(cities.empty() ? "" : Kit::Words("现在可以占领[00ff00]{0}[-]中的领地了", cities));
}

Routine CityLook::DelayShowAnimator(View banner, float time, Callback<> onClosed)
{
    // The view and the callback are taken by value, so they outlast the caller during the wait.
    co_await Seconds(time);
    Kit::Celebrate(banner, onClosed);
    AudioManager::Instance().play(AudioFile::leg04);
}
