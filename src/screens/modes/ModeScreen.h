#pragma once

#include "features/home/MainFastShowManager.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/View.h"

class UIBasicPanel;

/// What the screens of the modes do alike.
namespace ModeScreen {

/// Who came back from a battle leaves to the hall of the modes.
void Bind(UIBasicPanel& screen, View back, View help = {}, EIntroDes intro = {});
/// Ends the lesson that leads there, and tells the short cuts at home.
void Visit(int lesson, MainFastType shortCut = MainFastType::None);

}
