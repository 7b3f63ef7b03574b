/*
 * Sleeps for one frame's length per frame while a reply is owed or a foreign server's login isn't
 * through, and quits the host once the login watch reports a failure.
 */
#include "app/ServerPace.h"

#include "engine/host/Host.h"
#include "net/LoginWatch.h"
#include "net/Net.h"
#include "protocol/Snapshot.h"

#include <chrono>
#include <thread>

Routine ServerPace::Keep()
{
    Host& host = Host::Instance();
    while (LoginWatch::Instance().Failure().empty()) {
        if (Net::Instance().IsWaiting() || (!_isOwnServer && !Action10002::LOGIN_OKAY)) {
            std::this_thread::sleep_for(std::chrono::duration<double>(1.0 / host.FrameRate()));
        }
        co_await NextFrame();
    }
    _failure = LoginWatch::Instance().Failure();
    host.Quit();
}
