/*
 * Fills a small card with another player's facts and wires its buttons to what can be done with
 * him. Open stores the info in _info first, because drawing the facts and binding the buttons both
 * read it, and shows the card last. Whether he is a friend is looked up while binding and decides
 * between two sets of actions. Answers from the server or from a question box come later, when
 * _info may already be someone else, so those callbacks carry their own copy of his id.
 */
#include "screens/social/cards/PlayerCard.h"

#include "core/player/PlayerPower.h"
#include "core/player/PlayerSocial.h"
#include "features/social/FriendSystemManager.h"
#include "features/social/PlayerDisplayInfo.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/FriendRequests.h"
#include "screens/home/MainRecords.h"
#include "screens/social/invitations/UI_FriendBattle.h"
#include "settings/PlayerSettings.h"
#include "tables/ranks/GradeTables.h"
#include "tables/role/RoleTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/text/StrangerText.h"

namespace {

// The array holds the page first and the partner second.
void OpenRecentTalks(int partner)
{
    constexpr int kRecentPage = 1;
    auto param = MakePtr<FriendEventParam>();
    param->paramArr = { kRecentPage, partner };
    OpenScreen(FriendView, param);
}

}

void PlayerCard::Open(const Ptr<PlayerDisplayInfo>& info, Maybe<Node> touched)
{
    constexpr float kBeside = 340, kFarthest = 200; // so that it stays on the narrowest display
    _info = info;
    // The touched entry's place is measured in this node's own coordinates, so its sign tells the
    // half it lies in. The card goes to the other side: an entry at -300 puts it at 40, while one
    // at 100 would give -240 and is held at -200.
    const float entry = touched ? GetNode().ToLocal(touched->WorldPosition()).x : 0;
    const float x = touched ? std::clamp(entry + (entry < 0 ? kBeside : -kBeside), -kFarthest, kFarthest) : 0;
    Child("FR_Card").SetPosition({ x, 0 });
    ShowFacts();
    BindButtons();
    Show();
}

void PlayerCard::ShowFacts()
{
    constexpr int kNoGuild = 450391;
    const PlayerDisplayInfo& info = *_info;
    const View card = View(GetNode())["UIContainer"];
    const auto grade = TableChampionConfig::Instance().GetData(info.grade_id);
    const auto talent = TableRoleTalent::Instance().GetCurData(info.talentStage, info.talentStep);
    // The NPC friend counts as having no guild, even if his info carries a guild name.
    const bool hasGuild = info.role_id != GameDefines::NPC_FRIEND_ID && !info.role_guild_name.empty();
    Kit::ShowHead(card["FR_Head"], { info.role_id, info.role_icon, info.head_frame_id, info.top_rank });
    card["LB_Name"].Literal(info.role_name);
    card["LB_Level"].Text(Kit::Words("等级:  {0}级", info.role_level));
    card["Formation_Info/LB_Score"].Number(info.formationData
            ? PlayerPower::Instance().GetRoleFormationPower(*info.formationData, info.role_level, false)
            : 0);
    card["Rank_Info/LB_Score"].Text(grade ? Kit::Words(grade->grade_name_id) : "-");
    card["LB_Talent"].Text(talent ? Kit::Words("天赋：{0}", Kit::Words(talent->nameId)) : "");
    card["Guild_Info/LB_Score"].Literal(hasGuild ? info.role_guild_name : Kit::Words(kNoGuild));
}

void PlayerCard::BindButtons()
{
    // The handlers below capture this value, so it isn't looked up again when a button is pressed.
    const bool isFriend = PlayerSocial::Instance().IsFriend(_info->role_id);
    const View card(GetNode());
    card["CloseBg"].Click([this] { Hide(); });
    card["BT_Close"].Click([this] { Hide(); });
    card["DetailInfoBtn"].Click([this] { OpenProfile(); });
    card["PrivateTalkBtn"].Click([this, isFriend] { AskToTalk(isFriend); });
    // A friend's button would start a battle, so it is hidden during a fight. A stranger's button
    // adds him and stays.
    const View addOrFight = card["AddOrFightBtn"].Show(!isFriend || !Util::IsFighting());
    addOrFight.Text(Kit::Words(isFriend ? "好友对战" : "添加好友")).Click([this, isFriend] {
        if (!isFriend) {
            Befriend();
        } else if (UI_FriendBattle::OpenFor(_info->role_id)) {
            Hide();
        }
    });
    card["ShieldOrRemoveBtn"].Text(Kit::Words(isFriend ? "删除好友" : "屏蔽信息")).Click([this, isFriend] {
        isFriend ? Unfriend() : Block();
    });
}

void PlayerCard::OpenProfile()
{
    auto param = MakePtr<OpenPlayerInfoParam>();
    param->info = _info;
    OpenScreen(UIID_PlayerInformation, param);
    Hide();
}

void PlayerCard::AskToTalk(bool isFriend)
{
    enum { kAllowed = 1, kToldByServer = 2 };
    constexpr int kNoStrangers = 20275;
    const int id = _info->role_id;
    // The NPC friend can't be written to from here, so no request goes out.
    if (id == GameDefines::NPC_FRIEND_ID) {
        return;
    }
    const auto answered = [this, id](Ptr<ActionResult> reply) {
        // An allowed talk opens only if the card still shows when the reply comes; once it is
        // closed, the reply does nothing. The second value means that the server has told the
        // player itself, so nothing more is said here.
        if (const int answer = reply->Get<int>("isSuccess"); answer == kAllowed && Shown()) {
            OpenTalk(id);
        } else if (answer != kAllowed && answer != kToldByServer) {
            Kit::Say(Kit::Words(kNoStrangers));
        }
    };
    _request.Send([&] { NetManager::RequestPrivateTalk(id, isFriend, { this, answered }); });
}

void PlayerCard::OpenTalk(int playerId)
{
    Hide();
    // When the partner could be added here, the talk opens at once. Otherwise the server is asked
    // first and the talk opens with its reply. That callback captures only the id, as the card is
    // hidden by then.
    if (FriendSystemManager::Instance().AddRecentManTemp(playerId)) {
        OpenRecentTalks(playerId);
    } else {
        NetManager::RequestAddRecentChatList(playerId, [playerId](Ptr<ActionResult>) { OpenRecentTalks(playerId); });
    }
}

void PlayerCard::Befriend()
{
    PlayerSocial::Instance().addFriendType = AddFriendType::聊天;
    NetManager::RequestAddFriend(ToText(_info->role_id));
}

void PlayerCard::Unfriend()
{
    constexpr int kReally = 20041;
    // The id is copied when the question is asked, so a yes removes the player who was named in
    // it.
    const auto remove = [this, id = _info->role_id] {
        NetManager::RequestDeleteFriend(id);
        Hide();
    };
    Kit::Ask(Kit::Words(kReally, Defused(_info->role_name)), { this, remove });
}

void PlayerCard::Block()
{
    constexpr int kBlocked = 20395, kBlockedAlready = 20396;
    // Who is on the black list already causes no second request and gets the other message. The
    // list is searched by the id as text.
    const bool already = PlayerSocial::Instance().blackDic.Contains(ToText(_info->role_id));
    if (!already) {
        NetManager::RequestAddBlackList(_info->role_id, _info->role_name);
    }
    Kit::Say(Kit::Words(already ? kBlockedAlready : kBlocked));
    Hide();
}
