#pragma once

#include "engine/object/Node.h"

#include <array>
#include <string>

class AnimalATKAndDamage;
class DataAnimalFace;
class Sprite;

/// The body and face of an animal in the interface. In battle it follows its animal on the field, whose arms and
/// weapon the field draws itself.
class AnimalFaces : public Component {
public:
    // --- AnimalFaces.cpp: build and looks

    /// Binds it to an animal: its row of looks, its place in the drawing order, and the node that it follows.
    void InitAnimal(
        int id, int layer, float hpPercent, Node& target, const DataAnimalFace& row, Maybe<AnimalATKAndDamage> animal);
    /// The same animal becomes one of another kind.
    void ResetAnimal(int typeID, Maybe<const DataAnimalFace> faceData);
    void IsEnemy(bool isEnemy);
    void SetInitScale(float scale) { initScale = scale; }
    void ChangeScale(float scale);
    void TurnToColor(Color color);
    Color GetCurrentColor() const;
    void SetAlpha(float alpha);
    float GetCurrentAlpha() const { return _needToBeAlpha; }
    void TurnDark(bool isDark);
    void SetTwinkle(float seconds);
    void SetUnderLightning();
    void SetFrozen(bool isFrozen);
    void SetDefence(bool isDefence, bool isWugui);
    void SetSleep(bool isSleep);
    /// It lost blood, or died.
    void Hurt(float hp_percent, float displayTime);
    void RefreshState(float blood);

    // --- AnimalFaces.Moods.cpp

    void Normal();
    void Scare();
    void Laugh(int LaughAudioID);
    void LookAt(Node& target);
    /// The arm that throws, while it rests. `pushBack`: shows how much the shot gains by the animal's place.
    void ShowLeftHand(bool show, bool pushBack);

    void PigEat(bool isHero, bool isLeft);
    void Talk(const std::string& text, int kind);

    void OnCreate() override;
    void OnLateFrame() override;

    int animal_id = 0;
    Ref<AnimalATKAndDamage> aniAtk;
    bool currentSleep = false;
    Ref<Node> look_target;
    float cur_lookat_time = 0; // seconds left to look there
    float lookat_time = 3;

private:
    enum Part { Body, EyeBg, LeftEye, RightEye, Head, LeftHand, Hit, HitMood, Frozen, Defence, Turtle, kParts };
    enum class Mood { Normal, Scared, Laughing };

    Sprite& At(Part part) const;
    void Show(Part part, bool show) const;
    void Build();
    void SetMood(Mood mood, const std::string& head, float pupils);
    void ShowHit(bool hit);
    void Tint(Color color);
    void Follow();
    void UpdateMood();
    void UpdateEyes();
    Routine DelayedLaugh(int sound);
    Routine Flash();
    Routine Twinkle(float seconds);

    std::array<Ref<Sprite>, kParts> _parts;
    Ref<Node> _offset, _head;
    Maybe<const DataAnimalFace> face_data;
    Ref<Node> pos_target; // the animal's body
    Mood curstate = Mood::Normal;
    float _moodTime = 0; // seconds left of a scare or laugh
    float _blinkTime = 3; // until the eyes close, then until they open
    bool _blinks = false;
    float blood_percent = 1;
    float DisplayHurtTimer = 0; // seconds left of the look of a hit
    float _needToBeAlpha = 1;
    bool _needToBeBananaColor = false;
    bool b_is_enemy = false;
    bool isTwinkle = false;
    bool _isShowPushBack = false; // it has raised a hint before
    float initScale = 1;
    float lightningValue = 0;
};
