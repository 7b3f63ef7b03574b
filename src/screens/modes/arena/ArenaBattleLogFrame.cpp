#include "screens/modes/arena/ArenaBattleLogFrame.h"

#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "services/AudioManager.h"
#include "ui/kit/Kit.h"

bool ArenaBattleLogFrame::LeftWins(const ArenaLogInfo::Side& left, const ArenaLogInfo::Side& right, size_t kind)
{
    return left.powers[kind] == right.powers[kind] ? left.power <= right.power : left.powers[kind] > right.powers[kind];
}

void ArenaBattleLogFrame::ShowArenaBattleLog(const ArenaLogInfo& log, bool justOrder)
{
    constexpr int kDrums = 431055;
    const View frame = GetNode();
    const ArenaLogInfo::Side &left = justOrder ? log.win : log.lose, &right = justOrder ? log.lose : log.win;
    Show();
    for (const ArenaLogInfo::Side* side : { &left, &right }) {
        const View column = frame[side == &left ? "FR_PlayerLeft" : "FR_PlayerRight"];
        Kit::ShowHead(column["Head"], { .id = side->userId });
        column["Head"].Click([] {});
        column["LB_PlayerName"].Literal(side->name);
        column["SP_Winner"].Show(side == &log.win);
        column["FR_Win"].Hide();
        for (size_t kind = 0; kind < side->powers.size(); ++kind) {
            column[Format("LB_Power_{0}", kind + 1)].Number(side->powers[kind]);
            column[Format("SP_Won_{0}", kind + 1)].Hide();
        }
    }
    frame["LB_Score"].Text("0:0");
    frame["FR_VScenter"].GetNode().SetPosition({});
    _arenaAfterX = 0;
    AudioManager::Instance().play(kDrums);
    _replay.Stop();
    _replay = Start(Replay(left, right));
}

Routine ArenaBattleLogFrame::Replay(ArenaLogInfo::Side left, ArenaLogInfo::Side right)
{
    constexpr float kPause = 1.5f, kNudge = 70;
    const View frame = GetNode();
    int leftWins = 0;
    for (int kind = 1; kind <= std::ssize(left.powers); ++kind) {
        co_await Seconds(kPause);
        const bool won = LeftWins(left, right, kind - 1);
        leftWins += won;
        _arenaAfterX += won ? kNudge : -kNudge;
        Pop(frame[won ? "FR_PlayerLeft" : "FR_PlayerRight"][Format("SP_Won_{0}", kind)].Show().GetNode());
        frame["LB_Score"].Text(Format("{0}:{1}", leftWins, kind - leftWins));
    }
    for (const char* side : { "FR_PlayerLeft", "FR_PlayerRight" }) {
        Pop(frame[side]["FR_Win"].Show().GetNode());
    }
}

void ArenaBattleLogFrame::OnFrame()
{
    constexpr float kSpeed = 350; // units a second
    Node& marker = View(GetNode())["FR_VScenter"].GetNode();
    const float step = kSpeed * Clock::Delta();
    marker.SetPosition({ marker.Position().x + std::clamp(_arenaAfterX - marker.Position().x, -step, step), 0 });
}
