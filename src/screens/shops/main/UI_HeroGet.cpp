/*
 * Plays the outcome of a summoning: a comet, then the cards one by one, then the news of who
 * joined. EventInfoChanged stores the awards and RefreshUI draws all cards with their contents
 * hidden and sets the timers. OnFrame then runs the stages in order through startAnimaltionTimer,
 * curIndex with anitimer, and _newsIn. The news in UI_Get are held from the start of the comet and
 * must be let go at the end or on closing.
 */
#include "screens/shops/main/UI_HeroGet.h"

#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/shops/stores/ShopPrices.h"
#include "net/requests/PurchaseRequests.h"
#include "screens/account/UI_Get.h"
#include "screens/shops/main/ShopViews.h"
#include "services/AudioManager.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitPieces.h"
#include "tables/shops/ShopTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/text/TextTools.h"

namespace {

constexpr float kNewsAfterCards = 1; // seconds

// Rising values from 3 to 6; the code compares them, so better qualities must stay higher.
enum SummonQuality { kSummonR = 3, kSummonSR, kSummonSSR, kSummonXR };
constexpr std::pair<const char*, int> kAgainButtons[] = { { "BT_1", 1 }, { "BT_10", ShopPrices::kSeveralHeroes } };

// R is absent because it has a frame for pieces only, which ShowHeroCard sets by itself.
constexpr struct {
    int quality;
    const char *hero, *piece;
} kSummonFrames[] = { { kSummonSR, "FR_SRHero", "FR_SRPiece" }, { kSummonSSR, "FR_SSRHero", "FR_SSRPiece" },
    { kSummonXR, "FR_XRHero", "FR_XRPiece" } };

struct HeroCard {
    bool whole = false;
    int quality = 0, need = 0; // pieces that make a whole one
    std::string name, icon;
};

// One lambda serves both tables, as animals and boards share the fields it reads. An unknown id
// gives an empty card, whose quality 0 matches no frame.
HeroCard CardOf(const HeroChestAward& award)
{
    const auto cardOf = [&](const auto& row, int need, std::string name) {
        // An award is always counted in pieces: if a hero needs 10, a count of 10 is the whole
        // hero and 3 are pieces.
        const bool whole = award.count == need;
        return HeroCard { whole, row.quality, need, Util::GetReplaceStr(name),
            whole ? row.battle_icon : row.piece_icon };
    };
    if (award.bAnimal > 0) {
        const auto row = TableAnimals::Instance().GetData(award.typeID);
        return row ? cardOf(*row, PiecesToCombine(*row), Kit::ItemName(row->item_id)) : HeroCard();
    }
    const auto row = TableBoards::Instance().GetData(award.typeID);
    return row ? cardOf(*row, PiecesToCombine(*row), Kit::Words(row->name_id)) : HeroCard();
}

/// Who is coming shows dimly while the comet falls.
void ShowHeroShadow(View head, const HeroChestAward& award)
{
    const auto unit = TableShopItem::Instance().GetDataBuyTypeAndID(
        award.bAnimal > 0 ? EShopItemType::actor : EShopItemType::board, award.typeID);
    // The shop's first icon is preferred, and the card's own icon serves when there is none.
    head.Picture(unit && !unit->icon.empty() ? unit->icon.front() : CardOf(award).icon);
}

void ShowHeroCard(View view, const HeroChestAward& award)
{
    constexpr int kWorthPieces = 530472;
    const HeroCard card = CardOf(award);
    Kit::ShowIcon(view["FR_Item"], card.icon, card.quality);
    view["FR_Item/LB_Num"].Text(card.whole ? "" : Format("x{0}", award.count));
    view["LB_Name"].Text(card.name);
    // Every frame is set either way, because a reused cell may still show the one from its last
    // award.
    for (const auto& [quality, hero, piece] : kSummonFrames) {
        view[hero].Show(card.quality == quality && card.whole);
        view[piece].Show(card.quality == quality && !card.whole);
    }
    view["FR_RPiece"].Show(card.quality == kSummonR && !card.whole);
    view["SP_Piece"].Show(!card.whole);
    view["SP_Crown"].Show(card.whole);
    view["LB_Tip"].Show(card.whole).Text(Kit::Words(kWorthPieces, award.count));
    const int pieces = Util::GetGoodCountByItemId(EShopItemType::PieceItem(award.bAnimal > 0, award.typeID));
    Kit::ShowProgress(view["LB_Progress"].Show(!card.whole), pieces, card.need);
    // The card stays hidden until PlayAnimation pops up this same part.
    view["offset_y"].Hide();
}

}

void UI_HeroGet::Initialize()
{
    // Skipping ends only the comet; the cards still come in one after another.
    Ui("BT_Skip").Click([this] { EndShow(); });
    for (const auto& [button, count] : kAgainButtons) {
        Ui(button).Click([count] {
            // The screen stays open: the new awards arrive by event and start the show again.
            if (Util::HeroChestTicketEnough(count, false)) {
                NetManager::RequestHeroChest(count);
            }
        });
    }
}

