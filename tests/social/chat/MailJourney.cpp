/*
 * Plays through the player's mailbox from both ends: letters are put in on the server through
 * OnServer, then read, collected or deleted on the client by taps and checked in PlayerSocial and
 * PlayerWallet. StartAsVeteran comes first in each test, since the server code needs a player to
 * write to. The veteran may already have mail of his own, so some expected numbers include more
 * than the test sent. Where time matters the clock is moved by hand.
 */
#include "core/player/PlayerBag.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerWallet.h"
#include "core/player/SocialRecords.h"
#include "standin/Realm.h"
#include "standin/Rewards.h"
#include "standin/social/chat/Mail.h"
#include "tests/journey/OtherPlayer.h"
#include "util/room/Bag.h"

class MailJourney : public Journey { };

TEST_F(MailJourney, WhatDoesNotFitTheBagStaysAndDeletingItWarns)
{
    constexpr int kGear = 16101, kGearTab = static_cast<int>(PackType::Equipment);
    StartAsVeteran();
    // Leaves exactly one free slot in the equipment tab, too few for the two hats, so their letter
    // is the one that can't be emptied.
    PlayerBag::Instance().OwnEquipmentGrid = Util::GetPackCurNum(kGearTab) + 1;
    OnServer([&](Player& him) { Mail::Send(him, { .title = "Two hats", .items = { { kGear, 2 } } }); });
    const auto untaken = [&] {
        return std::ranges::count_if(PlayerSocial::Instance().GetMails(false),
            [](const auto& mail) { return !mail->mailRewards.empty() && !mail->HasGetAward; });
    };
    Tap("BT_Mail");
    Shot("mail");
    // While 2020 is refused, a tap on BT_Receive must change nothing, so both letters still count
    // as untaken. After AnswerAgain the same tap empties one and leaves the hats.
    Refuse(2020);
    Tap("BT_Receive");
    EXPECT_EQ(untaken(), 2);
    EXPECT_TRUE(Says("背包剩余格子不足"));
    AnswerAgain();
    Tap("BT_Receive");
    EXPECT_EQ(untaken(), 1);

    Restart();
    // Collecting doesn't mark a letter as read: one of the two has been emptied, yet both count
    // here until "Two hats" is opened.
    EXPECT_EQ(Read("BT_Mail/red_notice_obj/Label"), "2");
    Tap("BT_Mail");
    Tap("Two hats");
    EXPECT_EQ(Read("mail_detail/BT_Get"), "领取");
    Shot("mail-detail");
    Tap("mail_detail/BT_Close");
    GoHome();
    EXPECT_EQ(Read("BT_Mail/red_notice_obj/Label"), "1") << "only the other is unread";
    Tap("BT_Mail");
    Tap("BT_Delete");
    EXPECT_TRUE(Says("有1封的奖励还没领"));
    Shot("mail-delete");
    Tap("BT_Okay");
    EXPECT_TRUE(PlayerSocial::Instance().GetMails(false).empty());
}

TEST_F(MailJourney, ThePopUpOfAllLettersShowsOneSumOfDiamonds)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        // The two kinds of diamonds are merged into a single reward. This letter gives 4 + 7 = 11
        // of the 61 expected below; the other 50 come from the rest of the mail.
        Mail::Send(
            him, { .title = "Refund", .items = { { Rewards::kFreeDiamonds, 4 }, { Rewards::kPaidDiamonds, 7 } } });
    });
    const int64_t diamonds = PlayerWallet::Instance().RmbDiamond;
    Tap("BT_Mail");
    EXPECT_EQ(PlayerSocial::Instance().GetMails(false).front()->mailRewards.size(), 1u) << "so does the letter";
    Tap("BT_Receive");
    Wait(1);
    Shot("mail-all");
    EXPECT_TRUE(Says("61"));
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds + 61);
}

TEST_F(MailJourney, ALettersFifteenDaysBeginWhenItsReaderIsBack)
{
    StartAsVeteran();
    // Bob exists only inside the lambda, so each call is a fresh visit that ends on return.
    // Counting his letters is thereby also what makes him "back".
    const auto letters = [this] {
        OtherPlayer bob(*this, "bob");
        return std::ranges::count_if(bob.Ask(2018)->GetList(),
            [](const ActionParam& mail) { return mail.Get<std::string>("title") == "To Bob"; });
    };
    EXPECT_EQ(letters(), 0);
    Wait(1); // until the server knows that he has gone
    OnServer([](Player& him) {
        for (Player& player : him.realm.Players()) {
            if (!player.IsInvented() && player.id != him.id) {
                Mail::Send(player, { .title = "To Bob", .items = { { 80001, 1 } } });
            }
        }
    });
    // Sixteen days away don't cost him the letter, so the first visit finds 1. That visit starts
    // the fifteen days, and after sixteen more the second finds 0.
    for (const int expected : { 1, 0 }) {
        for (int day = 0; day < 16; ++day) {
            MoveClock(TimeSpan::FromSeconds(86400));
        }
        EXPECT_EQ(letters(), expected);
        Wait(1);
    }
}

TEST_F(MailJourney, AGiversGiftsWaitInOneLetterAmongTheMailUnlessHeIsAFriend)
{
    constexpr int kDays = 3;
    StartAsVeteran();
    for (int day = 0; day < kDays; ++day) {
        OnServer([](Player& him) {
            Mail::SendMore(him, { .title = "礼物", .from = "Ann", .items = { { 80001, 200 } } });
            Mail::SendMore(him, { .title = "礼物", .from = "Bob", .items = { { 80001, 200 } } });
        });
    }
    // A multimap keeps a second letter from the same giver as an entry of its own, so gifts that
    // weren't merged would fail the comparison. Three rounds of 200 make 600 for each giver.
    std::multimap<std::string, int> gifts;
    for (const auto& mail : PlayerSocial::Instance().GetMails(false)) {
        if (mail->mailTitle == "礼物") {
            gifts.emplace(mail->mailFrom, mail->mailRewards.at(0).count);
        }
    }
    EXPECT_EQ(gifts, (std::multimap<std::string, int> { { "Ann", 600 }, { "Bob", 600 } }));
}

TEST_F(MailJourney, TheServersLettersAreReadInThePlayersLanguage)
{
    StartAsVeteran({ .english = true });
    // The rank after the line break isn't part of the translated wording and has to come through
    // unchanged, as does the sender's name.
    OnServer(
        [](Player& him) { Mail::Send(him, { .title = "全服排行", .text = "你的名次：\n3", .from = "TinyCloud" }); });
    Tap("BT_Mail");
    Tap("Weekly ranking");
    EXPECT_EQ(Read("mail_detail/LB_Des"), "Your place:\n3");
    EXPECT_EQ(Read("mail_detail/LB_From"), "From TinyCloud");
}

TEST_F(MailJourney, ABadRewardCostsNeitherTheOthersNorTheMail)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        // Pushed straight to the client to get malformed text in. "81112,5" is kept whole, "x,1"
        // has no usable id and is dropped, and "1001,y" stays with a count of 0, which leaves two
        // rewards. The closing semicolon adds none.
        him.Push(2018,
            { { "Children_1",
                ActionParam::List { { { "mail_id", 7 }, { "mail_rewards_str", "81112,5;x,1;1001,y;" } } } } });
    });
    Settle();
    const auto& rewards = PlayerSocial::Instance().GetMailData(7)->mailRewards;
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[0].count, 5);
    EXPECT_EQ(rewards[1].itemID, 1001);
    EXPECT_EQ(rewards[1].count, 0);
}
