/*
 * Holds the rescue map as events by column and derives the player's position, choices and boss
 * state from their states. Store fills eventDic, and Last scans it for the look-ups. The current
 * position is the chosen fight or else the last event done, and RescuePath::Way says where it
 * leads in the next column. GetChangeSendList works out the new states that a choice brings but
 * leaves the stored events as they are. The awards and the animals' buff factor are worked out
 * apart from the map.
 */
#include "features/modes/RescueModeManager.h"

#include "core/player/GradeType.h"
#include "core/player/PlayerLevel.h"
#include "features/RequestRecords.h"
#include "tables/collections/PetTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EEventType.h"
#include "tables/modes/RescueTables.h"
#include "util/GuildSkill.h"
#include "util/Random.h"

#include <algorithm>

Maybe<const DataRescueMode> RescueEventInfo::DataRescueMode() const
{
    return TableRescueMode::Instance()[static_cast<uint32_t>(eventId)];
}

std::string RescueEventInfo::Field(size_t index) const
{
    const std::vector<std::string_view> fields = Text::SplitViews(extraParam, ';');
    return index < fields.size() ? std::string(fields[index]) : "";
}

// From "7;30;4" index 1 gives 30; index 3 is missing and gives 0, as does text that is no number.
int RescueEventInfo::Number(size_t index) const { return ParseNumber<int>(Field(index)).value_or(0); }

bool RescueEventInfo::AwaitsBuff() const
{
    // The third field must be there, because Number would read a missing one as 0, just like a
    // buff not yet taken. "50;3,8,9;0" waits; "50;3,8,9;1" and "50;3,8,9" don't.
    return RescuePath::GivesBuff(eventId) && state == RescuePath::kDone && !Field(2).empty() && Number(2) < 1;
}

void RescueModeManager::Store(RescueEventInfo told)
{
    if (const Found known = GetEventInfo(told.posId, told.eventId, told.subId)) {
        // Carried over before the assignment replaces the whole event, so that a card keeps its
        // tilt through updates.
        told.randomNum = known->randomNum;
        *known = std::move(told);
        return;
    }
    constexpr size_t kMost = 200; // a map has some thirty
    size_t held = 0;
    for (const auto& column : eventDic) {
        held += column.value.size();
    }
    // Known events have returned above, so a full map still takes changes and refuses only
    // additions.
    if (held >= kMost) {
        return;
    }
    told.randomNum = GetRandomNum();
    std::vector<RescueEventInfo>& column = eventDic[told.posId];
    // Keeps the column sorted by subId: a 2 goes behind an existing 2 and before a 3.
    const auto place = std::ranges::upper_bound(column, told.subId, {}, &RescueEventInfo::subId);
    column.insert(place, std::move(told));
}

void RescueModeManager::CheckAndExchangeParam()
{
    for (const auto& entry : eventDic) {
        const auto last = [this, column = entry.key](int kind) {
            return Last([=](const RescueEventInfo& each) { return each.posId == column && each.eventId == kind; });
        };
        const Found easy = last(RescuePath::kFight), hard = last(RescuePath::kHardFight);
        // Once swapped, the scores no longer meet this test, so a second call changes nothing.
        if (easy && hard && hard->Number(0) < easy->Number(0)) {
            // Both scores are copied out before either string changes, as each replacement needs
            // the other's old text. Only the first field moves: hard "40;1" and easy "60;2" become
            // "60;1" and "40;2".
            const std::string low = hard->Field(0), high = easy->Field(0);
            easy->extraParam.replace(0, high.size(), low);
            hard->extraParam.replace(0, low.size(), high);
        }
    }
}

// Goes through the whole map instead of stopping at a hit, so the last match wins. The result
// refers to an element inside eventDic; don't keep it across a Store, whose insertion can move the
// events of a column.
template <class Test> RescueModeManager::Found RescueModeManager::Last(Test test)
{
    Found last;
    for (auto&& [column, events] : eventDic) {
        for (RescueEventInfo& event : events) {
            last = test(event) ? Found(&event) : last;
        }
    }
    return last;
}

