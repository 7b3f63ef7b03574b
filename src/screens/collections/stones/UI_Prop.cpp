/*
 * Holds the two tabs, stones and treasure maps, with the boxes that lie over them, and decides at
 * opening which one shows. The parameter of the opening may ask for the maps or for one stone's
 * details; in the latter case closing the details closes the screen too. An event can later switch
 * to the maps and open their coin shop. Plans are saved when the screen hides, the formation is
 * sent when it closes.
 */
#include "screens/collections/stones/UI_Prop.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PropRecords.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/collections/stones/StoneNotices.h"
#include "features/collections/stones/TreasureMaps.h"
#include "screens/collections/stones/StoneDetails.h"
#include "screens/collections/stones/StonesPage.h"
#include "screens/collections/stones/TreasureMapPage.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "tutorial/Guiding.h"
#include "tutorial/Lessons.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/goods/Items.h"

namespace {

// The values are positions in the tab bar and must follow the order of the Add calls in
// Initialize.
enum StoneTab { kStonesTab, kTreasureMapTab };

}

void UI_Prop::Initialize()
{
    constexpr auto kIntro = static_cast<EIntroDes>(10002);
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Add<StonesPage>(Ui("BT_Mission"), "FR_Stones", [] {
        if (Util::BGuidingType(Lessons::kProps)) {
            EventManager::Instance().SendEvent(EID_NewbeeGuidance_PassivityAniEnd);
        }
        return true;
    });
    tabs.Add<TreasureMapPage>(Ui("BT_MainTarget"), "FR_Chest");
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(kIntro); });
}

void UI_Prop::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // These boxes may still be open from the last visit.
    for (const std::string_view box : { "FR_Details", "FR_MagicStoneTween", "FR_BuyMagicCoin" }) {
        Ui(box).Hide();
    }
    RefreshOn({ EID_PropRefreshList, EID_MagicStoneMapFinding, EID_UpdateGoodData });
    Listen<&UI_Prop::MagicStoneSwitch>(EID_MagicStoneSwitch);
    const auto how = param.As<HowOpenParam>();
    _isCloseDetailClose = how && how->isOpenDetail;
    // A request for details wins over the maps, because its `type` then holds a stone's id and not
    // a way to get something.
    const bool maps = how && !how->isOpenDetail && how->type == HowType::MagicCrystal;
    Tabs::On(Ui("FR_Pages")).Select(maps ? kTreasureMapTab : kStonesTab);
    Kit::ScrollTo(Ui("Stones"));
    if (_isCloseDetailClose) {
        OpenInfo(how->type);
    }
    Screen::OnPanelOpen(param);
}

void UI_Prop::OnPanelClose()
{
    Screen::OnPanelClose();
    PlayerUnits::Instance().SendFormationToServer(true);
    if (!Util::IsSceneLoading()) { // which brings its own music
        AudioManager::Instance().PlayMainSceneBGM();
    }
}

void UI_Prop::OnHide() { StonesPage::SavePlan(); }

void UI_Prop::Refresh()
{
    Ui("BT_Mission")
        .Dot(Util::IsUnlockFunction(UnLockType::MagicStone)
            && (Util::HasUnusedStones() || Util::IsCanMakeStone() || Util::IsCanLevelStone() || Util::IsCanStarProp()));
    Ui("BT_MainTarget").Dot(TreasureMaps::MagicFindingNotice());
}

void UI_Prop::OpenInfo(int id) { Kit::PageOf<StoneDetails>(Ui("an_center"), "FR_Details").Open(id); }

void UI_Prop::OnInfoClosed()
{
    // Details opened from the list leave the screen open.
    if (_isCloseDetailClose) {
        Close();
    }
}

void UI_Prop::MagicStoneSwitch(Maybe<EventParam> param)
{
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    Ui("FR_Details").Hide();
    // The tab must be chosen before the page is asked for, since Current returns the page of the
    // selected tab. An event without a parameter only switches.
    tabs.Select(kTreasureMapTab);
    if (param) {
        tabs.Current<TreasureMapPage>()->ShowBuyMagicStoneCoinPanel();
    }
}
