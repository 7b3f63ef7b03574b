/*
 * Fills a tabbed showroom from the shop table: a list of goods, a stage for the chosen one and a
 * talk panel with its words, price and figures. A tab leads to InitShopItems, which drops the
 * selection and refills the list; a tap on a cell leads to RefreshItem, which sets the `_selected`
 * that buying and later redraws read. Player events come back through UpdatePlayerHas, which
 * redraws the chosen good without staging it anew. Opening has to select the tab before it looks
 * up a wished good, because the lookup uses the type the tab has set.
 */
#include "screens/shops/stores/UI_Shop.h"

#include "core/events/Player.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "engine/input/ClickListener.h"
#include "features/shops/stores/ShopPrices.h"
#include "screens/home/MainRecords.h"
#include "screens/shops/main/ComeInDisplay.h"
#include "screens/shops/main/ShopViews.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/goods/Costs.h"

namespace {

// The order counts: OnPanelOpen selects tabs by position and expects actors at 0 and boards at 1.
constexpr std::pair<const char*, int> kShowroomTabs[] = { { "bt_Actors", EShopItemType::actor },
    { "bt_Boards", EShopItemType::board }, { "bt_Money", EShopItemType::money },
    { "bt_Diamond", EShopItemType::diamond }, { "bt_Pack", EShopItemType::pack } };

// Zero or less means unlocked. A good with unlock_level 12 gives 2 at level 10, which is locked
// but open to a look, and 3 at level 9, which is far off.
int LevelsToGo(const DataShopItem& item) { return item.unlock_level - PlayerLevel::Instance().Level; }

/// It shows as a shadow and can't be looked at.
bool IsFarOff(const DataShopItem& item) { return LevelsToGo(item) > 2; }

// A cell has three looks: open, locked by one or two levels, and far off. The price shows in each
// of them.
void ShowShowroomCell(View cell, const DataShopItem& item)
{
    const bool locked = LevelsToGo(item) > 0;
    std::vector<std::pair<std::string, int>> parts;
    // Icons and numbers are parallel lists, so the shorter one sets the count and an entry without
    // a partner is left out.
    for (size_t i = 0; i < std::min(item.icon.size(), item.number.size()); ++i) {
        parts.emplace_back(item.icon[i], item.number[i]);
    }
    Kit::Fill(cell["FR_Parts"], parts, [&](View part, const std::pair<std::string, int>& each) {
        // The far-off test comes first because such a good also counts as locked, and would
        // otherwise get the lighter tint and an empty count instead of the "?".
        part["SP_Sprite"].Picture(each.first).Tint(IsFarOff(item) ? "plum" : locked ? "lilac" : "paper-light");
        part["LB_Num"].Text(IsFarOff(item) ? "?" : locked ? "" : "x" + Util::PetMoneyConvert(each.second));
    });
    // The needed level is told just for goods one or two levels away.
    cell["Ban"].Show(locked && !IsFarOff(item))["Label"].Number(item.unlock_level);
    Kit::ShowPrice(cell["FR_Cost"], { ShopViews::CurrencyOf(item.pricetype), item.price });
}

void DragedItems(Node&, Node&) { AudioManager::Instance().play(AudioFile::deathClipOfMonster0); }

void ClickedMyroom() { OpenScreen(UIID_MyRoomNew); }

void ClickedStartGame()
{
    auto param = MakePtr<OpenMainParam>();
    param->openChooseMode = true;
    OpenScreen(UIID_Main, param);
}

// The caption is a word id, the value is the figure printed on a press, and the share is the
// filled part of the bar, where 1 is full.
struct ShowroomStat {
    int caption;
    float value, share;
};

// An actor has no figures of its own here: its item_id leads to the animal, and the animal's
// weapon_id to the weapon that holds them. A board's row holds them directly. Other types, or a
// missing row on the way, give an empty list and so no bars.
std::vector<ShowroomStat> StatsOf(const DataShopItem& item)
{
    // The ids run on from 20055, so kBoardHp is 20059; a caption put in between would shift those
    // after it.
    enum Caption { kToRope = 20055, kToBoard, kToAnimal, kRopeHp, kBoardHp };
    const auto animal = item.type_id == EShopItemType::actor ? TableAnimals::Instance().GetData(item.item_id) : nullptr;
    if (const auto weapon = animal ? TableWeapons::Instance().GetData(animal->weapon_id) : nullptr) {
        return { { kToRope, weapon->base_atn_to_rope, weapon->display_atn_to_rope },
            { kToBoard, weapon->base_atn_to_board, weapon->display_atn_to_board },
            { kToAnimal, weapon->base_atn_to_animal, weapon->display_atn_to_aniaml } };
    }
    if (const auto board
        = item.type_id == EShopItemType::board ? TableBoards::Instance().GetData(item.item_id) : nullptr) {
        return { { kRopeHp, board->rope_base_hp, board->display_rope_hp },
            { kBoardHp, board->board_base_hp, board->display_board_hp } };
    }
    return {};
}

/// The caption of `part`, which gives way to the detail while a finger is on it.
void ShowRopeDetails(View part, std::string caption, std::string detail)
{
    part.Text(caption);
    // The handler outlives this call, so it holds the view and both texts by value.
    const auto PressedRopeDetails
        = [part, caption, detail](Node&, bool ispress) { part.Text(ispress ? detail : caption); };
    ClickListener::On(part.GetNode()).onPress.Set(PressedRopeDetails);
}

// Whatever isn't an actor is looked up among the boards, so the result means something for whole
// units alone; RefreshItem hides the label for the rest. A unit the player lacks counts as 0
// pieces.
int PiecesOwned(const DataShopItem& item)
{
    const auto piecesOf = [](const auto& unit) { return unit ? unit->pieceCount : 0; };
    const PlayerUnits& player = PlayerUnits::Instance();
    return item.type_id == EShopItemType::actor ? piecesOf(player._newActorDic.Get(item.item_id))
                                                : piecesOf(player._newBoardDic.Get(item.item_id));
}

}

