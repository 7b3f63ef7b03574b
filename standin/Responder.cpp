/*
 * Turns one enciphered request into the messages that go back. `Answer` deciphers it, checks the
 * signature, finds the player by his session, lets the realm catch up with the clock and then asks
 * the answers for a reply. The realm is saved before the reply leaves, and a failed save turns it
 * into a refusal. `Step` does the clock's part alone, between requests. Pushes gather in the
 * realm's outbox until `Flush` makes messages of them, and `Seal` enciphers each one for the wire.
 */
#include "standin/Responder.h"

#include "engine/storage/Cipher.h"
#include "engine/storage/Gzip.h"
#include "net/NetWriter.h"
#include "protocol/FieldCodec.h"
#include "protocol/ReplyWriter.h"
#include "standin/social/chat/Sayings.h"
#include "util/text/FixedText.h"

namespace {

constexpr size_t kWorthPacking = 2048; // bytes of a reply
constexpr int kLowStatus = 3;
constexpr int kHeartbeat = 1, kBattleHello = 1000, kOnlineCount = 2015, kServerTime = 2119, kTakeUpAgain = 9998;
/// What leads to a session, and what the clock or a form asks before there is one.
constexpr int kWithoutSession[]
    = { kHeartbeat, kOnlineCount, kServerTime, 4000, 9999, 10000, 10001, 10011, 10012, 10013, 10014, 10015, 10017 };

using Fields = Call::Fields;

/// The signed text of a request. The two messages of a shot leave out the outer encoding.
std::string SignedText(std::string_view plain)
{
    constexpr std::string_view kStart = "?d=";
    // The start is cut off by its length alone. A bare `&` in the rest shows that it isn't encoded
    // as a whole; `?d=a%3D1%26sign%3Dx` has none and becomes `a=1&sign=x`.
    const std::string_view text = plain.substr(std::min(plain.size(), kStart.size()));
    return text.find('&') == std::string_view::npos ? Text::UnescapeUrl(text) : std::string(text);
}

/// The fields of a request whose signature is right; else none.
Fields ReadFields(const std::string& text, const std::string& signKey)
{
    constexpr std::string_view kSign = "&sign=";
    // The last one counts, and all before it is signed in its escaped form. Values may be
    // unescaped only after the check, or the digest would differ.
    const size_t sign = text.rfind(kSign);
    if (sign == std::string::npos
        || text.substr(sign + kSign.size()) != NetWriter::getMd5String(text.substr(0, sign) + signKey)) {
        return {};
    }
    Fields fields;
    for (const std::string_view field : Text::SplitViews(std::string_view(text).substr(0, sign), '&')) {
        const size_t equals = field.find('=');
        // Only the first `=` divides, so a value may hold more of them. `a=1&b` gives `a` the
        // value 1 and `b` an empty one.
        fields.Set(field.substr(0, equals),
            equals == std::string_view::npos ? "" : Text::UnescapeUrl(field.substr(equals + 1)));
    }
    return fields;
}

/// Any other request names the player and the session that the snapshot has told him.
bool NamesItsSession(const Call& call)
{
    // `Recognise` has run before this and may have put the player on the connection. Both `Sid`
    // and `Uid` must fit him, so an old session fails even on his own connection.
    const std::string session = call.Text("Sid");
    const Player* player = call.connection.player;
    if (std::ranges::count(kWithoutSession, call.action) > 0
        || (player && session == player->session && call.Int("Uid") == player->id)) {
        return true;
    }
    if (session.empty()) {
        Log::Error("Stand-in: request {0} names no session", call.action);
    }
    return false;
}

}

// `_realm` refers to `_answers`, which must therefore stay declared before it.
Responder::Responder(Settings settings)
    : _settings(std::move(settings))
    , _kinds(ActionFactory::Instance().Kinds())
    , _answers(Answers::OfAllFamilies())
    , _realm(_answers)
    , _file(_settings.saveFolder)
{
    _realm.veteranDays = _settings.veteranDays;
    _realm.travels = _settings.travels;
    _file.Load(_realm);
    _realm.KeepDate();
    // Saving at once makes a folder that can't be written stop the start, instead of refusing
    // every reply later.
    if (!_file.Save(_realm)) {
        throw std::runtime_error(Format(Util::FixedText("{0} 无法保存玩家数据"), _settings.saveFolder));
    }
}

