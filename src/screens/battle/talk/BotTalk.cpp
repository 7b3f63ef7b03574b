/*
 * Lets a robot opponent talk. An EID_AITalk event names a moment; AITalk drops replays, war modes
 * and many moments by chance, randomTalkID picks a talk that fits, and CommonTalk waits, asks the
 * server and then tells the event by which BattleTalk shows an enemy's bubble. Talk numbers are
 * those of BattleTalk, so 101 is emotion 1. Between moments only the generator for the choice and
 * the time of the last talk are kept.
 */
#include "screens/battle/talk/BotTalk.h"

#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/modes/GameModes.h"
#include "core/TimeEventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "engine/object/Clock.h"
#include "features/social/chat/Emotions.h"
#include "net/requests/CoopRequests.h"
#include "screens/battle/talk/BattleTalk.h"
#include "settings/GameConfige.h"
#include "util/Random.h"

namespace {

constexpr int kFirstRareEmotion = 125, kLastRareEmotion = 132;

/// For the player's emotions from `first` to `last`; the rest of `answers` is 0.
constexpr struct {
    int first, last;
    int answers[7];
} kEmotionAnswers[] = {
    { 101, 101, { 101 } },
    { 102, 103, { 107, 104, 114, 106, 115, 110, 116 } },
    { 104, 105, { 102, 103, 106, 107, 111 } },
    { 106, 106, { 109, 116, 104 } },
    { 107, 107, { 107, 106, 102, 112 } },
    { 108, 108, { 108, 106, 109, 114 } },
    { 109, 109, { 106, 104, 115, 110 } },
    { 110, 110, { 110, 106, 111, 113, 115 } },
    { 111, 111, { 106, 105, 107, 115 } },
    { 112, 112, { 104, 107, 113, 116 } },
    { 113, 113, { 113, 103, 106, 114, 120 } },
    { 114, 114, { 114, 101, 106, 115, 120 } },
    { 115, 115, { 115, 102, 108, 111, 120 } },
    { 116, 116, { 116, 101, 107, 113, 121 } },
    { 117, 117, { 117, 118, 106, 105, 124 } },
    { 118, 118, { 118, 117, 106, 124 } },
    { 119, 120, { 109, 110, 114, 119, 120 } },
    { 121, 123, { 121, 122, 123, 106, 113 } },
    { 124, 124, { 124, 113, 117 } },
    { kFirstRareEmotion, kLastRareEmotion, { 105, 107 } },
};

bool BotOwns(int talk)
{
    constexpr int kHighestAchievement = 10;
    // The first test drops the zeros that pad the answer rows. The robot's achievement level is
    // half its level, at most 10: level 9 gives 4, level 30 gives 10.
    return talk > 0
        && Util::IsEmotionUnlock(
            talk - BattleTalk::kEmotions, 0, std::min(PlayerBattle::Instance().enemyLevel / 2, kHighestAchievement));
}

/// Below 100 these are rows of the table of phrases, from 101 on emotions.
std::vector<int> AnswersTo(int talk)
{
    // These phrases have fixed answers that skip BotOwns. Other phrases match no row of the table
    // below, which starts at 101, and so get no answer.
    switch (talk) {
    case 1:
    case 6:
        return { 1, 3, 6 };
    case 3:
        return { 6, 1 };
    case 11:
        return { 11 };
    default:
        break;
    }
    std::vector<int> answers;
    for (const auto& row : kEmotionAnswers) {
        if (talk >= row.first && talk <= row.last) {
            std::ranges::copy_if(row.answers, std::back_inserter(answers), BotOwns);
        }
    }
    const bool rare = talk >= kFirstRareEmotion && talk <= kLastRareEmotion;
    // Runs downwards and stops at the first hit, so one rare emotion at most joins the list, the
    // highest the robot owns. To 127 it may answer 105, 107 or that one.
    for (int best = kLastRareEmotion; rare && best >= kFirstRareEmotion; --best) {
        if (BotOwns(best)) {
            answers.push_back(best);
            break;
        }
    }
    return answers;
}

std::vector<int> TalksAt(int kind, int otherTalk)
{
    constexpr int kFarewell = 11;
    switch (kind) {
    case EventAITalk::PlayerTalked:
        return AnswersTo(otherTalk);
    case EventAITalk::ItMissed:
        return { 3, 4, 12 };
    case EventAITalk::PlayerMissed:
        return { 7, 9, 10 };
    case EventAITalk::BattleStarts:
        return { 1, 2, 6, 8 };
    case EventAITalk::PlayerHit:
        return { 3, 4, 6, 12 };
    case EventAITalk::ItHit:
        return { 1, 7 };
    case kFarewell:
        return { 11 };
    // A kind without a case gives an empty list, which randomTalkID turns into 0: silence.
    default:
        return {};
    }
}

/// In a hundred; below 0: never. One player in five meets talkative robots, by his name.
int Talkativeness()
{
    const int battles = PlayerScores::Instance().SumBattleTimesFromBeginning();
    // Early battles ignore the name: below 4 the robot is silent, 4 gives 75, and 6 and 9 give 24.
    // Counts of 5, 7 and 8 go on to the name like the later ones.
    if (battles <= 4 || battles == 6 || battles == 9) {
        return battles < 4 ? -1 : battles == 4 ? 75 : 24;
    }
    uint32_t hash = 0;
    for (const char letter : PlayerProfile::Instance().Name) {
        // "AB" gives 65, then 65 * 31 + 66 = 2081. The cast keeps letters beyond ASCII the same
        // whether char is signed or not, and the remainder keeps the product well within 32 bits.
        hash = (hash * 31 + static_cast<uint8_t>(letter)) % 1'000'003;
    }
    return SeededRandom(static_cast<int32_t>(hash)).Next() % 100 < 20 ? 14 : 3;
}

float SecondsToThink(int kind)
{
    constexpr float 最短延迟 = 0.8f, 最大延迟 = 2.5f;
    // From 0 to about 1. At 0.5 an ordinary moment waits 0.8 + 0.5 * 1.7 = 1.65 seconds, an answer
    // to the player 2, and the greeting at the start 5.
    const float share = static_cast<float>(Util::RandomRange(0, 100)) / 100;
    switch (kind) {
    case EventAITalk::ItsTurnBegins:
        return share * 最短延迟;
    case EventAITalk::PlayerTalked:
        return 1.75f + share * 0.5f;
    case EventAITalk::BattleStarts:
        return 4 + share * 2;
    default:
        return 最短延迟 + share * (最大延迟 - 最短延迟);
    }
}

}