RescueModeManager::Found RescueModeManager::GetEventInfo(int posId, int eventId, int subId)
{
    return Last([=](const RescueEventInfo& e) { return e.posId == posId && e.eventId == eventId && e.subId == subId; });
}

RescueModeManager::Found RescueModeManager::GetCurrentPosInfo()
{
    const Found fight = Last([](const RescueEventInfo& event) { return event.state == RescuePath::kChosen; });
    return fight ? fight : GetLastPosInfo();
}

RescueModeManager::Found RescueModeManager::GetLastPosInfo()
{
    return Last([](const RescueEventInfo& event) { return event.state == RescuePath::kDone; });
}

int RescueModeManager::GetNoDoCount()
{
    constexpr int kAfterStart = 2, kColumns = 8;
    // The start column is left out, so columns 2 to 9 make the eight. With columns 1 to 4 done,
    // three are subtracted and 5 remain.
    return kColumns - static_cast<int>(std::ranges::count_if(eventDic, [](const auto& column) {
        return column.key >= kAfterStart
            && std::ranges::count(column.value, RescuePath::kDone, &RescueEventInfo::state) > 0;
    }));
}

RescueModeManager::Found RescueModeManager::GetBuffNotGetInfo()
{
    for (auto&& [column, events] : eventDic) {
        // Takes the first waiting event, unlike Last, so buffs are offered from the front of the
        // map on.
        if (const auto won = std::ranges::find_if(events, &RescueEventInfo::AwaitsBuff); won != events.end()) {
            return &*won;
        }
    }
    return nullptr;
}

RescueModeManager::Found RescueModeManager::ChosenAt(int posId)
{
    return Last([=](const RescueEventInfo& event) {
        return event.posId == posId && (event.state == RescuePath::kChosen || event.state == RescuePath::kDone);
    });
}

RescueModeManager::Found RescueModeManager::Boss()
{
    return Last([](const RescueEventInfo& event) { return event.posId == RescuePath::kLastColumn; });
}

std::vector<RescueChange> RescueModeManager::GetChangeSendList(const RescueEventInfo& changeInfo)
{
    using namespace RescuePath;
    std::vector<RescueChange> changes;
    for (const RescueEventInfo& event : eventDic.Get(changeInfo.posId)) {
        const bool same = event.subId == changeInfo.subId;
        // Choosing an open event settles its whole column: an open fight in row 2 of 3 gives
        // kPassedOver, kChosen, kPassedOver, and other kinds go straight to kDone. A fight already
        // chosen yields just its own change to kDone. Any other state gives an empty list.
        if (changeInfo.state == kOpen || (changeInfo.state == kChosen && same)) {
            const bool beginsFight = changeInfo.state == kOpen && IsFight(changeInfo.eventId);
            const State state = !same ? kPassedOver : beginsFight ? kChosen : kDone;
            changes.push_back({ event.posId, event.eventId, event.subId, state });
        }
    }
    return changes;
}

bool RescueModeManager::isCanChoose(int posId, int subId)
{
    const Found now = GetCurrentPosInfo();
    // An unfinished fight blocks further choices, since GetCurrentPosInfo prefers it and its state
    // isn't kDone. Otherwise the ways decide: row 1 of column 4 leads to rows 1 and 2 of column 5,
    // not to row 3.
    return now && now->state == RescuePath::kDone && posId == now->posId + 1
        && RescuePath::Way(now->posId, now->subId, subId) > 0;
}

bool RescueModeManager::isCanShowUnKonw(int posId)
{
    const Found now = GetCurrentPosInfo();
    // The boss column is uncovered from the beginning. With the player in column 4, column 5 is
    // uncovered too and column 6 is not.
    return posId == RescuePath::kLastColumn || (now && posId <= now->posId + 1);
}

int RescueModeManager::GetDoneLine(int posId, int eventId, int subId)
{
    const Found from = GetEventInfo(posId, eventId, subId), to = ChosenAt(posId + 1);
    // A line needs a done event at its start and a chosen or done one in the next column, so the
    // untaken branches give 0.
    return from && to && from->state == RescuePath::kDone ? RescuePath::Way(posId, subId, to->subId) : 0;
}

