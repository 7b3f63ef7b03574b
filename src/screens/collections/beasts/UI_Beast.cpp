/*
 * Runs the beast screen: it switches pages, knows where the back button leads, and turns events
 * into sounds, pop-ups and power changes. The four places are entered through Enter, which hides
 * the old page before the new one shows. The detail page leaves _place alone, so that Back still
 * knows what lay beneath it. ChangeBeast sends a request and keeps the wish in _placing;
 * EventBeastInfoUpdate announces it only if the beast really stands in the slot.
 */
#include "screens/collections/beasts/UI_Beast.h"

#include "core/events/Collections.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/collections/BeastManager.h"
#include "features/home/MainFastShowManager.h"
#include "net/requests/MatchingRequests.h"
#include "protocol/MessageEvents.h"
#include "screens/collections/beasts/BeastDetailPage.h"
#include "screens/collections/beasts/BeastHatchPage.h"
#include "screens/collections/beasts/BeastListPage.h"
#include "screens/collections/beasts/BeastLook.h"
#include "screens/collections/beasts/BeastSlotPages.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "tables/collections/BeastTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "ui/widgets/ShowTheway.h"
#include "util/DataCache.h"
#include "util/Shortcuts.h"

void UI_Beast::Initialize()
{
    Ui("BT_Back").Click([this] { Back(); });
    Ui("BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::Beast); });
}

void UI_Beast::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kMusic = 431047;
    Screen::OnPanelOpen(param);
    AudioManager::Instance().PlayerBGMClip(kMusic);
    Listen<&UI_Beast::EventBeastInfoUpdate>(EID_BeastInfoUpdate);
    Listen<&UI_Beast::EventUpStarUpdate>(EID_BeastUpStarUpdate);
    Listen<&UI_Beast::EventMakeUpdate>(EID_BeastMakeUpdate);
    // The first info update compares with this value, so it must be set before a request goes out.
    _oldPlayerPower = PlayerPower::Instance().GetPlayerPower();
    // A wish left over from an earlier opening must not be announced by the first update of this
    // one.
    _placing.reset();
    RefreshMainUI();
}

void UI_Beast::OnPanelClose()
{
    Screen::OnPanelClose();
    if (!Util::IsSceneLoading()) { // which brings its own music
        AudioManager::Instance().PlayMainSceneBGM();
    }
}

void UI_Beast::ResetUIPanel()
{
    for (const std::string_view part :
        { "FR_Main", "FR_List", "FR_Space", "FR_Hatch", "FR_BeastInfo", "FR_Get", "FR_UpstarTween" }) {
        Ui("an_center")[part].Hide();
    }
    ResetTipsPanel();
}

void UI_Beast::ResetTipsPanel()
{
    // Goes through the children rather than a list of names, so a pop-up added to the region is
    // hidden without a change here.
    Node& region = Ui("FR_PopUp").GetNode();
    for (size_t i = 0; i < region.ChildCount(); ++i) {
        region.Child(i)->SetActive(false);
    }
}

View UI_Beast::ShowTipsPanel(std::string_view name)
{
    ResetTipsPanel();
    const View panel = Ui("FR_PopUp")[name];
    Kit::Pop(panel);
    return panel;
}

void UI_Beast::Enter(Place place, const std::string& title)
{
    _place = place;
    ResetUIPanel();
    Ui("LB_PageTitle").Text(title);
    // The wealth bar is set anew on every entry; otherwise the state for the hatch page would stay
    // when the player moves on.
    Ui("wealthbar")
        .Get<PlayerWealthBarWidget>()
        ->SetShowState(static_cast<int>(place == Place::Hatch ? ShowTheway::BeastLottery : ShowTheway::End));
}

void UI_Beast::RefreshMainUI()
{
    Enter(Place::Main, Kit::Words("神兽出战"));
    Kit::PageOf<BeastMainPage>(Ui("an_center"), "FR_Main").Show();
}

void UI_Beast::RefreshBeastList()
{
    Enter(Place::List, Kit::Words("神兽列表"));
    Kit::PageOf<BeastListPage>(Ui("an_center"), "FR_List").Open();
}

void UI_Beast::RefreshBeastWards()
{
    Enter(Place::Wards, Kit::Words("神兽结界"));
    Kit::PageOf<BeastWardsPage>(Ui("an_center"), "FR_Space").Open();
}

void UI_Beast::RefreshBeastHatch()
{
    Enter(Place::Hatch, Kit::Words("神兽孵化"));
    MainFastShowManager::Instance().SetBeastLotteryFlagEnter(true);
    DataCache::Reset(); // the tickets are no news any more
    Kit::PageOf<BeastHatchPage>(Ui("an_center"), "FR_Hatch").Show();
}

void UI_Beast::Back()
{
    // A detail opened from the list or the wards leads back there; opened from the main or the
    // hatch page it leads to the main page. Without a detail, list, wards and hatch lead to the
    // main page, and only the main page closes the screen.
    const bool inDetail = Ui("FR_BeastInfo").Shown();
    if (inDetail && _place == Place::List) {
        RefreshBeastList();
    } else if (inDetail && _place == Place::Wards) {
        RefreshBeastWards();
    } else if (inDetail || _place != Place::Main) {
        RefreshMainUI();
    } else {
        Close();
    }
}

