#include "screens/guild/club/UI_GuildList.h"

#include "engine/controls/InputField.h"
#include "features/UnLockType.h"
#include "net/NetManager.h"
#include "screens/OpenScreen.h"
#include "settings/PlayerSettings.h"
#include "tables/guild/GuildTables.h"
#include "ui/kit/Kit.h"
#include "util/Messages.h"
#include "util/Random.h"
#include "util/RedPoints.h"
#include "util/Time.h"
#include "util/text/TextTools.h"

namespace {

using ListedGuild = Ptr<PlayerData::GuildListData>;

constexpr int kApplicationSent = 20571;

int CapacityOfListed(const ListedGuild& guild)
{
    const auto level = TableGuildLevel::Instance().GetData(static_cast<uint32_t>(guild->level));
    return (level ? level->maxMember : 0) + guild->extraMemeberCount;
}

Kit::Price FoundingFee()
{
    Ints fee = GameDefines::CreateGuildFeeArr;
    fee.resize(2);
    return { fee[0] == Kit::kDiamonds ? Kit::kDiamonds : Kit::kGold, fee[1] };
}

void ApplyToAllGuilds()
{
    for (const auto& [place, guild] : PlayerData::Instance().guildRankDic) {
        if (guild->memeberCount < CapacityOfListed(guild) && !MyGuild::Exists()) {
            NetManager::Instance().RequestApplyGuild(guild->id, 0);
        }
    }
    Kit::Say(Kit::Words(kApplicationSent));
}

}

void UI_GuildList::Initialize()
{
    constexpr int kNoNumber = 20599;
    Ui("BT_Found").Click([this] {
        if (Util::IsUnlockFunctionAndTips(UnLockType::Guild, false)) {
            GuildPopUp::Of<GuildFoundingBox>(*this).Show();
        }
    });
    Ui("BT_Random").Click([this] {
        RandomCurList();
        Refresh();
        Kit::ScrollTo(Ui("Guilds"));
    });
    Ui("BT_Search").Click([this] {
        const int id = NumberOr(Ui("SP_InputBg").Get<InputField>()->Text());
        id >= 1 ? Apply(id) : Kit::Say(Kit::Words(kNoNumber));
    });
}

void UI_GuildList::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kFreshMinutes = 10;
    Listen<&UI_GuildList::CheckOpenGuildUI>(EID_GuildInfoChanged);
    Listen<&UI_GuildList::RefreshApplyList>(EID_GuildApplyBack);
    RefreshOn({ EID_GuildListChanged });
    DateTime& asked = PlayerData::Instance().lastRefreshWorldGuildListDateTime;
    if ((Util::GetCurrentDateTime() - asked).TotalMinutes() > kFreshMinutes) {
        asked = Util::GetCurrentDateTime();
        NetManager::Instance().RequestGuildRank(1);
    }
    Screen::OnPanelOpen(param);
    OfferToApplyToAll();
}

void UI_GuildList::OnPanelClose()
{
    Screen::OnPanelClose();
    GuildPopUp::HideAll(*this);
    _applyedList.clear(); // joining a guild withdraws them
}

void UI_GuildList::OfferToApplyToAll()
{
    constexpr int kGuildIntro = 4, kOffer = 510082; // a flag bit of the tutorial; a text
    if (!PlayerData::Instance().isNewbeeFlagBitDone(kGuildIntro)) {
        NetManager::Instance().RequestNewbeeFlagBit(kGuildIntro);
        Util::ShowNewBeeYesNo(
            Kit::Words(kOffer), ApplyToAllGuilds, {}, {}, true, Kit::Words("一键申请"), Kit::Words("不,自己来"));
    }
}

