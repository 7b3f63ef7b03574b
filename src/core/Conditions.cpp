/*
 * Builds conditions from groups of configuration strings and tells whether they hold.
 * CondtionSystem parses a group with ToConfig, picks the class by operator name in Create and
 * takes a Check result above 0 as a yes. ConditionList joins several conditions strictly from
 * first to last, so their order, which Sort can arrange by priority, affects the answer.
 */
#include "core/Conditions.h"

#include "core/player/PlayerLevel.h"
#include "features/events/wheel/StarTickets.h"
#include "settings/GameDefines.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "util/LogManager.h"
#include "util/Time.h"

namespace {

/// The kind and the parameter come first, extra values follow. Nothing when these two aren't there.
std::optional<ConditionConfig> ToConfig(const std::vector<std::string>& group)
{
    if (group.size() < 2) {
        LogManager::LogError("配置数据不对");
        return std::nullopt;
    }
    ConditionConfig config;
    config.Id = 1;
    config.OperatorType = group[0];
    config.Param = NumberOr(group[1]);
    config.IsAnd = true;
    // The extras form one inner list, which may be empty. For a group of kind, 5, x, y it holds x
    // and y, so place 0 in Extra is the group's third string.
    config.OtherParam.emplace_back(group.begin() + 2, group.end());
    return config;
}

std::string_view Extra(const ConditionConfig& config, size_t place)
{
    return !config.OtherParam.empty() && place < config.OtherParam[0].size() ? config.OtherParam[0][place]
                                                                             : std::string_view();
}

/// Whether an activity of this type runs and is open to the player.
bool IsActivityOpen(int type)
{
    const auto activity = TableMainActivity::Instance().GetCurData(type);
    return activity && PlayerLevel::Instance().Level >= activity->unlockLevel
        && (type != EEventType::ZhanXingOpen || StarTickets::IsOpened());
}

}

void Condition::Init(ConditionConfig data, int priority)
{
    // Read out first, because data is moved in the same call and the order in which arguments are
    // evaluated isn't fixed.
    const bool isAnd = data.IsAnd;
    Init(std::move(data), isAnd, priority);
}

void Condition::Init(ConditionConfig data, bool isAnd, int priority)
{
    _data = std::move(data);
    _isAnd = isAnd;
    _priority = priority;
}

bool OpenServerTimeCondition::CheckData(int) const
{
    DateTime time = Util::GetCurrentDateTime();
    // A third extra replaces the current time with a fixed moment.
    if (!Data().OtherParam.empty() && Data().OtherParam[0].size() > 2) {
        time = DateTime();
        DateTime::TryParse(Extra(Data(), 2), time);
    }
    const auto totalDays = static_cast<float>((time - GameDefines::serverOpenTime).TotalDays());
    // Rounding down keeps the time before the opening apart from day 0: half a day before it is
    // day -1.
    const int days = ToInt(std::floor(totalDays));
    const int firstDay = NumberOr(Extra(Data(), 0));
    const int weeks = NumberOr(Extra(Data(), 1));
    // The first day counts even when the cycle has no weeks; days before it belong to the first week.
    const int week = days == firstDay ? 1 : std::min(std::max(days - firstDay, 0) / 7 + 1, weeks);
    // With first day 0 and 4 weeks, day 9 is in week 2. Day 40 would be in week 6 but is held at
    // 4, so the last week never ends.
    return Data().Param == week;
}

bool UnlockSystemCondition::CheckData(const ConditionConfig& b) const
{
    const int activityType = NumberOr(Extra(b, 0));
    // Without an activity type above 0 the unlock level decides alone.
    return TableUnlockLevel::Instance().IsUnLock(b.Param) && (activityType < 1 || IsActivityOpen(activityType));
}

void ConditionList::Add(std::shared_ptr<ICondition> condition, int param)
{
    if (!condition) {
        return;
    }
    // The same object is never listed twice: adding it again replaces its parameter and keeps its
    // place.
    for (Entry& entry : _conditions) {
        if (entry.condition == condition) {
            entry.param = param;
            return;
        }
    }
    _conditions.push_back({ std::move(condition), param });
}

bool ConditionList::Check() const
{
    // An empty list holds. Each condition is joined to the result so far, without precedence: a
    // failed "and", then a fulfilled "or", then a failed "and" give false, true, false.
    bool result = true;
    for (const auto& [condition, param] : _conditions) {
        const bool holds = condition->Check(param) > 0;
        result = condition->IsAnd() ? result && holds : result || holds;
    }
    return result;
}

std::vector<std::shared_ptr<ICondition>> ConditionList::Sort(std::vector<std::shared_ptr<ICondition>> conditions)
{
    // Highest priority first; the stable sort keeps equal ones in their given order, which Check
    // depends on.
    std::stable_sort(conditions.begin(), conditions.end(),
        [](const auto& a, const auto& b) { return a->priority() > b->priority(); });
    return conditions;
}

std::unique_ptr<Condition> CondtionSystem::Create(const ConditionConfig& data)
{
    if (data.OperatorType == "ParamCondition") {
        return Condition::Create<ParamCondition>(data, data.IsAnd, 0);
    }
    if (data.OperatorType == "OpenServerTimeCondition") {
        return Condition::Create<OpenServerTimeCondition>(data, data.IsAnd, 0);
    }
    if (data.OperatorType == "parScrollCondition") {
        return Condition::Create<UnlockSystemCondition>(data, data.IsAnd, 0);
    }
    // An unknown operator still yields an object, so callers can use the result without a null
    // test.
    return std::make_unique<DefaultCondition>();
}

bool CondtionSystem::Check(const std::vector<std::string>& groupList, const std::vector<std::string>& otherGroup)
{
    const auto config = ToConfig(groupList);
    // The config test comes first because it guarantees that groupList[0] exists. A second group
    // of another kind fails at once.
    if (!config || (!otherGroup.empty() && otherGroup[0] != groupList[0])) {
        return false;
    }
    // The second group's number takes the place of the config's own as the argument: with 5 in the
    // first and 7 in the second, Check gets 7.
    const int param = otherGroup.size() < 2 ? config->Param : NumberOr(otherGroup[1]);
    return Create(*config)->Check(param) > 0;
}

bool CondtionSystem::CheckUnlockSystem(const std::vector<std::string>& GroupList)
{
    const auto config = ToConfig(GroupList);
    // Hands over the whole config instead of a number, so that the condition can read the extras
    // as well.
    return config && Create(*config)->Check(*config) > 0;
}
