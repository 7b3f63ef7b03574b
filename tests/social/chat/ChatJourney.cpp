/*
 * Drives the chat from several ends: the client through taps, typing and what the screen shows,
 * other players through numbered requests, and the server's state through OnServer. World lines
 * travel as 3499 and private ones as 2114; the tests then compare ChatManager's list, the screen
 * and what an OtherPlayer heard. Heard hands over what came since the last call, so several tests
 * call it once just to empty it before a step that must bring nothing. Refuse and AnswerAgain
 * enclose a failed send. Restart and Logout separate what the server keeps from what the client
 * holds.
 */
#include "app/RootManagers.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/SocialRecords.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Input.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "features/social/ChatManager.h"
#include "features/social/Event_SimpleInfomation.h"
#include "features/social/PlayerDisplayInfo.h"
#include "features/social/chat/Chat.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/FriendRequests.h"
#include "protocol/FieldCodec.h"
#include "protocol/ReplyWriter.h"
#include "screens/social/talk/ChatMessagePanle.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "standin/ServerTime.h"
#include "standin/social/chat/Channels.h"
#include "tables/ranks/GradeTables.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/Sight.h"
#include "tests/versus/duel/DuelJourney.h"
#include "ui/kit/Price.h"
#include "util/room/FormationJson.h"
#include "util/room/FormationRules.h"

class ChatJourney : public DuelJourney {
protected:
    static constexpr int kWorld = static_cast<int>(EChatChannel::World);

    // The client's live list, not a copy, so a count to compare with later has to be taken before
    // the step.
    static const ChatLines& WorldLines() { return ChatManager::Instance().GetChats(EChatChannel::World); }

    void OpenWorld()
    {
        Tap("BT_Talk");
        Tap("FR_Cross");
    }

    // Needs the chat to be open. A line that is refused stays in the field, which several tests
    // read afterwards.
    void Write(std::string_view text)
    {
        Type("FR_Bottom/Label", text);
        Tap("BT_Send");
    }

    void SendFirstEmotion()
    {
        Tap("Options");
        Tap("ChatFunctions/Emotion");
        Tap("Emotions/grid/[1]");
        Wait(0.5f);
    }

    /// On a window of its own, as the friends' screen shows it.
    void OpenTalkWith(int id)
    {
        Open(UIID_RedpacketGet);
        auto partner = MakePtr<PlayerSocial::FriendData>();
        partner->id = id;
        partner->name = "Bob";
        const View window(At("Redpacket"));
        // The window only lends its frame. Its own contents are switched off first, then the chat
        // page is shown in it for a partner of whom just the id and name are filled in.
        for (size_t i = 0; i < window.GetNode().ChildCount(); ++i) {
            window.GetNode().Child(i)->SetActive(false);
        }
        Kit::PageOf<ChatMessagePanle>(window, "Chat_FR").Show(partner);
    }
};

TEST_F(ChatJourney, ItsButtonFollowsTheWindowsShape)
{
    StartAsVeteran();
    const Vec2 half { 960, 1010 }, whole { 1280, 720 };
    Interface::SetScreen(half);
    Wait(0.1f);
    EXPECT_FALSE(Shows("BT_Talk/FR_Line")) << "it would lie on the doors of friends and guild";
    Interface::SetScreen(whole);
    Wait(0.1f);
    EXPECT_TRUE(Shows("BT_Talk/FR_Line"));

    Open(UIID_NewMode);
    // Positions count from the middle, so the top edge lies at half the height: with a height of
    // 720 and a button at 300 the distance is 360 - 300 = 60. Distances can be compared between
    // the two shapes even where their heights differ.
    const auto belowTheTop = [this] { return Interface::Size().y / 2 - At("BT_Talk").WorldPosition().y; };
    const float place = belowTheTop();
    Interface::SetScreen(half);
    Wait(0.1f);
    EXPECT_NEAR(belowTheTop(), place, 1);
    Interface::SetScreen(whole);
}

