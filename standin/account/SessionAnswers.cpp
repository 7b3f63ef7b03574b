/*
 * Answers a time request with the server's current ticks and an online count with a fixed 1.
 */
#include "families/SessionAnswers.h"
#include "standin/Answers.h"

void AddSessionAnswers(Answers& answers)
{
    answers.Add(2119, [](Call&) -> ActionParam { return { { "server_time", ServerTime::Now().Ticks() } }; });
    answers.Add(2015, [](Call&) -> ActionParam { return { { "online_count", 1 } }; });
    answers.Accept({ 2044, 2217, 3003, 3450 });
}
