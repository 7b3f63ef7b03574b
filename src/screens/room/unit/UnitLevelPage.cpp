/*
 * Draws a unit's level page and carries a level-up from the click to its celebration. Refresh
 * rebuilds the page from Unit() and leaves each part to a method of its own. An upgrade click
 * checks the limits, notes the player's experience and power, and sends the request. The finished
 * event then starts FinishLevelUp on the room, which compares the new state with those notes, so
 * they have to be taken before the request goes out.
 */
#include "screens/room/unit/UnitLevelPage.h"

#include "core/events/Player.h"
#include "core/events/Room.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/NewbeeFlagBit.h"
#include "features/UnLockType.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/BadgePanelParam.h"
#include "features/room/UnitNotices.h"
#include "net/requests/UnitRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/MessageEvents.h"
#include "screens/room/RoomGuide.h"
#include "screens/room/RoomLook.h"
#include "screens/room/RoomRedPoints.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/frames/UnitFrames.h"
#include "screens/room/unit/GetPiecesBox.h"
#include "screens/room/unit/UnitDetail.h"
#include "screens/room/unit/UnitGroupList.h"
#include "screens/room/unit/UnitSoulBox.h"
#include "screens/room/unit/UnitStats.h"
#include "screens/tips/UI_Tips.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitGroupTables.h"
#include "tables/shops/ShopTables.h"
#include "tutorial/Guiding.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/room/FormationRules.h"

namespace {

void ShowHowToGetStock()
{
    constexpr int kUnits = 6;
    OpenHow(kUnits);
}

// Type 1 compares groups: a player in group 3 is told of the needed group 5, while one in group 5
// or above gets the text that the unit is allowed. Types 2 to 4 share one sentence with the source
// filled in, and an unknown type gives an empty text.
std::string UnlockCondition(const RoomUnitRow& row)
{
    constexpr int kFromGrade = 471612, kFromEvents = 471613, kFromSource = 471614, kAllowed = 440260;
    enum { kByGrade = 1, kFirstSource = 2, kLastSource = 4, kByEvent = 5 };
    if (row.unlockType == kByGrade) {
        return PlayerScores::Instance().Group() < row.unlockGroup ? Kit::Words(kFromGrade, Kit::Words(row.unlockTextId))
                                                                  : Kit::Words(kAllowed);
    }
    if (row.unlockType >= kFirstSource && row.unlockType <= kLastSource) {
        return Kit::Words(kFromSource, Kit::Words(row.unlockTextId));
    }
    return row.unlockType == kByEvent ? Kit::Words(kFromEvents) : "";
}

void ReportGuidedLevelUp()
{
    // The last two lessons report under the same name. OnClickLevelUpObj calls this before its
    // checks, so a click that is then turned down is reported as well.
    constexpr std::pair<int, std::string_view> kPoints[] { { 1000, "Newbee_LevelPet1" }, { 3600, "Newbee_LevelPet2" },
        { 3650, "Newbee_LevelPet2" } };
    for (const auto& [lesson, point] : kPoints) {
        if (NewbeeGuide::Instance().IsGuiding(lesson)) {
            QoDataAnalyticsManager::Instance().OnEvent(point);
        }
    }
}

// Tells the player itself when the groups are shut, so a caller only has to stop on false.
bool AreGroupsOpen()
{
    if (!GameDefines::bOpenFriendAttributeSys) {
        Kit::Say(Kit::Words("暂未开放"));
    }
    return GameDefines::bOpenFriendAttributeSys;
}

}

