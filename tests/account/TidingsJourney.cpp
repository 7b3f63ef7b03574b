/*
 * Checks that the client's knowledge matches the server's after an absence, after hearing the
 * state a second time, after a rise in level and after a new day has begun. Most tests note what
 * the client knows, change the realm behind its back through BeAway or OnServer, and look again.
 * Possessions turns the client's scattered records into comparable lines, and RiseTo brings a
 * player to a level by way of experience. The client's managers are shared by the whole process,
 * so expectations are mostly differences from values read earlier in the same test.
 */
#include "app/GameRoot.h"
#include "app/MainScene.h"
#include "core/player/GoodData.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerData.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerUnits.h"
#include "core/player/SocialRecords.h"
#include "core/player/StageRecords.h"
#include "core/player/TreasureData.h"
#include "core/player/UnitData.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/BeastManager.h"
#include "features/collections/badges/Badge.h"
#include "features/events/EventData.h"
#include "features/events/UserTokenManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/home/NoticeTable.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/role/LeadManager.h"
#include "features/shops/BonemarketManager.h"
#include "features/shops/BourseManager.h"
#include "features/shops/stores/MainShop.h"
#include "features/social/ChatManager.h"
#include "features/social/chat/ChatKinds.h"
#include "net/requests/CollectionRequests.h"
#include "net/requests/GuildRequests.h"
#include "settings/ModeSettings.h"
#include "standin/Answers.h"
#include "standin/Rules.h"
#include "standin/collections/badges/BadgeBox.h"
#include "standin/guild/club/Guilds.h"
#include "standin/guild/war/GuildWars.h"
#include "standin/items/Stacks.h"
#include "standin/items/bag/Gear.h"
#include "standin/role/TreasureCase.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/chat/Mail.h"
#include "standin/social/chat/PrivateTalk.h"
#include "standin/social/friends/Friends.h"
#include "tables/ClientConfigTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/JourneyRig.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Price.h"
#include "util/battle/BattleStart.h"

namespace {

constexpr int kTraded = 81112; // an item, and when he bought it on the market
constexpr int64_t kTradedAt = 639'000'000'000'000'000;

// Puts a space after each number, the last one too: 1, 0, 0 becomes "1 0 0 ".
template <class List> std::string Numbers(const List& numbers)
{
    std::string text;
    for (const auto number : numbers) {
        text += ToText(number) + " ";
    }
    return text;
}

// Writes id and value in the order of the rolls, such as "4:70 4:70 ", so that a changed order
// counts as a change.
std::string RollsOf(const std::vector<PropertyData>& rolls)
{
    std::string text;
    for (const PropertyData& roll : rolls) {
        text += Format("{0}:{1} ", roll.id, roll.value);
    }
    return text;
}

/// All that the client knows to be his, a line each.
std::set<std::string> Possessions()
{
    // A set, so that the order in which the client holds its records doesn't matter and the
    // results are sorted, as the set algorithms that compare them need.
    std::set<std::string> lines;
    const PlayerData& player = PlayerData::Instance();
    for (const Ptr<GoodData>& good : player.goodList) {
        // The line begins with what identifies the good and goes on with what may change about it.
        // Any single difference therefore makes another line, and the old one goes missing.
        lines.insert(Format("good {0}, {1}, bought {2}: {3}, +{4}, gems {5}, rolls {6}, washed {7}", good->uid,
            good->itemId, good->buyTime, good->count, good->strongLevel, Numbers(good->gemList),
            RollsOf(good->baseProperty), RollsOf(good->proWashProperty)));
    }
    for (const auto& [type, animal] : player._newActorDic) {
        lines.insert(Format("animal {0}: {1}, {2}, {3}", type, animal->level, animal->star, animal->pieceCount));
    }
    for (const auto& [type, levels] : player.actorAbilityDic) {
        lines.insert(Format("abilities of {0}: {1}", type, Numbers(levels)));
    }
    for (const Ptr<BeastInfo>& beast : BeastManager::Instance().beastInfoList) {
        lines.insert(Format("beast {0}: {1}, {2}", beast->typeId, beast->level, beast->star));
    }
    for (const auto& [id, badge] : BadgeManager::Badges) {
        lines.insert(Format("badge {0}: {1}, {2}", id, badge->TableID, badge->Stars));
    }
    for (const auto& [animal, ids] : BadgeManager::WornBadges) {
        lines.insert(Format("worn by {0}: {1}", animal, Numbers(ids)));
    }
    for (const auto& [type, treasure] : TreasureData::Instance().TreasureDic) {
        lines.insert(Format("treasure {0}: {1}, {2}", type, treasure->level, treasure->star));
    }
    for (const auto& [type, level] : TreasureData::Instance().SkillDic) {
        lines.insert(Format("skill {0}: {1}", type, level));
    }
    const LeadManager& hero = LeadManager::Instance();
    for (const LeadTitleInfo& title : hero.titleList) {
        lines.insert(Format("title {0}", title.id));
    }
    // The hero is one line, so a change of his stage, step, clothes, title or active skills shows
    // as one line replaced.
    lines.insert(Format("hero {0}, {1}, {2}, {3}, clothes {4}, skills {5}", hero.talentStage, hero.talentStep,
        hero.currentClothesId, hero.currentTitleId, Numbers(hero.clothesList), Numbers(hero.activeSkillList)));
    lines.insert(Format("cells {0}, {1}", player.OwnEquipmentGrid, player.OwnMaterialGrid));
    lines.insert("chests " + Numbers(player.UnitChestIDList));
    for (const auto& packet : player.GetPackets()) {
        lines.insert(Format("packet {0}", packet->id));
    }
    for (const auto& each : player.server_friends) {
        lines.insert(Format("friend {0}", each->id));
    }
    return lines;
}

}

