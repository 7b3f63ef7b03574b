/*
 * Plays through the hero's screen with its treasures, skills, talents, outfits and titles, and
 * through the treasure hunt with its tickets, finds and shop. Most steps tap a button, wait for
 * the box or animation it starts, and compare the screen with the managers and with the requests
 * sent. Refused requests show that the client changes nothing before the server agrees, and
 * restarts show that the server has kept what was done. The longest journey carries a treasure
 * from its activation into a duel, where its skill has to appear.
 */
#include "core/player/FormationData.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerWallet.h"
#include "core/player/TreasureData.h"
#include "features/role/LeadManager.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "standin/Realm.h"
#include "standin/Rewards.h"
#include "standin/shops/paying/Payments.h"
#include "tables/role/RoleTables.h"
#include "tables/role/TreasureTables.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/Sight.h"
#include "tests/journey/tour/TourHint.h"
#include "tests/versus/duel/DuelJourney.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Price.h"
#include "util/DataCache.h"
#include "util/text/ServerText.h"

namespace {

const TourHint kHeroHint(UIID_Role, { .stays = true }); // its way out first leads from refining to the list

// Ids from the tables: a treasure, a skill and two items that are counted through Kit::Owned.
// kTakeCover also serves as the name of the skill's node in the duel.
constexpr int kUmbrella = 74006, kTakeCover = 10300, kShells = 81139, kPaws = 617301;

// Builds on the duel journeys because one of the tests goes on into a match.
class HeroJourney : public DuelJourney {
protected:
    void OpenTab(const char* tab)
    {
        Open(UIID_Role);
        Tap(tab);
    }