Responder::~Responder()
{
    Guarded("The saved players", [this] { _file.Save(_realm); });
}

std::optional<Responder::Messages> Responder::Answer(int client, ByteView frame, const std::string& address)
{
    const auto plain = Cipher::DecryptAes(frame, AsBytes(_settings.cipherKey));
    const Fields fields = plain ? ReadFields(SignedText(AsText(*plain)), _settings.signKey) : Fields();
    if (fields.Empty()) {
        Log::Warning("Stand-in: a request with another key or a wrong signature");
        return std::nullopt;
    }
    return Answer(client, fields, address);
}

Responder::Messages Responder::Answer(int client, const Fields& fields, const std::string& address)
{
    // The first request of a client makes its connection; `address` in later ones changes nothing.
    Connection& connection
        = _connections.try_emplace(client, Connection { client, address, _settings.insideClient }).first->second;
    Call call(NumberOr(fields.Get("actionId")), fields, _realm, connection);
    Recognise(call, fields.Get("Sid"));
    _realm.CatchUp();
    // Comes after `CatchUp`, so an ignored request gets no reply but still carries the pushes that
    // were waiting.
    if (TreatmentOf(call.action) == Treatment::Ignore) {
        return Flush();
    }
    Outgoing reply = Reply(call);
    if (!_file.Save(_realm)) { // what isn't on disk isn't acknowledged
        reply = Refuse(call, Refusal());
        constexpr int kNotice = 2024, kInPassing = 1;
        call.Push(kNotice, { { "msg", "进度无法保存，请检查磁盘空间" }, { "show_type", kInPassing } });
    }
    // Set only now, because a failed save has replaced the whole reply, and a refusal needs the
    // number of its request too.
    reply.head.MsgId = NumberOr(fields.Get("MsgId"));
    Messages messages = Flush();
    messages.push_back(std::move(reply));
    // The outbox was emptied by the first `Flush`, so what goes behind the reply is just what the
    // call kept for afterwards. The order is pushes, reply, later pushes.
    _realm.outbox = std::move(call.afterReply);
    std::ranges::move(Flush(), std::back_inserter(messages));
    return messages;
}

/// The session tells who asks, also on a new connection. While he has one for the game, another is for a battle. It
/// ends when he logs in elsewhere. Who has just logged in here doesn't know his new one yet.
void Responder::Recognise(Call& call, std::string_view session)
{
    Connection& connection = call.connection;
    // An empty session must stop here: players who have not logged in have an empty one as well
    // and would match it.
    if (session.empty() || (connection.player && connection.player->session == session)) {
        return;
    }
    const auto everybody = _realm.Players();
    const auto found = std::ranges::find_if(everybody, [&](const Player& each) { return each.session == session; });
    if (found == everybody.end()) {
        // Nobody has this session any more. If the player's game runs on another connection, this
        // one is a leftover or his battle line and is given up. If it is his game line, he has
        // just logged in here and keeps it.
        if (connection.player && connection.player->gameClient != connection.client) {
            Leave(connection);
        }
        return;
    }
    Player& player = *found;
    // A fresh connection becomes the battle line when he is online already, or when it opens with
    // the battle's greeting. Anything else logs him in here.
    if (!connection.player && (player.IsOnline() || call.action == kBattleHello)) {
        connection.player = &player;
        player.battleClient = connection.client;
    } else {
        call.LogIn(player);
    }
}

Treatment Responder::TreatmentOf(int actionId) const
{
    const bool keepsLine = actionId == kHeartbeat || actionId == kOnlineCount || actionId == kTakeUpAgain;
    // A treatment set for the action itself goes first. Otherwise these three are answered
    // whatever holds for every action, so that refusing all the rest doesn't cut the line.
    return _treatments.Get(actionId, keepsLine ? Treatment::Answer : _treatments.Get(kEveryAction));
}

