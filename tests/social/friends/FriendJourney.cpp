/*
 * Plays friendship between the player at the screen and others who speak to the same server
 * directly. An OtherPlayer sends numbered messages with Ask and shows with Heard what has reached
 * him, so a case can check both ends of an exchange. OnServer reads or changes the server's
 * records; the client learns of such a change only by a request or a restart, which is why Settle,
 * Wait or Restart stands before the checks. Refuse, Ignore and Deliver disturb the answers, to
 * show what the client does in the meantime.
 */
#include "app/LoginScene.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerWallet.h"
#include "core/player/SocialRecords.h"
#include "engine/input/ClickListener.h"
#include "engine/object/Node.h"
#include "engine/widget/Sprite.h"
#include "features/social/FriendSystemManager.h"
#include "features/social/FriendVisitManager.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/FriendRequests.h"
#include "standin/Realm.h"
#include "standin/room/Units.h"
#include "standin/shops/stores/Stores.h"
#include "standin/social/friends/Friends.h"
#include "standin/versus/duel/Duels.h"
#include "tables/modes/ModeShopTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/WhyLit.h"
#include "util/battle/BattleStart.h"

class FriendJourney : public Journey {
protected:
    // The name is written through a captured reference and returned right after, so OnServer has
    // to have run the lambda by then. The id must belong to a player of the realm, as the result
    // of Find is dereferenced unchecked.
    std::string NameOf(int id)
    {
        std::string name;
        OnServer([&](Player& me) { name = me.realm.Find(id)->Name(); });
        return name;
    }
    // Makes the friendship directly on the server, without application and consent. The client is
    // not told by that, so its list is requested anew and awaited; callers may read server_friends
    // at once.
    void Befriend(int id)
    {
        OnServer([&](Player& me) { Friends::Make(me, *me.realm.Find(id)); });
        NetManager::RequestFriendsList();
        Settle();
    }
};

TEST_F(FriendJourney, WhoWantsNoRequestsGetsNone)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob"), ann(*this, "ann");
    // With 0 bob is answered 2 and ann hears nothing; with 1 he gets another answer and she hears
    // of one application.
    for (const int wanted : { 0, 1 }) {
        ann.Ask(2091, { { "is_show_province", 1 }, { "is_show_addfriend_msg", wanted } });
        constexpr int kRefused = 2;
        const auto reply = bob.Ask(2075, { { "target_role_id", ToText(ann.Id()) } });
        EXPECT_EQ(reply->Get<int>("isAgree") == kRefused, wanted == 0);
        EXPECT_EQ(std::ssize(ann.Heard(2075)), wanted);
    }
}

TEST_F(FriendJourney, ThatThereIsNobodyToRecommendIsntSaidBeforeTheAnswer)
{
    constexpr int kRecommend = 2084;
    StartAsVeteran();
    Tap("BT_Friend");
    // With the request left unanswered the list is empty merely because nothing is known yet. The
    // message may appear only when the client has given up waiting, which 21 seconds cover.
    Ignore(kRecommend);
    Tap("BT_Add");
    EXPECT_FALSE(Says("暂时没有可推荐的人"));
    Wait(21);
    EXPECT_TRUE(Says("暂时没有可推荐的人")) << "no answer comes any more";
}