TEST_F(ChatJourney, WhoeverSpeaksIsOfThePlayersServer)
{
    StartAsVeteran();
    OpenWorld();
    Write("大家好");
    Wait(1);
    for (const auto& line : WorldLines()) {
        EXPECT_EQ(line->BlockID, WorldLines().back()->BlockID) << line->Content();
    }
}

TEST_F(ChatJourney, ABlockedLineShowsOnlyToItsSpeakerAndBeginnersWait)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    OpenWorld();
    bob.Heard(3499);
    // The word's two letters stand in the line in reverse order and apart, 群里 before 加我, so the
    // list has to catch more than the exact word. The speaker still sees his line in the list and
    // on the screen; bob, whose messages were emptied just before, hears nothing.
    GameDefines::TalkBlackList = { "加群" };
    Write("都来群里，加我");
    EXPECT_EQ(WorldLines().back()->Content(), "都来群里，加我");
    EXPECT_TRUE(Says("都来群里，加我"));
    EXPECT_TRUE(bob.Heard(3499).empty());

    // Here the client's own limit applies: the text stays in the field, and an emotion is held
    // back as well.
    GameDefines::canWorldTalkLevel = 99;
    Write("大家好");
    EXPECT_TRUE(Says("99级后可以聊天"));
    EXPECT_EQ(Read("FR_Bottom/Label"), "大家好");
    SendFirstEmotion();
    EXPECT_TRUE(bob.Heard(3499).empty());
}

TEST_F(ChatJourney, WhoIsMutedMayStillMakeFaces)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.State<Channels::Manners>().mutedUntil = ServerTime::Now().AddHours(1); });
    // The mute is set on the server without the client's doing, so the client starts again under
    // it. Bob joins after that.
    Restart();
    OtherPlayer bob(*this, "bob");
    OpenWorld();
    bob.Heard(3499);
    Write("大家好");
    EXPECT_TRUE(bob.Heard(3499).empty());
    SendFirstEmotion();
    EXPECT_EQ(bob.Heard(3499).size(), 1u);
}

TEST_F(ChatJourney, TheServerLetsBeginnersOnlyListen)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    // The level is lowered on the server, not through the client's own limit as in the test of
    // blocked lines. The refusal has to come from there and must still leave the text in the
    // field.
    OnServer([](Player& him) { him.Set("level", 4); });
    OpenWorld();
    bob.Heard(3499);
    Write("大家好");
    EXPECT_EQ(Read("FR_Bottom/Label"), "大家好");
    SendFirstEmotion();
    EXPECT_TRUE(bob.Heard(3499).empty());
}

TEST_F(ChatJourney, TwoPlayersExchangeTextAndDiceAndMarkupShowsAsLetters)
{
    constexpr std::string_view kHostile = "[url=x][ff0000]free {0} gold[-][/url]";
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    Shot("chat-closed");
    OpenWorld();
    Shot("chat-world");
    bob.Heard(3499);
    // A refused line stays in the field, so after AnswerAgain a tap on BT_Send is enough to send
    // it. Bob then hears it once, not twice.
    Refuse(3499);
    Write("大家好");
    EXPECT_EQ(Read("FR_Bottom/Label"), "大家好");
    AnswerAgain();
    Tap("BT_Send");
    EXPECT_EQ(WorldLines().back()->Content(), "大家好");
    EXPECT_EQ(bob.Heard(3499).size(), 1u);
    // The client doesn't send markup: the number of requests stays the same. Bob's requests below
    // go past that check, so his line tests the drawing, which must show the same letters with
    // tags off.
    const int sent = Asked(3499);
    Write("[b]loud[/b]");
    EXPECT_EQ(Asked(3499), sent);

    bob.Ask(3499, { { "v_1", 1 }, { "v_2", kWorld }, { "v_3", kHostile } });
    bob.Ask(3499, { { "v_1", 2 }, { "v_2", kWorld }, { "v_3", 17 } });
    Wait(1.2f);
    const auto labels = At("AN_LEFT/Scroll View").AllBelow<Label>(false);
    EXPECT_TRUE(
        std::ranges::any_of(labels, [&](const auto& each) { return each->Text() == kHostile && !each->Style().tags; }));
    // The face follows from the line's time, not from bob's 17. With 17'500'000 ticks, 17 % 6 + 1
    // gives 6.
    const std::string face = Format("Emotion_BaiTouZi{0}", WorldLines().back()->SendTime.Ticks() / 1'000'000 % 6 + 1);
    const auto sprites = At("AN_LEFT/Scroll View").AllBelow<Sprite>(false);
    EXPECT_TRUE(std::ranges::any_of(sprites, [&](const auto& each) { return each->SpriteName() == face; }));

    Tap("Options");
    Shot("chat-tray");
    Tap("ChatFunctions/Emotion");
    Shot("chat-emotions");
    const std::string cup = TableChampionConfig::Instance().GetData(4)->grade_cup_icon;
    EXPECT_TRUE(std::ranges::any_of(At("Emotions").AllBelow<Sprite>(false), [&](const auto& each) {
        return each->SpriteName() == cup;
    })) << "it is of the grade that brings one";
    Tap("Emotions/grid/[1]");
    EXPECT_TRUE(WorldLines().back()->As<ChatPlayerEmotion>()->Myself());
    Wait(3);
    Shot("chat-talk");
}

