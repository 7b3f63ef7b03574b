/*
 * Shows guilds to a player who has none, and lets him apply to one, to all of them or found his
 * own. A ranking kept in PlayerGuild is the source: up to ten guilds are drawn from it into
 * curList, and that selection is what the rows show. Applications are answered by events, which
 * mark the guild as applied to; once the player turns out to be in a guild, this screen gives way
 * to the guild's own. Founding runs in a box that checks the name, the level and the fee before it
 * sends.
 */
#include "screens/guild/club/UI_GuildList.h"

#include "core/events/Guild.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerTutorial.h"
#include "engine/controls/InputField.h"
#include "engine/input/ClickListener.h"
#include "features/NewbeeFlagBit.h"
#include "features/UnLockType.h"
#include "features/missions/Unlocking.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/ProfileRequests.h"
#include "settings/PlayerSettings.h"
#include "tables/guild/GuildTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Messages.h"
#include "util/Random.h"
#include "util/Time.h"
#include "util/text/TextTools.h"

namespace {

using ListedGuild = Ptr<PlayerGuild::GuildListData>;

constexpr int displayCountPerPage = 10;

// A level's own places plus the extra ones the guild has: 30 and 5 make 35. For a level without a
// row only the extra ones count.
int CapacityOfListed(const ListedGuild& guild)
{
    const auto level = TableGuildLevel::Instance().GetData(static_cast<uint32_t>(guild->level));
    return (level ? level->maxMember : 0) + guild->extraMemeberCount;
}

int GuildListPages()
{
    // Rounds up, so 21 guilds make 3 pages; an empty ranking still counts as one.
    const auto guilds = static_cast<int>(PlayerGuild::Instance().guildRankDic.Size());
    return std::max((guilds + displayCountPerPage - 1) / displayCountPerPage, 1);
}

Kit::Price FoundingFee()
{
    // Works on a copy, padded with zeros so that both numbers can be read. Any currency other than
    // diamonds is charged as gold.
    Ints fee = GameDefines::CreateGuildFeeArr;
    fee.resize(2);
    return { fee[0] == Kit::kDiamonds ? Kit::kDiamonds : Kit::kGold, fee[1] };
}

void ApplyToAllGuilds()
{
    constexpr int kApplicationSent = 20571;
    PlayerSocial::Instance().addGuildType = AddGuildType::公会;
    for (const auto& [place, guild] : PlayerGuild::Instance().guildRankDic) {
        // Full guilds are passed over, and membership is tested again before each request, so the
        // loop stops applying once the player has a guild.
        if (guild->memeberCount < CapacityOfListed(guild) && !MyGuild::Exists()) {
            NetManager::RequestApplyGuild(guild->id, 0);
        }
    }
    Kit::Say(Kit::Words(kApplicationSent));
}

}

void UI_GuildList::Initialize()
{
    Ui("FR_Found/BT_Found").Click([this] { OnClickCreate(); });
    Ui("FR_UnionListPage/BT_Last").Click([this] { OnClickLast(); });
    Ui("FR_UnionListPage/BT_Random").Click([this] { OnClickRandom(); });
    Ui("FR_Search/BT_Apply").Click([this] { OnClickQuickApply(); });
}

void UI_GuildList::OnClickCreate()
{
    if (Util::IsUnlockFunctionAndTips(UnLockType::Guild, false)) {
        GuildPopUp::Of<GuildFoundingBox>(*this).Show();
    }
}

void UI_GuildList::OnClickLast()
{
    curPage = std::max(curPage - 1, 1);
    Refresh();
    Kit::ScrollTo(Ui("Guilds"));
}

void UI_GuildList::OnClickRandom()
{
    RandomCurList();
    Refresh();
    Kit::ScrollTo(Ui("Guilds"));
}

void UI_GuildList::OnClickQuickApply()
{
    constexpr int kNoNumber = 20599;
    const auto id = ParseNumber<int>(Ui("SP_InputBg").Get<InputField>()->Text());
    // Text that isn't a number is answered with a message, while a number below 1 is dropped
    // silently.
    if (!id) {
        Kit::Say(Kit::Words(kNoNumber));
    } else if (*id >= 1) {
        Apply(*id);
    }
}