TEST_F(FriendJourney, SearchApplyWriteGiveVisitAndDelete)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    const std::string name = NameOf(bob.Id());
    Tap("BT_Friend");
    Tap("BT_Add");
    Shot("friends-add");
    Type("Add_PS/Input", ToText(bob.Id()));
    Tap("Bt_Search");
    Tap("Rec_List/HeadIconRoot");
    Tap("UI_PlayerInformation/BT_Close");
    EXPECT_TRUE(Says("搜索结果")) << "what he has found is still there";
    Tap("Btn_Add");
    // Without the application having reached bob his consent below would prove nothing, so the
    // case ends here if it is missing.
    ASSERT_EQ(bob.Heard(2075).size(), 1u);
    ASSERT_TRUE(bob.Ask(2011, { { "role_id", PlayerProfile::Instance().ID } }));
    EXPECT_TRUE(PlayerSocial::Instance().IsFriend(bob.Id()));
    // From here bob is away. The words and the gift are sent to him in his absence, and he finds
    // them when he connects again as back.
    bob.HangUp();
    Wait(1);

    Tap("BT_FR");
    ScrollTo("Contacts", name);
    Tap(name);
    Type("InputMsg", "see you soon");
    Tap("Bt_Send");
    Tap(name + "/BT_Give");
    EXPECT_FALSE(PlayerSocial::Instance().CanGiveMoneyToPlayerToday(bob.Id()));
    Shot("friends-talk");
    OtherPlayer back(*this, "bob");
    const auto lines = back.Heard(2114);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0].Get<std::string>("content"), "see you soon");
    // The gift arrives as a mail that names its giver. The last mail of the list is taken, so the
    // list must not be empty.
    const auto mails = back.Ask(2018)->GetList();
    EXPECT_EQ(mails.back().Get<std::string>("mail_from"), PlayerProfile::Instance().Name);

    Tap("BT_Visit");
    WaitFor("BT_Leave");
    Wait(3);
    EXPECT_EQ(Read("an_top_left/FR_Head/LB_Name"), name);
    EXPECT_FALSE(Shows("BT_Bag"));
    Shot("friends-visit");
    Tap("FriendStrip/BT_Visit");
    // Both yards have a leave button, so that alone would be true at once, still in bob's yard.
    // Only the changed name shows that the next one has come.
    WaitUntil("the next yard", [&] { return Shows("BT_Leave") && Read("an_top_left/FR_Head/LB_Name") != name; });
    Wait(3);
    Shot("friends-visit-invented");
    Tap("BT_Leave");

    Tap("ButtonGrid/BT_Friend");
    Tap("BT_FR");
    ScrollTo("Contacts", name);
    // Sliding the contact to the left uncovers its delete button, which is tapped below once the
    // movement has had time to end.
    DragBy("Contacts/" + name, { -60, 4 });
    Wait(0.3f);
    Shot("friends-slid");
    Tap("Contacts/FR_Delete");
    Tap("确定");
    EXPECT_FALSE(PlayerSocial::Instance().IsFriend(bob.Id()));
    // The friendship ends on both sides: bob is told of it, too.
    EXPECT_EQ(back.Heard(2012).size(), 1u);
}

TEST_F(FriendJourney, TheLastPlaceIsForTheFirstOfTheApplicants)
{
    constexpr int kNobody = 100'000, kMostFriends = 100;
    StartAsVeteran();
    // The veteran has applicants from the start. Without clearing them one of those could take the
    // last place before ann.
    OnServer([](Player& me) { me.State<Friends::Circle>().applicants.clear(); });
    Restart();
    OtherPlayer bob(*this, "bob"), ann(*this, "ann");
    // The order decides the case: ann applies first, so the one free place has to become hers.
    for (OtherPlayer* each : { &ann, &bob }) {
        each->Ask(2075, { { "target_role_id", ToText(PlayerProfile::Instance().ID) } });
    }
    OnServer([](Player& me) {
        // Fills the circle up to 99 of 100. Each new id is derived from the size, which grows with
        // every insertion, so none repeats: with 5 friends the next are 100005, 100006 and so on.
        // A repeated id would leave the size as it is and the loop would not end.
        for (std::set<int>& friends = me.State<Friends::Circle>().friends; friends.size() < kMostFriends - 1;) {
            friends.insert(kNobody + static_cast<int>(friends.size()));
        }
    });
    Tap("BT_Friend");
    Tap("BT_Ask");
    Tap("Ask_PS/BT_AddAll");
    OnServer([&](Player& me) {
        EXPECT_TRUE(Friends::Are(me, ann.Id()));
        EXPECT_FALSE(Friends::Are(me, bob.Id()));
        // Made-up friends have ids from kNobody upwards, so this removes them and keeps ann and
        // the others.
        std::erase_if(me.State<Friends::Circle>().friends, [](int id) { return id >= kNobody; });
    });
}

