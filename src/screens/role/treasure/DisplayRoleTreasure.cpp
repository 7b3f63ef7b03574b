/*
 * Runs the treasure page, which shows either the list or the refining view of one treasure. Two
 * fields steer it: curWeaponType is the chosen treasure and _refining the mode. Clicks change them
 * and call Refresh, which redraws everything from them. Requests that grow a treasure go through
 * Act, which notes the power beforehand; the handlers attached in OnShow later present the result.
 * Init picks the first treasure and asks the list to scroll to its news.
 */
#include "screens/role/DisplayRoleTreasure.h"

#include "core/events/Player.h"
#include "core/events/Role.h"
#include "core/player/PlayerPower.h"
#include "core/player/TreasureData.h"
#include "engine/widget/Tween.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "net/requests/CollectionRequests.h"
#include "screens/role/RoleLook.h"
#include "screens/role/treasure/TreasureList.h"
#include "screens/role/treasure/TreasureRefining.h"
#include "screens/role/treasure/TreasureSkillBox.h"
#include "screens/role/treasure/TreasureStarBox.h"
#include "screens/role/treasure/TreasureViews.h"
#include "tables/role/TreasureTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/goods/Items.h"

namespace {

/// In the order in which the skills name them.
bool sortOwnList(int a, int b)
{
    const auto placeOf = [](int type) {
        const auto& skills = TableTreasureSkill::Instance().Values();
        for (size_t row = 0; row < skills.size(); ++row) {
            const Ints& linked = skills[row].weaponList;
            if (const auto at = std::ranges::find(linked, type); at != linked.end()) {
                // Rows count from 1, which leaves (0, 0) for a type that no skill names, so such
                // types sort first. The third treasure of the first row becomes (1, 2) and comes
                // before the first of the second row, (2, 0).
                return std::pair(row + 1, at - linked.begin());
            }
        }
        return std::pair<size_t, ptrdiff_t>();
    };
    return placeOf(a) < placeOf(b);
}

/// The types of the active treasures.
std::vector<int> GetOdredOwnTreasureList()
{
    std::vector<int> types;
    for (const Ptr<Treasure>& treasure : TreasureData::Instance().GetOwnTreasureList()) {
        types.push_back(treasure->typeID);
    }
    // Types that no skill names compare as equal; the stable sort keeps them in their order in the
    // owned list, so the left and right arrows do not shuffle them.
    std::ranges::stable_sort(types, sortOwnList);
    return types;
}

}

void DisplayRoleTreasure::Initialize()
{
    Ui("FR_RefiningMode").Click([this] { OnClickUpLevelWeapon(); });
    Ui("FR_BackMode").Click([this] { LeaveRefining(); });
    Ui("BT_CanBuild").Click([this] { Activate(curWeaponType); });
    Ui("BT_UpStar").Click([this] { OnClickUpStar(); });
    Ui("BT_Get").Click([] { OpenHow(HowType::Treasure); });
    Ui("BT_Xunbao").Click([] { OpenScreen(UIID_WeaponXunBao); });
    Ui("BT_View").Click([this] { OnClickWeaponView(); });
    Ui("FR_PassiveSkills").Click([this] { OnClickSkill(); });
    Ui("FR_Overview/BT_Overview").Click([this] { OnClickTotalPower(); });
}

void DisplayRoleTreasure::OnClickUpStar() { Box<TreasureStarBox>("TreasureStarBox").OpenFor(*this); }

void DisplayRoleTreasure::OnClickWeaponView()
{
    TreasureViews::PopPreview(Box("FR_WeaponView"), curWeaponType, { this, [this](int skill) { OpenSkill(skill); } });
}

void DisplayRoleTreasure::OnClickSkill()
{
    // Opens the first skill linked to the treasure, the same one that ShowSkillOf displays. A
    // treasure without a skill does nothing.
    if (const auto rows = TableTreasureSkill::Instance().GetDataByWeapon(curWeaponType); !rows.empty()) {
        OpenSkill(rows.front()->typeId);
    }
}

void DisplayRoleTreasure::OnClickTotalPower()
{
    const TreasureData& treasures = TreasureData::Instance();
    RoleLook::PopBonuses(Box("FR_PowerView"), treasures.GetTreasureAttributeDic(treasures.TreasureDic, true));
}

void DisplayRoleTreasure::Init()
{
    _refining = false;
    curWeaponType = TreasureList::FirstType();
    Kit::PageOf<TreasureList>(Ui(), "FR_List").SeekNews();
}

void DisplayRoleTreasure::OnShow()
{
    using Self = DisplayRoleTreasure;
    // These events just redraw the page, while the ones below also present a result.
    // EID_TreasureSkillChanged belongs to both groups.
    RefreshOn({ EID_TreasureChanged, EID_UpdateGoodData, EID_TreasureSkillChanged, EID_RoleActiveSkillUpdate });
    Listen(EID_TreasureActive, EventCallBack::Of<&Self::EventTreasureActive>(this));
    Listen(EID_TreasureLevelChanged, EventCallBack::Of<&Self::EventTreasureLevelChanged>(this));
    Listen(EID_TreasureStarProChanged, EventCallBack::Of<&Self::EventTreasureStarProChanged>(this));
    Listen(EID_TreasureStarChanged, EventCallBack::Of<&Self::EventStarChanged>(this));
    Listen(EID_TreasureSkillChanged, EventCallBack::Of<&Self::EventTreasureSkillChanged>(this));
}

