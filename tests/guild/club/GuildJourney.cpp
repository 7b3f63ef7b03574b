/*
 * Plays the guild's pages as a player would, by tapping nodes or visible texts, and compares the
 * screen with what the client holds in MyGuild, PlayerGuild and PlayerWallet. OnServer reaches the
 * server's side of the same player, to prepare a state, push news or look at the outcome, while
 * OtherPlayer sends requests as a guild mate. The numbers given to Ask, Asked, Refuse and Push
 * name the messages. Steps within a test build on each other, so a tap moved or left out changes
 * what the later ones find. The waits leave time for answers and for what the mates do.
 */
#include "app/MainScene.h"
#include "battle/Shorthand.h"
#include "battle/flow/BattleTally.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "engine/input/Input.h"
#include "features/guild/club/MyGuild.h"
#include "features/missions/Handbook.h"
#include "net/requests/GuildRequests.h"
#include "screens/room/RoomUnit.h"
#include "settings/GameConfige.h"
#include "standin/guild/club/Guilds.h"
#include "tests/journey/Journey.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/tour/TourHint.h"
#include "ui/framework/UIFactory.h"
#include "util/room/AttributeDefines.h"

namespace {

/// As players do: who has left his guild on the tour doesn't get there any more.
const TourHint kGuildHint(UIID_Guild,
    { .open = [](Journey& journey) { journey.Tap("ButtonGrid/BT_Guild"); },
        .meant = { "from the guild?" } }); // it names a member

// A free function, so that the tour hint can take it as its way in and the tests can call it with
// themselves.
void EnterGuildBoss(Journey& journey)
{
    journey.Open(UIID_Guild);
    journey.Tap("FR_Buttons/BT_Battle");
    journey.Tap("BT_Mode_1");
}

const TourHint kGuildBossHint(UIID_UnionMonster, { .open = EnterGuildBoss });

class GuildJourney : public Journey {
protected:
    // Takes the bare name of the button: "BT_Pray" becomes "FR_Buttons/BT_Pray".
    void Enter(std::string_view tab)
    {
        Open(UIID_Guild);
        Tap("FR_Buttons/" + std::string(tab));
    }
    void CloseRewards()
    {
        Wait(2);
        TapAt({ 0, 350 });
        Wait(1);
    }
    // Ends on the list of guilds, where the callers go on to found one or to search. The offer of
    // help doesn't come up each time, so it is declined only if it shows. He must be in a guild
    // when this is called.
    void LeaveGuild()
    {
        Tap("BT_Leave");
        Tap("确定");
        WaitUntil("home", [this] { return Top() == UIID_Main; });
        Wait(1);
        Tap("ButtonGrid/BT_Guild");
        Wait(1);
        if (Shows("不,自己来")) {
            Tap("不,自己来");
        }
    }
    // Positions count upwards from 1, the plain member, to kOwner.
    static int PositionOf(int id) { return MyGuild::Get()->GetRolePosLevle(id); }
};

TEST_F(GuildJourney, ADeputyWhoReadsEnglishChangesTheNotice)
{
    StartAsVeteran({ .english = true });
    Enter("BT_Member");
    const std::string name = MyGuild::Get()->name;
    constexpr auto kNotice = "大家挂在一起。"; // that of an invented guild, which he would read in English
    Type("BT_ChangeIntro", kNotice);
    TapAt({ 300, -250 }); // ends the writing
    // The notice must arrive as typed, and not in the translation that he would read.
    EXPECT_EQ(MyGuild::Get()->notice, kNotice);
    EXPECT_EQ(MyGuild::Get()->name, name);

    // Appended in a loop because the character takes several bytes in UTF-8, and a string can be
    // filled with a single char only.
    std::string longest;
    for (int i = 0; i < 99; ++i) {
        longest += "挂";
    }
    Type("BT_ChangeIntro", longest);
    TapAt({ 300, -250 });
    Tap("BT_Share");
    Tap("BT_World");
    EXPECT_FALSE(Shows("GuildShareBox")) << "the card is out";
}

TEST_F(GuildJourney, AGuildIsFoundedRunHandedOverAndLeftForAnother)
{
    StartAsVeteran();
    Enter("BT_Member");
    Shot("guild-members");
    EXPECT_EQ(Read("LB_UnionExp/LB_Num"), "(8500/10000)");
    for (int column = 0; column < 3; ++column) {
        Tap("BT_ChangeValue");
    }
    EXPECT_EQ(Read("Members/0/FR_Devote/LB_StarCount"), "75") << "the highest level";
    // Scrolls the first member out of sight before each change of column. The new order has to
    // start at its top again, or the player would look at the middle of it.
    for (int column = 0; column < 4; ++column) {
        Input::Wheel({ 930, 400 }, -4);
        Wait(0.1f);
        EXPECT_FALSE(Shows("Members/0"));
        Tap("BT_ChangeValue");
        EXPECT_TRUE(Shows("Members/0")) << column;
    }
    LeaveGuild();
    Shot("guild-list");
    Tap("BT_Found");
    // This name belongs to another guild, so founding fails and the box stays open for the next
    // try.
    Type("LB_InputName", "毛线联盟");
    Tap("BT_Create");
    EXPECT_TRUE(Says("没有建成，也许这个名字有人用了"));
    Type("LB_InputName", "Mittens");
    Tap("BT_Create");
    WaitFor("BT_ShowList/SP_New");
    EXPECT_FALSE(Shows("BT_Member/SP_RedNotice")) << "applications show on their own button only";
    EXPECT_EQ(MyGuild::Get()->name, "Mittens");
    Shot("guild-founded");
    Tap("FR_Buttons/BT_Battle");
    EXPECT_EQ(Read("BT_Mode_2/FR_State"), "俱乐部未报名");
    // The page stays open while the clock moves, so the line has to change by itself.
    SetClock("2027-01-06 12:00");
    Wait(2);
    EXPECT_EQ(Read("BT_Mode_2/FR_State"), "剩余进攻 0/0");
    Tap("FR_Buttons/BT_Member");
    // Read after the founding, to keep its price out of the sum. Everything up to the check below,
    // with two refused names and one accepted, may cost 300 together.
    const auto diamonds = PlayerWallet::Instance().RmbDiamond;
    const auto rename = [this](std::string_view name) {
        Type("BT_Rename", name);
        Press(Input::Key::Enter);
        Tap("确定");
    };
    rename("毛线联盟");
    Wait(0.3f);
    EXPECT_TRUE(Says("没有改成，也许这个名字有人用了"));
    // Typed without the helper, since the blank is refused right after Enter and there is nothing
    // to confirm.
    Type("BT_Rename", "Soft Paws");
    Press(Input::Key::Enter);
    EXPECT_TRUE(Says("起名请用")) << "no blanks";
    rename("Soft&Paws");
    Type("BT_ChangeIntro", "Naps at noon");
    TapAt({ 300, -250 }); // ends the writing
    Tap("BT_Share");
    Tap("BT_World");
    EXPECT_TRUE(Says("分享成功"));
    EXPECT_EQ(MyGuild::Get()->name, "Soft&Paws");
    EXPECT_EQ(MyGuild::Get()->notice, "Naps at noon");
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds - 300);