TEST_F(ChatJourney, WordsForTheGuildAreNotSaidToTheWorld)
{
    StartAsVeteran();
    OpenWorld();
    Tap("FR_Guild");
    // The draft belongs to its channel. In the world channel the field is therefore empty and
    // sending does nothing, and back in the guild the words are still there.
    Type("FR_Bottom/Label", "only for us");
    Tap("FR_Cross");
    const size_t lines = WorldLines().size();
    Tap("BT_Send");
    EXPECT_EQ(WorldLines().size(), lines);
    Tap("FR_Guild");
    EXPECT_EQ(Read("FR_Bottom/Label"), "only for us");
}

TEST_F(ChatJourney, AHornsLineRunsAcrossEveryScreenButThoseOfWhoHasBlockedItsSpeaker)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob"), ann(*this, "ann");
    ASSERT_TRUE(ann.Ask(2145, { { "target_role_id", bob.Id() } }));
    // One horn for two lines: the first uses it up and is shouted as 5023, the second is an
    // ordinary line. Bob hears the shout himself; ann, who blocked him, doesn't.
    OnServer([&](Player& him) { him.realm.Find(bob.Id())->Set("worldSpeakers", 1); });
    for (const char* line : { "[b]who\ndares?", "without a horn" }) {
        EXPECT_TRUE(bob.Ask(3499, { { "v_1", 1 }, { "v_2", kWorld }, { "v_3", line } }));
    }
    // In the shout the line break has become a space and the square brackets full-width ones, so
    // the markup shows as letters.
    WaitUntil("the shout", [this] { return Says("［b］who dares?"); });
    Shot("chat-horn");
    EXPECT_EQ(bob.Heard(5023).size(), 1u);
    EXPECT_TRUE(ann.Heard(5023).empty());
    Tap("BT_Talk");
    Shot("chat-horn-open");
    EXPECT_FALSE(Says("［b］who dares?")) << "the chat has the same words";
}

TEST_F(ChatJourney, EveryKindOfLineIsReadAndDrawn)
{
    StartAsVeteran({ .english = true });
    OpenWorld();
    int kinds = 0;
    for (int kind = 0; kind < 100; ++kind) {
        const auto type = static_cast<EChatType>(kind);
        // Chat::Make gives nothing for numbers without a kind. A new kind below 100 joins the test
        // by itself but needs the 29 at the end raised.
        if (!Chat::Make(type)) {
            continue;
        }
        OnServer([&](Player& him) {
            // The speakers go round through 501 to 560, so kind 37 speaks as 538 and kind 75 as
            // 516. Only the first part of the text is formatted; the {0} and {1} behind it stay as
            // letters, and &&& parts the pieces, of which the guild card shows Hi as its
            // introduction.
            Channels::Post(*him.realm.Find(501 + kind % 60),
                { EChatChannel::World, type, Format("Kind {0} ", kind) + "{0} {1}&&&Hi&&&3&&&9&&&0",
                    { { "EmotionID", 1 }, { "GuildName", "Ropes" }, { "GuildLevel", 2 }, { "Money", "5k" } } });
        });
        Wait(0.3f);
        EXPECT_EQ(WorldLines().back()->Type(), type);
        if (++kinds % 5 == 0 || type == EChatType::SystemMoWang) {
            Shot(Format("chat-kinds-{0}", kinds));
        }
        if (type == EChatType::GuildCard) {
            Tap("Kind 37 {0} {1}");
            EXPECT_EQ(Read("LB_UnionIntro"), "Hi");
            Shot("chat-guild-card");
            Tap("FR_JoinGuild(Clone)/BT_Close");
        }
    }
    EXPECT_EQ(kinds, 29);
}

