/*
 * Draws the slots of the equipment page and turns touches on their strengthen buttons into
 * requests. Each redraw starts from what the unit wears and sets the handlers anew, so they hold
 * the current piece. A press opens a preview in `_held`, OnFrame raises it step by step, and the
 * release sends the reached level through the page. While `_held` exists, levels and costs are
 * drawn from it; the end of the request drops it and redraws. A short touch goes through the click
 * handler as one level.
 */
#include "screens/room/equipment/EquipSlots.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerTutorial.h"
#include "engine/input/ClickListener.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/NewbeeFlagBit.h"
#include "features/UnLockType.h"
#include "features/items/GoodRules.h"
#include "features/room/EquipNotices.h"
#include "net/requests/ProfileRequests.h"
#include "protocol/MessageEvents.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/items/tip/PackItem.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/equipment/EquipmentPage.h"
#include "services/AudioManager.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "ui/framework/UI_NetMask.h"
#include "ui/kit/Boxes.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/text/TextTools.h"

namespace {

// An amount equal to what is left still counts as covered: with 500 left, 500 stays plain and 501
// turns red.
void ShowSlotCost(View frame, int64_t amount, int64_t left)
{
    const std::string text = Util::PetMoneyConvert(amount);
    frame["LB_Cost"].Text(left < amount ? Util::GetRedSpecailStr(text) : text);
}

/// Once in a player's life.
void HintAtHolding()
{
    if (!Util::IsGuiding() && !PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::ClickStrong)) {
        NetManager::RequestNewbeeFlagBit(NewbeeFlagBit::ClickStrong);
        Kit::Say(Kit::Words("按住按钮可以连续强化"));
    }
}

}

EquipmentPage& EquipSlots::Host() const { return *GetNode().GetAbove<EquipmentPage>(); }

View EquipSlots::Slot(int index) const { return View(GetNode())[ToText(index + 1)]; }

void EquipSlots::ShowEquipRightUI()
{
    const GoodList worn = Host().Worn();
    for (int index = 0; index < GoodRules::kPartsPerUnit; ++index) {
        const int part = Host().PartOf(index);
        const Ptr<GoodData> piece = Host().GetSelectEquipData(part);
        const View slot = Slot(index).Click([this, part] { Host().OnTotalItemClick(part); });
        slot["None"].Show(!piece)["LB_Name"].Text(EquipLook::PartName(part));
        slot["Equip"].Show(piece != nullptr);
        slot["FR_Strong"].Show(piece != nullptr);
        slot["RedPoint"].Show(EquipmentPage::CheckEquipWearRedPoint(part, worn));
        if (piece) {
            DrawPiece(slot, piece);
        }
    }
}

void EquipSlots::DrawPiece(View slot, const Ptr<GoodData>& piece)
{
    constexpr int kStrength = 271107, kMore = 20542;
    // Only the held piece shows the preview level. At level 12 and after three steps of a hold it
    // is drawn as 15, with the cost and main value of 15.
    const int level = _held && _held->piece == piece ? _held->strongLevel : piece->strongLevel;
    const int cap = PlayerLevel::Instance().Level;
    const auto cost = StrongCost::From(level);
    const float now = EquipLook::MainValue(*piece, level);
    const View info = slot["FR_Info"], strong = slot["FR_Strong"], button = strong["BT_Strong"];
    PackItem::Refresh(slot["EquipSP"], PackItem::Sample(piece->itemId));
    slot["EquipStrongLevel"].Text(Format("{0} {1}/{2}", Kit::Words(kStrength), level, cap));
    info["LB_Name"].Text(EquipLook::Name(*PackItem::Sample(piece->itemId)));
    info["LB_Break"]
        .Show(piece->breakLevel > 0)
        .Text(Util::GetColorStrByQuality(piece->Quality(), Format("+{0}", piece->breakLevel)));
    info["LB_Power"].Text(Format("{0} {1}", EquipLook::AttributeName(EquipLook::MainAttribute(*piece)), now));
    info["LB_NextPower"].Text(Kit::Words(kMore, EquipLook::Tenths(EquipLook::MainValue(*piece, level + 1) - now)));
    DrawBreakButton(slot["BT_Break"], piece);

    // What the hold has used up counts for every slot, so the costs and buttons of the other
    // pieces react to the preview too.
    const StrongCost left = _held ? _held->left : StrongCost::Owned();
    ShowSlotCost(strong["SP_trongBg"].Show(cost.has_value()), cost ? cost->stones : 0, left.stones);
    ShowSlotCost(strong["SP_CoinBg"].Show(cost.has_value()), cost ? cost->money : 0, left.money);
    button.Picture(StrongCost::ButtonPicture(level, left));
    // The click that follows a hold is swallowed here: the exchange reads and clears the mark set
    // by OnFrame, so the levels asked for on release aren't followed by one more.
    button.Dot(level < cap && cost && left.Covers(*cost)).Click([this, piece] {
        if (!std::exchange(_isStrongPressed, false) && Host().OnEvolvementStrongClick(piece)) {
            HintAtHolding();
        }
    });
    button.GetNode().GetOrAdd<CountsTaps>();
    ClickListener::On(button.GetNode()).onPress.Set([this, piece](Node&, bool down) {
        OnEvolvementStrongPress(piece, down);
    });
}