TEST_F(FriendJourney, AFriendsNewNameShowsAtOnce)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    Befriend(bob.Id());
    ASSERT_TRUE(bob.Ask(2009, { { "role_name", "Bobby" } }));
    Settle();
    const auto& friends = PlayerSocial::Instance().server_friends;
    // Exactly one: the friend's entry takes the new name, and no second entry is added beside it.
    EXPECT_EQ(std::ranges::count(friends, "Bobby", [](const auto& each) { return each->name; }), 1);
}

TEST_F(FriendJourney, WhoFightsIsShownSoInEveryList)
{
    constexpr int kFriend = 503;
    StartAsVeteran();
    // Puts the friend among the recent contacts as well, so that both lists have a row for him.
    NetManager::RequestAddRecentChatList(kFriend, {});
    Settle();
    // The order matters: the second round ends the duel which the first has begun.
    for (const bool fights : { true, false }) {
        OnServer([&](Player& me) {
            if (Player& him = *me.realm.Find(kFriend); fights) {
                Duels::StartAgainstAbsent(him, me, { .type = GameType::Relex });
            } else {
                Duels::Leave(him);
            }
        });
        NetManager::RequestFriendsList();
        Settle();
        Tap("BT_Friend");
        Tap("BT_FR");
        for (const char* list : { "FR_PS/BT_Friend", "FR_PS/BT_Recent" }) {
            Tap(list);
            ScrollTo("Contacts", NameOf(kFriend));
            EXPECT_EQ(At(NameOf(kFriend) + "/SP_Online").Get<Sprite>()->SpriteName(),
                fights ? "UI_FriendNew_InBattle" : "UI_FriendNew_Online")
                << list;
        }
        // The recent contacts were chosen last. Going to another tab and back must select the
        // friends again.
        Tap("BT_Add");
        Tap("BT_FR");
        EXPECT_TRUE(Shows("FR_PS/BT_Friend/SP_Selected")) << "the screen's tab leads to the friends";
        // The next round starts with the button on the home screen.
        GoHome();
    }
}

TEST_F(FriendJourney, TheWishOfAFriendsAnimalIsMetOnce)
{
    StartAsVeteran();
    Tap("BT_Diary");
    Shot("friends-guests");
    Tap("VisitScrollView/0/BT_Visit");
    WaitFor("BT_Leave");
    EXPECT_FALSE(Read("an_top_left/FR_Head/LB_Exp").starts_with("0/"));
    ASSERT_EQ(FriendVisitManager::friendInteractionInfo->passivityList.size(), 1u);
    OnServer([](const Player& me) {
        for (const ActionParam& fighter : me.realm.Find(503)->List(Units::kAnimals)) {
            // Every animal the friend has on the server needs an entry in the client's table, or
            // the yard could not show it.
            EXPECT_TRUE(FriendVisitManager::GetActorTypeData(NumberOf(fighter, "typeId"))) << "his team lives with him";
        }
    });
    const int64_t gold = PlayerWallet::Instance().Money;
    Wait(2);
    // Meeting the wish takes time: the thanks are pictured after 3.4 seconds, and the message
    // about the gain is expected after 4.6.
    Tap("Needs");
    Wait(3.4f);
    Shot("friends-thanks");
    Wait(1.2f);
    EXPECT_TRUE(Says("获得了"));
    EXPECT_FALSE(Shows("Needs"));
    const auto& friends = PlayerSocial::Instance().server_friends;
    // The search result is dereferenced without comparing it to the end, so 503 has to be among
    // the friends.
    EXPECT_TRUE((*std::ranges::find(friends, 503, [](auto& each) { return each->id; }))->petPassivityList.empty());
    // Asks once more for a wish that is already met. Gold is compared only after this, so a second
    // payment would show: the gain has to stay 500 and the count of helps 1.
    NetManager::RequestFriendPassivity(503, 10025, 0);
    Wait(1);
    EXPECT_EQ(PlayerWallet::Instance().Money - gold, 500);
    EXPECT_EQ(FriendVisitManager::helpFrinedCount, 1);
    // Fetches the yard's data again, so the count must come from what the server has kept and not
    // from what the client remembered.
    NetManager::RequestFriendInteractionInfo(503, "");
    Wait(1);
    EXPECT_EQ(FriendVisitManager::friendInteractionInfo->beHelpCount, 1) << "also after he has left and come back";
}

