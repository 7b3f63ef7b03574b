/*
 * Records duels and plays them back, from the device's own list, from the shared list and from
 * hand-made data, and checks that a replay ends as the battle did. FightARobot plays the duel and
 * leaves the winning side in leftWon, which WatchToTheEnd needs to know whose life to compare, so
 * it has to run first. Both return to the home screen, from which the next page can be opened. The
 * other tests alter a record or write one themselves to reach cases that a normal duel doesn't
 * produce.
 */
#include "features/social/ChatManager.h"
#include "features/social/chat/Chat.h"
#include "tests/versus/duel/DuelJourney.h"

#include "app/BattleScene.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "battle/Shorthand.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerProfile.h"
#include "core/player/RecordData.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Sprite.h"
#include "net/requests/ReplayRequests.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "tests/journey/OtherPlayer.h"
#include "util/battle/BattleStart.h"
#include "util/battle/BattleSync.h"

class ReplayJourney : public DuelJourney {
protected:
    /// Of the side that has won, as its last turn ends.
    Life FightARobot()
    {
        StartAsVeteran();
        Search();
        // Turns the player's own result into the side that won. A win on the left gives true ==
        // true and a defeat on the right gives false == false; in both cases the left side has
        // won.
        leftWon = PlayBattle() == GameManager::IsLocalLeft();
        // Has to be read while the battle still stands, before the settlement and the change of
        // scene.
        const Life life = LifeOfSide(leftWon);
        AwaitSettlement();
        MakePtr<MainScene>()->Load();
        AwaitHome();
        GoHome();
        return life;
    }
    Life WatchToTheEnd()
    {
        const SceneLoadManager& scenes = SceneLoadManager::Instance();
        // The scene may be current while it is still loading, so both conditions are needed before
        // the battle is looked at.
        WaitUntil("the replay", [&] { return scenes.GetCurrentScene<BattleScene>() && !scenes.IsLoading(); });
        Wait(8);
        Shot("replay");
        WaitUntil("its end", [] { return Battle().HasWon(); }, 900);
        // The side that lost the duel must have nobody left in the replay either.
        EXPECT_EQ(leftWon ? Battle().RightAliveAnimalCount : Battle().LeftAliveAnimalCount, 0);
        const Life life = LifeOfSide(leftWon);
        MakePtr<MainScene>()->Load();
        AwaitHome();
        GoHome();
        return life;
    }

    bool leftWon = false;
};

TEST_F(ReplayJourney, EndsAsTheDuelDidFromTheDeviceAndFromTheServer)
{
    const Life life = FightARobot();
    Open(UIID_Replays);
    Tap("BT_Player");
    Shot("replays-own");
    Tap("BT_Log");
    Wait(1);
    Shot("hit-log-of-duel");
    // The log has a grid for each side: the left one is summed by the damage dealt, the right one
    // by the damage taken.
    int dealt = 0, taken = 0;
    for (int animal = 0; animal < Count("Left/grid/FR_BarDamage"); ++animal) {
        dealt += NumberOr(Read(Format("Left/grid/[{0}]/FR_BarDamage", animal)));
    }
    for (int animal = 0; animal < Count("Right/grid/FR_BarHurt"); ++animal) { // a robot's twins share a line
        taken += NumberOr(Read(Format("Right/grid/[{0}]/FR_BarHurt", animal)));
    }
    EXPECT_GT(leftWon ? dealt : taken, 0);
    Tap("FR_Log/BT_Close");
    Tap("BT_Watch");
    EXPECT_EQ(WatchToTheEnd(), life);

    Open(UIID_Replays);
    Tap("BT_Player");
    Tap("BT_Share");
    Type("Input", "[b]好球");
    Shot("replays-naming");
    // The first attempt to share is turned down. The second tap on the same button only works if
    // the dialog has stayed open with its text.
    Refuse(2026);
    Tap("BT_OK");
    AnswerAgain();
    // The chosen chat channel must not matter: the replay is expected among the local messages
    // even so.
    ChatManager::Instance().Channel = EChatChannel::Team; // of a room that he has left
    Tap("BT_OK");
    EXPECT_EQ(ChatManager::Instance().GetChats(EChatChannel::Local).back()->Type(), EChatType::Replay);
    Restart();
    Open(UIID_Replays);
    // The square brackets of the typed title are gone, so "[b]" doesn't act as markup.
    EXPECT_EQ(Read("Replays/LB_Title"), "b好球");
    Wait(1);
    Shot("replays-world");
    const auto own = PlayerBattle::Instance().GetPlayerRecords().at(0),
               shared = PlayerBattle::Instance().GetWorldRecords().at(0);
    EXPECT_EQ(shared->left_icon, own->left_icon);
    EXPECT_EQ(shared->right_icon, own->right_icon);
    Tap("BT_Watch");
    EXPECT_EQ(WatchToTheEnd(), life);
}