void UnitLevelPage::Initialize()
{
    Ui("BT_ValueDetail").Click([this] { Room().Detail().ShowUnitAttrList(); });
    Ui("BT_Rune").Click([this] { OnClickRune(); });
    Ui("BT_Story").Click([this] { OnClickStoryOrFetters(false); });
    Ui("BT_Fetters").Click([this] { OnClickStoryOrFetters(true); });
    Ui("BT_UpGrade").Click([this] { OnClickLevelUpObj(); });
    Ui("BT_UpGrade_Center").Click([this] { OnClickLevelUpObj(); });
    Ui("BT_OneKeyUpGrade").Click([this] { OnClickQuickLevelUpObj(); });
    Ui("SP_Animal_Icon").Click(ShowHowToGetStock);
    Ui("BT_Soul").Click([this] { OnSoulClick(); });
    Ui("BT_CantCombine").Click([this] { OnClickCantCombine(); });
    Ui("BT_UpGrade/LB_NoExp").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::room_panel); });
    // The red point has its own click: it opens the window with the groups, while the button
    // around it only swaps the story for the short list on this page.
    Ui("BT_Fetters/RedPoint").Click([this] { _OnClick_BT_GroupList(); });
    Ui("BT_UpLevel/BT_Change").Click([this] { OpenGrowth(); });
    Ui("BT_UpLevel/BT_Star").Click([this] { OpenGrowth(); });
}

void UnitLevelPage::OnOpen()
{
    if (Unit().Owned()) {
        QoDataAnalyticsManager::Instance().OnEvent("Room_Upgrade_Open");
    }
    // The choice between story and friends is reset only on opening. Refresh leaves it alone, so a
    // redraw doesn't throw the player back to the story.
    _SetFR_GroupsActive(false);
}

void UnitLevelPage::OnShow()
{
    Listen(EID_ObjLevelUpFinished, EventCallBack::Of<&UnitLevelPage::EventObjLevelUpFinished>(this));
    RefreshOn({ EID_PlayerBaseDataChanged }); // gold may have been bought
}

// --- drawing

void UnitLevelPage::Refresh()
{
    constexpr int kAnimalPower = 20486, kBoardPower = 20487;
    const RoomUnit unit = Unit();
    const bool owned = static_cast<bool>(unit.Owned());
    RoomLook::ShowCard(Ui("FR_Card"), unit, unit.Power() + unit.BadgePower());
    Ui("FR_Card")["LB_Title"].Text(Kit::Words(unit.isAnimal ? kAnimalPower : kBoardPower));
    Ui("BT_ValueDetail").Show(owned);
    Ui("FR_Detail/LB_Des").Text(unit.Story());
    RefreshDetails(unit);
    ShowRunsDetail(unit);
    ShowFriendShip(unit);

    Ui("FR_Bottom").Show(!unit.IsPlainBoard());
    const View locked = Ui("FR_Locked").Show(!owned);
    locked["LB_Word"].Text(UnlockCondition(unit.Row()));
    // This button sits in the locked block and shows while pieces are short, say 7 of 10.
    // OnClickCantCombine relies on that when it subtracts.
    locked["BT_CantCombine"].Show(unit.Pieces() < unit.Row().combineNeed);
    const bool atHighest = unit.Level() >= GameDefines::ItemHighestLevel;
    Ui("FR_Max").Show(atHighest);
    // ShowLevelUpBlock reads the owned record without a check, so it may run only for an owned
    // unit. At the highest level FR_Max takes the place of the whole block.
    if (Ui("FR_UpGrade_1").Show(owned && !atHighest).Shown()) {
        ShowLevelUpBlock(unit);
    }
}

void UnitLevelPage::RefreshDetails(const RoomUnit& unit)
{
    constexpr int kGain = 20542;
    const int level = unit.Level(), star = unit.Star();
    // As a number, rises is 0 or 1: a unit at level 7 is compared with level 8, while one that
    // can't rise is compared with itself and gains 0. Boards that can rise show their gain even
    // when it is 0, which is what the last argument asks for.
    const bool rises = level < GameDefines::ItemHighestLevel && !unit.IsPlainBoard();
    UnitStats::Show(Ui("FR_Stats"), UnitStats::Of(unit, level, star), UnitStats::Of(unit, level + rises, star),
        Kit::Words(kGain), rises && !unit.isAnimal);

    const Maybe<const DataShopItem> shop = unit.ShopRow();
    // The word "null" marks a unit without a skill text: no shop row, or a text id of 0 or less.
    // The block below reads *shop only when the word is something else, and that can't happen
    // without a row.
    const std::string skill = shop && shop->details1_id > 0 ? Kit::Words(shop->details1_id) : "null";
    if (const View block = Ui("FR_Special").Show(skill != "null"); block.Shown()) {
        const auto [first, second] = UnitStats::Equipment(unit);
        block["LB_SkillDes"].Text(TableShopItem::Getdetails2Str(*shop, level, star, first, second));
        block["LB_SkillName"].Text(skill);
    }
}

