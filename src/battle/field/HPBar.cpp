/*
 * Lends hit point bars to field objects and keeps them from covering each other. GetBar finds or
 * adds the object's entry, takes a bar from the pool of its floor or builds one, then dresses and
 * places it. CloseHpBar makes the bar transparent and returns it to the pool, while the entry
 * stays for the next hit. Practice bars have their own slot in the entry and remain with their
 * owner.
 */
#include "battle/field/HPBar.h"

#include "battle/bosses/BossItem.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/Viewer.h"
#include "engine/object/Template.h"
#include "engine/widget/Widget.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/UnitSettings.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FreePlace.h"

namespace {

constexpr int kDeepest = 3; // objects further down use this floor's bar
// A pool key outside 0 to kDeepest, so practice bars never mix with those of a floor.
constexpr int kPractice = 99;

// An animal counts one layer less: at layer 2 it shares pool 1 with a board at layer 1. CloseHpBar
// works the pool out again, so the layer must not change while a bar is lent, or the bar returns
// to another floor's pool.
int PoolOf(const ATKAndDamage& atk)
{
    return std::clamp(atk._atkLayer - (atk.Kind() == ObjType::Animal ? 1 : 0), 0, kDeepest);
}

float HeightOver(const ATKAndDamage& atk)
{
    switch (atk.Kind()) {
    case ObjType::Rope:
        return GameDefines::HP_BAR_OFFSET_ROPE;
    case ObjType::Board:
        return GameDefines::HP_BAR_OFFSET_BOARD;
    case ObjType::Animal:
        return GameDefines::HP_BAR_OFFSET_ANI;
    case ObjType::Knot:
        return GameDefines::HP_BAR_OFFSET_KNOT;
    default:
        return 0;
    }
}

// Rounds up, so that 0.2 hit points still read as 1 and not as 0.
std::string HitPoints(const ATKAndDamage& atk) { return ToText(ToInt(std::ceil(atk.Hp))); }

void ShowStars(Node& frames, int stars)
{
    constexpr int kStarsPerFrame = 5, kLastFrame = 2;
    // Five stars share a frame: 5 stars give 4 / 5 = 0, 7 give 6 / 5 = 1, and from 11 on it is
    // frame 2. No stars also take frame 0, with an empty label.
    const Maybe<Node> frame = UIHelp::GetChild(frames, std::clamp((stars - 1) / kStarsPerFrame, 0, kLastFrame));
    // A bar from the pool may still show its last owner's frame, so all go off before the right
    // one goes on.
    UIHelp::SetAllChildActive(frames, false);
    UIHelp::SetActive(frame, true);
    UIHelp::UpdateLabelText(frame, "LB_Star", stars < 1 ? "" : ToText(stars));
}

}

void HPBar::Init()
{
    _hpBarDic.clear();
    _poolDic.Clear();
}

Maybe<HPBar::HPBarInfo> HPBar::InfoOf(const ATKAndDamage& atk)
{
    const auto found = std::ranges::find(_hpBarDic, &atk, [](const HPBarInfo& info) { return info.owner.Get(); });
    return found == _hpBarDic.end() ? nullptr : &*found;
}

/// Animals keep their places, then whoever was hit first.
bool HPBar::GoesBefore(const HPBarInfo& one, const HPBarInfo& other)
{
    const auto isAnimal = [](const HPBarInfo& info) { return info.owner && info.owner->Kind() == ObjType::Animal; };
    // The address stands for the age of an entry, which holds as long as entries lie in memory in
    // the order they were added. An entry never goes before itself.
    return isAnimal(one) == isAnimal(other) ? &one < &other : isAnimal(one);
}

Maybe<Node> HPBar::Take(int pool)
{
    // References whose node is gone are dropped on the way to the first usable bar.
    for (std::deque<Ref<Node>>& free = _poolDic[pool]; !free.empty();) {
        const Ref<Node> bar = free.front();
        free.pop_front();
        if (bar) {
            // A returned bar still has the alpha of 0 that CloseHpBar gave it; whoever shows it
            // has to raise that.
            return *bar;
        }
    }
    const auto pattern = TemplateLibrary::Instance().Get(
        pool == kPractice ? "Prefabs/HPBar/UnitHPBar_Practice" : Format("Prefabs/HPBar/UnitHPBar{0}", pool));
    return pattern ? &Build(*pattern, &*_hpbarParent) : nullptr;
}

Maybe<Node> HPBar::GetBar(ATKAndDamage& atk)
{
    if (!_hpbarParent) {
        return nullptr;
    }
    const Maybe<HPBarInfo> known = InfoOf(atk);
    // The entry is added even if no bar can be had, and later calls find it again.
    HPBarInfo& info = known ? *known : _hpBarDic.emplace_back(HPBarInfo { atk, nullptr, nullptr });
    const bool practice = GameConfige::_practiceDisplayHPNumber;
    Ref<Node>& bar = practice ? info.practiceBar : info.hpBarObj;
    // Only a newly taken bar is dressed and placed; one that the object already holds comes back
    // as it is.
    if (!bar) {
        bar = Take(practice ? kPractice : PoolOf(atk)).Get();
        if (bar) {
            ResetBar(*bar, atk, practice);
            // Looks the bar up through the entry, so the slot must be filled first.
            UpdateBarPos(atk);
        }
    }
    return bar.Get();
}

