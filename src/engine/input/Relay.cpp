/*
 * Passes a click on by climbing from the clicked node and searching ever larger subtrees for a
 * listener of the given name.
 */
#include "engine/input/Relay.h"

#include "engine/input/ClickListener.h"
#include "engine/input/TouchArea.h"

void Relay::Click(const Node& from, std::string_view name)
{
    for (Maybe<Node> around = from.Parent(); around; around = around->Parent()) {
        for (const Ref<ClickListener>& listener : around->AllBelow<ClickListener>(false)) {
            if (listener->GetNode().Name() != name) {
                continue;
            }
            // A namesake that is switched off ends the search too, so no farther one is clicked in
            // its place.
            if (listener->GetNode().Get<TouchArea>()->Listening()) {
                Touch touch;
                listener->OnClick(touch);
            }
            return;
        }
    }
}
