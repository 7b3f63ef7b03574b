/*
 * Fills and wires two pop-ups that invite the player to another mode. Both look their type up in
 * one table, and both go buttons hide the pop-up before the main scene loads with that mode's
 * screen.
 */
#include "screens/tutorial/ModeInvitations.h"

#include "app/MainScene.h"
#include "engine/widget/Tween.h"
#include "util/text/Language.h"

namespace {

/// An invitation to the next mode.
struct ModeTexts {
    EUIResID screen;
    int title, text, dailyText;
};
constexpr ModeTexts kModes[] = {
    { UIID_StageNew, 530161, 530162, 530175 },
    { UIID_RankFight, 530163, 530164, 530176 },
};

// Types count from 1, so type 2 takes kModes[1]. Other types give null: the texts then stay as
// they are, and the go button only hides the pop-up.
Maybe<const ModeTexts> Mode(int type) { return type == 1 || type == 2 ? &kModes[type - 1] : nullptr; }

void JumpToMode(int type)
{
    if (const Maybe<const ModeTexts> mode = Mode(type)) {
        MakePtr<MainScene>(mode->screen)->Load();
    }
}

}

void ModeInvitation::Open(int type)
{
    Show();
    if (const Maybe<const ModeTexts> mode = Mode(type)) {
        SetText("FR_Talk/LB_Title", Util::GetLanguageStr(mode->title));
        SetText("FR_Talk/LB_Des", Util::GetLanguageStr(mode->text));
    }
    HideOnClick({ "FR_Talk/BT_Ignore" });
    Click("FR_Talk/BT_Go", [this, type] {
        Hide();
        JumpToMode(type);
    });
}

void DailyModeInvitation::Open(int type)
{
    Show();
    RestartTweensBelow(GetNode());
    if (const Maybe<const ModeTexts> mode = Mode(type)) {
        SetText("FR_Talk/LB_Des", Util::GetLanguageStr(mode->dailyText));
    }
    Click("FR_Talk/BT_Okay", [this, type] {
        Hide();
        JumpToMode(type);
    });
}
