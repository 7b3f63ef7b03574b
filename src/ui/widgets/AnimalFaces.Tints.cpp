/*
 * Colours an animal in two places, the sprites of its face and its pictures on the field. OwnColor
 * works out the lasting colour from sleep, stain and wanted alpha, and the passing effects return
 * to it. While isTwinkle is set, TurnToColor and TurnLightningColor change nothing.
 */
#include "ui/widgets/AnimalFaces.h"

#include "engine/object/Clock.h"
#include "engine/render/Drawables.h"
#include "engine/widget/Sprite.h"
#include "util/text/Colors.h"

namespace {

constexpr Color kWhite {};
constexpr Color kShade { 0.74f, 0.7f, 0.84f }; // a darker one would swallow the plum outlines

}

void AnimalFaces::Tint(Color color)
{
    // Relies on the order of Part: the eye whites and pupils come after RightHand and keep the
    // colours IsEnemy gave them.
    for (size_t part = Head; part <= RightHand; ++part) {
        _parts[part]->SetColor(color);
    }
    At(Hit).SetColor(color);
}

void AnimalFaces::TintField(Color color)
{
    if (const Maybe<Node> animal = pos_target ? pos_target->Parent() : nullptr) {
        for (const Ref<PictureDrawable>& picture : animal->AllBelow<PictureDrawable>()) {
            picture->SetColor(color);
        }
    }
}

void AnimalFaces::SetAlpha(float alpha)
{
    _needToBeAlpha = alpha;
    for (const Ref<Sprite>& part : _parts) {
        part->SetAlpha(alpha);
    }
    TintField(OwnColor());
}

float AnimalFaces::GetCurrentAlpha() const
{
    const Maybe<PictureDrawable> arm = FieldPicture("arm_hang");
    return arm ? arm->GetColor().a : _needToBeAlpha;
}

Color AnimalFaces::OwnColor() const
{
    // Sleep goes before the banana stain, and the stain before white.
    const Color color = currentSleep ? kShade : _needToBeBananaColor ? Util::BananaAttackColor : kWhite;
    return color.WithAlpha(_needToBeAlpha);
}

void AnimalFaces::TurnDark(bool isDark)
{
    const Color color = isDark ? kShade.WithAlpha(_needToBeAlpha) : OwnColor();
    Tint(color);
    TintField(color);
}

void AnimalFaces::TurnLightningColor(Color color)
{
    // Tint sets alpha with the colour, so an invisible animal could come back into view.
    if (!isTwinkle && At(Head).Alpha() > 0) {
        Tint(color);
    }
}

void AnimalFaces::TurnToColor(Color color)
{
    if (!isTwinkle && At(Head).Alpha() > 0) {
        // Noted before OwnColor reads it below. White stands for the animal's own colour, so
        // asking for it also clears the stain.
        _needToBeBananaColor = color == Util::BananaAttackColor;
        TurnLightningColor(color == kWhite ? OwnColor() : color);
    }
}

Color AnimalFaces::GetCurrentColor() const { return At(Head).GetColor(); }

// --- for a while

Routine AnimalFaces::BeHurt()
{
    constexpr float kFlash = 0.1f;
    TurnToColor(Util::ColorLight);
    co_await Seconds(kFlash);
    if (!IsStained()) {
        TurnToColor(kWhite);
    }
}

void AnimalFaces::SetTwinkle(float durationTime) { Start(Twinkle(durationTime)); }

Routine AnimalFaces::Twinkle(float seconds)
{
    TurnToColor(Util::ColorTwinkle);
    // Only after the colour is set, since TurnToColor does nothing while this is on; for the same
    // reason it is cleared before the way back.
    isTwinkle = true;
    co_await Seconds(seconds);
    isTwinkle = false;
    TurnToColor(kWhite);
}

void AnimalFaces::SetUnderLightning()
{
    lightningValue = 1.5f;
    TurnLightningColor(Util::ColorBlack);
}

void AnimalFaces::UpdateLightning()
{
    constexpr float kFade = 0.1f; // the last seconds of it
    if (lightningValue <= 0) {
        return;
    }
    lightningValue = std::max(lightningValue - Clock::Delta(), 0.f);
    // Black holds for 1.4 of the 1.5 seconds, then fades: with 0.05 left it is half mixed, and at
    // 0 it is exactly the own colour.
    if (lightningValue <= kFade) {
        TurnLightningColor(Color::Lerp(OwnColor(), Util::ColorBlack, lightningValue / kFade));
    }
}
