#include "families/ListScreens.h"
#include "engine/object/Component.h"
#include "ui/lists/AutoScrollJump.h"
#include "ui/lists/CScrollView.h"
#include "ui/lists/DynamicFlexibleSizeScrollView.h"

void AddListScreens(ComponentTable& all)
{
    all.Add<AutoScrollJumpHandle>("AutoScrollJumpHandle");
    all.Add<CScrollViewHandle>("CScrollViewHandle");
    all.Add<DynamicFlexibleSizeScrollViewHandle>("DynamicFlexibleSizeScrollViewHandle");
}
