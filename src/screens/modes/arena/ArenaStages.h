#pragma once

#include "features/modes/ArenaBattleManager.h"
#include "ui/kit/Screen.h"

/// Sign-up, the player's first fights and the boxes that they earn.
class UI_ArenaAudition final : public Screen<UIID_ArenaAudition> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void Tick();

    bool InAudition() const;
    Maybe<const ArenaBattleManager::BattleDic> Qualified() const;
    void RefreshLeftUI();
    void RefreshLogUI();
    void RefreshJoinState();
    void RefreshTime();
    void Join();
    void TakeBox();

    int _dataType = 0;
};

/// The groups' tables and their fights.
class UI_ArenaGroup final : public Screen<UIID_ArenaGroup> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void ShowGroup(View cell, ArenaBattleManager::Players players);
    void RefreshLog();

    int _dataType = 0;
    int _group = 0; // whose fights show
};

/// The bracket of the last sixteen, and the guesses on it.
class UI_ArenaBattle final : public Screen<UIID_ArenaBattle> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void RefreshTime();
    void ShowRedPointState();

    bool PathLives(const ArenaBattleManager::Players& match) const;
    void SetGroupItem(int groupKey);
    void OnLogItem(int groupKey);
    void OpenGuesses();
    void RefreshGuess();
    void ShowGuess(View row, const ArenaBattleManager::Players& match);
    void OnGuessClick(int group, int side);
    void OnGuessAwardClick();

    int _dataType = 0;
};

/// Where the two of a match wait for each other.
class UI_ArenaRoom final : public Screen<UIID_ArenaRoom> {
    enum ReadyState { Ask, Ready, Withdraw, Alone };

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void Refresh() override;
    void EventRoomParam(Maybe<EventParam> param);
    void EventTicking();
    void RefreshTitle();
    void ShowContestant(View view, const ArenaBattleInfo& player, bool isLeft);
    bool IsReady(int userId) const;
    void Tell(ReadyState state);

    UIArenaRoomParam _match;
    std::optional<std::vector<int>> _readyList; // unknown until the server has answered
};

/// Announces a moment of the tournament, once.
class UI_ArenaShow final : public Screen<UIID_ArenaShow> {
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void CheckAndShowUI(int showFlag);
    /// The frame with its title and text, and with none of its lists.
    View ShowAnnouncement(int title);
    void RefreshGroupUI(int showFlag);
    void RefreshGroupUIFour(int showFlag);
    void RefreshJoinUI();
    void RefreshChampionUI();
    void RefreshAuditionUI();
    void OfferHub(const char* label, int dataType);
};
