/*
 * Speaks the game's protocol over a socket of its own, beside the client under test. Ask sends a
 * request and lets the journey run until the reply with the same message id is in; Receive cuts
 * the stream into messages and puts them all into one list. Ask takes its reply out of that list
 * and Heard takes the messages of one action, so what neither has asked for stays there. The
 * constructor must have run through the login before other requests carry a session.
 */
#include "tests/journey/OtherPlayer.h"

#include "engine/storage/Cipher.h"
#include "engine/storage/Variables.h"
#include "engine/web/TcpSocket.h"
#include "net/NetReader.h"
#include "net/NetWriter.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "tests/journey/Journey.h"

#include <cstring>

namespace {

// An action has either one form of reply or several, told apart by a short that comes before the
// fields and so must be read first. An unknown function gives values with nothing but "function"
// in them.
ActionParam ReadBody(NetReader& reader)
{
    const ActionKind kind = ActionFactory::Instance().Kinds().Get(reader.ActionId());
    if (kind.replies.empty()) {
        return FieldCodec::Read(reader, kind.reply);
    }
    const int function = reader.getShort();
    const auto answer = std::ranges::find(kind.replies, function, &Wire::Answer::function);
    ActionParam values = answer == kind.replies.end() ? ActionParam() : FieldCodec::Read(reader, answer->Fields());
    values.Set("function", function);
    return values;
}

}

OtherPlayer::OtherPlayer(Journey& journey, std::string_view device)
    : _journey(journey)
    , _socket(std::make_unique<TcpSocket>())
{
    constexpr int kGuestLogin = 10001, kLogin = 10012, kEnter = 10014, kSnapshot = 10002;
    const std::vector<std::string> address = Text::Split(Variables::GetText("ServerAddress"), ":");
    _socket->Connect(address.at(0), NumberOr(address.at(1)));
    // The guest login gives the id and the credentials that the next login needs. A refusal leaves
    // no value, and value() then throws.
    const ActionParam account = Ask(kGuestLogin, { { "device_id", Format("GUE-{0}", device) } }).value();
    _id = FieldCodec::ToNumber<int>(account.Find("userid"));
    Ask(kLogin,
        { { "passport_id", account.Get<std::string>("pid") }, { "password", account.Get<std::string>("pwd") } });
    Ask(kEnter);
    // The session comes in a push and not in a reply. Until here, requests go out with an empty
    // one.
    _session = Heard(kSnapshot).at(0).Get<std::string>("session_id");
}

OtherPlayer::~OtherPlayer() = default;

std::optional<ActionParam> OtherPlayer::Ask(int action, const ActionParam& fields)
{
    Send(action, fields);
    const auto reply = [&] { return std::ranges::find(_received, _lastMessage, &Received::id); };
    _journey.WaitUntil(Format("the other player's reply to {0}", action), [&] {
        Receive();
        return reply() != _received.end();
    });
    // Copied before the erase, which would leave the iterator without its message.
    const std::optional<ActionParam> values = reply()->values;
    _received.erase(reply());
    _journey.Settle();
    return values;
}

std::vector<ActionParam> OtherPlayer::Heard(int action)
{
    Receive();
    std::vector<ActionParam> heard;
    // Messages of this action that came without values are dropped as well, but not returned.
    std::erase_if(_received, [&](const Received& message) {
        if (message.action == action && message.values) {
            heard.push_back(*message.values);
        }
        return message.action == action;
    });
    return heard;
}

void OtherPlayer::HangUp()
{
    _socket->Close();
    _journey.Settle();
}

void OtherPlayer::Send(int action, const ActionParam& fields)
{
    NetWriter writer;
    writer.setUserID(static_cast<uint64_t>(_id));
    writer.setSessionID(_session);
    // Ids must grow from one request to the next, or Ask would confuse replies. After message 4
    // the writer is reset until MsgId() is at least 6, and 5 or more is kept as the id.
    for (++_lastMessage; writer.MsgId() - 1 < _lastMessage;) {
        writer.resetData();
    }
    _lastMessage = writer.MsgId() - 1;
    writer.writeInt32("actionId", action);
    FieldCodec::WriteAll(writer, fields);
    _socket->Send(writer.PostData(false));
}

void OtherPlayer::Receive()
{
    const std::string key = Variables::GetText("CipherKey");
    _socket->Update();
    // A message is a length of four bytes and then as many encrypted ones. With a length of 100
    // nothing is taken before 104 bytes are there; the rest waits for a later call.
    for (uint32_t length = 0; _socket->Received().size() >= sizeof(length);) {
        std::memcpy(&length, _socket->Received().data(), sizeof(length));
        if (_socket->Received().size() < sizeof(length) + length) {
            return;
        }
        // Decrypted before Take, as the span points into the socket's own buffer.
        const Bytes plain
            = Cipher::DecryptAes(_socket->Received().subspan(sizeof(length), length), AsBytes(key)).value();
        _socket->Take(sizeof(length) + length);
        // These three bytes open a gzip stream; other content is read as it is.
        const bool isPacked = AsText(plain).starts_with("\x1F\x8B\x08");
        NetReader reader(MakePtr<DefaultHeadFormater>());
        reader.pushNetStream(isPacked ? NetReader::Decompression(plain).value() : plain, NetworkType::Socket,
            ResponseContentType::Stream);
        _received.push_back(
            { reader.ActionId(), reader.RmId(), reader.Success() ? std::optional(ReadBody(reader)) : std::nullopt });
    }
}
