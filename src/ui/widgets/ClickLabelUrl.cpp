/*
 * Looks up the link under the last touch and opens it; without a label, or beside a link, nothing
 * happens.
 */
#include "ui/widgets/ClickLabelUrl.h"

#include "engine/host/Machine.h"
#include "engine/input/Input.h"
#include "engine/widget/Label.h"

void ClickLabelUrl::OnClick(Touch&)
{
    const Maybe<Label> label = GetNode().Get<Label>();
    const std::string link = label ? label->LinkAt(Input::LastWorldPosition()) : std::string();
    if (!link.empty()) {
        Machine::OpenAddress(link);
    }
}
