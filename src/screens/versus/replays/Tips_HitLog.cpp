/*
 * Shows the log of one recorded battle: for both sides, what each kind of animal has dealt, healed
 * and taken. UI_Tips::ShowHitLog looks the record up by its key and hands it to Open, which
 * refuses a record without a report and otherwise fills the two sides with SetGrid. The record
 * stores its figures as text, which is split into rows of numbers first. From the sheet the player
 * can share the battle or watch it through UI_Replays.
 */
#include "screens/versus/replays/Tips_HitLog.h"

#include "core/player/PlayerBattle.h"
#include "core/player/PlayerEnums.h"
#include "core/player/RecordData.h"
#include "core/player/TalkRecords.h"
#include "features/social/ChatManager.h"
#include "net/ActionParam.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/ReplayRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/tips/UI_Tips.h"
#include "screens/versus/replays/UI_Replays.h"
#include "settings/GameConfige.h"
#include "ui/kit/Kit.h"
#include "util/text/ServerText.h"

#include <set>

namespace {

using LogEntries = std::vector<std::vector<int>>; // each begins with an animal's id

/// `otherwise` for an animal without an entry.
int FigureOf(const LogEntries& entries, int animal, size_t column, int otherwise = 0)
{
    const auto entry = std::ranges::find(entries, animal, [](const std::vector<int>& each) { return each[0]; });
    // Callers must ask for a column that the entries have: up to 2 for the animal infos, up to 3
    // for the reports.
    return entry == entries.end() ? otherwise : (*entry)[column];
}

/// The duel counts by kind: of a formation with two sheep, both have the figures of both.
template <class T, class Kind> std::vector<T> OnceEachKind(std::vector<T> list, Kind kind)
{
    std::set<int> seen;
    // An insert that finds its kind already in the set reports false, and that element is dropped.
    // So 3, 3, 5 becomes 3, 5.
    std::erase_if(list, [&](const T& each) { return !seen.insert(kind(each)).second; });
    return list;
}

void SetGrid(View side, const PlayerBattle::RecordData& record, bool left)
{
    constexpr std::string_view kBars[] = { "FR_BarDamage", "FR_BarHeal", "FR_BarHurt" };
    // An info row is id, level and star; a report row is id, damage, healing and hurt. The numbers
    // 3 and 4 handed over match these widths.
    const LogEntries infos = ServerText::Entries(left ? record.left_animalInfo : record.right_animalInfo, 3);
    const LogEntries reports
        = OnceEachKind(ServerText::Entries(left ? record.left_hitReport : record.right_hitReport, 4),
            [](const std::vector<int>& report) { return report[0]; });
    const std::vector<int> animals = OnceEachKind(
        ServerText::Numbers(left ? record.left_animals : record.right_animals), [](int animal) { return animal; });
    // Comparing with the side serves both: if the left has lost, the right side compares false
    // with false and has won.
    const bool won = (record.bLeftWin >= 1) == left;
    side["LB_TitleWin"].Show(won);
    side["LB_TitleLose"].Show(!won);
    side[left ? "LB_NameLeft" : "LB_NameRight"].Literal(left ? record.left_role_name : record.right_role_name);
    side["grid"].Show(!reports.empty());
    Kit::Fill(side["grid"], animals, [&](View row, int id) {
        // An animal without an info row is shown at level 1 with 0 stars.
        Kit::ShowUnit(
            row["Unit"], { .typeId = id, .level = FigureOf(infos, id, 1, 1), .star = FigureOf(infos, id, 2) });
        // Column 0 is the id, so the bars start at column 1 and their names at index 0.
        for (size_t column = 1; column <= std::size(kBars); ++column) {
            // The sum runs over the reports with each kind once; repeated ones would make it too
            // large and the bars too short. Damage of 300 and 100 gives bars of 300 and 100 out of
            // 400.
            int64_t total = 0;
            for (const std::vector<int>& report : reports) {
                total += report[column];
            }
            // If nobody has healed, the sum is 0; the least whole of 1 keeps the bar from dividing
            // by it.
            Kit::ShowProgress(
                row[kBars[column - 1]], FigureOf(reports, id, column), std::max<int64_t>(total, 1), "{0}");
        }
    });
}

void Share(const PlayerBattle::RecordData& record)
{
    constexpr int kShareFailed = 20033, kLookAtThis = 20037;
    const std::string title = Kit::Words(kLookAtThis);
    // The record goes to the server first, and the chat message with its key follows just when the
    // reply isn't negative. Title and key are copied, as the reply comes after this call has
    // returned.
    NetManager::SendWorldBattleReplay(
        title, record.battle_key, 1, record, [title, key = record.battle_key](const Ptr<ActionResult>& reply) {
            if (reply->Get<int>("share_successed") < 0) {
                Kit::Say(Kit::Words(kShareFailed));
                return;
            }
            QoDataAnalyticsManager::Instance().OnEvent("Chat_Fenxiang_Success");
            TalkGroup::isGuildTalkMode = WorldTalkGroupType::Wolrd;
            NetManager::SendReplay(EChatChannel::World, key, title);
        });
}

}

void Tips_HitLog::Open(const Ptr<PlayerBattle::RecordData>& recorder)
{
    // The left side's report stands for the whole record; if just the right one is empty, SetGrid
    // hides that grid.
    if (!recorder || recorder->left_hitReport.empty()) {
        Kit::Say(Kit::Words("无战斗日志"));
        return;
    }
    Show();
    const View sheet = GetNode();
    SetGrid(sheet["Left"], *recorder, true);
    SetGrid(sheet["Right"], *recorder, false);
    sheet["BT_Close"].Click({ this, [this] { Hide(); } });
    // The handler holds its own pointer to the record, so the buttons can use it after Open has
    // returned.
    sheet["BT_Share"].Click({ this, [this, recorder] { _share.Send([&] { Share(*recorder); }); } });
    sheet["BT_Replay"].Click({ this, [this, recorder] {
                                  Hide();
                                  UI_Replays::WatchOwn(*recorder);
                              } });
}

void UI_Tips::ShowHitLog(std::string_view recorder)
{
    TipFrame::Get<Tips_HitLog>().Open(PlayerBattle::Instance().GetPlayerRecord(recorder));
}
