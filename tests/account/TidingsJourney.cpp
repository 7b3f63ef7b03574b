#include "app/GameRoot.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerStages.h"
#include "core/player/SocialRecords.h"
#include "core/player/StageRecords.h"
#include "features/events/EventData.h"
#include "features/guild/club/MyGuild.h"
#include "features/home/NoticeTable.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/shops/BonemarketManager.h"
#include "features/social/ChatManager.h"
#include "standin/Answers.h"
#include "standin/Rules.h"
#include "standin/guild/club/Guilds.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/chat/Mail.h"
#include "standin/social/chat/PrivateTalk.h"
#include "tables/ClientConfigTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/JourneyRig.h"
#include "ui/kit/Price.h"

/// What the server must tell: after an absence, at a new level, and when a day has begun.
class TidingsJourney : public Journey {
protected:
    /// The window is minimised: no frame runs, and what the server says meanwhile is dropped with the old line.
    void BeAway(TimeSpan time, const std::function<void(Player&)>& meanwhile)
    {
        Rig().ExpectBadLine();
        GameRoot::Root()->OnAppPause(true);
        Rig().MoveClock(time);
        Rig().Server().With([&](Realm& realm) { meanwhile(*realm.Find(PlayerProfile::Instance().ID)); });
        GameRoot::Root()->OnAppPause(false);
        Errors(); // the pause writes some
        Wait(2);
        Settle();
    }
    void RiseTo(int level)
    {
        OnServer([&](Player& him) {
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

TEST_F(TidingsJourney, AfterAnAbsenceHeKnowsWhatHasHappened)
{
    StartAsVeteran();
    ASSERT_TRUE(MyGuild::Exists());
    const int64_t gold = Kit::Owned(Kit::kGold);
    const int friendId = PlayerSocial::Instance().server_friends.at(0)->id;
    const size_t letters = PlayerSocial::Instance().GetMails(false).size();
    PlayerHome::Instance().waterContainer->saveMoney = 0;
    BeAway(TimeSpan::FromSeconds(15 * 60), [&](Player& him) {
        Rewards::Give(him, { { Rewards::kGold, 700 }, { 81112, 3 } });
        Guilds::Leave(him);
        Mail::Send(him, { .title = "在吗" });
        PrivateTalk::Send(*him.realm.Find(friendId), him, "你去哪儿了？");
        Channels::Say(*him.realm.Find(friendId), EChatChannel::World, "有人吗？");
    });
    EXPECT_EQ(Kit::Owned(Kit::kGold), gold + 700);
    EXPECT_GT(PlayerHome::Instance().waterContainer->saveMoney, 0);
    EXPECT_FALSE(MyGuild::Exists());
    EXPECT_EQ(PlayerSocial::Instance().GetMails(false).size(), letters + 1);
    EXPECT_EQ(PlayerSocial::Instance().PrivateTalkInfoDic.Get(friendId).size(), 1u);
    EXPECT_EQ(Asked(10014), 1) << "he hasn't logged in anew";
}

/// The client hears all of it again in the middle of play.
TEST_F(TidingsJourney, HearingItAgainChangesNothing)
{
    StartAsVeteran();
    Tap("BT_Diary"); // what has been seen is new no more
    GoHome();
    Wait(5);
    const auto look = [] {
        std::string lit;
        for (const NoticeRow& row : NoticeTable::Rows()) {
            lit += Format("{0} {1}: {2}\n", static_cast<int>(row.type), row.button, Text::Join(row.WhyLit(), ", "));
        }
        return lit;
    };
    const std::string lit = look();
    const size_t trades = BonemarketManager::Instance().boneLogList.size();
    const EUIResID top = Top();
    OnServer([](Player& him) { him.realm.answers.TellState(him); });
    Wait(5);
    EXPECT_EQ(look(), lit);
    EXPECT_EQ(BonemarketManager::Instance().boneLogList.size(), trades);
    EXPECT_EQ(Top(), top);
}

/// On the Monday on which the cup's week begins.
TEST_F(TidingsJourney, WhatALevelOpensIsThereAtOnce)
{
    StartAsNewcomer({ .clock = "2027-01-04 10:00" });
    EXPECT_TRUE(EventData::Instance().openServerList.empty());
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
    RiseTo(kLevel - 1);
    const int64_t gold = Kit::Owned(Kit::kGold);
    int64_t promised = 0;
    for (const DataUnlockLevel& function : TableUnlockLevel::Instance().Values()) {
        promised += function.unlockParam == kLevel ? function.resourceList.at(0).at(1) : 0;
    }
    ASSERT_GT(promised, 0);
    RiseTo(kLevel);
    EXPECT_EQ(Kit::Owned(Kit::kGold), gold + promised);
}

TEST_F(TidingsJourney, WhoStaysOnlineBeginsTheDayAfresh)
{
    StartAsVeteran({ .clock = "2027-01-04 23:00" });
    int stage = 0;
    OnServer([&](Player& him) {
        ActionParam& record = him.Records("stages").front();
        record.Set("fightSweepCount", 2);
        stage = NumberOf(record, "stage_id");
        him.Set("today_relax_rank_win_count", 1);
    });
    Restart();
    ASSERT_EQ(PlayerStages::Instance().GetStage(stage)->fightSweepCount, 2);
    ASSERT_EQ(PlayerScores::Instance().RankAndRelaxWinTimesToday, 1);
    EXPECT_EQ(PlayerBattle::Instance().NewbeeRobotFormationUsedList, (Ints { 1, 2, 3 })) << "none comes twice";
    SetClock("2027-01-05 05:01");
    Wait(2);
    EXPECT_EQ(PlayerStages::Instance().GetStage(stage)->fightSweepCount, 0);
    EXPECT_EQ(PlayerScores::Instance().RankAndRelaxWinTimesToday, 0);
}
