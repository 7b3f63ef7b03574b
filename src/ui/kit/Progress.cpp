/*
 * Draws progress bars, claim buttons, star rows and attribute lines from the values passed in, and
 * keeps no state between calls. Each call sets both the shown and the hidden parts, so a reused
 * row keeps nothing of its former look.
 */
#include "ui/kit/Progress.h"

#include "engine/widget/Grid.h"
#include "engine/widget/Sprite.h"
#include "util/goods/ItemLook.h"

void Kit::ShowProgress(View bar, int64_t value, int64_t target, std::string_view text)
{
    if (const Maybe<Sprite> fill = bar["SP_Value"].Get<Sprite>()) {
        // 3 of 10 fills 0.3; a target of 0 or less counts as reached and fills the bar, which also
        // avoids dividing by zero.
        fill->SetFillAmount(target > 0 ? static_cast<float>(value) / static_cast<float>(target) : 1);
    }
    bar.Optional("LB_Num").Text(Format(text, value, target));
}

void Kit::ShowClaim(View button, Claim state, Callback<> claim, Callback<> go)
{
    button["BT_Get"].Show(state == Claim::Ready).Click(std::move(claim));
    button["BT_Finish"].Show(state == Claim::Taken);
    // Of the four buttons one shows for each state: `NotYet` picks "BT_Go" when there is somewhere
    // to go and this one otherwise.
    button["BT_Unfinish"].Show(state == Claim::NotYet && !go);
    button["BT_Go"].Show(state == Claim::NotYet && go).Click(go);
}

void Kit::ShowStars(View stars, int lit)
{
    for (size_t i = 0; stars && i < stars.GetNode().ChildCount(); ++i) {
        // With `lit` at 3, children 0 to 2 are lit.
        View(*stars.GetNode().Child(i)).Picture(static_cast<int>(i) < lit ? "ui-star-on" : "ui-star-off");
    }
}

void Kit::ShowUnitStars(View stars, int star)
{
    for (size_t i = 0; stars && i < stars.GetNode().ChildCount(); ++i) {
        Node& slot = *stars.GetNode().Child(i);
        slot.SetActive(Util::BStarShow(star, static_cast<int>(i)));
        Util::SetStarIcon(*slot.Get<Sprite>(), star, static_cast<int>(i));
    }
    if (const Maybe<Grid> row = stars.Get<Grid>()) {
        // Slots were switched on or off above, so the row is laid out again.
        row->Reposition();
    }
}

void Kit::ShowAttribute(View line, std::string_view name, std::string_view value, std::string_view next)
{
    line["LB_Name"].Text(name);
    line["LB_Value"].Text(value);
    line["SP_Arrow"].Show(!next.empty());
    line["LB_Next"].Text(next);
}