void UI_Shop::Initialize()
{
    for (const auto& [button, type] : kShowroomTabs) {
        Tabs::On(Ui("FR_Tabs")).Add(Ui(button), [this, type] { InitShopItems(type); });
    }
    Ui("bt_Return").Click([this] { Close(); });
    Ui("bt_Buy").Click([this] { ClickedBuy(); });
    Ui("Introduce_button").Click([this] { ClickedIntroduceButton(); });
    Ui("toMyRoom").Click(ClickedMyroom);
    Ui("startGame").Click(ClickedStartGame);
}

void UI_Shop::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    const auto* wish = dynamic_cast<const OpenParamShop*>(param.Get());
    // This must come before the lookup below: the tab's handler sets curType, and it also clears
    // `_selected`, which would undo an earlier RefreshItem. A wish of any type but Board opens the
    // first tab.
    Tabs::On(Ui("FR_Tabs")).Select(wish && wish->type == OpenParamShop::Board ? 1 : 0);
    if (wish) {
        // The wished id is first taken as a unit's id within the tab's type, and if no good
        // matches, as the id of a row in the shop table.
        const auto byItem = TableShopItem::Instance().GetDataBuyTypeAndID(curType, wish->item_id);
        if (const auto item = byItem ? byItem : TableShopItem::Instance().GetData(wish->item_id)) {
            RefreshItem(*item, true);
        }
    }
    RefreshOn({ EID_PlayerBaseDataChanged });
    Listen<&UI_Shop::UpdatePlayerHas>(EID_PlayerActorsOrBoardsUpdate);
    Screen::OnPanelOpen(param);
}

void UI_Shop::Refresh()
{
    Util::SetExpUI(Ui("FR_Level"));
    UpdatePlayerHas();
}

void UI_Shop::UpdatePlayerHas()
{
    // Passing false keeps the talk panel from popping up and the unit from entering again each
    // time the player's data changes.
    if (_selected) {
        RefreshItem(*_selected, false);
    }
}

void UI_Shop::InitShopItems(int type)
{
    curType = type;
    // The old choice belonged to the former list, so the talk panel, the picture and the stage are
    // emptied along with it.
    _selected = nullptr;
    Ui("talk").Hide();
    Ui("FR_Display/FR_Item").Hide();
    Ui("FR_Display").GetNode().GetOrAdd<ComeInDisplay>().SendOut();
    const auto items = TableShopItem::Instance().GetShopItemsByType(type);
    Kit::Fill(Ui("FR_List"), items, [this](View cell, const DataShopItem* item) {
        ShowShowroomCell(cell, *item);
        // The handler keeps the pointer to the table's row and not a copy, so it relies on the
        // rows staying in place while the list is shown.
        cell.Click([this, item] { RefreshItem(*item, true); });
        ClickListener::On(cell.GetNode()).onDragOver.Set(DragedItems);
    });
    Kit::ScrollTo(Ui("FR_List"));
}

