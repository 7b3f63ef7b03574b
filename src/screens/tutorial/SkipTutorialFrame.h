#pragma once

#include "screens/tips/TipFrame.h"

/// The choice whether to learn the game, for a new player on a device on which it was played before.
class SkipTutorialFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_SkipTutorial";

    /// Goes on behind the opening, for a new device without asking.
    static void Skip(bool isReconnect);

    void OnCreate() override;

private:
    void ClickSkipNewbee();
    void ClickSkipTeach();
    void ClickReWatchMovie();
    void ClickStartTeach();
};
