/*
 * Checks how a notice passes up its tree: 1110 lights 1100 and 1000, which go out once nothing
 * below them is alight.
 */
#include "features/NoticeSystem.h"

#include <gtest/gtest.h>

using namespace NoticeSystem;

TEST(NoticeSystemTest, DotsFollowThoseBelow)
{
    auto& notices = NoticeSystemManager::Instance();
    std::string said;
    const NoticeSystemManager::NotifyCallBack listener
        = [&](NoticeType type, bool alive) { said += Format("{0}{1} ", static_cast<int>(type), alive ? "+" : "-"); };
    for (const int type : { 1000, 1100, 1110, 1120, 1200 }) {
        notices.RegiNotifyCallBack(static_cast<NoticeType>(type), listener, false);
    }
    // Only changes are told to those above: 1120 finds 1100 alight and speaks alone. 7 has no
    // listener, so nothing is said.
    const std::tuple<int, bool, const char*> steps[] = {
        { 1110, true, "1110+ 1100+ 1000+ " },
        { 1120, true, "1120+ " },
        { 1110, false, "1110- " },
        { 1110, false, "1110- " }, // tells again
        { 1120, false, "1120- 1100- 1000- " },
        { 1000, true, "1000+ " }, // by itself, until one below speaks
        { 1200, false, "1200- 1000- " },
        { 7, true, "" },
    };
    for (const auto& [type, alive, expected] : steps) {
        said.clear();
        notices.Nodify(static_cast<NoticeType>(type), alive);
        EXPECT_EQ(said, expected) << type;
    }
    // The listeners refer to a local string, so the manager goes before it does.
    NoticeSystemManager::Drop();
}