    Tap("BT_ShowList");
    Shot("guild-applicants");
    // The index stays 0 because an answered applicant leaves the list and the next one moves up.
    // Two accepted and one refused make three members with the founder.
    Tap("BT_Accept[0]");
    Tap("BT_Accept[0]");
    Tap("BT_Refuse[0]");
    Tap("SP_Close");
    ASSERT_EQ(MyGuild::Get()->members.size(), 3u);
    // Copies, because one of the two is thrown out below and the list changes.
    const auto first = *MyGuild::Get()->members[0], second = *MyGuild::Get()->members[1];
    const auto pick = [this](const auto& member) { Tap("Members/" + member.UserName); };

    Tap("BT_Setting");
    Tap("FR_SetIcon/BT_ChangeIntro");
    Tap("FR_SetCommonIcon/grid/2");
    EXPECT_TRUE(Says("2级")) << "the guild is of level 1";
    // The grid counts from 0 and the emblems from 1, so grid/1 is emblem 2.
    Tap("FR_SetCommonIcon/grid/1");
    EXPECT_EQ(MyGuild::Get()->medalID, 2);
    // The titles travel as one text joined by commas. A comma within a title would make six of
    // five, so this one must not be kept: the second stays 精英 in the list below.
    Type("Title_2/FR_Input", "a,b");
    Type("Title_3/FR_Input", "Sage");
    Tap("BT_Up");
    Shot("guild-settings");
    Tap("SP_Close");
    EXPECT_EQ(MyGuild::Get()->positionNameList, Text::Split("成员,精英,Sage,副会长,会长", ","));
    EXPECT_EQ(MyGuild::Get()->minApplyGrade, 2);
    MyGuild::Get()->minApplyGrade = 0; // it takes everybody
    // Closing the window is what saves. With the grade at 0, Down has nowhere to go, so closing
    // must not send a second request.
    const int saved = Asked(2158);
    Tap("BT_Setting");
    Tap("BT_Down");
    Tap("SP_Close");
    EXPECT_EQ(Asked(2158), saved) << "nothing has changed";

