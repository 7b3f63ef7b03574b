/*
 * Paints one hero soul at a time, with its pieces, bonuses, cost and gift, above a shelf of the
 * souls in reach, and sends the requests to unlock it, level it up or take its gift. The state
 * kept between calls is the id of the chosen soul; Soul() looks the soul up again from that id
 * each time, so painters and click handlers work from current data. Shelf cells and arrows go
 * through ChangeView, which sets the id and calls Refresh, and Refresh hands the same HeroSoul to
 * the painters. Opening also ties Refresh to the events for changed souls and goods.
 */
#include "screens/collections/souls/UI_Major.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "core/events/Tutorial.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RolePowerChangeManager.h"
#include "engine/controls/ScrollView.h"
#include "engine/widget/Tween.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/collections/souls/HeroSoul.h"
#include "features/missions/Unlocking.h"
#include "net/requests/UnitRequests.h"
#include "screens/collections/souls/SoulPieceFrame.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "settings/ItemSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/stages/StageTables.h"
#include "tutorial/Guiding.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UI_NetMask.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"

namespace {

constexpr int kNextValueText = 530029, kFromStageText = 530373, kTeamText = 530374, kPiecesMissingText = 530375,
              kGiftAtText = 530376, kGiftNotYetText = 530377, kAbovePlayerText = 530381, kNoSoulStonesText = 3060006;
constexpr std::string_view kSoulCovers[] = { "FR_TL", "FR_TR", "FR_BL", "FR_BR" };

void onClickFromGet() { OpenHow(HowType::MajorSoul); }

void onClickGoMainMission()
{
    if (Util::IsUnlockFunctionAndTips(UnLockType::PVEBattle, false)) {
        OpenScreen(UIID_StageNew);
    }
}

}

void UI_Major::Initialize()
{
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Left").Click([this] { ChangeView(Soul(-1).Id()); });
    Ui("BT_Right").Click([this] { onRight(); });
    Ui("BT_Gift").Click([this] { onClickGetExtraAward(); });
    Ui("FR_Cost_Enough/BT_Upgrade").Click([this] { onClickUpgrade(); }).GetNode().Add<CountsTaps>();
    Ui("FR_Cost_Empty/BT_Upgrade").Click([] { Kit::Say(Kit::Words(kNoSoulStonesText)); });
    Ui("FR_Cost_Empty")["FR_Item"].Click(onClickFromGet);
    Ui("FR_Cost_NewEnough/BT_Upgrade").Click([this] { onClickUnlock(); });
    Ui("FR_Cost_NewEmpty/BT_Upgrade").Click([] { Kit::Say(Kit::Words(kPiecesMissingText)); });
    for (const std::string_view cover : kSoulCovers) {
        Ui(cover)["LB_From"].Click(onClickGoMainMission);
    }
}

void UI_Major::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // The last soul in the table that can be unlocked wins. With none, the id stays 0, and Soul()
    // falls back to the first soul on the shelf.
    _soulId = 0;
    for (const HeroSoul& soul : HeroSoul::All()) {
        _soulId = soul.CanUnlock() ? soul.Id() : _soulId;
    }
    RefreshOn({ EID_MajorRefresh, EID_UpdateGoodData });
    Screen::OnPanelOpen(param);
    if (Util::IsGuiding()) {
        UI_Tips::Instance()->HideLevelShow();
    }
}

void UI_Major::OnPanelClose()
{
    Screen::OnPanelClose();
    // Unlocks and level-ups on this screen don't send the formation themselves; it goes out once,
    // when the screen closes.
    PlayerUnits::Instance().SendFormationToServer(true);
}

