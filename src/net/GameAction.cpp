/*
 * Carries the steps that server operations share: composing the request, guarding the decoding and
 * telling the callers. Subclasses supply the parameters and the reading of the body. Exceptions
 * derived from std::exception are logged here and go no further when they come from decoding or
 * from a callback.
 */
#include "net/GameAction.h"

#include "core/EventManager.h"
#include "net/ActionParam.h"
#include "net/NetReader.h"
#include "net/NetWriter.h"
#include "util/LogManager.h"

namespace {

/// The two messages of a shot are long and plain: they spare themselves the encoding.
bool GoesOutRaw(int actionId) { return actionId == 1002 || actionId == 1006; }

}

void GameAction::AddCallback(ActionCallback callback)
{
    // Empty callbacks are dropped, so OnCallback can call each one unchecked.
    if (callback) {
        _callbacks.push_back(std::move(callback));
    }
}

Bytes GameAction::Send(const ActionParam& actionParam)
{
    NetWriter& writer = NetWriter::Instance();
    // The writer is shared, and the action id must go in before the parameters.
    SetActionHead(writer);
    SendParameter(writer, actionParam);
    return writer.PostData(GoesOutRaw(ActionId()));
}

bool GameAction::TryDecodePackage(NetReader& reader)
{
    try {
        DecodePackage(reader);
        // Misfits are also noted by the reader, so a decoding that ended without an exception may
        // still have failed.
        if (reader.Broken()) {
            throw MalformedReply("a field doesn't fit into the reply");
        }
        return true;
    } catch (const std::exception& error) {
        LogManager::LogError("Action {0} decode package error:{1}", ActionId(), error.what());
        return false;
    }
}

void GameAction::OnCallback(const Ptr<ActionResult>& result)
{
    // One added during this pass waits for the next; the stored callbacks stay registered.
    const auto callbacks = _callbacks; // one of them may add another
    for (const ActionCallback& callback : callbacks) {
        try {
            callback(result);
        } catch (const std::exception& error) {
            LogManager::Log("Action {0} callback process error:{1}", ActionId(), error.what());
        }
    }
}

void GameAction::SetActionHead(NetWriter& writer) { writer.writeInt32("actionId", ActionId()); }

void GameAction::SendEvent(EventID id, Ptr<EventParam> param)
{
    EventManager::Instance().SendEvent(id, std::move(param));
}
