/*
 * Runs the summon page of the limited heroes: choosing the XR or SSR chest, showing its cards and
 * prices, and drawing from it. The chosen _selectType picks the row of kHeroSummons, the chest
 * type in the tables, and what the ranking and the notices list. Opening the page draws it through
 * onSelectIndex; later events redraw it without the card animation. A draw starts in ChestHero,
 * which checks the coins and sets a timer, and Update must keep running, for it sends the request
 * when the time is up.
 */
#include "screens/events/hero/LimitHeroChestView.h"

#include "core/events/Events.h"
#include "core/events/Player.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "engine/effect/Animator.h"
#include "engine/object/Clock.h"
#include "engine/widget/Label.h"
#include "features/events/EventData.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/ShopRequests.h"
#include "screens/events/activity/views/ActivityPages.h"
#include "screens/items/tip/GoodTips.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/LimitedEventTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/TableContainer.h"
#include "util/Objects.h"
#include "util/text/ServerText.h"

namespace {

// SelectType indexes these rows, so XR must stay first and SSR second. The member pointers let the
// same code read either summon's coins and its seen flag.
constexpr struct HeroSummon {
    std::string_view tab;
    int costs; // a setting: that of one draw, then that of ten
    int (PlayerBag::*coins)() const;
    bool PlayerEvents::* seen;

    int Held() const { return (PlayerBag::Instance().*coins)(); }
    bool IsNews() const { return Held() > 0 && !(PlayerEvents::Instance().*seen); }

    // The setting holds two entries of item and count, and isTen picks one as index 0 or 1. Both
    // must be there even to price a single draw; otherwise there is no price and ChestHero does
    // nothing.
    std::optional<Kit::Price> Cost(bool isTen) const
    {
        const auto setting = TableClientConfig::Instance().GetData(costs);
        const IntLists both = setting ? ServerText::Entries(setting->value, 2) : IntLists();
        return both.size() > 1 ? std::optional(Kit::Price { both[isTen][0], both[isTen][1] }) : std::nullopt;
    }
} kHeroSummons[] = {
    { "BT_XR", 30051, &PlayerBag::SummonXRCoin, &PlayerEvents::SummonXROPen },
    { "BT_SSR", 30052, &PlayerBag::SummonSSRCoin, &PlayerEvents::SummonSSROPen },
};

Maybe<TableContainer> TabGroupOf(View group)
{
    return Util::GetComponentByHandle<TableContainer, TableContainerHandle>(group.GetNode());
}

/// The awards of one chest's rows, with equal items added up.
IntLists getItemRewards(const std::vector<const DataEvent16Chest*>& rows, int chestType)
{
    // Summing by item id merges repeats: awards {7, 10} and {7, 20} leave one entry, {7, 30}.
    // Awards of fewer than two numbers are passed over.
    Dict<int, int> counts;
    for (const DataEvent16Chest* row : rows) {
        for (const Ints& award : row->award) {
            if (row->ChestType == chestType && award.size() > 1) {
                counts[award[0]] += award[1];
            }
        }
    }
    IntLists rewards;
    for (const auto& [item, count] : counts) {
        rewards.push_back({ item, count });
    }
    return rewards;
}

}

LimitHeroChestView::LimitHeroChestView(View view)
    : SubView(nullptr, view, {})
    , _childContainer(TabGroupOf(view["FR_ Right/Container"]).Get())
    , _ranking(TabGroupOf(view["FR_Left/FR_List"]), view["FR_PopUps/FR_Rank&Award"], EEventType::LimitHeroChest,
          RankTypeView::Lead::Ranking)
    , _notices(EEventType::LimitHeroChest, view["FR_Left/FR_TV"])
{
}

bool LimitHeroChestView::RunsOrSay(const SubView& page)
{
    constexpr int kEventOver = 3307004;
    if (!page.Config()) {
        Kit::Say(Kit::Words(kEventOver));
        return false;
    }
    return true;
}

void LimitHeroChestView::Init()
{
    _ranking.Init();
    _notices.Init();
    _childContainer->OnSelectIndexChanged.Add(Callback<int>::Of<&LimitHeroChestView::onSelectIndex>(this));
    Ui("BT_One/SP_Button").Click([this] { ChestHero(false); });
    Ui("BT_Ten/SP_Button").Click([this] { ChestHero(true); });
    Ui("FR_ Right/BT_Buy").Click([this] { onClickGo(); });
    Ui("FR_ Right/BT_Preview").Click([this] { onClickPreview(); });
    Ui("FR_Preview")["BT_Close"].Click([this] { Ui("FR_PopUps").Hide(); });
}

