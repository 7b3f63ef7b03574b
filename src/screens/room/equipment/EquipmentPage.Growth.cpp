/*
 * Handles strengthening and breaking of worn pieces, and the handing over of gems after a change
 * of equipment. Level and cost are checked here first, and the player is told what stands in the
 * way. The player's power is noted before a request goes out, so that the answer can show the
 * gain: strengthening carries the old value in its callback, a break keeps it in `_oldBreakPower`
 * because its answer comes as an event. The gem methods compare `_replaceEquipList` with what is
 * worn now.
 */
#include "screens/room/equipment/EquipmentPage.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/home/MainFastShowManager.h"
#include "features/room/EquipNotices.h"
#include "net/requests/UnitRequests.h"
#include "protocol/MessageEvents.h"
#include "screens/room/equipment/SpareChooser.h"
#include "screens/room/equipment/StrongCost.h"
#include "screens/tips/UI_Tips.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kNotBeyondPlayer = 530398;

bool SortEquipByStrongLevel(const Ptr<GoodData>& a, const Ptr<GoodData>& b)
{
    return std::pair(a->strongLevel, a->part()) < std::pair(b->strongLevel, b->part());
}

/// Coins before stones. False when no piece has a price.
bool TellsWhatIsShort(const GoodList& worn)
{
    // The first priced piece stands until a later one costs more coins than the player has. With
    // 500 coins and costs of 300, 800 and 400 it ends at 800, so the lack of coins is what gets
    // told.
    std::optional<StrongCost> told;
    for (const Ptr<GoodData>& piece : worn) {
        const auto cost = StrongCost::From(piece->strongLevel);
        if (cost && (!told || StrongCost::Owned().money < cost->money)) {
            told = cost;
        }
    }
    return told && !told->CanPay();
}

}

bool EquipmentPage::OnEvolvementStrongClick(const Ptr<GoodData>& piece)
{
    const auto cost = StrongCost::From(piece->strongLevel);
    // A piece may reach the player's level but not pass it: at player level 30, a piece at 29 may
    // rise and one at 30 may not.
    if (piece->strongLevel >= PlayerLevel::Instance().Level) {
        Kit::Say(Kit::Words(kNotBeyondPlayer));
        return false;
    }
    return (!cost || cost->CanPay()) && SendStrengthen(piece->uid, Strengthen, "");
}

bool EquipmentPage::SendStrengthen(int uid, Action action, std::string detail, Callback<> onEnded)
{
    // The old power is read while the callback is built, before the request. `onEnded` runs first
    // on the answer, so a held preview is gone when the power change is shown.
    const Callback<> onAnswer(this, [this, onEnded, oldPower = PlayerPower::Instance().GetPlayerPower()] {
        onEnded();
        ShowPowerChange(PowerChangeType::EquipStrong, oldPower);
    });
    return Send(
        [&] { NetManager::RequestUpDateEquipAttr(uid, action, 0, detail, 0, [onAnswer] { onAnswer(); }); }, onEnded);
}

void EquipmentPage::OnOneKeyButtonStrongClick()
{
    if (MainFastShowManager::Instance().IsClickOneKeyStrongEquip()) {
        CheckOneKeyStrong();
    } else {
        ShowOneKeyStrongAffirmUI();
    }
}

/// It asks once, unless the player unticks that.
void EquipmentPage::ShowOneKeyStrongAffirmUI()
{
    const View box = Ui("Fr_OkayCancel");
    const auto skipNextTime = [box](bool skip) {
        box["SP_On"].Show(skip);
        MainFastShowManager::Instance().SetOneKeyStrongEquip(skip);
    };
    skipNextTime(true);
    box["BT_Toggle"].Click([=] { skipNextTime(!box["SP_On"].Shown()); });
    box["BT_Cancel"].Click([box] { box.Hide(); });
    box["BT_Okay"].Click([this, box] {
        box.Hide();
        CheckOneKeyStrong();
    });
    Kit::Pop(box);
}

