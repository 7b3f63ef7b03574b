/*
 * Draws attention to widgets with a pointing finger, a glow and a glass highlight. The finger and
 * the glow are made when first needed, then only hidden and shown again. The highlight is instead
 * measured anew from its sprite in each frame.
 */
#include "ui/motion/Highlights.h"

#include "engine/widget/Sprite.h"
#include "services/ResourceManager.h"
#include "tables/room/ItemTables.h"
#include "util/Objects.h"
#include "util/Shortcuts.h"

namespace {

constexpr std::string_view kGlowName = "ItemLightUpPrefab(Clone)";

}

// --- FingerRun

void FingerRun::MakeFinger()
{
    const Maybe<Node> made = Util::GetFingerRunObj();
    if (!made) {
        return;
    }
    Util::ReturnToZero(*made, GetNode());
    _finger = made->Find("Finger_normal").Get();
    _finger->SetPosition({ 32, -32 });
    const Maybe<Widget> widget = GetNode().Get<Widget>();
    const int depth = widget ? widget->Depth() : 0;
    // The rings go one above the widget and the finger two above, so it covers both.
    for (const Ref<Sprite>& ring : _finger->Find("FR_RingEffect")->AllBelow<Sprite>()) {
        ring->SetDepth(depth + 1);
    }
    _finger->Get<Widget>()->SetDepth(depth + 2);
}

Routine FingerRun::ShowLater()
{
    co_await Seconds(static_cast<float>(waitTime));
    if (!_finger) {
        MakeFinger();
    }
    if (_finger) {
        Util::FingerRunSetGuideFingerAnimation(*_finger->Parent());
        _finger->SetActive(true);
    }
}

void FingerRun::OnDisable()
{
    // Without this the wait would go on and show the finger on a disabled widget. The finger
    // itself is kept for the next time.
    _wait.Stop();
    if (_finger) {
        _finger->SetActive(false);
    }
}

// --- ItemLightRun

Maybe<Node> ItemLightRun::CreateObj()
{
    const Maybe<Node> glow = ResourceManager::Instance().GetResource<Node>("", true, ResPath::LightUp);
    if (glow) {
        glow->SetName(kGlowName);
        Util::ReturnToZero(*glow, GetNode());
        glow->SetPosition(position);
        glow->SetScale({ scaleX, scaleY });
    }
    return glow;
}

void ItemLightRun::Init(int itemId)
{
    const auto item = TableItem::Instance().GetData(itemId);
    Maybe<Node> glow = GetNode().Find(kGlowName);
    // CreateObj runs only if Find had no glow; it gives the new one kGlowName, by which later
    // calls and CloseLightRun find it. An unknown item changes nothing.
    if (!item || !(glow || (glow = CreateObj()))) {
        return;
    }
    glow->SetActive(true);
    for (const char* path : { "offset_x/offset_y/offset_z", "offset_x_2/offset_y/offset_z" }) {
        const Node& qualities = *glow->Find(path);
        for (size_t i = 0; i < qualities.ChildCount(); ++i) {
            // Qualities count from 1 and children from 0: itemColor 3 shows child 2 alone, and 0
            // shows none.
            qualities.Child(i)->SetActive(i + 1 == static_cast<size_t>(item->itemColor));
        }
    }
}

void ItemLightRun::CloseLightRun()
{
    if (const Maybe<Node> glow = GetNode().Find(kGlowName)) {
        glow->SetActive(false);
    }
}

void ItemLightRun::Describe(Settings& settings)
{
    settings("scaleX", scaleX);
    settings("scaleY", scaleY);
    settings("position", position);
}

// --- QoGlassTools

void QoGlassTools::OnFrame()
{
    const Maybe<Widget> sprite = GetNode().Get<Widget>();
    // Both sizes are divisors below, so an unset one must stop here.
    if (!sprite || InitialSize.x <= 0 || InitialSize.y <= 0) {
        return;
    }
    const Maybe<Node> found = GetNode().Find("glass");
    Sprite& glass = (found ? *found : Node::Make("glass", &GetNode())).GetOrAdd<Sprite>();
    // A sprite 150 wide with an InitialSize of 100 grows by 1.5, so a glass 41 wide becomes 61,
    // the fraction cut off.
    const Vec2 growth { sprite->Width() / InitialSize.x, sprite->Height() / InitialSize.y };
    glass.SetSpriteName(glassSpriteName);
    glass.GetNode().SetPosition(offset * growth);
    glass.SetSize({ std::trunc(glassInitialSize.x * growth.x), std::trunc(glassInitialSize.y * growth.y) });
    glass.SetDepth(sprite->Depth() + 1);
}

void QoGlassTools::Describe(Settings& settings)
{
    settings("glassSpriteName", glassSpriteName);
    settings("InitialSize", InitialSize);
    settings("glassInitialSize", glassInitialSize);
    settings("offset", offset);
}
