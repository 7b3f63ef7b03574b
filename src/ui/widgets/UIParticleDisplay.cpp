/*
 * Builds an effect from a template below the widget's own node and decides each late frame whether
 * it has ended. Particle effects end when their first switched-on system is no longer alive,
 * animated ones when a countdown runs out. The kind in _effectType picks between the two, and an
 * effect of neither kind stays until it is hidden from outside. Showing and hiding switch the
 * widget's node, not just the effect. While effectObj holds an effect no other is built, so the
 * old one has to be removed first.
 */
#include "ui/widgets/UIParticleDisplay.h"

#include "engine/effect/Animator.h"
#include "engine/object/Clock.h"
#include "engine/object/Template.h"
#include "tables/room/ItemTables.h"

void UIParticleDisplay::OnCreate()
{
    DrawableSlot::OnCreate();
    Init();
}

void UIParticleDisplay::Init()
{
    if (!effectPath.empty()) {
        // A short path gets the prefix, so "glow" becomes "Effect/UI/glow", while a full one is
        // taken as it is. The test for an empty path comes first, since the prefix alone would
        // otherwise be looked up.
        const bool whole = effectPath.starts_with(pathStart);
        CreateEffectEntity(whole ? effectPath : std::string(pathStart) + effectPath, 1, 1);
    }
}

bool UIParticleDisplay::MakeEffect(std::string_view effectpath, Vec2 scale)
{
    // With an effect present or an empty path the library isn't asked at all, and both cases end
    // like a template that wasn't found.
    const Maybe<const NodeTemplate> found
        = effectObj || effectpath.empty() ? nullptr : TemplateLibrary::Instance().Get(effectpath);
    if (!found) {
        return false;
    }
    Node& effect = Build(*found, &GetNode());
    effect.SetScale(scale);
    effect.SetPose({}, 0);
    effect.SetLayer(GetNode().Layer(), true);
    effectObj = effect;
    if (effect.GetBelow<ParticleSystem>()) {
        _effectType = EET_Particle;
        PlayParticles();
    }
    return true;
}

void UIParticleDisplay::CreateEffectEntity(std::string_view effectpath, float widthScale, float heightScale)
{
    if (!MakeEffect(effectpath, { widthScale, heightScale })) {
        return;
    }
    // Particles win where an effect has both. Clearing _countdown makes the next late frame
    // measure the animators, so a SetCountDown meant for this effect has to come after this call.
    if (_effectType != EET_Particle && effectObj->GetBelow<Animator>()) {
        _countdown = false;
        _effectType = EET_Animation;
    }
    ApplyTime();
    Show();
}

// The old effect goes first, or MakeEffect would refuse the new one. The parent is asked because
// this node may just have been hidden itself; the node must therefore have a parent.
void UIParticleDisplay::PlayOnce(std::string_view effectpath, float scale)
{
    ResetParticle();
    if (GetNode().Parent()->ActiveInTree()) {
        CreateEffectEntity(effectpath, scale, scale);
        _playsOnce = true;
    }
}

void UIParticleDisplay::OnDisable()
{
    DrawableSlot::OnDisable();
    // When a parent is switched off, this node's own flag is still on and the effect would come
    // back with the screen. Hide clears that flag.
    if (_playsOnce) {
        Hide();
    }
}

void UIParticleDisplay::CreateItemLightParticle(
    int itemId, std::string_view effectpath, float widthScale, float heightScale)
{
    CreateEffectEntity(effectpath, widthScale, heightScale);
    const Maybe<const DataItem> item = TableItem::Instance().GetData(itemId);
    // An effect that was there before is recoloured too, as only effectObj counts here. Without an
    // item or a colour the template's look stays.
    if (!item || item->itemColor < 1 || !effectObj) {
        return;
    }
    for (const std::string_view path : { "offset_x/offset_y/offset_z", "offset_x_2/offset_y/offset_z" }) {
        const Maybe<Node> glows = effectObj->Find(path);
        for (size_t i = 0; glows && i < glows->ChildCount(); ++i) {
            // Colours count from 1 and children from 0: colour 3 leaves only child 2 on. A colour
            // beyond the last child switches all of them off.
            glows->Child(i)->SetActive(static_cast<int>(i) == item->itemColor - 1);
        }
    }
}

