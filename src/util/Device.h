#pragma once

#include "base/Geometry.h"
#include "engine/render/Image.h"

#include <deque>
#include <string>
#include <string_view>
#include <vector>

namespace Util {

float GetBatteryLevel(); // 0 to 1
std::string GetGameVersion(); // "1.4.2rq2"

// --- pictures of hits in a battle, two at most

/// A part of a frame that the display keeps. Its pixels are only fetched when somebody wants them.
struct BattlePicture {
    uint32_t frame = 0; // texture
    int left = 0, top = 0, width = 0, height = 0;

    /// Empty when the display has lost it.
    Image Read() const;
};

inline std::vector<BattlePicture> temp_chaptured_texs;
void ClearPicture();
/// The part of the display between two corners, in pixels.
void CaptureCamera(Vec2 corner1, Vec2 corner2);
void SavePictureToLocal();

/// The engine's last 10000 errors, for the debug window.
inline std::deque<std::string> _trace_log;
void TraceLog(std::string_view content);
inline const std::deque<std::string>& GetTraceLog() { return _trace_log; }

/// Black on white.
Image EncodeQRCode(std::string_view text, int width, int height);

}
