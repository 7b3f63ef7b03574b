#include "ui/widgets/AnimalFaces.h"

#include "core/Pending.h"

void AnimalFaces::ChangeScale(float) { PENDING(); }
void AnimalFaces::TurnToColor(Color) { PENDING(); }
Color AnimalFaces::GetCurrentColor() const { return PENDING(); }
void AnimalFaces::SetAlpha(float) { PENDING(); }
float AnimalFaces::GetCurrentAlpha() const { return PENDING(); }
void AnimalFaces::SetFrozen(bool) { PENDING(); }
void AnimalFaces::SetDefence(bool, bool) { PENDING(); }
void AnimalFaces::SetSleep(bool) { PENDING(); }
void AnimalFaces::SetUnderLightning() { PENDING(); }
void AnimalFaces::Scare() { PENDING(); }
void AnimalFaces::Laugh(int) { PENDING(); }
void AnimalFaces::Hurt(float, float) { PENDING(); }
void AnimalFaces::RefreshState(float) { PENDING(); }
void AnimalFaces::PigEat(bool, bool) { PENDING(); }
void AnimalFaces::ResetAnimal(int, Maybe<const DataAnimalFace>) { PENDING(); }
void AnimalFaces::Talk(const std::string&, int) { PENDING(); }
void AnimalFaces::ShowLeftHand(bool, bool) { PENDING(); }
void AnimalFaces::TurnDark(bool) { PENDING(); }
void AnimalFaces::SetTwinkle(float) { PENDING(); }
