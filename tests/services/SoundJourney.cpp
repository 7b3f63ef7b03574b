/*
 * Starts a game as a veteran and checks through AudioManager which music plays in a fight and how
 * long a sound lasts.
 */
#include "app/GameRoot.h"
#include "net/requests/FriendRequests.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/GameType.h"
#include "tests/journey/Journey.h"

class SoundJourney : public Journey { };

TEST_F(SoundJourney, AFightHasItsMusicWhateverScreenItLeaves)
{
    constexpr int kFriend = 514, kOfFights = 5;
    StartAsVeteran();
    Open(UIID_Beast);
    NetManager::RequestInvateIntoFight(kFriend, GameType::FriendBattle, true, false);
    AwaitTurn();
    EXPECT_EQ(AudioManager::Instance().CurrentBGM()->_id, kOfFights);
}

TEST_F(SoundJourney, ASoundIsHeardOutHoweverFastTheGameRuns)
{
    constexpr int kFanfare = 187; // of 1.5 seconds
    StartAsVeteran();
    GameConfige::GameTimeScalRate = 2.2f;
    GameRoot::SetTimeScale(1);
    AudioManager::Instance().play(kFanfare);
    // The two waits bracket the 1.5 seconds. Were the length divided by 2.2, the sound would end
    // after about 0.7 and fail the first check.
    Wait(1);
    EXPECT_TRUE(AudioManager::Instance().GetSFX(kFanfare));
    Wait(1);
    EXPECT_FALSE(AudioManager::Instance().GetSFX(kFanfare));
}