/// What the server must tell: after an absence, at a new level, and when a day has begun.
class TidingsJourney : public Journey {
protected:
    /// The window is minimised: no frame runs, and what the server says meanwhile is dropped with the old line.
    void BeAway(TimeSpan time, const std::function<void(Player&)>& meanwhile)
    {
        // The order matters: the clock and the realm change between the pause and the return, so
        // the client finds the whole absence behind it at once when it resumes. The realm is
        // reached directly and the player looked up by his id, since the client takes no part
        // meanwhile.
        Rig().ExpectBadLine();
        GameRoot::Root()->OnAppPause(true);
        Rig().MoveClock(time);
        Rig().Server().With([&](Realm& realm) { meanwhile(*realm.Find(PlayerProfile::Instance().ID)); });
        GameRoot::Root()->OnAppPause(false);
        Errors(); // the pause writes some
        // Gives the client time to connect again and to take in what it is told before a test
        // looks.
        Wait(2);
        Settle();
    }
    void RiseTo(int level)
    {
        OnServer([&](Player& him) {
            // The row of the level below holds the experience at which the wanted level begins,
            // counted as a total. For level 10 the row of level 9 is read; if it says 5000 and he
            // has 1200, he is given 3800. The level must therefore lie above his present one, or
            // the gift would not be positive.
            const int64_t needed
                = Need(Rules::First<TableExp>([=](const DataExp& row) { return row.level == level - 1; })).upgrade_exp
                - him.Number("exp");
            Rewards::Give(him, { { Rewards::kExperience, static_cast<int>(needed) } });
        });
        Wait(1);
        Settle();
        ASSERT_EQ(PlayerLevel::Instance().Level, level);
    }
};