void UnitLevelPage::ShowRunsDetail(const RoomUnit& unit)
{
    constexpr int kBadgeTypes = 4, kLowestBadge = 3, kHighestBadge = 6;
    const View button = Ui("BT_Rune").Show(unit.isAnimal && unit.Owned() && BadgeManager::IsOpened());
    if (!button.Shown()) {
        return;
    }
    button.Dot(RoomRedPoints::Badges(unit));
    const Dict<int, int> worn = BadgeManager::GetWornQualities(unit.typeId);
    for (int type = 1; type <= kBadgeTypes; ++type) {
        if (const View mark = button[Format("FR_RuneTip/SP_{0}", type)].Show(worn.Contains(type)); mark.Shown()) {
            // The picture's name holds the type and the quality, and the quality is kept within 3
            // to 6: a type 1 badge of quality 2 uses badge-1-3, and one of quality 8 uses
            // badge-1-6.
            mark.Picture(Format("badge-{0}-{1}", type, std::clamp(worn.Get(type), kLowestBadge, kHighestBadge)));
        }
    }
}

void UnitLevelPage::ShowFriendShip(const RoomUnit& unit)
{
    const std::vector<UnitGroup> groups = UnitGroup::Of(unit);
    // One complete group is enough to light the red point. It depends on ownership alone, so
    // opening the list doesn't put it out.
    Ui("BT_Fetters").Show(!unit.IsPlainBoard())["RedPoint"].Show(std::ranges::any_of(groups, &UnitGroup::Complete));
    Kit::Fill(Ui("FR_Groups"), groups, [this](View cell, const UnitGroup& group) {
        cell["LB_Name"].Text(group.name + Format("({0}/{1})", group.progress, group.members.size()));
        cell["SP_Finish"].Show(group.Complete());
        cell.Click([this] { _OnClick_BT_GroupList(); });
    });
}

// Only for an owned unit below the highest level; Refresh sees to both. The picture and the name
// come from the base form, whose pieces pay for the level, also when the unit is a hero.
void UnitLevelPage::ShowLevelUpBlock(const RoomUnit& unit)
{
    constexpr int kNeeded = 20490;
    const UnitLevelCost cost = unit.LevelCost();
    const int stock = unit.Owned()->pieceCount;
    RoomLook::ShowPicture(Ui("SP_Animal_Icon"), unit.Base());
    RoomLook::ShowQuality(Ui("SP_NeedBg"), unit.Row().quality);
    RoomLook::ShowCost(Ui("FR_Animal_Cost"), Kit::Words(kNeeded, cost.shown, unit.Base().Name()), stock, cost.stock);
    ShowGoldCost(cost.gold);
    // Souls are offered only to fill a gap: with stock 3 of 5 and two souls the button shows, with
    // 5 of 5 it doesn't. The soul lesson shows it in either case, because its steps need the
    // button.
    const bool soulsHelp = stock < cost.stock && Util::GetGoodCountByItemId(unit.Row().soulId) > 0;
    Ui("BT_Soul")
        .Show(soulsHelp || Util::BGuidingType(RoomGuide::kSoulLesson))
        .Picture(unit.isAnimal ? "icon-soul" : "icon-soul-board");
    ShowLevelButtons(unit, stock >= cost.stock);
}

void UnitLevelPage::ShowGoldCost(int cost)
{
    const int64_t gold = PlayerWallet::Instance().Money;
    const std::string text = Util::PetMoneyConvert(gold) + "/" + Util::PetMoneyConvert(cost);
    // Both labels carry the same text and exactly one of them shows. Gold equal to the cost counts
    // as enough.
    Ui("FR_Gold/LB_CostGreen").Show(gold >= cost).Text(text);
    Ui("FR_Gold/LB_CostRed").Show(gold < cost).Text(text);
}

