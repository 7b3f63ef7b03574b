/*
 * Checks which callback runs when a request is answered, refused or overtaken by news of the same
 * action. Requests are made through `NetManager`, and the fixture plays the server: `Reply`
 * answers the recorded request, while `Push` brings the same kind of body unasked. Callbacks only
 * count or note their calls, so a missing call and a doubled one both show.
 */
#include "net/RequestGuard.h"
#include "net/requests/CollectionRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/ServiceRequests.h"
#include "net/requests/UnitRequests.h"
#include "tests/net/MessageFixture.h"

using RequestsTest = MessageFixture;

TEST_F(RequestsTest, NewsWithTheSameActionIsNoAnswer)
{
    int worn = 0, locked = 0, titled = 0;
    NetManager::RequestWearBadge(false, { 1, 2 }, [&] { ++worn; });
    NetManager::RequestUpDateEquipAttr(1, 1, 0, "", 0, [&] { ++locked; });
    NetManager::RequestLeadTitleUpdate(1, 5, [&] { ++titled; });
    const std::pair<int, WireBytes> replies[]
        = { { 3413, WireBytes().Short(11).Int(1) }, { 2305, WireBytes().Int(0) }, { 6014, WireBytes() } };
    const auto sendNews = [&] {
        for (const auto& [action, body] : replies) {
            Push(action, body);
        }
    };
    // News goes out before and after the answers, with the same bodies. A callback tied to the
    // action alone would run too early here, or a second time below.
    sendNews();
    EXPECT_EQ(worn + locked + titled, 0);
    for (const auto& [action, body] : replies) {
        Reply(action, body);
    }
    sendNews();
    EXPECT_EQ((std::vector { worn, locked, titled }), (std::vector { 1, 1, 1 }));
}

TEST_F(RequestsTest, ALowStatusRefusesUnlessThereIsABody)
{
    constexpr int kRename = 2009, kLowStatus = 3;
    Player().Name = "Ann";
    int answered = 0, failed = 0;
    RequestGuard guard;
    const auto rename
        = [&] { guard.Send([&] { NetManager::RequestRename("Bob", [&] { ++answered; }); }, [&] { ++failed; }); };
    rename();
    // With no body, status 3 is a refusal: the name stays and the guard runs its second function.
    Reply(kRename, {}, kLowStatus);
    EXPECT_EQ(Player().Name, "Ann");
    Push(kRename, WireBytes().Text("Ann").Int(1).Int(1));
    EXPECT_EQ((std::pair(answered, failed)), std::pair(0, 1)) << "and news is no answer";
    rename();
    // The same status with a body counts as success, and the new name is taken from the body.
    Reply(kRename, WireBytes().Text("Bob").Int(1).Int(1), kLowStatus);
    EXPECT_EQ(Player().Name, "Bob");
    EXPECT_EQ((std::pair(answered, failed)), std::pair(1, 1));
}

TEST_F(RequestsTest, WhoPaysWithVouchersLearnsWhetherItWorked)
{
    std::vector<bool> paid;
    const ActionCallback learn = [&](const Ptr<ActionResult>& answer) { paid.push_back(answer->GetValue<bool>()); };
    NetManager::RequestGoldenCoupons(60, "", learn);
    // The last byte tells whether the payment worked. The callback has to run for 0 as well, or
    // the caller wouldn't learn of a failure.
    Reply(3411, WireBytes().Short(0).Byte(0));
    NetManager::RequestDaiJinQuan(60, "", learn);
    Reply(3440, WireBytes().Short(0).Byte(1));
    EXPECT_EQ(paid, (std::vector { false, true }));
}