TEST_F(TidingsJourney, WhatHeOwnsAfterAnAbsenceIsWhatALoginTells)
{
    StartAsVeteran();
    // Given before the first look, so that the absence can take this stack away again and a good
    // that has vanished is covered as well.
    OnServer([](Player& him) { Stacks::ChangeOne(him, kTraded, kTradedAt, 2); });
    Wait(1);
    const std::set<std::string> before = Possessions();
    BeAway(TimeSpan::FromSeconds(5 * 60), [](Player& him) {
        Stacks::ChangeOne(him, kTraded, kTradedAt, -2);
        // The piece to remove must be one that he isn't wearing. The search has to find one, as
        // its result is used at once.
        const std::set<int> worn = Gear::WornUids(him);
        std::vector<Gear::Piece>& gear = Gear::All(him);
        Gear::Remove(
            him, std::ranges::find_if(gear, [&](const auto& piece) { return !worn.contains(piece.uid); })->uid);
        // These places count the pieces left after the removal above, of which there must be at
        // least three. One gets a gem, one a washed property and one new rolls, so that the three
        // kinds of change can be told apart.
        gear[0].gems = { 1001, 0, 0, 0 };
        gear[1].washed = { { .attribute = 3, .percent = 50 } };
        // Replaces the rolls but keeps their number.
        gear[2].rolls.assign(gear[2].rolls.size(), { .attribute = 4, .percent = 70 });
        BadgeBox& box = him.State<BadgeBox>();
        box.badges.begin()->second.stars = 1;
        // Replaces the whole record, so abilities he had for other animals must vanish from the
        // client as well. The levels "1,0,0" appear in his possessions as "1 0 0 ".
        him.Records("actorAbilities") = { { { "kind", 1 }, { "typeId", 10001 }, { "levels", "1,0,0" } } };
        him.Records("titles").pop_back();
        him.Records("activeSkills").clear();
        // Stage, step and title all stand in the hero's line, the chests and the cells in lines of
        // their own.
        him.SetAll({ { "leadStage", 3 }, { "leadStep", 1 }, { "leadTitleId", 0 }, { "chest_id_data_str", "5,0,0" },
            { "OwnMaterialGrid", him.Int("OwnMaterialGrid") + 5 } });
        TreasureCase& treasures = him.State<TreasureCase>();
        ++treasures.skills.begin()->second;
        ++treasures.treasures.begin()->second.star;
        Friends::Make(him, *him.realm.Find(505));
        // The client can't send a request while it is away, so the call is put together here with
        // a connection of its own and handed straight to the handler that answers it.
        Connection line { .player = &him };
        // The id comes from the client's own list, which still holds the packet; handing it out
        // must make its line disappear.
        const int packet = PlayerSocial::Instance().GetPackets().at(0)->id;
        Call handOut(3499,
            { { "v_1", ToText(static_cast<int>(ChatFunctions::SendRedPacket)) },
                { "v_2", ToText(static_cast<int>(EChatChannel::World)) }, { "v_3", ToText(packet) } },
            him.realm, line);
        (*him.realm.answers.Find(handOut))(handOut);
    });
    // Taken before the restart: this is what the client was told on its return, without a login.
    const std::set<std::string> told = Possessions();
    Restart();
    std::vector<std::string> wrong, changed;
    // Keeps the lines that one side has and the other lacks. If he was told "beast 3: 5, 1" and
    // the login says "beast 3: 6, 1", both lines come out, and the failure prints them.
    std::ranges::set_symmetric_difference(told, Possessions(), std::back_inserter(wrong));
    std::ranges::set_difference(before, told, std::back_inserter(changed));
    EXPECT_EQ(Text::Join(wrong, "\n"), "");
    // Without this the comparison could pass because the absence changed nothing. More than ten of
    // the earlier lines must be gone.
    EXPECT_GT(changed.size(), 10u);
}

/// Not every server does.
TEST_F(TidingsJourney, WhatNobodyTellsHimAnewStaysAsItWas)
{
    StartAsVeteran();
    const size_t onSale = BourseManager::Instance().GetKindListByKind(PetFeedKind::All).size();
    // With nothing on sale beforehand, the comparison at the end would be zero against zero.
    ASSERT_GT(onSale, 0u);
    // Set after the login has brought the list and before the absence, so that the return alone
    // goes without tidings. A client that emptied its list in the hope of being told anew would be
    // left with nothing.
    Deliver(Delivery::RepliesOnly);
    BeAway(TimeSpan::FromSeconds(5 * 60), [](Player&) { });
    EXPECT_EQ(BourseManager::Instance().GetKindListByKind(PetFeedKind::All).size(), onSale);
}