TEST_F(ReplayJourney, WatchingAgainKeepsTheDuelItsSpeedAndTheWayBack)
{
    FightARobot();
    Open(UIID_Replays);
    Tap("BT_Player");
    Tap("BT_Log");
    Tap("FR_Log/BT_Replay");
    Tap("ChooseReplaySpeed");
    EXPECT_EQ(Read("ChooseReplaySpeed"), "X2");
    WaitUntil("its end", [] { return Battle().HasWon(); }, 900);
    Tap("8_Replay/5");
    // After the restart the battle must first stop counting as won; otherwise the checks that
    // follow would look at the end of the previous showing.
    WaitUntil("the replay", [] { return !Battle().HasWon(); });
    EXPECT_EQ(Read("ChooseReplaySpeed"), "X2");
    AwaitTurn();
    // The product is zero as soon as either side has nobody left, as in 3 * 0, whichever side that
    // is.
    WaitUntil(
        "the fall of the last one", [] { return Battle().LeftAliveAnimalCount * Battle().RightAliveAnimalCount == 0; },
        900);
    Tap("ExitReplay");
    WaitFor("UI_Replays/BT_Log");
    EXPECT_FALSE(Says("刚才没有送达的战斗结果已经补报")) << "it is no fight of his";
}

TEST_F(ReplayJourney, AReplayOfANewerGameSaysThatItCantBeShown)
{
    FightARobot();
    const auto record = PlayerBattle::Instance().GetPlayerRecords().at(0);
    const std::string text = Text::Replace(record->str_replayData, "\"TypeID\":1000", "\"TypeID\":1987");
    // If the text to replace weren't in the record, the replay would stay playable and the test
    // would prove nothing.
    ASSERT_NE(text, record->str_replayData);
    Util::LoadReplay(text, static_cast<int>(ReplayType::NormalPVP));
    Wait(1);
    EXPECT_TRUE(Says("当前版本无法播放这场回放"));
    EXPECT_EQ(Top(), UIID_Main);
}

TEST_F(ReplayJourney, ASharedOneReadsInTheLanguageOfWhoeverWatches)
{
    StartAsVeteran();
    OtherPlayer ann(*this, "ann");
    OtherPlayer bob(*this, "bob");
    // A record as an English client would share it. Ann's id marks the left side as hers, so her
    // name and "Ann's own" must come through untouched, while the right side's invented name and
    // "Cloud Folk" are translated for bob.
    const std::string english
        = Format("i,SleepyMochi <上海>,1,i,<上海> SleepyMochi,1,0,0,60,60,{0},2,a,b,Cloud Folk,Ann's own,0,0,1,0$rest",
            ann.Id()); // she has called herself like an invented player
    ann.Ask(2026,
        { { "battle_key", "100key" }, { "left_userid", ann.Id() },
            { "str_replay", Util::GetCompressString(english) } });
    const auto reply = bob.Ask(2028, { { "record_type", 0 }, { "battle_key", "100key" } });
    ASSERT_TRUE(reply);
    EXPECT_EQ(Util::GetDecompressString(reply->Get<std::string>("battle_data")),
        Format("i,SleepyMochi <上海>,1,i,<上海> 打盹的团子,1,0,0,60,60,{0},2,a,b,云上人家,Ann's own,0,0,1,0$rest",
            ann.Id()));
}