void DisplayRoleTreasure::Refresh()
{
    Ui("LB_TotalPower").Number(GetTreasureSystemPower());
    ShowDetail();
    CheckSwitchActive();
    Ui("FR_List").Show(!_refining);
    Ui("FR_Attributes").Show(_refining);
    // These buttons belong to the surrounding screen and not to this page, so they are reached
    // through the owner's node.
    View(Owner<ScreenBase>().GetNode())["FR_Buttons"].Show(!_refining);
    if (_refining) {
        Kit::PageOf<TreasureRefining>(Ui(), "FR_Attributes").RefreshAttributes(Held(curWeaponType));
    } else {
        Kit::PageOf<TreasureList>(Ui(), "FR_List").Fill(curWeaponType);
    }
}

void DisplayRoleTreasure::ShowDetail()
{
    const Treasure treasure = Held(curWeaponType);
    // Having a treasure and having it active are separate. Without an entry, the ways to get and
    // preview it are offered; with an entry at level 0, activation; from level 1 on, stars and
    // refining.
    const bool active = treasure.level > 0, got = TreasureData::Instance().TreasureDic.Contains(curWeaponType);
    const View info = Ui("FR_Info");
    TreasureViews::ShowLarge(info, treasure);
    const int power = GetTreasurePower(curWeaponType);
    info["FR_Power"].Show(power > 0)["LB_Num"].Number(power);
    info["BT_Get"].Show(!got);
    info["BT_View"].Show(!got);
    info["BT_CanBuild"].Show(got && !active);
    info["BT_Xunbao"].Show(Util::IsUnlockFunction(UnLockType::TreasureCall));
    info["BT_UpStar"].Show(active).Dot(CanUpStar(curWeaponType) || CanUpStarProgress(curWeaponType, 1));
    info["FR_RefiningMode"].Show(active && !_refining).Dot(CanLeveUpWeapon(curWeaponType));
    info["FR_BackMode"].Show(active && _refining);
    ShowSkillOf(curWeaponType);
}

void DisplayRoleTreasure::ShowSkillOf(int typeId)
{
    const auto rows = TableTreasureSkill::Instance().GetDataByWeapon(typeId);
    const View strip = Ui("FR_PassiveSkills");
    // The strip is filled only if it is shown, which also guarantees that there is a first row to
    // read.
    if (strip.Show(!rows.empty()).Shown()) {
        const int skill = rows.front()->typeId;
        TreasureViews::ShowPassiveSkill(strip, *rows.front());
        strip.Dot(CanActiveSkill(skill) || CanUpLevelSkill(skill));
    }
}

void DisplayRoleTreasure::CheckSwitchActive()
{
    const std::vector<int> owned = GetOdredOwnTreasureList();
    const auto at = std::ranges::find(owned, curWeaponType);
    const bool switches = _refining && at != owned.end();
    // Here 0 stands for no neighbour and hides the arrow. With 11, 12 and 13 owned, 12 leads to 11
    // and 13, while 11 has no left arrow. Outside refining, or when the chosen type is not owned,
    // the iterator is never read and both arrows vanish.
    const int before = switches && at != owned.begin() ? at[-1] : 0,
              after = switches && at + 1 != owned.end() ? at[1] : 0;
    Ui("BT_Left").Show(before != 0).Click([this, before] { OnClickWeapon(before); });
    Ui("BT_Right").Show(after != 0).Click([this, after] { OnClickWeapon(after); });
}

void DisplayRoleTreasure::OnClickWeapon(int typeId)
{
    curWeaponType = typeId;
    // Refining needs an active treasure, so choosing one at level 0 drops back to the list.
    _refining = _refining && Held(typeId).level > 0;
    Refresh();
}

void DisplayRoleTreasure::Act(const Callback<>& request)
{
    // Read before sending, since the answer changes the power. It is kept only if Send succeeds,
    // so a request that did not go out leaves the earlier reference value alone.
    const int power = PlayerPower::Instance().GetPlayerPower();
    if (Send(request)) {
        _oldPlayerPower = power;
    }
}

void DisplayRoleTreasure::Activate(int typeId)
{
    // The treasure must be chosen first: EventTreasureActive celebrates curWeaponType and not the
    // type that was requested.
    OnClickWeapon(typeId);
    Act([typeId] { NetManager::RequestTreasureActive(typeId); });
}

void DisplayRoleTreasure::ShenDuanUIChange(bool toShenDuan)
{
    _refining = toShenDuan;
    Refresh();
    // Started after Refresh, because Refresh is what makes the entering view visible.
    Ui(toShenDuan ? "FR_Attributes" : "FR_List").Get<Tween>()->Restart();
}

void DisplayRoleTreasure::OnClickUpLevelWeapon() { ShenDuanUIChange(true); }

// Tells the caller whether there was a refining view to leave; false means that nothing changed.
bool DisplayRoleTreasure::LeaveRefining()
{
    if (!_refining) {
        return false;
    }
    ShenDuanUIChange(false);
    return true;
}

void DisplayRoleTreasure::OpenSkill(int skillType)
{
    // Remembered beyond the box, because EventTreasureSkillChanged looks here to learn which skill
    // has grown.
    curSkillType = skillType;
    Box<TreasureSkillBox>("TreasureSkillBox").OpenFor(*this, skillType);
}
