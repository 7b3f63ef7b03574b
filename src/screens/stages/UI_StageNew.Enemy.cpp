#include "screens/stages/UI_StageNew.h"
#include "battle/GameType.h"
#include "core/player/FormationData.h"
#include "engine/widget/Sprite.h"
#include "screens/stages/StageRows.h"
#include "settings/GameConfige.h"
#include "tables/room/UnitTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FormationSlots.h"
#include "util/room/FormationJson.h"

namespace {

std::string SkyOf(int chapter)
{
    constexpr int kSkies = 4;
    const int sky = std::max(chapter - 1, 0) % kSkies + 1;
    return sky == 1 ? "stage_bg" : Format("stage{0}_bg", sky);
}

/// One mark for each special rule of the battle, from the bottom up.
void ShowRules(Node& marks, Node& model, const Ints& rules)
{
    constexpr std::string_view kMarks[]
        = { "FR_ModeSpace", "FR_ModeProp", "FR_ModeNight", "FR_ModeFire", "FR_ModeIce", "FR_ModeSleep" };
    constexpr Vec2 kFirst { 170, -409 }, kStep { 0, 100 };
    int shown = 0;
    for (const int rule : rules) {
        if (rule == 0) {
            continue;
        }
        Node& mark = UIHelp::GridItem(marks, shown, model);
        mark.SetPosition(kFirst + kStep * static_cast<float>(shown++));
        mark.SetScale(2);
        mark.SetActive(true);
        UIHelp::SetAllChildActive(mark, false);
        if (rule >= 1 && rule <= std::ssize(kMarks)) {
            UIHelp::SetActive(mark, kMarks[rule - 1], true);
        }
    }
    UIHelp::SetGridElementActive(marks, shown);
}

void ShowLevel(Node& owner, int level)
{
    UIHelp::SetActive(owner, "FR_UnitLevel", level >= 1 || GameConfige::_editMode);
    if (!GameConfige::_editMode) {
        UIHelp::UpdateLabelText(owner, "FR_UnitLevel/LB_Level", ToText(level));
    }
}

void ShowBoard(CanReplacedObj& slot, const NewBoardData& board)
{
    constexpr int kPlainHero = 20010, kPlain = 10001;
    const TableBoards& boards = TableBoards::Instance();
    slot.info.typeID = board.typeId == kPlainHero && boards.ContainsKey(kPlain) ? kPlain : board.typeId;
    Node& node = slot.GetNode();
    if (const auto row = boards.GetData(static_cast<uint32_t>(slot.info.typeID))) {
        UIHelp::UpdateSprite(node, "SP_Stick", row->icon);
        UIHelp::UpdateSprite(node, "SP_StickLeft", row->icon); // the picture is one half
        UIHelp::UpdateSprite(node, "SP_Rope", row->ropeIcon);
        UIHelp::UpdateSprite(node, "SP_Knot", row->knotIcon);
        ShowLevel(node, board.level);
        node.SetActive(true);
    }
}

/// Its level stands beside the slot, which is the picture itself.
void ShowAnimal(CanReplacedObj& slot, const NewActorData& animal)
{
    constexpr Vec2 kSize { 146, 160 };
    slot.info.typeID = animal.typeId;
    Node& node = slot.GetNode();
    if (const auto row = TableAnimals::Instance().GetData(static_cast<uint32_t>(animal.typeId))) {
        node.Get<Sprite>()->SetSpriteName(row->icon);
        node.Get<Sprite>()->SetSize(kSize);
        ShowLevel(*node.Parent(), animal.level);
        node.SetActive(true);
    }
}

void ShowFormation(Node& tree, const FormationData& formation)
{
    tree.SetActive(true);
    for (const Ref<CanReplacedObj>& slot : tree.AllBelow<CanReplacedObj>()) {
        slot->GetNode().SetActive(false); // whoever hung there for the last stage
        if (const Maybe<Node> level = slot->GetNode().Parent()->Find("FR_UnitLevel")) {
            level->SetActive(false);
        }
        if (const Ptr<NewBoardData> board = formation.boardsDic.Get(slot->info.posID)) {
            ShowBoard(*slot, *board);
        } else if (const Ptr<NewActorData> animal = formation.actorsDic.Get(slot->info.posID)) {
            ShowAnimal(*slot, *animal);
        }
    }
}

}

void UI_StageNew::ShowEnemy(const DataStage& stage)
{
    Node& picture = Child("an_center/FR_Detail/FR_Tree");
    Node& trees = Child("an_center/FR_Detail/FR_TreeNew");
    const bool hangs = stage.type == static_cast<int>(GameType::Stage_tree);
    const Maybe<const DataStage_tree> field
        = hangs ? TableStage_tree::Instance().GetData(static_cast<uint32_t>(stage.analysisStageID)) : nullptr;
    UIHelp::UpdateSprite(picture, "BG_1", SkyOf(stage.chapter));
    UIHelp::SetActive(picture, "FR_Balloon", !hangs);
    ShowRules(*picture.Find("ModeParent"), *picture.Find("FR_Mode"), field ? field->mode : Ints());
    UIHelp::SetAllChildActive(trees, false);
    if (field) {
        const Ptr<FormationData> formation = Util::GetJosnToFormationData(field->right_formation);
        if (const Maybe<Node> tree = trees.Child(static_cast<size_t>(formation->formationID - 1))) {
            ShowFormation(*tree, *formation);
        }
    }
}