TEST_F(FriendJourney, AFriendsYardShowsTheDecorationsThatHeOwns)
{
    constexpr int kFriend = 503;
    StartAsVeteran();
    OnServer([](Player& me) {
        const auto& lantern = *TableAchieveShop::Instance()[2];
        // The lantern is given to the friend and not to the player. As the player's own yard
        // doesn't show it beforehand, seeing it later proves that the friend's belongings are
        // drawn.
        Stores::Count(*me.realm.Find(kFriend), Stores::kDecorations, lantern.id, lantern.limits);
    });
    EXPECT_FALSE(Shows("Decoration_Lantern"));
    NetManager::RequestFriendInteractionInfo(kFriend, "");
    WaitFor("BT_Leave");
    Wait(2);
    DragBy("ScrollView", { 900, 0 });
    Wait(1);
    Shot("friends-decorations");
    EXPECT_TRUE(Shows("Decoration_Kite")) << "which everybody has";
    EXPECT_TRUE(Shows("Decoration_Lantern"));
    // Neither given to the friend nor common to all, so a yard that simply drew every decoration
    // would fail here.
    EXPECT_FALSE(Shows("Decoration_Windmill"));
}

TEST_F(FriendJourney, AGuestMayLeaveWhileTheAnimalsAppear)
{
    StartAsVeteran();
    // About 29 visits, each left 0.04 seconds later than the one before, so that the departure
    // falls into different moments of the animals' appearance.
    for (float seconds = 0.04f; seconds < 1.2f; seconds += 0.04f) {
        NetManager::RequestFriendInteractionInfo(503, "");
        WaitUntil("the friend's yard", [&] { return Shows("BT_Leave"); });
        Wait(seconds);
        Node& leave = At("BT_Leave");
        // Calls the listener itself instead of Tap, so the click comes right after the chosen
        // time.
        leave.Get<ClickListener>()->onClick(leave);
        WaitUntil("one's own yard", [&] { return Shows("BT_Bag"); });
    }
}

TEST_F(FriendJourney, AnApplicationWaitsUntilTheFriendshipIsMade)
{
    StartAsVeteran();
    Tap("BT_Friend");
    Shot("friends-applications");
    // While the server refuses the consent, the application must stay: all three are still listed
    // after the tap.
    Refuse(2011);
    Tap("BT_Agree[0]");
    EXPECT_EQ(Count("BT_Agree"), 3);
    AnswerAgain();
    Tap("BT_Agree[0]");
    // The first row is another applicant now, since the accepted one has gone. Of three
    // applications one is accepted and one refused, so one is left after the restart, when the
    // lists come from the server.
    Tap("BT_Refuse[0]");
    Restart();
    EXPECT_TRUE(PlayerSocial::Instance().IsFriend(511));
    EXPECT_FALSE(PlayerSocial::Instance().IsFriend(532));
    EXPECT_EQ(PlayerSocial::Instance()._requestAddFriendList.size(), 1u);
}

