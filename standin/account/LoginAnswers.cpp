#include "families/LoginAnswers.h"
#include "standin/Answers.h"
#include "standin/account/Stamina.h"
#include "standin/home/YardAnswers.h"

namespace {

/// One server under several names. The list is asked for before a language is known.
ActionParam ServerList(Call& call)
{
    enum State : int { kOpen = 1, kBusy = 2, kClosed = 3 };
    const auto block = [&](int id, const char* name, State state, int section) -> ActionParam {
        return { { "id", id }, { "block_id", id }, { "block_name", name }, { "block_state", static_cast<int>(state) },
            { "block_weight", state == kOpen ? 1.f : 0.f }, { "ip", call.server },
            { "isNew", id > 2 && state == kOpen }, { "isShow", 1 }, { "section_id", section },
            { "section_name", section == 1 ? "喵星 Catland" : "云海 Sky Sea" }, { "section_weight", 1.f },
            { "maintain_str", "正在换绳子，晚点再来。\nNew ropes are going up. Come back later." } };
    };
    return { { "Children_1",
        ActionParam::List { block(1, "森林 Forest", kOpen, 1), block(2, "海岸 Coast", kBusy, 1),
            block(3, "蜜湾 Honey Bay", kOpen, 2), block(4, "雪峰 Snow Peak", kClosed, 2) } } };
}

/// The account of a device or of another platform, made on its first login. Its password is a new one each time.
std::pair<Player*, std::string> Account(Call& call, const std::string& passport)
{
    constexpr size_t kPassword = 24;
    Player* known = call.players.ByPassport(passport);
    if (known && known->Number("registered")) {
        throw Refusal {}; // its name alone doesn't open an account that has a password of its own
    }
    Player& player = known ? *known : call.players.Make(passport);
    std::string password = RandomText(kPassword);
    Players::SetPassword(player, password);
    return { &player, password };
}

ActionParam GuestLogin(Call& call)
{
    const std::string device = call.Text("device_id");
    const bool isNew = !call.players.ByPassport(device);
    const auto [player, password] = Account(call, device);
    return { { "userid", player->id }, { "new_player", isNew }, { "pid", device }, { "pwd", password },
        { "platform_id", 100 } };
}

ActionParam Register(Call& call)
{
    const std::string passport = call.Text("passport_id");
    const std::string password = call.Text("password");
    if (passport.empty() || password.empty() || call.players.ByPassport(passport)) {
        return { { "pid", "" }, { "pwd", "" }, { "userid", -1 } };
    }
    // A guest may take his player along into the new account.
    Player* guest = call.players.ById(call.Int("user_id"));
    Player& player = guest && guest->passport.starts_with("GUE") ? *guest : call.players.Make(passport);
    player.passport = passport;
    player.Set("registered", 1);
    Players::SetPassword(player, password);
    call.players.Changed();
    return { { "pid", passport }, { "pwd", password }, { "userid", player.id } };
}

ActionParam PlatformLogin(Call& call)
{
    const std::string passport = call.Text("platform_userid_str");
    const auto [player, password] = Account(call, passport);
    return { { "pid", passport }, { "pwd", password }, { "userid", player->id } };
}

ActionParam Login(Call& call)
{
    Player* player = call.players.ByPassport(call.Text("passport_id"));
    if (!player || !Players::CheckPassword(*player, call.Text("password"))) {
        return { { "Login_Result", 0 } };
    }
    constexpr size_t kSession = 32;
    player->session = RandomText(kSession);
    call.LogIn(*player);
    return { { "Login_Result", 1 } };
}

/// Everything that the client shows comes with this.
ActionParam EnterGame(Call& call)
{
    Player& player = call.Who();
    ActionParam snapshot = player.values;
    snapshot.Set("session_id", player.session);
    snapshot.Set("server_time", DateTime::UtcNow().Ticks());
    call.Push(10002, snapshot);
    ChangeStamina(call, 0);
    call.Push(2801, YardIncomes(player));
    call.Push(2306, { { "Children_1", player.List("goods") } });
    return { { "loginSuccess", 1 } };
}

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
        call.Who();
        return {};
    });
    answers.Add(10017, [](Call&) -> ActionParam { return { { "result", 1 } }; });
    answers.Accept({ 1, 10016, 10020, 2101, 2103 });
}
