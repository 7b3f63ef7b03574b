#pragma once

#include "engine/object/Node.h"
#include "ui/widgets/WealthCells.h"

#include <span>
#include <string>
#include <vector>

enum class GradeType : int;

/// The pass's screen, whose rewards the button beside the tokens shows while it is open.
struct TokenScreen {
    virtual void DisplayRewards() = 0;
};

/// The strip of currencies at the top of many screens. It keeps its numbers current, counts down to the next stamina
/// point, leads to where each currency is earned, and can carry a list of function buttons. Screens have it through a
/// `PlayerWealthBarWidget` in their layout.
class PlayerWealthBar : public Component {
public:
    /// Its layout.
    static constexpr const char* PrefabeName = "PlayerWealthBar";

    bool isAtMain = false;
    bool FunctionList = false;

    // PlayerWealthBar.cpp: amounts
    void DealHeroWealthRes();
    void ShowOneKeyPressStone(int count);
    void OnTokenCountChanage(int count);
    /// Raises the bar above a screen's own groups.
    void SetItemPanelUp(int panelNum);

    // PlayerWealthBar.States.cpp: which cells show
    void SetShowState(int show); // a `ShowTheway`
    void SetShowState(const std::vector<std::string>& openNameList);

    // PlayerWealthBar.Buttons.cpp
    void PlayFunctionList(bool toShow);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Maybe<Node> CellNode(WealthCell cell) const;
    void WriteCell(WealthCell cell);
    void WriteCells(WealthCells::Refresh refresh);
    void ShowDiscount(WealthCell cell, GradeType type);
    void RefreshGoodsCount();
    void RefreshWeaponXunBao();
    void RefreshGVGBattle() { WriteCell(WealthCell::GVGPoint); }
    void RefreshBoneBuild() { WriteCell(WealthCell::Bone); }
    void OnSyncGrade() { WriteCell(WealthCell::Grade); }
    void RefreshVit() { WriteCell(WealthCell::Power); }
    void OnSyncGoldStoneFree();
    void Ticking();
    void TickVit(Node& cell);

    void ShowCells(std::span<const WealthCell> cells, bool show);
    void ShowSummonCoins();
    void LayOut();

    void BindButtons();
    void BindFunctions();
    void CheckInfo(Node& ground);
    void CloseInfos();
    void RefreshFunctionList();
    void CheckShowRedPoint();
    Routine TellListOpen();

    bool _recorded = false; // the place below is known
    Vec2 _defaultPosition;
    bool _functionListStatus = false; // open
};