    pick(first);
    Tap("BT_Position");
    Shot("guild-positions");
    Tap("FR_Button/Sage");
    // Sage is the third title and therefore position 3.
    EXPECT_EQ(PositionOf(first.UserID), 3);
    pick(second);
    Tap("BT_KickOut_yes");
    Tap("确定");
    EXPECT_FALSE(MyGuild::Member(second.UserID));
    pick(first);
    Tap("BT_Position");
    // Handing over the highest position costs him his own: he drops to 1 and may no longer change
    // the settings.
    Tap("FR_Button/会长");
    Tap("确定");
    EXPECT_EQ(PositionOf(first.UserID), MyGuild::kOwner);
    EXPECT_EQ(MyGuild::Get()->GetMyPosLevel(), 1);
    Shot("guild-plain-member");
    Tap("BT_Setting");
    Tap("BT_Up");
    EXPECT_TRUE(Says("你的职位没有这个权限"));
    Tap("SP_Close");

    LeaveGuild();
    Type("SP_InputBg", "2");
    Tap("FR_Search/BT_Apply");
    EXPECT_FALSE(Says("申请已发出")) << "it takes everybody";
    // Leaving works only from within a guild, so this also shows that guild 2 took him at once.
    LeaveGuild();
    Type("SP_InputBg", "3");
    Tap("FR_Search/BT_Apply");
    EXPECT_TRUE(Says("申请已发出"));
    WaitFor("UI_Guild");
    WaitFor("已加入俱乐部");
    Wait(3);
    EXPECT_EQ(Top(), UIID_Guild) << "it is no news that a guild has had its level before he came";
    // After the restart his guild has to come from the server again, not from what the client
    // remembered.
    Restart();
    EXPECT_EQ(MyGuild::Id(), 3);
}

