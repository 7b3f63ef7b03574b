#pragma once

#include "ui/kit/Screen.h"

/// A new player chooses a name and a sex, which costs nothing. The close button chooses too; a tap beside the window
/// only closes it, once the tutorial is over.
class UI_Rename final : public Screen<UIID_Rename> {
public:
    void Initialize() override;
    void OnFrame() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

private:
    static std::string GetRandomName();
    void Propose(std::string_view name);
    void ChooseSex(int sex);
    void OnSubmitName();
    void OnRenamed();

    int curSex = 0;
    bool _proposed = false; // the name in the field is none of the player's making
};
