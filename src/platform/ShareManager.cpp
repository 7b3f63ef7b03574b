/*
 * Asks the phone to share something and holds the follow-up until `OnShareBack` is called.
 */
#include "platform/ShareManager.h"

#include "base/Log.h"
#include "core/player/PlayerProfile.h"
#include "engine/host/Phone.h"
#include "platform/QoDataAnalyticsManager.h"
#include "util/Random.h"
#include "util/text/Language.h"

void ShareManager::OpenSharePanel() { QoDataAnalyticsManager::Instance().OnEvent("UI_Share_Begin"); }

void ShareManager::OpenSharePanelPic(std::string_view picturePath, Callback<> after)
{
    constexpr int kFirstText = 20146, kLastText = 20152;
    // Stored before the phone is called, because its answer looks for the action here.
    shareAction = std::move(after);
    NativeShare(Util::GetLanguageStr(Util::RandomRange(kFirstText, kLastText + 1)), picturePath,
        PlayerProfile::Instance().ShareUrl);
}

void ShareManager::NativeShare(std::string_view text, std::string_view picture, std::string_view address)
{
    Phone::Instance().Call("NativeShare", text, picture, address);
}

void ShareManager::OnShareBack()
{
    // Taken out before it runs, so a repeated report finds nothing to run. When `Guarded` returns
    // false, the action is put back for the next report.
    const Callback<> action = std::exchange(shareAction, nullptr);
    if (!Guarded("shareError stackTrace:", action)) {
        shareAction = action;
    }
}
