/*
 * Slows the frames to real time while the server is awaited, and ends the program at a login
 * failure.
 */
#include "app/selfplay/ServerPace.h"

#include "engine/host/Host.h"
#include "net/LoginWatch.h"
#include "net/Net.h"
#include "protocol/account/Snapshot.h"
#include "tables/TableManagement.h"

#include <chrono>
#include <thread>

Routine ServerPace::Keep()
{
    Host& host = Host::Instance();
    while (LoginWatch::Instance().Failure().empty()) {
        const bool isOnTheWayIn = _isOwnServer ? !TableManagement::Instance().Initialized() : !Action10002::LOGIN_OKAY;
        if (isOnTheWayIn || Net::Instance().IsWaiting()) {
            // One frame's length, about 0.017 seconds at 60 frames.
            std::this_thread::sleep_for(std::chrono::duration<double>(1.0 / host.FrameRate()));
        }
        co_await NextFrame();
    }
    // Kept before the host quits, for whoever asks afterwards.
    _failure = LoginWatch::Instance().Failure();
    host.Quit();
}
