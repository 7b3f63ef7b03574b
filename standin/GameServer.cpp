#include "standin/GameServer.h"

#include "engine/storage/Cipher.h"
#include "engine/storage/Gzip.h"
#include "net/NetWriter.h"
#include "protocol/FieldCodec.h"
#include "protocol/ReplyWriter.h"
#include "standin/Families.h"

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

GameServer::GameServer(Settings settings)
    : _settings(std::move(settings))
    , _kinds(ActionFactory::Instance().Kinds())
    , _answers(AllAnswers())
    , _players(_settings.saveFolder)
    , _server({ .onFrame = [this](int client, ByteView frame) { OnFrame(client, frame); },
                  .onClosed =
                      [this](int client) {
                          if (Player* player = _players.ByClient(client)) {
                              player->client = -1;
                          }
                      },
                  .onTick = [this] { _players.Save(); } },
          _settings.port)
{
}

GameServer::~GameServer() { _players.Save(true); }

std::string GameServer::Address() const { return Format("127.0.0.1:{0}", _server.Port()); }

void GameServer::OnFrame(int client, ByteView frame)
{
    const auto plain = Cipher::DecryptAes(frame, AsBytes(_settings.cipherKey));
    const Fields fields = plain ? ReadFields(SignedText(AsText(*plain)), _settings.signKey) : Fields();
    if (fields.Empty()) {
        Log::Warning("Stand-in: a request with another key or a wrong signature");
        _server.Drop(client);
        return;
    }
    // The session tells who asks, also on a new connection.
    Player* player = _players.BySession(fields.Get("Sid"));
    if (player) {
        player->client = client;
    }
    Call call(
        NumberOr(fields.Get("actionId")), Address(), fields, _players, player ? player : _players.ByClient(client));
    Reply(client, call, NumberOr(fields.Get("MsgId")));
}

void GameServer::Reply(int client, Call& call, int msgId)
{
    PackageHead head;
    head.ActionId = call.action;
    head.MsgId = msgId;
    Bytes body;
    try {
        const auto answer = _answers.Find(call.action);
        if (!answer) {
            throw Refusal {};
        }
        body = BodyOf(call.action, (*answer)(call));
    } catch (const Refusal& refusal) {
        head.StatusCode = refusal.status;
        head.Description = refusal.description;
        call.pushes.clear();
    }
    if (Player* player = call.WhoIfAny()) {
        if (Player* former = _players.ByClient(client)) {
            former->client = -1;
        }
        player->client = client;
        _players.Changed();
    }
    Send(client, head, body);
    for (const auto& [actionId, values] : call.pushes) {
        PackageHead push;
        push.ActionId = actionId;
        Send(client, push, BodyOf(actionId, values));
    }
}

Bytes GameServer::BodyOf(int actionId, const ActionParam& values) const
{
    const ActionKind kind = _kinds.Get(actionId);
    return ReplyWriter::Body(kind, values);
}

void GameServer::Send(int client, const PackageHead& head, ByteView body)
{
    Bytes reply = ReplyWriter::Reply(head, body);
    if (reply.size() > kWorthPacking) {
        reply = Gzip::Deflate(reply);
    }
    _server.Send(client, Cipher::EncryptAes(reply, AsBytes(_settings.cipherKey)));
}
