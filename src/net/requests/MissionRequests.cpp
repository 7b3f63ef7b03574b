/*
 * Reports progress on missions and claims their awards. Reports mostly go through RequestQuietly
 * and claims through Request; where one message number serves both, a value in the message tells
 * them apart and the sender is chosen to match. That makes 0 a meaningful count in several places,
 * so it must not be sent by accident. Batches of reports are packed into a single text by
 * ProgressText or into parallel lists for achievements.
 */
#include "net/requests/MissionRequests.h"

#include "features/RequestRecords.h"
#include "features/missions/AchievementManager.h"
#include "features/missions/MissionManager.h"
#include "net/requests/Request.h"

namespace {

// Each report ends with its own semicolon, which is why the separator is empty. Mission 12 at step
// 1 and mission 15 at step 3 with param1 2 give "12,1,0,0;15,3,2,0;".
std::string ProgressText(const std::vector<RequestInfo>& reports)
{
    return Joined(reports, "",
        [](const RequestInfo& i) { return Format("{0},{1},{2},{3};", i.missionId, i.step, i.param1, i.param2); });
}

}

// Sign-in and reward notices

void NetManager::Signin(int signinType, int index)
{
    Request(2022, { { "signinType", signinType }, { "index", index } });
}

void NetManager::RequestSignInInfo() { RequestQuietly(2023); }

void NetManager::SigninVip(int id) { Request(5053, { { "id", id } }); }

void NetManager::RequestGetEveryDayReward() { Request(2037); }

void NetManager::RequestSeenRewardMsg() { RequestQuietly(2031); }

void NetManager::RequestCheckNotSeenRewards() { Request(2215); }

// Missions and achievements. Progress is reported quietly: a battle ends with dozens of reports, and their mask would
// swallow the first tap on its result.

void NetManager::RequestGetMissionData() { Request(2041); }

void NetManager::RequestUpdateMissionProgress(int id, int counts)
{
    Request(2042, { { "mission_id", id }, { "counts", counts } });
}

// Keys are achievements and values their counts, where 0 claims an award and another value reports
// progress. One entry with progress is enough to send the whole batch quietly; if all are 0, or
// there are none, it goes through Request.
void NetManager::RequestUpdateAchievemnetProgress(const Dict<int, int>& dic)
{
    using Entry = Dict<int, int>::Entry;
    // The two lists match by position, so both must walk the same dictionary unchanged. Entries 5
    // with 1 and 8 with 0 become "5,8" and "1,0".
    const ActionParam param { { "idStr", Joined(dic, ",", [](const Entry& e) { return e.key; }) },
        { "countStr", Joined(dic, ",", [](const Entry& e) { return e.value; }) } };
    auto send = &Request; // an award is claimed
    for (const Entry& entry : dic) {
        if (entry.value != 0) {
            // Only achievements with progress are passed on for display, and that happens before
            // the message leaves.
            AchievementManager::Instance().UpdateToCheckDisplayFinishDic(entry.key);
            send = &RequestQuietly;
        }
    }
    send(2043, param, {});
}

void NetManager::RequestCheckAddMission() { RequestQuietly(2080); }

void NetManager::RequestDelateMission(int id) { RequestQuietly(2086, { { "id", id } }); }

void NetManager::RequestRefreshMission(int id) { Request(2143, { { "id", id } }); }

void NetManager::RequestRefreshEveryDayKillAniMission(int counts)
{
    // A count of 0 must not go out, because 2182 with 0 is the claim sent by
    // RequestGetEveryDayKillAniMissionAward.
    if (counts != 0) {
        RequestQuietly(2182, { { "killCounts", counts } });
    }
}

void NetManager::RequestGetEveryDayKillAniMissionAward() { Request(2182, { { "killCounts", 0 } }); }

// The type decides the sender as well as the content: kReport goes out quietly, any other type
// through Request.
void NetManager::RequestUpdateDailyMission(int type, int missionId, int step, int extraParam)
{
    const auto send = type == MissionManager::kReport ? &RequestQuietly : &Request;
    send(2417, { { "missionType", type }, { "missionId", missionId }, { "step", step }, { "extraParam", extraParam } },
        {});
}