TEST_F(GuildJourney, BuildingFinishesATaskAndStudyingRaisesTheAttack)
{
    StartAsVeteran();
    const PlayerWallet& player = PlayerWallet::Instance();
    // Plain numbers taken before building, while the reference above follows the wallet.
    const int coins = player.GuildMedalCounts, exp = MyGuild::Get()->exp;
    Enter("BT_Build");
    Shot("guild-build");
    // The first tap leads to buying a hammer and the second one builds. The checks expect 60 coins
    // and 60 experience, one building's worth for the two taps.
    Tap("BT_Hammer_3/BT_Make");
    Tap("BT_Buy_1");
    Tap("确定");
    Tap("SP_Close");
    Tap("BT_Hammer_3/BT_Make");
    CloseRewards();
    EXPECT_EQ(player.GuildMedalCounts, coins + 60);
    EXPECT_EQ(MyGuild::Get()->exp, exp + 60);
    constexpr int kDonate = 51;
    EXPECT_EQ(Handbook::StateOfTask(kDonate).Step, 1);
    Tap("BT_Hammer_3/BT_Make");
    EXPECT_TRUE(Says("今天的超级锤用完了"));
    Shot("guild-hammer-used-up");

    Tap("BT_Quest");
    Shot("guild-tasks");
    Tap("Tasks/BT_Get");
    CloseRewards();
    EXPECT_FALSE(Shows("Tasks/BT_Get"));
    // 60 from building and 30 from the task.
    EXPECT_EQ(player.GuildMedalCounts, coins + 90);

    Tap("BT_Skill");
    Hold("BT_Buy", 4);
    EXPECT_EQ(Asked(2602), 5) << "holding ends with the day's studies";
    PlayerPower::Instance().GetPlayerPower(); // gathers the bonuses
    EXPECT_GE(
        PlayerUnits::Instance().GetCurrentPlayerFormation()->guildSkillAttributeDic.Get(AttributeDefines::AnimalAtk),
        24);
    Shot("guild-skills");
    // One second more than an hour, after which the button must be back on the open page.
    MoveClock(TimeSpan::FromSeconds(3601));
    WaitFor("BT_Buy");

    Tap("FR_Buttons/BT_Shop");
    Shot("guild-shop");
    Tap("FR_Goods/LB_Tip[0]");
    EXPECT_FALSE(Shows("FR_Buy")) << "only the price buys";
    Tap("FR_Goods/BT_Buy[0]");
    // The amount starts at 1, so Minus is refused and one piece is bought.
    Tap("FR_Buy/BT_Minus");
    EXPECT_TRUE(Says("不能再少了"));
    Tap("BT_Okay");
    EXPECT_EQ(MyGuild::Get()->dic_shopBuyTimes_weekly.Get(1), 1);
}

TEST_F(GuildJourney, TwoOfficersChangeTheSettingsAtOnce)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    // Both get the highest position, because each of them must be allowed to change the settings.
    OnServer([&](Player& him) {
        Guilds::Of(him)->members[him.id].position = Guilds::Of(him)->members[bob.Id()].position = Guild::kOwner;
    });
    Enter("BT_Member");
    // A request carries all the settings, so Bob repeats the present name, emblem and notice and
    // changes just the titles and the grade. The ASSERT leaves only this lambda if it fails; the
    // test goes on.
    const auto change = [&](const char* titles, int grade) {
        const PlayerGuild::GuildData guild = *MyGuild::Get();
        ASSERT_TRUE(bob.Ask(2158,
            { { "guild_id", guild.id }, { "guild_name", guild.name }, { "madel_id", guild.medalID },
                { "guild_notice", guild.notice }, { "min_apply_grade", grade }, { "position_name_str", titles } }));
    };
    Tap("BT_Setting");
    change("a,b,c,d,e", 7);
    // The window is already open and has to take over Bob's titles. Closing it untouched must not
    // send them back: the one request counted is his.
    EXPECT_EQ(Read("Title_3/FR_Input"), "c");
    Tap("SP_Close");
    EXPECT_EQ(Asked(2158), 1) << "only Bob has changed anything";

    Tap("BT_Setting");
    Type("Title_3/FR_Input", "Sage");
    // Bob saves while Sage is typed but not yet sent. Closing may send just what was changed here,
    // so Bob's last title f and his grade 8 survive beside Sage.
    change("a,b,c,d,f", 8);
    Tap("SP_Close");
    EXPECT_EQ(MyGuild::Get()->positionNameList, Text::Split("a,b,Sage,d,f", ","));
    EXPECT_EQ(MyGuild::Get()->minApplyGrade, 8);
}

TEST_F(GuildJourney, ANewLevelIsCelebratedOnce)
{
    StartAsVeteran();
    Enter("BT_Member");
    // The level is worked out once, when the lambda is made. Both calls therefore tell the same
    // level, and the second is no news.
    const auto tellLevel = [this, level = MyGuild::Level() + 1] {
        OnServer([level](Player& him) { him.Push(2159, { { "level", level }, { "power", 1 } }); });
        Wait(3);
    };
    tellLevel();
    EXPECT_EQ(Top(), UIID_LevelUp);
    GoHome();
    Open(UIID_Guild);
    tellLevel();
    EXPECT_EQ(Top(), UIID_Guild);
    // A level of 0 must be held as 1.
    OnServer([](Player& him) { him.Push(2159, { { "level", 0 } }); });
    Settle();
    EXPECT_EQ(MyGuild::Get()->level, 1);
}

