/*
 * Offers short hints in a yes/no box and tests whether the player's formation and bag give them a
 * point. ShowRabbit records when a hint was offered, and CheckIsInStayTime reads that time.
 * Accepting either triggers the advanced guide directly or leaves it in
 * startByLoadMainSceneGuideType; declining frees curNewBeeID if this hint holds it. CloseTrigger
 * frees it too, after reporting a hint that isn't in newBeeKeyList.
 */
#include "tutorial/NewBeeFingerManager.h"

#include "app/MainScene.h"
#include "core/player/FormationData.h"
#include "core/player/GoodData.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "core/player/PropRecords.h"
#include "core/player/UnitData.h"
#include "net/requests/ProfileRequests.h"
#include "settings/Animals.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "tables/room/ItemTables.h"
#include "util/Messages.h"
#include "util/Time.h"
#include "util/text/Language.h"

namespace {

constexpr int kSmeltOnGain = 600000, kIdleGainHint = 800000, kSmeltInBag = 1000000;

/// The two hints about smelting are one.
int HintKey(int hint) { return hint == kSmeltInBag ? kSmeltOnGain : hint; }

// Calls `test` with whether the unit is an animal and with what it wears, animals first, and stops
// at the first success. Without a formation the answer is false.
template <class Test> bool AnyEquippableUnit(Test test)
{
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    const auto any = [&](const auto& units, bool animals) {
        for (const auto& [place, unit] : units) {
            if (unit && unit->IsCanEquip() && test(animals, *unit->equipList)) {
                return true;
            }
        }
        return false;
    };
    return formation && (any(formation->actorsDic, true) || any(formation->boardsDic, false));
}

template <class Test> bool AnyWornPiece(Test test)
{
    return AnyEquippableUnit([&](bool, const GoodList& worn) { return std::ranges::any_of(worn, test); });
}

}

bool NewBeeFingerManager::CheckAchieve(int hint) const
{
    // Both sides go through HintKey, so 600000 in the list also answers for 1000000.
    return std::ranges::any_of(newBeeKeyList, [=](int given) { return HintKey(given) == HintKey(hint); });
}

bool NewBeeFingerManager::CheckIsInStayTime(int hint) const
{
    constexpr double kStay = 60; // seconds
    return (Util::GetCurrentDateTime() - _stayDic.Get(HintKey(hint))).TotalSeconds() < kStay;
}

void NewBeeFingerManager::ShowRabbit(int hint)
{
    constexpr std::pair<int, int> kOffers[] = { { 500000, 450441 }, { kSmeltOnGain, 450442 }, { 700000, 450443 },
        { kIdleGainHint, 450444 }, { 900000, 450445 } }; // language texts
    for (const auto& [offered, text] : kOffers) {
        // Hint 1000000 finds the text of 600000 here, but the callbacks keep the original id,
        // because Accept treats the two differently.
        if (offered == HintKey(hint)) {
            const Callback<> decline(this, [this, hint] { ResetCurBeeID(hint); });
            Util::ShowNewBeeYesNo(
                Util::GetLanguageStr(text), { this, [this, hint] { Accept(hint); } }, decline, decline, true);
        }
    }
    // The minute runs from the offer, not from the player's answer.
    _stayDic.Set(HintKey(hint), Util::GetCurrentDateTime());
}

void NewBeeFingerManager::Accept(int hint)
{
    const auto guide = static_cast<NewbeeGuide::AdvancedGuideType>(hint);
    // Hints up to 800000 load the main scene. Those below it, such as 500000, are then only
    // stored, while 800000 is triggered right after the call to Load. 900000 and 1000000 are
    // triggered without changing the scene.
    if (hint <= kIdleGainHint) {
        MakePtr<MainScene>()->Load();
    }
    if (hint < kIdleGainHint) {
        startByLoadMainSceneGuideType = guide;
    } else {
        NewbeeGuide::Instance().TriggerAdvancedGuide(guide);
    }
}

void NewBeeFingerManager::CloseTrigger(int hint)
{
    if (!CheckAchieve(hint)) {
        NetManager::RequestChangeNewbeeFingerState(static_cast<NewbeeFingerType>(hint));
    }
    // Cleared even when nothing was reported, and whichever hint was in progress.
    curNewBeeID = 0;
}

// An answer about another hint leaves the one in progress alone.
void NewBeeFingerManager::ResetCurBeeID(int hint) { curNewBeeID = curNewBeeID == hint ? 0 : curNewBeeID; }

bool NewBeeFingerManager::NewBeeCanEquipWear()
{
    return AnyEquippableUnit(
        [](bool animal, const GoodList& worn) { return PlayerBag::Instance().UnitCanWearEquip(animal, worn); });
}

bool NewBeeFingerManager::NewBeeUnitEquipCanWear()
{
    return AnyEquippableUnit([](bool, const GoodList& worn) { return worn.empty(); });
}

bool NewBeeFingerManager::NewBeeUnitEquipWear()
{
    return AnyWornPiece([](const Ptr<GoodData>& piece) {
        const auto next = TableEquipmentUpgrade::Instance().GetData(static_cast<uint32_t>(piece->strongLevel + 1));
        // Entry 0 of the costs is paid in stones and entry 1 in money, with the amount as the
        // second number of each. A piece at level 4 needs row 5 and a player of level 5 or more;
        // without a next row it can't be raised.
        return piece->strongLevel < PlayerLevel::Instance().Level && next
            && PlayerWallet::Instance().Money >= next->costList.at(1).at(1)
            && PlayerBag::Instance().StrongStone() >= next->costList.at(0).at(1);
    });
}

bool NewBeeFingerManager::NewBeeEquipStrong()
{
    return AnyWornPiece([](const Ptr<GoodData>& piece) { return PlayerBag::Instance().CanStrongEquip(piece); });
}

bool NewBeeFingerManager::NewBeeEquipWash()
{
    return AnyWornPiece([](const Ptr<GoodData>& piece) { return PlayerBag::Instance().CanWashEquip(piece); });
}

bool NewBeeFingerManager::NewBeeEquipSmelt()
{
    return std::ranges::any_of(PlayerBag::Instance().goodList, [](const Ptr<GoodData>& good) {
        const auto item = TableItem::Instance().GetData(static_cast<uint32_t>(good->itemId));
        // A unitTypeId of 0 marks a piece that nobody wears. Goods without a row in the item table
        // don't count.
        return item && item->itemtype == GameDefines::DataEquipType && good->unitTypeId == 0;
    });
}

bool NewBeeFingerManager::IsCanPassivity()
{
    constexpr int kItsGift = 6; // a magic stone
    return std::ranges::any_of(PlayerHome::Instance().petPassivityList, [](const auto& wish) {
        // If myPropData is null the gift counts as not owned, so the sheep's entry in the list
        // decides alone.
        return wish->typeId == Animals::Type(Species::Sheep);
    }) && !(PlayerBag::Instance().myPropData && PlayerBag::Instance().myPropData->IsContains(kItsGift));
}