TEST_F(ChatJourney, TheListOpensAtItsNewestLineHoweverTallItsRowsAre)
{
    StartAsVeteran();
    const auto post = [this](EChatType type, const std::string& text) {
        OnServer([&](Player& him) {
            Channels::Post(*him.realm.Find(501), { EChatChannel::World, type, text, { { "EmotionID", 1 } } });
        });
        Settle();
    };
    const auto showsEnd = [this] {
        Wait(1);
        ScrollView& list = *At("Scroll View").Get<ScrollView>();
        // New rows change the height, so the bounds are measured again before the amount is read.
        // It is 1 at the newest line.
        list.InvalidateBounds();
        return std::abs(list.DragAmount().y - 1) < 0.001f;
    };
    for (int i = 0; i < 12; ++i) {
        post(i % 2 ? EChatType::PlayerTalkEmotion : EChatType::PlayerTalk, Format("line {0}", i));
    }
    OpenWorld();
    EXPECT_TRUE(showsEnd()) << "on opening";
    Shot("chat-opened");
    post(EChatType::PlayerTalkEmotion, "");
    EXPECT_TRUE(showsEnd()) << "with a new line";
}

TEST_F(ChatJourney, AnUnknownKindKeepsTheLinesBeforeIt)
{
    // The push is laid out by hand: one whole line, then a second that breaks off after its
    // channel and its kind, 4. A reader who doesn't know the kind can't tell where the line ends,
    // so it has to stop there but keep the first. Both channel fields take kWorld, which the error
    // names as 3.
    static constexpr Wire::Field kPush[] = { { "count", Wire::Int32 }, { "channel", Wire::Int16 },
        { "kind", Wire::Int16 }, { "id", Wire::Int64 }, { "time", Wire::Int64 }, { "text", Wire::String },
        { "block", Wire::Int32 }, { "channel", Wire::Int16 }, { "unknown", Wire::Int16 } };
    StartAsVeteran();
    Bytes body;
    FieldCodec::AppendReply(body, kPush,
        { { "count", 2 }, { "channel", kWorld }, { "time", 5 }, { "text", "long ago" }, { "unknown", 4 } });
    OnServer([&](Player& him) { him.Push(3499, { { "function", 100 }, { ReplyWriter::kRest, body } }); });
    Settle();
    EXPECT_EQ(WorldLines().front()->Content(), "long ago");
    EXPECT_TRUE(Text::Contains(Errors(), "Channel: 3, Type: 4 Error"));
}

TEST_F(ChatJourney, AFloodStaysBoundedAndADraggedListStaysPut)
{
    StartAsVeteran();
    OpenWorld();
    const auto flood = [&](int from, int to) {
        for (int i = from; i < to; i += 10) {
            OnServer([&](Player& him) {
                for (int k = i; k < i + 10; ++k) {
                    Channels::Say(*him.realm.Find(501), EChatChannel::World, Format("line {0}", k));
                }
            });
            Settle();
        }
    };
    flood(0, 450);
    EXPECT_EQ(WorldLines().size(), ChatCache::kMostLines);
    EXPECT_TRUE(CanTap("line 449"));
    DragAt({ -160, 0 }, { -160, -150 });
    Wait(2);
    EXPECT_TRUE(ChatManager::Locked());
    flood(450, 480);
    EXPECT_FALSE(Says("line 479"));
    Tap("BT_Lock");
    EXPECT_TRUE(CanTap("line 479"));
    // The rows are far fewer than the lines: hundreds are held, but at most 16 nodes hang in the
    // list.
    EXPECT_LE(At("Scroll View").ChildCount(), 16u);
    Wait(1);
    for (const float steps : { 1, -2 }) {
        Input::Wheel(Interface::ToScreen({ -160, 0 }), steps);
        Wait(1);
        EXPECT_EQ(ChatManager::Locked(), steps > 0) << "back at the newest line he sees what comes";
    }
}

