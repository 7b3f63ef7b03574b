/*
 * Plays a ranked duel in which the opponent, bob, acts only through requests, and follows talk
 * both ways: a greeting sent, a second one held back, and a die rolled by each side. The battle
 * key read from bob's match message ties his requests to this duel and seeds the dice.
 */
#include "tests/versus/duel/DuelJourney.h"

#include "battle/flow/BattleSeed.h"
#include "engine/widget/Sprite.h"
#include "tests/journey/OtherPlayer.h"
#include "util/SeededRandom.h"

TEST_F(DuelJourney, TalkReachesTheOtherSideAndAMutedDieStillCounts)
{
    constexpr int kDie = 117;
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    Search();
    bob.Ask(2001, { { "battle_type", GameType::Rank } });
    const auto key = bob.Heard(1001).at(0).Get<std::string>("battle_key");
    const auto bobSays = [&](int id) { bob.Ask(1004, { { "battle_key", key }, { "send_msg_type", id } }); };
    bob.Ask(1000, { { "battle_key", key } });
    AwaitTurn();

    Tap("an_tl/FR_Head");
    Wait(0.3f);
    Shot("talk-menu");
    Tap("请多指教！");
    bobSays(107);
    EXPECT_EQ(bob.Heard(1004).at(0).Get<int>("receive_msg_type"), 2);
    Wait(0.3f);
    Shot("talk");
    Tap("an_tl/FR_Head");
    EXPECT_FALSE(Shows("BT_Emotion")) << "so soon after the last";

    Wait(2);
    Tap("an_tr/FR_Head");
    Tap("BT_Add");
    bobSays(kDie);
    EXPECT_FALSE(Shows("an_tr/talkClient_Emotion"));
    Tap("an_tl/FR_Head");
    Tap("BT_Emotion");
    Shot("emotions");
    int cell = 0;
    while (!At(Format("Emotions/grid/{0}/SP_Emotion", cell)).Get<Sprite>()->SpriteName().starts_with("Emotion_Bai")) {
        ++cell;
    }
    Tap(Format("Emotions/grid/{0}", cell));
    Wait(1.3f);
    // The dice are one sequence seeded by the key. Bob's muted die took the first number, so that
    // one is skipped; a second number of 9 would give 9 % 6 + 1 = 4.
    SeededRandom dice(BattleSeed::FromKey(key));
    dice.Next();
    EXPECT_EQ(At("an_tl/talkClient_Emotion/SP_Emotion").Get<Sprite>()->SpriteName(),
        Format("Emotion_BaiTouZi{0}", dice.Next() % 6 + 1));
}