void LimitHeroChestView::OnPanelOpen()
{
    Listen(EID_UpdateTasks, EventCallBack::Of<&LimitHeroChestView::refreshView>(this));
    Listen(EID_UpdateLimitHeroChest, EventCallBack::Of<&LimitHeroChestView::refreshView>(this));
    Listen(EID_RefreshPlayerDataUI, EventCallBack::Of<&LimitHeroChestView::UpdatePrice>(this));
    const auto entry = TableMainActivity::Instance().GetCurRankData(SubViewType());
    if (!entry) {
        return;
    }
    std::vector<SelectType> offered;
    for (const int type : TableEvent16Chest::Instance().GetChestTypeList(SubViewType(), entry->Group)) {
        offered.push_back(type == 1 ? XR : SSR);
    }
    for (const SelectType each : { XR, SSR }) {
        Ui(kHeroSummons[each].tab).Show(std::ranges::count(offered, each) > 0);
    }
    // What he has chosen stays while he buys coins for it.
    const bool stays = offered.empty() || std::ranges::count(offered, _selectType) > 0;
    // An empty offer keeps the old choice, so front() is not called on an empty list. Calling
    // onSelectIndex directly redraws the page even when the same tab is chosen again.
    _childContainer->SetIndexNoToEvent(stays ? _selectType : offered.front());
    onSelectIndex(_childContainer->SelectIndex());
    _ranking.Open();
    Ui("FR_Rank&Award").Hide();
    _notices.Open();
}

// Closing while the chest still plays discards the waiting draw, so its request is not sent. The
// next opening starts from XR if that is offered.
void LimitHeroChestView::OnPanelClose()
{
    _selectType = XR;
    EndChestAnimation();
    _ranking.Close();
    _notices.Close();
}

Maybe<Label> LimitHeroChestView::GetTimeLabel() { return Ui("FR_ Right/LB_Time").Get<Label>(); }

// ShowView comes before the red dots because it marks the summon as seen; the other way round, the
// tab just chosen would keep its dot until a later refresh.
void LimitHeroChestView::onSelectIndex(int index)
{
    _selectType = index == XR ? XR : SSR;
    ShowView(true);
    ShowButtonRedPoint();
    _ranking.SetSelectType(_selectType == XR ? RankTypeView::RankType::XR : RankTypeView::RankType::SSR);
    _notices.SetSelectType(_selectType);
}

void LimitHeroChestView::refreshView()
{
    ShowView(false);
    ShowButtonRedPoint();
}

void LimitHeroChestView::ShowView(bool playcardAnimation)
{
    enum { kTitle, kCardGround, kHeroes };
    // The flag is set only with coins in hand, so a visit with none does not use up the notice for
    // coins that come later.
    if (const HeroSummon& summon = kHeroSummons[_selectType]; summon.Held() > 0) {
        PlayerEvents::Instance().*summon.seen = true;
    }
    const auto entry = TableMainActivity::Instance().GetCurRankData(SubViewType());
    const auto chest
        = entry ? TableEvent16Chest::Instance().GetListByDisplay(ChestType(), entry->TypeId, entry->Group) : nullptr;
    if (!chest) {
        return;
    }
    // A row may hold fewer pictures than the layout has places. A missing one reads as an empty
    // name, and for a hero that hides his card.
    const auto picture = [&pictures = chest->Display](size_t part, size_t place = 0) {
        return part < pictures.size() && place < pictures[part].size() ? pictures[part][place] : std::string();
    };
    Ui("FR_ Right/SP_Title").Picture(picture(kTitle));
    Node& cards = Ui("FR_Show").GetNode();
    for (size_t place = 0; place < cards.ChildCount(); ++place) {
        const View card = View(*cards.Child(place)).Show(!picture(kHeroes, place).empty());
        card["SP_Animal"].Picture(picture(kHeroes, place));
        // The hero's name is found through the animal whose icon is the same picture as the card's
        // portrait; without a match the label is blank.
        const auto animal = TableAnimals::Instance().First(
            [portrait = picture(kHeroes, place)](const DataAnimals& row) { return row.icon == portrait; });
        card["LB_Name"].Text(animal ? Kit::Words(animal->name_id) : "");
        card["SP_Bg"].Picture(picture(kCardGround));
    }
    if (playcardAnimation) {
        cards.Get<Animator>()->Play("card_rotate");
    }
    UpdatePrice();
}