void UI_GuildList::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kFreshMinutes = 10;
    Listen<&UI_GuildList::CheckOpenGuildUI>(EID_GuildInfoChanged);
    Listen<&UI_GuildList::RefreshApplyList>(EID_GuildApplyBack);
    RefreshOn({ EID_GuildListChanged });
    // A reference, so the exchange below changes the time shared with the guild screen.
    DateTime& asked = PlayerGuild::Instance().lastRefreshWorldGuildListDateTime;
    const DateTime now = Util::GetCurrentDateTime();
    if ((now - asked).TotalMinutes() > kFreshMinutes) {
        // The time is stamped before the answer arrives, so reopening within ten minutes doesn't
        // ask again. If the request fails, the old time is put back and the next opening may
        // retry.
        const DateTime before = std::exchange(asked, now);
        _list.Send([] { NetManager::RequestGuildRank(1); },
            [before] { PlayerGuild::Instance().lastRefreshWorldGuildListDateTime = before; });
    }
    Screen::OnPanelOpen(param);
    Kit::ScrollTo(Ui("Guilds"));
    OfferToApplyToAll();
}

void UI_GuildList::OnPanelClose()
{
    Screen::OnPanelClose();
    GuildPopUp::HideAll(*this);
    Ui("FR_IntroDetail").Hide();
    _applyedList.clear(); // joining a guild withdraws them
}

void UI_GuildList::OfferToApplyToAll()
{
    constexpr int kOffer = 510082; // a text
    if (!PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::GuildIntro)) {
        // The flag is sent before the question appears, so the offer counts as made whichever way
        // the player answers.
        NetManager::RequestNewbeeFlagBit(NewbeeFlagBit::GuildIntro);
        Util::ShowNewBeeYesNo(
            Kit::Words(kOffer), ApplyToAllGuilds, {}, {}, true, Kit::Words("一键申请"), Kit::Words("不,自己来"));
    }
}

/// Of many guilds, two from near the top and the rest from anywhere.
void UI_GuildList::RandomCurList()
{
    constexpr int kFromTop = 2;
    curList.clear();
    for (const auto& [place, guild] : PlayerGuild::Instance().guildRankDic) {
        curList.push_back(guild);
    }
    // Ten guilds or fewer are all taken, in the order of the ranking.
    if (std::ssize(curList) > displayCountPerPage) {
        std::vector<ListedGuild> rest = std::exchange(curList, {});
        for (int i = 0; i < kFromTop; ++i) {
            const auto drawn = rest.begin() + Util::RandomRange(1, displayCountPerPage);
            curList.push_back(*drawn);
            // Removing the drawn guild keeps it from being picked twice.
            rest.erase(drawn);
        }
        Util::Shuffle(1, rest);
        // Fills up to ten: of 25 guilds 2 were drawn above, 23 are shuffled and the first 8 of
        // them taken.
        curList.insert(curList.end(), rest.begin(), rest.begin() + displayCountPerPage - kFromTop);
    }
    // Guilds without members are dropped after the draw, so fewer than ten may remain.
    std::erase_if(curList, [](const ListedGuild& guild) { return guild->memeberCount < 1; });
}

void UI_GuildList::Refresh()
{
    // A selection once drawn survives later refreshes, so the rows don't jump when an application
    // is answered.
    if (curList.empty()) {
        RandomCurList();
    }
    Ui("LB_InputPage").Text(Format("{0}/{1}", curPage, GuildListPages()));
    Ui("BT_Last").Enable(curPage > 1);
    Kit::Fill(Ui("Guilds"), curList, [this](View row, const ListedGuild& guild) { ShowGuild(row, guild); });
}

