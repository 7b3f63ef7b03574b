/*
 * Pays one reward for each survey that was filled in, by comparing two counts kept with the
 * player, and tells the client about both.
 */
#include "families/QuestionnaireAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "tables/ClientConfigTables.h"
#include "util/text/ServerText.h"

namespace {

// Counts, 0 to 2. Only the publisher's survey service could fill one in: the veteran has done the first.
constexpr std::string_view kSurveysFilled = "surveysFilled", kSurveysRewarded = "surveysRewarded";

void PushSurveys(Player& player)
{
    const int filled = player.Int(kSurveysFilled), rewarded = player.Int(kSurveysRewarded);
    // Each count goes out as two marks: 1 becomes true and false, 2 becomes true and true.
    player.Push(5048, { { "AnswerQuest", filled > 0 }, { "AnswerQuest2", filled > 1 } });
    player.Push(5026, { { "state", rewarded > 0 }, { "state2", rewarded > 1 } });
}

ActionParam TakeSurveyReward(Call& call)
{
    constexpr int kRewardSetting = 30042;
    Player& player = call.Who();
    // With one filled and none rewarded this passes once; then 1 < 1 fails.
    Require(player.Int(kSurveysRewarded) < player.Int(kSurveysFilled));
    const IntLists reward = ServerText::Entries(Need(Rules::Find<TableClientConfig>(kRewardSetting)).value, 2);
    // Raised before PushSurveys, which reads it again.
    player.Add(kSurveysRewarded, 1);
    player.Set("hasQuestAward", true);
    Rewards::Present(call, Rewards::FromTable(reward));
    PushSurveys(player);
    return {};
}

}

void AddQuestionnaireAnswers(Answers& answers)
{
    answers.Add(5049, TakeSurveyReward);
    answers.onTell += PushSurveys;
    answers.onVeteran += [](Player& player) { player.Set(kSurveysFilled, 1); };
}
