/*
 * Lists replays on two tabs, those shared by everyone and the player's own, and lets them be
 * watched or shared. A tab sets _showsWorld, asks the server if needed and draws what PlayerBattle
 * already has; the update event draws again when the list arrives. Own replays play from the data
 * in the record, while shared ones have to be requested by key. Sharing takes the chosen key
 * through a dialog for the name, uploads the record and then posts it in the chat. What to return
 * to after a replay is left in GameConfige.
 */
#include "screens/versus/replays/UI_Replays.h"

#include "core/EventManager.h"
#include "core/events/Versus.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/RecordData.h"
#include "core/player/TalkRecords.h"
#include "engine/controls/InputField.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "features/social/ChatManager.h"
#include "net/ActionParam.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/ReplayRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/versus/ReplayEvents.h"
#include "screens/home/UI_Main.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/battle/ReplayPower.h"
#include "util/text/ServerText.h"

namespace {

using Replay = PlayerBattle::RecordData;

constexpr int kShareFailed = 20033, kUnnamed = 20037, kOtherChannel = 20431; // texts
constexpr int kBackToWorldList = 1, kBackToOwnList = 2;
constexpr const char* kLastShare = "last_share_time";

int64_t SecondsOfServer() { return Util::GetCurrentDateTime().Ticks() / TimeSpan::kTicksPerSecond; }

bool HasSharedLately()
{
    constexpr int replay_cd = 600;
    // Both times are in seconds of the same clock. A share at second 1000 counts as late up to
    // second 1599 and no longer at 1600.
    return NumberOr<int64_t>(Preferences::GetString(kLastShare)) > SecondsOfServer() - replay_cd;
}

/// The server names its own picks by a language text and a number.
std::string TitleOf(const Replay& record)
{
    const std::vector<std::string_view> parts = Text::SplitViews(record.battle_name, ',');
    // A title without exactly one comma is taken as the text a player gave and shown unchanged.
    if (parts.size() != 2) {
        return record.battle_name;
    }
    const std::optional<int> text = ParseNumber<int>(parts[0]), number = ParseNumber<int>(parts[1]);
    // The title 500,3 becomes language text 500 with the number 3 put in.
    return text && number ? Kit::Words(*text, *number) : "";
}

/// A robot is shown as it was in the duel: never far ahead of the player.
ReplayPower::Sides PowersOf(const Replay& record)
{
    ReplayPower::Sides powers { record.left_formation_power, record.right_formation_power };
    const auto type = static_cast<GameType>(record.battle_type);
    // Other kinds of battle keep the powers as recorded.
    if (type != GameType::Rank && type != GameType::Relex) {
        return powers;
    }
    // A side with a user id below 1 is the robot. It is shrunk just when it isn't behind the
    // player, and the player's id is handed over with both powers. Between two real players
    // nothing is changed.
    if (record.left_userid >= 1 && record.right_userid < 1 && powers.left <= powers.right) {
        powers.right = ReplayPower::Shrunk(powers.right, powers.left, record.left_userid);
    } else if (record.right_userid >= 1 && record.left_userid < 1 && powers.left > powers.right) {
        powers.left = ReplayPower::Shrunk(powers.left, powers.right, record.right_userid);
    }
    return powers;
}

int ScoreOf(const Replay& record, bool left)
{
    constexpr float kHighest = 1.2f;
    const int own = left ? record.nleft_score : record.nright_score;
    const int other = left ? record.nright_score : record.nleft_score;
    // True when this side is a robot and the other side is the player who is looking. Replays of
    // other people keep their scores.
    const bool playersRobot = (left ? record.right_userid : record.left_userid) == PlayerProfile::Instance().ID
        && !GameDefines::IsRealPlayer(left ? record.left_userid : record.right_userid);
    // Against a player with 1000 points a robot with 1500 is shown with 1200, while one with 1100
    // keeps its own.
    return playersRobot ? std::min(own, ToInt(static_cast<float>(other) * kHighest)) : own;
}

void ShowReplaySide(View side, const Replay& record, bool left)
{
    constexpr size_t kAnimals = 6;
    Util::SetPlayerIcon(side[left ? "SP_LeftIcon" : "SP_RightIcon"].GetNode(),
        left ? record.left_icon : record.right_icon, left ? record.left_head_id : record.right_head_id,
        left ? record.left_total_rank : record.right_total_rank);
    side[left ? "LB_LeftName" : "LB_RightName"].Literal(left ? record.left_role_name : record.right_role_name);
    side[left ? "LB_PowerL" : "LB_PowerR"].Number(left ? PowersOf(record).left : PowersOf(record).right);
    // Both are filled in by the call below, which splits the score into a cup and the points to
    // show.
    std::string cup;
    int points = 0;
    Util::GetPlayerRankScoreIcon(ScoreOf(record, left), cup, points);
    side[left ? "SP_LeftScoreIcon" : "SP_RightScoreIcon"].Picture(cup);
    side[left ? "LB_LeftScore" : "LB_RightScore"].Number(points);
    const bool won = (record.bLeftWin > 0) == left;
    side["SP_Win"].Show(won);
    side["SP_Lose"].Show(!won);

    const std::vector<int> animals = ServerText::Numbers(left ? record.left_animals : record.right_animals);
    for (size_t i = 0; i < kAnimals; ++i) {
        // Places beyond the animals of the formation, and ids without a table row, give null and
        // are hidden. Hiding them matters because rows are filled again with other records.
        const auto row
            = i < animals.size() ? TableAnimals::Instance().GetData(static_cast<uint32_t>(animals[i])) : nullptr;
        side[Format("SP_{0}", i + 1)].Show(row != nullptr).Picture(row ? row->battle_icon : "");
    }
}

}

