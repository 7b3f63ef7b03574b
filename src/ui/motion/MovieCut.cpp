/*
 * Hands a movie to the phone's player and runs the callback two frame ends later, not within
 * StartMovie itself.
 */
#include "ui/motion/MovieCut.h"

#include "engine/host/Phone.h"

void MovieCut::StartMovie(std::string_view strName, MovieControlMode movType, Callback<> callback)
{
    Phone::Instance().Call("PlayFullScreenMovie", strName, static_cast<int>(movType));
    Start(AwaitEnd(std::move(callback)));
}

Routine MovieCut::AwaitEnd(Callback<> callback)
{
    co_await EndOfFrame();
    co_await EndOfFrame();
    callback();
}
