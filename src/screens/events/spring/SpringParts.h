#pragma once

#include "ui/framework/TipRecords.h"
#include "ui/kit/Countdown.h"

class DataEventNew_NianShou;
class UIBasicPanel;

/// What the festival's screens have in common.
namespace SpringParts {

/// Binds the back and help buttons of a page.
void BindCorner(UIBasicPanel& screen, EIntroDes help);
void ShowTimeLeft(View label, Kit::TimeFormat format);
void OpenLimitShop();
Maybe<const DataEventNew_NianShou> CurrentMonster();

}
