/*
 * Stacks an icon for each special rule that has a picture, then unfolds their names for three
 * seconds when the event asks for it. Open builds the icons before it listens, and both the
 * introduction and the clicks work on the list filled then. Names open and close through the scale
 * tweens below each icon.
 */
#include "screens/battle/displays/ModeIcons.h"

#include "battle/flow/GameManager.h"
#include "core/events/Battle.h"
#include "engine/widget/Tween.h"
#include "settings/GameConfige.h"
#include "ui/framework/UIHelp.h"

namespace {

/// Other rules have no icon.
constexpr std::pair<SpecialGameType, std::string_view> kModeIcons[] = {
    { SpecialGameType::月亮, "FR_ModeSpace" },
    { SpecialGameType::道具狂欢, "FR_ModeProp" },
    { SpecialGameType::黑夜, "FR_ModeNight" },
    { SpecialGameType::燃烧, "FR_ModeFire" },
    { SpecialGameType::冰块, "FR_ModeIce" },
    { SpecialGameType::昏睡, "FR_ModeSleep" },
    { SpecialGameType::英雄乱斗, "FR_ModeHero" },
};

}

void ModeIcons::Open()
{
    InitModeIcon();
    Listen<&ModeIcons::EventOpenModeIcon>(EID_OpenModeIcon);
}

void ModeIcons::InitModeIcon()
{
    if (GameConfige::_gameType == GameType::P2VE) { // nobody skips a turn there
        UpdateIcon("FR_ModeCoopeation");
        return;
    }
    if (!GameManager::IsLocalLeft()) { // the corner belongs to the button that skips a turn
        Child("an_bl/ModeParent").SetPosition({ 156, 0 });
    } else if (!GameConfige::_isPVP()) { // there the stage's goals stand
        Child("an_bl/ModeParent").SetPosition({ 0, 104 });
    }
    // The order of this list is the order of the icons from bottom to top; rules without a picture
    // leave no gap.
    for (const SpecialGameType rule : GameConfige::_specialTypeList) {
        const auto icon = std::ranges::find(kModeIcons, rule, &std::pair<SpecialGameType, std::string_view>::first);
        if (icon != std::end(kModeIcons)) {
            UpdateIcon(icon->second);
        }
    }
}

void ModeIcons::UpdateIcon(std::string_view picture)
{
    constexpr float kFirst = 45, kGap = 72;
    Node& icon = Child("an_bl/Icon_Mode_Prefab").Copy(&Child("an_bl/ModeParent"));
    // The list's size is the icon's place, so it must be read before the push below: heights are
    // 45, 117, 189 and so on.
    icon.SetPosition({ kFirst, kFirst + kGap * static_cast<float>(_showMagicIntroList.size()) });
    icon.SetActive(true);
    // The copied prefab holds the pictures of the different rules, so they are switched off before
    // the right one is switched on.
    UIHelp::SetAllChildActive(icon, false);
    UIHelp::SetActive(icon, picture, true);
    _showMagicIntroList.push_back(icon);
}

void ModeIcons::OnClickModeIcon(Node& icon)
{
    for (const Ref<TweenScale>& name : icon.AllBelow<TweenScale>(false)) {
        // A width of 0 means folded, so the tween plays forward; at any other width, even halfway,
        // it plays back.
        name->Play(name->Value().x == 0);
    }
}

void ModeIcons::EventOpenModeIcon()
{
    // An introduction still running would fold the names before the new three seconds are over.
    _introduction.Stop();
    _introduction = Start(Introduce());
}

/// The names would cover animals if they stayed. From then on a click unfolds them.
Routine ModeIcons::Introduce()
{
    constexpr float kShown = 3;
    Unfold(true);
    co_await Seconds(kShown);
    Unfold(false);
    for (const Ref<Node>& icon : _showMagicIntroList) {
        Click(*icon, { &*icon, [icon] { OnClickModeIcon(*icon); } });
    }
}

void ModeIcons::Unfold(bool open)
{
    for (const Ref<Node>& icon : _showMagicIntroList) {
        for (const Ref<TweenScale>& name : icon->AllBelow<TweenScale>(false)) {
            name->Play(open);
        }
    }
}
