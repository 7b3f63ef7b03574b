#include "families/LoginAnswers.h"
#include "base/Bytes.h"
#include "standin/Answers.h"
#include "standin/account/Servers.h"
#include "standin/social/chat/Sayings.h"

#include <openssl/evp.h>

namespace {

constexpr size_t kLongestPassport = 256;
constexpr const char* kServer = "loginServer";
constexpr const char* kDevice = "guestDevice"; // the one that he played on last
constexpr int kNewcomersServer = 3;

/// One server under several names; newcomers are all led to the same, so that friends needn't arrange it. The list is
/// asked for before a language is known.
ActionParam ServerList(Call& call)
{
    enum State : int { kOpen = 1, kBusy = 2, kClosed = 3 };
    constexpr int kForNewcomers = 2;
    const auto block = [&](int id, State state, int section) -> ActionParam {
        return { { "id", id }, { "block_id", id }, { "block_name", kServerNames[id - 1] },
            { "block_state", static_cast<int>(state) }, { "block_weight", state == kOpen ? 1.f : 0.f },
            { "ip", call.connection.address }, { "isNew", id > 2 && state == kOpen }, { "isShow", 1 },
            { "section_id", section }, { "section_name", section == 1 ? "喵星" : "云海" },
            { "section_weight", section == kForNewcomers ? 1.f : 0.f }, { "maintain_str", "正在换绳子，晚点再来。" } };
    };
    return { { "Children_1",
        ActionParam::List { block(1, kOpen, 1), block(2, kBusy, 1), block(3, kOpen, 2), block(4, kClosed, 2) } } };
}

std::string HashOf(std::string_view password, std::string_view salt)
{
    constexpr int kRounds = 20'000;
    std::array<uint8_t, 32> digest {};
    const ByteView seed = AsBytes(salt);
    PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), seed.data(), static_cast<int>(seed.size()),
        kRounds, EVP_sha256(), static_cast<int>(digest.size()), digest.data());
    return Text::ToHex(digest);
}

void SetPassword(Player& player, std::string_view password)
{
    constexpr size_t kSalt = 16;
    player.salt = RandomText(kSalt);
    player.hash = HashOf(password, player.salt);
    player.Set("passwordSet", ServerTime::Now());
}

Player& MakeAccount(Call& call, std::string_view passport)
{
    constexpr int kMostOnOneLine = 16;
    Require(!passport.empty() && ++call.connection.accountsMade <= kMostOnOneLine);
    return call.realm.MakeAccount(passport);
}

/// Who plays on another device is told there, and ends.
void LogInHere(Call& call, Player& player)
{
    if (player.gameClient != call.connection.client) {
        player.Push(2024, { { "msg", "force_log_out" } });
    }
    call.LogIn(player);
}

/// Logs in the account of a device or of another platform, made on first use. Returns its password, a new one each
/// time.
std::string OpenByName(Call& call, const std::string& passport)
{
    constexpr size_t kPassword = 24;
    const Maybe<Player> known = call.realm.FindByPassport(passport);
    Require(!known || !known->Number("registered")); // a name alone doesn't open an account with a password of its own
    Player& player = known ? *known : MakeAccount(call, passport);
    std::string password = RandomText(kPassword);
    SetPassword(player, password);
    LogInHere(call, player);
    return password;
}

ActionParam GuestLogin(Call& call)
{
    const std::string device = call.Text("device_id", kLongestPassport);
    const bool isNew = !call.realm.FindByPassport(device);
    const std::string password = OpenByName(call, device);
    call.Who().Set(kDevice, call.Text("distinct_id", kLongestPassport));
    return { { "userid", call.Who().id }, { "new_player", isNew }, { "pid", device }, { "pwd", password },
        { "platform_id", 100 } };
}

ActionParam Register(Call& call)
{
    const std::string passport = call.Text("passport_id", kLongestPassport);
    const std::string password = call.Text("password");
    if (passport.empty() || password.empty() || call.realm.FindByPassport(passport)) {
        return { { "pid", "" }, { "pwd", "" }, { "userid", -1 } };
    }
    // A guest may take his player along into an account on the same server. His number is no secret: the device proves
    // that he is its own.
    const Maybe<Player> guest = call.realm.Find(call.Int("user_id"));
    const bool takesOver = guest && guest->passport.starts_with("GUE") && !guest->Number("registered");
    const std::string device = call.Text("distinct_id");
    Require(!takesOver
        || (!device.empty() && guest->Text(kDevice) == device
            && guest->passport.ends_with(Format("{0:00}", call.Int("block_id")))));
    Player& player = takesOver ? *guest : MakeAccount(call, passport);
    player.passport = passport;
    player.Set("registered", 1);
    SetPassword(player, password);
    // Named only when it was a guest's: his device then forgets the guest, who else stays as he was.
    return { { "pid", passport }, { "pwd", password }, { "userid", takesOver ? player.id : 0 } };
}

