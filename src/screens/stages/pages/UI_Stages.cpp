#include "screens/stages/pages/UI_Stages.h"

#include "battle/GameType.h"
#include "core/player/PlayerData.h"
#include "engine/input/ClickListener.h"
#include "net/NetManager.h"
#include "screens/stages/StageRows.h"
#include "tables/stages/StageLayoutTables.h"
#include "tables/stages/StageTables.h"
#include "ui/kit/Kit.h"
#include "util/battle/BattleStart.h"
#include "util/room/FormationJson.h"

void UI_Stages::Initialize()
{
    Ui("BT_Exit").Click([this] { Close(); });
    Ui("BT_Left").Click([this] { TurnPage(-1); });
    Ui("BT_Right").Click([this] { TurnPage(1); });
    ClickListener& page = ClickListener::On(Ui("dragable_rect").GetNode());
    page.onDrag.Set(Callback<Node&, Vec2>(this, [this](Node&, Vec2 delta) { drag_total += delta.x; }));
    page.onPress.Set(Callback<Node&, bool>(this, [this](Node&, bool pressed) {
        constexpr float kSwipe = 60;
        if (const float dragged = std::exchange(drag_total, 0); !pressed && std::abs(dragged) > kSwipe) {
            TurnPage(dragged > 0 ? -1 : 1);
        }
    }));
}

void UI_Stages::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    const auto wanted = param.As<OpenStageParam>();
    chapter_id = std::clamp(wanted ? wanted->chapter_id : min_chapter, min_chapter, max_chapter);
    Ui("FR_Information").Hide();
    NetManager::Instance().RequestStages({});
    RefreshOn({ EID_Stages_Update });
    Screen::OnPanelOpen(param);
}

void UI_Stages::TurnPage(int by)
{
    chapter_id = std::clamp(chapter_id + by, min_chapter, max_chapter);
    Refresh();
}

void UI_Stages::Refresh()
{
    constexpr int kChapterNames = 3105;
    Ui("BT_Left").Show(chapter_id > min_chapter);
    Ui("BT_Right").Show(chapter_id < max_chapter);
    Ui("LB_Chapter").Text(Kit::Words(kChapterNames + chapter_id));
    Kit::Fill(Ui("Fr_Stages"), TableStage::Instance().GetStagesByChapter(chapter_id, 1),
        [this](View cell, const DataStage* stage) {
            const auto id = static_cast<int>(stage->id);
            cell["SP_BG"].Picture(StageRows::ChapterPicture(chapter_id));
            cell["LB_StageIndex"].Number(id);
            cell["SP_Lock"].Show(PlayerData::Instance().Level < stage->need_level);
            Kit::ShowStars(cell["SP_Score"], StageRows::Stars(id));
            cell.Click([this, id] { OpenStageInfo(*StageRows::Row(id)); });
        });
}

void UI_Stages::OpenStageInfo(const DataStage& stage)
{
    constexpr int kTitle = 20497, kPassFirst = 20498;
    PlayerData& player = PlayerData::Instance();
    const auto id = static_cast<int>(stage.id);
    if (const int next = player.GetCurrentMaxPass(1) + 1; player.Level < stage.need_level || id > next) {
        player.Level < stage.need_level ? StageRows::TellLockedLevel(stage) : Kit::Say(Kit::Words(kPassFirst, next));
        return;
    }
    const View info = Ui("FR_Information");
    const auto field = stage.type == static_cast<int>(GameType::Stage_tree)
        ? TableStage_tree::Instance()[static_cast<uint32_t>(stage.analysisStageID)]
        : nullptr;
    Kit::Pop(info);
    info["LB_Title"].Text(Kit::Words(kTitle, id));
    info["FR_Balloon"].Show(!field);
    if (info["FR_Tree"].Show(field != nullptr).Shown()) {
        Kit::ShowFormation(info["FR_Tree"], *Util::GetJosnToFormationData(field->right_formation));
    }
    info["SP_MyPower"].Number(player.GetPlayerPower());
    info["SP_StagePower"].Number(stage.need_power);
    info["SP_Finish"].Show(player.GetPlayerPower() >= stage.need_power);
    info["BT_Start"].Click([id] { Util::LoadPVEBattleScene(id); });
}
