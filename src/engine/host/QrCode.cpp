/*
 * Encodes a text with libqrencode and paints its square of modules, enlarged by a whole number of
 * pixels, into a white RGBA picture.
 */
#include "engine/host/QrCode.h"

#include <memory>
#include <qrencode.h>

Image MakeQrCode(std::string_view text, int width, int height)
{
    constexpr int kMargin = 4; // modules that readers want left white on each side
    // Version 0 lets the library choose the smallest code that holds the text.
    const std::unique_ptr<QRcode, decltype(&QRcode_free)> code(
        QRcode_encodeString(std::string(text).c_str(), 0, QR_ECLEVEL_L, QR_MODE_8, 1), &QRcode_free);
    // With 25 modules in 300 x 300 pixels, 300 / (25 + 8) gives 9 pixels each, and the code of 225
    // starts at 37.
    const int module = code ? std::min(width, height) / (code->width + 2 * kMargin) : 0; // pixels
    if (module < 1) {
        Log::Error("No QR code of {0} x {1} for {2} bytes", width, height, text.size());
        return {};
    }
    Image image { width, height,
        std::vector<uint8_t>(static_cast<size_t>(width) * static_cast<size_t>(height) * 4, 255) };
    const int left = (width - code->width * module) / 2;
    const int top = (height - code->width * module) / 2;
    for (int y = 0; y < code->width * module; ++y) {
        for (int x = 0; x < code->width * module; ++x) {
            // The lowest bit of a module's byte is its colour, 1 for black.
            if (code->data[y / module * code->width + x / module] & 1) {
                const auto pixel = static_cast<size_t>((top + y) * width + left + x) * 4;
                // Three bytes only: alpha stays 255.
                std::fill_n(image.pixels.begin() + static_cast<ptrdiff_t>(pixel), 3, 0);
            }
        }
    }
    return image;
}