TEST_F(FriendJourney, WhoAcceptsAllSeesTheListEmptyAtOnce)
{
    StartAsVeteran({ .english = true });
    Tap("BT_Friend");
    Refuse(2011);
    Tap("BT_AddAll");
    EXPECT_EQ(Count("BT_Agree"), 3) << "nobody is lost";
    AnswerAgain();
    // With late answers a list that is empty after 0.1 seconds was emptied by the client itself.
    // The 20 seconds below let the answers arrive, and they must not bring anybody back.
    Deliver(Delivery::Late);
    Node& all = At("BT_AddAll");
    all.Get<ClickListener>()->onClick(all);
    Wait(0.1f);
    EXPECT_EQ(Count("BT_Agree"), 0);
    Wait(20);
    EXPECT_TRUE(PlayerSocial::Instance()._requestAddFriendList.empty());
    Shot("friends-all-accepted");
}

TEST_F(FriendJourney, GiftsGoOutOnceADayAndAreCollected)
{
    StartAsVeteran({ .english = true });
    Tap("BT_Friend");
    Tap("BT_FR");
    Tap("BT_Re");
    EXPECT_FALSE(PlayerSocial::Instance().CanGiveMoneyToPlayerToday(503));
    const int64_t gold = PlayerWallet::Instance().Money;
    Tap("BT_Ge");
    // Five friends, one of them away, leave four gifts of 200, together 800, and the pop-up shows
    // the sum.
    EXPECT_EQ(PlayerWallet::Instance().Money - gold, 4 * 200) << "one of the five is away";
    EXPECT_EQ(Read("UI_Get/LB_Num"), "x800") << "in one pop-up";
    // On another day the same friend may be given to again.
    SetClock("2027-01-05 05:01");
    Wait(2);
    EXPECT_TRUE(PlayerSocial::Instance().CanGiveMoneyToPlayerToday(503));
}

TEST_F(FriendJourney, EveryContactGetsGiftsStrangersGetNone)
{
    constexpr int kStranger = 540, kContact = 541, kFriend = 503;
    StartAsVeteran();
    NetManager::RequestAddRecentChatList(kContact, {});
    NetManager::RequestAddRecentChatList(kFriend, {});
    Settle();
    Tap("BT_Friend");
    Tap("BT_FR");
    Tap("FR_PS/BT_Recent");
    EXPECT_EQ(Count("Contacts/BT_Give"), 2) << "the built-in friend needs none";
    // The client asks for three at once, a stranger among them. Only the contact and the friend
    // may be noted as given to, in the order of the request: "541,503".
    NetManager::RequestGiveFreeMoney(Format("{0},{1},{2}", kStranger, kContact, kFriend));
    Settle();
    EXPECT_EQ(PlayerSocial::Instance().TodayGavePlayerMoneyIDs, Format("{0},{1}", kContact, kFriend));
}

TEST_F(FriendJourney, WhoBecomesAFriendIsBlockedNoMore)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    NetManager::RequestAddBlackList(bob.Id(), "");
    Settle();
    Befriend(bob.Id());
    EXPECT_TRUE(PlayerSocial::Instance().blackDic.Empty());
    // A message from a blocked player would not tell whether the block is gone; this one must
    // count as new.
    bob.Ask(2114, { { "recipient_role_id", PlayerProfile::Instance().ID }, { "content", "hi" } });
    EXPECT_TRUE(FriendSystemManager::Instance().IsHaveNewMsg(bob.Id()));
}