TEST_F(GuildJourney, TheListOfGuildsIsAskedForEveryTenMinutes)
{
    StartAsVeteran();
    Enter("BT_Member");
    LeaveGuild();
    // Counts the requests that a single opening of the list causes.
    const auto opened = [this] {
        const int before = Asked(2168);
        GoHome();
        Open(UIID_GuildList);
        return Asked(2168) - before;
    };
    // Leaving the guild has just brought the list, so it is still fresh. At 601 seconds it is one
    // second too old.
    EXPECT_EQ(opened(), 0);
    MoveClock(TimeSpan::FromSeconds(601));
    Refuse(2168);
    // The refused request counts as asked but must not make the list fresh, which is why the next
    // opening asks again and only the one after that is quiet.
    EXPECT_EQ(opened(), 1);
    AnswerAgain();
    EXPECT_EQ(opened(), 1) << "the last request has failed";
    EXPECT_EQ(opened(), 0);
}

TEST_F(GuildJourney, AHeroIsWishedForWithTheNeedOfItsLevelPage)
{
    constexpr int kHamster = 10003, kTiger = 10027;
    StartAsVeteran();
    Enter("BT_Pray");
    PlayerUnits& player = PlayerUnits::Instance();
    // The second unit is a copy of the first under another id, so that they differ in nothing
    // else.
    const auto hero = player._newActorDic.Get(kHamster), tooRare = MakePtr<NewActorData>(*hero);
    tooRare->typeId = kTiger;
    // Both collections are emptied, which leaves these two as the sole candidates. The id and the
    // key are raised together, as a unit has to be found under its own id.
    player._newBoardDic.Clear();
    player._newActorDic.Clear();
    for (const auto& unit : { hero, tooRare }) {
        unit->typeId += kHeroOffset;
        player._newActorDic.Set(unit->typeId, unit);
    }
    Tap("FR_Pray/BT_Pray");
    // The tiger must be missing. The hamster shows its pieces against the stock that its level
    // asks for.
    EXPECT_EQ(Count("Units/FR_Unit"), 1);
    EXPECT_EQ(Read("Units/FR_Value/LB_Num"),
        Format("{0}/{1}", hero->pieceCount, RoomUnit { hero->typeId }.LevelCost().stock));
    Shot("guild-wish-hero");
}

TEST_F(GuildJourney, AWishIsFulfilledAndAGiftIsThankedFor)
{
    StartAsVeteran();
    const PlayerGuild& player = PlayerGuild::Instance();
    Enter("BT_Pray");
    Tap("BT_Donate[0]");
    Tap("BT_Donate[0]");
    OnServer([](Player& him) { him.Push(2305, {}); }); // news of equipment
    Settle();
    ASSERT_EQ(player.PlayerGiveList.size(), 2u) << "the emptiest wish comes first again";
    EXPECT_TRUE(Read("LB_DonateInfo").starts_with("今日已支援 2/"));
    Tap("FR_Pray/BT_Pray");
    Tap("Units/FR_Unit[1]");
    Shot("guild-wish");
    Tap("BT_Confirm");
    // Time for mates to answer the wish; two gifts are expected below.
    Wait(4);
    Shot("guild-wishes");
    GoHome();

    Open(UIID_Guild);
    EXPECT_FALSE(Shows("Givers"));
    Tap("FR_Buttons/BT_Pray");
    Tap("Givers/BT_Thanks[0]");
    Shot("guild-gifts");
    Tap("BT_OneKeyThanks");
    // The count comes first, because all_of would also be true for an empty list. One gift was
    // thanked for singly and the other by the button for all.
    ASSERT_EQ(player.PlayerGiftList.size(), 2u);
    EXPECT_TRUE(
        std::ranges::all_of(player.PlayerGiftList, [](auto& gift) { return gift->bThank && gift->bIgnoreShow; }));
    Tap("FR_Pray/BT_Pray");
    EXPECT_TRUE(Says("你已经许过愿了"));
    ASSERT_EQ(player.PlayerBeThankedList.size(), 2u);

    // Taken before he goes home. The way through the friends to the thanker's message must bring
    // ten coins.
    const int coins = PlayerWallet::Instance().GuildMedalCounts;
    const std::string thanker = MyGuild::Member(player.PlayerBeThankedList[0]->userid)->UserName;
    GoHome();
    Enter("BT_Pray");
    EXPECT_FALSE(Shows("Givers")) << "he has seen them";
    GoHome();
    Tap("BT_Friend");
    Tap("BT_FR");
    Tap("最近");
    Tap("Contacts/" + thanker);
    Shot("guild-thanks");
    Tap("Left/SP_Bg");
    EXPECT_EQ(PlayerWallet::Instance().GuildMedalCounts, coins + 10);
}

