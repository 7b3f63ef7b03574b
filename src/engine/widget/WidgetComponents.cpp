/*
 * Puts the interface's components into the one shared component table, under strings that equal
 * their class names.
 */
#include "engine/widget/WidgetComponents.h"

#include "engine/widget/Cover.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/DrawableSlot.h"
#include "engine/widget/Edge.h"
#include "engine/widget/EvenText.h"
#include "engine/widget/Foreground.h"
#include "engine/widget/GradientLabel.h"
#include "engine/widget/HoleMask.h"
#include "engine/widget/Label.h"
#include "engine/widget/PictureWidget.h"
#include "engine/widget/QoScreenFit.h"
#include "engine/widget/QoScreenOffset.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Strip.h"
#include "engine/widget/Veil.h"

void AddWidgetComponents()
{
    ComponentTable& table = ComponentTable::Instance();
    // Widget itself is absent, since its FillGeometry is pure virtual and it can't be created. A
    // new component needs its own line here before the table knows it by name. Box is declared in
    // Widget.h and Recedes in Veil.h, so neither has an include named after it.
    table.Add<Box>("Box");
    table.Add<Cover>("Cover");
    table.Add<DepthGroup>("DepthGroup");
    table.Add<DrawableSlot>("DrawableSlot");
    table.Add<Edge>("Edge");
    table.Add<EvenText>("EvenText");
    table.Add<Foreground>("Foreground");
    table.Add<GradientLabel>("GradientLabel");
    table.Add<HoleMask>("HoleMask");
    table.Add<Label>("Label");
    table.Add<QoScreenFit>("QoScreenFit");
    table.Add<QoScreenOffset>("QoScreenOffset");
    table.Add<PictureWidget>("PictureWidget");
    table.Add<Recedes>("Recedes");
    table.Add<Sprite>("Sprite");
    table.Add<Strip>("Strip");
    table.Add<Veil>("Veil");
}
