/*
 * Asks one question, marks the chosen answer as right or wrong on the spot, and sends the choice
 * to the server for the award. Opening locks the window and offers the answers afresh; a choice
 * fixes the answer and unlocks it.
 */
#include "screens/events/dice/DiceStops.h"

#include "net/requests/FestivalRequests.h"
#include "services/AudioManager.h"
#include "tables/stages/ForestTables.h"
#include "ui/kit/Boxes.h"

namespace {

constexpr int kAnswers = 3;

}

void AnswerView::Initialize()
{
    for (int answer = 0; answer < kAnswers; ++answer) {
        AnswerButton(answer).Click([this, answer] { onClickSelected(answer); });
    }
    for (const std::string_view closer : { "SP_Mask", "BT_Close/Sprite" }) {
        Ui(closer).Click([this] {
            if (_mayClose) {
                Hide();
            }
        });
    }
}

void AnswerView::Open(const DataEvent17ForestQA& row)
{
    _config = &row;
    Show();
    Ui("LB_Question").Text(Kit::Words(row.Question));
    AllowClosing(false);
    OfferAnswers();
}

void AnswerView::OfferAnswers()
{
    _isSeleted = false;
    const std::string_view answers[kAnswers] = { _config->Answer1, _config->Answer2, _config->Answer3 };
    for (int answer = 0; answer < kAnswers; ++answer) {
        const std::string words = Kit::Words(answers[answer]);
        // Both looks get the text now, so a click just has to swap them.
        AnswerButton(answer)["FR_Selected"].Hide()["LB_Answer"].Text(words);
        AnswerButton(answer)["FR_UnSelected"].Show()["LB_Answer"].Text(words);
    }
}

void AnswerView::onClickSelected(int answer)
{
    constexpr int kRightSound = 431043, kWrongSound = 431040;
    // The first click wins: exchange sets the flag and returns its old value, so later clicks stop
    // here until OfferAnswers clears it.
    if (!_config || std::exchange(_isSeleted, true)) {
        return;
    }
    // Answers count from 0 here and in the request, while the button names count from 1:
    // BT_Answer_1 is answer 0.
    const bool right = answer == _config->YesAnswerId;
    const View button = AnswerButton(answer);
    button["FR_UnSelected"].Hide();
    button["FR_Selected"].Show();
    button["SP_Ture"].Show(right);
    button["SP_False"].Show(!right);
    AudioManager::Instance().play(right ? kRightSound : kWrongSound);
    AllowClosing(true);
    Send([&] { NetManager::GetQuesttionAward(static_cast<int>(_config->Id), answer); }, [this] { OfferAnswers(); });
}

void AnswerView::AllowClosing(bool allowed)
{
    _mayClose = allowed;
    Ui("BT_Close").Show(allowed);
}