TEST_F(FriendJourney, ARemovedContactStaysAwayUntilSomebodyWrites)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob"), ann(*this, "ann");
    for (const int id : { bob.Id(), ann.Id() }) {
        FriendSystemManager::Instance().SetChatMessage(id, "hi", true, PrivateTalkInfo::ChatType::Chat);
    }
    Settle();
    // Leaves an unread message from bob before he is removed, so the removal has to hold even for
    // a contact with news.
    bob.Ask(2114, { { "recipient_role_id", PlayerProfile::Instance().ID }, { "content", "unread" } });
    NetManager::RequestDeleteRecentChatList(bob.Id());
    Restart();
    // The answer is true for ann, who is still a contact, and false for bob, who was removed. His
    // talk itself outlasts the removal.
    EXPECT_TRUE(FriendSystemManager::Instance().AddRecentManTemp(ann.Id()));
    EXPECT_FALSE(FriendSystemManager::Instance().AddRecentManTemp(bob.Id()));
    EXPECT_TRUE(PlayerSocial::Instance().PrivateTalkInfoDic.Contains(bob.Id())) << "their talk is kept";
}

TEST_F(FriendJourney, WhoHasWrittenComesFirst)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    Befriend(bob.Id());
    // The text looks like markup for bold letters and has to appear exactly as it was written.
    bob.Ask(2114, { { "recipient_role_id", PlayerProfile::Instance().ID }, { "content", "[b]hi" } });
    Tap("BT_Friend");
    Tap("BT_FR");
    // Place 0 is held by somebody else, so the first place a writer can reach is 1.
    EXPECT_EQ(PlayerSocial::Instance().server_friends.at(1)->id, bob.Id());
    Tap(NameOf(bob.Id()));
    EXPECT_TRUE(Says("[b]hi"));
    EXPECT_FALSE(FriendSystemManager::Instance().IsHaveNewMsg());
}

TEST_F(FriendJourney, WordsReachWhomTheyAreTypedFor)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob"), ann(*this, "ann");
    for (OtherPlayer* each : { &ann, &bob }) {
        Befriend(each->Id());
        each->Ask(2114, { { "recipient_role_id", PlayerProfile::Instance().ID }, { "content", "hi" } });
    }
    Tap("BT_Friend");
    Tap("BT_FR");
    Tap("FR_PS/BT_Recent");
    Tap("Contacts/" + NameOf(bob.Id()));
    Type("InputMsg", "for bob");
    // Changing the contact puts the typed words aside for bob. Ann's field is empty, so sending
    // now must send nothing.
    Tap("Contacts/" + NameOf(ann.Id()));
    Tap("Bt_Send");
    EXPECT_TRUE(ann.Heard(2114).empty());
    Type("InputMsg", "for ann");
    // Now each of the two has words of his own waiting. Sending with bob chosen must take his and
    // leave ann's unsent.
    Tap("Contacts/" + NameOf(bob.Id()));
    Tap("Bt_Send");
    EXPECT_TRUE(ann.Heard(2114).empty());
    EXPECT_EQ(bob.Heard(2114).at(0).Get<std::string>("content"), "for bob");

    // The refusal comes late, when ann is already chosen. The unsent words must return to bob's
    // field and must not replace those waiting for ann.
    Refuse(2114);
    Deliver(Delivery::Late);
    Type("InputMsg", "bob again");
    Tap("Bt_Send");
    Tap("Contacts/" + NameOf(ann.Id()));
    Wait(16);
    EXPECT_EQ(Read("InputMsg"), "for ann");
    Tap("Contacts/" + NameOf(bob.Id()));
    EXPECT_EQ(Read("InputMsg"), "bob again");
}

TEST_F(FriendJourney, AFightLeavesTheDotOfAnUnreadMessageLit)
{
    StartAsVeteran();
    Tap("BT_Friend");
    Tap("BT_Hot"); // which has a dot of its own every day
    GoHome();
    EXPECT_FALSE(Shows("BT_Friend/red_notice_obj"));
    OtherPlayer bob(*this, "bob");
    bob.Ask(2114, { { "recipient_role_id", PlayerProfile::Instance().ID }, { "content", "hi" } });
    WaitFor("BT_Friend/red_notice_obj");
    // A lit dot alone could have another cause, so the reason is checked before the fight.
    EXPECT_EQ(WhyLit("BT_Friend"), "messages");

    Open(UIID_DailyChallenge);
    Tap("FR_LeftButton/3");
    Tap("Stages/0/BT_5_Battle");
    WinBattle();
    Tap("WinDailyChallenge/10_bg");
    GoHome();
    EXPECT_TRUE(Shows("BT_Friend/red_notice_obj"));
}