TEST_F(TidingsJourney, AfterAnAbsenceHeKnowsWhatHasHappened)
{
    StartAsVeteran();
    ASSERT_TRUE(MyGuild::Exists());
    // Read before the offer is put up, so that a charge for offering would show in the sum at the
    // end.
    const int64_t gold = Kit::Owned(Kit::kGold);
    const int friendId = PlayerSocial::Instance().server_friends.at(0)->id;
    const size_t letters = PlayerSocial::Instance().GetMails(false).size();
    // Cleared in the client alone, so that an amount found there afterwards must have been told on
    // the return.
    PlayerHome::Instance().waterContainer->saveMoney = 0;
    const int commission = BonemarketManager::Instance().boneAddMoney;
    constexpr int kPutUp = 1, kBall = 85021, kUsualPrice = 200;
    NetManager::RequestDealWithSwopItem(kPutUp, 0, kBall, 1, kUsualPrice, 0);
    Wait(1);
    // A function, because the offers are counted once before the absence and once after it.
    const auto offers = [] { return BourseManager::Instance().GetSwopInfoListByUserId(PlayerProfile::Instance().ID); };
    ASSERT_EQ(offers().size(), 1u);
    BeAway(TimeSpan::FromSeconds(15 * 60), [&](Player& him) {
        // The realm's clock has already moved on by fifteen minutes; this lets it do what has
        // fallen due.
        him.realm.answers.onSecond.Tell(him.realm); // somebody buys it
        Rewards::Give(him, { { Rewards::kGold, 700 }, { 81112, 3 } });
        him.Add("boneAddMoney", 300);
        Guilds::Leave(him);
        Mail::Send(him, { .title = "在吗" });
        PrivateTalk::Send(*him.realm.Find(friendId), him, "你去哪儿了？");
        Channels::Say(*him.realm.Find(friendId), EChatChannel::World, "有人吗？");
    });
    // 700 were given to him and 200 came from the sale. Both must arrive, and neither twice.
    EXPECT_EQ(Kit::Owned(Kit::kGold), gold + 700 + kUsualPrice);
    EXPECT_TRUE(offers().empty());
    EXPECT_EQ(BonemarketManager::Instance().boneAddMoney, commission + 300);
    EXPECT_GT(PlayerHome::Instance().waterContainer->saveMoney, 0);
    EXPECT_FALSE(MyGuild::Exists());
    EXPECT_EQ(PlayerSocial::Instance().GetMails(false).size(), letters + 1);
    EXPECT_EQ(PlayerSocial::Instance().PrivateTalkInfoDic.Get(friendId).size(), 1u);
    // The one request is that of the first login. A second would mean that the news came from a
    // new login rather than from the return.
    EXPECT_EQ(Asked(10014), 1) << "he hasn't logged in anew";
}

TEST_F(TidingsJourney, AfterAnAbsenceHeKnowsWhatHisPassHasAndWhatTheNextChestCosts)
{
    constexpr int kTokens = 623001;
    StartAsVeteran();
    // Both are copied as numbers here, as the objects they come from are changed by the tidings.
    const int tokens = UserTokenManager::Instance().Token.Count, price = *MainShop::SuperMoneyChest().price;
    BeAway(TimeSpan::FromSeconds(5 * 60), [](Player& him) {
        Rewards::Give(him, { { kTokens, 5 } });
        Connection line { .player = &him };
        // The purchase and the gift go through the server's own handlers, so that the records
        // change as they would for a real request.
        Call buyChest(3401, { { "v_1", "1" } }, him.realm, line);
        (*him.realm.answers.Find(buyChest))(buyChest);
        Call takeCardGift(2799, { { "type", "2" } }, him.realm, line);
        (*him.realm.answers.Find(takeCardGift))(takeCardGift);
        him.Records("chapterChests").front().Set("star", "0,0,1");
    });
    EXPECT_GT(PlayerPurchases::Instance().lastGetDbMonthCardAwardTime, DateTime());
    // The chest record was written as "0,0,1" and must arrive as three numbers under its chapter.
    EXPECT_EQ(PlayerStages::Instance().ChapterGiftDic.Get(1), (std::vector { 0, 0, 1 }));
    EXPECT_EQ(UserTokenManager::Instance().Token.Count, tokens + 5);
    EXPECT_GT(*MainShop::SuperMoneyChest().price, price);
}

TEST_F(TidingsJourney, AfterAnAbsenceHeKnowsHisGuildsApplicantsAndItsWar)
{
    // Ten minutes before the war, so that an absence of fifteen ends at 10:05 with the war under
    // way.
    StartAsVeteran({ .clock = "2027-01-06 09:50" });
    // A reference, so that the state is read afresh after the absence.
    const GuildWarManager& war = GuildWarManager::Instance();
    ASSERT_EQ(war.battleType, GuildWarManager::BattleStatus::Preparing);
    // The guild's screen is opened first, and the number of applicants noted once it has had time
    // to load.
    Open(UIID_Guild);
    Wait(2);
    const auto applicants = [] { return MyGuild::Get()->guildApplyList.size(); };
    const size_t before = applicants();
    BeAway(TimeSpan::FromSeconds(15 * 60), [](Player& him) {
        him.realm.answers.onSecond.Tell(him.realm); // the war begins
        // The applicants must not include 560 already if the count is to rise by one.
        Guilds::Of(him)->applicants.insert(560);
    });
    Wait(2);
    EXPECT_EQ(war.battleType, GuildWarManager::BattleStatus::Fighting);
    EXPECT_EQ(applicants(), before + 1);
}

