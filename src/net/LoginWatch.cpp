/*
 * Follows one awaited action id at a time, from Await until it is applied, fails, runs out of time
 * or the line is lost. The failing ways meet in GiveUp, which closes the connections and leads the
 * player to a new login. OnUnreachable only records its reason and leaves the wait running.
 */
#include "net/LoginWatch.h"

#include "engine/object/Clock.h"
#include "net/Net.h"
#include "net/NetManager.h"
#include "protocol/account/Snapshot.h"
#include "ui/framework/Overlays.h"
#include "ui/kit/Boxes.h"
#include "util/text/Language.h"

void LoginWatch::Await(int actionId)
{
    // After Cancel the former id is 0, so the same action then gets a full TimeOut again.
    if (std::exchange(_awaited, actionId) != actionId) {
        _deadline = Clock::UnscaledNow() + SocketConnect::TimeOut;
    }
}

void LoginWatch::OnApplied(int actionId)
{
    if (Awaits(actionId)) {
        Cancel();
    }
}

void LoginWatch::OnFailed(int actionId, std::string_view how)
{
    if (Awaits(actionId)) {
        GiveUp(Format("The login needs action {0}, which {1}", actionId, how));
    }
}

bool LoginWatch::OnLineLost()
{
    if (_awaited == 0) {
        return false;
    }
    GiveUp(Format(
        "The server hung up instead of answering action {0}; it may have another CipherKey or SignKey", _awaited));
    return true;
}

void LoginWatch::OnUnreachable(std::string_view why)
{
    _failure = Format("The server can't be reached: {0}", why);
    Log::Warning("{0}", _failure);
}

void LoginWatch::Update()
{
    // A message still coming in puts off the verdict. With nothing awaited the id is 0, which
    // Awaits rejects, so an old deadline does no harm.
    if (Clock::UnscaledNow() > _deadline && !Net::Instance().IsReceiving()) {
        OnFailed(_awaited, "wasn't answered in time");
    }
}

void LoginWatch::GiveUp(std::string why, int textId)
{
    // Cancelled first, so that a later failure of the same action finds nothing awaited.
    Cancel();
    _failure = std::move(why);
    Log::Warning("{0}", _failure);
    Net::Instance().CloseSocketActiveResetSocket();
    Net::NoNetWorkWaitingPlayer = Action10002::LOGIN_OKAY; // who was in the game has no session left to ask in
    Net::ShowNetDelay(false);
    if (const auto tips = StatusCovers::Instance()) {
        tips->CloseLoginAni();
    }
    Kit::Tell(Util::GetLanguageStr(textId), [] { NetManager::RequestReloginAndResetServer(); });
}
