/*
 * Draws the faces, stars and piece bars of magic stones, and runs the pop-up in which a stone is
 * composed, starred and levelled. Open() stores the stone's id, and the other methods look the
 * stone up again from it. A button leads to UsePieces or UseCrystals, which either offer a way to
 * what is lacking or call DoUpgrade. DoUpgrade sends the request and notes the deal, the old power
 * and the stone's progress; RefreshListBack compares these with the new data when the list event
 * arrives, and celebrates only if the stone has grown.
 */
#include "screens/collections/stones/StoneDetails.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerPower.h"
#include "core/player/PropRecords.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/HowType.h"
#include "features/collections/stones/MagicStone.h"
#include "net/requests/UnitRequests.h"
#include "screens/collections/beasts/BeastLook.h"
#include "screens/collections/stones/UI_Prop.h"
#include "services/AudioManager.h"
#include "settings/ItemSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "tutorial/Guiding.h"
#include "tutorial/Lessons.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/goods/ItemLook.h"

namespace {

/// Grows with every upgrade of any kind.
int StepsOfStone(const MagicStone& stone) { return stone.owned + stone.stars + stone.level; }

std::string HaloAmount(const DataAttribute& attribute, float value)
{
    // Attributes with a relevanceId below 1 are plain amounts with two decimals, where an exact
    // half goes to the even digit: 1.125 becomes 1.12. The others are shown as percentages.
    return attribute.relevanceId < 1 ? ToText(RoundHalfToEven(value, 2)) : BeastLook::Percent(value);
}

void ShowStonePieces(View line, const MagicStone& stone)
{
    line["LB_Pieces"].Text(Kit::ItemName(stone.PieceItem()));
    StoneLook::ShowPieces(line["FR_Quliaty"], stone);
}

void OfferWayToStones(int question, Callback<> show)
{
    constexpr int kYes = 84, kNo = 1516;
    Kit::Ask(Kit::Words(question), std::move(show), Kit::Words(kYes), Kit::Words(kNo));
}

}

void StoneLook::Show(View view, const MagicStone& stone)
{
    Kit::ShowIcon(view["Icon"], stone.row.icon, stone.row.quality);
    view["LB_Name"].Text(Kit::Words(stone.row.name));
    view["SP_NameBg"].Tint(Util::GetQualityColor(stone.row.quality));
    // Levels are stored from 0 and shown from 1, so a stone at level 0 reads as level 1.
    view["LB_Level"].Show(stone.owned).Text(Kit::Words("{0}级", stone.level + 1));
    SetStoneStars(view["FR_Star"].Show(stone.owned), stone.stars);
}

void StoneLook::SetStoneStars(View row, int stars)
{
    // The number of places comes from the layout, and it is also the count at which the colour
    // changes.
    const auto places = static_cast<int>(row.GetNode().ChildCount());
    for (int index = 0; index < places; ++index) {
        const View place = *row.GetNode().Child(static_cast<size_t>(index));
        // With five places, 3 stars light yellow in the first three. With 7 the yellow ones all go
        // out and the first two turn red, since 5 + 0 and 5 + 1 are below 7.
        place["SP_Star_Yellow"].Show(stars <= places && index < stars);
        place["SP_Star_Red"].Show(places + index < stars);
    }
}

void StoneLook::ShowPieces(View bar, const MagicStone& stone)
{
    Kit::ShowProgress(bar, stone.Pieces(), stone.NeededPieces());
}

void StoneDetails::Open(int id)
{
    const std::optional<MagicStone> stone = MagicStone::Of(id);
    // An unknown id leaves the page as it was. This check matters later too, since the other
    // methods dereference the stone of infoId without asking.
    if (!stone) {
        return;
    }
    infoId = id;
    Hide();
    Kit::Pop(Ui(), { this, [this] { Owner<UI_Prop>().OnInfoClosed(); } });
    // The lesson about stones waits for the details of a stone that the player doesn't own yet;
    // opening an owned one doesn't move it on.
    if (!stone->owned && Util::BGuidingType(Lessons::kProps)) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_PassivityAniEnd);
    }
}

void StoneDetails::Initialize()
{
    Ui("SP_Arrow_Left").Click([this] { Step(-1); });
    Ui("SP_Arrow_Right").Click([this] { Step(1); });
    // The three buttons share one handler, which decides by the state of the stone and not by the
    // button. That is why the one for too few pieces can offer a way to get them.
    for (const std::string_view button : { "FR_UnitInformationLocked/BT_Button", "BT_ButtonCant", "BT_UpStar" }) {
        Ui(button).Click([this] { UsePieces(); });
    }
    Ui("FR_Crystals/BT_Button").Click([this] { UseCrystals(); });
}

void StoneDetails::OnShow()
{
    // A reply still under way from an earlier showing must not set off a celebration here, so the
    // awaited deal is dropped.
    _propDealType = Deal::None;
    Ui("FR_Upgrade").Hide();
    RefreshOn({ EID_UpdateGoodData });
    // The list event has its own handler because it may answer a request of this page; changed
    // goods merely repaint.
    Listen(EID_PropRefreshList, EventCallBack::Of<&StoneDetails::RefreshListBack>(this));
}