TEST_F(GuildJourney, ThanksThatComeWhileHeIsAwayBringTheirCoinsToo)
{
    StartAsVeteran();
    Enter("BT_Pray");
    Tap("BT_Donate[0]");
    // Being away for five minutes breaks the connection, so the rig has to be told beforehand.
    Rig().ExpectBadLine();
    StayAway(5 * 60);
    Errors(); // the pause writes some
    Wait(3);
    EXPECT_EQ(PlayerGuild::Instance().PlayerBeThankedList.size(), 1u);
}

TEST_F(GuildJourney, TheBossIsFoughtAndSweptTheNextDay)
{
    StartAsVeteran();
    OnServer([](Player& him) { Guilds::Of(him)->bossLife = 80'000; }); // of an older table
    Enter("BT_Battle");
    Shot("guild-combat");
    Tap("BT_Mode_1");
    Wait(1);
    Shot("guild-boss");
    // The server was given 80,000, but the client must come to 24,000.
    const float life = MyGuild::Get()->CurBossHp;
    EXPECT_EQ(life, 24'000);
    // An attack that the server refuses mustn't use up the day's only one; the next tap has to
    // start the fight.
    Refuse(2171);
    Tap("BT_Attack");
    EXPECT_EQ(MyGuild::Get()->todayBossStageBattleCounts, 0);
    AnswerAgain();
    Tap("BT_Attack");
    PlayBattle();
    const int damage = ToInt(Battle().Tally().BossDamage());
    // Without damage the checks on the boss's life and on the sweep would prove nothing.
    ASSERT_GT(damage, 0);
    Tap("UI_MonsterAccount/BUTTONS/1");
    WaitFor("UI_UnionMonster/FR_Rank");
    // The boss's life ends at 0, even if the blow was greater than what was left.
    EXPECT_EQ(MyGuild::Get()->CurBossHp, std::max(life - static_cast<float>(damage), 0.f));
    Wait(2);
    Shot("guild-boss-ranks");
    Tap("BT_Attack");
    EXPECT_TRUE(Says("今天的次数用完了"));

    // Past five in the morning, when a new day of attacks begins.
    SetClock("2027-01-05 06:00");
    GoHome();
    EnterGuildBoss(*this);
    Tap("BT_SkipToggle");
    Tap("BT_Attack");
    Tap("确定");
    // Skipping fights no battle: it books the damage of the day before once more.
    EXPECT_EQ(MyGuild::Get()->BossDamageDic.Get(PlayerProfile::Instance().ID).at(0), damage);
    EXPECT_EQ(MyGuild::Get()->todayBossStageBattleCounts, 1);
}

TEST_F(GuildJourney, WhatMatesDoShowsAtOnce)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    EnterGuildBoss(*this);
    WaitFor("UI_UnionMonster");
    ASSERT_TRUE(MyGuild::Member(bob.Id()));
    const float life = MyGuild::Get()->CurBossHp;
    // The attack has to be opened with 2171 before 2170 can report its damage.
    ASSERT_TRUE(bob.Ask(2171));
    ASSERT_TRUE(bob.Ask(2170, { { "sum_damage", 1000 } }));
    // The page stays open, so the new figure must come from the server's news.
    EXPECT_EQ(MyGuild::Get()->CurBossHp, life - 1000);

    constexpr int kBuild = 2; // the task
    const int built = MyGuild::Get()->dic_taskprogress_daily.Get(kBuild);
    ASSERT_TRUE(bob.Ask(2208, { { "index", 1 } }));
    EXPECT_EQ(MyGuild::Get()->dic_taskprogress_daily.Get(kBuild), built + 1);
}

TEST_F(GuildJourney, AGiverWhoWasSeenIsNoNews)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    Enter("BT_Pray");
    // Bob can give only if there is a wish to give to.
    Tap("FR_Pray/BT_Pray");
    Tap("Units/FR_Unit[1]");
    Tap("BT_Confirm");
    Wait(4);
    // Both gifts go into one record, whose count rises to 2. The red dot comes with the first
    // alone, since the giver is marked as seen before the second.
    for (const int given : { 1, 2 }) {
        ASSERT_TRUE(bob.Ask(2302, { { "target_role_id", PlayerProfile::Instance().ID } }));
        const auto gift = MyGuild::RecordOf(PlayerGuild::Instance().PlayerGiftList, bob.Id());
        EXPECT_EQ(gift->giveCounts, given);
        EXPECT_EQ(Shows("FR_Buttons/BT_Pray/SP_RedNotice"), given == 1);
        // Walks over a copy, because the answers that Settle lets in may change the list itself.
        for (const auto& each : std::vector(PlayerGuild::Instance().PlayerGiftList)) {
            NetManager::RequestIgnoreShowRoleGift(MyGuild::Id(), each->userid);
            Settle();
        }
    }
}

TEST_F(GuildJourney, TheBossIsFoughtAnew)
{
    StartAsVeteran();
    EnterGuildBoss(*this);
    Tap("BT_Attack");
    AwaitTurn();
    // The first repetition is free and the second costs 5 diamonds.
    for (const int fee : { 0, 5 }) {
        const int64_t diamonds = PlayerWallet::Instance().RmbDiamond;
        // Turns false once the old fight is gone. Without waiting for that, the next steps could
        // still meet the former battle.
        const Ref<GameManager> former = *GameManager::Instance();
        Tap("an_tr/RePlay");
        Tap("确定");
        WaitUntil("the fight is left", [&] { return !former; });
        Tap("BT_Attack");
        AwaitTurn();
        EXPECT_EQ(GameConfige::_gameType, GameType::Stage_Boss);
        EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds - fee);
    }
}

