/*
 * Draws player heads and ranking rows, and leads from a tap to the profile. `ShowRank` builds on
 * `ShowHead`, and both end in `OpenProfile`, which opens the player's own profile from local data
 * and asks the server for another's. Click handlers capture the id by value, so they don't depend
 * on the `Head` or `RankEntry` they were drawn from.
 */
#include "ui/kit/Players.h"

#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "net/requests/FriendRequests.h"
#include "settings/GameDefines.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/widgets/PlayerLook.h"
#include "ui/widgets/SyncIconItem.h"
#include "util/room/FormationRules.h"
#include "util/text/FixedText.h"

Kit::Head Kit::OwnHead()
{
    const PlayerProfile& player = PlayerProfile::Instance();
    return { .id = player.ID, .icon = player.Icon, .frame = player.Headframe_ID() };
}

void Kit::ShowHead(View view, const Head& head)
{
    constexpr std::string_view kUnknown = "portrait-shiba";
    if (!view) {
        return;
    }
    Node& node = view.GetNode();
    const bool asks = head.icon.empty() && GameDefines::IsRealPlayer(head.id);
    // A reused row may still carry a `SyncIconItem` from a player whose icon was asked for, so it
    // is visited even when this head brings its own icon.
    if (asks || node.Get<SyncIconItem>()) {
        // With 0 it forgets whom the row showed before.
        node.GetOrAdd<SyncIconItem>().InitIconItem(asks ? head.id : 0, node, false, head.frame);
    }
    if (!asks) {
        view.Optional("SP_Rare").Picture({});
        Util::SetPlayerIcon(node, head.icon.empty() ? kUnknown : head.icon, head.frame, head.topRank);
    }
    view.Click([id = head.id] { OpenProfile(id); });
}

void Kit::OpenProfile(int playerId, AddFriendType from)
{
    constexpr int kOpensProfile = 1;
    const bool isAcquaintance = from == AddFriendType::好友 || from == AddFriendType::红包; // the server knows them
    // `Null` leaves the source as the screen set it; anything else overwrites it for later readers
    // too.
    PlayerSocial::Instance().addFriendType
        = from == AddFriendType::Null ? PlayerSocial::Instance().addFriendType : from;
    if (playerId == PlayerProfile::Instance().ID) {
        auto param = MakePtr<OpenPlayerInfoParam>();
        param->info = Util::GetSelfDisplayInfo();
        OpenScreen(UIID_PlayerInformation, param);
    } else if (playerId > 0 && (GameDefines::IsRealPlayer(playerId) || isAcquaintance)) {
        NetManager::RequestWatchOtherPlayerInfo(playerId, "", kOpensProfile);
    }
}

void Kit::ShowRank(View row, const RankEntry& entry)
{
    constexpr int kMedals = 3;
    const bool medal = entry.rank >= 1 && entry.rank <= kMedals;
    if (const View picture = row["SP_Rank"]; picture.Show(medal).Shown()) {
        picture.Picture(Format("kit-medal-{0}", entry.rank));
    }
    // A rank of 2 gives a medal and "2", a rank of 4 only "4", and 0 or less the text for not
    // ranked.
    row["LB_Rank"].Text(entry.rank >= 1 ? ToText(entry.rank) : Util::FixedText("未上榜"));
    row["LB_Name"].Literal(entry.name);
    row["LB_Detail"].Literal(entry.detail);
    row["LB_Value"].Text(entry.value);
    // Both cases set a tint, because a reused row may have been the player's own before.
    row.Tint(entry.head.id == PlayerProfile::Instance().ID ? "honey-light" : "paper-light");
    const Callback<> open = [id = entry.head.id] { OpenProfile(id, AddFriendType::排位); };
    const View head = row["FR_Head"];
    ShowHead(head, entry.head);
    // Has to follow `ShowHead`, which binds a tap of its own that names no source; this one passes
    // on the ranking as the source, as the row does.
    head.Click(open);
    row.Click(open);
}
