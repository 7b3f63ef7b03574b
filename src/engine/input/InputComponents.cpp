/*
 * Enters each class for touches, layouts, controls and tweens in the one shared component table,
 * under the text name by which templates and layouts ask for it. The call has to come before
 * anything is built from those names.
 */
#include "engine/input/InputComponents.h"

#include "engine/controls/CenterOnChild.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollBar.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/input/Button.h"
#include "engine/input/ClickListener.h"
#include "engine/input/DragForward.h"
#include "engine/input/DragMove.h"
#include "engine/input/Relay.h"
#include "engine/input/TouchArea.h"
#include "engine/widget/Anchor.h"
#include "engine/widget/FrameAnimation.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Table.h"
#include "engine/widget/Tween.h"
#include "engine/widget/Typewriter.h"

void AddInputComponents()
{
    // The table is shared by the whole program, so nothing is returned and the entries outlive
    // this call.
    ComponentTable& table = ComponentTable::Instance();
    // The string is what data files spell out, so it must stay when a class is renamed, or
    // existing templates and layouts no longer find it.
    table.Add<TouchArea>("TouchArea");
    table.Add<ClickListener>("ClickListener");
    table.Add<Button>("Button");
    table.Add<DragForward>("DragForward");
    table.Add<DragMove>("DragMove");
    table.Add<Relay>("Relay");

    table.Add<Anchor>("Anchor");
    table.Add<Grid>("Grid");
    table.Add<Table>("Table");
    table.Add<ScrollView>("ScrollView");
    table.Add<ScrollBar>("ScrollBar");
    table.Add<CenterOnChild>("CenterOnChild");

    table.Add<Toggle>("Toggle");
    table.Add<Slider>("Slider");
    table.Add<InputField>("InputField");
    table.Add<Typewriter>("Typewriter");
    table.Add<FrameAnimation>("FrameAnimation");

    table.Add<TweenScale>("TweenScale");
    table.Add<TweenPosition>("TweenPosition");
    table.Add<TweenRotation>("TweenRotation");
    table.Add<TweenAlpha>("TweenAlpha");
    table.Add<TweenColor>("TweenColor");
}