TEST_F(GuildJourney, WhoLosesHisGuildFindsHimselfAtHome)
{
    StartAsVeteran();
    EnterGuildBoss(*this);
    WaitFor("UI_UnionMonster");
    // Happens on the server while the boss page is open; the client has to learn of it and leave
    // by itself.
    OnServer([](Player& him) { Guilds::Leave(him); });
    Wait(3);
    EXPECT_EQ(Top(), UIID_Main);

    MakePtr<MainScene>(UIID_Guild)->Load(); // the way back from a fight for the guild
    Wait(3);
    EXPECT_EQ(Top(), UIID_Main);
}

TEST_F(GuildJourney, MatesBeatBossesThoughThePlayerIsAway)
{
    StartAsVeteran();
    int stage = 0;
    OnServer([&](Player& him) {
        stage = Guilds::Of(him)->bossStage;
        // One point of life, so that the first hit of any mate brings the next boss.
        Guilds::Of(him)->bossLife = 1;
    });
    // A single day and then a long absence. The stage is stored after each jump, so the second
    // must bring progress of its own.
    for (const int days : { 1, 12 }) {
        MoveClock(TimeSpan::FromSeconds(days * 86400));
        Wait(1);
        OnServer([&](Player& him) {
            EXPECT_GT(Guilds::Of(him)->bossStage, stage) << days;
            EXPECT_GT(Guilds::Of(him)->bossLife, 0) << "there is always one to fight";
            stage = Guilds::Of(him)->bossStage;
        });
    }
}

