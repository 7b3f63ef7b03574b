/*
 * Shows a unit beside the hero that it can become, and carries out the change. OpenChange keeps
 * the unit's old form in `_unit`, and both Refresh and Change stop once that form is no longer
 * owned. Change checks the level and then the pieces before it sends the request; the answer
 * starts the animation and DelayChangeFinished, which reports the power and moves on to the next
 * page.
 */
#include "screens/room/unit/UnitChangePage.h"

#include "core/player/PlayerPower.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/RolePowerChangeManager.h"
#include "net/requests/UnitRequests.h"
#include "screens/room/RoomGuide.h"
#include "screens/room/RoomLook.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/unit/PieceCost.h"
#include "screens/room/unit/UnitDetail.h"
#include "screens/tips/UI_Tips.h"
#include "settings/UnitSettings.h"
#include "tables/ranks/GradeTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Kit.h"
#include "util/room/UnitPower.h"

void UnitChangePage::Initialize()
{
    Ui("FR_Bottom/FR_UpGrade").Click([this] { Change(); });
}

void UnitChangePage::OpenChange(const RoomUnit& unit)
{
    _unit = unit;
    Show();
}

void UnitChangePage::Refresh()
{
    constexpr int kTitle = 431079, kLevel = 440190;
    const RoomUnit unit = _unit, hero = unit.Hero();
    if (!unit.Owned()) {
        return; // it has just changed, and the next page is about to come
    }
    const auto grade = TableChampionConfig::Instance()[unit.Row().unlockGroup];
    Ui("LB_Change").Text(Kit::Words(kTitle, hero.Name()));
    Ui("SP_CardBg").Picture(grade ? grade->bg : "start_pvp_0");
    Ui("LB_Des").Text(hero.Story());
    RoomLook::ShowCard(Ui("FR_Left"), unit, unit.Power() + unit.BadgePower());
    // The hero's power is reckoned from this unit, taken as the hero's type, and the same badge
    // power is added on both sides, so the cards can be compared.
    RoomLook::ShowCard(Ui("FR_Right"), hero, unit.PowerAs(hero.typeId, 0) + unit.BadgePower());
    for (const auto& [card, form] : { std::pair("FR_Left", unit), { "FR_Right", hero } }) {
        // Both names carry the unit's own level, which makes the separate level label on the cards
        // needless.
        Ui(card)["LB_Name"].Text(Kit::Words(kLevel, unit.Level()) + Kit::ItemName(form.Row().itemId));
        Ui(card)["LB_Level"].Hide();
    }
    RoomLook::ShowHeroSkill(Ui("FR_Special"), hero, 1);
    PieceCost::Show(Ui("FR_Animal_Cost"), unit, hero.Row().combineNeed);
}

void UnitChangePage::Change()
{
    constexpr int kAnimalTooLow = 431094, kBoardTooLow = 431095;
    const RoomUnit unit = _unit;
    if (!unit.Owned()) {
        return;
    }
    // The level comes first: a unit that lacks both level and pieces is told only about the level.
    if (unit.Level() < GameDefines::ObjChangeRequestLevel) {
        Kit::Say(Kit::Words(unit.isAnimal ? kAnimalTooLow : kBoardTooLow, GameDefines::ObjChangeRequestLevel));
        return;
    }
    if (unit.Pieces() < unit.Hero().Row().combineNeed) {
        PieceCost::OfferSources(unit);
        return;
    }
    if (unit.isAnimal && unit.typeId != RoomGuide::kFirstAnimal
        && !PlayerTutorial::Instance().isNewbeeFinished(RoomGuide::kChangeLesson)) {
        NewbeeGuide::Instance().SendStepToServer(RoomGuide::kChangeLesson);
    }
    // Copies the unit, since the answer comes after this method has returned. The routine is
    // started on the room and not on this page; only its last step asks whether the page is still
    // up.
    const auto changed = [this, unit] {
        UI_Tips::Instance()->ShowQualityUpAnimation(unit.typeId, unit.isAnimal);
        Room().StartRoutine(DelayChangeFinished());
    };
    Send([&] {
        // The power from before the change, kept for the report in DelayChangeFinished.
        _oldChangePower = PlayerPower::Instance().GetPlayerPower();
        NetManager::RequestObjChange(unit.typeId, unit.isAnimal, { this, changed });
    });
}

/// The wait lets the hero's record arrive; the plan takes it over when the tree is drawn. Who has left the page
/// meanwhile stays where he went.
Routine UnitChangePage::DelayChangeFinished()
{
    constexpr float kWait = 0.15f;
    co_await Seconds(kWait);
    Room().UnitsChanged(PowerChangeType::UnitChangeStar, _oldChangePower);
    if (Running()) {
        // The same tab now leads to the hero's star or ability page instead of this one.
        Room().Detail().CheckTableAndOpenDetail(UnitDetail::kGrowthTab);
    }
}