HeroSoul UI_Major::Soul(int steps) const
{
    // The list is built anew because its order can change, so the chosen soul is found by id and
    // not by a remembered place.
    const std::vector<HeroSoul> souls = HeroSoulsInReach();
    // At least 1, so that the remainder below never divides by zero.
    const auto count = std::max<ptrdiff_t>(std::ssize(souls), 1);
    const auto place = std::ranges::find(souls, _soulId, &HeroSoul::Id) - souls.begin(); // unknown: the first
    // Adding count keeps the sum from going negative at -1: with four souls and place 0, (0 + 4 -
    // 1) % 4 is 3, the last. An unknown id gives place 4, and (4 + 4 + 0) % 4 is 0, the first.
    return souls.at(static_cast<size_t>((place + count + steps) % count));
}

void UI_Major::ChangeView(int soulId)
{
    _soulId = soulId;
    // This has to come before the cell is looked up: it fills the shelf, and it replaces an
    // unknown id by that of a soul that is there.
    Refresh();
    const std::vector<HeroSoul> souls = HeroSoulsInReach();
    const auto place = std::ranges::find(souls, _soulId, &HeroSoul::Id) - souls.begin();
    // Shelf cells are found by their place in the list, written as a number, not by the id of the
    // soul.
    const Node& cell = Ui("FR_HeroList")[ToText(static_cast<int>(place))].GetNode();
    if (ScrollView& shelf = *cell.GetAbove<ScrollView>(); shelf.CanScroll({ 1, 0 })) {
        shelf.CenterOn(cell);
    }
}

void UI_Major::Refresh()
{
    // Without table rows there is no soul to show, and Soul() would have nothing to return.
    if (TableMajorPowerMain::Instance().Count() == 0) {
        return;
    }
    const HeroSoul soul = Soul();
    // Soul() may have fallen back to the first soul. Writing its id back keeps the selected mark
    // on the shelf and the id in later requests in step with what is shown.
    _soulId = soul.Id();
    // With a single soul both arrows would lead back to it, so they are hidden.
    const bool isAlone = HeroSoulsInReach().size() < 2;
    Ui("BT_Left").Show(!isAlone).Dot(Soul(-1).ArrowDot());
    Ui("BT_Right").Show(!isAlone).Dot(Soul(1).ArrowDot());
    RefreshChipsView(soul);
    RefreshExtraView(soul);
    RefreshHeroListView();
    RefreshRightView(soul);
    RefreshCost(soul);
    RefreshSoulPower();
}

void UI_Major::RefreshChipsView(const HeroSoul& soul)
{
    ShowSoulPhoto(Ui("FR_Photo"), *soul.row);
    Ui("SP_Light").Show(soul.unlocked);
    for (int piece = 0; piece < std::ssize(kSoulCovers); ++piece) {
        ShowPictures(Ui(kSoulCovers[piece]), soul, piece);
    }
}

/// A missing piece is covered, and the next one tells where it is found.
void UI_Major::ShowPictures(View cover, const HeroSoul& soul, int piece)
{
    // With 1 of 4 pieces, covers 1, 2 and 3 show and cover 0 is gone. An unlocked soul has no
    // covers, and neither do places beyond the number it needs.
    if (!cover.Show(!soul.unlocked && piece >= soul.pieces && piece < soul.needed).Shown()) {
        return;
    }
    // With 1 piece owned this is true for cover 1 alone, so the other covers hide their label. The
    // stage can also be absent from the table, which hides the label too.
    const auto stage = piece == soul.pieces ? TableStage::Instance().GetData(soul.row->From_Stage[piece]) : nullptr;
    if (cover["LB_From"].Show(stage != nullptr).Shown()) {
        cover["LB_From"].Text(Kit::Words(kFromStageText, stage->Number()));
    }
}