void UI_GuildList::ShowGuild(View row, const ListedGuild& guild)
{
    constexpr int kLevel = 10190;
    // Joins the applications accepted while this screen was open with the player's stored list,
    // which holds the IDs as text.
    const bool applied = _applyedList.contains(guild->id)
        || std::ranges::count(PlayerGuild::Instance().RoleApplyGuildList, ToText(guild->id)) > 0;
    const bool full = guild->memeberCount >= CapacityOfListed(guild);
    const std::string members = Format("{0}/{1}", guild->memeberCount, CapacityOfListed(guild));
    row["SP_UnionIcon"].Picture(MyGuild::MedalIcon(guild->MedalID));
    row["LB_UnionName"].Literal(guild->name);
    row["LB_Level"].Text(Kit::Words(kLevel, guild->level));
    row["FR_Member/LB_Enable"].Show(!full).Text(members);
    row["FR_Member/LB_Max"].Show(full).Text(members);
    row["BT_Already"].Show(applied);
    row["BT_Apply"].Show(!applied).Click([this, id = guild->id] { Apply(id); });
    const View intro = row["LB_Intro"].Literal(guild->notice);
    // The full notice shows while the row's text is held down and goes on release. An empty notice
    // shows nothing. The notice is copied, as the handler outlives this call.
    ClickListener::On(intro.GetNode()).onPress.Set([this, notice = guild->notice](Node&, bool down) {
        Ui("FR_IntroDetail").Show(down && !notice.empty())["LB_Intro"].Literal(notice);
    });
}

void UI_GuildList::Apply(int guildId)
{
    PlayerSocial::Instance().addGuildType = AddGuildType::公会;
    Send([=] { NetManager::RequestApplyGuild(guildId, 1); });
}

void UI_GuildList::RefreshApplyList(Maybe<EventParam> param)
{
    const auto outcome = param.As<EventGuildApply>();
    // A refused application changes nothing here, so its button stays ready for another try.
    if (outcome && outcome->bSucced) {
        _applyedList.insert(outcome->guildid);
        Refresh();
    }
}

void UI_GuildList::CheckOpenGuildUI()
{
    // The event also comes for changes that leave the player without a guild, and then the list
    // stays open.
    if (MyGuild::Exists()) {
        Close();
        OpenScreen(UIID_Guild);
        NetManager::RequestGuildRank(1);
    }
}

void GuildFoundingBox::Initialize()
{
    GuildPopUp::Initialize();
    Ui("LB_InputName").Get<InputField>()->onSubmit.Add([this](const std::string&) { OnSubmitGuildName(); });
}

void GuildFoundingBox::Refresh()
{
    Kit::ShowPrice(Ui("BT_Create"), FoundingFee());
    // Creating goes through the same name check as submitting the field, so a name that was typed
    // but not submitted is checked too.
    Ui("BT_Create").Click([this] {
        GuildLook::CanUseName(
            Ui("LB_InputName").Get<InputField>()->Text(), { this, [this](const std::string& name) { Found(name); } });
    });
}

/// Tells at once what is wrong with the name, and shows it as it would be sent.
void GuildFoundingBox::OnSubmitGuildName()
{
    // The callback holds its own reference to the field and writes the accepted name back into it.
    const Ref<InputField> field = *Ui("LB_InputName").Get<InputField>();
    GuildLook::CanUseName(field->Text(), { this, [field](const std::string& name) { field->SetText(name); } });
}

void GuildFoundingBox::Found(const std::string& name)
{
    constexpr int kLeastLevel = 5, kTooYoung = 20574, kNoName = 20597;
    // An empty name is told before a level below 5, and both before the fee, so the player isn't
    // asked to pay for a guild he can't found yet.
    if (name.empty() || PlayerLevel::Instance().Level < kLeastLevel) {
        Kit::Say(Kit::Words(name.empty() ? kNoName : kTooYoung));
    } else if (Kit::CanPay(FoundingFee())) {
        // The second callback answers a failed request, for which the name may be the reason.
        Send([name] { NetManager::RequestCreateGuild(name); },
            [] { Kit::Say(Kit::Words("没有建成，也许这个名字有人用了")); });
    }
}