void StoneDetails::Refresh()
{
    const MagicStone stone = *MagicStone::Of(infoId);
    const View owned = Ui("FR_UnitInformation").Show(stone.owned);
    const View locked = Ui("FR_UnitInformationLocked").Show(!stone.owned);
    if (stone.owned) {
        OpenInfo_Unlocked(owned, stone);
    } else {
        OpenInfo_Locked(locked, stone);
    }
    RefreshInfoDetail(stone);
}

void StoneDetails::OpenInfo_Unlocked(View panel, const MagicStone& stone)
{
    // The arrows step through owned stones, so a single one gives them nowhere to go.
    panel["FR_Arrow"].Show(PlayerBag::Instance().myPropData->ownPropList.size() > 1);
    panel["LB_Power"].Number(stone.GetMagicStonePower());
    panel["LB_StrongDes"]
        .Show(!stone.HasAllStars())
        .Text(Kit::Words("升星效果：") + stone.Describe(stone.row.unlockDes, stone.stars + 1));
    const View pieces = panel["FR_Pieces"].Show(!stone.HasAllStars());
    ShowStonePieces(pieces, stone);
    pieces["BT_UpStar"].Dot(stone.PiecesDue()).Picture(stone.PiecesDue() ? "ui-btn" : "ui-btn-grey");

    const int64_t crystals = Kit::Owned(GameDefines::MagicCrystalItemId);
    panel["FR_Crystals"]
        .Show(!stone.HasTopLevel())["BT_Button"]
        .Dot(stone.LevelDue())
        .Picture(!stone.LevelDue()  ? "ui-btn-grey"
                : stone.PiecesDue() ? "ui-btn-teal"
                                    : "ui-btn");
    panel["LB_Cost"]
        .Text(Kit::Words("消耗 {0}/{1}", crystals, stone.LevelCost()))
        .Tint(crystals < stone.LevelCost() ? "coral" : "plum");
    panel["LB_MaxDes"].Show(stone.HasAllStars() && stone.HasTopLevel());
}

void StoneDetails::OpenInfo_Locked(View panel, const MagicStone& stone)
{
    const auto piece = TableItem::Instance().GetData(stone.PieceItem());
    panel["LB_How"].Text(piece ? Kit::Words(piece->des_id) : "");
    ShowStonePieces(panel, stone);
    // Exactly one of the two buttons shows, depending on whether the pieces suffice.
    panel["BT_Button"].Show(stone.PiecesDue());
    panel["BT_ButtonCant"].Show(!stone.PiecesDue());
}

void StoneDetails::RefreshInfoDetail(const MagicStone& stone)
{
    constexpr int kTeamText = 530374, kGrowingText = 530347, kPlainText = 530354;
    StoneLook::Show(Ui("Face"), stone);
    Ui("LB_Des").Text(stone.Describe(stone.row.des, stone.stars));
    Kit::Fill(Ui("FR_ValueList"), stone.row.magicHalo, [&](View line, const Floats& halo) {
        // A halo holds an attribute id, stored as a float, and then a base amount. A line whose
        // attribute isn't in the table is hidden.
        const auto attribute = TableAttribute::Instance().GetData(ToInt(halo.at(0)));
        if (!line.Show(static_cast<bool>(attribute)).Shown()) {
            return;
        }
        // The base amount is scaled by the factor of the level. With a base of 2 and factors of
        // 1.5 now and 2 at the next level, the line tells 3 now and 1 more. If the stone isn't
        // owned, or the next factor brings nothing more, the plain text is used.
        const float now = halo.at(1) * stone.Factor(stone.level), next = halo[1] * stone.Factor(stone.level + 1);
        line.Text(Kit::Words(kTeamText)
            + Kit::Words(stone.owned && next > now ? kGrowingText : kPlainText, Kit::Words(attribute->name),
                HaloAmount(*attribute, now), HaloAmount(*attribute, next - now)));
    });
}

void StoneDetails::Step(int by)
{
    Ints ids;
    for (const MagicStone& stone : MagicStone::All()) {
        if (stone.owned) {
            ids.push_back(stone.id);
        }
    }
    if (const auto count = std::ssize(ids); count > 0) {
        // Owned stones form a ring: among three, a step of -1 from place 0 gives (0 - 1 + 3) % 3 =
        // 2.
        infoId = ids[static_cast<size_t>((std::ranges::find(ids, infoId) - ids.begin() + by + count) % count)];
        // The progress noted by DoUpgrade belongs to the stone just left. Kept, it would be
        // compared with that of another stone when the reply comes.
        _propDealType = Deal::None;
        Refresh();
    }
}