void UI_Major::RefreshExtraView(const HeroSoul& soul)
{
    const View frame = Ui("FR_ExtraGift");
    // A soul without a further gift hides the whole frame, and the return keeps the lines below
    // from reading an empty optional.
    if (!frame.Show(soul.gift.has_value()).Shown()) {
        return;
    }
    Kit::ShowItem(frame["BT_Gift"], soul.gift->itemId, soul.gift->count);
    frame["BT_Gift"].Dot(soul.GiftReady());
    const View empty = frame["FR_ProgressBar_Empty"].Show(!soul.GiftReady());
    const View enough = frame["FR_ProgressBar_Enough"].Show(soul.GiftReady());
    empty["LB_Tip"].Text(Kit::Words(kGiftAtText, soul.gift->requiredLevel));
    enough["LB_Tip"].Text(Kit::Words("点礼物领取"));
    Kit::ShowProgress((soul.GiftReady() ? enough : empty)["Bar"], soul.level, soul.gift->requiredLevel);

    TweenRotation& wobble = *frame["FR_Wobble"].Get<TweenRotation>();
    wobble.SetEnabled(soul.GiftReady());
    // Switching the tween off leaves the frame at whatever angle it had reached, so it is set back
    // to zero.
    wobble.SetValue(0);
}

void UI_Major::RefreshHeroListView()
{
    Kit::Fill(Ui("FR_HeroList"), HeroSoulsInReach(), [this](View cell, const HeroSoul& soul) {
        cell["SP_HeroButtonIcon"].Picture(soul.row->animal_Pic).Tint(soul.unlocked ? "paper-light" : "lilac-shade");
        cell["SP_Lock"].Show(!soul.unlocked);
        cell["LB_Progress"].Show(!soul.unlocked).Text(Format("{0}/{1}", soul.pieces, soul.needed));
        cell["SP_Selected"].Show(soul.Id() == _soulId);
        cell.Dot(soul.CellDot()).Click([this, id = soul.Id()] { ChangeView(id); });
    });
}

void UI_Major::RefreshRightView(const HeroSoul& soul)
{
    Ui("FR_Power/LB_Name").Text(Kit::Words(soul.row->Name));
    // An unlocked soul shows its level against the player's level, which is its ceiling; a locked
    // one shows the level from its row.
    Ui("FR_Level/LB_Value")
        .Text(
            soul.unlocked ? Format("{0}/{1}", soul.level, PlayerLevel::Instance().Level) : ToText(soul.row->minLevel));
    const auto now = TableMajorPower::Instance().GetDataByLevel(soul.Id(), soul.level);
    const auto next = soul.NextRow();
    // Each bonus is a pair of attribute id and value. Without a row for the present level the list
    // is filled with nothing, which leaves no lines of the soul shown before.
    Kit::Fill(Ui("Bonuses"), now ? now->ValueList : IntLists(), [&](View line, const Ints& bonus, int place) {
        const auto attribute = TableAttribute::Instance().GetData(bonus.at(0));
        const int value = bonus.at(1);
        // The next row's bonus is matched by place, not by attribute. If there is no next row, or
        // its list is shorter, the present value stands in, so nothing counts as growth and
        // FR_Next stays hidden. A value of 30 with 45 in the next row shows "+30" and then 45.
        const int then = next && place < std::ssize(next->ValueList) ? next->ValueList[place].at(1) : value;
        line["LB_Title"].Text(attribute ? Kit::Words(kTeamText) + Kit::Words(attribute->name) : "");
        line["LB_Value"].Text(Format("+{0}", value));
        line["FR_Next"].Show(then > value)["LB_NextValue"].Text(Kit::Words(kNextValueText, then));
    });
}

