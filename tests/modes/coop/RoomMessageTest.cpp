#include "core/player/PlayerProfile.h"
#include "features/modes/P2VEData.h"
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
    for (const auto& [owner, partner, stays] :
        { std::tuple { kMe, 0, true }, { kOwner, kMe, true }, { kOwner, 0, false }, { kOwner, kOther, false } }) {
        Push(2788, room(owner, partner));
        EXPECT_EQ(P2VEData::Instance().my2VERoomData != nullptr, stays) << owner << " and " << partner;
    }
}

}
