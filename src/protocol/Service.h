#pragma once

#include "protocol/Message.h"

/// The base of the services: requests carry values without names (see `FunctionalSetter`), and each answer begins with
/// a function code that tells what follows. An answer need not have the code of the request.
class DefaultAction : public GameAction, public Wire {
public:
    static constexpr std::array<Field, 0> Request {}, Reply {};
    static constexpr std::array<Answer, 0> Replies {};

    Ptr<ActionResult> GetResponseData() final;

protected:
    DefaultAction(int actionId, Answers replies)
        : GameAction(actionId)
        , _replies(replies)
    {
    }
    /// Applies the answer. An empty reply doesn't come here.
    virtual Ptr<ActionResult> Response() = 0;
    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override;
    void DecodePackage(NetReader& reader) override;

    int function = 0;
    Ptr<ActionResult> actionResult;

private:
    Answers _replies;
};

/// The message class of one service:
///
///     struct Action3450 final : Service<Action3450, 3450> {
///         static constexpr Field Bought[] = { { "id", Int32 }, { "count", Int32 } };
///         static constexpr Answer Replies[] = { { 1, Bought } };
///         Ptr<ActionResult> Response() override;
///     };
template <class Self, int Id> class Service : public DefaultAction {
public:
    static constexpr int kActionId = Id;

protected:
    Service()
        : DefaultAction(Id, Self::Replies)
    {
    }
};