void Responder::Treat(int actionId, Treatment treatment)
{
    if (actionId == kEveryAction) {
        // The last order wins: treating one action and then every action forgets the first, while
        // the other way round keeps both.
        _treatments.Clear();
    }
    _treatments.Set(actionId, treatment);
}

Responder::Outgoing Responder::Reply(Call& call)
{
    try {
        Require(NamesItsSession(call));
        const auto answer = _answers.Find(call);
        // Noted before anything is refused, and only for actions of a known kind.
        if (!answer && _kinds.Contains(call.action)) {
            _unanswered.insert(call.action);
        }
        const Treatment treatment = TreatmentOf(call.action);
        Require(answer && treatment != Treatment::Refuse);
        if (treatment == Treatment::Decline) {
            throw Refusal(kLowStatus);
        }
        const ActionParam values = (*answer)(call);
        // The values are already fixed, so listeners can't alter them, but they can push. One that
        // throws turns the reply into a refusal, though the answer has done its work.
        if (const auto listeners = _answers.onAnswered.Find(call.action)) {
            listeners->Tell(call);
        }
        return Make({ call.connection.client, call.action, values });
    } catch (const Refusal& refusal) {
        // An expected outcome with its own status, so it isn't logged; any other exception is.
        return Refuse(call, refusal);
    } catch (...) {
        LogCurrentException(Format("Stand-in, action {0}", call.action));
        return Refuse(call, Refusal());
    }
}

Responder::Outgoing Responder::Refuse(const Call& call, const Refusal& refusal)
{
    return { { refusal.status, refusal.description, call.action, 0, {} }, {}, call.connection.client };
}

Responder::Outgoing Responder::Make(Realm::Push push) const
{
    const ActionKind kind = _kinds.Get(push.actionId);
    if (const auto reader = _connections.find(push.client); reader != _connections.end() && reader->second.player) {
        // `push` is this message's own copy, so each reader gets the values put his way. A client
        // without a known player gets them as they are.
        Sayings::Translate(*reader->second.player, push.values);
    }
    Bytes body = _tampering ? _tampering(kind, push.values) : ReplyWriter::Body(kind, push.values);
    return { { 0, {}, push.actionId, 0, {} }, std::move(body), push.client };
}

Responder::Messages Responder::Flush()
{
    Messages messages;
    // The outbox is emptied before the loop; whatever is pushed meanwhile waits for the next
    // `Flush`.
    for (Realm::Push& push : std::exchange(_realm.outbox, {})) {
        Guarded(Format("Stand-in, push {0}", push.actionId), [&] { messages.push_back(Make(std::move(push))); });
    }
    return messages;
}

Responder::Messages Responder::Step()
{
    _realm.CatchUp();
    if (!_realm.outbox.empty()) {
        _file.Save(_realm);
    }
    return Flush();
}

Bytes Responder::Seal(const Outgoing& message) const
{
    const Bytes plain = ReplyWriter::Reply(message.head, message.body);
    // Head and body count together, and exactly 2048 bytes still go unpacked.
    return Cipher::EncryptAes(
        plain.size() > kWorthPacking ? Gzip::Deflate(plain) : plain, AsBytes(_settings.cipherKey));
}

void Responder::OnClosed(int client)
{
    // The connection leaves the map first but lives on in the extracted node until `Leave` is done
    // with it.
    if (auto connection = _connections.extract(client)) {
        Leave(connection.mapped());
    }
}

void Responder::Leave(Connection& connection)
{
    Player* player = std::exchange(connection.player, nullptr);
    if (!player) {
        return;
    }
    for (const Line line : { Line::Game, Line::Battle }) {
        // Only a line that this connection still holds is freed. If he has logged in elsewhere,
        // `gameClient` names the new connection and closing the old one leaves him online.
        // Listeners find the line free already.
        if (int& held = line == Line::Game ? player->gameClient : player->battleClient; held == connection.client) {
            held = Player::kNoClient;
            _answers.onClosed.Tell(*player, line);
        }
    }
}
