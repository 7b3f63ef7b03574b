#pragma once

#include "base/Bytes.h"
#include "net/Forward.h"
#include "net/PackageHead.h"

#include <vector>

enum EventID : int;
class EventParam;

/// One server operation: writes its request, reads the reply, applies it to the player's state. `Message` and `Service`
/// do the first two from a list of fields.
///
/// Every request has an object of its own. The latest of its action id also takes what the server sends unasked.
class GameAction {
public:
    virtual ~GameAction() = default;

    int ActionId() const { return Head.ActionId; }
    void AddCallback(ActionCallback callback);

    /// The whole request, ready for the transport. The caller resets the writer.
    Bytes Send(const ActionParam& actionParam);
    /// Reads the body. False, with a log line, for one that is broken.
    bool TryDecodePackage(NetReader& reader);
    /// Applies what was read, raises events, and gives the callers' bag.
    virtual Ptr<ActionResult> GetResponseData() = 0;
    void OnCallback(const Ptr<ActionResult>& result);

    PackageHead Head;

protected:
    explicit GameAction(int actionId) { Head.ActionId = actionId; }
    virtual void SetActionHead(NetWriter& writer);
    virtual void SendParameter(NetWriter& writer, const ActionParam& actionParam) = 0;
    virtual void DecodePackage(NetReader& reader) = 0;

    // for what replies change
    static void SendEvent(EventID id, Ptr<EventParam> param = nullptr);

private:
    std::vector<ActionCallback> _callbacks;
};
