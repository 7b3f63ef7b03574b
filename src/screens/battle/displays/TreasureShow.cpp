/*
 * Fills a grid of skill cells for each side when the show event comes with state 0, and thins it
 * out as the battle goes on. The first time also starts the entrance animation; a state above 2
 * takes the names away and drops the cells listed in EndPresentation, and later end events remove
 * single cells. A cell is found again by its node name, the text of the row's typeId, so FillCell
 * and RemoveCell must agree on it. A tap opens the cell's info box; one box at a time is
 * remembered and counted down each frame.
 */
#include "screens/battle/displays/TreasureShow.h"

#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/flow/GameManager.h"
#include "core/events/Battle.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "engine/effect/Animator.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Label.h"
#include "engine/widget/Tween.h"
#include "tables/role/RoleTables.h"
#include "tables/role/TreasureTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/PlayerLook.h"
#include "util/goods/ItemLook.h"
#include "util/text/Language.h"

namespace {

constexpr float kCellSpacing = 0.25f; // seconds

Maybe<const DataTreasureSkill> TreasureSkillRow(int id)
{
    return TableTreasureSkill::Instance()[static_cast<uint32_t>(id)];
}

/// Without the tag that it begins with.
std::string Untagged(std::string text)
{
    // Without a ']' find gives npos, npos + 1 wraps to 0 and the tag is empty, so the text comes
    // back unchanged. With one, each repeat of the opening tag goes too: "[b]Rain [b]falls"
    // becomes "Rain falls".
    const std::string tag = text.substr(0, text.find(']') + 1);
    for (size_t at = 0; !tag.empty() && (at = text.find(tag, at)) != std::string::npos;) {
        text.erase(at, tag.size());
    }
    return text;
}

}

void TreasureShow::Open()
{
    _show = Child("an_center/FR_LeaderSkill");
    Listen<&TreasureShow::EShowTreasureSkill>(EID_ShowTreasureSkill);
    Listen<&TreasureShow::EventTreasureSkillBuffEnd>(EID_BattleTreasureSkillEnd);
}

Node& TreasureShow::Side(bool left) const { return *_show->Find(left ? "FR_LeftPlayer" : "FR_RightPlayer"); }

void TreasureShow::EShowTreasureSkill(Maybe<EventParam> param)
{
    constexpr int kSkillsAct = 2;
    const int state = param.As<EventShowTreasureSkill>()->state;
    // States 1 and 2 pass both tests and change nothing.
    if (state == 0) {
        Present();
    } else if (state > kSkillsAct) {
        EndPresentation();
    }
}

void TreasureShow::Present()
{
    const PlayerBattle& player = PlayerBattle::Instance();
    const std::vector<int>& left = player.GetLeftFormationData()->treasureSkillList;
    const std::vector<int>& right = player.GetRightFormationData()->treasureSkillList;
    _show->SetActive(true);
    InitTreasureSkill(true, left, player._leftClothesId, player._leftTitleId);
    InitTreasureSkill(false, right, player._rightClothesId, player._rightTitleId);
    // The exchange sets the flag and yields its old value, so from the second time on the cells
    // are rebuilt but the entrance is skipped.
    if (std::exchange(_presented, true)) {
        return;
    }
    // Taken as a float so that two empty lists give -1 below and not a wrapped size. Five skills
    // make 4 * 0.25 + 1 = 2 seconds, half a second after the fifth cell appears; three or fewer
    // get the minimum of 1.5.
    const auto most = static_cast<float>(std::max(left.size(), right.size()));
    Start(DelayPlaySkillAni(_show, std::max((most - 1) * kCellSpacing + 1, 1.5f)));
    _show->Get<Animator>()->SetTrigger("play0");
}

void TreasureShow::EndPresentation()
{
    // Compared with cell names, so these are typeId values. A side without such a cell is left as
    // it is.
    constexpr int kOpeningRains[] = { 10900, 10800 }; // skills
    for (const bool left : { true, false }) {
        const Node& grid = *Side(left).Find("Grid");
        for (size_t i = 0; i < grid.ChildCount(); ++i) {
            UIHelp::SetActive(grid.Child(i), "FR_Skill/LB_Name", false);
        }
        for (const int skill : kOpeningRains) {
            RemoveCell(left, skill);
        }
    }
}