// With isSetNewComeIn the good is presented afresh, as after a tap; without it just the texts,
// price and figures are renewed. A far-off good returns before anything changes, so the earlier
// choice stays.
void UI_Shop::RefreshItem(const DataShopItem& item, bool isSetNewComeIn)
{
    constexpr int kSaysNothing = 20060, kOwned = 10208;
    if (IsFarOff(item)) {
        return;
    }
    _selected = item;
    const View talk = Ui("talk").Show();
    const bool isUnit = EShopItemType::IsWhole(item.type_id);
    const std::string description = Kit::Words(item.des_id);
    talk["LB_Title"].Text(Kit::Words(item.name_id));
    // Show brings the description back if the figures had taken its place, and RefreshDetails
    // hides the figures, so each redraw starts from the description. An empty description is
    // replaced by a stock line.
    talk["LB_Des"].Show().Text(description.empty() ? Kit::Words(kSaysNothing) : description);
    talk["LB_Has"].Show(isUnit).Text(Kit::Words(kOwned, PiecesOwned(item)));
    talk["bt_Buy"].Picture(LevelsToGo(item) > 0 ? "ui-btn-grey" : "ui-btn");
    Kit::ShowPrice(talk["bt_Buy"], { ShopViews::CurrencyOf(item.pricetype), item.price });
    RefreshDetails(item);
    if (isSetNewComeIn) {
        ShopViews::PopUp(talk);
        ComeInDisplay& stage = Ui("FR_Display").GetNode().GetOrAdd<ComeInDisplay>();
        // Whole units walk onto the stage, while other goods clear it and show a picture instead.
        // The icon list needs at least one entry even for units, since at(0) is evaluated before
        // the picture is hidden or shown.
        isUnit ? stage.SetComeIn(item.item_id, item.type_id) : stage.SendOut();
        Ui("FR_Display/FR_Item").Show(!isUnit).Picture(item.icon.at(0));
    }
}

void UI_Shop::RefreshDetails(const DataShopItem& item)
{
    constexpr float kSteps = 100;
    Ui("FR_Stats").Hide();
    Ui("Introduce_button").Show(EShopItemType::IsWhole(item.type_id));
    // "null" stands for no special line, whether the id is unset or the words themselves read so;
    // in both cases the label is hidden.
    const std::string special = item.details1_id > 0 ? Kit::Words(item.details1_id) : "null";
    ShowRopeDetails(Ui("Special").Show(special != "null"), special,
        item.details2_id > 0 ? TableShopItem::Getdetails2Str(item, 1, 0, 0, 0) : special);
    Kit::Fill(Ui("FR_Bars"), StatsOf(item), [](View bar, const ShowroomStat& stat) {
        // The share is scaled to whole steps: 0.35 fills 35 of 100.
        Kit::ShowProgress(bar, ToInt(stat.share * kSteps), ToInt(kSteps));
        const std::string caption = Kit::Words(stat.caption);
        ShowRopeDetails(bar, caption + "…", caption + ToText(stat.value));
    });
}

/// The description and the figures share one place.
void UI_Shop::ClickedIntroduceButton()
{
    // The state is read from the label and not kept in a field, so it stays right after
    // RefreshItem has put the description back.
    const bool toFigures = Ui("LB_Des").Shown();
    Ui("LB_Des").Show(!toFigures);
    Ui("FR_Stats").Show(toFigures);
}

void UI_Shop::ClickedBuy()
{
    constexpr int kKnowsTheLine = 20036;
    // A talk that the profile already holds is answered with a line, and no purchase is sent.
    if (_selected->type_id == EShopItemType::battle_talks && PlayerProfile::Instance().HasTalk(_selected->item_id)) {
        Kit::Say(Kit::Words(kKnowsTheLine));
    } else {
        Send([this] { Util::BuyGO(_selected); });
    }
}
