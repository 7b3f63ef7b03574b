#pragma once

#include "net/GameAction.h"
#include "protocol/Wire.h"

/// A message made of named fields. What was read stands in `actionResult`.
class FieldMessage : public GameAction, public Wire {
public:
    static constexpr std::array<Field, 0> Request {}, Reply {};
    static constexpr std::array<Answer, 0> Replies {};

    /// Hands the reply to the caller; overrides apply it first.
    Ptr<ActionResult> GetResponseData() override { return actionResult; }

protected:
    FieldMessage(int actionId, Fields request, Fields reply)
        : GameAction(actionId)
        , _request(request)
        , _reply(reply)
    {
    }
    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override;
    void DecodePackage(NetReader& reader) override;

    Ptr<ActionResult> actionResult;

private:
    Fields _request;
    Fields _reply;
};

/// The message class of one action id. It lists its fields, and says what the reply changes:
///
///     struct Action2108 final : Message<Action2108, 2108> {
///         static constexpr Field Request[] = { { "isWin", Int32 } };
///         static constexpr Field Reply[] = { { "stageAI", Int32 } };
///         Ptr<ActionResult> GetResponseData() override;
///     };
///
/// A list that stays empty may be left out. Each family registers its classes in a function of its own, see Families.h.
template <class Self, int Id> class Message : public FieldMessage {
public:
    static constexpr int kId = Id;

protected:
    Message()
        : FieldMessage(Id, Self::Request, Self::Reply)
    {
    }
};
