#include "net/NetManager.h"
#include "tests/net/MessageFixture.h"

using RequestsTest = MessageFixture;

TEST_F(RequestsTest, NewsWithTheSameActionIsNoAnswer)
{
    NetManager& net = NetManager::Instance();
    int worn = 0, locked = 0, titled = 0;
    net.RequestWearBadge(false, { 1, 2 }, [&] { ++worn; });
    net.RequestUpDateEquipAttr(1, 1, 0, "", 0, [&] { ++locked; });
    net.RequestLeadTitleUpdate(1, 5, [&] { ++titled; });
    const std::pair<int, WireBytes> replies[]
        = { { 3413, WireBytes().Short(11).Int(1) }, { 2305, WireBytes().Int(0) }, { 6014, WireBytes() } };
    const auto sendNews = [&] {
        for (const auto& [action, body] : replies) {
            Push(action, body);
        }
    };
    sendNews();
    EXPECT_EQ(worn + locked + titled, 0);
    for (const auto& [action, body] : replies) {
        Reply(action, body);
    }
    sendNews();
    EXPECT_EQ((std::vector { worn, locked, titled }), (std::vector { 1, 1, 1 }));
}