void UI_Replays::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("FR_Rep"));
    // The order of adding gives the tabs their index, which OnPanelOpen uses: 0 for the world, 1
    // for the player.
    tabs.Add(Ui("BT_World"), [this] { ClickedWorldReps(); });
    tabs.Add(Ui("BT_Player"), [this] { ClickedPlayerReps(); });
    Ui("FR_NameReplay/BT_OK").Click([this] { ClickedNameReplay(); });
}

void UI_Replays::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    QoDataAnalyticsManager::Instance().OnEvent("UI_TV_Open");
    // Subscribed before a tab is selected, since selecting may send a request whose answer comes
    // as this event.
    Listen<&UI_Replays::UpdateReplays>(EID_UpdateReplays);
    const Maybe<OpenReplayUIPanel> wish = param.As<OpenReplayUIPanel>();
    Ui("FR_NameReplay").Hide();
    // Without a wish the screen opens on the world's replays.
    Tabs::On(Ui("FR_Rep")).Select(!wish || wish->isWorldReplay ? 0 : 1);
    Screen::OnPanelOpen(param);
}

void UI_Replays::ClickedWorldReps()
{
    constexpr float kFresh = 3600; // seconds
    _showsWorld = true;
    GameConfige::_show_tv_notification = false;
    // The shared list is asked for at most once in an hour after it has come. If no answer
    // arrives, the time stays old and the next click asks again.
    if (static_cast<float>(Clock::UnscaledNow()) - lastRequestTime > kFresh) {
        NetManager::RequestReplays(EventParamReplayUpdate::World, "");
    }
    Refresh();
}

void UI_Replays::ClickedPlayerReps()
{
    _showsWorld = false;
    // The own list is asked for at each visit, as a battle may have been added since; the known
    // records are shown meanwhile.
    NetManager::RequestReplays(EventParamReplayUpdate::Own, "");
    Refresh();
}

/// Only a list that has come counts as fresh.
void UI_Replays::UpdateReplays(Maybe<EventParam> param)
{
    if (param.As<EventParamReplayUpdate>()->replay_type == EventParamReplayUpdate::World) {
        lastRequestTime = static_cast<float>(Clock::UnscaledNow());
    }
    Refresh();
}

void UI_Replays::Refresh()
{
    PlayerBattle& player = PlayerBattle::Instance();
    Ui("LB_None").Text(Kit::Words(_showsWorld ? "还没有人分享对局" : "打一局对战，就能在这里重看"));
    // The tab decides the source, so an update that arrives for the other list redraws the current
    // one without mixing them.
    Kit::Fill(Ui("Replays"), _showsWorld ? player.GetWorldRecords() : player.GetPlayerRecords(),
        [this](View row, const Ptr<Replay>& record) { ShowRow(row, *record); });
    Kit::ScrollTo(Ui("Replays"));
}