void EquipmentPage::CheckOneKeyStrong()
{
    GoodList worn = Worn();
    // Has to come before the next check, as all_of is true for an empty list.
    if (worn.empty()) {
        Kit::Say(Kit::Words("没有可锻造的装备"));
        return;
    }
    if (std::ranges::all_of(worn, [level = PlayerLevel::Instance().Level](const Ptr<GoodData>& piece) {
            return piece->strongLevel >= level;
        })) {
        Kit::Say(Kit::Words(kNotBeyondPlayer));
        return;
    }
    if (std::ranges::none_of(worn, CheckEquipStrongRedPoint) && TellsWhatIsShort(worn)) {
        return;
    }
    // The lowest level goes first, ties by part: levels 12, 10 and 10 for parts 5, 7 and 6 are
    // sent in the order 6, 7, 5. Worn() gave a copy, so the unit's own list keeps its order.
    std::ranges::sort(worn, SortEquipByStrongLevel);
    std::vector<std::string> uids;
    for (const Ptr<GoodData>& piece : worn) {
        uids.push_back(ToText(piece->uid));
    }
    SendStrengthen(0, StrengthenAll, Text::Join(uids, ","));
}

void EquipmentPage::OnEquipBreakClick(const Ptr<GoodData>& piece)
{
    const GoodList spares = Util::GetBreakEquipList(*piece);
    const int cost = TableEquipBreak::Instance().GetCostByQualityAndBreakLevel(piece->Quality(), piece->breakLevel);
    if (std::ssize(spares) < cost) {
        Kit::Say(Kit::Words("突破所需的装备数量不足"));
        return;
    }
    const Callback<> send(this, [this, piece] {
        _oldBreakPower = PlayerPower::Instance().GetPlayerPower();
        Send([&] { NetManager::RequestEquipBreak(piece->part(), piece->uid); });
    });
    // Asks only when there are too few spares at level 0 to pay with. At a cost of 2, spares of
    // levels 0, 0 and 8 pass without a question, while 0, 8 and 9 bring it up.
    if (std::ranges::count_if(spares, [](const auto& spare) { return spare->strongLevel < 1; }) < cost) {
        Kit::Ask(Kit::Words("突破后保留最高的强化等级，其他装备将全额返还所消耗的强化石"), send);
    } else {
        send();
    }
}

void EquipmentPage::ShowEquipBreakUI(const Ptr<GoodData>& piece)
{
    Kit::PageOf<SpareChooser>(Ui(), "FR_Break").Open(piece, { this, [this] {
                                                                 _oldBreakPower
                                                                     = PlayerPower::Instance().GetPlayerPower();
                                                             } });
}

void EquipmentPage::EventRefreshEquipBreak(Maybe<EventParam> param)
{
    const auto broken = param.As<EventEquipBreak>();
    if (!broken) {
        return;
    }
    ShowPowerChange(PowerChangeType::EquipBreak, _oldBreakPower);
    if (const Ptr<GoodData> piece = GetSelectDataByUid(broken->breakUid)) {
        UI_Tips::Instance()->ShowEquipBreakAnimation(*piece, {}, broken->returnStrongStone);
    }
    Refresh();
}

bool EquipmentPage::IsShowTipsChangeGem() const
{
    // Old and new pieces are matched by part. A part that is now empty or still holds the same
    // piece doesn't count, so nothing is found before the answer has changed what is worn.
    return std::ranges::any_of(_replaceEquipList, [this](const Ptr<GoodData>& old) {
        const Ptr<GoodData> heir = GetSelectEquipData(old->part());
        return heir && heir != old && std::ranges::any_of(old->gemList, [](int gem) { return gem > 0; });
    });
}

void EquipmentPage::CheckChangeEquipGem()
{
    for (const Ptr<GoodData>& old : _replaceEquipList) {
        if (const Ptr<GoodData> heir = GetSelectEquipData(old->part()); heir && heir != old) {
            NetManager::RequestEquipGemChange(old->uid, heir->uid);
        }
    }
}
