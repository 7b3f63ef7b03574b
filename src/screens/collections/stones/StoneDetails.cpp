#include "screens/collections/stones/StoneDetails.h"

#include "core/player/PlayerData.h"
#include "core/player/PropRecords.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/HowType.h"
#include "features/collections/stones/MagicStone.h"
#include "net/NetManager.h"
#include "screens/collections/beasts/BeastLook.h"
#include "screens/collections/stones/UI_Prop.h"
#include "services/AudioManager.h"
#include "settings/ItemSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "tutorial/Lessons.h"
#include "ui/kit/Kit.h"
#include "util/RedPoints.h"
#include "util/Shortcuts.h"

namespace {

/// Grows with every upgrade of any kind.
int StepsOfStone(const MagicStone& stone) { return stone.owned + stone.stars + stone.level; }

void OfferWayToStones(int question, int how)
{
    constexpr int kYes = 84, kNo = 1516;
    Kit::Ask(
        Kit::Words(question), [how] { BeastLook::ShowHow(how); }, Kit::Words(kYes), Kit::Words(kNo));
}

}

void StoneLook::Show(View view, const MagicStone& stone)
{
    Kit::ShowIcon(view["Icon"], stone.row.icon, stone.row.quality);
    view["LB_Name"].Text(Kit::Words(stone.row.name));
    view["LB_Level"].Show(stone.owned).Text(Kit::Words("{0}级", stone.level + 1));
    Kit::ShowUnitStars(view["FR_Star"], stone.stars);
}

void StoneLook::ShowPieces(View bar, const MagicStone& stone)
{
    Kit::ShowProgress(bar, stone.Pieces(), stone.NeededPieces());
    bar["LB_Num"].Text(Format("{0}/{1}", stone.Pieces(), stone.NeededPieces()));
}

void StoneDetails::Open(int id)
{
    const std::optional<MagicStone> stone = MagicStone::Of(id);
    if (!stone) {
        return;
    }
    infoId = id;
    Hide();
    Kit::Pop(Ui(), { this, [this] { Owner<UI_Prop>().OnInfoClosed(); } });
    if (!stone->owned && Util::BGuidingType(Lessons::kProps)) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_PassivityAniEnd);
    }
}

void StoneDetails::Initialize()
{
    Ui("SP_Arrow_Left").Click([this] { Step(-1); });
    Ui("SP_Arrow_Right").Click([this] { Step(1); });
    Ui("BT_Compose").Click([this] { UsePieces(); });
    Ui("BT_UpStar").Click([this] { UsePieces(); });
    Ui("BT_Button").Click([this] { UseCrystals(); });
}

void StoneDetails::OnShow()
{
    _propDealType = Deal::None;
    RefreshOn({ EID_UpdateGoodData });
    Listen(EID_PropRefreshList, EventCallBack::Of<&StoneDetails::RefreshListBack>(this));
}

void StoneDetails::Refresh()
{
    const MagicStone stone = *MagicStone::Of(infoId);
    const auto piece = TableItem::Instance().GetData(stone.PieceItem());
    StoneLook::Show(Ui("Face"), stone);
    Ui("FR_Arrow").Show(stone.owned && PlayerData::Instance().myPropData->ownPropList.size() > 1);
    Ui("FR_power").Show(stone.owned)["LB_Power"].Number(stone.GetMagicStonePower());
    Ui("LB_Des").Text(stone.Describe(stone.row.des, stone.stars));
    Ui("LB_StrongDes")
        .Show(stone.owned && !stone.HasAllStars())
        .Text(stone.Describe(stone.row.unlockDes, stone.stars + 1));
    Ui("LB_How").Show(!stone.owned).Text(piece ? Kit::Words(piece->des_id) : "");
    ShowAttributes(stone);
    ShowButtons(stone);
}

void StoneDetails::ShowAttributes(const MagicStone& stone)
{
    constexpr int kTeamText = 530374, kGrowingText = 530347, kPlainText = 530354;
    Kit::Fill(Ui("FR_ValueList"), stone.row.magicHalo, [&](View line, const Floats& halo) {
        const auto attribute = TableAttribute::Instance().GetData(ToInt(halo.at(0)));
        if (!line.Show(static_cast<bool>(attribute)).Shown()) {
            return;
        }
        const auto written = [&](float value) {
            return attribute->relevanceId < 1 ? ToText(RoundHalfToEven(value, 2)) : BeastLook::Percent(value);
        };
        const float now = halo.at(1) * stone.Factor(stone.level), next = halo[1] * stone.Factor(stone.level + 1);
        line.Text(Kit::Words(kTeamText)
            + Kit::Words(stone.owned && next > now ? kGrowingText : kPlainText, Kit::Words(attribute->name),
                written(now), written(next - now)));
    });
}