void UIParticleDisplay::CreateEffectEntityLocally(std::string_view effectpath, float scale)
{
    if (MakeEffect(effectpath, { scale, scale })) {
        for (const Ref<ParticleSystem>& system : effectObj->AllBelow<ParticleSystem>()) {
            system->SetScaling(ParticleSystem::Scaling::Hierarchy);
            system->SetOrder(0);
        }
        ApplyTime();
        Show();
    }
}

void UIParticleDisplay::SetEffectID(int value)
{
    // 0 keeps the effect but forgets the id. Going from 64 to 0 and back to 64 therefore ends in
    // the last branch, which removes the effect; building another is up to the caller.
    if (value == 0) {
        _effectID = 0;
        Hide();
    } else if (value == _effectID) {
        // For an animation this asks OnLateFrame to measure again, which also refills _elapse.
        _countdown = _effectType != EET_Animation && _countdown;
        if (_effectType == EET_Particle) {
            PlayParticles();
        }
    } else {
        if (effectObj) {
            effectObj->Destroy();
        }
        _effectID = value;
        _effectType = EET_End;
    }
}

Maybe<ParticleSystem> UIParticleDisplay::FirstSystem() const
{
    return effectObj ? effectObj->GetBelow<ParticleSystem>(false) : nullptr;
}

void UIParticleDisplay::PlayParticles()
{
    if (const Maybe<ParticleSystem> first = FirstSystem()) {
        first->Stop();
        first->Play();
    }
}

void UIParticleDisplay::Show()
{
    // A second call while the node is on must not restart the effect or refill its time.
    if (GetNode().Active()) {
        return;
    }
    GetNode().SetActive(true);
    _elapse = _duration;
    if (effectObj) {
        effectObj->SetActive(false);
        effectObj->SetActive(true); // its animations begin anew
        PlayParticles();
    }
}

void UIParticleDisplay::Hide()
{
    if (GetNode().Active()) {
        GetNode().SetActive(false); // stops the particles too
    }
}

void UIParticleDisplay::ResetParticle()
{
    if (effectObj) {
        Hide();
        effectObj->Destroy();
    }
}

void UIParticleDisplay::SetCountDown(float duration)
{
    _duration = _elapse = duration;
    _countdown = true;
}

void UIParticleDisplay::SetScaleMode(ParticleSystem::Scaling scaleMode)
{
    if (effectObj) {
        for (const Ref<ParticleSystem>& system : effectObj->AllBelow<ParticleSystem>(false)) {
            system->SetScaling(scaleMode);
        }
    }
}

void UIParticleDisplay::SetIgnoreTimeScale(bool ignore)
{
    ignoreTimeScale = ignore;
    ApplyTime();
}

void UIParticleDisplay::ApplyTime()
{
    if (!effectObj) {
        return;
    }
    for (const Ref<ParticleSystem>& system : effectObj->AllBelow<ParticleSystem>()) {
        // The flag goes in reversed: its default, true, turns unscaled time off.
        system->SetUnscaledTime(!ignoreTimeScale);
    }
    for (const Ref<Animator>& animator : effectObj->AllBelow<Animator>()) {
        animator->SetUnscaledTime(!ignoreTimeScale);
    }
}

void UIParticleDisplay::OnLateFrame()
{
    if (_effectType == EET_Particle) {
        const Maybe<ParticleSystem> first = FirstSystem();
        if (!first || !first->Alive()) {
            Hide();
        }
    } else if (_effectType == EET_Animation && !_countdown) {
        // The measuring frame takes nothing off; the countdown starts with the next one. A
        // countdown set earlier by SetCountDown skips this step and keeps its own length.
        MeasureAnimation();
    } else if (_effectType == EET_Animation && _duration > 0) {
        _elapse -= Clock::Delta();
        if (_elapse <= 0) {
            Hide();
        }
    }
}

void UIParticleDisplay::MeasureAnimation()
{
    float longest = 0;
    if (effectObj) {
        for (const Ref<Animator>& animator : effectObj->AllBelow<Animator>(false)) {
            if (animator->Loops()) {
                // One looping animator is enough to keep the effect: -1 fails the test for a
                // duration above 0, so nothing counts down. Otherwise the longest decides, so 0.5
                // and 1.2 give 1.2.
                longest = -1;
                break;
            }
            longest = std::max(longest, animator->Length());
        }
    }
    SetCountDown(longest);
}

void UIParticleDisplay::Describe(Settings& settings)
{
    DrawableSlot::Describe(settings);
    settings("effectPath", effectPath);
    settings("effectID", _effectID);
    settings("ignoreTimeScale", ignoreTimeScale);
}
