#pragma once

#include "engine/render/Image.h"

#include <string_view>

/// The text as a black on white QR code with its quiet margin, in the middle of a picture of this size. Empty, with a
/// log line, when the text is too long or the picture too small for it.
Image MakeQrCode(std::string_view text, int width, int height);
