/*
 * Pushes a notice of three kinds from the server, one after another, and waits for its words to
 * appear on the screen.
 */
#include "protocol/ActionParam.h"
#include "standin/Player.h"
#include "tests/journey/Journey.h"

class ServerNoticeJourney : public Journey { };

TEST_F(ServerNoticeJourney, EachKindOfNoticeReachesThePlayer)
{
    enum { kFloating = 1, kBox = 2, kStrip = 3 };
    StartAsVeteran();
    for (const int kind : { kFloating, kBox, kStrip }) {
        // The number at the end tells this notice from the one before, which may still be showing.
        const std::string words = "服务器打个盹" + std::to_string(kind);
        OnServer([&](Player& player) { player.Push(2024, { { "msg", words }, { "show_type", kind } }); });
        WaitUntil(words, [&] { return Says(words); });
        if (kind == kBox) {
            Tap("确定");
        }
    }
}
