/*
 * The festival's main page, with four buttons that lead to its other screens and the limited shop.
 * Opening it raises a flag in SpringFestivalManager, starts the countdown and plays the entrance;
 * closing lowers the flag and changes the music. RefreshButton writes the current state onto the
 * buttons.
 */
#include "screens/events/spring/UI_SpringFestival.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "core/events/Events.h"
#include "engine/effect/Animator.h"
#include "features/events/SpringFestivalManager.h"
#include "screens/events/spring/SpringParts.h"
#include "screens/events/spring/UI_SpringMonster.h"
#include "screens/events/spring/UI_SpringToken.h"
#include "services/AudioManager.h"
#include "tables/events/FestivalTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

void UI_SpringFestival::Initialize()
{
    Ui("BT_ReDian/SP_Bg").Click([] { OpenScreen(UIID_SpringPlays); });
    Ui("BT_NianShou/SP_Bg").Click([] { OpenScreen(UIID_SpringMonster); });
    Ui("BT_ShenZhuang/SP_Bg").Click([] { OpenScreen(UIID_SpringToken); });
    Ui("BT_NianHuo/SP_Bg").Click(SpringParts::OpenLimitShop);
}

void UI_SpringFestival::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // Has to be paired with the reset in OnPanelClose, or the manager would go on taking the page
    // for open.
    SpringFestivalManager::Instance().atSpringPanel = true;
    SpringParts::ShowTimeLeft(Ui("LB_Time"), Util::GetTime03Plus03);
    RefreshOn({ EID_SpringMonster, EID_SpringToken });
    Screen::OnPanelOpen(param);
    OpenAnimator();
}

void UI_SpringFestival::OnPanelClose()
{
    constexpr int kBattleMusic = 5;
    Screen::OnPanelClose();
    SpringFestivalManager::Instance().atSpringPanel = false;
    // The page can be closed over a battle, which has its own music.
    const bool inBattle = SceneLoadManager::Instance().GetCurrentScene<BattleScene>() != nullptr;
    AudioManager::Instance().PlayerBGMClip(inBattle ? kBattleMusic : AudioFile::Miss_Attack);
}

void UI_SpringFestival::OpenAnimator()
{
    Animator& lanterns = *Ui("FR_Button").Get<Animator>();
    lanterns.Play("open");
    // The hold lasts as long as the "open" motion, so a longer animation needs no change here.
    _opening.Hold(*this, lanterns.Length());
}

void UI_SpringFestival::RefreshButton()
{
    // The position is the spring type, so type 2 reads "无尽试炼". A new type needs an entry at its
    // own index.
    constexpr std::string_view kPlays[] = { "", "联合作战", "无尽试炼", "主线和精英关卡", "每日挑战", "无限制" };
    const auto today = static_cast<size_t>(SpringFestivalManager::Instance().GetSpringType());
    Ui("BT_ReDian/LB_Type").Text(Kit::Words(kPlays[today]));
    Ui("BT_NianShou/FR_Notice").Show(UI_SpringMonster::HasRedPoint());
    // Without a current monster the button keeps its last name and picture.
    if (const auto monster = SpringParts::CurrentMonster()) {
        Ui("BT_NianShou/LB_Type").Text(Kit::Words(monster->MonsterName));
        Ui("BT_NianShou/SP_Icon").Picture(monster->Monsterpic);
    }
    Ui("BT_ShenZhuang/FR_Notice").Show(UI_SpringToken::Notice());
}
