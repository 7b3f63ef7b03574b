/*
 * Shows up to seven sign-in days of the player's current turn and sends the sign-in. RefreshSignin
 * reads PlayerDaily and the table, then hands the parts to ShowDay, ShowFigure and ShowVideo;
 * signing itself redraws nothing and relies on a later refresh, such as the one on
 * EID_RefreshEvent. The sign button and the gift of the day that is due both end in OnSignClick,
 * which checks again whether signing is possible.
 */
#include "screens/events/welcome/UI_Event_FirstSign.h"

#include "core/events/Events.h"
#include "core/player/PlayerDaily.h"
#include "net/requests/MissionRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "services/ResourceManager.h"
#include "tables/events/SigninTables.h"
#include "ui/kit/Kit.h"
#include "ui/motion/Video.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "ui/widgets/UISkeldaDisplay.h"

namespace {

constexpr int kFirstDays = 7;

bool CanSignFirstDays()
{
    const PlayerDaily& player = PlayerDaily::Instance();
    return !player.IsCumulativeSigninToday
        && player.CumulativeSigninDays < std::ssize(TableCumulativeSignin::Instance().Values());
}

void GlowBehindGift(View glow, int itemId)
{
    constexpr float kScale = 0.7f;
    const Maybe<UIParticleDisplay> display = glow.Get<UIParticleDisplay>();
    // Each refresh draws the due slot again, so the glow from the last time is removed before a
    // new one is made.
    if (const Maybe<Node> last = display->GetEffectObj()) {
        last->Destroy();
    }
    display->CreateItemLightParticle(
        itemId, ResourceManager::Instance().FormatPath(ResPath::LightUp, ""), kScale, kScale);
}

}

void UI_Event_FirstSign::Initialize()
{
    Ui("Btn_Close").Click([this] { Close(); });
    Ui("Btn_Sign").Click([this] { OnSignClick(); });
    Ui("Gif").Click([this] { Kit::Pop(Ui("GifBig")); });
    Ui("GifBig").Click([this] { Ui("GifBig").Hide(); });
}

void UI_Event_FirstSign::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    QoDataAnalyticsManager::Instance().OnEvent("Event_meirizengli_Open");
    RefreshOn({ EID_RefreshEvent });
    // The enlarged video may have been left open on the last visit.
    Ui("GifBig").Hide();
    Screen::OnPanelOpen(param);
}

void UI_Event_FirstSign::RefreshSignin()
{
    const PlayerDaily& player = PlayerDaily::Instance();
    const auto days = TableCumulativeSignin::Instance().GetListByTurn(player.CumulativeSigninTurn);
    const int count = std::min(static_cast<int>(days.size()), kFirstDays);
    Kit::FillRows(Ui("FR_Award"), count,
        [this, days](View slot, int index) { ShowDay(slot, *days[static_cast<size_t>(index)], index); });
    Ui("Btn_Sign")
        .Enable(count > 0 && CanSignFirstDays())
        .Text(Kit::Words(player.IsCumulativeSigninToday ? "明天再来" : "签到"));
    // The button has been disabled above even for an empty turn. Everything below needs at least
    // one day: the clamp requires count to be 1 or more, and the rows are read without a further
    // check.
    if (count == 0) {
        return;
    }
    const int signedDays = std::min(player.CumulativeSigninDays, count);
    // Of seven days with 3 signed and today still open, today is 4 and advertised is 5. After
    // signing, 4 + 0 gives the same pair, so the screen keeps today's figure and goes on
    // announcing the next gift. With all seven signed both are 7. The lower bound of 1 keeps the
    // index below valid when nothing is signed.
    const int today = std::clamp(signedDays + !player.IsCumulativeSigninToday, 1, count);
    const int advertised = std::min(today + 1, count);
    const DataCumulativeSignin& next = *days[static_cast<size_t>(advertised - 1)];
    ShowFigure(days[static_cast<size_t>(today - 1)]->skeldaName);
    Ui("Labeldes/Label").Text(Kit::Words(next.name));
    // Tomorrow is mentioned only if today is signed and a further day is left to announce.
    Ui("Labelday/LB_When")
        .Text(Kit::Words(player.IsCumulativeSigninToday && advertised > today ? "明天，第" : "签到第"));
    Ui("Labelday/SP_Num").Picture(Format("UI_New_Style_Sign_{0}-1", advertised));
    ShowVideo(advertised - 1);
}

void UI_Event_FirstSign::ShowFigure(const std::string& name)
{
    const Maybe<UISkeldaDisplay> display = Ui("Skelda/UI_RoleIcon").Get<UISkeldaDisplay>();
    // Compared by prefix, so a node with something after the wanted name still counts as the same
    // figure and is kept.
    if (const Maybe<Node> shown = display->SkeldaObj(); shown && !shown->Name().starts_with(name)) {
        shown->Destroy();
    }
    display->CreateEffectEntity(ResourceManager::Instance().FormatPath(ResPath::Role, name));
}

void UI_Event_FirstSign::ShowDay(View slot, const DataCumulativeSignin& row, int index)
{
    const PlayerDaily& player = PlayerDaily::Instance();
    const bool taken = index < player.CumulativeSigninDays;
    // The index starts at 0, so with 3 days signed slots 0 to 2 are taken and slot 3 is due. Once
    // today is signed no slot is due until the flag is cleared.
    const bool due = index == player.CumulativeSigninDays && !player.IsCumulativeSigninToday;
    slot["LB_Day"].Text(Kit::Words("第{0}天", index + 1));
    slot["SP_ReawardLB"].Text(Kit::Words(row.name));
    slot["SP_Geted"].Show(taken);
    slot["SP_Selected"].Show(due);
    slot["PT_NextDay"].Show(row.isShow && !taken);
    // The day's texts and marks are already set; without an id and an amount the item, its click
    // and the glow are left alone.
    if (row.awardList.size() < 2) {
        return;
    }
    Kit::ShowItem(slot["Item01"], row.awardList[0], row.awardList[1]);
    slot["Item01"].Click([this, index] { OnSignItemClick(index); });
    if (due && slot["Item01"].Shown()) {
        GlowBehindGift(slot["SP_Selected/p"], row.awardList[0]);
    }
}

void UI_Event_FirstSign::ShowVideo(int rowId)
{
    const auto row = TableCumulativeSignin::Instance().GetData(rowId);
    // A missing row or a gifid below 1 hides the small video and ends here, before the row is read
    // again.
    if (!Ui("Gif").Show(row && row->gifid >= 1).Shown()) {
        return;
    }
    for (const char* screen : { "Gif/VideoGif", "GifBig/VideoGif" }) {
        Util::VideoPlayHD(row->gifid, true, Ui(screen).GetNode());
    }
    Kit::Fill(Ui("GifBig/Scroll View"), row->words, [](View line, int text) { line.Text(Kit::Words(text)); });
}

void UI_Event_FirstSign::OnSignClick()
{
    constexpr int kCumulative = 2;
    // The click is logged only when Send reports success, so clicks that send nothing aren't
    // counted.
    if (CanSignFirstDays() && Send([] { NetManager::Signin(kCumulative, 0); })) {
        QoDataAnalyticsManager::Instance().OnEvent("UI_ClickSign");
    }
}

void UI_Event_FirstSign::OnSignItemClick(int index)
{
    // Only the next gift in line reacts. After today's signing that is tomorrow's gift, and the
    // check in OnSignClick stops it.
    if (index == PlayerDaily::Instance().CumulativeSigninDays) {
        OnSignClick();
    }
}