ActionParam PlatformLogin(Call& call)
{
    const std::string passport = call.Text("platform_userid_str", kLongestPassport);
    const std::string password = OpenByName(call, passport);
    return { { "pid", passport }, { "pwd", password }, { "userid", call.Who().id } };
}

ActionParam Login(Call& call)
{
    const Maybe<Player> player = call.realm.FindByPassport(call.Text("passport_id"));
    if (!player || HashOf(call.Text("password"), player->salt) != player->hash) {
        return { { "Login_Result", 0 } };
    }
    constexpr size_t kSession = 32;
    player->session = RandomText(kSession);
    LogInHere(call, *player);
    return { { "Login_Result", 1 } };
}

/// Everything that the client shows comes with this, after the reply.
ActionParam EnterGame(Call& call)
{
    Player& player = call.Who();
    const Answers& answers = call.realm.answers;
    std::vector<Realm::Push> earlier = std::exchange(call.realm.outbox, {});
    const bool firstToday = player.TotalToday(Deeds::kDayPlayed) == 0;
    player.Did(Deeds::kDayPlayed, firstToday);
    player.Did(Deeds::kLoggedIn);
    std::vector<Realm::Push> ofDeeds = std::exchange(call.realm.outbox, {});

    ActionParam snapshot = player.Values();
    snapshot.Set("session_id", player.session);
    snapshot.Set("server_time", ServerTime::Now().Ticks());
    snapshot.Set("serverOpenTime", call.realm.Opened());
    snapshot.Set("IsTodayFirstLogin", firstToday);
    answers.onSnapshot.Tell(player, snapshot);
    // What is pushed here comes before the snapshot: the client looks at its guild when it takes that in.
    std::ranges::move(std::exchange(call.realm.outbox, {}), std::back_inserter(call.afterReply));
    call.PushAfter(10002, std::move(snapshot));
    std::ranges::move(ofDeeds, std::back_inserter(call.afterReply));
    answers.onLogin.Tell(player);
    answers.TellState(player);
    std::ranges::move(std::exchange(call.realm.outbox, std::move(earlier)), std::back_inserter(call.afterReply));
    return { { "loginSuccess", 1 } };
}

}

int ServerOf(const Player& player)
{
    if (!player.IsInvented()) {
        const int chosen = player.Int(kServer);
        return chosen > 0 ? std::min(chosen, static_cast<int>(std::size(kServerNames))) : kNewcomersServer;
    }
    const auto everybody = player.realm.Players();
    const auto first = std::ranges::find_if(everybody, [](const Player& each) { return !each.IsInvented(); });
    return first == everybody.end() ? kNewcomersServer : ServerOf(*first);
}

void AddLoginAnswers(Answers& answers)
{
    answers.Add(9999, ServerList);
    answers.Add(10001, GuestLogin);
    answers.Add(10011, Register);
    answers.Add(10012, Login);
    answers.Add(10013, PlatformLogin);
    answers.Add(10014, EnterGame);
    answers.Add(9998, [](Call& call) -> ActionParam {
        Player& player = call.Who();
        call.LogIn(player);
        // No snapshot follows, and what was pushed while his line was down is lost.
        call.realm.After(0, [&player] { player.realm.answers.TellState(player); });
        return {};
    });
    answers.OnDeed(Deeds::kLevelGained) += [](Player& player, int, int) {
        player.realm.After(0, [&player] { // not in the middle of what has brought the level
            if (player.IsOnline()) {
                player.realm.answers.onTellOpen.Tell(player);
            }
        });
    };
    answers.Add(10017, [](Call&) -> ActionParam { return { { "result", 1 } }; });
    answers.Add(10015, [](Call&) -> ActionParam { return { { "check_result", 0 } }; }); // nobody played here before
    answers.onNewDay += [](Player& player) {
        player.Set("yesterday_level", player.Number("today_level"));
        player.Set("today_level", player.Level());
    };
    answers.Add(2103, [](Call& call) -> ActionParam {
        Sayings::SetLanguage(call.Who(), call.Int("lanType"));
        return {};
    });
    for (const int login : { 10001, 10011, 10012, 10013 }) {
        answers.onAnswered[login] += [](Call& call) {
            if (call.connection.player) {
                Sayings::SetLanguage(*call.connection.player, call.Int("lan_type"));
                call.connection.player->Set(kServer, call.Int("block_id"));
            }
        };
    }
    answers.Accept({ 1, 10016, 10020, 2101 });
}
