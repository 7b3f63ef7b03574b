#pragma once

#include "screens/battle/displays/BattleDisplay.h"
#include "ui/kit/View.h"
#include "util/SeededRandom.h"

/// What the two sides of a duel say to each other. One number names a talk: a phrase, or `kEmotions` + an emotion.
class BattleTalk final : public BattleDisplay {
public:
    static constexpr int kEmotions = 100;

    void Open() override;

    /// Not for some seconds after the last.
    bool CanTalk() const;
    /// Fills the own head's menu; `close` shuts it.
    void ShowPhrases(View menu, Callback<> close);
    /// Asks first. Each phrase has its row in the shop.
    void ClickedBuyTalk(int id, Callback<> onBought);
    void ToggleMute();
    void Report();

private:
    void RefreshEmotionList();
    void ClickedSendTalk(int id);
    void ShowMyTalk(int id);
    void ShowEnemyTalk(Maybe<EventParam> param);
    void ShowMyAutoTalk(Maybe<EventParam> param);
    void TalkAWord(Maybe<EventParam> param);
    void Show(bool own, int id);
    void Say(bool own, std::string_view words);
    View Bubble(bool own, std::string_view name) const;
    void Pop(View bubble);
    void InitTouziSeed();

    SeededRandom newRand { 0 }; // of the dice
    double _nextTalkAt = 0;
    bool canEnemyTalk = true;
    bool hasTipOff = false;
    Dict<std::string, RoutineHandle> _shrinking; // by the bubble's path
};
