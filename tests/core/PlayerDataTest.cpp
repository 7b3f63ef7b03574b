/*
 * Checks the state that the player keeps from server messages: the clock, offers, tutorial steps,
 * friends, mails, guild and chat, and what is left of it after logout. A test usually calls an
 * update method on the fixture's player and then reads public fields or getters. Where events are
 * involved, EventManager's Update runs before the receivers are looked at. The clock's delta and
 * the talk mode live outside the player, so the tests that set them put them back.
 */
#include "core/ActionEventManager.h"
#include "core/EventManager.h"
#include "core/events/Social.h"
#include "core/player/EventRecords.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerEnums.h"
#include "core/player/PropRecords.h"
#include "core/player/SocialRecords.h"
#include "core/player/TalkRecords.h"
#include "screens/home/UI_Main.h"
#include "tables/ClientConfigTables.h"
#include "tests/core/PlayerFixture.h"
#include "util/Time.h"

using PlayerDataTest = PlayerFixture;

TEST_F(PlayerDataTest, LogoutBringsAFreshPlayer)
{
    // The reference is used after Release, so the former object has to outlive it; the next call
    // of Player() makes a new one with default values.
    PlayerData& former = Player();
    former.Diamond = 7;
    former.Level = 9;
    PlayerData::Release();
    EXPECT_NE(&Player(), &former);
    EXPECT_EQ(former.Diamond, 7); // for those who still hold it
    EXPECT_EQ(Player().Diamond, 0);
    EXPECT_EQ(Player().Level, 1);
    EXPECT_EQ(Player().Sex, 2);
}

TEST_F(PlayerDataTest, ServerTimeSetsTheGamesClock)
{
    SetUtcClock([] { return DateTime(2026, 1, 1); });
    // The server is 90 seconds ahead of the device. That difference is kept, so when the device's
    // clock reaches 01:00:00 the game's shows 01:01:30.
    Player().SetLogin_Server_time(DateTime(2026, 1, 1, 0, 1, 30).Ticks());
    SetUtcClock([] { return DateTime(2026, 1, 1, 1); });
    EXPECT_EQ(Util::GetCurrentDateTime(), DateTime(2026, 1, 1, 1, 1, 30));
    Util::ServerToLocalTimeDelta = 0;
}

TEST_F(PlayerDataTest, RatingPromptCountsFromTheFirstRead)
{
    // The first read returns an empty text but leaves a record behind; only the second one finds
    // the day in it.
    EXPECT_EQ(Player().PingJiaData(), "");
    EXPECT_TRUE(Text::EndsWith(Player().PingJiaData(), ";" + ToText(DateTime::LocalNow().DayOfYear())));
}

TEST_F(PlayerDataTest, OffersFromTheServersTexts)
{
    // Three entries come out of this text, as the empty one after the last semicolon counts. One
    // that cannot be read stays in the list with zeros, so that later entries keep their places.
    Player().UpdateGemWish("3,1;x;");
    ASSERT_EQ(Player().gemWishList.size(), 3u);
    EXPECT_TRUE(Player().gemWishList[0]->isOpen);
    EXPECT_EQ(Player().gemWishList[1]->remainNum, 0);
    // Here a damaged number is dropped instead, since the list holds plain ids.
    Player().UpdateTutorialAward("3,x,5");
    EXPECT_EQ(Player().tutorialAwardList, (std::vector { 3, 5 }));
    // The middle entry has three parts where two are expected, and is left out.
    Player().RefreshShopDailyItems(DateTime(), "1,2;3,4,5;6,7");
    EXPECT_EQ(Player().ShopDailyItemsCount.Size(), 2u);
    // A fund stays for those who bought either part of it; others are gone after their days.
    Player().UpdateFateFund("1,2,3", "1;0,0|2;0,1", "2;5,6");
    // Fund 1 has neither part bought and fund 3 has no entry at all; fund 2 has its second part,
    // which is enough.
    EXPECT_EQ(Player().FateIdList, std::vector { 2 });
    EXPECT_EQ(Player().FateAwards.Get(2), (std::vector { 5, 6 }));

    Player().MagicStoneTotalFindStoneCount = 25;
    EXPECT_EQ(Player().GetMagicStoneGiftFinishCount(), 25);
    // Each gift taken uses up one full limit: with a limit of 10, 25 - 2 · 10 leaves 5.
    Player().MagicStoneTakeStoneGiftCount = 2;
    EXPECT_EQ(Player().GetMagicStoneGiftFinishCount(), 0); // no limit is known
    LoadRows(TableClientConfig::Instance(), { { { 0, "20132" }, { 1, "10" } } });
    EXPECT_EQ(Player().GetMagicStoneGiftFinishCount(), 5);
}

TEST_F(PlayerDataTest, TutorialStepsAndTheLastForcedOne)
{
    EXPECT_EQ(Player().GetMaxForceGuideId(), 0);
    // The steps arrive unsorted and 600 comes twice; the list is kept in order without duplicates.
    // Steps 2000 and 100000 are finished as well but do not count as forced ones.
    for (const int id : { 100000, 600, 300, 600, 2000 }) {
        Player().SetNewbeeFinish(id);
    }
    EXPECT_EQ(Player().EndedNewbeeList(), (std::vector { 300, 600, 2000, 100000 }));
    EXPECT_EQ(Player().GetMaxForceGuideId(), 600);
}