void UnitLevelPage::ShowLevelButtons(const RoomUnit& unit, bool enoughStock)
{
    // MaxLevel is the limit of the unit's present form and stars, not the highest level of all,
    // which Refresh has already ruled out. A capped unit therefore goes on through the growth tab:
    // by changing into a hero, or by a star if it is one.
    const bool capped = unit.Level() >= unit.MaxLevel();
    const View growth = Ui("BT_UpLevel").Show(capped), buttons = Ui("BT_Buttons").Show(!capped);
    growth["BT_Change"].Show(!unit.IsHero());
    growth["BT_Star"].Show(unit.IsHero());
    // Single and quick upgrade stand side by side only once the tutorial flag is set and several
    // levels can be bought at once. Otherwise the single button in the centre is alone.
    const bool several = PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::GetedEquip)
        && Util::CanOneKeyUpgrade(unit.typeId, unit.Level(), unit.isAnimal);
    buttons["BT_UpGrade"].Show(several);
    buttons["BT_OneKeyUpGrade"].Show(several);
    // Grey is only a look. The button still takes clicks, and OnClickLevelUpObj answers by telling
    // what is missing.
    buttons["BT_UpGrade_Center"].Show(!several).Picture(enoughStock ? "ui-btn" : "ui-btn-grey");
}

// --- story, friends, badges

void UnitLevelPage::_SetFR_GroupsActive(bool active)
{
    Ui("FR_Groups").Show(active);
    Ui("BT_Fetters/SP_Select").Show(active);
    Ui("FR_Detail/LB_Des").Show(!active);
    Ui("BT_Story/SP_Select").Show(!active);
}

void UnitLevelPage::OnClickStoryOrFetters(bool fetters)
{
    if (AreGroupsOpen()) {
        _SetFR_GroupsActive(fetters);
    }
}

void UnitLevelPage::_OnClick_BT_GroupList()
{
    if (AreGroupsOpen()) {
        Kit::PageOf<UnitGroupList>(Room().Detail().GetNode(), "FR_GroupList").Show();
    }
}

void UnitLevelPage::OpenGrowth()
{
    constexpr int kNeedsLevel = 3303001;
    if (Util::IsUnlockFunction(UnLockType::Change)) {
        Room().Detail().CheckTableAndOpenDetail(UnitDetail::kGrowthTab);
    } else {
        Kit::Say(Kit::Words(kNeedsLevel, GameDefines::unitChangeLevel()));
    }
}

void UnitLevelPage::OnClickRune()
{
    const auto param = MakePtr<BadgePanelParam>();
    // ShowRunsDetail shows this button only for an animal that the player owns, so the record is
    // fetched here without a further check.
    param->Actor = PlayerUnits::Instance()._newActorDic.Get(Unit().typeId);
    OpenScreen(UIID_Badge, param);
}

void UnitLevelPage::OnSoulClick() { Kit::PageOf<UnitSoulBox>(Room().Detail().GetNode(), "FR_Soul").Show(); }

void UnitLevelPage::OnClickCantCombine()
{
    // With 7 of 10 pieces the box is asked for 3. The difference stays above 0 because the button
    // shows only while pieces are short.
    Kit::PageOf<GetPiecesBox>(Room().Detail().GetNode(), "FR_GetPieces")
        .GetPiecesShowUpLevel(Unit(), Unit().Row().combineNeed - Unit().Pieces());
}

// --- levelling up

void UnitLevelPage::NoteStandBefore()
{
    // Both figures must come from before the request. FinishLevelUp plays the page's effect only
    // if experience has risen above the first, and hands the second to the room as the old power.
    lastExpBeforeLevelUp = PlayerLevel::Instance().Exp;
    _oldLevelPower = PlayerPower::Instance().GetPlayerPower();
}

