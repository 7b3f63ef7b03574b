#pragma once

#include "ui/kit/Page.h"

/// The stage result's view of a lesson: a banner, then a card for each lesson before a passing landscape. The card of
/// the one just won is stamped, and the next one spins and leads on.
class LessonResult final : public Page {
public:
    void ShowBanner();
    void ClickResumeTuratial();

    void Initialize() override;
    void OnFrame() override;

private:
    enum class Look { Finished, JustFinished, Open, Ahead };

    View Card(int number) const { return Ui(Format("Tutorial_{0}", number)); }
    void ShowCard(int number, Look look);
    Routine PlayFinish(int number);
    Routine PlayOpen(int number);
    void OnClickTutorial();
    void MoveLandscape();

    float autoClickResumeTuratial = 0; // seconds until the banner goes by itself
};
