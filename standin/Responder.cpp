#include "standin/Responder.h"

#include "engine/storage/Cipher.h"
#include "engine/storage/Gzip.h"
#include "families/AllAnswers.h"
#include "net/NetWriter.h"
#include "protocol/FieldCodec.h"
#include "protocol/ReplyWriter.h"

namespace {

constexpr size_t kWorthPacking = 2048; // bytes of a reply

using Fields = Dict<std::string, std::string>;

/// The signed text of a request. The two messages of a shot leave out the outer encoding.
std::string SignedText(std::string_view plain)
{
    constexpr std::string_view kStart = "?d=";
    const std::string_view text = plain.substr(std::min(plain.size(), kStart.size()));
    return text.find('&') == std::string_view::npos ? Text::UnescapeUrl(text) : std::string(text);
}

/// The fields of a request whose signature is right; else none.
Fields ReadFields(const std::string& text, const std::string& signKey)
{
    constexpr std::string_view kSign = "&sign=";
    const size_t sign = text.rfind(kSign);
    if (sign == std::string::npos
        || text.substr(sign + kSign.size()) != NetWriter::getMd5String(text.substr(0, sign) + signKey)) {
        return {};
    }
    Fields fields;
    for (const std::string_view field : Text::SplitViews(std::string_view(text).substr(0, sign), '&')) {
        const size_t equals = field.find('=');
        fields.Set(field.substr(0, equals),
            equals == std::string_view::npos ? "" : Text::UnescapeUrl(field.substr(equals + 1)));
    }
    return fields;
}

Answers AllAnswers()
{
    Answers answers;
    AddAllAnswers(answers);
    return answers;
}

}

Responder::Responder(Settings settings)
    : _settings(std::move(settings))
    , _kinds(ActionFactory::Instance().Kinds())
    , _answers(AllAnswers())
    , _players(_settings.saveFolder)
{
}

std::vector<Responder::Outgoing> Responder::Answer(int client, ByteView frame, const std::string& address)
{
    const auto plain = Cipher::DecryptAes(frame, AsBytes(_settings.cipherKey));
    const Fields fields = plain ? ReadFields(SignedText(AsText(*plain)), _settings.signKey) : Fields();
    if (fields.Empty()) {
        Log::Warning("Stand-in: a request with another key or a wrong signature");
        return {};
    }
    // The session tells who asks, also on a new connection.
    Player* known = _players.BySession(fields.Get("Sid"));
    Call call(NumberOr(fields.Get("actionId")), address, fields, _players, known ? known : _players.ByClient(client));
    std::vector<Outgoing> messages = Reply(call, NumberOr(fields.Get("MsgId")));
    if (Player* player = call.WhoIfAny()) {
        OnClosed(client); // whoever played on this connection before has left it
        player->client = client;
        _players.Changed();
    }
    return messages;
}

std::vector<Responder::Outgoing> Responder::Reply(Call& call, int msgId) const
{
    try {
        const auto answer = _answers.Find(call.action);
        if (!answer) {
            throw Refusal {};
        }
        std::vector messages { Make(call.action, msgId, (*answer)(call)) };
        for (const auto& [actionId, values] : call.pushes) {
            messages.push_back(Make(actionId, 0, values));
        }
        return messages;
    } catch (const Refusal& refusal) {
        return { { { refusal.status, refusal.description, call.action, msgId, {} }, {} } };
    }
}

Responder::Outgoing Responder::Make(int actionId, int msgId, const ActionParam& values) const
{
    return { { 0, {}, actionId, msgId, {} }, ReplyWriter::Body(_kinds.Get(actionId), values) };
}

Bytes Responder::Seal(const Outgoing& message) const
{
    const Bytes plain = ReplyWriter::Reply(message.head, message.body);
    return Cipher::EncryptAes(
        plain.size() > kWorthPacking ? Gzip::Deflate(plain) : plain, AsBytes(_settings.cipherKey));
}

void Responder::OnClosed(int client)
{
    if (Player* player = _players.ByClient(client)) {
        player->client = -1;
    }
}