void UnitLevelPage::OnClickLevelUpObj()
{
    constexpr int kTooFew = 530171, kYes = 84, kNo = 1516;
    ReportGuidedLevelUp();
    const RoomUnit unit = Unit();
    const UnitLevelCost cost = unit.LevelCost();
    // Any of these ends the click: a guided celebration, an earlier level-up still waiting in
    // FinishLevelUp, a unit at its limit, or too little gold. Gold comes last, so it is looked at
    // only when nothing else stands in the way.
    const bool guidedCelebration = Util::IsGuiding() && UI_Tips::Instance()->isGuidePlayAni;
    if (guidedCelebration || _finish.Running() || unit.Level() >= unit.MaxLevel() || !Util::MoneyEnough(cost.gold)) {
        return;
    }
    // Gold is settled by now and stock decides. With 4 of 10 the player usually gets a box whose
    // yes leads to the sources; for an animal during a lesson a short message names the missing 6
    // instead.
    if (unit.Owned()->pieceCount >= cost.stock) {
        Send([&] {
            NoteStandBefore();
            NetManager::RequestLevelUpObj(unit.isAnimal, unit.typeId);
        });
    } else if (!unit.isAnimal || !Util::IsGuiding()) {
        Kit::Ask(Kit::Words(kTooFew, unit.Base().Name()), ShowHowToGetStock, Kit::Words(kYes), Kit::Words(kNo));
    } else { // a box would hide what the lesson points to
        Kit::Say(Kit::Words("卡片不足了！你还需要{0}张{1}", cost.stock - unit.Owned()->pieceCount, unit.Base().Name()));
    }
}

void UnitLevelPage::OnClickQuickLevelUpObj()
{
    const RoomUnit unit = Unit();
    // Cost isn't looked at here: CanOneKeyUpgrade alone decides, and on a no the click passes
    // without a message. ShowLevelButtons uses the same test to show the button.
    if (!_finish.Running() && Util::CanOneKeyUpgrade(unit.typeId, unit.Level(), unit.isAnimal)) {
        Send([&] {
            NoteStandBefore();
            NetManager::RequestQuickLevelUpObj(unit.isAnimal, unit.typeId);
        });
    }
}

void UnitLevelPage::EventObjLevelUpFinished(Maybe<EventParam> param)
{
    QoDataAnalyticsManager::Instance().OnEvent("Room_Upgrade_Success");
    const auto levels = param.As<EventQuaickLevel>();
    // An event without levels passes 0 and 0, and FinishLevelUp works them out. The routine runs
    // on the room, so it can finish after the player leaves this page, and it gets its own copy of
    // the unit, so turning to a neighbour doesn't change who is celebrated.
    _finish = Room().StartRoutine(FinishLevelUp(Unit(), levels ? levels->oldLevel : 0, levels ? levels->newLevel : 0));
}

/// The wait lets the unit's new record arrive. Who has left the page meanwhile stays where he went.
Routine UnitLevelPage::FinishLevelUp(RoomUnit unit, int oldLevel, int newLevel)
{
    constexpr float kWait = 0.15f;
    co_await Seconds(kWait);
    // Without both levels, a rise by one is assumed: a unit that now stands at 8 came from 7. This
    // has to follow the wait, since the old record would still say 7.
    if (oldLevel < 1 || newLevel < 1) {
        newLevel = unit.Level();
        oldLevel = newLevel - 1;
    }
    UI_Tips::Instance()->PlayLevelUpAnimation(unit.Info(), oldLevel, newLevel);
    // The room hears of the change before the test below, because the new power counts whether or
    // not this page still shows.
    Room().UnitsChanged(PowerChangeType::UnitLevel, _oldLevelPower);
    if (!Running()) {
        co_return;
    }
    // The tab is opened anew first, so that the effect plays on a page that already has the new
    // figures.
    Room().Detail().CheckTableAndOpenDetail(UnitDetail::kLevelTab);
    if (PlayerLevel::Instance().Exp > lastExpBeforeLevelUp) {
        RoomLook::PlayEffect(Ui("particle_upgrade_animal"), "Effect/UI/particle_upgrade_animal");
    }
}
