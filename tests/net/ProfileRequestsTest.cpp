/*
 * Checks what the client holds back by itself: names it refuses and flags it has already told.
 */
#include "net/requests/ProfileRequests.h"
#include "net/requests/StageRequests.h"
#include "tests/net/MessageFixture.h"

using ProfileRequestsTest = MessageFixture;

TEST_F(ProfileRequestsTest, OnlyShortPlainNamesGoOut)
{
    // The limit is ten characters, not bytes: the ten Chinese ones take 30 bytes in UTF-8 and
    // pass, while eleven letters don't.
    const std::pair<const char*, bool> cases[] = { { "ab_12", true }, { "一二三四五六七八九十", true }, { "", false },
        { "a b", false }, { "a-b", false }, { "abcdefghijk", false } };
    for (const auto& [name, goesOut] : cases) {
        sent.clear();
        NetManager::RequestRename(name, {});
        EXPECT_EQ(!sent.empty(), goesOut) << name;
    }
}

TEST_F(ProfileRequestsTest, AFlagIsToldOnce)
{
    for (int i = 0; i < 2; ++i) {
        NetManager::RequestNewbeeFlagBit(3);
        NetManager::RequestStageLevelBit(3);
    }
    EXPECT_EQ(Actions(), (std::vector { 2449, 2616 }));
}
