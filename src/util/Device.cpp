#include "util/Device.h"

#include "app/ResourceManager.h"
#include "app/VersionInfo.h"
#include "core/PlayerData.h"
#include "engine/host/Machine.h"
#include "engine/host/QrCode.h"
#include "engine/object/Clock.h"
#include "engine/render/Device.h"

#include <cmath>

namespace Util {

float GetBatteryLevel() { return Machine::BatteryLevel(); }
std::string GetGameVersion() { return VersionInfo::GetGameVersion(); }

void ClearPicture()
{
    PlayerData::Instance().CurScreenShotIndex = 1;
    temp_chaptured_texs.clear();
}

void CaptureCamera(Vec2 corner1, Vec2 corner2)
{
    constexpr size_t kMost = 2;
    if (temp_chaptured_texs.size() >= kMost) {
        return;
    }
    const Image screen = ::Device::Instance().Capture();
    const auto from = [](float a, float b, int end) { return std::clamp(static_cast<int>(std::min(a, b)), 0, end); };
    const int left = from(corner1.x, corner2.x, screen.width);
    const int bottom = from(corner1.y, corner2.y, screen.height);
    const int width = std::min(static_cast<int>(std::abs(corner1.x - corner2.x)), screen.width - left);
    const int height = std::min(static_cast<int>(std::abs(corner1.y - corner2.y)), screen.height - bottom);
    if (width > 0 && height > 0) {
        temp_chaptured_texs.push_back(screen.Cut(left, screen.height - bottom - height, width, height));
    }
}

void SavePictureToLocal()
{
    for (const Image& picture : temp_chaptured_texs) {
        ResourceManager::Instance().SaveScreenShot(picture, ToText(PlayerData::Instance().CurScreenShotIndex++));
    }
    temp_chaptured_texs.clear();
}

void TraceLog(std::string_view content)
{
    constexpr size_t kMost = 10000;
    const int seconds = static_cast<int>(Clock::UnscaledNow());
    _trace_log.push_back(Format("{0:00}:{1:00}:{2:00} [{3}] MSG:{4}", seconds / 3600, seconds / 60 % 60, seconds % 60,
        DateTime::LocalNow().ToString("HH:mm:ss"), content));
    if (_trace_log.size() > kMost) {
        _trace_log.pop_front();
    }
}

Image EncodeQRCode(std::string_view text, int width, int height) { return MakeQrCode(text, width, height); }

}
