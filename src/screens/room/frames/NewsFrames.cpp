/*
 * Fills two frames that bring news: a title just earned and a letter from a boss. Each Open looks
 * its row up in a table, binds the buttons and shows the frame. The title frame raises a flag on
 * UI_Tips while it is up and lowers it in OnDisable, whatever closed it. The letter comes in two
 * steps, first the closed letter and then, through Unfold, its text.
 */
#include "screens/room/frames/NewsFrames.h"

#include "engine/widget/Tween.h"
#include "net/requests/CoopRequests.h"
#include "net/requests/ProfileRequests.h"
#include "screens/tips/UI_Tips.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/role/RoleTables.h"
#include "tables/room/EquipmentTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/text/FixedText.h"

namespace {

// A bonus is a pair of attribute id and amount. A shorter list or an unknown attribute hides the
// line. A relevanceId above 0 marks the amount as a share, written in percent.
void ShowTitleBonus(View line, const Floats& bonus)
{
    const auto attribute = bonus.size() > 1 ? TableAttribute::Instance()[ToInt(bonus[0])] : nullptr;
    if (line.Show(static_cast<bool>(attribute)).Shown()) {
        const std::string amount = Format(attribute->relevanceId > 0 ? "{0:0.#%}" : "{0:0.#}", bonus[1]);
        line.Text(Kit::Words("全队{0} +{1}", Kit::Words(attribute->name), amount));
    }
}

}

void NewTitleFrame::Open(int titleId)
{
    constexpr int kDuration = 20535;
    Show();
    UI_Tips::Instance()->isShowingTitleGet = true;
    const View frame = GetNode();
    // The clicks are bound before the title's row is looked up, so the frame can still be closed
    // when there is no such row.
    frame["SP_Mask"].Click([this] { Hide(); });
    frame["BT_Wear"].Click([this, titleId] { Wear(titleId); });
    const auto title = TableTitle::Instance()[titleId];
    if (!title) {
        return;
    }
    Util::SetPlayerTitle(frame["SP_Title"].GetNode(), titleId);
    frame["LB_Source"].Text(Kit::Words(Util::WordsOf(title->Source)));
    frame["LB_Duration"].Text(title->Duration < 1 ? "" : Kit::Words(kDuration, title->Duration));
    frame["LB_None"].Show(title->Value.empty());
    Kit::Fill(frame["Grid"], title->Value, ShowTitleBonus);
}

void NewTitleFrame::OnDisable()
{
    if (const Maybe<UI_Tips> tips = UI_Tips::Instance()) {
        tips->isShowingTitleGet = false;
    }
}

void NewTitleFrame::Wear(int titleId)
{
    constexpr int kPutOn = 1, kTitlePage = 5;
    // The role screen opens and the frame hides in this callback, which goes along with the
    // request, and not at the click itself.
    const auto worn = [this] {
        const auto param = MakePtr<OpenParamEventPanel>();
        param->target_frame = kTitlePage;
        OpenScreen(UIID_Role, param);
        Hide();
    };
    NetManager::RequestLeadTitleUpdate(kPutOn, titleId, { this, worn });
}

void BossLetterFrame::Open(int stageId)
{
    constexpr int kInvitation = 450736;
    const auto stage = Table2VEBattleStage::Instance().GetDataByStageID(stageId);
    if (!stage) {
        return;
    }
    const View frame = GetNode();
    frame["SP_BossHD"].Picture(stage->bossIcon);
    frame["SP_BossHDCover"].Picture(stage->bossIcon);
    frame["LB_Des"].Text(Kit::Words(kInvitation, Kit::Words(Util::WordsOf(stage->stageName)), Kit::Words("简单")));
    // Puts the letter back to its closed state, since an earlier Unfold left the text shown and
    // LB_Open hidden.
    frame["SP_MailMain"].Hide();
    frame["LB_Open"].Show().Click([this] { Unfold(); });
    frame["LB_OK"].Click([this, stageId] {
        Hide();
        NetManager::RequsetUnlock2VEStage(stageId);
    });
    Show();
    Pop(frame["LB_Open"].GetNode());
}

void BossLetterFrame::Unfold()
{
    const View frame = GetNode();
    frame["LB_Open"].Hide();
    Pop(frame["SP_MailMain"].Show().GetNode());
    RestartTweensBelow(frame["SP_BossHD"].GetNode());
}
