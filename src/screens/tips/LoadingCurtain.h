#pragma once

#include "screens/tips/TipFrame.h"

/// Scenes change behind it: clouds drift in from both sides, an animal pops up between them.
class LoadingCurtain final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_Loading";

    void PlayLoadingAnimation();
    void CloseLoadingAnimation();
    void CheckUnclosedLoadingPanel();
    void OnPauseback();
    /// From the first cloud until nothing is left of them.
    bool Covers() const;

private:
    Routine Wait2CheckUnclosedLoadingPanel();
    Maybe<Node> LoadingVariant(int index);
    void BlockClicksWhileLoading(bool block);

    int mLoadingObjIdx = -1; // which of the two animations runs; -1: none
    RoutineHandle _closingCheck;
    double _cloudsEnd = 0;
};
