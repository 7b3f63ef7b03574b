/*
 * Lays out the forts of the warring guilds on a map that can be dragged and zoomed. Refresh
 * rebuilds the slots, passes the cards on by user id and measures how far the map may move.
 * OnLateFrame then holds the map within those bounds, hands out or takes back cards for the new
 * view, and fades the covered ones. A slot's place is in the map's own units and must be
 * multiplied by its scale to compare it with the view. A card belongs to one slot or waits in
 * prefabPool; SetMemberInfo and Release move it between them.
 */
#include "screens/guild/war/GuildWarMap.h"

#include "core/player/PlayerProfile.h"
#include "engine/input/DragMove.h"
#include "engine/object/Clock.h"
#include "engine/widget/Bounds.h"
#include "engine/widget/DepthGroup.h"
#include "screens/guild/war/GuildWarBoxes.h"
#include "screens/guild/war/GuildWarTargetBox.h"
#include "screens/guild/war/UI_GuildBattle.h"
#include "services/AudioManager.h"
#include "ui/kit/Kit.h"

namespace {

// One direction for each guild, about 1 long so that distances along them are alike. Their number
// also limits how many guilds are drawn.
constexpr Vec2 kCampDirections[] = { { -0.94f, -0.34f }, { 0.94f, -0.34f }, { 0, 1 } };

/// Rows of 1, 2, 3 … forts, each further out.
Vec2 FortPlace(Vec2 direction, int index)
{
    constexpr float kNearest = 200, kStep = 192;
    int row = 0;
    // Takes whole rows off the index until the rest falls within one. Index 4 becomes 3 in row 1,
    // then 1 in row 2: the middle of three forts, 584 out and 0 aside.
    while (index > row) {
        index -= ++row;
    }
    const float aside = (static_cast<float>(index) - static_cast<float>(row) / 2) * kStep * 1.05f;
    // The second vector is the direction turned by a right angle, so a row spreads evenly to both
    // sides of it.
    return direction * (kNearest + static_cast<float>(row) * kStep) + Vec2 { -direction.y, direction.x } * aside;
}

}

void GuildWarMap::Initialize()
{
    DragsMap(Ui("World"));
    DragsMap(Ui("SP_Diamond").Click([this] { GuildPopUp::Of<GuildWarLevelBox>(*this).Show(); }));
}

void GuildWarMap::DragsMap(View handle) { handle.GetNode().GetOrAdd<DragMove>().target = Ui("FR_Map").GetNode(); }

// 0 gives half size and 1 full size. The next OnLateFrame brings the position back within bounds.
void GuildWarMap::Zoom(float value) { Ui("FR_Map").GetNode().SetScale((1 + value) / 2); }

void GuildWarMap::Refresh()
{
    const GuildWarManager& war = WarLook::War();
    if (!war.GetMyGuildJoin(true)) {
        return; // the forts stay as they were
    }
    std::vector<Slot> before = std::exchange(_slots, {});
    for (size_t camp = 0; const int id : war.guildWarGroupList) {
        const auto guild = war.GetGuildWarInfo(id, war.ShowsLastWar());
        // A missing guild uses up no direction, and the limit is tested before kCampDirections is
        // indexed.
        if (!guild || camp == std::size(kCampDirections)) {
            continue;
        }
        guild->SortByFight(); // a defence may have changed
        for (int index = 0; const GuildWarMemberInfo& member : guild->MemberList) {
            // index advances only for enrolled members, so the others leave no gaps in the rows.
            if (member.enrolled) {
                _slots.push_back({ member.userId, FortPlace(kCampDirections[camp], index++) });
            }
        }
        ++camp;
    }
    for (Slot& old : before) { // a card stays with its member: a finger may be on it
        if (const auto now = std::ranges::find(_slots, old.userId, &Slot::userId); old.card && now != _slots.end()) {
            now->card = std::exchange(old.card, {});
            SetMemberInfo(*now);
        }
        // Does nothing for a card that was passed on, since the exchange has emptied old.card.
        Release(old);
    }
    // Starting from zero keeps the crystal's spot within reach and the lower bound never above the
    // upper, as clamp demands.
    _least = _most = {};
    for (const Slot& slot : _slots) {
        _least = { std::min(_least.x, slot.place.x), std::min(_least.y, slot.place.y) };
        _most = { std::max(_most.x, slot.place.x), std::max(_most.y, slot.place.y) };
    }
    RefreshMemberPool();
}