TEST_F(PlayerDataTest, FriendsMailsAndGifts)
{
    auto bob = MakePtr<PlayerData::FriendData>();
    bob->id = 12;
    bob->score = 5;
    bob->LastOnlineTimeData = 77;
    Player().UpdateFriend(bob);
    // A copy with the same id must update the entry that is already there, so the change shows
    // through bob.
    auto news = MakePtr<PlayerData::FriendData>(*bob);
    news->online = true;
    news->LastOnlineTimeData = 0;
    Player().UpdateFriend(news);
    ASSERT_EQ(Player().server_friends.size(), 1u);
    EXPECT_TRUE(bob->online);
    // Neither the old 77 nor the new 0 would pass: a friend who is online gets a recent time.
    EXPECT_GT(bob->LastOnlineTimeData, DateTime::LocalNow().AddDays(-2).Ticks());

    // Ids are compared whole; 12 must not be found inside 112.
    Player().TodayGavePlayerMoneyIDs = "112,5";
    EXPECT_TRUE(Player().CanGiveMoneyToPlayerToday(12));
    EXPECT_FALSE(Player().CanGiveMoneyToPlayerToday(5));

    // The second mail 1 replaces the first. The list starts with the newest, so mail 2, sent at
    // 200, precedes mail 1, sent at 100.
    for (const int id : { 1, 2, 1 }) {
        PlayerData::MailData mail;
        mail.mailID = id;
        mail.mailSendTime = 100 * id;
        Player().UpdateMail(mail);
    }
    ASSERT_EQ(Player().GetMails(false).size(), 2u);
    EXPECT_EQ(Player().GetMails(false)[0]->mailID, 2);
    EXPECT_TRUE(Player().GetMails(true).empty());
}

TEST_F(PlayerDataTest, GuildPositionsAndMagicStonesOfTheMap)
{
    PlayerData::GuildData guild;
    EXPECT_EQ(guild.GetOwnerName(), "");
    EXPECT_EQ(guild.GetMyPosLevel(), 1);
    auto owner = MakePtr<PlayerData::GuildMemberData>();
    // The owner is the player as well, so the same member answers both questions below.
    owner->UserID = Player().ID = 8;
    owner->PositionLevel = 5;
    owner->UserName = "Ann";
    guild.members = { owner };
    EXPECT_EQ(guild.GetOwnerName(), "Ann");
    EXPECT_EQ(guild.GetMyPosLevel(), 5);

    PlayerData::UserPropData props;
    EXPECT_TRUE(props.GetBattleList().empty());
    // Neither 5 nor 0 is among the owned stones, so only 7 remains.
    props.Map = { { 5, 0, 7 } };
    props.ownPropList = { MakePtr<PropInfo>(7, 1, 1) };
    ASSERT_EQ(props.GetBattleList().size(), 1u);
    EXPECT_EQ(props.GetBattleList()[0]->propId, 7);
}

TEST_F(PlayerDataTest, WorldTalkIsSortedAndJumpsToOwnLines)
{
    struct View : Tracked {
        std::string jumps;
        // One character for each event, so their number and order are checked together with the
        // jump.
        void OnTalk(Maybe<EventParam> param) { jumps += param.As<Event_GetAWorldTalk>()->goToButton ? 'j' : '-'; }
    } view;
    EventManager::Instance().RegisterEvent(EID_GetAWorldTalk, EventCallBack::Of<&View::OnTalk>(&view));
    const auto say = [](int64_t time, WorldTalkType type, int roleID) {
        auto info = MakePtr<WorldTalkInfo>();
        info->timeData = time;
        info->type = type;
        info->roleID = roleID;
        info->roleName = "Eve";
        return info;
    };
    Player().Name = "Ann";
    UI_Main::isGuildTalkMode = WorldTalkGroupType::Wolrd;
    const auto late = say(50, WorldTalkType::NormalTalk_other, 3);
    Player().GetNewWorldTalk({ late });
    // The same line again is not added twice. The older one is sorted in front and causes no jump.
    Player().GetNewWorldTalk({ late, say(20, WorldTalkType::Replay, 3) });
    Player().GetNewWorldTalk({ say(60, WorldTalkType::NormalTalk_self, 1) });
    Player().GetNewGuildTalk({ say(70, WorldTalkType::NormalTalk_self, 1) }); // isn't shown
    EventManager::Instance().Update();
    EXPECT_EQ(view.jumps, "j-j");
    ASSERT_EQ(Player()._worldTalkList.size(), 3u);
    EXPECT_EQ(Player()._worldTalkList[0]->timeData, 20);
    // Only her normal line goes. The player's own line bears the name Eve too, yet stays.
    Player().UpdataBlackDic("3", "Eve");
    EXPECT_EQ(Player().GetWorldTalkList().size(), 2u); // her replay stays
    UI_Main::isGuildTalkMode = WorldTalkGroupType::Null;
}

TEST_F(PlayerDataTest, ActionEventsReachTheReceiverOfAClass)
{
    struct Receiver final : IActionEvent {
        std::string got;
        void ActionEventCallback(const std::any& value) override { got += std::any_cast<char>(value); }
    } first, second;
    ActionEventManager::Initialize();
    // A class has one receiver at a time: the second object is refused, but calls and removals
    // made through it reach the first.
    EXPECT_TRUE(ActionEventManager::Regist(first));
    EXPECT_FALSE(ActionEventManager::Regist(second));
    ActionEventManager::Call(second, 'a');
    ActionEventManager::Call(second, 'b');
    EventManager::Instance().Update();
    EXPECT_EQ(first.got, "ab");
    EXPECT_TRUE(ActionEventManager::Remove(second));
    EXPECT_FALSE(ActionEventManager::Remove(second));
    ActionEventManager::Call(first, 'c');
    EventManager::Instance().Update();
    EXPECT_EQ(first.got, "ab");
}