void StoneDetails::UsePieces()
{
    constexpr int kNoPiecesText = 530174;
    const MagicStone stone = *MagicStone::Of(infoId);
    if (stone.PiecesDue()) {
        // The same pieces make a stone that isn't owned and add a star to one that is.
        DoUpgrade(stone.owned ? Deal::Star : Deal::Compose);
        return;
    }
    // Whether the stone is owned is copied now, as the answer comes later. The page closes before
    // the way to more pieces opens for an owned stone, and stays for one that isn't.
    const Callback<> leave(this, [this, owned = stone.owned] {
        if (owned) {
            Hide();
        }
        OpenHow(HowType::MagicStone);
    });
    OfferWayToStones(kNoPiecesText, leave);
}

void StoneDetails::UseCrystals()
{
    constexpr int kNoCrystalsText = 530357, kNoStarsText = 530393;
    const MagicStone stone = *MagicStone::Of(infoId);
    // Crystals are checked first, then the stars that the next level asks for, so a player who
    // lacks both hears about the crystals.
    if (Kit::Owned(GameDefines::MagicCrystalItemId) < stone.LevelCost()) {
        OfferWayToStones(kNoCrystalsText, [] { OpenHow(HowType::MagicCrystal); });
    } else if (stone.stars < stone.StarsForLevel()) {
        Kit::Say(Kit::Words(kNoStarsText, stone.StarsForLevel()));
    } else {
        DoUpgrade(Deal::Level);
    }
}

void StoneDetails::DoUpgrade(Deal deal)
{
    // Composing and adding a star send the same 0; the difference between them matters here only
    // for the celebration.
    if (Send([=, this] { NetManager::SendPropLevel(infoId, deal == Deal::Level ? 1 : 0, {}); })) {
        // Noted only when the request has gone out, so a refused one leaves no deal waiting. The
        // old values are still right here because the reply has not been handled yet.
        _propDealType = deal;
        _propOldPower = PlayerPower::Instance().GetPlayerPower();
        _stepsBefore = StepsOfStone(*MagicStone::Of(infoId));
    }
}

void StoneDetails::RefreshListBack()
{
    constexpr int kLevelSound = 166, kStarSound = 178;
    Refresh();
    const MagicStone stone = *MagicStone::Of(infoId);
    // Taken and cleared in one step, so that a single request is celebrated at most once, however
    // many list events follow.
    const Deal deal = std::exchange(_propDealType, Deal::None);
    // The list event also comes for other changes. A stone not yet owned, with no stars and level
    // 0, counts 0 steps and 1 after composing, which is growth; an unchanged sum ends here.
    if (deal == Deal::None || StepsOfStone(stone) <= _stepsBefore) {
        return;
    }
    const bool levelled = deal == Deal::Level;
    AudioManager::Instance().play(levelled ? kLevelSound : kStarSound);
    RolePowerChangeManager::Instance().ChangePower(
        levelled ? PowerChangeType::MagicStrong : PowerChangeType::MagicMakeStar, _propOldPower, false);
    if (levelled) {
        PlayStrongTween();
    } else {
        PlayStarUpAnimator(stone, deal == Deal::Star);
    }
}

void StoneDetails::PlayStrongTween() { Kit::Pop(Ui("FR_Upgrade")); }

void StoneDetails::PlayStarUpAnimator(const MagicStone& stone, bool isUpgrade)
{
    // The animation's frame is a neighbour of this page under the same parent, not one of its
    // children.
    const View frame = View(*GetNode().Parent())["FR_MagicStoneTween"];
    const auto piece = TableItem::Instance().GetData(stone.PieceItem());
    frame["SP_MagicStoneIcon"].Picture(stone.row.icon);
    frame["SP_MagicStoneIconLight"].Picture(stone.row.icon);
    frame["FR_LightRing"].Tint(Util::GetQualityColor(stone.row.quality));
    Node& flying = frame["FR_Piece"].GetNode();
    for (size_t i = 0; i < flying.ChildCount(); ++i) {
        // Without a row for the piece, the flying bits take the picture of the stone.
        View(*flying.Child(i)).Picture(piece ? piece->icon_little : stone.row.icon);
    }
    frame["FR_Name"].Text(Kit::Words(stone.row.name));
    StoneLook::SetStoneStars(frame["FR_Star"], stone.stars);
    frame["FR_Combine"].Show(!isUpgrade);
    frame["FR_Upstar"].Show(isUpgrade);
    frame["LB_Title"].Text(isUpgrade ? Kit::Words("升星成功") : Kit::Words("合成成功"));
    // Started before the celebration, so its delay runs alongside the animation.
    Start(PlayStarChime());
    Kit::Celebrate(frame, [] {
        // The guide is told through the callback of the celebration, not at the moment when the
        // reply arrives.
        if (Util::IsGuiding()) {
            EventManager::Instance().SendEvent(EID_NewbeeGuidance_ComicPlayEnd);
        }
    });
}

Routine StoneDetails::PlayStarChime()
{
    constexpr float kAfter = 0.45f; // seconds; the stone springs up then
    constexpr int kChime = 122;
    co_await Seconds(kAfter);
    AudioManager::Instance().play(kChime);
}