void HPBar::ResetBar(Node& bar, ATKAndDamage& atk, bool bPractice)
{
    // The practice bar is laid out differently, without the frame that the rest of this method
    // fills.
    if (bPractice) {
        UIHelp::SetActive(bar, "FR_HP/SPHPBg_My", atk._IsLeft());
        UIHelp::SetActive(bar, "FR_HP/SPHPBg_EM", !atk._IsLeft());
        UIHelp::UpdateLabelText(bar, "FR_HP/LB_HP", HitPoints(atk));
        return;
    }
    Node& frame = *bar.Child(0);
    const bool abilities = GameConfige::AddAbilityValueInBattle();
    UIHelp::UpdateLabelText(frame, "LB_Level", ToText(atk.displayLevel));
    UIHelp::SetActive(frame, "LB_Level", abilities);
    UIHelp::SetActive(frame, "SP_Health", !abilities);
    ShowStars(*frame.Find("FR_Star"), atk.Stars);
    UIHelp::SetActive(frame, "FR_Star", abilities && atk.GetObjRealID() > GameDefines::_infiniteID);
    // A hit drains from what this object had, not from what the bar's last owner had.
    const float before = std::max(atk._lastHp, atk.Hp) / atk.InitialHp;
    const bool coop = GameConfige::_gameType == GameType::P2VE; // there both formations are friends
    // In the mode for two players against a boss, only what hangs below a BossItem counts as
    // hostile; elsewhere the viewer's side decides.
    const bool own = coop ? !atk.GetNode().GetAbove<BossItem>() : atk._IsLeft() == IsViewerLeft();
    UIHelp::UpdateSprite(frame, "SP_Fill", own ? "battle-hp-teal" : "battle-hp-coral");
    // Fill and drain start from the same share: 80 before the hit, 50 now and 100 at first give
    // 0.8 for both.
    UIHelp::UpdateFillAmount(frame, "SP_Fill", before);
    UIHelp::UpdateFillAmount(frame, "SP_Fill/SP_Drain", before);
}

void HPBar::UpdateBarPos(ATKAndDamage& atk)
{
    const Maybe<HPBarInfo> info = InfoOf(atk);
    if (!info || (!info->hpBarObj && !info->practiceBar)) {
        return;
    }
    const Vec2 over = atk.GetBodyTrans().WorldPosition() + Vec2 { 0, HeightOver(atk) };
    const Vec2 place = CameraManager::Instance().GetWorldPosToWguiWorldPos(over);
    if (info->hpBarObj) {
        constexpr Vec2 kRoom { 124, 44 }; // with its level and the number over it
        constexpr Vec2 kFar { 0, 50 }; // higher up it would seem to be another part's
        std::vector<Rect> taken;
        for (const HPBarInfo& other : _hpBarDic) {
            // Only bars that can be seen and have precedence block a place; the later ones give
            // way to this one in their own update.
            if (other.hpBarObj && other.hpBarObj->Active() && other.hpBarObj->Get<Widget>()->Alpha() > 0
                && GoesBefore(other, *info)) {
                taken.push_back(Rect::Around(other.hpBarObj->WorldPosition(), kRoom));
            }
        }
        const Rect box = Rect::Around(place, kRoom);
        // The search area is the bar's room stretched upwards by 50, so 124 by 94.
        const std::optional<Rect> free = FreePlace(box, taken, box.With(box.max + kFar));
        // Without a free place the bar is hidden but still moved to its normal position; a later
        // update can show it again.
        info->hpBarObj->SetActive(free.has_value());
        info->hpBarObj->SetWorldPosition(free.value_or(box).Center());
    }
    if (info->practiceBar) {
        // Practice bars don't dodge others, and their number is renewed with each placement.
        info->practiceBar->SetWorldPosition(place);
        UIHelp::UpdateLabelText(info->practiceBar.Get(), "FR_HP/LB_HP", HitPoints(atk));
    }
}

void HPBar::CloseHpBar(ATKAndDamage& atk)
{
    if (const Maybe<HPBarInfo> info = InfoOf(atk); info && info->hpBarObj) {
        info->hpBarObj->Get<Widget>()->SetAlpha(0);
        // Emptying the slot keeps one bar from having two owners, and makes the next GetBar dress
        // a bar anew.
        _poolDic[PoolOf(atk)].push_back(std::exchange(info->hpBarObj, nullptr));
    }
}

void HPBar::ClosePracticeHpBar(ATKAndDamage& atk)
{
    if (const Maybe<HPBarInfo> info = InfoOf(atk); info && info->practiceBar) {
        // The bar stays in its slot, so GetBar returns the same one, still transparent.
        info->practiceBar->Get<Widget>()->SetAlpha(0);
    }
}