TEST_F(ChatJourney, WhatIsToldAgainIsNoNews)
{
    constexpr int kLines = 25;
    StartAsVeteran();
    OpenWorld();
    SendFirstEmotion();
    OnServer([&](Player& him) {
        for (int i = 0; i < kLines; ++i) {
            Channels::Say(*him.realm.Find(501), EChatChannel::World, Format("line {0}", i));
        }
    });
    Wait(1);
    // Reading a channel takes its mark away, so a mark is looked at before GetChats. The || skips
    // RedPoint once a mark is found, but GetChats still runs for each channel, so that the second
    // call finds only marks set since the first.
    const auto anyNews = [] {
        bool any = false;
        for (auto channel = EChatChannel::System; channel <= EChatChannel::Arena;
            channel = static_cast<EChatChannel>(static_cast<int>(channel) + 1)) {
            any = any || ChatManager::Instance().RedPoint(channel);
            ChatManager::Instance().GetChats(channel);
        }
        return any;
    };
    EXPECT_TRUE(anyNews());
    DragAt({ -160, 0 }, { -160, -150 });
    Wait(2);
    const float place = At("Scroll View").Position().y;
    // After the cut the server tells its lines again. They mustn't raise marks, move the list the
    // player has dragged, or play his emotion a second time.
    CutLine();
    WaitUntil("the session's return", [this] { return Asked(9998) > 0; });
    Wait(2);
    EXPECT_FALSE(anyNews());
    EXPECT_EQ(At("Scroll View").Position().y, place);
    EXPECT_TRUE(std::ranges::any_of(WorldLines(), [](const auto& line) {
        const auto emotion = line->template As<ChatPlayerEmotion>();
        return emotion && emotion->Myself() && emotion->animated;
    })) << "it has moved already";
    Tap("AN_LEFT/BT_Close");
    EXPECT_TRUE(Text::Contains(Read("BT_Talk/content"), Format("line {0}", kLines - 1)));
}

TEST_F(ChatJourney, WhatPeopleSayWaitsForThoseWhoComeLater)
{
    constexpr int kRemarks = 40;
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    bob.Ask(3499, { { "v_1", 1 }, { "v_2", kWorld }, { "v_3", "who duels at eight?" } });
    // The 40 invented remarks would make 40 lines by themselves. Fewer in all, with bob's older
    // one among them, means that remarks were dropped while a person's words were kept.
    OnServer([&](Player& him) {
        for (int i = 0; i < kRemarks; ++i) {
            Channels::Say(*him.realm.Find(501), EChatChannel::World, Format("line {0}", i));
        }
    });
    Restart();
    EXPECT_TRUE(
        std::ranges::any_of(WorldLines(), [](const auto& line) { return line->Content() == "who duels at eight?"; }));
    EXPECT_LT(WorldLines().size(), 40u);
}

