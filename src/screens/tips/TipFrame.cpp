/*
 * Looks up a frame of the overlay by region and name, and gives the frames their short ways to
 * texts and clicks below their own node.
 */
#include "screens/tips/TipFrame.h"

#include "screens/tips/UI_Tips.h"
#include "ui/framework/UIHelp.h"

Maybe<Node> TipFrame::Locate(std::string_view region, std::string_view name, bool make)
{
    const Maybe<UI_Tips> tips = UI_Tips::Instance();
    const Maybe<Node> parent = tips ? tips->GetNode().Find(region) : nullptr;
    // No overlay or no such region gives nothing. Get dereferences the result, so it needs both to
    // exist; Find passes the nothing on.
    if (!parent) {
        return nullptr;
    }
    const Maybe<Node> own = parent->Find(name);
    return own ? own : tips->DetailParentFind(name, parent, make);
}

Node& TipFrame::Child(std::string_view path) const { return *UIHelp::GetChild(GetNode(), path); }

void TipFrame::SetText(std::string_view path, std::string_view text) const
{
    UIHelp::UpdateLabelText(GetNode(), path, text);
}

void TipFrame::Click(std::string_view path, Callback<> action)
{
    UIHelp::RegEvent(GetNode(), path, Callback<Node&>(this, [action](Node&) { action(); }));
}

void TipFrame::HideOnClick(std::initializer_list<std::string_view> paths)
{
    for (const std::string_view path : paths) {
        Click(path, [this] { Hide(); });
    }
}