void StoneDetails::ShowButtons(const MagicStone& stone)
{
    const bool levels = stone.owned && !stone.HasTopLevel();
    const int64_t crystals = Kit::Owned(GameDefines::MagicCrystalItemId);
    const View pieces = Ui("FR_Pieces").Show(!stone.HasAllStars());
    pieces["LB_Pieces"].Text(Kit::ItemName(stone.PieceItem()));
    StoneLook::ShowPieces(pieces["Pieces"], stone);
    pieces["BT_Compose"].Show(!stone.owned).Picture(stone.PiecesDue() ? "ui-btn" : "ui-btn-grey");
    pieces["BT_UpStar"].Show(stone.owned).Dot(stone.PiecesDue());
    Ui("FR_Crystals").Show(levels)["BT_Button"].Dot(stone.LevelDue());
    Ui("LB_Cost")
        .Text(Kit::Words("消耗 {0}/{1}", crystals, stone.LevelCost()))
        .Tint(crystals < stone.LevelCost() ? "coral" : "plum");
    Ui("LB_MaxDes").Show(stone.HasAllStars() && !levels);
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
        infoId = ids[static_cast<size_t>((std::ranges::find(ids, infoId) - ids.begin() + by + count) % count)];
        _propDealType = Deal::None;
        Refresh();
    }
}

void StoneDetails::UsePieces()
{
    constexpr int kNoPiecesText = 530174;
    if (const MagicStone stone = *MagicStone::Of(infoId); stone.PiecesDue()) {
        DoUpgrade(stone.owned ? Deal::Star : Deal::Compose);
    } else {
        OfferWayToStones(kNoPiecesText, HowType::MagicStone);
    }
}

void StoneDetails::UseCrystals()
{
    constexpr int kNoCrystalsText = 530357, kNoStarsText = 530393;
    const MagicStone stone = *MagicStone::Of(infoId);
    if (Kit::Owned(GameDefines::MagicCrystalItemId) < stone.LevelCost()) {
        OfferWayToStones(kNoCrystalsText, HowType::MagicCrystal);
    } else if (stone.stars < stone.StarsForLevel()) {
        Kit::Say(Kit::Words(kNoStarsText, stone.StarsForLevel()));
    } else {
        DoUpgrade(Deal::Level);
    }
}

void StoneDetails::DoUpgrade(Deal deal)
{
    if (Send([=, this] { NetManager::Instance().SendPropLevel(infoId, deal == Deal::Level ? 1 : 0, {}); })) {
        _propDealType = deal;
        _propOldPower = PlayerData::Instance().GetPlayerPower();
        _stepsBefore = StepsOfStone(*MagicStone::Of(infoId));
    }
}

void StoneDetails::RefreshListBack()
{
    constexpr int kLevelSound = 166, kStarSound = 178;
    Refresh();
    const MagicStone stone = *MagicStone::Of(infoId);
    const Deal deal = std::exchange(_propDealType, Deal::None);
    if (deal == Deal::None || StepsOfStone(stone) <= _stepsBefore) {
        return;
    }
    const bool levelled = deal == Deal::Level;
    AudioManager::Instance().play(levelled ? kLevelSound : kStarSound);
    RolePowerChangeManager::Instance().ChangePower(
        levelled ? PowerChangeType::MagicStrong : PowerChangeType::MagicMakeStar, _propOldPower, false);
    if (levelled) {
        Kit::Pop(Ui("Face")["Icon"]);
    } else {
        PlayStarUpAnimator(stone, deal == Deal::Star);
    }
}

void StoneDetails::PlayStarUpAnimator(const MagicStone& stone, bool isUpgrade)
{
    const View frame = View(*GetNode().Parent())["FR_MagicStoneTween"];
    StoneLook::Show(frame["Face"], stone);
    frame["LB_Title"].Text(isUpgrade ? Kit::Words("升星成功") : Kit::Words("合成成功"));
    frame["LB_Des"].Text(stone.Describe(stone.row.des, stone.stars));
    Kit::Celebrate(frame, [] {
        if (Util::IsGuiding()) {
            EventManager::Instance().SendEvent(EID_NewbeeGuidance_ComicPlayEnd);
        }
    });
}
