/*
 * Draws animals and boards, either as one cell with icon, level and stars or hung in the slots of
 * a formation's tree. The animal and board tables supply the pictures, and a type id without a row
 * leaves its cell or slot hidden. UnitOf turns a stored unit into what ShowUnit takes.
 * ShowFormation picks the tree, and each slot below it is then looked up by its posID.
 */
#include "ui/kit/Units.h"

#include "core/player/FormationData.h"
#include "engine/render/Pictures.h"
#include "engine/widget/Sprite.h"
#include "settings/GameConfige.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Items.h"
#include "ui/kit/Progress.h"
#include "ui/widgets/FormationSlots.h"

namespace {

/// A long picture, such as a board's, stays flat and lies aslant.
void FitUnitIcon(Sprite& icon)
{
    constexpr float kLong = 0.5f, kSlant = 35, kThicker = 1.5f;
    const Vec2 size = Pictures::Instance().Measure(icon.SpriteName()).size;
    // A picture of 200 by 60 has a flatness of 0.3, so an icon 100 wide becomes 100 * 0.3 * 1.5 =
    // 45 high and is turned by 35. From 0.5 on it is square and upright. A width of 0 counts as
    // square and is never divided by.
    const float flatness = size.x > 0 ? size.y / size.x : 1;
    icon.SetHeight(flatness < kLong ? icon.Width() * flatness * kThicker : icon.Width());
    // Set in both cases, as a cell that is filled again may still lie aslant from a board.
    icon.GetNode().SetAngle(flatness < kLong ? kSlant : 0);
}

void ShowHungLevel(Node& owner, int level)
{
    // Level 0 hides the plate, except in edit mode, which shows it and leaves its text alone.
    UIHelp::SetActive(owner, "FR_UnitLevel", level >= 1 || GameConfige::_editMode);
    if (!GameConfige::_editMode) {
        UIHelp::UpdateLabelText(owner, "FR_UnitLevel/LB_Level", ToText(level));
    }
}

void HangBoard(CanReplacedObj& slot, const NewBoardData& board)
{
    constexpr int kPlainHero = 20010, kPlain = 10001;
    const TableBoards& boards = TableBoards::Instance();
    // The slot keeps the replaced id, and the row below is looked up by it.
    slot.info.typeID = board.typeId == kPlainHero && boards.ContainsKey(kPlain) ? kPlain : board.typeId;
    Node& node = slot.GetNode();
    if (const auto row = boards.GetData(static_cast<uint32_t>(slot.info.typeID))) {
        UIHelp::UpdateSprite(node, "SP_Stick", row->icon);
        UIHelp::UpdateSprite(node, "SP_StickLeft", row->icon); // the picture is one half
        UIHelp::UpdateSprite(node, "SP_Rope", row->ropeIcon);
        UIHelp::UpdateSprite(node, "SP_Knot", row->knotIcon);
        ShowHungLevel(node, board.level);
        node.SetActive(true);
    }
}

/// Its level stands beside the slot, which is the picture itself.
void HangAnimal(CanReplacedObj& slot, const NewActorData& animal)
{
    constexpr Vec2 kSize { 146, 160 };
    slot.info.typeID = animal.typeId;
    Node& node = slot.GetNode();
    if (const auto row = TableAnimals::Instance().GetData(static_cast<uint32_t>(animal.typeId))) {
        node.Get<Sprite>()->SetSpriteName(row->icon);
        node.Get<Sprite>()->SetSize(kSize);
        UIHelp::SetActive(node, "SP_Crown", animal.typeId >= GameDefines::_hero_id_min);
        // The plate is sought from the parent, where HangAll hides it too.
        ShowHungLevel(*node.Parent(), animal.level);
        node.SetActive(true);
    }
}

void HangAll(Node& tree, const FormationData& formation)
{
    tree.SetActive(true);
    for (const Ref<CanReplacedObj>& slot : tree.AllBelow<CanReplacedObj>()) {
        slot->GetNode().SetActive(false); // whoever hung there for the last stage
        if (const Maybe<Node> level = slot->GetNode().Parent()->Find("FR_UnitLevel")) {
            level->SetActive(false);
        }
        // A board goes before an animal when both have this posID.
        if (const Ptr<NewBoardData> board = formation.boardsDic.Get(slot->info.posID)) {
            HangBoard(*slot, *board);
        } else if (const Ptr<NewActorData> animal = formation.actorsDic.Get(slot->info.posID)) {
            HangAnimal(*slot, *animal);
        }
    }
}

}

void Kit::ShowUnit(View cell, const Unit& unit)
{
    const auto id = static_cast<uint32_t>(unit.typeId);
    // Only one of the two tables is asked. Once the cell shows, a null animal therefore means that
    // there is a board.
    const Maybe<const DataAnimals> animal = unit.isAnimal ? TableAnimals::Instance().GetData(id) : nullptr;
    const Maybe<const DataBoards> board = unit.isAnimal ? nullptr : TableBoards::Instance().GetData(id);
    if (!cell.Show(animal || board).Shown()) {
        return;
    }
    ShowIcon(cell, animal ? animal->icon : board->goodsIcon, animal ? animal->quality : board->quality);
    FitUnitIcon(*cell["SP_Icon"].Get<Sprite>());
    cell["FR_Face"].Show(unit.isAnimal);
    cell.Optional("SP_Crown").Show(unit.isAnimal && unit.typeId >= GameDefines::_hero_id_min);
    cell["FR_UnitLevel"].Show(unit.level > 0).Number(unit.level);
    ShowUnitStars(cell["FR_Star"], unit.star);
}

Kit::Unit Kit::UnitOf(const NewUnitData& unit)
{
    constexpr int kBoard = 2, kHeroBoard = 4;
    // Any type other than these two counts as an animal.
    const bool isAnimal = unit.UnitType != kBoard && unit.UnitType != kHeroBoard;
    return { .typeId = unit.typeId, .isAnimal = isAnimal, .level = unit.level, .star = unit.star };
}

void Kit::ShowFormation(View trees, const FormationData& formation)
{
    if (!trees) {
        return;
    }
    // With all trees hidden first, an id that has no tree leaves none showing. Ids count from 1
    // and children from 0, so formation 3 takes child 2.
    UIHelp::SetAllChildActive(trees.GetNode(), false);
    if (const Maybe<Node> tree = UIHelp::GetChild(trees.GetNode(), formation.formationID - 1)) {
        HangAll(*tree, formation);
    }
}