TEST_F(TidingsJourney, AfterAnAbsenceHeKnowsHowTheGuildWarEnded)
{
    constexpr int kFighter = 501, kEnemy = 502;
    // The absence lasts from 21:50 to 22:05 and so spans the end of the war at 22:00.
    StartAsVeteran({ .clock = "2027-01-06 21:50" });
    int honor = 0;
    BeAway(TimeSpan::FromSeconds(15 * 60), [&](Player& him) {
        GuildWars& wars = GuildWars::Of(him.realm);
        // The fight is begun and decided before the realm is told of the time, so that it still
        // belongs to the running war. The honor is noted at the same point, to be compared with
        // what the client hears.
        wars.Decide(wars.Begin(kFighter, kEnemy), true);
        honor = wars.now.fighters.at(kFighter).honor;
        him.realm.answers.onSecond.Tell(him.realm);
    });
    Wait(2);
    const auto fighter = GuildWarManager::Instance().GetMemberInfo(kFighter, true);
    ASSERT_TRUE(fighter);
    EXPECT_EQ(fighter->honor, honor);
}

/// What a reply has opened stays closed.
TEST_F(TidingsJourney, HearingOfTheGuildsBossAgainOpensNothing)
{
    StartAsVeteran();
    // The screen is opened by the callback of this one request. The same news must not run the
    // callback again when it comes unasked.
    NetManager::RequestBossBattleInfo(MyGuild::Id(), [](Ptr<ActionResult>) { OpenScreen(UIID_UnionMonster); });
    Settle();
    // Proves that the reply did open the screen, without which its staying closed later would mean
    // nothing.
    ASSERT_EQ(Top(), UIID_UnionMonster);
    GoHome();
    OnServer([](Player& him) { him.realm.answers.TellState(him); });
    Wait(1);
    EXPECT_EQ(Top(), UIID_Main);
}

/// The client hears all of it again in the middle of play.
TEST_F(TidingsJourney, HearingItAgainChangesNothing)
{
    StartAsVeteran();
    Tap("BT_Diary"); // what has been seen is new no more
    GoHome();
    Wait(5);
    // Writes a line for each notice with the reasons why it is lit, so that a failure shows which
    // button changed and why.
    const auto look = [] {
        std::string lit;
        for (const NoticeRow& row : NoticeTable::Rows()) {
            lit += Format("{0} {1}: {2}\n", static_cast<int>(row.type), row.button, Text::Join(row.WhyLit(), ", "));
        }
        return lit;
    };
    const std::string lit = look();
    // A log that appends what it hears would grow when it hears the same again.
    const size_t trades = BonemarketManager::Instance().boneLogList.size();
    const EUIResID top = Top();
    OnServer([](Player& him) { him.realm.answers.TellState(him); });
    Wait(5);
    EXPECT_EQ(look(), lit);
    EXPECT_EQ(BonemarketManager::Instance().boneLogList.size(), trades);
    EXPECT_EQ(Top(), top);
}

TEST_F(TidingsJourney, HearingItAgainLeavesTheScreenAsItIs)
{
    // Tells the whole state once more while a screen is open. The second gives the screen time to
    // react, so that a choice wrongly reset would show.
    const auto tellAgain = [this] {
        OnServer([](Player& him) { him.realm.answers.TellState(him); });
        Wait(1);
    };
    StartAsVeteran();
    // Each block from here on makes a choice that differs from how its screen opens, has the news
    // told again, and expects the choice to stand. Going home in between keeps the screens from
    // influencing one another.
    Open(UIID_GroupGift);
    Tap("BT_Last");
    tellAgain();
    EXPECT_EQ(Read("FR_GroupGift/BT_Buy"), "￥68");
    GoHome();

    const auto tellOfCard = [this](const char* daysLeft) {
        OnServer([=](Player& him) { him.Push(2050, { { "vip_level_str", daysLeft } }); });
        Wait(1);
    };
    tellOfCard("30,0");
    Open(UIID_Recharge);
    Tap("BT_others");
    // The days left differ from those told before, so the screen has a real change to take in and
    // must still keep its chosen tab.
    tellOfCard("29,0");
    EXPECT_TRUE(Shows("BT_others/SP_Selected"));
    GoHome();

    Open(UIID_HonorRank);
    Tap("Fr_AllRankList/Fr_Rank");
    tellAgain();
    EXPECT_FALSE(Shows("Fr_ListAward"));
    GoHome();

    Open(UIID_Grade);
    Tap("FR_GoldenTips/BT_Award");
    // The award's window lies over the screen and has to be closed before the grade can be
    // switched.
    Tap("UI_Get/SP_BgMask");
    Tap("BT_Switchright");
    const std::string grade = Read("LB_GradeName");
    tellAgain();
    EXPECT_EQ(Read("LB_GradeName"), grade);
    GoHome();

    // He needs some of the items before an amount can be chosen at all.
    OnServer([](Player& him) { Rewards::Give(him, { { 90001, 3 }, { 90002, 3 } }); });
    Open(UIID_VipNew);
    Tap("BT_UpGrade");
    Tap("FR_Use/grid/[0]/BT_Minus");
    // Read after the amount was lowered, so a return to the amount first proposed would be
    // noticed.
    const std::string chosen = Read("FR_Use/LB_Total");
    tellAgain();
    EXPECT_EQ(Read("FR_Use/LB_Total"), chosen);
    GoHome();

    Open(UIID_MyRoomNew);
    Tap("FR_LineTop/BT_Switch");
    tellAgain();
    EXPECT_TRUE(Shows("FR_LineTop/BT_Switch/1"));
}

