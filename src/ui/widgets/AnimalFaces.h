#pragma once

#include "engine/object/Node.h"

#include <string>

class DataAnimalFace;

/// The face of an animal, on its place on the battle screen.
class AnimalFaces : public Component {
public:
    void ChangeScale(float scale);
    void TurnToColor(Color color);
    Color GetCurrentColor() const;
    void SetAlpha(float alpha);
    float GetCurrentAlpha() const;
    void SetFrozen(bool isFrozen);
    void SetDefence(bool isDefence, bool isWugui);
    void SetSleep(bool isSleep);
    void SetUnderLightning();
    void Scare();
    void Laugh(int LaughAudioID);
    void Hurt(float hp_percent, float displayTime);
    void RefreshState(float blood);
    void PigEat(bool isHero, bool isLeft);
    void ResetAnimal(int typeID, Maybe<const DataAnimalFace> faceData);
    void Talk(const std::string& text, int kind);
    /// The arm that throws, while it rests. `pushBack`: shows that the pull can be taken back.
    void ShowLeftHand(bool show, bool pushBack);
    void TurnDark(bool isDark);
    void SetTwinkle(float seconds);

    bool currentSleep = false;
    Ref<Node> look_target;
    float cur_lookat_time = 0; // seconds left to look there
    float lookat_time = 1;
};