TEST_F(GuildJourney, ABossFightThatNobodySettlesHasAWayOut)
{
    StartAsVeteran();
    EnterGuildBoss(*this);
    Tap("BT_Attack");
    AwaitTurn();
    // The server no longer knows a guild to book this fight for, so leaving can't be settled. The
    // window that then comes must lead home with its second button.
    OnServer([](Player& him) { Guilds::Leave(him); });
    Tap("an_tr/Back");
    Tap("确定");
    WaitFor("8_Replay", 20);
    Tap("8_Replay/1");
    WaitUntil("home", [this] { return Top() == UIID_Main; });
}

TEST_F(GuildJourney, ABossFightThatTheGamesEndCutsOffCountsAsFarAsItCame)
{
    StartAsVeteran({ .clock = "2027-01-05 04:55" });
    EnterGuildBoss(*this);
    Tap("BT_Attack");
    AwaitTurn();
    // From here the fight goes on without taps. The wait for the second turn makes sure that some
    // damage is done.
    Battle().isTuoGuan = true;
    WaitUntil("the second round", [] { return Battle().Turns() >= 2; }, 60);
    const int damage = ToInt(Battle().Tally().BossDamage());
    ASSERT_GT(damage, 0);
    // The day changes before the restart, while the fight is still unfinished. The server must
    // then hold the damage reached so far as his best, and the new day's count must start at 0.
    SetClock("2027-01-05 05:01");
    Restart();
    Wait(2);
    OnServer([&](Player& him) { EXPECT_EQ(him.Int("guildBossBestDamage"), damage); });
    EnterGuildBoss(*this);
    EXPECT_EQ(MyGuild::Get()->todayBossStageBattleCounts, 0) << "it was yesterday's attack";
}

TEST_F(GuildJourney, ASecondGuildOfHisOwnFindsMembersTooAndWhoIsRefusedComesAgain)
{
    StartAsVeteran();
    Enter("BT_Member");
    // Leaves the present guild, founds one and returns how many apply within four seconds. The
    // count leaves the callback through the captured variable.
    const auto found = [this](const char* name) {
        LeaveGuild();
        Tap("BT_Found");
        Type("LB_InputName", name);
        Tap("BT_Create");
        Wait(4);
        size_t applicants = 0;
        OnServer([&](Player& him) { applicants = Guilds::Of(him)->applicants.size(); });
        return applicants;
    };
    const auto all = found("Mittens");
    ASSERT_GE(all, 4u);
    OnServer([](Player& him) {
        // Walks over a copy of the applicants, since joining may take them off the list.
        for (const int id : std::set(Guilds::Of(him)->applicants)) {
            Guilds::Join(*him.realm.Find(id), *Guilds::Of(him));
        }
    });
    // Those who applied before are members of the first guild by now, and still as many must apply
    // to the second.
    EXPECT_EQ(found("Socks"), all);
    // An empty list stands for refusing them all; a day later the same number must have come back.
    OnServer([](Player& him) { Guilds::Of(him)->applicants.clear(); });
    MoveClock(TimeSpan::FromSeconds(86400));
    Wait(2);
    OnServer([&](Player& him) { EXPECT_EQ(Guilds::Of(him)->applicants.size(), all); });
}

TEST_F(GuildJourney, AChosenSkillStaysChosenUnderAnotherScreen)
{
    StartAsVeteran();
    Enter("BT_Skill");
    Tap("FR_Tree/21");
    ASSERT_TRUE(Shows("FR_Tree/21/SP_Selected"));
    // A screen laid over the page and taken away again keeps the choice, but changing to another
    // page and back starts at the first skill, 11.
    Open(UIID_Event);
    UIFactory::Instance().PopGamePanel(UIID_Event);
    Wait(1);
    EXPECT_TRUE(Shows("FR_Tree/21/SP_Selected"));
    Tap("FR_Buttons/BT_Quest");
    Tap("FR_Buttons/BT_Skill");
    EXPECT_TRUE(Shows("FR_Tree/11/SP_Selected"));
}

}
