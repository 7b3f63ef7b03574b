/*
 * Draws the enemy's side of the stage details: the sky, the marks for special rules and the
 * formation. Stages of the tree type take rules and formation from a second table, while others
 * show a balloon and no marks.
 */
#include "screens/stages/UI_StageNew.h"
#include "battle/GameType.h"
#include "core/player/FormationData.h"
#include "screens/stages/StageRows.h"
#include "tables/stages/StageLayoutTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Units.h"
#include "util/room/FormationJson.h"

namespace {

std::string SkyOf(int chapter)
{
    constexpr int kSkies = 4;
    // The skies repeat every four chapters: 1 and 5 give "stage_bg", 2 gives "stage2_bg". A
    // chapter below 1 is treated as 1.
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
        // A rule outside 1 to 6 still takes up a place, but with no picture switched on.
        if (rule >= 1 && rule <= std::ssize(kMarks)) {
            UIHelp::SetActive(mark, kMarks[rule - 1], true);
        }
    }
    UIHelp::SetGridElementActive(marks, shown);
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
    // Cleared for both kinds of stage, so trees from the stage shown before don't remain when
    // there is no field to draw.
    UIHelp::SetAllChildActive(trees, false);
    if (field) {
        Kit::ShowFormation(trees, *Util::GetJosnToFormationData(field->right_formation));
    }
}
