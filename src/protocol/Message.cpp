/*
 * Both message bases leave the wire format to `FieldCodec`. `DecodePackage` puts what it read into
 * `actionResult`, and `GetResponseData` works from there, so decoding has to come first.
 */
#include "protocol/FieldCodec.h"
#include "protocol/Service.h"

#include "net/NetReader.h"
#include "net/NetWriter.h"
#include "util/LogManager.h"

void FieldMessage::SendParameter(NetWriter& writer, const ActionParam& actionParam)
{
    FieldCodec::WriteRequest(writer, _request, actionParam);
}

void FieldMessage::DecodePackage(NetReader& reader)
{
    // Noted apart from the fields, since an empty body still yields a result.
    _told = !reader.Buffer().empty();
    actionResult = MakePtr<ActionResult>(FieldCodec::Read(reader, _reply));
}

void DefaultAction::SendParameter(NetWriter& writer, const ActionParam& actionParam)
{
    FieldCodec::WriteAll(writer, actionParam);
}

void DefaultAction::DecodePackage(NetReader& reader)
{
    // Drops the former answer: after an empty body or an unlisted code, `GetResponseData` finds
    // null and skips `Response`.
    actionResult = nullptr;
    if (reader.Buffer().empty()) {
        return;
    }
    function = reader.getShort();
    const auto answer
        = std::find_if(_replies.begin(), _replies.end(), [&](const Answer& a) { return a.function == function; });
    if (answer != _replies.end()) {
        actionResult = MakePtr<ActionResult>(FieldCodec::Read(reader, answer->Fields()));
    }
}

Ptr<ActionResult> DefaultAction::GetResponseData()
{
    Ptr<ActionResult> result;
    if (actionResult) {
        try {
            // A failing `Response` is logged, and the caller gets null.
            result = Response();
        } catch (const std::exception& error) {
            LogManager::LogError("{0}", error.what());
        }
    }
    return result;
}
