/*
 * Builds one figure from a template below the widget's node and shows it. As long as skeldaObj is
 * set, further requests to build are ignored, and the setters for the figure do nothing until it
 * exists. The layout's path is tried on creation, and a caller may supply another later.
 */
#include "ui/widgets/UISkeldaDisplay.h"

#include "engine/effect/Puppet.h"
#include "engine/input/ClickListener.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Template.h"

void UISkeldaDisplay::OnCreate()
{
    DrawableSlot::OnCreate();
    CreateEffectEntity(skeldaPath);
    // Only a node with a touch area listens for clicks.
    if (GetNode().Get<TouchArea>()) {
        ClickListener::On(GetNode()).onClick.Set(Callback<Node&>::Of<&UISkeldaDisplay::OnClickSkelda>(this));
    }
}

void UISkeldaDisplay::CreateEffectEntity(std::string_view effectpath)
{
    const Maybe<const NodeTemplate> found
        = skeldaObj || effectpath.empty() ? nullptr : TemplateLibrary::Instance().Get(effectpath);
    if (!found) {
        return;
    }
    Node& figure = Build(*found, &GetNode());
    figure.SetScale(1);
    figure.SetPose({}, 0);
    figure.SetLayer(GetNode().Layer(), true);
    skeldaObj = figure;
    Show();
}

void UISkeldaDisplay::Show()
{
    GetNode().SetActive(true);
    if (skeldaObj) {
        skeldaObj->SetActive(true);
    }
}

void UISkeldaDisplay::Hide()
{
    if (skeldaObj) {
        GetNode().SetActive(false);
    }
}

void UISkeldaDisplay::SetLocalScale(Vec2 scale)
{
    if (skeldaObj) {
        skeldaObj->SetScale(scale);
    }
}

void UISkeldaDisplay::SetLocalPosition(Vec2 position)
{
    if (skeldaObj) {
        skeldaObj->SetPosition(position);
    }
}

void UISkeldaDisplay::OnClickSkelda()
{
    const Maybe<Puppet> puppet = skeldaObj ? skeldaObj->GetBelow<Puppet>() : nullptr;
    if (!puppet) {
        return;
    }
    puppet->SetAnimation(0, "show", false);
    // The length of "show" becomes the delay before "idle", so a "show" of 2.5 seconds queues
    // "idle" with 2.5. If no animation has that name, 1 is used.
    float duration = 1;
    for (const Puppet::Animation& animation : puppet->Animations()) {
        if (animation.name == "show") {
            duration = animation.duration;
        }
    }
    puppet->AddAnimation(0, "idle", true, duration);
}

void UISkeldaDisplay::Describe(Settings& settings)
{
    DrawableSlot::Describe(settings);
    settings("skeldaPath", skeldaPath);
}