void UI_HeroGet::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Listen(EID_HeroChestInfoChanged, [this](Maybe<EventParam> event) { EventInfoChanged(event); });
    Listen(EID_UpdateGoodData, [this](Maybe<EventParam>) { RefreshHeroCallUI(); });
    // Nothing of the last summoning may remain: with no awards and _newsIn at 0, OnFrame has
    // nothing to do until the event comes.
    awards.clear();
    _newsIn = 0;
    Kit::FillRows(Ui("FR_List/grid"), 0, {});
    EndShow();
    RefreshHeroCallUI();
    Screen::OnPanelOpen(param);
}

/// Who has joined the player is told after the cards. The news wait five seconds at most, so each card holds them anew.
void UI_HeroGet::HoldNews(bool hold)
{
    if (const Maybe<UI_Get> news = UI_Get::Instance()) {
        hold ? news->Lock() : news->UnLock();
    }
}

void UI_HeroGet::EventInfoChanged(Maybe<EventParam> param)
{
    // An empty event or one of another type gives null here and is ignored.
    if (const auto* summon = dynamic_cast<const EventHeroGetInfoChanged*>(param.Get())) {
        constexpr size_t kMost = 100; // a summoning brings ten
        awards = summon->list;
        awards.resize(std::min(awards.size(), kMost));
        RefreshUI();
    }
}

void UI_HeroGet::RefreshUI()
{
    constexpr int kCometSound = 179;
    constexpr float kShow = 3.5f;
    // The comet follows the best whole hero, at least SR. A whole SSR beside pieces of an XR gives
    // the SSR comet, and a summoning of pieces alone gives the SR one.
    int best = kSummonSR;
    for (const HeroChestAward& award : awards) {
        if (const HeroCard card = CardOf(award); card.whole && card.quality <= kSummonXR) {
            best = std::max(best, card.quality);
        }
    }
    Ui("center_sr").Show(best == kSummonSR);
    Ui("center_ssr").Show(best == kSummonSSR);
    Ui("center_xr").Show(best == kSummonXR);
    Kit::Fill(Ui("FR_Hero"), awards, ShowHeroShadow);
    Kit::Fill(Ui("FR_List/grid"), awards, ShowHeroCard);
    RestartTweensBelow(Ui("FR_HeroShow").Show().GetNode());
    Ui("BT_Skip").Show();
    Ui("FR_Buttons").Hide(); // they come with the cards
    AudioManager::Instance().play(kCometSound);
    // While this is above 0 the cards wait. With anitimer at 0, the first card comes as soon as
    // the comet is over.
    startAnimaltionTimer = kShow;
    anitimer = 0;
    curIndex = 0;
    _newsIn = kNewsAfterCards;
    HoldNews(true);
    RefreshHeroCallUI();
}

void UI_HeroGet::RefreshHeroCallUI()
{
    for (const auto& [name, count] : kAgainButtons) {
        // The button that repeats the same number is offered: ten awards show BT_10, one shows
        // BT_1, and none hides both.
        const View button = Ui(name).Show(std::ssize(awards) == count);
        Kit::ShowPrice(button, { GameDefines::HeroCallItemId, count });
        button["LB_Price"].Text(Format("{0}/{1}", Kit::Owned(GameDefines::HeroCallItemId), count));
    }
}

// Reached by the timer, by the skip button and on opening. Setting the timer to 0 lets OnFrame go
// on to the cards in the next frame.
void UI_HeroGet::EndShow()
{
    startAnimaltionTimer = 0;
    Ui("FR_HeroShow").Hide();
    Ui("BT_Skip").Hide();
    Ui("FR_Buttons").Show();
}

void UI_HeroGet::OnFrame()
{
    constexpr float kBetweenCards = 0.1f;
    // One stage runs per frame. For ten cards the comet takes 3.5 seconds, the cards about 0.9
    // more, and the news follow 1 second after the last card.
    if (startAnimaltionTimer > 0) {
        if ((startAnimaltionTimer -= Clock::Delta()) <= 0) {
            EndShow();
        }
    } else if (curIndex < awards.size() && (anitimer -= Clock::Delta()) <= 0) {
        PlayAnimation(curIndex++);
        anitimer = kBetweenCards;
        HoldNews(true);
    } else if (curIndex == awards.size() && _newsIn > 0 && (_newsIn -= Clock::Delta()) <= 0) {
        HoldNews(false);
    }
}

void UI_HeroGet::OnPanelClose()
{
    Screen::OnPanelClose();
    // The screen may close in the middle of the show, and the news would otherwise stay held.
    HoldNews(false);
}

void UI_HeroGet::PlayAnimation(size_t index)
{
    constexpr int kPlainSound = 180, kGreatSound = 181;
    const HeroCard card = CardOf(awards[index]);
    // Cells of the grid are named from 0, like the awards.
    ShopViews::PopUp(Ui("FR_List/grid")[ToText(index)]["offset_y"]);
    // The great sound is for whole heroes above SR; pieces of any quality get the plain one.
    AudioManager::Instance().play(card.whole && card.quality > kSummonSR ? kGreatSound : kPlainSound);
}