void UI_Beast::RefreshBeastDetail(int typeId)
{
    // The check comes before anything is hidden, so an unknown id leaves the present page
    // standing.
    if (TableBeastDetail::Instance().ContainsKey(typeId)) {
        ResetUIPanel();
        Kit::PageOf<BeastDetailPage>(Ui("an_center"), "FR_BeastInfo").Open(typeId);
    }
}

void UI_Beast::RefreshBattleChangeChoose(int status, int subId)
{
    Kit::PageOf<BeastChooser>(Ui("an_center"), "FR_ChangeBeast").Open(status, subId);
}

bool UI_Beast::SendChange(const Callback<>& request)
{
    // Noted before sending, because the update event needs the power from before the change. There
    // is one field for it, so a second request would overwrite the value of the first.
    _oldPlayerPower = PlayerPower::Instance().GetPlayerPower();
    return Send(request);
}

void UI_Beast::ChangeBeast(int status, int subId, int typeId)
{
    const Ptr<BeastInfo> occupant = BeastManager::Instance().GetBattleInfoBySubId(status, subId);
    // An empty slot is sent as 0, meaning that no beast is replaced.
    const int replaced = occupant ? occupant->typeId : 0;
    if (SendChange([=] { NetManager::RequestBeastBattleChange(status, subId, typeId, replaced); })) {
        // Only a request that Send took becomes a wish; after a refusal _placing keeps what it
        // held.
        _placing = { .typeId = typeId, .battleStatus = status, .battleSubId = subId };
    }
}

void UI_Beast::EventBeastInfoUpdate()
{
    // The wish is cleared whatever comes of it: the first update after the request decides, and a
    // later one can't announce the same beast again.
    if (const std::optional<BeastInfo> wish = std::exchange(_placing, std::nullopt)) {
        const auto there = BeastManager::Instance().GetBattleInfoBySubId(wish->battleStatus, wish->battleSubId);
        if (there && there->typeId == wish->typeId) {
            AnnouncePlacing(*there);
        }
    }
    // Reads the old power and moves the mark in one step. With 1200 noted and 1350 now,
    // ChangePower gets 1200 and 1350 is kept, so a further update without a request starts from
    // 1350.
    const int before = std::exchange(_oldPlayerPower, PlayerPower::Instance().GetPlayerPower());
    RolePowerChangeManager::Instance().ChangePower(PowerChangeType::Beast, before, false);
    PlayerUnits::Instance().SendFormationToServer(true);
}

void UI_Beast::AnnouncePlacing(const BeastInfo& beast)
{
    constexpr int kSound = 431044, kHelpGuide = 7600, kSecondHelpGuide = 7650, kWardGuide = 7700;
    Kit::Say(Kit::Words("{0}已出战", Kit::Words(TableBeastDetail::Instance().GetData(beast.typeId)->beastName)));
    AudioManager::Instance().play(kSound);
    // A detail page that is open turns to the beast just placed.
    if (const View detail = Ui("FR_BeastInfo"); detail.Shown()) {
        detail.Get<BeastDetailPage>()->Select(beast.typeId);
    }
    const PlayerTutorial& player = PlayerTutorial::Instance();
    // A ward reports 7700 until that guide is finished. A battle slot above kLeadSlot reports
    // 7600, but only while neither 7600 nor 7650 is finished; the lead slot reports nothing.
    if (beast.battleStatus == Beasts::kInWard) {
        if (!player.isNewbeeFinished(kWardGuide)) {
            NewbeeGuide::Instance().SendStepToServer(kWardGuide);
        }
    } else if (beast.battleSubId > Beasts::kLeadSlot && !player.isNewbeeFinished(kHelpGuide)
        && !player.isNewbeeFinished(kSecondHelpGuide)) {
        NewbeeGuide::Instance().SendStepToServer(kHelpGuide);
    }
}

void UI_Beast::EventUpStarUpdate(Maybe<EventParam> param)
{
    constexpr int kSound = 431043;
    const auto result = param.As<BeastUpBeastParam>();
    if (!result || result->succeed <= 0) {
        return;
    }
    AudioManager::Instance().play(kSound);
    if (const auto kind = TableBeastDetail::Instance().GetData(result->typeId)) {
        const View frame = Ui("FR_UpstarTween");
        BeastLook::ShowKind(frame, *kind, "SP_BeastHD");
        // Both layers get the icon anew, since the frame is reused and would otherwise show the
        // beast raised before.
        frame["SP_BeastHDLight"].Picture(kind->beastIcon);
        frame["SP_BeastHDCover"].Picture(kind->beastIcon);
        Kit::ShowStars(frame["FR_Star"], result->curParam);
        Kit::Celebrate(frame);
    }
}

void UI_Beast::EventMakeUpdate(Maybe<EventParam> param)
{
    if (const auto result = param.As<BeastUpBeastParam>(); result && result->succeed > 0) {
        // The empty callback means that continuing merely hides the frame.
        UI_Tips::Instance()->ShowNewBeast(result->typeId, {});
    }
}