void BotTalk::Open()
{
    _chance = SeededRandom(DateTime::UtcNow().Second());
    Listen<&BotTalk::AITalk>(EID_AITalk);
}

int BotTalk::randomTalkID(int kind, SeededRandom& chance, int otherTalk)
{
    const std::vector<int> talks = TalksAt(kind, otherTalk);
    return talks.empty() ? 0 : talks[static_cast<size_t>(chance.Next()) % talks.size()];
}

void BotTalk::AITalk(Maybe<EventParam> param)
{
    // The draw must not exceed the talkativeness, so -1 lets none through, as draws start at 0.
    if (GameConfige::isReplay() || GameModes::Current().war || Util::RandomRange(100) > Talkativeness()) {
        return;
    }
    const EventAITalk& moment = *param.As<EventAITalk>();
    if (const int id = randomTalkID(moment.eventID, _chance, moment.enemyTalkID); id > 0) {
        CommonTalk(id, SecondsToThink(moment.eventID));
    }
}

/// It speaks when the server has answered, as a person's words would come.
void BotTalk::CommonTalk(int id, float delay)
{
    constexpr double 间隔时间 = 5;
    // The field starts at -10, so a talk is possible even at time 0.
    if (Clock::Now() - lastTalkTime < 间隔时间) {
        return;
    }
    // Noted when the talk is chosen, not when it is heard, so a second moment during the wait
    // cannot queue another talk.
    lastTalkTime = Clock::Now();
    auto talk = MakePtr<EventParamBattleTalk>();
    talk->id = id;
    const auto speak = [this, talk] {
        NetManager::RequestRobotActionAllowed({ this, [talk] { Tell(EID_ShowBattleEnemyTalk, talk); } });
    };
    TimeEventManager::Instance().InitTimeEvent(Self_Increase, delay, { this, speak })->Start();
}
