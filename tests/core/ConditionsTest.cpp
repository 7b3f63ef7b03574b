/*
 * Checks how conditions from table rows are matched, first against an activity's own row and then
 * by the week in which an activity starts. Both tests run through tables of cases on the static
 * checks of CondtionSystem.
 */
#include "core/Conditions.h"
#include "core/Manager.h"
#include "settings/GameDefines.h"
#include "util/Time.h"

#include <gtest/gtest.h>

TEST(Conditions, GroupsOfTableRows)
{
    using Group = std::vector<std::string>;
    // An empty activity, or one without a value, matches a row that has a value. A row without one
    // never holds, and neither does an unknown kind, even against its equal.
    const struct {
        Group row, activity;
        bool holds;
    } cases[] = {
        { { "ParamCondition", "3" }, { "ParamCondition", "3" }, true },
        { { "ParamCondition", "3" }, { "ParamCondition", "4" }, false },
        { { "ParamCondition", "3" }, { "OpenServerTimeCondition", "3" }, false },
        { { "ParamCondition", "3" }, {}, true }, { { "ParamCondition", "3" }, { "ParamCondition" }, true },
        { { "ParamCondition" }, {}, false },
        { { "NewerCondition", "3" }, { "NewerCondition", "3" }, false }, // nobody knows what it asks for
        { { "NewerCondition", "3" }, {}, false },
        { { "ParamCondition", "3" }, {}, true }, // unimpressed by the one before
    };
    for (const auto& [row, activity, holds] : cases) {
        EXPECT_EQ(CondtionSystem::Check(row, activity), holds) << row[0] << " against " << activity.size();
    }
    EXPECT_FALSE(CondtionSystem::CheckUnlockSystem({ "NewerCondition", "3" }));
}

TEST(Conditions, WeeksSinceTheServerOpened)
{
    // This is shared by the whole program, so it is cleared again at the end.
    GameDefines::serverOpenTime = DateTime(2026, 3, 2);
    const struct {
        // Days from the opening to the activity's start. Day 6 is still week 1 and day 7 is week
        // 2; day 40 would be week 6 but is held at the limit of 4. A start before the opening
        // counts as week 1.
        int day, week;
        const char* weeks;
    } cases[] = { { 0, 1, "4" }, { 6, 1, "4" }, { 7, 2, "4" }, { 13, 2, "4" }, { 14, 3, "4" }, { 20, 3, "4" },
        { 21, 4, "4" }, { 40, 4, "4" }, { -9, 1, "4" }, { 0, 1, "0" }, { 3, 0, "0" } };
    for (const auto& [day, week, weeks] : cases) {
        const std::string start = GameDefines::serverOpenTime.AddDays(day).ToString();
        // Tries every number, so that a week holds for its own and for no other.
        for (int named = 0; named <= 4; ++named) {
            EXPECT_EQ(
                CondtionSystem::Check({ "OpenServerTimeCondition", ToText(named), "0", weeks, start }), named == week)
                << day << " " << named;
        }
    }
    for (const char* unreadable : { "", "soon" }) { // counts as long before
        EXPECT_TRUE(CondtionSystem::Check({ "OpenServerTimeCondition", "1", "0", "4", unreadable })) << unreadable;
    }
    GameDefines::serverOpenTime = {};
}
