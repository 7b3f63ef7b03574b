#pragma once

#include "base/DateTime.h"
#include "screens/tips/TipFrame.h"
#include "tables/social/WordTables.h"
#include "ui/kit/View.h"

#include <deque>
#include <optional>

/// While the server looks for an opponent, players' cards run by. His is slipped in among them, and the match goes on
/// when it has reached the middle.
class ToolBattleMatch final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_Matching";

    /// Shows it and begins anew.
    void Init();
    /// The strip goes too, but stays while a scene loads: else the page below would show once more before the clouds.
    void End();
    bool Searches() const { return _isStart; }
    /// Only the first opponent of a search counts.
    void SendTurnInfo(const DataServerNames& record, Callback<> callBack);
    bool HasOpponent() const { return trueInfo.has_value(); }
    /// Once the opponent is known there is no way back.
    void SetCloseButton(bool show);

    void OnFrame() override;
    void OnDisable() override { End(); }

private:
    struct BattleMatchItem {
        View card;
        std::optional<DataServerNames> dataServer {};
        bool isTrueInfo = false;

        void Init(std::optional<DataServerNames> serverDef, bool isTrue);
        float X() const { return card.GetNode().Position().x; }
        void Move(float by) const { card.GetNode().SetPosition({ X() + by, 0 }); }
    };

    View Ui(std::string_view name) const { return View(GetNode())[name]; }
    void ShowTip() const;
    std::optional<DataServerNames> NextInQueue();
    void MoveCards();
    void WrapAround(BattleMatchItem& item);
    void ShowName(const DataServerNames& player) const;
    void GoOn();
    void Cancel();
    void RepeatSearch();

    std::vector<BattleMatchItem> _matchItemList;
    std::deque<DataServerNames> _queue;
    std::optional<DataServerNames> trueInfo;
    Callback<> _callBack;
    DateTime _startTime;
    bool _isStart = false; // the row moves
    bool _isSendTrueInfo = false; // the opponent waits for a card
    float _checkTime = 0; // seconds since he was found
    float timer = 0; // since the search was last asked for
    int limitcount = 0; // how often it was asked for again
};
