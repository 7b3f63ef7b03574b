/*
 * Checks when the client tells the server about its team: once after the start, once after a
 * change, and again after a refusal. Each test pushes a change from the server's side, waits for
 * the client to react and then looks at what the server holds or answers.
 */
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "standin/Player.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"

class TeamNewsJourney : public Journey {
protected:
    static constexpr int kSaveTeams = 2003;

    void ExpectTold(int times)
    {
        Wait(10);
        // The count runs on through the whole journey, so the second call expects 2, not 1.
        EXPECT_EQ(Asked(kSaveTeams), times);
        OnServer([](Player& him) { EXPECT_EQ(him.Power(), PlayerPower::Instance().GetPlayerPower()); });
    }
};

TEST_F(TeamNewsJourney, TheServerHearsOnceOfEachChangeAndNeverWithoutOne)
{
    StartAsVeteran();
    ExpectTold(1); // of his gear, his beast and all else that counts beside the bare units
    const int before = PlayerPower::Instance().GetPlayerPower();
    OnServer([](const Player& him) { him.Push(2631, { { "stage", 4 }, { "step", 0 } }); }); // talents
    ExpectTold(2);
    EXPECT_GT(PlayerPower::Instance().GetPlayerPower(), before);
}

TEST_F(TeamNewsJourney, WhoseTeamTheServerRefusesForAMomentCanBeChallengedSoon)
{
    StartAsVeteran();
    Wait(5);
    Refuse(kSaveTeams);
    OnServer([](const Player& him) { him.Push(2631, { { "stage", 4 }, { "step", 0 } }); }); // talents
    // The change falls into the refusal, so the server can only learn of it by a later try.
    Wait(3);
    AnswerAgain();
    Wait(10);
    OtherPlayer bob(*this, "bob");
    bob.Ask(2430, { { "InviteId", bob.Id() }, { "BeInvitedId", PlayerProfile::Instance().ID } });
    EXPECT_EQ(bob.Heard(2431).at(0).Get<int>("isFighting"), 0);
}
