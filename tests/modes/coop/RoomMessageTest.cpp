/*
 * Feeds hand-written room and progress messages to the client and checks what P2VEData keeps and
 * how often EID_2VEInfoChanged is raised. Bodies are built field by field in wire order, so a
 * value's place alone gives it meaning.
 */
#include "core/events/Modes.h"
#include "core/player/PlayerProfile.h"
#include "features/modes/P2VEData.h"
#include "net/requests/CoopRequests.h"
#include "tests/net/MessageFixture.h"

namespace {

using CoopRoom = MessageFixture;

TEST_F(CoopRoom, BelongsToItsOwnerAndItsPartnerOnly)
{
    constexpr int kMe = 7, kOwner = 8, kOther = 9;
    PlayerProfile::Instance().ID = kMe;
    const auto room = [](int owner, int partner) {
        WireBytes body;
        body.Int(12).Int(owner).Text("owner").Int(30).Int(1).Int(0).Int(0);
        body.Int(partner).Text("partner").Int(30).Int(1).Int(0).Int(0);
        for (int rest = 0; rest < 8; ++rest) {
            body.Int(1);
        }
        return body;
    };
    // The two rooms he belongs to come first, so the other two must clear a room that is already
    // held, not merely fail to set one.
    for (const auto& [owner, partner, stays] :
        { std::tuple { kMe, 0, true }, { kOwner, kMe, true }, { kOwner, 0, false }, { kOwner, kOther, false } }) {
        Push(2788, room(owner, partner));
        EXPECT_EQ(P2VEData::Instance().my2VERoomData != nullptr, stays) << owner << " and " << partner;
    }
}

/// Whoever only helps stops when there is news of his fights.
TEST_F(CoopRoom, ProgressThatIsToldAgainIsNoNews)
{
    Listener news(EID_2VEInfoChanged);
    const auto progress = [](std::string_view fights, std::string_view awards) {
        return WireBytes().Text("1001,3;1002,0").Text(fights).Int(0).Int(0).Long(0).Text(awards);
    };
    // isNews adds 1 or 0, so the count runs 1, 1, 2, 3, 3. The reply after the loop repeats the
    // last message and still makes it 4.
    int expected = 0;
    for (const auto& [fights, awards, isNews] : { std::tuple { "1001,2", "1", true }, { "1001,2", "1", false },
             { "1001,1", "1", true }, { "1001,1", "1,2", true }, { "1001,1", "1,2", false } }) {
        Push(2789, progress(fights, awards));
        EXPECT_EQ(news.Count(), expected += isNews) << fights << " and " << awards;
    }
    NetManager::RequestMy2VEInfo();
    Reply(2789, progress("1001,1", "1,2"));
    EXPECT_EQ(news.Count(), expected + 1) << "who asks gets an answer";
}

}