void LimitHeroChestView::ShowButtonRedPoint()
{
    for (const HeroSummon& summon : kHeroSummons) {
        Ui(summon.tab)["SP_Notice"].Show(summon.IsNews());
    }
}

void LimitHeroChestView::UpdatePrice()
{
    ShowPrice("BT_One", true);
    ShowPrice("BT_Ten", false);
}

void LimitHeroChestView::ShowPrice(std::string_view path, bool isOne)
{
    const HeroSummon& summon = kHeroSummons[_selectType];
    const auto cost = summon.Cost(!isOne);
    if (const auto coin = cost ? TableItem::Instance().GetData(cost->item) : nullptr) {
        const View price
            = Ui(path)["LB_Price"].Number(cost->count).Tint(summon.Held() < cost->count ? "coral" : "paper");
        price["Sprite"].Picture(coin->icon);
    }
}

// The coins are checked before anything plays, but the request waits 1.3 seconds for the
// animation. Another accepted press in that time restarts the timer and replaces the waiting draw,
// so the two lead to one request.
void LimitHeroChestView::ChestHero(bool isTen)
{
    constexpr float kChestSeconds = 1.3f;
    const HeroSummon& summon = kHeroSummons[_selectType];
    const auto cost = summon.Cost(isTen);
    if (!RunsOrSay(*this) || !cost) {
        return;
    }
    if (summon.Held() < cost->count) {
        return OfferCoins(cost->item);
    }
    Ui("FR_ChestOpen").Show().Get<Animator>()->Play("chest_open");
    animateTimer = kChestSeconds;
    // The draw takes _selectType, counted from 0, while the ranking takes ChestType(), counted
    // from 1: for SSR that is 1 and then 2.
    finishAnimationAct = [this, isTen] {
        Send([this, isTen] { NetManager::SyncLimitHeroChest(SubViewType(), _selectType, isTen); });
        NetManager::GetRankActivity(SubViewType(), ChestType(), false);
    };
}

void LimitHeroChestView::OfferCoins(int coin)
{
    constexpr int kBoxOfCoins = 2301028;
    // Boxes already owned come first: the offer of more coins appears only when the player has
    // none of them left.
    if (const int64_t boxes = Kit::Owned(kBoxOfCoins); boxes > 0) {
        GoodTips::OnClickUse(kBoxOfCoins, static_cast<int>(boxes));
        return;
    }
    const Callback<> toShop(this, [this] {
        if (Config()) {
            EventData::Instance().SkipToLimitShop(SubViewType());
        }
    });
    ActivityPages::OfferMore(coin, toShop);
}

void LimitHeroChestView::Update()
{
    // The timer counts down only while positive, so a draw fires once, on the frame that brings it
    // to zero.
    if (animateTimer > 0 && (animateTimer -= Clock::Delta()) <= 0) {
        // EndChestAnimation empties finishAnimationAct, so the action is copied out first and
        // called last.
        const Callback<> draw = finishAnimationAct;
        EndChestAnimation();
        draw();
    }
}

void LimitHeroChestView::EndChestAnimation()
{
    animateTimer = 0;
    finishAnimationAct = {};
    Ui("FR_ChestOpen").Hide();
}

void LimitHeroChestView::onClickPreview()
{
    constexpr int kUltimate = 1, kOther = 0; // qualities of a row
    // Config()->Group below relies on this check, since it returns early when Config() is null.
    if (!RunsOrSay(*this)) {
        return;
    }
    const auto rewards = [this](int quality) {
        return getItemRewards(
            TableEvent16Chest::Instance().GetListByQuality(quality, SubViewType(), Config()->Group), ChestType());
    };
    ActivityPages::ShowDetail(_view, "FR_Preview");
    Kit::ShowItems(Ui("FR_UltimateAward/Grid"), rewards(kUltimate));
    Kit::ShowItems(Ui("FR_OtherAward/Grid"), rewards(kOther));
}

void LimitHeroChestView::onClickGo()
{
    if (RunsOrSay(*this)) {
        EventData::Instance().SkipToLimitShop(SubViewType());
    }
}
