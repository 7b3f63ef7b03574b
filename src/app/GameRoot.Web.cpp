/*
 * Talks to web services for the root object: content moderation, the bulletin and player icons.
 * The calls start routines on the root object, which wait for the reply and then apply it. An icon
 * also passes through a background job that decodes it, scales it and turns it into Base64 text of
 * a JPEG.
 */
#include "app/GameRoot.h"

#include "core/player/PlayerData.h"
#include "engine/object/Background.h"
#include "engine/render/Image.h"
#include "engine/web/WebRequest.h"
#include "features/home/Announcements.h"
#include "net/requests/ProfileRequests.h"
#include "services/OutsideService.h"
#include "services/URLBuilder.h"
#include "services/URLRequest.h"
#include "settings/VersionInfo.h"

namespace {

/// Only an explicit verdict blocks: a service that is down must not silence the players.
Routine CheckContent(WebRequest::Form form, bool isText, Callback<> success, Callback<> fail)
{
    const Ref<WebRequest> request = WebRequest::Send(std::move(form));
    co_await Finished(request);
    if (!request->Error().empty()) {
        Log::Warning("The content check failed: {0}", request->Error());
    }
    const std::string verdict
        = OutsideService::TextAt(*request, isText ? "/result/antispam/action" : "/antispam/0/action");
    // Blocking takes the code "200" and an action that is neither empty nor "0": "200" with "1"
    // calls `fail`, while "200" with "0", or any other code, calls `success`.
    const bool blocked = OutsideService::TextAt(*request, "/code") == "200" && !verdict.empty() && verdict != "0";
    (blocked ? fail : success)();
}

Routine FetchBulletin()
{
    const Ref<WebRequest> request = OutsideService::Get(
        URLRequest::URLAntiCacheRandomizer(URLBuilder::URL_Bulletin(VersionInfo::kBulletinFileName)));
    co_await Finished(request);
    // After a failed fetch the former bulletin stays in place.
    if (OutsideService::Succeeded(*request)) {
        PlayerData::Instance().bulletinContent = request->Text();
        Util::SetNewAnnouncement(0);
    }
}

Routine FetchIcon(std::string url, int playerId)
{
    constexpr size_t kLargestAvatar = 4 << 20;
    constexpr int kSide = 128;
    const Ref<WebRequest> request = OutsideService::Get(url, kLargestAvatar);
    co_await Finished(request);
    // Another account may have logged in during the download, and the picture must not go to it.
    if (!OutsideService::Succeeded(*request) || PlayerData::Instance().ID != playerId) {
        co_return;
    }
    // Shared by the job, which fills it, and the completion, which reads it. It stays empty when
    // the picture can't be decoded, and then nothing is sent.
    const auto icon = std::make_shared<std::string>();
    const auto shrink = [icon, bytes = std::vector(request->Data().begin(), request->Data().end())] {
        if (const std::optional<Image> picture = Image::Decode(bytes)) {
            *icon = GameRoot::TextureToBase64(*picture, kSide, kSide);
        }
    };
    Background::Run(shrink, [icon, playerId] {
        // The account is compared once more, since it can also change while the job runs.
        if (!icon->empty() && PlayerData::Instance().ID == playerId) {
            NetManager::RequestChangeIcon(*icon, 0);
        }
    });
}

}

void GameRoot::PostCheckContentSafe(
    std::string_view url, std::string_view postData, bool isText, Callback<> success, Callback<> fail)
{
    // Without an address nothing is checked, and `success` runs before this call returns.
    if (url.empty()) {
        success();
        return;
    }
    // The views are copied into strings, because the routine can outlive the caller's text.
    WebRequest::Form form { .url = std::string(url),
        .method = "POST",
        .headers = { { "Content-Type", "application/x-www-form-urlencoded;charset=utf-8" } },
        .body = std::string(postData),
        .timeout = OutsideService::kTimeout,
        .maxSize = OutsideService::kLargestReply };
    StartOnApp(Root().Get(), CheckContent(std::move(form), isText, std::move(success), std::move(fail)));
}

void GameRoot::RefreshServerBulletin() { StartOnApp(Root().Get(), FetchBulletin()); }

void GameRoot::SetIconFromUrl(std::string_view url)
{
    StartOnApp(Root().Get(), FetchIcon(std::string(url), PlayerData::Instance().ID));
}

Image GameRoot::ScaleTexture(const Image& source, int targetWidth, int targetHeight)
{
    return source.Scaled(targetWidth, targetHeight);
}

std::string GameRoot::TextureToBase64(const Image& texture, int width, int height)
{
    return Text::ToBase64(ScaleTexture(texture, width, height).ToJpeg());
}