TEST_F(ReplayJourney, ASharedOneThatLaterOnesHaveReplacedSaysSo)
{
    StartAsVeteran();
    // Nobody has shared a duel under this key here, so the request finds no replay.
    NetManager::RequestWatchReplay(1, "100key");
    Settle();
    EXPECT_TRUE(Says("本场回放被隔壁大佬偷走了..."));
    Errors(); // there was none to read
}

TEST_F(ReplayJourney, WhoWatchesHisDuelWithAPersonIsTeal)
{
    constexpr int kPerson = 501;
    StartAsVeteran();
    Search();
    WinBattle();
    AwaitSettlement();
    MakePtr<MainScene>()->Load();
    AwaitHome();
    PlayerBattle& duel = PlayerBattle::Instance();
    // Makes the finished duel look like one between two people. The ids have to be in place before
    // the replay is encoded again, because the version loaded next is read from the preferences.
    duel._leftUserID = PlayerProfile::Instance().ID;
    duel._rightUserID = kPerson;
    Util::RecodeReplayData();
    Util::LoadReplay(Preferences::GetString("ReplayData"), static_cast<int>(ReplayType::NormalPVP));
    EXPECT_EQ(At("an_tl/FR_Head/bg").Get<Sprite>()->SpriteName(), "battle-head-teal");
    EXPECT_EQ(At("an_tr/FR_Head/bg").Get<Sprite>()->SpriteName(), "battle-head-coral");
}

TEST_F(ReplayJourney, TheLogShowsSharesAndSurvivesMissingEntries)
{
    StartAsVeteran();
    UI_Tips::Instance()->ShowHitLog("none");
    Settle();
    EXPECT_TRUE(Says("无战斗日志"));

    const auto record = MakePtr<PlayerBattle::RecordData>();
    record->battle_key = "123";
    record->left_userid = PlayerProfile::Instance().ID;
    record->left_role_name = "Ann";
    record->right_role_name = "[b]Bob";
    record->left_animals = "10001,10002,10003,10004,10005,10006";
    record->right_animals = "10006,10006,10003"; // two of a kind, whose blows are counted together
    // The entry "x" here and the bare "10003" in the report below lack their numbers; the log must
    // still open and show zeros for them.
    record->left_animalInfo = "10001,12,3;x";
    record->left_hitReport = "10001,300,0,50;10002,100,0,150;10003";
    record->right_hitReport = "10006,200,40,400";
    PlayerBattle::Instance().UpdateOneRecord(record);
    UI_Tips::Instance()->ShowHitLog("123");
    Wait(2);
    Shot("hit-log");
    EXPECT_EQ(Read("Left/grid/[0]/FR_BarDamage"), "300");
    EXPECT_EQ(Read("Left/grid/[2]/FR_BarHeal"), "0");
    EXPECT_EQ(Read("Right/grid/[0]/FR_BarDamage"), "200");
    EXPECT_EQ(Read("Right/grid/[1]/FR_BarDamage"), "0");
    EXPECT_TRUE(Shows("Right/LB_TitleWin"));
    Tap("FR_Log/BT_Close");
    EXPECT_FALSE(Shows("FR_Log"));
    UI_Tips::Instance()->ShowHitLog("123");
    // Counted before the tap, since only the one additional request matters.
    const int lines = Asked(3499);
    Tap("FR_Log/BT_Share");
    EXPECT_EQ(Asked(3499), lines + 1) << "the channel hears of it";
    Tap("FR_Log/BT_Close");
    Open(UIID_Replays);
    EXPECT_EQ(Read("Replays/LB_Title"), "快来看我这一局！") << "and it stands among everybody's";
}