void UI_Replays::ShowRow(View row, const Replay& record)
{
    ShowReplaySide(row["Left"], record, true);
    ShowReplaySide(row["Right"], record, false);
    // Own replays have no title; an empty text also clears what the row may have shown before.
    row["LB_Title"].Literal(_showsWorld ? TitleOf(record) : "");
    row["LB_WatchTimes"].Show(_showsWorld).Text(Kit::Words("{0} 人看过", record.watchTimes));
    row["LB_Date"].Text(DateTime(record.battleTime).ToString());
    // The buttons keep the key and not the record, which is handed in by reference just for the
    // filling. The handlers look the record up again.
    row["BT_Watch"].Click([this, key = record.battle_key] { ClickedWatch(key); });
    // A log needs a report of the left side, the same condition under which the sheet agrees to
    // open.
    row["BT_Log"].Show(!_showsWorld && !record.left_hitReport.empty()).Click([key = record.battle_key] {
        UI_Tips::Instance()->ShowHitLog(key);
    });
    // The colour tells whether the last share lies less than ten minutes back.
    row["BT_Share"]
        .Show(!_showsWorld)
        .Picture(HasSharedLately() ? "ui-btn-grey" : "ui-btn-teal")
        .Click([this, key = record.battle_key] { ClickedShare(key); });
}

void UI_Replays::ClickedWatch(const std::string& key)
{
    QoDataAnalyticsManager::Instance().OnEvent("UI_TV_Watch");
    if (_showsWorld) {
        // Clearing the own key leaves the world's key as the one that names the replay being
        // watched.
        GameConfige::myReplayBattleKey.clear();
        GameConfige::worldReplayBattleKey = key;
        GameConfige::worldReplayType = 0;
        GameConfige::Need_Load_ReplayType = kBackToWorldList;
        // The return mark is set before the request and taken back by the second callback, so that
        // it doesn't send a later battle back to this list.
        Send([&] { NetManager::RequestWatchReplay(0, key); }, [] { GameConfige::Need_Load_ReplayType = 0; });
    } else if (const Ptr<Replay> record = PlayerBattle::Instance().GetPlayerRecord(key)) {
        QoDataAnalyticsManager::Instance().OnTAEvent(
            "watch_battle_video", { { "video_type", 1 }, { "video_id", key } });
        WatchOwn(*record);
    }
}

// Needs no screen of its own: the hit log calls it too. Key and return mark must be set before the
// load, which leaves the current screens.
void UI_Replays::WatchOwn(const Replay& record)
{
    GameConfige::myReplayBattleKey = record.battle_key;
    GameConfige::Need_Load_ReplayType = kBackToOwnList;
    Util::LoadReplay(record.str_replayData, static_cast<int>(ReplayType::NormalPVP));
}

// --- sharing

void UI_Replays::ClickedShare(const std::string& key)
{
    GameConfige::Need_Load_ReplayType = 0;
    // Kept for ClickedNameReplay, as the dialog has just one button for all rows.
    battle_key = key;
    Kit::Pop(Ui("FR_NameReplay"));
}

void UI_Replays::ClickedNameReplay()
{
    const Ptr<Replay> record = PlayerBattle::Instance().GetPlayerRecord(battle_key);
    // Sharing is allowed just while the chat stands on the player's own server section; otherwise
    // the dialog stays open with a hint.
    if (PlayerSocial::Instance().cur_chat_section != PlayerSocial::Instance().my_server_section) {
        Kit::Say(Kit::Words(kOtherChannel));
        return;
    }
    if (!record) {
        return;
    }
    std::string name = Ui("FR_NameReplay/Input").Get<InputField>()->Text();
    std::erase_if(name, [](char letter) { return letter == '[' || letter == ']'; }); // the chat would obey them
    // Tested after the brackets are gone, so a name of just [] also gets the usual text.
    if (name.empty()) {
        name = Kit::Words(kUnnamed);
    }
    Send([&] { Share(*record, name); });
}

void UI_Replays::Share(const Replay& record, const std::string& name)
{
    // Name and key are copied into the callback, because both references may have ended when the
    // reply comes.
    const auto onReply = [=, this, key = record.battle_key](const Ptr<ActionResult>& reply) {
        // A negative number is a refusal: no chat message is sent, the share time stays as it was
        // and the screen remains open.
        if (reply->Get<int>("share_successed") < 0) {
            Kit::Say(Kit::Words(kShareFailed));
            return;
        }
        QoDataAnalyticsManager::Instance().OnEvent("Chat_Fenxiang_Success");
        UI_Main::isGuildTalkMode = WorldTalkGroupType::Wolrd;
        // The message carries just the key and the name; the record itself went up with the
        // request below.
        NetManager::SendReplay(ChatManager::Instance().SharingChannel(), key, name);
        OnShared();
    };
    NetManager::SendWorldBattleReplay(name, record.battle_key, 1, record, { this, onReply });
}

void UI_Replays::OnShared()
{
    // Written after the server has accepted the share, so a failed try doesn't start the ten
    // minutes.
    Preferences::SetString(kLastShare, ToText(SecondsOfServer()));
    Close();
}
