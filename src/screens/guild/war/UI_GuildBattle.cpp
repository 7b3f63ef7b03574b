/*
 * Runs the main screen of the guild war: it places the map and panels, fetches the data they lack
 * and counts down the phase. Opening registers for news first and then requests whatever is
 * missing. Each tick of the second redraws the time and the loading bar. A change of phase starts
 * further requests, of which the later ones wait for the answer to the earlier.
 */
#include "screens/guild/war/UI_GuildBattle.h"

#include "app/MainScene.h"
#include "core/events/Guild.h"
#include "engine/controls/Slider.h"
#include "net/requests/GuildWarRequests.h"
#include "screens/guild/war/GuildWarMap.h"
#include "screens/guild/war/GuildWarPanels.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

using WarLook::Phase;
using WarLook::War;

void UI_GuildBattle::Initialize()
{
    Kit::PageOf<GuildWarMap>(Ui(), "FR_World");
    Kit::PageOf<GuildWarStandings>(Ui(), "FR_Standings");
    Kit::PageOf<GuildWarRecordPanel>(Ui(), "FR_MemberRecord");
    Kit::PageOf<GuildWarBar>(Ui(), "FR_Bar");
    Ui("BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::guildBattle); });
    Ui("BT_MyTree").Click([this] { Ui("FR_World").Get<GuildWarMap>()->OnClickTreeToCenter(); });
    Ui("BT_Back").Click([] {
        // The tag and the choice of scene rest on the same test, so a player without a guild lands
        // on the plain main scene with the tag off.
        GameConfige::toOpenGuildBattleTag = MyGuild::Exists();
        (MyGuild::Exists() ? MakePtr<MainScene>(UIID_Guild) : MakePtr<MainScene>())->Load();
    });
    BindZoom();
}

void UI_GuildBattle::BindZoom()
{
    constexpr float kStep = 0.2f;
    const Ref<Slider> slider = *Ui("FR_ScaleTool").Get<Slider>();
    // The slider's range from 0 to 1 becomes a label from about 50% to about 100%, while the map
    // gets the raw value.
    slider->onChange.Add([this](float value) {
        Ui("LB_Scale").Text(Format("{0}%", ToInt(50.5f + 50 * value)));
        Ui("FR_World").Get<GuildWarMap>()->Zoom(value);
    });
    // The buttons move the slider and not the map, which leaves label and zoom to the one handler
    // above. Steps are clamped: from 0.9 the next one ends at 1, not at 1.1.
    Ui("BT_Add").Click([slider] { slider->SetValue(std::min(slider->Value() + kStep, 1.f)); });
    Ui("BT_Minus").Click([slider] { slider->SetValue(std::max(slider->Value() - kStep, 0.f)); });
}

void UI_GuildBattle::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_SecondTicking, EID_GuildWarChangeType, EID_GuildWarInfoBack, EID_GuildWarInfoBackNow });
    // The event is used twice: RefreshOn redraws the screen, and this handler fetches what the new
    // phase needs.
    Listen<&UI_GuildBattle::GuildWarChangeType>(EID_GuildWarChangeType);
    War().isOpenGuildWarPaenl = true;
    RequestGuildWar();
    Screen::OnPanelOpen(param);
}

void UI_GuildBattle::OnPanelClose()
{
    Screen::OnPanelClose();
    GuildPopUp::HideAll(*this);
}

void UI_GuildBattle::Refresh()
{
    // A 0 means that the phase has no countdown, and a phase beyond the array is treated alike.
    // Phase 3 takes 450463, phase 2 hides FR_Time.
    constexpr int kTitles[] = { 0, 450462, 0, 450463, 450464 }; // by phase
    const auto phase = static_cast<size_t>(War().battleType);
    const int title = phase < std::size(kTitles) ? kTitles[phase] : 0;
    if (Ui("FR_Time").Show(title != 0).Shown()) {
        Ui("LB_TimeTitle").Text(Kit::Words(title));
        // Held at 0 because the time can run out before news of the next phase arrives.
        Ui("FR_Time/LB_Time").Text(Util::GetTime07Simple01(std::max(War().GetRemainTime(War().battleType), 0)));
    }
    ShowLoading();
}

/// How many guilds of the group have come, while others are on their way.
void UI_GuildBattle::ShowLoading()
{
    const std::vector<int>& group = War().guildWarGroupList;
    const auto known = std::ranges::count_if(
        group, [](int guild) { return bool(War().GetGuildWarInfo(guild, War().ShowsLastWar())); });
    // With three of four guilds known, the bar shows 3 of 4 while the fetch is busy. An empty
    // group never shows it, since 0 is not below 0.
    Ui("Loading").Show(_fetch.Busy() && known < std::ssize(group));
    Kit::ShowProgress(Ui("Loading/BarUP"), known, std::ssize(group));
}

void UI_GuildBattle::RequestGuildWar()
{
    FetchGroup();
    // Only gaps are filled here: a list that already has entries isn't asked for again when the
    // screen opens.
    if (War().ShowsLastWar() && War().guildWarInfoList.empty()) {
        NetManager::RequestGuildWarInfo(MyGuild::Id(), 0);
    }
    if (War().guildWarLogList.empty()) {
        NetManager::RequestGuildWarLog();
    }
}

/// Asks for the guilds that the map lacks.
void UI_GuildBattle::FetchGroup()
{
    _fetch.Release();
    // Which war is meant is fixed once for the whole batch. Guilds already known are skipped, so
    // calling this again asks only for the rest.
    _fetch.Send([last = War().ShowsLastWar()] {
        for (const int guild : War().guildWarGroupList) {
            if (!War().GetGuildWarInfo(guild, last)) {
                NetManager::RequestGuildWarInfo(guild, last);
            }
        }
    });
}

void UI_GuildBattle::GuildWarChangeType()
{
    static constexpr int kNoGroup = 450501;
    if (WarLook::Is(Phase::Enrolling)) {
        // The own guild's information is requested only after the answer about the award has come.
        NetManager::RequestGuildWarIsGetAward({ this, [] { NetManager::RequestGuildWarInfo(MyGuild::Id(), 0); } });
    } else if (WarLook::Is(Phase::Preparing)) {
        GuildPopUp::HideAll(*this); // what they show belongs to the last war
        // FetchGroup walks guildWarGroupList, so it has to wait for this answer. If the list is
        // still empty, the player is told and the fetch asks for nothing.
        NetManager::RequestGuildWarGroup({ this, [this] {
                                              if (War().guildWarGroupList.empty()) {
                                                  Kit::Say(Kit::Words(kNoGroup));
                                              }
                                              FetchGroup();
                                          } });
    }
}