TEST_F(ChatJourney, AStrangersLineLeavesRoomForOthersWhateverHePutsIntoIt)
{
    constexpr size_t kLong = 300'000;
    constexpr float kMostOfTheList = 400;
    StartAsVeteran();
    OpenWorld();
    // One text is 300,000 letters long, the other as many lines tall, and they come both as text
    // and in the fields of special kinds. Content has to stay under 5000 bytes and the bubbles on
    // the left under 400 high.
    const std::string words(kLong, 'W'), gap(kLong, '\n');
    const Channels::Line lines[]
        = { { .type = EChatType::PlayerTalk, .text = words }, { .type = EChatType::PlayerTalk, .text = gap + "x" },
              { .type = EChatType::Replay, .fields = { { "ReplayTitle", words } } },
              { .type = EChatType::Cooperate, .fields = { { "StageName", gap }, { "LevelName", words } } },
              { .type = EChatType::RedPacket, .fields = { { "Money", words } } } };
    for (const Channels::Line& line : lines) {
        OnServer([&](Player& him) { Channels::Post(*him.realm.Find(501), line); });
        Wait(0.3f);
        EXPECT_LT(WorldLines().back()->Content().size(), 5000u) << static_cast<int>(line.type);
        for (const Ref<Node>& bubble : Sight::Find("ChatLeftPrefab/FR_Normal/bg")) {
            EXPECT_LT(bubble->Get<Widget>()->Size().y, kMostOfTheList) << static_cast<int>(line.type);
        }
    }
}

TEST_F(ChatJourney, APrivateTalkOutlivesTheClientButNotTheAccount)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    const int me = PlayerProfile::Instance().ID;
    bob.Ask(2114, { { "recipient_role_id", me }, { "content", "[ff0000]hi[-]" } });
    bob.Ask(2114, { { "recipient_role_id", me }, { "content", "17" }, { "content_type", 1 } });
    OpenTalkWith(bob.Id());
    EXPECT_FALSE(At("LB_Context").Get<Label>()->Style().tags);
    Type("InputMsg", "你好，Bob！今天一起去剪绳子吗？我的狮子已经等不及了");
    // A refused line must not enter the talk, so there are still bob's two. The second tap sends
    // the text still standing in the field and makes it three, which is also what the restarted
    // client gets back.
    Refuse(2114);
    Tap("Bt_Send");
    EXPECT_EQ(PlayerSocial::Instance().PrivateTalkInfoDic[bob.Id()].size(), 2u);
    AnswerAgain();
    Tap("Bt_Send");
    EXPECT_EQ(bob.Heard(2114).size(), 1u);
    EXPECT_EQ(Asked(2118), 1);
    Wait(3);
    Shot("chat-private");

    Restart();
    EXPECT_EQ(PlayerSocial::Instance().PrivateTalkInfoDic[bob.Id()].size(), 3u);

    // An unread line and an opened packet are put there first, so that logging out has something
    // to clear.
    bob.Ask(2114, { { "recipient_role_id", me }, { "content", "unread" } });
    ChatManager::Instance().openedPackets.insert(1);
    RootManagers::Logout();
    EXPECT_TRUE(PlayerSocial::Instance().PrivateTalkInfoDic.Empty());
    EXPECT_TRUE(NetManager::ToDeleteChatList.empty());
    EXPECT_TRUE(ChatManager::Instance().openedPackets.empty());
    EXPECT_TRUE(WorldLines().empty());
    EXPECT_FALSE(Shows("BT_Talk"));
}

TEST_F(ChatJourney, ARedPacketIsHandedOutAndOpenedOnce)
{
    StartAsVeteran();
    const PlayerSocial& player = PlayerSocial::Instance();
    OpenWorld();
    Tap("Options");
    Tap("ChatFunctions/RedPacket");
    Tap("BT_GetRedPacket");
    Shot("packets");
    Refuse(3499);
    Tap("BT_share");
    EXPECT_EQ(player.GetPackets().size(), 3u);
    AnswerAgain();
    Tap("BT_share");
    EXPECT_EQ(player.GetPackets().size(), 2u);
    GoHome();

    OpenWorld();
    const int64_t before = Kit::Owned(Kit::kGold);
    // The path starts with the text of the bubble. Its second line changes once the packet is
    // opened, and a tap on the opened one must not bring gold again.
    Tap("2000金币的红包\n点击拆开/bg");
    Wait(1);
    EXPECT_EQ(Count("手气最佳"), 1);
    Shot("packet-opened");
    const int64_t after = Kit::Owned(Kit::kGold);
    EXPECT_GT(after, before);
    GoHome();
    OpenWorld();
    Tap("2000金币的红包\n已拆开/bg");
    EXPECT_EQ(Kit::Owned(Kit::kGold), after);
    EXPECT_EQ(player.GetPackets().size(), 2u);

    const int id = player.GetPackets().front()->id;
    NetManager::SendRedPacket(EChatChannel::Guild, id, "5000");
    NetManager::RequestGetRedPacket(id, static_cast<int>(EChatChannel::Guild));
    Settle();
    for (const PlayerSocial::PacketUser& taker : player.GetCurrentOpenedPacket()->users) {
        OnServer([&](Player& him) {
            EXPECT_EQ(him.realm.Find(taker.userid)->GuildId(), him.GuildId()) << "the guild's gift stays in it";
        });
    }
}

