#pragma once

#include "screens/tips/TipFrame.h"

/// The five comics of the story, picture by picture. The stage map opens its chapters with the first four; a new
/// player's opening shows the last three, and the end of the fifth leads home.
class ComicAnimation final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_ComicAnimation";

    /// The next comic of the opening. It stays when it has ended.
    void Init();
    /// A chapter's comic; it goes when it has ended, and `action` runs.
    void Play(int id, Callback<> action);
    void SetActive(bool active); // in a moment
    /// Hidden, and before the opening's first comic.
    void Rewind();

    void OnCreate() override;
    void OnFrame() override;

private:
    static constexpr int kBeforeOpening = 2, kLast = 5;

    void Begin(int comic);
    void End();
    void SpeedClick();
    float GetSKipSoundPercent() const;
    void ClickSkipGuide();
    void ClickSkipAni();
    Routine ShowLater(bool active, float seconds);

    int aniShowCount = kBeforeOpening; // the comic, from 1
    float _playTime = 0; // seconds
    bool _isCurrentAniPlayEnd = true;
    bool _opening = false;
    Callback<> _action;
};
