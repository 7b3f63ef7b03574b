#pragma once

#include "ui/kit/Page.h"

class DataEvent17ForestQA;

// The two games that a single roll may stop at. Neither closes before the player has played, unless the server fails
// him: then he may try again or leave.

/// One hand against the server's, within ten seconds.
class RockPaperScissorsView final : public Page {
public:
    void Open();
    void OnFrame() override;

private:
    void Initialize() override;
    void OnShow() override;
    void ShowAwardInfo();
    void StartRound();
    void onClickSelect(int index);
    void RefreshSelectView(int index);
    void UpdateOtherInfo(Maybe<EventParam> param);
    void RefreshOtherInfo(int hand);
    void AllowClosing(bool allowed);

    float _secondsLeft = 0; // however fast the game runs
    bool _isStop = false; // the hand is fixed
    bool _mayClose = false;
};

/// A question with three answers.
class AnswerView final : public Page {
public:
    void Open(const DataEvent17ForestQA& row);

private:
    void Initialize() override;
    void OfferAnswers();
    void onClickSelected(int answer);
    void AllowClosing(bool allowed);
    View AnswerButton(int answer) const { return Ui(Format("BT_Answer_{0}", answer + 1)); }

    Maybe<const DataEvent17ForestQA> _config;
    bool _isSeleted = false;
    bool _mayClose = false;
};