TEST_F(ChatJourney, AChallengeInTheChatIsAcceptedAndFought)
{
    StartAsVeteran();
    OpenWorld();
    Tap("谁敢来一局？\n点击应战/bg");
    WinBattle();
    AwaitSettlement();
}

TEST_F(ChatJourney, TheAnswerToAChallengeTouchedBeforeKeepsNobodyFromTheNext)
{
    constexpr int kLocal = static_cast<int>(EChatChannel::Local);
    StartAsVeteran();
    OtherPlayer bob(*this, "bob"), ann(*this, "ann");
    Tap("BT_Talk");
    Tap("FR_Local");
    for (OtherPlayer* each : { &bob, &ann }) {
        // Without an id the challenge is addressed to nobody, and the reply brings its key. The
        // line then carries sender, key, game type and 0 between semicolons, the shape that
        // AnotherPlayerTakesUpMyChallenge splits again.
        const auto key = each->Ask(2013, { { "battle_type", GameType::FairBattle } })->Get<std::string>("battle_key");
        const std::string challenge = Format("{0};{1};{2};0", each->Id(), key, int(GameType::FairBattle));
        each->Ask(3499,
            { { "v_1", ChatFunctions::SendChallenge }, { "v_2", kLocal }, { "v_3", challenge },
                { "v_4", GameType::FairBattle } });
        const auto& lines = ChatManager::Instance().GetChats(EChatChannel::Local);
        Tap(lines.back()->As<ChatChallenge>()->RoleName + "/bg");
    }
    for (OtherPlayer* each : { &bob, &ann }) {
        each->Ask(2431, { { "InviteId", PlayerProfile::Instance().ID }, { "BeInvitedId", each->Id() } });
    }
    EXPECT_EQ(ann.Heard(1001).size(), 1u) << "the duel";
}

TEST_F(ChatJourney, AnotherPlayerTakesUpMyChallenge)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    OpenWorld();
    Tap("Options");
    Tap("ChatFunctions/Battle");
    Shot("challenge");
    Tap("BT_Practice");
    Settle();
    const auto key = Text::Split(WorldLines().back()->As<ChatChallenge>()->BattleKey, ";");
    // The first piece is the player's id, the second the key of the battle. Bob asks first whether
    // the player is fighting, and the client, being idle, says 0.
    bob.Ask(2430, { { "InviteId", bob.Id() }, { "BeInvitedId", NumberOr(key[0]) } });
    Settle();
    EXPECT_EQ(bob.Heard(2431).at(0).Get<int>("isFighting"), 0);
    EXPECT_TRUE(bob.Ask(2014, { { "b_accept", 1 }, { "battle_key", key[1] } }));
    Wait(3);
    EXPECT_TRUE(bob.Heard(1001).empty()) << "his slow client hasn't drawn its team yet";
    EXPECT_EQ(bob.Heard(2110).size(), 1u);
    // A copy, so emptying the beast skills doesn't touch the player's own team. They have to go,
    // because the two JSON texts are compared letter by letter below.
    FormationData team = *PlayerUnits::Instance().GetCurrentPlayerFormation();
    team.beastSkillDic = {}; // which don't take part
    const std::string his = Util::GetFormationToJson(team);
    bob.Ask(2132, { { "formation_str", his }, { "type", 2 } });
    Wait(0.5f);
    const auto news = bob.Heard(1001);
    ASSERT_EQ(news.size(), 1u);
    WaitFor("UI_BattleMain");
    EXPECT_EQ(Util::GetFormationToJson(*PlayerBattle::Instance().enemyFormation), his);
    EXPECT_EQ(news[0].Get<std::string>("enemy_formation_str"),
        Util::GetFormationToJson(*PlayerUnits::Instance().GetPlayerBattleFormation()));
}

