/*
 * Shows what a hero's next star brings and costs, sends the request for it, and lists the effects
 * of all stars in a second window. OpenUpstar stores the hero before it shows the page, and
 * drawing and upgrading then work from _hero. UpStar notes the player's power ahead of the
 * request, and the finished event reports the change against that note and opens the growth tab
 * anew.
 */
#include "screens/room/unit/UnitStarPage.h"

#include "core/events/Room.h"
#include "core/player/PlayerPower.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/NewbeeFlagBit.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/UnitRequests.h"
#include "screens/room/RoomLook.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/unit/PieceCost.h"
#include "screens/room/unit/UnitDetail.h"
#include "screens/room/unit/UnitStats.h"
#include "screens/tips/UI_Tips.h"
#include "settings/UnitSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/HeroTables.h"
#include "tables/room/UnitLevelTables.h"
#include "ui/kit/Kit.h"
#include "util/room/UnitPower.h"

namespace {

constexpr int kStarBuff = 1; // a star's effect on the whole team; the others are on the hero's skill

std::string StarInfoText(const DataHeroStarInfo& info, const RoomUnit& hero)
{
    constexpr int kStarsInList = 15;
    if (info.type == kStarBuff) {
        const auto buff = TableHeroBuffValue::Instance()[info.value];
        const auto attribute = buff ? TableAttribute::Instance()[buff->attrId] : nullptr;
        // If the buff or its attribute has no row, the text stays empty.
        return attribute ? Kit::Words(info.des, Kit::Words(attribute->name), buff->attrValue) : "";
    }
    if (info.value < 1) {
        return Kit::Words(info.des);
    }
    // The value counts from 1 through two lists, with 15 places in the first: 3 is entry 2 of list
    // 0, 15 is its entry 14, and 18 is entry 2 of list 1. A place that the hero's lists don't have
    // gives an empty text.
    const StringLists& lists = *hero.Row().starValues;
    const size_t list = info.value > kStarsInList;
    const auto entry = static_cast<size_t>(info.value - 1) - list * kStarsInList;
    return list < lists.size() && entry < lists[list].size() ? Kit::Words(info.des, lists[list][entry]) : "";
}

void ShowStarEffect(View row, const DataHeroStarInfo& info, const RoomUnit& hero)
{
    row["SP_Type"].Picture(info.type == kStarBuff ? "icon-friend" : "icon-magic");
    row["LB_SpecialValue"].Text(StarInfoText(info, hero));
}

int LevelForNextStar(int star)
{
    const Ints& levels = GameDefines::UpStarLevelRequestArr;
    // The present star is the index, and stars past the end use the last entry. With levels 5, 10
    // and 20, star 1 needs 10 and star 7 needs 20. An empty list or a lower entry gives 1.
    return levels.empty() ? 1 : std::max(1, levels[std::min(static_cast<size_t>(star), levels.size() - 1)]);
}

}

void UnitStarPage::Initialize()
{
    Ui("FR_Bottom/FR_UpGrade").Click([this] { UpStar(); });
    Ui("BT_Detail").Click([this] { Room().Detail().ShowStarInfo(); });
}

void UnitStarPage::OpenUpstar(const RoomUnit& hero)
{
    constexpr int kManyStars = 5;
    _hero = hero;
    Show();
    if (hero.Star() >= kManyStars) {
        NetManager::RequestNewbeeFlagBit(NewbeeFlagBit::StarFive);
    }
}

void UnitStarPage::OnShow() { Listen(EID_UpStarFinished, EventCallBack::Of<&UnitStarPage::EventUpStarFinished>(this)); }

void UnitStarPage::Refresh()
{
    const RoomUnit hero = _hero;
    if (hero.AtTopStar()) {
        return; // the page of its abilities is about to come
    }
    const int star = hero.Star(), level = hero.Level(), power = hero.Power();
    RoomLook::ShowCard(Ui("FR_Card"), hero, power + hero.BadgePower());
    // Badges count on the card but not in the gain: with power 1200, badges 80 and 1350 at the
    // next star, the card shows 1280 and the gain is +150.
    const int gain = hero.PowerAs(hero.typeId, star + 1) - power;
    Ui("FR_Power/LB_Add").Text(Format("+{0}", gain));
    Kit::ShowAttribute(Ui("FR_LevelLimit"), Kit::Words("等级上限"), ToText(hero.MaxLevel()),
        ToText(Util::GetMaxLevelByStar(hero.typeId, star + 1)));
    RoomLook::ShowHeroSkill(Ui("FR_Skill"), hero, star);
    // Both sides use the same level, so the difference shown is the star's alone.
    UnitStats::Show(Ui("FR_Stats"), UnitStats::Of(hero, level, star), UnitStats::Of(hero, level, star + 1),
        Kit::Words("升星 +{0}"));
    Kit::Fill(Ui("FR_Special"), TableHeroStarInfo::Instance().GetDataListByStar(hero.isAnimal, hero.typeId, star + 1),
        [&](View row, const DataHeroStarInfo* info) { ShowStarEffect(row, *info, hero); });
    PieceCost::Show(Ui("FR_Animal_Cost"), hero, TableStarPower::Instance().GetStarCost(star + 1, hero.Row().quality));
}

void UnitStarPage::UpStar()
{
    constexpr int kLevelTooLow = 431076;
    const RoomUnit hero = _hero;
    // Level is checked before pieces, so a hero short of both hears of the level first. At the top
    // star a click that gets past these tests does nothing.
    if (const int needed = LevelForNextStar(hero.Star()); hero.Level() < needed) {
        Kit::Say(Kit::Words(kLevelTooLow, needed, hero.Base().Name()));
    } else if (hero.CanGrow()) {
        Send([&] {
            _starOldPower = PlayerPower::Instance().GetPlayerPower();
            NetManager::RequestUpStar(hero.typeId, hero.isAnimal);
        });
    } else if (!hero.AtTopStar()) {
        PieceCost::OfferSources(hero);
    }
}

void UnitStarPage::EventUpStarFinished()
{
    const RoomUnit hero = _hero;
    UI_Tips::Instance()->ShowStarUpAnimation(hero.typeId, hero.isAnimal);
    Room().UnitsChanged(PowerChangeType::UnitChangeStar, _starOldPower);
    // Set before the tab opens, so that the page which then comes up already finds it. It is true
    // only when this was the last star.
    Room().Detail()._hideAbilityTween = hero.AtTopStar();
    Room().Detail().CheckTableAndOpenDetail(UnitDetail::kGrowthTab);
}

void UnitStarList::Initialize()
{
    Ui("SP_BgMask").Click([this] { Hide(); });
}

void UnitStarList::Refresh()
{
    const RoomUnit hero = Unit();
    Kit::Fill(Ui("Stars"), TableHeroStarInfo::Instance().GetDataListByTypeId(hero.isAnimal, hero.typeId),
        [&](View row, const DataHeroStarInfo* info) {
            // A row with show at 0 keeps its effect but gets no stars.
            Kit::ShowUnitStars(row["parent"], info->show > 0 ? info->star : 0);
            ShowStarEffect(row, *info, hero);
        });
    Kit::ScrollTo(Ui("Stars"));
}