/// Of many guilds, two from near the top and the rest from anywhere.
void UI_GuildList::RandomCurList()
{
    constexpr int displayCountPerPage = 10, kFromTop = 2;
    curList.clear();
    for (const auto& [place, guild] : PlayerData::Instance().guildRankDic) {
        curList.push_back(guild->id);
    }
    if (std::ssize(curList) <= displayCountPerPage) {
        return;
    }
    std::vector<int> rest = std::exchange(curList, {});
    for (int i = 0; i < kFromTop; ++i) {
        const auto drawn = rest.begin() + Util::RandomRange(1, displayCountPerPage);
        curList.push_back(*drawn);
        rest.erase(drawn);
    }
    Util::Shuffle(1, rest);
    curList.insert(curList.end(), rest.begin(), rest.begin() + displayCountPerPage - kFromTop);
}

void UI_GuildList::Refresh()
{
    static constexpr int kLevel = 10190, kId = 20583;
    if (curList.empty()) {
        RandomCurList();
    }
    std::vector<ListedGuild> guilds;
    for (const int id : curList) {
        for (const auto& [place, guild] : PlayerData::Instance().guildRankDic) {
            if (guild->id == id && guild->memeberCount > 0) {
                guilds.push_back(guild);
            }
        }
    }
    Kit::Fill(Ui("Guilds"), guilds, [this](View row, const ListedGuild& guild) {
        const bool applied = _applyedList.contains(guild->id)
            || std::ranges::count(PlayerData::Instance().RoleApplyGuildList, ToText(guild->id)) > 0;
        row["SP_UnionIcon"].Picture(MyGuild::MedalIcon(guild->MedalID));
        row["LB_UnionName"].Literal(guild->name);
        row["LB_Level"].Text(Kit::Words(kLevel, guild->level) + "  " + Kit::Words(kId, guild->id));
        row["LB_Member"]
            .Text(Format("{0}/{1}", guild->memeberCount, CapacityOfListed(guild)))
            .Tint(guild->memeberCount < CapacityOfListed(guild) ? "plum" : "coral-shade");
        row["LB_Intro"].Literal(guild->notice);
        Kit::ShowClaim(row["Apply"], Kit::ClaimOf(true, applied), [this, id = guild->id] { Apply(id); });
    });
}

void UI_GuildList::Apply(int guildId)
{
    PlayerData::Instance().addGuildType = AddGuildType::公会;
    _awaited = guildId;
    Send([=] { NetManager::Instance().RequestApplyGuild(guildId, 1); });
}

void UI_GuildList::RefreshApplyList(Maybe<EventParam> param)
{
    const auto outcome = param.As<EventGuildApply>();
    if (outcome && outcome->bSucced) {
        _applyedList.insert(outcome->guildid);
        Refresh();
    }
    if (outcome && outcome->guildid == std::exchange(_awaited, 0)) {
        Kit::Say(outcome->bSucced ? Kit::Words(kApplicationSent) : Kit::Words("没能申请这个公会"));
    }
}

void UI_GuildList::CheckOpenGuildUI()
{
    if (MyGuild::Exists()) {
        Close();
        OpenScreen(UIID_Guild);
        NetManager::Instance().RequestGuildRank(1);
    }
}

void GuildFoundingBox::Refresh()
{
    Kit::ShowPrice(Ui("BT_Create"), FoundingFee());
    Ui("BT_Create").Click([this] {
        Util::WordsFilter(
            Ui("LB_InputName").Get<InputField>()->Text(), { this, [this](const std::string& typed) { Found(typed); } });
    });
}

void GuildFoundingBox::Found(const std::string& typed)
{
    constexpr int kLeastLevel = 5, kTooYoung = 20574, kNoName = 20597;
    const auto name = GuildLook::CheckedName(Text::Trim(typed));
    if (!name) {
        return;
    }
    if (name->empty() || PlayerData::Instance().Level < kLeastLevel) {
        Kit::Say(Kit::Words(name->empty() ? kNoName : kTooYoung));
    } else if (Kit::CanPay(FoundingFee())) {
        Hide();
        NetManager::Instance().RequestCreateGuild(*name);
    }
}
