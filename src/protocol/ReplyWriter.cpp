/*
 * Builds a reply as the server would send it. `Body` lays out the values by the message's own
 * field lists, and `Reply` puts the head before such a body.
 */
#include "protocol/ReplyWriter.h"

#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"

Bytes ReplyWriter::Body(const ActionKind& kind, const ActionParam& values)
{
    Bytes body;
    if (kind.replies.empty()) {
        FieldCodec::AppendReply(body, kind.reply, values);
    } else {
        // The code goes first and in 16 bits, as `DefaultAction::DecodePackage` takes it with
        // `getShort` before it picks the answer.
        static constexpr Wire::Field kCode[] = { { "function", Wire::Int16 } };
        FieldCodec::AppendReply(body, kCode, values);
        const int function = FieldCodec::ToNumber<int>(values.Find("function"));
        const auto answer = std::find_if(kind.replies.begin(), kind.replies.end(),
            [&](const Wire::Answer& known) { return known.function == function; });
        // A code that isn't listed adds no fields; the rest still follows it.
        if (answer != kind.replies.end()) {
            FieldCodec::AppendReply(body, answer->Fields(), values);
        }
    }
    const auto rest = values.Get<Bytes>(kRest);
    body.insert(body.end(), rest.begin(), rest.end());
    return body;
}

Bytes ReplyWriter::Reply(const PackageHead& head, ByteView body)
{
    static constexpr Wire::Field kHead[]
        = { { "length", Wire::Int32 }, { "status", Wire::Int32 }, { "msgId", Wire::Int32 },
              { "description", Wire::String }, { "actionId", Wire::Int32 }, { "time", Wire::String } };
    // Four numbers and the length prefixes of two texts. The length counts itself: "ok", no time
    // and a body of 10 bytes give 24 + 2 + 0 + 10 = 36.
    constexpr size_t kFixed = 6 * sizeof(int32_t);
    const size_t length = kFixed + head.Description.size() + head.StrTime.size() + body.size();
    Bytes reply;
    reply.reserve(length);
    FieldCodec::AppendReply(reply, kHead,
        { { "length", static_cast<int>(length) }, { "status", head.StatusCode }, { "msgId", head.MsgId },
            { "description", head.Description }, { "actionId", head.ActionId }, { "time", head.StrTime } });
    reply.insert(reply.end(), body.begin(), body.end());
    return reply;
}