void NetManager::RequestDailyMissionAward(int livenessId, int isGuide)
{
    Request(2418, { { "livenessId", livenessId }, { "isGuide", isGuide } });
}

void NetManager::RequestMainMissionAward(int missionId) { Request(2497, { { "missionId", missionId } }); }

void NetManager::SyncTaskProgress(int missionType, int step, int param, bool reset)
{
    RequestQuietly(5033, { { "MissionType", missionType }, { "step", step }, { "param", param }, { "reset", reset } });
}

// Unit missions, newcomer days, tutorial and function-unlock awards

void NetManager::RequestActorMissionUpdate(const std::vector<RequestInfo>& requestInfo)
{
    // The whole batch travels as one message, in the same text format as the newcomer missions in
    // RequestNewbeeDayUpdate.
    RequestQuietly(2450, { { "missionInfoStr", ProgressText(requestInfo) } });
}

void NetManager::RequestActorMissionAwardOrGrowth(int type, int actorId, int missionId)
{
    Request(2451, { { "type", type }, { "actorId", actorId }, { "missionId", missionId } });
}

void NetManager::RequestNewbeeDayUpdate(const std::vector<RequestInfo>& requestInfo)
{
    RequestQuietly(2464, { { "missionInfoStr", ProgressText(requestInfo) } });
}

void NetManager::RequestNewbeeDayAward(int missionId) { Request(2465, { { "missionId", missionId } }); }

void NetManager::RequestNewbeeDayExtra(int index) { Request(2466, { { "index", index } }); }

void NetManager::RequestGetTutorialAward(int index) { Request(2433, { { "index", index } }); }

void NetManager::RequestUpdateNewClick(int actorId) { Request(2434, { { "actorId", actorId } }); }

// The field is "Id" here but "id" in requestGetFunctionlookState; the spelling belongs to each
// message and isn't interchangeable.
void NetManager::requestGetFunctionAward(int id) { Request(5071, { { "Id", id } }); }

void NetManager::requestGetFunctionlookState(int id) { Request(5076, { { "id", id } }); }

void NetManager::RequestGetQuestAward() { Request(5049); }

// Stage, hang-up, pet-needs and collection-book awards

void NetManager::RequestChapterAwardInfo()
{
    // All zeros ask for the state of the awards, while RequestGetChapterAward uses the same number
    // with a real chapter to claim one.
    Request(2193, { { "chapterId", 0 }, { "index", 0 }, { "stageType", 0 } });
}

void NetManager::RequestGetChapterAward(int chapter, int index, int stageType)
{
    Request(2193, { { "chapterId", chapter }, { "index", index }, { "stageType", stageType } });
}

void NetManager::RequestOnHookAward(int typeId, int actorId)
{
    Request(2419, { { "typeId", typeId }, { "actorID", actorId } });
}

void NetManager::RequestGetWaterRequestAward(int actorID, ActionCallback callback)
{
    Request(2802, { { "id", actorID } }, std::move(callback));
}

void NetManager::RequestGetFoodRequestAward(int actorID, ActionCallback callback)
{
    Request(2803, { { "id", actorID } }, std::move(callback));
}

void NetManager::RequestUseExtarEnergy(int eggNumber) { Request(2068, { { "eggNumber", eggNumber } }); }

// Sent quietly, unlike the award claims around it.
void NetManager::SendUseAnimalStr(std::string_view str) { RequestQuietly(2070, { { "useAnimalStr", str } }); }

void NetManager::RequestUpgradeHonor(int itemId, ActionCallback callback)
{
    Request(2557, { { "itemID", itemId } }, std::move(callback));
}

void NetManager::RequestBookAwardGet(int bookId, ActionCallback callback)
{
    Request(2618, { { "bookId", bookId } }, std::move(callback));
}