TEST_F(FriendJourney, AMessageInAFightLeadsToTheFriends)
{
    StartAsVeteran();
    Tap("BT_Friend");
    Tap("BT_Hot"); // else they wait for him already
    OtherPlayer bob(*this, "bob");
    Util::LoadPVEBattleScene(1);
    // The message is to arrive while the battle is running, so it is sent only when the player's
    // turn has come.
    AwaitTurn();
    bob.Ask(2114, { { "recipient_role_id", PlayerProfile::Instance().ID }, { "content", "hi" } });
    Tap("an_left/MyFriend");
    EXPECT_EQ(Top(), FriendView);
}

TEST_F(FriendJourney, NothingOfTheContactsIsLeftAfterLogout)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    bob.Ask(2114, { { "recipient_role_id", PlayerProfile::Instance().ID }, { "content", "hi" } });
    Settle();
    // These two make sure that there is something to lose; otherwise the empty lists after the
    // logout would prove nothing.
    ASSERT_TRUE(FriendSystemManager::Instance().AddRecentManTemp(bob.Id()));
    ASSERT_FALSE(FriendVisitManager::visitLogInfoList.empty());
    MakePtr<LoginScene>()->Load();
    WaitUntil("the login", [&] { return Top() == UIID_Login; });
    // The managers and static lists live longer than a scene, so loading the login does not empty
    // them by itself. What is left would be shown to the next player.
    EXPECT_FALSE(FriendSystemManager::Instance().IsHaveNewMsg());
    EXPECT_TRUE(FriendSystemManager::Instance().RecentMans.empty());
    EXPECT_TRUE(
        PlayerSocial::Instance().server_friends.empty() && PlayerSocial::Instance()._requestAddFriendList.empty());
    EXPECT_TRUE(FriendVisitManager::visitLogInfoList.empty());
}

TEST_F(FriendJourney, AFriendFightsFromTheBeginningOfADuelToItsEndAlsoAgainstTheProgram)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    Befriend(bob.Id());
    // Settles first and searches the list anew at each call, so it reads the present entry and not
    // one kept from before.
    const auto fights = [&] {
        Settle();
        const auto& friends = PlayerSocial::Instance().server_friends;
        return (*std::ranges::find(friends, bob.Id(), [](auto& each) { return each->id; }))->fighting;
    };
    std::string key;
    OnServer([&](Player& me) {
        // The key made with the duel goes into both of bob's messages and ties them to it. He
        // counts as fighting until the second, which carries the result.
        key = Duels::StartAgainstAbsent(*me.realm.Find(bob.Id()), me, { .type = GameType::Relex }).terms.key;
    });
    bob.Ask(1017, { { "battle_key", key }, { "user_id", bob.Id() } });
    EXPECT_TRUE(fights());
    bob.Ask(1005, { { "battle_key", key }, { "battle_result", 0 } });
    EXPECT_FALSE(fights());
}

TEST_F(FriendJourney, HelpBeyondTheDaysThanksIsGivenForNothing)
{
    StartAsVeteran();
    // Sets the day's helps to 5. The sixth is still counted but brings no gold, while the same
    // request pays 500 when the day's count is low.
    OnServer([](Player& him) { him.Set("friendsHelped", 5); });
    Restart();
    EXPECT_EQ(FriendVisitManager::helpFrinedCount, 5);
    const int64_t gold = PlayerWallet::Instance().Money;
    NetManager::RequestFriendPassivity(503, 10025, 0);
    Settle();
    EXPECT_EQ(FriendVisitManager::helpFrinedCount, 6);
    EXPECT_EQ(PlayerWallet::Instance().Money, gold);
}