void TreasureShow::InitTreasureSkill(bool left, std::vector<int> SkillList, int clothesId, int titleId)
{
    constexpr float kHeroSize = 58, kHeroRaised = 18;
    // Ids without a row must go first: the sort and FillCell below use the row without a test.
    std::erase_if(SkillList, [](int id) { return !TreasureSkillRow(id); });
    // Lowest quality comes first, and skills of equal quality keep the order of the formation. The
    // list is a copy, so the player's own data stays as it was.
    std::ranges::stable_sort(SkillList, {}, [](int id) { return TreasureSkillRow(id)->quality; });
    Node& side = Side(left);
    side.SetActive(!SkillList.empty());
    if (SkillList.empty()) {
        return;
    }
    // Clothes without a row in the table fall back to number 1.
    const int clothes = TableRoleClothes::Instance()[static_cast<uint32_t>(clothesId)] ? clothesId : 1;
    Util::SetPlayerSkelda(*side.Find("FR_Role/SP_RoleIcon"), clothes, 0, kHeroRaised, kHeroSize, kHeroSize);
    Util::SetPlayerTitle(side.Find("FR_Role/SP_Title"), titleId);
    Node& grid = *side.Find("Grid");
    std::vector<Ref<Node>> cells;
    for (const int id : SkillList) {
        cells.push_back(UIHelp::GridItem(grid, static_cast<int>(cells.size()), _show->Find("SkillPrefab")));
        cells.back()->SetActive(true);
        FillCell(*cells.back(), *TreasureSkillRow(id), left);
    }
    grid.Get<Grid>()->Reposition();
    // Raised before each use, so the cells appear after 0.5, 0.75, 1.0 seconds and so on.
    float delay = kCellSpacing;
    for (const Ref<Node>& cell : cells) {
        cell->SetScale(0); // keeps its place in the grid
        Start(DelayPlaySkillAni(cell, delay += kCellSpacing));
    }
}

void TreasureShow::FillCell(Node& cell, const DataTreasureSkill& row, bool left)
{
    constexpr int kFirstAtStart = 4, kLastAtStart = 7; // kinds of skill
    constexpr Vec2 kInfo { 120, -55 };
    const Color color = Util::GetQualityColor(row.quality);
    const int type = TableTreasureSkill::Instance().GetParamData(static_cast<int>(row.id)).type;
    // The key by which RemoveCell finds this cell.
    cell.SetName(ToText(row.typeId));
    Node& skill = *cell.Find("FR_Skill");
    UIHelp::UpdateSprite(skill, "SP_Skill", row.icon);
    UIHelp::UpdateLabelText(skill, "LB_Name", Util::GetLanguageStr(row.nameId));
    skill.Find("LB_Name")->Get<Label>()->SetColor(color);
    UIHelp::UpdateLabelText(skill, "FR_Level/LB_Level", ToText(row.level));
    // The pictures count from 0: quality 1 takes bg_level_0.
    UIHelp::UpdateSprite(skill, "FR_Level/SP_LevelBg", Format("bg_level_{0}", row.quality - 1));
    UIHelp::UpdateSpriteColor(skill, "SP_BgNew", color);
    UIHelp::SetActive(skill, "FR_Using", type >= kFirstAtStart && type <= kLastAtStart);
    Node& info = *skill.Find("FR_Info");
    // Mirrored for the right side: x is 120 on the left and -120 on the right.
    info.SetPosition({ left ? kInfo.x : -kInfo.x, kInfo.y });
    UIHelp::UpdateLabelText(info, "FR_Title/LB_BuffName", Util::GetLanguageStr(row.nameId));
    UIHelp::UpdateLabelText(info, "LB_Des", Untagged(Util::GetLanguageStr(row.des_1_id)));
    Click(skill, { &info, [this, &info] { ShowInfo(info); } });
    // Outside the local turn a cell takes touches at whatever alpha it has; within it, only when
    // fully opaque.
    skill.Get<TouchArea>()->SetHitCheck(this, [&skill](Vec2) { // in his turn the player pulls the animal behind it
        return skill.Get<Widget>()->Alpha() == 1 || !Battle().IsLocalTurn();
    });
    Click(*info.Find("SP_Bg"), { &info, [&info] { info.SetActive(false); } });
}

Routine TreasureShow::DelayPlaySkillAni(Ref<Node> t, float delay)
{
    co_await Seconds(delay);
    // RemoveCell may have destroyed the cell during the wait, hence the test only now. The scale
    // set next undoes the 0 that InitTreasureSkill gave it.
    if (t) {
        t->SetScale(1);
        t->Get<Animator>()->SetTrigger("play");
    }
}

void TreasureShow::EventTreasureSkillBuffEnd(Maybe<EventParam> param)
{
    const EventTreasureBuffEndParam& ended = *param.As<EventTreasureBuffEndParam>();
    RemoveCell(ended.bLeft, ended.skillID);
}

void TreasureShow::RemoveCell(bool left, int skillID)
{
    Node& grid = *Side(left).Find("Grid");
    // A skill that has no cell, or has lost it already, is passed over. Otherwise the grid is laid
    // out again to close the gap.
    if (const Maybe<Node> cell = grid.Find(ToText(skillID))) {
        cell->Destroy();
        grid.Get<Grid>()->Reposition();
    }
}

void TreasureShow::ShowInfo(Maybe<Node> info)
{
    constexpr float kShown = 4;
    // The old box goes first, so two are not open through this path. A second tap on the same cell
    // hides and shows its box again, with the full four seconds; null only closes.
    if (curShowSkillInfo) {
        curShowSkillInfo->SetActive(false);
    }
    curShowSkillInfo = info.Get();
    skillInfoTimer = kShown;
    if (info) {
        info->SetActive(true);
        RestartTweensBelow(*info);
    }
}

void TreasureShow::UpdateSkillInfo()
{
    // The time is counted only while a box is remembered, and in unscaled seconds, so the speed of
    // the game does not change it. A box closed by its own background stays remembered until the
    // time is up.
    if (curShowSkillInfo && (skillInfoTimer -= Clock::UnscaledDelta()) <= 0) {
        ShowInfo(nullptr);
    }
}
