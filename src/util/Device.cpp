/*
 * Small services around the device: version, battery, QR codes, a trace log and pictures of the
 * screen. A capture only keeps the frame and a rectangle; the pixels are read when the pictures
 * are saved. Kept frames hold textures until saving or clearing frees them.
 */
#include "util/Device.h"

#include "core/player/PlayerData.h"
#include "engine/host/Machine.h"
#include "engine/host/QrCode.h"
#include "engine/object/Clock.h"
#include "engine/render/Device.h"
#include "services/ResourceManager.h"
#include "settings/VersionInfo.h"

#include <cmath>

namespace {

void ForgetPictures()
{
    // The list is emptied as it is taken over, so no frame can be freed twice.
    for (const Util::BattlePicture& picture : std::exchange(Util::temp_chaptured_texs, {})) {
        Device::Instance().FreeTexture(picture.frame);
    }
}

}

namespace Util {

float GetBatteryLevel() { return Machine::BatteryLevel(); }
std::string GetGameVersion() { return VersionInfo::GetGameVersion(); }

Image BattlePicture::Read() const
{
    const Image screen = ::Device::Instance().ReadKept(frame);
    return screen.Empty() ? screen : screen.Cut(left, top, width, height);
}

void ClearPicture()
{
    // Numbering restarts only here; saving lets it run on.
    PlayerData::Instance().CurScreenShotIndex = 1;
    ForgetPictures();
}

void CaptureCamera(Vec2 corner1, Vec2 corner2)
{
    constexpr size_t kMost = 2;
    if (temp_chaptured_texs.size() >= kMost) {
        return;
    }
    ::Device& device = ::Device::Instance();
    const int screenWidth = ToInt(device.Size().x);
    const int screenHeight = ToInt(device.Size().y);
    const auto from = [](float a, float b, int end) { return std::clamp(static_cast<int>(std::min(a, b)), 0, end); };
    const int left = from(corner1.x, corner2.x, screenWidth);
    const int bottom = from(corner1.y, corner2.y, screenHeight);
    // Cut at the screen's edge: from 1900 to 2000 on a width of 1920 leaves 20.
    const int width = std::min(static_cast<int>(std::abs(corner1.x - corner2.x)), screenWidth - left);
    const int height = std::min(static_cast<int>(std::abs(corner1.y - corner2.y)), screenHeight - bottom);
    if (width > 0 && height > 0) {
        // Corners count from the bottom, pictures from the top: height 1080, bottom 100 and 300
        // high give top 680.
        temp_chaptured_texs.push_back({ device.KeepFrame(), left, screenHeight - bottom - height, width, height });
    }
}

void SavePictureToLocal()
{
    for (const BattlePicture& picture : temp_chaptured_texs) {
        if (const Image image = picture.Read(); !image.Empty()) {
            // An unreadable picture uses up no number.
            ResourceManager::Instance().SaveScreenShot(image, ToText(PlayerData::Instance().CurScreenShotIndex++));
        }
    }
    ForgetPictures();
}

void TraceLog(std::string_view content)
{
    constexpr size_t kMost = 10000;
    const int seconds = static_cast<int>(Clock::UnscaledNow());
    // 3725 seconds of running time print as 01:02:05.
    _trace_log.push_back(Format("{0:00}:{1:00}:{2:00} [{3}] MSG:{4}", seconds / 3600, seconds / 60 % 60, seconds % 60,
        DateTime::LocalNow().ToString("HH:mm:ss"), content));
    if (_trace_log.size() > kMost) {
        _trace_log.pop_front();
    }
}

Image EncodeQRCode(std::string_view text, int width, int height) { return MakeQrCode(text, width, height); }

}