void UI_Major::RefreshCost(const HeroSoul& soul)
{
    const auto next = soul.NextRow();
    Ui("FR_Cost_Max").Show(soul.unlocked && !next);
    // Both halves of each pair are visited, so the one that no longer applies is hidden as well. A
    // locked soul shows a panel of pieces, an unlocked one with a next row a panel of stones, and
    // one without a next row FR_Cost_Max.
    for (const bool enough : { true, false }) {
        const View pieces = Ui(enough ? "FR_Cost_NewEnough" : "FR_Cost_NewEmpty");
        pieces.Show(!soul.unlocked && soul.ready == enough)["LB_Count"].Text(
            Format("{0}/{1}", soul.pieces, soul.needed));
        const View stones = Ui(enough ? "FR_Cost_Enough" : "FR_Cost_Empty");
        // The cost is read from the next row only inside this branch, where that row is known to
        // exist.
        if (stones.Show(soul.unlocked && next && soul.CanAfford() == enough).Shown()) {
            Kit::ShowItem(stones["FR_Item"], GameDefines::SoulItemId);
            stones["LB_Count"].Text(Format("{0}/{1}", Kit::Owned(GameDefines::SoulItemId), next->Cost));
        }
    }
    Ui("FR_Cost_Enough")["LB_Tip"].Show(!soul.BelowPlayer()).Text(Kit::Words(kAbovePlayerText));
}

void UI_Major::RefreshSoulPower()
{
    // The souls' share is found by subtraction: the player's power less the power of the same
    // formation with its soul attributes cleared. A total of 5000 against 4600 without them shows
    // 400.
    const int total = PlayerPower::Instance().GetPlayerPower();
    FormationData without = *PlayerUnits::Instance().GetCurrentPlayerFormation();
    without.soulAttributeDic.Clear();
    Ui("FR_power/LB_Power")
        .Number(total - PlayerPower::Instance().GetRoleFormationPower(without, PlayerLevel::Instance().Level, false));
}

void UI_Major::onRight()
{
    constexpr int kSoulsGuide = 5700;
    ChangeView(Soul(1).Id());
    // The event is for the lesson about souls, so ordinary browsing doesn't send it.
    if (Util::BGuidingType(kSoulsGuide)) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_PassivityAniEnd);
    }
}

void UI_Major::onClickUnlock() { Raise(kUnlock, 0); }

void UI_Major::onClickUpgrade()
{
    const HeroSoul soul = Soul();
    // The button stays pressable at the player's level, so the limit is checked here again before
    // anything is sent.
    if (!soul.BelowPlayer()) {
        Kit::Say(Kit::Words(kAbovePlayerText));
    } else if (const auto next = soul.NextRow()) {
        Raise(kLevelUp, next->Cost);
    }
}

void UI_Major::Raise(Handling handling, int cost)
{
    // The power is read now, before the request, because by the time the reply comes it may
    // already include the change that is to be announced.
    const auto onReply = [this, handling, oldPower = PlayerPower::Instance().GetPlayerPower()] {
        RolePowerChangeManager::Instance().ChangePower(
            handling == kUnlock ? PowerChangeType::SoulMake : PowerChangeType::SoulLevel, oldPower, false);
        Kit::Pop(Ui("FR_Picture"));
        if (handling == kUnlock) {
            Start(PlayUnlockSound());
        } else {
            AudioManager::Instance().play(AudioFile::Superman);
        }
    };
    // The lambda refers to locals of this method, so it counts on Send running it before Raise
    // returns.
    Send([&] { NetManager::RequestMajor(handling, _soulId, cost, 0, 0, { this, onReply }); });
}

void UI_Major::onClickGetExtraAward()
{
    const HeroSoul soul = Soul();
    if (!soul.GiftReady()) {
        Kit::Say(Kit::Words(kGiftNotYetText));
        return;
    }
    // Taking a gift has no reply handler: nothing is celebrated, and the screen changes through
    // the events that it refreshes on.
    Send([&] { NetManager::RequestMajor(kTakeGift, _soulId, 0, soul.gift->itemId, soul.gift->stage); });
}

Routine UI_Major::PlayUnlockSound()
{
    constexpr float kUntilChime = 1.1667f; // seconds
    constexpr int kChime = 166;
    AudioManager::Instance().play(AudioFile::sword01);
    co_await Seconds(kUntilChime);
    AudioManager::Instance().play(kChime);
}
