#pragma once

#include "net/ActionParam.h"
#include "net/GameAction.h"
#include "net/Wire.h"

#include <array>

/// A message made of named fields. What was read stands in `actionResult`.
class FieldMessage : public GameAction, public Wire {
public:
    static constexpr std::array<Field, 0> Request {}, Reply {};
    static constexpr std::array<Answer, 0> Replies {};

    /// Applies the reply and hands it to the caller.
    Ptr<ActionResult> GetResponseData() override
    {
        Apply(*actionResult);
        return actionResult;
    }

protected:
    FieldMessage(int actionId, Fields request, Fields reply)
        : GameAction(actionId)
        , _request(request)
        , _reply(reply)
    {
    }
    /// What the reply changes, and the events that tell of it.
    virtual void Apply(const ActionResult&) { }
    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override;
    void DecodePackage(NetReader& reader) override;
    /// Whether the reply has a body. An empty one says nothing, where its fields read as 0.
    bool Told() const { return _told; }

    Ptr<ActionResult> actionResult;

private:
    Fields _request;
    Fields _reply;
    bool _told = false;
};

/// The message class of one action id. It lists its fields, and says what the reply changes:
///
///     struct Action2108 final : Message<Action2108, 2108> {
///         static constexpr Field Request[] = { { "isWin", Int32 } };
///         static constexpr Field Reply[] = { { "stageAI", Int32 } };
///         void Apply(const ActionResult& reply) override
///         {
///             PlayerScores::Instance().Stage_AI_IQ = reply.Get<int>("stageAI");
///         }
///     };
///
/// An empty list may be left out. A family of messages is a file of its own in this folder, named <Family>Messages.cpp,
/// whose function `void Add<Family>Messages(ActionFactory&)` registers the classes; it is found by itself.
template <class Self, int Id> class Message : public FieldMessage {
public:
    static constexpr int kActionId = Id;

protected:
    Message()
        : FieldMessage(Id, Self::Request, Self::Reply)
    {
    }
};
