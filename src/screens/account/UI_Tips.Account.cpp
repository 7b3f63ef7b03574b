/*
 * Answers a request for the question panel with a notice that it is coming soon.
 */
#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"
#include "screens/OpenScreen.h"

void UI_Tips::OpenQuestionUI()
{
    PENDING();
    SayComingSoon();
}

void UI_Tips::CloseQuestion() { PENDING(); }

void UI_Tips::ShowOldPlayerFrame(std::string_view, int, int, int) { PENDING(); }
