/*
 * Passes requests to Net, with or without the loading mask, and limits callbacks to replies.
 */
#include "net/requests/Request.h"

#include "net/LoginWatch.h"
#include "net/Net.h"

void Request(int actionId, const ActionParam& param, ActionCallback callback)
{
    Net::Instance().Send(actionId, std::move(callback), param, true);
}

void RequestQuietly(int actionId, const ActionParam& param, ActionCallback callback)
{
    Net::Instance().Send(actionId, std::move(callback), param, false);
}

void RequestLoginStep(int actionId, const ActionParam& param, ActionCallback callback)
{
    // Registered before sending, so that the watch already knows the action when its reply
    // arrives.
    LoginWatch::Instance().Await(actionId);
    Request(actionId, param, std::move(callback));
}

ActionCallback ForReply(ActionCallback callback)
{
    // An empty callback stays empty; wrapped, it would look callable and fail when run.
    if (!callback) {
        return {};
    }
    return [callback = std::move(callback)](const Ptr<ActionResult>& reply) {
        // Checked on each run, since the same callback also runs for pushes.
        if (!Net::Instance().AppliesPush()) {
            callback(reply);
        }
    };
}
