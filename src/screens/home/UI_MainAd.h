#pragma once

/// The home screen's adverts.
class UI_MainAd {
public:
    static int GetCD();
};
