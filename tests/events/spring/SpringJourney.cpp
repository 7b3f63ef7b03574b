/*
 * Plays the spring festival: the monster that firecrackers are thrown at, the tasks and the stall
 * that supply them, the pass and the daily bonuses. Enter starts a veteran and opens one of the
 * festival's lanterns. From there the tests compare the page and the goods he owns with the
 * festival manager, whose state the server must restore after a restart. The bonuses are also
 * checked on the server, as both sides have to agree on the day's play.
 */
#include "features/events/SpringFestivalManager.h"
#include "services/AudioManager.h"
#include "standin/Rewards.h"
#include "standin/events/spring/SpringBonus.h"
#include "standin/modes/coop/CoopProgress.h"
#include "tests/events/festival/FestivalJourney.h"
#include "tests/journey/tour/TourHint.h"
#include "ui/kit/Price.h"

/// One tap takes the gifts of all days.
const TourHint kSpringTokenHint(UIID_SpringToken, { .meant = { "A row of FR_Center pays" } });

/// The veteran arrives on the festival's fifth day.
class SpringJourney : public FestivalJourney {
protected:
    static SpringFestivalManager& Festival() { return SpringFestivalManager::Instance(); }
    static int64_t Firecrackers() { return Kit::Owned(SpringFestivalManager::kFirecracker); }

    void Enter(std::string_view lantern)
    {
        StartAsVeteran();
        Tap("BT_SpringFestival");
        Tap(std::string(lantern) + "/SP_Bg");
    }
};

TEST_F(SpringJourney, TheMonsterIsBeatenAndTheNextOneComes)
{
    Enter("BT_NianShou");
    EXPECT_EQ(Read("LB_CurrentHP"), "400/400");
    EXPECT_EQ(Read("LB_Prescent"), "100.0%");
    const int64_t held = Firecrackers(), tickets = Kit::Owned(81131);
    Refuse(2687);
    Tap("BT_One");
    AnswerAgain();
    Tap("BT_One");
    TakeRewards();
    EXPECT_EQ(Firecrackers(), held - 1);
    // The damage of a throw isn't fixed here, so it is taken from the manager: 7 points would
    // leave 393/400.
    EXPECT_EQ(Read("LB_CurrentHP"), Format("{0}/400", 400 - Festival().hurtDamage));
    EXPECT_EQ(AudioManager::Instance().CurrentBGM()->_id, 431054);

    Tap("BT_Ten");
    Wait(1.3f);
    Shot("spring-volley");
    // A tap in the middle of the volley cuts its show short and goes straight to the rewards.
    TapAt({ 0, 0 });
    EXPECT_FALSE(Shows("FR_Bomb"));
    TakeRewards();
    // The number of volleys needed depends on the damage, so it stops as soon as the first monster
    // is beaten, after three more at the latest.
    for (int volley = 0; volley < 3 && Festival().curMonsterId == 1; ++volley) {
        Tap("BT_Ten");
        TakeRewards();
    }
    EXPECT_EQ(Read("LB_BossName"), "贪吃年兽");
    EXPECT_EQ(Kit::Owned(81131), tickets + 1);
    Tap("BT_Search");
    EXPECT_EQ(Count("FR_KillrewardTips/SP_Get"), 1);

    const int damage = Festival().hurtDamage;
    Restart();
    EXPECT_EQ(Festival().curMonsterId, 2);
    EXPECT_EQ(Festival().hurtDamage, damage);
}

TEST_F(SpringJourney, WithoutFirecrackersATaskAndTheStallHelp)
{
    Enter("BT_NianShou");
    // Takes exactly as many as he owns, so that none is left. The throw must then be stopped
    // before any request goes out.
    OnServer([](Player& him) { Rewards::Take(him, { { 80061, static_cast<int>(Rewards::Count(him, 80061)) } }); });
    Tap("BT_One");
    EXPECT_EQ(Asked(2687), 0);
    Tap("BT_Preview");
    Tap("每日登录/BT_Get");
    TakeRewards();
    // The one that the login task has given.
    EXPECT_EQ(Firecrackers(), 1);
    Tap("FR_TimesGet/BT_Close");
    Tap("买爆竹");
    WaitFor("两个小炮仗");
    Shot("spring-stall");
    EXPECT_EQ(AudioManager::Instance().CurrentBGM()->_id, 4);
}

TEST_F(SpringJourney, ThePassPaysItsEarlierDaysOnceItIsBought)
{
    Enter("BT_ShenZhuang");
    const int64_t held = Firecrackers();
    Tap("第1天/BT_Get");
    TakeRewards();
    // One tap on the first day takes all five days reached so far.
    EXPECT_EQ(Festival().freeGainAwardList, (std::vector { 1, 2, 3, 4, 5 }));
    EXPECT_FALSE(Shows("UI_SpringShenZhuang/BT_Get"));
    EXPECT_EQ(Firecrackers(), held + 15);

    Tap("FR_Left/BT_Buy");
    Tap("FR_ShowGift/BT_Buy");
    Tap("BT_Pay");
    // The pass is unlocked only when the payment has come through, and the paid rewards can't be
    // tapped before.
    WaitUntil("the pass", [] { return Festival().bUnlockToken; });
    Tap("第1天/BT_Get");
    TakeRewards();
    // 15 from the free side and 30 from the paid one, again for all five days at once.
    EXPECT_EQ(Firecrackers(), held + 45);
    EXPECT_FALSE(Shows("FR_Left/BT_Buy"));
}

TEST_F(SpringJourney, EachDayHasItsBonusOnBothSides)
{
    using enum SpringFestivalPlay;
    Enter("BT_ReDian");
    Tap("BT_TrialTower");
    EXPECT_EQ(Top(), UIID_SpringPlays);
    Tap("BT_Stagenew");
    EXPECT_EQ(Top(), UIID_StageNew);
    GoHome();

    // The day changes at five in the morning: two minutes on 5 January part one play from the
    // next.
    const struct {
        const char* clock;
        SpringFestivalPlay play;
        int stageFactor, moreFights;
    } days[] = {
        { "2027-01-05 04:59", Adventure, 2, 0 },
        { "2027-01-05 05:01", DailyChange, 1, 0 },
        { "2027-01-06 05:01", JoinBattle, 1, 2 },
        { "2027-01-10 05:01", All, 2, 2 },
        { "2027-01-11 05:01", None, 1, 0 },
    };
    int usualFights = 0;
    // The usual number is read before the clock is set, so each day's extra fights can be added to
    // it.
    OnServer([&](Player& him) { usualFights = CoopProgress::FightsLeft(him, 1001); });
    for (const auto& day : days) {
        SCOPED_TRACE(day.clock);
        SetClock(day.clock);
        EXPECT_EQ(Festival().GetSpringType(), day.play);
        // The client holds what comes on top of the usual, the server the whole factor: 2 there is
        // 1 here, and 1 is 0.
        EXPECT_EQ(Festival().GetSpringPlayParam(Adventure), day.stageFactor - 1);
        EXPECT_EQ(Festival().extraBattleCount, day.moreFights);
        OnServer([&](Player& him) {
            EXPECT_EQ(CoopProgress::FightsLeft(him, 1001), usualFights + day.moreFights);
            EXPECT_EQ(SpringBonus::Factor(him, Adventure), day.stageFactor);
        });
    }
}