void EquipSlots::DrawBreakButton(View button, const Ptr<GoodData>& piece)
{
    // The last row of the table can carry a cost of its own. If that is row 5, a piece at 5 may
    // rise once more when the row has a cost, and is finished when its cost is 0.
    const auto last = TableEquipBreak::Instance().GetMaxBreakLevelData(piece->Quality());
    const bool canRise = last
        && (piece->breakLevel < last->breakLevel || (piece->breakLevel == last->breakLevel && last->costCount > 0));
    button.Show(canRise && Util::IsUnlockFunction(UnLockType::EquipBreak));
    const bool due = canRise && Util::IsEnoughBreakWear(*piece) && Util::IsEnoughBreakCost(*piece);
    button.Picture(Util::IsEnoughBreakCost(*piece) ? "ui-btn-teal" : "ui-btn-grey").Dot(due).Click([this, piece] {
        Host().OnEquipBreakClick(piece);
    });
    if (due) {
        NetManager::RequestNewbeeFlagBit(NewbeeFlagBit::EquipBeakRedPoint);
    }
}

void EquipSlots::OnEvolvementStrongPress(const Ptr<GoodData>& piece, bool pressed)
{
    if (pressed) {
        // Cleared at each touch, so a mark left by a hold that ended without a click can't swallow
        // the next short tap.
        _isStrongPressed = false;
        BeginHold(piece);
    } else {
        EndHold();
    }
}

void EquipSlots::BeginHold(const Ptr<GoodData>& piece)
{
    const auto cost = StrongCost::Now(piece->strongLevel);
    // A hold that still waits for its answer blocks a new one, which would overwrite its preview.
    // None starts when the first level can't be paid.
    if (!_held && cost && StrongCost::Owned().Covers(*cost)) {
        _held = Held { piece, piece->strongLevel, StrongCost::Owned(), Clock::UnscaledNow() };
    }
}

void EquipSlots::OnFrame()
{
    constexpr double kStrongPressInterval = 0.3; // seconds
    // `stepped` starts at the press, so the first step comes after 0.3 seconds and a shorter touch
    // stays a click. A hold of one second makes three steps at most.
    if (_held && _held->pressing && Clock::UnscaledNow() - _held->stepped >= kStrongPressInterval) {
        _held->stepped = Clock::UnscaledNow();
        _isStrongPressed = true;
        StepHold();
    }
}

void EquipSlots::StepHold()
{
    // Each step is priced at the previewed level and paid from the previewed rest: with 100 stones
    // and costs of 30, 40 and 50, two steps pass and 30 stones remain.
    const auto cost = StrongCost::Now(_held->strongLevel);
    if (!cost || !_held->left.Covers(*cost)) {
        return;
    }
    ++_held->strongLevel;
    _held->left.stones -= cost->stones;
    _held->left.money -= cost->money;
    ShowStrongPressTempUI();
}

void EquipSlots::ShowStrongPressTempUI()
{
    Host().Room().Wealth().ShowOneKeyPressStone(static_cast<int>(_held->left.stones));
    ShowEquipRightUI();
    Celebrate({ _held->piece->uid });
}

void EquipSlots::EndHold()
{
    // Clearing `pressing` stops OnFrame and lets a second release do nothing, while `_held` stays
    // so that the slots don't fall back to the old level before the answer.
    if (!_held || !std::exchange(_held->pressing, false)) {
        return;
    }
    if (_held->strongLevel <= _held->piece->strongLevel) {
        // The target level is sent, not the number of steps: from 12 with three steps it is "15".
        _held.reset();
    } else if (!Host().SendStrengthen(_held->piece->uid, EquipmentPage::StrengthenTo, ToText(_held->strongLevel),
                   { this, [this] { DropHold(); } })) {
        DropHold();
    }
}

void EquipSlots::DropHold()
{
    // Has to go before the redraw, which would otherwise show the preview once more.
    _held.reset();
    Host().Room().Wealth().RefreshWealthLabel();
    ShowEquipRightUI();
}

void EquipSlots::EventRefreshStrongTween(Maybe<EventParam> param)
{
    if (const auto strengthened = param.As<EventEquipStrongUid>()) {
        Celebrate(strengthened->uidList);
    }
}

void EquipSlots::Celebrate(const std::vector<int>& uids)
{
    constexpr int kStrongSound = 166;
    for (int index = 0; index < GoodRules::kPartsPerUnit && Running(); ++index) {
        const Ptr<GoodData> piece = Host().GetSelectEquipData(Host().PartOf(index));
        if (piece && std::ranges::count(uids, piece->uid) > 0) {
            for (const Ref<Tween>& tween : Slot(index)["FR_Tween"].Show().GetNode().AllBelow<Tween>(false)) {
                tween->Restart();
            }
        }
    }
    AudioManager::Instance().play(kStrongSound);
}
