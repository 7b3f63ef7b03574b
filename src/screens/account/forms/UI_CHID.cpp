/*
 * Takes a name and an identity number, checks them locally and sends them to the server. The
 * answer is read from the player's profile, and only an accepted one closes the form.
 */
#include "screens/account/forms/UI_CHID.h"

#include "core/player/PlayerProfile.h"
#include "engine/controls/InputField.h"
#include "net/requests/LoginRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "ui/kit/Kit.h"
#include "util/text/TextTools.h"

namespace {

constexpr int kRealNameAccepted = 20434, kRealNameWrong = 20435; // texts

}

void UI_CHID::Initialize()
{
    Ui("BT_OK").Click([this] { Centifacate(); });
}

void UI_CHID::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    QoDataAnalyticsManager::Instance().OnEvent("UI_Bangding_Open");
}

void UI_CHID::Centifacate()
{
    const std::string name = Ui("FR_InputName").Get<InputField>()->Text();
    const std::string cid = Ui("FR_InputCHID").Get<InputField>()->Text();
    // Input that fails here is never sent and gets the same text as a refusal by the server.
    if (name.empty() || !Util::CentificateRole(cid)) {
        Kit::Say(Kit::Words(kRealNameWrong));
        return;
    }
    Send([&] { NetManager::RequestCentificate(name, cid, { this, [this] { OnAnswered(); } }); });
}

void UI_CHID::OnAnswered()
{
    // The callback brings no result, so the profile must already hold the new state; 0 means
    // refused.
    if (PlayerProfile::Instance().CentificateState == 0) {
        Kit::Say(Kit::Words(kRealNameWrong));
        return;
    }
    Kit::Say(Kit::Words(kRealNameAccepted));
    QoDataAnalyticsManager::Instance().OnEvent("UI_ShiMing_Finish");
    Close();
}