TEST_F(ChatJourney, InventedPlayersSpeakTheReadersLanguage)
{
    const auto isChinese = [](const std::string& text) {
        // In UTF-8 the bytes E4 to E9 begin the common Chinese characters; 云 is E4 BA 91.
        // Following bytes lie between 80 and BF and the full-width comma begins with EF, so
        // neither is taken for one.
        return std::ranges::any_of(text, [](char letter) { return letter >= '\xE4' && letter <= '\xE9'; });
    };
    for (const bool english : { true, false }) {
        StartAsVeteran({ .english = english });
        EXPECT_EQ(PlayerGuild::Instance().GuildName(), english ? "Cloud Folk" : "云上人家");
        ASSERT_GE(WorldLines().size(), 3u);
        for (const auto& line : WorldLines()) {
            if (line->Type() == EChatType::PlayerTalk) {
                EXPECT_NE(isChinese(line->Content()), english) << line->Content();
            }
        }
    }
}

TEST_F(ChatJourney, WhatAPersonWritesStaysAsItIsInEveryLanguage)
{
    StartAsVeteran({ .english = true });
    OtherPlayer bob(*this, "bob"), ann(*this, "ann"); // who read Chinese
    bob.Ask(3499, { { "v_1", 1 }, { "v_2", kWorld }, { "v_3", "好呀！" } });
    EXPECT_EQ(WorldLines().back()->Content(), "好呀！");
    bob.Ask(2114, { { "recipient_role_id", ann.Id() }, { "content", "Sure!" } });
    EXPECT_EQ(ann.Heard(2114).at(0).Get<std::string>("content"), "Sure!");
    EXPECT_EQ(bob.Ask(5002, { { "content", "So cute!" } })->Get<std::string>("Content"), "So cute!");
    EXPECT_EQ(bob.Ask(2009, { { "role_name", "Lovely!" } })->Get<std::string>("role_name"), "Lovely!");
    EXPECT_FALSE(ann.Ask(2009, { { "role_name", "Lovely!" } })) << "the name is taken";
}

TEST_F(ChatJourney, ACardLeadsToATalkWithItsPlayerOrSilencesHim)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    Event_SimpleInfomation card;
    // The card is the player's own with bob's id put in, which is enough for both of its buttons
    // used here.
    card.info = Util::GetSelfDisplayInfo();
    card.info->role_id = bob.Id();
    UI_Tips::Instance()->ShowPlayerSimpleInfomation(card, nullptr);
    Tap("私聊");
    Type("InputMsg", "hi");
    Tap("Bt_Send");
    EXPECT_EQ(bob.Heard(2114).size(), 1u);
    GoHome();

    UI_Tips::Instance()->ShowPlayerSimpleInfomation(card, nullptr);
    Shot("player-card");
    Tap("屏蔽信息");
    bob.Ask(3499, { { "v_1", 1 }, { "v_2", kWorld }, { "v_3", "spam" } });
    EXPECT_NE(WorldLines().back()->Content(), "spam");
    Restart();
    EXPECT_TRUE(PlayerSocial::Instance().blackDic.Contains(ToText(bob.Id())));
}

TEST_F(ChatJourney, TheSignatureShowsOnlyWhereSharingIsOn)
{
    StartAsVeteran();
    PlayerProfile::Instance().ShareUrl = "https://example.org/1";
    // The address is the same in both rounds, so OPEN_SHARE alone decides. The round with sharing
    // on comes last and leaves the sign up for the picture.
    for (const bool sharing : { false, true }) {
        GameDefines::OPEN_SHARE = sharing;
        UI_Tips::Instance()->SetSign(true);
        EXPECT_EQ(Shows("TextureQR"), sharing);
    }
    Wait(2);
    Shot("signature");
}