// Column 2 is the first that offers a choice; while it isn't stored the answer is false.
bool RescueModeManager::IsClickRescueMode() { return eventDic.Find(2) && !ChosenAt(2); }

// Without a stored boss this is false, and so is IsCanGetBossAward; the two are not plain
// opposites.
bool RescueModeManager::isNotCanChallenge() { return Boss() && !IsCanGetBossAward(); }

bool RescueModeManager::IsCanChallengeBoss()
{
    const Found before = ChosenAt(RescuePath::kLastColumn - 1);
    // A fight in the column before the boss must be done, not merely chosen.
    return isNotCanChallenge() && before && before->state == RescuePath::kDone;
}

bool RescueModeManager::IsCanGetBossAward()
{
    const Found boss = Boss();
    return boss && boss->state >= RescuePath::kDone;
}

std::string RescueModeManager::GetFingerSpriteName(int eventId)
{
    using namespace RescuePath;
    // Relies on the order of Kind, where parcel, basket and chest stand side by side.
    if (eventId >= kParcel && eventId <= kChest) {
        return "UI_Rescue_LightYellow";
    }
    return IsFight(eventId)                        ? "UI_Rescue_LightRed"
        : eventId == kAnimal || eventId == kSpring ? "UI_Rescue_LightGreen"
                                                   : "";
}

float RescueModeManager::AnimalFactor(int animalId) const
{
    constexpr int kPager = 0, kDogs = 1, kCats = 2;
    const auto holds = [this](int buff) { return std::ranges::count(buffList, buff) > 0; };
    // The bonuses add up: with the pager used 3 times and the first and third dog buffs held, a
    // dog gets 1 + 0.6 + 0.1 + 0.3 = 2.
    float factor = holds(kPager) ? 1 + 0.2f * static_cast<float>(pagerUseCount) : 1;
    // Three buffs for each kind of pet, of growing strength.
    const int kind = TablePetInfo::Instance().GetTypeById(animalId);
    const auto first = kind == kDogs ? RescueBuffType::DogSoul1 : RescueBuffType::CatSoul1;
    // The step is added to the first buff's value, so the three of a kind must be consecutive in
    // RescueBuffType. Other pets skip the loop, though `first` then names a cat buff.
    for (int i = 0; i < 3 && (kind == kDogs || kind == kCats); ++i) {
        factor += holds(static_cast<int>(first) + i) ? 0.1f * static_cast<float>(i + 1) : 0;
    }
    return factor;
}

int RescueModeManager::GetRandomNum()
{
    constexpr int kMost = 5;
    // Draws 1 to 10, given an exclusive upper bound, and folds it: 4 becomes -4 and 7 becomes 2. A
    // card is thus tilted by 1 to 5 degrees either way, and 0 doesn't occur.
    const int drawn = Util::RandomRange(1, 2 * kMost + 1);
    return drawn <= kMost ? -drawn : drawn - kMost;
}

IntLists RescueModeManager::AwardsOf(const RescueEventInfo& event, const Ints& extra)
{
    constexpr int kPassPoints = 81119, kGuildsBonus = 12; // an item; a guild's skill
    const auto row = event.DataRescueMode();
    IntLists awards = row ? TableRescueMode::GetAward(*row) : IntLists();
    // Added before the filter and the factor, so the extra award is treated like those of the
    // table. It needs an id and an amount.
    if (row && extra.size() >= 2) {
        awards.push_back(extra);
    }
    if (!TableMainActivity::Instance().GetCurData(static_cast<int>(EEventType::TuPoZhanLing))) {
        std::erase_if(awards, [](const Ints& award) { return award[0] == kPassPoints; });
    }
    // The two bonuses are summed before they are applied: 0.25 from each makes 1.5, and an amount
    // of 10 becomes 15.
    const float factor = Util::GetGuildSkillAttribute(kGuildsBonus)
        + PlayerLevel::Instance().GetGradeParamByType(static_cast<int>(GradeType::ResourceAward)) + 1;
    for (Ints& award : awards) {
        award[1] = ToInt(factor * static_cast<float>(award[1]));
    }
    return awards;
}
