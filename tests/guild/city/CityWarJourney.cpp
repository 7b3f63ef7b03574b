/*
 * Plays the guild's city war on its map, in its streets and on the pages for teams, log, ranking
 * and missions. The usual path is from the guild to the map, into a city and onto a territory,
 * where a team fights at once or in a real battle. Client state is read from GVGManager, while
 * OnServer changes or checks the fighter's state on the other side. Banners and prize displays
 * cover the screen along the way, so the helpers clear them before the next tap. Most tests fix
 * the clock, because protection, opening hours, income and the season's end depend on it.
 */
#include "app/GuildScenes.h"
#include "core/EventManager.h"
#include "core/events/Guild.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "engine/input/Input.h"
#include "engine/widget/Interface.h"
#include "features/guild/GVGManager.h"
#include "features/guild/city/CityWarCodes.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/UnitSettings.h"
#include "standin/guild/city/Cities.h"
#include "standin/guild/club/Guilds.h"
#include "standin/room/Units.h"
#include "tables/guild/CityWarTables.h"
#include "tables/room/UnitTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/Sight.h"
#include "tests/journey/tour/TourHint.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIFactory.h"

namespace {

// The ids also serve as widget names on the map: 1012 is tapped as "1012/SP_City".
constexpr int kCotton = 1012, kMill = 1021, kButtonCity = 1031; // the first three cities of the veteran's group

// Puts away the banners that announce a season or a newly opened city. The first pause gives a
// banner time to appear; the shorter ones let the next banner follow before the loop looks again.
void CloseCityBanners(Journey& journey)
{
    for (journey.Wait(2); journey.Shows("SP_Picture"); journey.Wait(1)) {
        journey.TapAt({ 0, -300 });
    }
}

// Stops at the map with its banners still up, for tests that want to read them. EnterCityWar goes
// on and closes them.
void EnterCityMap(Journey& journey)
{
    journey.Open(UIID_Guild);
    journey.Tap("FR_Buttons/BT_Battle");
    journey.Tap("BT_Mode_3");
    journey.WaitFor("UI_GVGMode");
}

void EnterCityWar(Journey& journey)
{
    EnterCityMap(journey);
    CloseCityBanners(journey);
}

void EnterCottonTown(Journey& journey)
{
    EnterCityWar(journey);
    journey.Tap("1012/SP_City");
}

// Loads the map's scene directly, without the way through the guild. The next function does the
// same for a city, which it has to name.
void ReloadCityMap(Journey&) { MakePtr<GVGModeScene>()->Load(); }
void ReloadCottonTown(Journey&) { MakePtr<GVGModeScene>(UIID_GVGCity, kCotton)->Load(); }

constexpr auto kLastRoundDay = "2027-01-09 12:00";
const TourHint kCityMapHint(UIID_GVGMode, { .clock = kLastRoundDay, .open = EnterCityWar, .reopen = ReloadCityMap });
const TourHint kCityHint(UIID_GVGCity, { .clock = kLastRoundDay, .open = EnterCottonTown, .reopen = ReloadCottonTown });

class CityWarJourney : public Journey {
protected:
    static GVGManager& War() { return GVGManager::Instance(); }
    // The team must exist, as its entry is not checked. A team that has lost its territory keeps
    // its entry with NotOccupyId as the city, so tests compare just the first value then.
    static std::pair<int, int> PlaceOf(int teamId)
    {
        const auto team = War().myTeamInfoDic.Get(teamId);
        return { team->cityId, team->posId };
    }

