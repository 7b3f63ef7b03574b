#pragma once

#include "screens/tips/TipFrame.h"

/// The choice whether to learn the game.
class SkipTutorialFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_SkipTutorial";

    /// Leads a newcomer into the opening; who has been through it (`isReconnect`) goes on with his first fight at home.
    static void Skip(bool isReconnect);

    void OnCreate() override;

private:
    void ClickSkipNewbee();
    void ClickSkipTeach();
    void ClickReWatchMovie();
    void ClickStartTeach();
};