void GuildWarMap::OnLateFrame()
{
    constexpr float kGlideRate = 8;
    Node& map = Ui("FR_Map").GetNode();
    const float scale = map.Scale().x;
    // The map moves opposite to what is looked at: at scale 0.5 a position of -300 means that 600
    // is in the middle.
    Vec2 middle = map.Position() * (-1 / scale);
    if (_glidesTo) {
        // Each frame covers a share of the way left, about an eighth at 60 frames a second. The
        // cap of 1 keeps a long frame from overshooting.
        middle = middle + (*_glidesTo - middle) * std::min(kGlideRate * Clock::UnscaledDelta(), 1.f);
        if ((_glideLeft -= Clock::UnscaledDelta()) <= 0) {
            // The approach alone would never quite arrive, so the end of the time sets the exact
            // goal and ends the glide.
            middle = *std::exchange(_glidesTo, {});
        }
    }
    const Vec2 allowed { std::clamp(middle.x, _least.x, _most.x), std::clamp(middle.y, _least.y, _most.y) };
    if (const Vec2 wanted = allowed * -scale; (wanted - map.Position()).Length() > 0.01f) {
        map.SetPosition(wanted);
    }
    RefreshMemberPool();
    FadeCovered();
}

void GuildWarMap::FadeCovered()
{
    constexpr float kFadeSeconds = 0.15f, kMayTouch = 20;
    constexpr std::string_view kPanels[]
        = { "FR_GuildRank", "FR_MemberRecord/FR_Body", "FR_Time", "FR_Zoom", "BT_MyTree", "FR_Ticket", "FR_Buttom" };
    const View screen = Owner<UI_GuildBattle>().GetNode();
    std::vector<Rect> panels;
    for (const std::string_view name : kPanels) {
        if (const View panel = screen[name]; panel.GetNode().ActiveInTree()) {
            panels.push_back(Bounds::Of(*panel.Get<Widget>(), GetNode()));
        }
    }
    const float step = Clock::UnscaledDelta() / kFadeSeconds;
    for (const Slot& slot : _slots) {
        if (!slot.card) {
            continue;
        }
        const Rect card = Bounds::Of(*slot.card["FR_Name"].Get<Widget>(), GetNode())
                              .With(Bounds::Of(*slot.card["SP_Fort"].Get<Widget>(), GetNode()).max);
        // Made smaller on each side, so a panel may reach 20 units over a card before it fades.
        const Rect inner { card.min + Vec2 { kMayTouch, kMayTouch }, card.max - Vec2 { kMayTouch, kMayTouch } };
        const bool covered = std::ranges::any_of(panels, [&](const Rect& panel) { return panel.Overlaps(inner); });
        DepthGroup& group = *slot.card.Get<DepthGroup>();
        // Moves by a step each frame, so a card turns back midway if the panel clears it: at 0.015
        // seconds a frame, a full fade takes ten.
        group.SetAlpha(std::clamp(group.Alpha() + (covered ? -step : step), 0.f, 1.f));
    }
}

void GuildWarMap::OnClickTreeToCenter()
{
    constexpr float kGlideSeconds = 0.6f;
    if (const auto own = std::ranges::find(_slots, PlayerProfile::Instance().ID, &Slot::userId); own != _slots.end()) {
        _glidesTo = own->place;
        _glideLeft = kGlideSeconds;
    }
}

void GuildWarMap::RefreshMemberPool()
{
    constexpr Vec2 kHalfView { 920, 500 }; // of the widest display, and a card more
    const Node& map = Ui("FR_Map").GetNode();
    for (Slot& slot : _slots) {
        const Vec2 seen = map.Position() + slot.place * map.Scale().x;
        if (std::abs(seen.x) > kHalfView.x || std::abs(seen.y) > kHalfView.y) {
            Release(slot);
        } else if (!slot.card) {
            // Only a slot without a card is filled here; cards in view get new data from Refresh.
            SetMemberInfo(slot);
        }
    }
}

void GuildWarMap::Release(Slot& slot)
{
    if (slot.card) {
        prefabPool.push_back(std::exchange(slot.card, {}).Hide());
    }
}

void GuildWarMap::SetMemberInfo(Slot& slot)
{
    constexpr int kTapSound = 166;
    const auto member = WarLook::Member(slot.userId);
    // The slot then stays without a card, and RefreshMemberPool tries again in the next frame.
    if (!member) {
        return;
    }
    // A copy is made only when the pool is empty, so the number of cards stops at the most that
    // were needed at once.
    if (!slot.card && prefabPool.empty()) {
        slot.card = Ui("FR_PlayerPrefab").GetNode().Copy(&Ui("FR_PlayerTree").GetNode());
    } else if (!slot.card) {
        slot.card = prefabPool.back();
        prefabPool.pop_back();
    }
    slot.card.Show();
    slot.card.GetNode().SetName(ToText(slot.userId));
    slot.card.GetNode().SetPosition(slot.place);
    WarLook::ShowFort(slot.card, *member);
    const auto attacker = WarLook::War().GetCurrentAttackInfo(slot.userId);
    slot.card["FR_State"].Show(bool(attacker))["LB_Name"].Literal(attacker ? attacker->userName : "");
    // Must come after ShowFort, which sets an empty handler on the head. A card from the pool may
    // also still carry the id of its former member.
    for (const View& handle : { slot.card, slot.card["FR_Head"] }) {
        DragsMap(handle.Click([this, id = slot.userId] {
            AudioManager::Instance().play(kTapSound);
            GuildPopUp::Of<GuildWarTargetBox>(*this).Open(id);
        }));
    }
}