    void FoundSecondTeam()
    {
        Tap("BT_Room");
        Tap("BT_Unlock");
        Tap("FR_DefenceTeam/BT_Close");
    }
    /// The season ends and leads home.
    void ReadWhatTheGuildGot()
    {
        // Monday morning after the last round day. The map closes by itself, and the letter can be
        // looked for once the main screen is on top.
        SetClock("2027-01-11 10:01");
        WaitUntil("home", [this] { return Top() == UIID_Main; });
        Open(UIID_Mail);
        Tap("没领的奖励");
        EXPECT_TRUE(Text::Contains(Read("mail_detail/LB_Des"), "varo任务奖励")) << Read("mail_detail/LB_Des");
    }
    void EnterCity(int cityId)
    {
        Tap(ToText(cityId) + "/SP_City");
        CloseCityBanners(*this);
    }
    /// One of the first street.
    void OpenTerritory(int mineId)
    {
        Tap("FR_QuickBar/1");
        // The first four territories hang under grid_1 and the following ones under grid_2: 3
        // becomes "grid_1/3" and 6 becomes "grid_2/6".
        Tap(Format("grid_{0}/{1}", mineId <= 4 ? 1 : 2, mineId));
    }
    // Fights at once with the chosen team and takes the prizes. The territory must be open and
    // held by guards, since exactly one guild icon is expected, the player's own.
    void WinQuickly()
    {
        Tap("BT_QuickBattle");
        WaitFor("FR_AutoAccount/FR_Win");
        EXPECT_FALSE(Shows("FR_AutoAccount/FR_Lose"));
        EXPECT_EQ(Count("FR_AutoAccount/SP_GuildIcon"), 1) << "guards are in no guild";
        Wait(1);
        Shot("city-result");
        Tap("LB_Contine");
        TakePrizes();
    }
    // The taps are limited to five, so a display that won't close can't hang the test. Banners
    // come last, because a victory may have opened a new city that is announced after the prizes.
    void TakePrizes()
    {
        WaitFor("UI_Get");
        for (int taps = 0; taps < 5 && Shows("UI_Get"); ++taps) {
            Wait(2);
            TapAt({ 0, -340 });
            Wait(1);
        }
        CloseCityBanners(*this);
    }
};

TEST_F(CityWarJourney, TheListBesideTheCurrenciesLeadsToTheHero)
{
    StartAsVeteran({ .clock = kLastRoundDay });
    EnterCityWar(*this);
    Tap("PlayerWealthBar/BT_List");
    Wait(1);
    Shot("city-war-functions");
    Tap("FR_List/BT_Lead");
    EXPECT_EQ(Top(), UIID_Role);
}

TEST_F(CityWarJourney, TheMapAsksForNewsWithoutAMaskAndATapWithOne)
{
    constexpr int kCities = 2658, kTerritories = 2659;
    const auto isMasked = [] { return UIFactory::Instance().NetMask->ActiveInTree(); };
    StartAsVeteran({ .clock = kLastRoundDay });
    EnterCityWar(*this);
    // The request stays unanswered, so a mask would remain visible for many seconds and the look
    // taken once a second could not miss it.
    Ignore(kCities);
    const int asked = Asked(kCities);
    for (int seconds = 0; seconds < 70; ++seconds) {
        Wait(1);
        EXPECT_FALSE(isMasked());
    }
    // The seventy seconds must contain at least one periodic request, or the checks for the mask
    // would have proved nothing.
    EXPECT_GT(Asked(kCities), asked);
    Ignore(kTerritories);
    Open(UIID_GVGCity, [] {
        const auto param = MakePtr<UIGVGOpenParamter>();
        param->cityId = kCotton;
        return param;
    }());
    EXPECT_TRUE(isMasked());
}

TEST_F(CityWarJourney, ASeasonIsAnnouncedOnce)
{
    StartAsVeteran({ .clock = kLastRoundDay });
    EnterCityMap(*this);
    Wait(2);
    EXPECT_TRUE(Says("红莓群岛"));
    CloseCityBanners(*this);
    Restart();
    // The flag is read after a restart, so it must have been stored and not just set on the
    // running client.
    EXPECT_TRUE(War().HasTimerFlag(GVGTimerFlag::FirstEnter)) << "or it is announced again";
}

TEST_F(CityWarJourney, ATerritoryIsTakenMilkedLostAndAvenged)
{
    StartAsVeteran({ .clock = "2027-01-05 11:00" });
    EnterCityMap(*this);
    Wait(2);
    EXPECT_TRUE(Says("红莓群岛"));
    Shot("city-banner");
    CloseCityBanners(*this);
    EXPECT_TRUE(War().HasTimerFlag(GVGTimerFlag::Unlock2_3));
    Shot("city-map");
    Tap("1021/SP_City");
    EXPECT_TRUE(Says("需要先占领1级城市东棉花镇前16号据点"));

    EnterCity(kCotton);
    OpenTerritory(3);
    // The refused attack must cost no ticket: the successful one after it brings the count from 20
    // to 19.
    Refuse(2661);
    Tap("BT_QuickBattle");
    AnswerAgain();
    WinQuickly();
    EXPECT_EQ(PlaceOf(1), std::pair(kCotton, 3));
    EXPECT_EQ(War().battleCoins, 19);
    Shot("city-street");

    MoveClock(TimeSpan::FromSeconds(2 * 3600));
    OpenTerritory(3);
    Shot("city-own");
    const int gold = PlayerWallet::Instance().GVGGold, earned = War().GetMyTeamHoldAward().gold;
    EXPECT_GT(earned, 200);
    Tap("FR_Me/BT_Get");
    TakePrizes();
    // The income grows with time, so a coin may be added between reading the amount and taking it.
    EXPECT_NEAR(PlayerWallet::Instance().GVGGold, gold + earned, 1);
    Tap("FR_Detail/BT_Close");
    Tap("UI_GVGCity/BT_Back");

    // A team with a power of 1 is easy prey, so that rivals have taken the territory within the
    // next four hours.
    OnServer([](Player& him) { him.State<CityFighter>().teams.at(1).power = 1; });
    MoveClock(TimeSpan::FromSeconds(4 * 3600));
    Wait(2);
    EXPECT_EQ(PlaceOf(1).first, GVGManager::NotOccupyId);
    // The team's own sum outlasts the loss and is remembered here for the end of the test, where
    // it is paid out together with the income of the new place.
    const int kept = War().myTeamInfoDic.Get(1)->sumGold;
    EXPECT_GT(kept, 0) << "what a lost territory has earned stays his";
    EXPECT_EQ(War().GetMyTeamHoldAward().gold, kept) << "and can be taken at once";
    // The new holder gets the same single animal and a power of 1. The battle of revenge can then
    // be won, and its outcome doesn't hang on who happened to take the place.
    OnServer([](Player& him) { // who won it sends one animal, too, and a weak one
        const auto holder = Cities::HolderOf(him.realm, kCotton, 3);
        CityTeam& rivals = holder->player->State<CityFighter>().teams.at(holder->teamId);
        rivals.formation = him.State<CityFighter>().teams.at(1).formation;
        rivals.power = 1;
    });
    Restart();
    EXPECT_TRUE(Shows("BT_GVGNotice"));
    EnterCityWar(*this);
    EXPECT_TRUE(Shows("BT_Log/Red_Point"));
    Tap("BT_Log");
    Tap("BT_Defence");
    Shot("city-log");
    EXPECT_EQ(Read("BT_Repay"), "记为宿敌");
    // The first tap makes the attacker a rival. The same button then reads differently and, tapped
    // again, leads to the list of rivals.
    Tap("BT_Repay");
    Tap("确定");
    EXPECT_EQ(Read("LB_LoseCount"), "1");
    Tap("BT_Defence");
    EXPECT_EQ(Read("BT_Repay"), "宿敌");
    Shot("city-log-rival");
    Tap("BT_Repay");
    Shot("city-rivals");
    Tap("BT_Find");
    CloseCityBanners(*this);
    OpenTerritory(3);
    EXPECT_TRUE(Shows("FR_PlayerInformation/FR_Enemy"));
    // The label has one of two names, depending on which side the odds favour. The number must
    // equal what the server works out for team 1, so both sides have to calculate alike.
    const std::string odds = Read(Shows("BT_Rate/LB_Win") ? "BT_Rate/LB_Win" : "BT_Rate/LB_Lose");
    OnServer([&](Player& him) {
        const auto holder = Cities::HolderOf(him.realm, kCotton, 3);
        EXPECT_EQ(odds, Format("胜率 {0}%", Cities::WinPercent(him, 1, *holder)));
    });
    // The finger goes down and up in separate steps because the explanation is visible just while
    // the button is held.
    const Vec2 finger = Interface::ToScreen(Sight::Middle(At("BT_Rate")));
    Input::FingerDown(0, finger);
    Wait(0.5f);
    EXPECT_TRUE(Shows("BT_Rate/FR_Info"));
    Shot("city-odds-why");
    Input::FingerUp(0, finger);
    Wait(0.5f);
    EXPECT_FALSE(Shows("BT_Rate/FR_Info"));
    Shot("city-rival");
    Tap("FR_Enemy/BT_Battle");
    // Reduces a formation to the kind of animal on each place, so that formations built from
    // different objects can be compared.
    const auto animals = [](const FormationData& formation) {
        std::map<int, int> types;
        for (const auto& [place, animal] : formation.actorsDic) {
            types[place] = animal->typeId;
        }
        return types;
    };
    const auto team = animals(*War().myTeamInfoDic.Get(1)->formation);
    // The team has to differ from the main formation, or the check after the battle couldn't tell
    // which of the two had fought.
    EXPECT_NE(team, animals(*PlayerUnits::Instance().GetCurrentPlayerFormation()));
    WinBattle();
    EXPECT_EQ(animals(*PlayerBattle::Instance()._leftFormation), team) << "the chosen team fights";
    WaitFor("3_WIN_LOSE_STAGEGVG");
    Wait(3);
    Shot("city-account");
    Tap("返回");
    WaitFor("UI_GVGCity");
    EXPECT_EQ(GameConfige::BattleKey(), "") << "or friends' red packets aren't told any more";
    EXPECT_EQ(PlaceOf(1), std::pair(kCotton, 3));
    // One ticket for the quick battle and one for this one: 20 - 2 = 18. Being attacked has cost
    // none.
    EXPECT_EQ(War().battleCoins, 18);
    OpenTerritory(3);
    Tap("FR_Me/BT_Get");
    EXPECT_TRUE(Says("还没有任何收益，再等一会吧"));
    // Income can be taken again only after the waiting time, and the extra second takes the clock
    // past its edge.
    MoveClock(TimeSpan::FromSeconds(GameDefines::GVGLimitSecond + 1));
    const int before = PlayerWallet::Instance().GVGGold;
    Tap("FR_Me/BT_Get");
    TakePrizes();
    // More than the kept sum must arrive, since the reconquered territory has earned something on
    // top of it.
    EXPECT_GT(PlayerWallet::Instance().GVGGold, before + kept) << "both places have paid";
    Tap("FR_Detail/BT_Close");
    Tap("UI_GVGCity/BT_Back");
    Tap("BT_Log");
    Tap("BT_Defence");
    EXPECT_TRUE(Shows("FR_Lose"));
}

TEST_F(CityWarJourney, TheTeamsPageCountsWhatMatesInTheStreetAdd)
{
    StartAsVeteran({ .clock = "2027-01-05 11:00" });
    OnServer([](Player& him) {
        // Replaces whatever teams a player has with one team on the given territory, standing
        // there from now on.
        const auto stand = [](Player& player, int pos) {
            player.State<CityFighter>().teams = { { 1, { .city = kCotton, .pos = pos, .start = ServerTime::Now() } } };
        };
        stand(him, 1);
        // The player stands on territory 1, and his mates fill those from 2 to 8 until the guild
        // has no more members. The position moves on only when a mate has been placed, so no gap
        // is left.
        for (int pos = 2; const Player& mate : Guilds::Members(him.realm, *Guilds::Find(him.realm, him.GuildId()))) {
            if (mate.id != him.id && pos <= 8) {
                stand(*him.realm.Find(mate.id), pos++);
            }
        }
    });
    MoveClock(TimeSpan::FromSeconds(2 * 3600));
    Restart();
    EnterCityWar(*this);
    Tap("BT_Room");
    Wait(1);
    const std::string earned = Read("FR_SumReward/LB_Num");
    const int gold = PlayerWallet::Instance().GVGGold;
    Tap("FR_SumReward/BT_Edit");
    TakePrizes();
    // The label was read before the tap and must equal what was really paid, the share for the
    // mates included.
    EXPECT_EQ(earned, Format("x{0}", PlayerWallet::Instance().GVGGold - gold));
}

/// Who comes or goes changes what the others earn from then on only.
TEST_F(CityWarJourney, EachDaysDecisiveHourAndEachHoursMatesCountForWhatATeamEarns)
{
    StartAsVeteran({ .clock = "2027-01-05 22:05" });
    EnterCityWar(*this);
    const auto yieldOf = [](double hours) { return Cities::YieldOf(kCotton, 1, hours).gold; };
    OnServer([&](Player& him) {
        // Everyone is sent home first, so that no one else's team in the street can change the
        // yield.
        for (Player& other : him.realm.Players()) {
            Cities::CallTeamsHome(other);
        }
        Cities::Move(him, 1, kCotton, 1);
    });
    SetClock("2027-01-06 22:05");
    Wait(2);
    // The server has settled the gold up to midnight: from 22:05 that is 24 - 22 - 1/12, or one
    // hour and 55 minutes.
    OnServer([&](Player& him) { EXPECT_NEAR(Cities::Of(him).teams.at(1).gold, yieldOf(24 - 22.0 - 1.0 / 12), 1); });
    // A whole day has passed, yet it yields as much as 33 plain hours. The nine extra hours come
    // from the day's decisive hour.
    EXPECT_NEAR(War().GetMyTeamHoldAward().gold, yieldOf(33), 2);
    Tap("BT_Room");
    Tap("FR_SumReward/BT_Edit");
    TakePrizes();

    constexpr int kMates[] = { 501, 507, 513 };
    OnServer([&](Player& him) {
        for (int pos = 2; const int id : kMates) {
            Player& mate = *him.realm.Find(id);
            // The access by itself creates team 1 for a mate who has none yet, so that there is a
            // team to move.
            mate.State<CityFighter>().teams[1];
            Cities::Move(mate, 1, kCotton, pos++);
        }
    });
    MoveClock(TimeSpan::FromSeconds(4 * 3600));
    OnServer([&](Player& him) {
        for (const int id : kMates) {
            Cities::CallTeamsHome(*him.realm.Find(id));
        }
    });
    MoveClock(TimeSpan::FromSeconds(3600));
    Wait(2);
    // Five hours at the plain rate, and for four of them the bonus for four mates in the street,
    // the player himself being the fourth. The last hour must not get it, and the earlier four
    // must not lose it.
    EXPECT_NEAR(War().GetMyTeamHoldAward().gold, yieldOf(5 + 4 * GVGManager::GuildBonus(4)), 3);
    EXPECT_GT(GVGManager::GuildBonus(4), 0);
}

TEST_F(CityWarJourney, OfTwoTerritoriesWithOneNumberTheRightOneIsGivenUp)
{
    StartAsVeteran();
    EnterCityWar(*this);
    FoundSecondTeam();
    EnterCity(kCotton);
    OpenTerritory(3);
    Tap("FR_Toggle/1");
    WinQuickly();
    // Territory 6 is won by the team that already holds 3. As 6 is the poorer one, the team stays
    // where it is and only the prizes are taken.
    OpenTerritory(6);
    Tap("FR_Toggle/1");
    Tap("BT_QuickBattle");
    WaitFor("FR_AutoAccount/FR_Win");
    EXPECT_TRUE(Says("排名不变"));
    Wait(1);
    Shot("city-poorer");
    Tap("LB_Contine");
    TakePrizes();
    Tap("UI_GVGCity/BT_Back");
    EnterCity(kMill);
    OpenTerritory(3);
    WinQuickly();
    ASSERT_EQ(PlaceOf(2), std::pair(kMill, 3));

    // Both teams now hold a territory numbered 3, one in each city. Giving up must go by team or
    // city, because the number alone would fit either.
    OpenTerritory(3);
    EXPECT_EQ(Read("FR_Infomation/LB_Title"), "队伍2");
    Tap("FR_Me/BT_Abandon");
    Tap("确定");
    EXPECT_EQ(PlaceOf(1), std::pair(kCotton, 3));
    EXPECT_EQ(PlaceOf(2).first, GVGManager::NotOccupyId);

    Tap("FR_Detail/BT_Close");
    Tap("UI_GVGCity/BT_Back");
    Tap("BT_Room");
    Shot("city-teams");
    Tap("BT_Safe");
    Tap("确定");
    EXPECT_TRUE(GVGManager::IsSafeArea(PlaceOf(2).first));
}

TEST_F(CityWarJourney, UnitsAreDraggedIntoATeamAndARefusalLosesNothing)
{
    StartAsVeteran();
    EnterCityWar(*this);
    // Kept for later: the team has one animal now, and its power must grow once three more have
    // joined.
    const int alone = War().myTeamInfoDic.Get(1)->power;
    Tap("BT_Room");
    EXPECT_EQ(Read("LB_TeamTitle"), "已驻扎 (1/11)");
    Tap("FR_Unlock/BT_Edit");
    Tap("FR_Animal/0");
    EXPECT_TRUE(Says("至少需要一个伙伴驻扎在队伍中"));
    for (const char* unit : { "FR_List/1", "FR_List/2", "FR_List/3" }) {
        Drag(unit, "FR_Team/LB_TeamName");
    }
    // The second team isn't unlocked yet, so this drag must change nothing: 1 + 3 animals give
    // 4/11.
    Drag("FR_List/4", "FR_Team/队伍2"); // locked
    Shot("city-editor");
    // Closing the editor saves the teams. After a refusal the player cancels, stays in the editor
    // and closes it again, and the three dragged animals must still be there.
    Refuse(2662);
    Tap("FR_Edit/BT_Close");
    Tap("取消");
    AnswerAgain();
    Tap("FR_Edit/BT_Close");
    EXPECT_EQ(Read("LB_TeamTitle"), "已驻扎 (4/11)");
    EXPECT_GT(War().myTeamInfoDic.Get(1)->power, alone);

    // All teams go out when the main formation changes, in whatever order they came.
    Tap("BT_Unlock");
    const auto first = War().myTeamInfoDic.Get(1);
    // Taking team 1 out and putting it back makes it the last one entered, so the teams are no
    // longer in the order of their numbers.
    War().myTeamInfoDic.Remove(1);
    War().myTeamInfoDic.Set(1, first);
    const auto second = War().myTeamInfoDic.Get(2)->formation->actorsDic.Get(1);
    // The animal is changed in the player's collection. Its copy in team 2 must follow when the
    // formations are sent.
    PlayerUnits::Instance()._newActorDic.Get(second->typeId)->level = 55;
    War().CheckAndSendNewFormation();
    Settle();
    EXPECT_EQ(War().myTeamInfoDic.Get(2)->formation->actorsDic.Get(1)->level, 55);

    // An animal that becomes a hero stays where it stands.
    const int plain = second->typeId;
    OnServer([=](Player& him) { Units::Evolve(him, Units::Animal, *Units::Find(him, Units::Animal, plain)); });
    Settle();
    EXPECT_EQ(War().myTeamInfoDic.Get(2)->formation->actorsDic.Get(1)->typeId, plain + kHeroOffset);
    Wait(1);
    // The server keeps the formation as text, so the new type is simply searched for in it.
    OnServer([=](Player& him) {
        EXPECT_NE(Cities::Of(him).teams.at(2).formation.find(ToText(plain + kHeroOffset)), std::string::npos);
    });
}

TEST_F(CityWarJourney, EachTeamFightsWithItsOwnBeastFriendsAndBadges)
{
    StartAsVeteran({ .clock = "2027-01-05 11:00" });
    Open(UIID_Badge);
    Tap("BT_QuickWear");
    EnterCityWar(*this);
    FoundSecondTeam();
    EnterCity(kCotton);
    OpenTerritory(3);
    Tap("FR_Toggle/2");
    Tap("FR_Enemy/BT_Battle");
    AwaitTurn();
    const FormationData& team = *PlayerBattle::Instance()._leftFormation;
    const float morale = GVGManager::GetInhibitValue(team, 2);
    // The value for place 2 must differ from that for place 1; otherwise the next check couldn't
    // show whose morale the battle uses.
    EXPECT_NE(morale, GVGManager::GetInhibitValue(team, 1));
    EXPECT_EQ(PlayerBattle::Instance()._leftInhibitValue, morale);

    const PlayerUnits& player = PlayerUnits::Instance();
    // Looks for an animal that the main formation leaves out. The result is used unchecked, so the
    // player must own at least one such animal.
    const auto waiting = std::ranges::find_if(player._newActorDic, [&](const auto& animal) {
        return std::ranges::none_of(player.GetCurrentPlayerFormation()->actorsDic,
            [&](const auto& place) { return place.value->typeId == animal.key; });
    });
    FormationData other { .actorsDic = { { 1, waiting->value } } };
    // Called for what it writes into the formation: the friends' attributes and the badges are
    // filled in while the power is worked out.
    GVGManager::GetFormationPower(other);
    EXPECT_TRUE(other.friendAttributeDic.Contains(TableAnimals::Instance()[waiting->key]->item_id));
    EXPECT_FALSE(player.GetCurrentPlayerFormation()->badgeDic.Empty());
    EXPECT_TRUE(other.badgeDic.Empty()) << "it wears none";
}

TEST_F(CityWarJourney, SweepsFillMissionsLikesBringTicketsAndTheSeasonEnds)
{
    StartAsVeteran({ .clock = "2027-01-10 20:00" });
    EnterCityWar(*this);
    OnServer([](Player&) {
        // The table promises the player a prize by the hour and the server pays one by its own
        // calculation. The gold, entry 0 of the award, must be the same for the first 24
        // territories.
        for (int pos = 1; pos <= 24; ++pos) {
            const float hours = static_cast<float>(GameDefines::GVGChallengeSecond) / 3600;
            EXPECT_EQ(
                Cities::PrizeOf(kCotton, pos).gold, TableGVGMine::Instance().GetAwardByTime(kCotton, pos, hours)[0])
                << "promised for territory " << pos;
        }
    });
    EnterCity(kCotton);
    OpenTerritory(6);
    Tap("BT_OneKey");
    TakePrizes();
    WinQuickly();
    Tap("UI_GVGCity/BT_Back");
    Tap("BT_Reward");
    Tap("今天打8场/BT_Get");
    TakePrizes();
    EXPECT_EQ(War().missionGetList, std::vector { 2 });
    Tap("BT_SeasonMission");
    EXPECT_TRUE(Says("/80000")) << "the goal in full";
    Tap("FR_Mission/BT_Close");

    Tap("UI_GVGMode/BT_Rank");
    // Three likes are allowed in a day, so the fourth row's tap must be turned down.
    for (const char* row : { "0", "1", "2", "3" }) {
        Tap(Format("FR_ClubRank/{0}/BT_Zan", row));
    }
    EXPECT_TRUE(Says("每日最多点赞三次"));
    EXPECT_EQ(Read("FR_ClubRank/0/LB_Num"), "1");
    // The sweep and the quick battle have used eleven tickets, and each of the three likes has
    // brought one back: 20 - 11 + 3 = 12.
    EXPECT_EQ(War().battleCoins, 20 - 11 + 3);
    Tap("BT_Close");
    DragAt({ -100, 250 }, { 500, -200 });
    DragAt({ -400, -250 }, { -300, 250 });
    Shot("city-middle");

    SetClock("2027-01-10 22:40");
    Wait(2);
    EXPECT_EQ(Read("LB_TimeTitle"), "距离开战还有");
    ReadWhatTheGuildGot();
    EXPECT_TRUE(Says("varo群岛奖励"));
    GoHome();
    EnterCityWar(*this);
    EXPECT_EQ(PlaceOf(1).first, GVGManager::NotOccupyId);
    // With the season over, the way to the second city has to be won anew.
    EXPECT_FALSE(War().IsCanChallengeCity(kMill));
}

TEST_F(CityWarJourney, WhatTheGuildHasReachedComesByLetterAlsoToWhoDidNotFight)
{
    StartAsVeteran({ .clock = "2027-01-10 20:00" });
    EnterCityWar(*this);
    ReadWhatTheGuildGot();
    // The first letter came although he never fought; the islands' reward must not come with it.
    EXPECT_FALSE(Says("varo群岛奖励"));
}

TEST_F(CityWarJourney, AnOpenMapHearsThatADayHasBegun)
{
    StartAsVeteran({ .clock = "2027-01-05 12:00" });
    EnterCityWar(*this);
    GVGManager& war = GVGManager::Instance();
    // Leftovers of the day before are written straight into the client. The change of day at five
    // in the morning must clear them while the map stays open.
    war.todayBattleCount = 5;
    war.likedDic[CityWarCodes::kPlayers] = { 501 };
    SetClock("2027-01-06 05:01");
    Wait(2);
    EXPECT_EQ(war.todayBattleCount, 0);
    EXPECT_TRUE(war.likedDic.Get(CityWarCodes::kPlayers).empty());
}

TEST_F(CityWarJourney, OnSundayTheInnerCitiesOpenAtTen)
{
    StartAsVeteran({ .clock = "2027-01-10 07:30" });
    EnterCityWar(*this);
    Tap("1031/SP_City");
    // From 07:30 to 10:00 is two and a half hours. Some seconds have passed since the start, so
    // the label has already dropped to 02:29.
    EXPECT_TRUE(Says("02小时29分后解锁"));
    Shot("city-sunday");
    SetClock("2027-01-10 10:01");
    Wait(4);
    Tap("1031/SP_City");
    EXPECT_FALSE(Says("后解锁"));
}

/// The teams' page leads into a city past the map.
TEST_F(CityWarJourney, InAShutCityOrBeforeAFirstVictoryTheButtonsSayWhatIsMissing)
{
    StartAsVeteran({ .clock = "2027-01-10 07:30" });
    OnServer([](Player& him) {
        CityFighter& fighter = him.State<CityFighter>();
        // The team stands in an inner city that is still shut, which the teams' page can reach
        // directly. The passes fall short of what the city demands, so a second obstacle remains
        // after ten o'clock.
        fighter.teams = { { 1, { .city = kButtonCity, .pos = 1, .start = ServerTime::Now() } } };
        fighter.season.passes = { { kCotton, 12 }, { kMill, 9 }, { kButtonCity, 9 } };
    });
    Restart();
    EnterCityWar(*this);
    Tap("BT_Room");
    Tap("BT_Goto");
    CloseCityBanners(*this);
    OpenTerritory(3);
    for (const char* button : { "BT_Battle", "BT_QuickBattle", "BT_OneKey" }) {
        Tap(Format("FR_Enemy/{0}", button));
        EXPECT_TRUE(Says("后解锁")) << button;
        // Lets the message fade, or the next button would pass on the text of the one before.
        Wait(4);
    }
    Shot("city-shut");
    SetClock("2027-01-10 10:01");
    Wait(4);
    Tap("FR_Enemy/BT_OneKey");
    // The hour no longer stands in the way, so the button names the next missing condition.
    EXPECT_TRUE(Says("需要占领2级城市前8号领地后才能挑战"));
}

TEST_F(CityWarJourney, TicketsAreBoughtTheNightProtectsAndABadReplyChangesNothing)
{
    StartAsVeteran({ .clock = "2027-01-04 23:00" });
    OnServer([](Player& him) { him.State<CityFighter>().tickets = 0; });
    Restart();
    Tap("BT_GVG");
    WaitFor("UI_GVGMode");
    CloseCityBanners(*this);
    EnterCity(kCotton);
    OpenTerritory(1);
    // At 23:00 the protection covers territory 1, which a player holds. Territory 3 below has
    // guards and may still be attacked.
    Tap("BT_QuickBattle");
    EXPECT_TRUE(Says("保护期内只能挑战守卫"));
    Tap("FR_Detail/BT_Close");
    OpenTerritory(3);
    Tap("BT_OneKey");
    Shot("city-tickets");
    Tap("购买");
    // The purchase brings one ticket and doesn't start the sweep, so the quick battle that follows
    // can still be paid.
    EXPECT_EQ(War().battleCoins, 1);
    WinQuickly();
    OnServer([](Player& him) {
        // Sets today's purchases to the length of the price list, which is where buying ends, and
        // pushes the new state so that the client knows it too.
        him.State<CityFighter>().today.bought = static_cast<int>(GameDefines::GVGBattlePriceList.size());
        him.Push(2657, Cities::Tickets(him));
    });
    OpenTerritory(6);
    Tap("BT_QuickBattle");
    EXPECT_TRUE(Says("今日购买次数已达上限"));
    Tap("FR_Detail/BT_Close");

    OnServer([](Player& him) {
        // The formation can't be parsed. The error must be reported, and the team must stay as it
        // was known before.
        him.Push(2662, { { "teams", ActionParam::List { { { "teamId", 1 }, { "formation", "{broken" } } } } });
    });
    Settle();
    EXPECT_NE(Errors(), "");
    EXPECT_EQ(PlaceOf(1), std::pair(kCotton, 3));
    Tap("UI_GVGCity/BT_Back");
    Tap("UI_GVGMode/BT_Back");
    WaitUntil("the guild", [this] { return Top() == UIID_Guild; });
}

TEST_F(CityWarJourney, ADuelThatTheServerTurnsDownOrOvertakesCostsNoTicket)
{
    StartAsVeteran({ .clock = "2027-01-05 11:00" });
    EnterCityWar(*this);
    EnterCity(kCotton);
    OpenTerritory(3);
    OnServer([](Player& him) { him.State<CityFighter>().tickets = 0; });
    Tap("FR_Enemy/BT_Battle");
    EXPECT_TRUE(Says("行动力不足"));

    // The client still believes in its earlier number of tickets, so this duel starts against the
    // server's five.
    OnServer([](Player& him) { him.State<CityFighter>().tickets = 5; });
    Tap("FR_Enemy/BT_Battle");
    // While the duel runs, another player takes the territory. The victory then comes too late: it
    // costs no ticket and wins no place.
    OnServer([](Player& him) { Cities::Move(*him.realm.Find(501), 1, kCotton, 3); });
    WinBattle();
    WaitFor("UI_GVGMode");
    EXPECT_EQ(War().battleCoins, 5);
    EXPECT_EQ(PlaceOf(1).first, GVGManager::NotOccupyId);
}

TEST_F(CityWarJourney, ADuelWhoseEndIsRefusedHasAWayOutAndCountsLater)
{
    StartAsVeteran({ .clock = "2027-01-05 11:00" });
    EnterCottonTown(*this);
    OpenTerritory(3);
    Tap("FR_Enemy/BT_Battle");
    // The server refuses the report of the duel's end, and the client offers a choice instead of
    // waiting for good. Its second button leads home, and the duel must then be counted exactly
    // once.
    Refuse(2672);
    WinBattle();
    WaitFor("8_Replay", 20);
    AnswerAgain();
    Tap("8_Replay/1");
    WaitFor("UI_Main");
    Wait(2);
    OnServer([](Player& him) { EXPECT_EQ(him.Total(Cities::kFought), 1); });
    EXPECT_EQ(Top(), UIID_Main);
}

TEST_F(CityWarJourney, NewsOfAnAttackOutlivesACoveringScreenAndARefusal)
{
    StartAsVeteran();
    EnterCityWar(*this);
    Tap("BT_Log");
    Tap("BT_Defence");
    Open(UIID_GVGCity);
    OnServer([](Player& him) {
        // The attack is entered in the server's log before the push that tells of it, so the log
        // holds it when the client asks.
        him.State<CityFighter>().season.defences.push_back({ .other = 501 });
        him.Push(2673, { { "bDefeat", 1 } });
    });
    // The log is asked for again when the covering screen goes. As that request fails, the red
    // point must stay until a later one succeeds.
    Refuse(2669);
    Tap("UI_GVGCity/BT_Back");
    EXPECT_TRUE(Shows("BT_Defence/Red_Point"));
    AnswerAgain();
    Tap("BT_Attack");
    Tap("BT_Defence");
    EXPECT_TRUE(Shows("BT_Repay"));
    EXPECT_FALSE(Shows("BT_Defence/Red_Point"));
}

TEST_F(CityWarJourney, TeamsThatComeUnaskedDoNotPassForTheEditorsReply)
{
    StartAsVeteran();
    EnterCityWar(*this);
    Tap("BT_Room");
    Tap("FR_Unlock/BT_Edit");
    // The real reply is held back, so the event sent next is the only news of the teams. An editor
    // that took it for its answer would close with the changes unconfirmed.
    Ignore(2662);
    Tap("FR_Edit/BT_Close");
    EventManager::Instance().SendEvent(EID_GVGMyTeamUpdate);
    Wait(1);
    EXPECT_TRUE(Shows("FR_Edit"));
}

TEST_F(CityWarJourney, WhoLeavesHisGuildLeavesHisTerritory)
{
    StartAsVeteran();
    EnterCityWar(*this);
    OnServer([](Player& him) {
        // The territory is taken in the same step as the guild is left, so that there is something
        // to give up.
        Cities::Move(him, 1, kCotton, 3);
        Guilds::Leave(him);
    });
    Wait(2);
    OnServer([](Player& him) { EXPECT_FALSE(Cities::HolderOf(him.realm, kCotton, 3)); });
}

TEST_F(CityWarJourney, LaterLessonsLeadToASecondTeamAndToTheIncome)
{
    StartAsVeteran({ .clock = "2027-01-05 11:00" });
    OnServer([](Player& him) {
        // Takes two finished lessons out of the list and leaves one separator behind each time:
        // ";7200;7300;7400;" becomes ";7200;". Without it the neighbouring numbers would run
        // together.
        him.Set("newbeeStr", Text::Replace(Text::Replace(him.Text("newbeeStr"), ";7300;", ";"), ";7400;", ";"));
    });
    Restart();
    EnterCityWar(*this);
    Tap("1012/SP_City");
    Wait(1);
    EXPECT_TRUE(PlayerTutorial::Instance().isNewbeeFinished(7300));
    CloseCityBanners(*this);
    OpenTerritory(3);
    WinQuickly();

    // The second lesson is about income, so the team must have stood on its territory for a while
    // before it can start.
    MoveClock(TimeSpan::FromSeconds(3600));
    Restart();
    EnterCityWar(*this);
    WaitUntil("the lesson", [this] { return Says("驻守的队伍会带回收入"); });
    Tap("UI_GVGMode/BT_Room");
    WaitFor("FR_DefenceTeam");
    EXPECT_TRUE(PlayerTutorial::Instance().isNewbeeFinished(7400));
}

TEST_F(CityWarJourney, TheFirstLessonLeadsIntoTheFirstCity)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.Set("newbeeStr", Text::Replace(him.Text("newbeeStr"), ";7200;", ";")); });
    // The client learns at the start which lessons are finished, so the change takes effect with a
    // restart.
    Restart();
    EnterCityWar(*this);
    EXPECT_TRUE(Says("选一座城"));
    Shot("city-lesson");
    Tap("1012/SP_City");
    Wait(1);
    EXPECT_EQ(Top(), UIID_GVGCity);
    EXPECT_TRUE(PlayerTutorial::Instance().isNewbeeFinished(7200));
}

}