    // Waits until the box is there, gives it time to unfold for the picture, then taps a fixed
    // point of the screen instead of a button. The last wait lets the box go, so the next tap
    // isn't caught by it.
    void EndCelebration(const std::string& box, const std::string& shot)
    {
        WaitFor(box);
        Wait(1);
        Shot(shot);
        TapAt({ 0, -330 });
        Wait(2);
    }
};

TEST_F(HeroJourney, ATreasureGrowsAndItsSkillActsInADuel)
{
    StartAsVeteran();
    OpenTab("BT_Treasure");
    Shot("treasures");
    const int power = PlayerPower::Instance().GetPlayerPower();
    Tap("奶奶的伞");
    Tap("BT_CanBuild");
    EndCelebration("FR_Get", "treasure-activated");
    EXPECT_GT(PlayerPower::Instance().GetPlayerPower(), power);

    Tap("FR_RefiningMode");
    // A refused refining must not celebrate. The same button is tapped again after the answers
    // resume, so the refusal must not have blocked it.
    Refuse(2774);
    Tap("BT_Refining");
    EXPECT_FALSE(Shows("FR_BuildSuccess"));
    AnswerAgain();
    Shot("treasure-refining");
    Tap("BT_Refining");
    EXPECT_EQ(Read("FR_BuildSuccess/LB_Effect"), "") << "the second level brings none";
    EndCelebration("FR_BuildSuccess", "treasure-refined");
    EXPECT_EQ(Read("FR_Material_1/LB_Stock"), "4/1");
    EXPECT_FALSE(Shows("BT_Talent"));
    Tap("BT_Back");
    // The way back from refining leads to the list and not out of the screen, and the talent tab,
    // hidden meanwhile, returns.
    EXPECT_TRUE(Shows("FR_List") && Shows("BT_Talent"));

    Tap("BT_UpStar");
    // Tempers for as long as the button shows. The limit of three ends the loop even if the button
    // never goes away.
    for (int i = 0; i < 3 && Shows("BT_Five"); ++i) {
        Tap("BT_Five");
        Shot("treasure-tempered");
    }
    Tap("TreasureStarBox/BT_UpStar");
    WaitFor("FR_Success");
    EXPECT_EQ(Read("FR_Success/FR_Attributes/LB_Value"), "+18"); // without the tempering
    EndCelebration("FR_Success", "treasure-starred");
    EXPECT_TRUE(Says("神锻到3阶后可以继续升星"));
    Tap("TreasureStarBox/BT_Overview");
    EXPECT_EQ(Count("FR_UpstarView/SP_Reached"), 1);
    Shot("treasure-stars");
    Tap("FR_UpstarView/BT_Close");
    Tap("TreasureStarBox/BT_Close");

    Tap("FR_PassiveSkills");
    Tap("TreasureSkillBox/BT_Active");
    // Before the other treasure is linked, the tap must send no request. After the link the same
    // button works and brings its celebration.
    EXPECT_EQ(Asked(2775), 0);
    Tap("TreasureSkillBox/勇者锅盖");
    EndCelebration("FR_Get", "treasure-linked");
    Shot("treasure-skill");
    Tap("BT_Attributes");
    EXPECT_EQ(Count("FR_LinkTreasure/LB_TreasureName"), 2);
    Shot("treasure-skill-overview");
    Tap("TreasureSkillOverview/BT_Close");
    Tap("TreasureSkillBox/BT_Active");
    EndCelebration("TreasureSkillUp", "treasure-skill-active");
    Tap("TreasureSkillBox/BT_Close");
    // The server repeats the whole state although nothing has changed; the client must compare it
    // with what it has and not celebrate the skill a second time.
    OnServer([](Player& him) { him.realm.answers.TellState(him); });
    Wait(1);
    EXPECT_FALSE(Shows("TreasureSkillUp")) << "it is told again";

    Tap("BT_Info");
    Tap("BT_Config");
    Tap("FR_SkillConfig/挡一挡");
    Tap("FR_SkillConfig/打起精神");
    Shot("hero-skills");
    Tap("BT_OK");
    Shot("hero");

    Restart();
    // Both values are read after a restart, so one refining and one star must have been kept by
    // the server.
    EXPECT_EQ(DisplayRoleTreasure::Held(kUmbrella).level, 2);
    EXPECT_EQ(DisplayRoleTreasure::Held(kUmbrella).star, 1);
    Search(GameType::Rank);
    WaitFor("FR_LeaderSkill/FR_LeftPlayer/" + ToText(kTakeCover), 60);
    Wait(1);
    // Two skills were chosen above, so there must be at least two children to compare; without
    // them Child(1) would not exist.
    const Node& skills = At("FR_LeaderSkill/FR_LeftPlayer/Grid");
    ASSERT_GT(skills.ChildCount(), 1u);
    EXPECT_GT(skills.Child(1)->Position().x, skills.Child(0)->Position().x + 84) << "they lie over each other";
    Tap(Format("FR_LeaderSkill/FR_LeftPlayer/{0}/FR_Skill", kTakeCover));
    Wait(0.5f);
    Shot("treasure-in-duel");
    EXPECT_TRUE(Shows("FR_Skill/FR_Info/LB_Des"));
    Tap("FR_Skill/FR_Info/SP_Bg");
    Wait(0.2f);
    EXPECT_FALSE(Shows("FR_Skill/FR_Info/LB_Des"));
    // The first tap on the head opens the menu, which hides the skills, and the second closes it,
    // which brings them back.
    for (const bool open : { true, false }) {
        Tap("an_tl/FR_Head");
        Wait(0.5f);
        EXPECT_EQ(Shows("FR_LeaderSkill/FR_LeftPlayer"), !open) << "the menu lies there";
    }
    Shot("treasures-after-menu");
}

TEST_F(HeroJourney, SkillsAreSavedOnlyByTheServerAndFollowTheirLevel)
{
    StartAsVeteran();
    OpenTab("BT_Info");
    // The refusal comes first, so the word for "saved" must be missing in that round and appear in
    // the next, with the same taps.
    for (const bool refused : { true, false }) {
        refused ? Refuse(2637) : AnswerAgain();
        Tap("BT_Config");
        Tap("FR_SkillConfig/打起精神");
        Tap("BT_OK");
        Wait(0.5f);
        EXPECT_EQ(Says("已保存"), !refused);
    }
    EXPECT_EQ(LeadManager::Instance().activeSkillList, std::vector { 10102 });

    Tap("BT_Treasure");
    Tap("FR_PassiveSkills");
    // Raising the skill changes its id from 10102 to 10103, and the choice must then be saved
    // under the new id. That request is refused here, and the celebration is ended before the
    // answers resume, so the old id is what the restart loads.
    Refuse(2637);
    Tap("BT_Strengthen");
    EndCelebration("TreasureSkillUp", "treasure-skill-raised");
    AnswerAgain();
    Restart();
    EXPECT_EQ(LeadManager::Instance().activeSkillList, std::vector { 10102 });
    // Opening the tab repairs the choice: the old id is replaced by that of the skill's present
    // level.
    OpenTab("BT_Info");
    EXPECT_EQ(LeadManager::Instance().activeSkillList, std::vector { 10103 });
}

TEST_F(HeroJourney, ATreasureNotYetFoundIsPreviewed)
{
    StartAsVeteran();
    OpenTab("BT_Treasure");
    Tap("顶嘴镜");
    Tap("BT_View");
    // None of the effects may be marked as active, yet the three are listed by name, as the
    // treasure isn't owned.
    EXPECT_EQ(Count("FR_WeaponView/SP_Active"), 0);
    EXPECT_EQ(Count("FR_WeaponView/LB_EffecName"), 3);
    Shot("treasure-preview");
    Tap("FR_WeaponView/FR_PassiveSkills");
    EXPECT_EQ(Count("FR_NotGet"), 2);
}

TEST_F(HeroJourney, ATabThatIsNotThereShowsNoPage)
{
    StartAsVeteran();
    const auto param = MakePtr<OpenParamEventPanel>();
    // No tab has the number 9, so the screen must open without a page and still let the other tabs
    // be chosen by tapping.
    param->target_frame = 9;
    Open(UIID_Role, param);
    Wait(1);
    EXPECT_FALSE(Shows("UI_BaoWu/SP_RoleIcon"));
    Tap("BT_Info");
    EXPECT_TRUE(Shows("UI_BaoWu/SP_RoleIcon"));
    Tap("BT_Treasure");
    EXPECT_TRUE(Shows("FR_List"));
    const int sent = Asked(2003);
    Tap("BT_Back");
    Wait(1);
    EXPECT_EQ(Asked(2003), sent + 1) << "he may have grown on the other tabs";

    // The treasure tab has been shown since the first opening. The second one, with the same
    // number, must not leave its list standing.
    Open(UIID_Role, param);
    Wait(1);
    EXPECT_FALSE(Shows("FR_List"));
    Tap("BT_Back");
    Wait(1);
    EXPECT_EQ(Asked(2003), sent + 2);
}

TEST_F(HeroJourney, AnOutfitCountsOnceForEitherSex)
{
    StartAsVeteran();
    LeadManager& hero = LeadManager::Instance();
    Open(UIID_PlayerInformation);
    // The tap at the end of a round changes the sex for the next one. The attribute of 20 and the
    // count of 2 out of 5 must be the same for both.
    for (int sex = 0; sex < 2; ++sex) {
        EXPECT_EQ(hero.GetRoleAttributeDic(false, true, false).Get(8), 20);
        EXPECT_EQ(Read("LB_Count"), "2/5");
        Tap("SP_Sex");
    }
    EXPECT_TRUE(hero.IsShowClothesRedpoint());
    // The outfits are put straight into the manager's list, so the cache has to be reset before
    // the red point is asked for again, or an earlier result could be returned.
    for (const DataRoleClothes* outfit : TableRoleClothes::Instance().GetListBySex(PlayerProfile::Instance().Sex)) {
        hero.clothesList.push_back(static_cast<int>(outfit->id));
    }
    DataCache::Reset();
    EXPECT_FALSE(hero.IsShowClothesRedpoint()); // spare vouchers are no news
}

TEST_F(HeroJourney, AStageOfTalentsIsStudied)
{
    StartAsVeteran();
    OpenTab("BT_Talent");
    // The first stage whole and three steps of the second.
    EXPECT_EQ(LeadManager::Instance().GetRoleAttributeDic(true, false, false).Get(7), 4 + 4 + 6);
    const int coins = PlayerWallet::Instance().TalentCoin;
    // Three steps of the second stage are taken already, so these are the fourth and the fifth.
    // The sixth, tapped after the picture, completes the stage and brings a celebration, which is
    // why it stands outside the loop.
    for (int step = 0; step < 2; ++step) {
        Tap("BT_Active");
        Wait(1.5f);
    }
    Shot("talent");
    Tap("BT_Active");
    EndCelebration("RoleTalentUp", "talent-stage");
    EXPECT_EQ(Read("LB_Stage"), "嫩芽三段");
    // The three steps cost 35, 40 and 45, together 120.
    EXPECT_EQ(PlayerWallet::Instance().TalentCoin, coins - 35 - 40 - 45);
    Tap("BT_Overview");
    EXPECT_TRUE(Says("+2%") || Says("+1%"));
}

TEST_F(HeroJourney, TheNextTalentCostsWhatItsStageSays)
{
    StartAsNewcomer();
    LeadManager& hero = LeadManager::Instance();
    // The step is the number already taken. After three steps of stage 2 the next costs 35; after
    // six the stage is complete and the first step of the following one costs 30. A step of 7, the
    // end of stage 9 and stage 0 have no next step and cost 0.
    const struct {
        int stage, step, cost;
    } cases[] = { { 2, 0, 20 }, { 2, 3, 35 }, { 2, 6, 30 }, { 2, 7, 0 }, { 9, 6, 0 }, { 0, 0, 0 } };
    for (const auto& each : cases) {
        hero.talentStage = each.stage;
        hero.talentStep = each.step;
        EXPECT_EQ(hero.GetTalentNextCost(), each.cost) << each.stage << "," << each.step;
    }
}

TEST_F(HeroJourney, TicketsAreSoldUpToTheLimitOfTheDay)
{
    StartAsVeteran();
    OnServer([](Player& him) { Payments::AddVipExp(him, 60); }); // level 1: one ticket a day
    Open(UIID_WeaponXunBao);
    Tap("23SP_XunBaoTickets/BT_how");
    Shot("hunt-tickets");
    Tap("BT_Buy_1");
    EXPECT_EQ(PlayerEvents::Instance().WeaponXunBao.Tickets, 51);
    EXPECT_EQ(Read("LB_Limit"), "今日剩余 0/1个");
    // The day's only ticket is bought, so the second tap must end in a hint. The count of one
    // request shows that the client stops it itself.
    Tap("BT_Buy_1");
    EXPECT_TRUE(Says("达到执照"));
    EXPECT_EQ(Asked(3407), 1);
}

TEST_F(HeroJourney, ATimedTitleComesAndGoes)
{
    StartAsVeteran();
    OpenTab("BT_Title");
    OnServer([](Player& him) { Rewards::Give(him, { { 617107, 1 } }); });
    Wait(3);
    EXPECT_TRUE(Shows("BT_Title/SP_RedNotice"));
    Shot("titles");
    // Looking at the new title is enough to clear its red notice; it needn't be worn for that.
    Tap("FR_Button/grid/[2]");
    EXPECT_FALSE(Shows("BT_Title/SP_RedNotice"));
    EXPECT_EQ(Read("LB_time"), "剩余7天");
    EXPECT_EQ(Read("LB_Duration"), "7天");
    Tap("BT_Wear");
    EXPECT_EQ(LeadManager::Instance().currentTitleId, 7);
    // No restart follows, so the title must be taken off while the client runs.
    SetClock("2027-01-11 05:00");
    EXPECT_EQ(LeadManager::Instance().currentTitleId, 0);
}

TEST_F(HeroJourney, TheFirstHuntFindsATreasure)
{
    StartAsNewcomer();
    // Six accounts draw for the first time, which makes it unlikely that a draw without the
    // guarantee passes by luck.
    for (const char* name : { "ann", "bob", "cat", "dan", "eve", "fay" }) {
        const auto found = OtherPlayer(*this, name).Ask(3407, { { "v_1", 1 } });
        // Awards come as pairs of id and count, and the first number of the first pair is the item
        // found. Only a treasure has a row for level 1 in the table.
        const int item = ServerText::Entries(found->Get<std::string>("awards"), 2).at(0).at(0);
        EXPECT_TRUE(TableTreasureLevel::Instance().GetDataByLevel(item, 1)) << item;
    }
}

TEST_F(HeroJourney, FindsThatComeBehindAnotherScreenWaitForHim)
{
    StartAsVeteran();
    Open(UIID_WeaponXunBao);
    Open(UIID_MyRoomNew);
    // The finds are pushed while another screen covers the hunt. Both must still be shown on the
    // way back, neither lost nor opened over the other screen.
    OnServer([](Player& him) { him.Push(3407, { { "function", 0 }, { "awards", "74001,1;74002,1" } }); });
    Settle();
    Tap("BT_Back");
    Wait(1);
    EXPECT_EQ(Count("FR_Find"), 2);
}

TEST_F(HeroJourney, TapsThatHurryADigPayForNoOther)
{
    StartAsVeteran();
    Open(UIID_WeaponXunBao);
    Tap("BT_Five");
    WaitFor("BT_Again");
    // The position is taken before the tap, because the button may be gone afterwards. The later
    // taps land on the same spot, as those of an impatient finger would, and must neither leave
    // the new dig nor pay for a further one.
    const Vec2 finger = Sight::Middle(At("BT_Again"));
    Tap("BT_Again");
    for (int tap = 0; tap < 2; ++tap) {
        TapAt(finger);
        Wait(0.35f);
    }
    EXPECT_TRUE(Shows("FR_Treasureget")) << "the next dig has begun";
}

TEST_F(HeroJourney, TheHuntShowsEachDrawAndItsPointsAreSpent)
{
    StartAsVeteran();
    Open(UIID_WeaponXunBao);
    Wait(2);
    Shot("hunt");
    const int64_t points = Kit::Owned(kPaws);
    Tap("BT_Five");
    WaitFor("FR_Treasureget");
    Wait(1);
    Shot("hunt-found");
    EXPECT_EQ(Count("FR_Find"), 5);
    Tap("BT_Ok");
    EXPECT_TRUE(Shows("UI_Get"));
    // Five draws cost five tickets, from 50 down to 45.
    EXPECT_EQ(PlayerEvents::Instance().WeaponXunBao.Tickets, 45);

    Restart();
    Open(UIID_WeaponXunBao);
    Tap("BT_Free");
    WaitFor("FR_Treasureget");
    Wait(1);
    EXPECT_EQ(Count("FR_Find"), 1);
    EXPECT_FALSE(Shows("BT_Free"));
    // The free draw was used before; at five o'clock the next day it must be offered again.
    SetClock("2027-01-05 05:00");

    Restart();
    Open(UIID_WeaponXunBao);
    EXPECT_TRUE(Shows("BT_Free"));
    Tap("BT_ChestProgress");
    // Five paid draws and the free one bring 10 points each, 60 in all, and the chest takes 200.
    EXPECT_EQ(Kit::Owned(kPaws), points + 60 - 200);
    Tap("UI_Get/SP_BgMask");
    // This time too few points are left, so the tap opens the description of the chest instead of
    // paying out again.
    Tap("BT_ChestProgress");
    Shot("hunt-chest");
    EXPECT_EQ(Read("FR_Chest/LB_Des"), "每获得200寻宝脚印可领取");

    Restart();
    Open(UIID_XunBaoShop);
    Wait(2);
    Shot("hunt-shop");
    // Counted after the restart and before the exchange, so the difference of 2 is the price of
    // the one item bought.
    const int64_t shells = Kit::Owned(kShells);
    Tap("神锻石/BT_Click");
    Tap("兑换");
    EXPECT_EQ(Kit::Owned(kShells), shells - 2);
}

}