/// On the Monday on which the cup's week begins.
TEST_F(TidingsJourney, WhatALevelOpensIsThereAtOnce)
{
    StartAsNewcomer({ .clock = "2027-01-04 10:00" });
    // Shows that the list is empty for a newcomer, so that what fills it later is due to the
    // level.
    EXPECT_TRUE(EventData::Instance().openServerList.empty());
    // The levels are climbed in rising order within one session. There is no restart between a
    // rise and the look at what it opened, so the server must have told it unasked.
    RiseTo(3);
    EXPECT_FALSE(PlayerPurchases::Instance().FateIdList.empty());
    RiseTo(10);
    EXPECT_FALSE(EventData::Instance().openServerList.empty());
    EXPECT_FALSE(EventData::Instance().limitShopDic.Empty());
    RiseTo(24);
    EXPECT_NE(ArenaBattleManager::Instance().curBattleType, 0);
}

TEST_F(TidingsJourney, AFunctionBringsWhatItsLockPromises)
{
    constexpr int kLevel = 11;
    StartAsNewcomer();
    // Stops one level short and reads the gold there, so that gifts of lower levels stay out of
    // the sum.
    RiseTo(kLevel - 1);
    const int64_t gold = Kit::Owned(Kit::kGold);
    int64_t promised = 0;
    for (const DataUnlockLevel& function : TableUnlockLevel::Instance().Values()) {
        // Adds the amount of the first resource of each function unlocked at this level: two
        // functions with 100 and 200 promise 300. The final comparison takes these resources to be
        // gold.
        promised += function.unlockParam == kLevel ? function.resourceList.at(0).at(1) : 0;
    }
    ASSERT_GT(promised, 0);
    RiseTo(kLevel);
    EXPECT_EQ(Kit::Owned(Kit::kGold), gold + promised);
}

TEST_F(TidingsJourney, WhoStaysOnlineBeginsTheDayAfresh)
{
    // The evening before: the clock later moves from 23:00 to 05:01, past the hour at which the
    // day's counts begin anew.
    StartAsVeteran({ .clock = "2027-01-04 23:00" });
    int stage = 0;
    OnServer([&](Player& him) {
        ActionParam& record = him.Records("stages").front();
        record.Set("fightSweepCount", 2);
        stage = NumberOf(record, "stage_id");
        him.Set("today_relax_rank_win_count", 1);
    });
    // The counts were written on the server alone; the new login brings them to the client, and
    // the assertions below make sure that there is something to reset.
    Restart();
    Wait(1);
    ASSERT_EQ(PlayerStages::Instance().GetStage(stage)->fightSweepCount, 2);
    ASSERT_EQ(PlayerScores::Instance().RankAndRelaxWinTimesToday, 1);
    EXPECT_EQ(PlayerBattle::Instance().NewbeeRobotFormationUsedList, (Ints { 1, 2, 3 })) << "none comes twice";
    // The home is left for a battle before the clock moves, so that no home screen is there to see
    // the day change.
    Util::LoadPVEBattleScene(GameDefines::PracticeStageID);
    WaitFor("UI_BattleMain");
    SetClock("2027-01-05 05:01");
    MakePtr<MainScene>()->Load(); // another home than the one that saw the evening
    WaitUntil("home", [this] { return Top() == UIID_Main; });
    Wait(3);
    GoHome();
    Wait(2);
    EXPECT_EQ(PlayerStages::Instance().GetStage(stage)->fightSweepCount, 0);
    EXPECT_EQ(PlayerScores::Instance().RankAndRelaxWinTimesToday, 0);
}
