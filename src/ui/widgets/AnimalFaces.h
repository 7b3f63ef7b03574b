#pragma once

#include "engine/object/Node.h"

#include <array>
#include <string>

class AnimalATKAndDamage;
class DataAnimalFace;
class PictureDrawable;
class Sprite;

/// The body and face of an animal in the interface, on a node made from the layouts' template `AnimalFace`. In battle
/// it follows its animal on the field, whose hanging arm and weapon the field draws itself. It never changes the game.
class AnimalFaces : public Component {
public:
    enum class animal_face_stage { normal, scare, laugth };

    // --- AnimalFaces.cpp: the build, wounds, following the body

    /// Binds it to an animal, anew when it comes from a pool. `layer` is its place in the drawing order, `target` the
    /// node that it follows, `armAngle` what the left hand is turned by; with an angle it stays where it is.
    void InitAnimal(int id, int layer, float hpPercent, Node& target, const DataAnimalFace& row, float armAngle,
        Maybe<AnimalATKAndDamage> animal, bool bInBattle);
    /// The same animal becomes one of another kind.
    void ResetAnimal(int id, Maybe<const DataAnimalFace> row);
    void SetDepth(int depth);
    void SetInitScale(float scale) { initScale = scale; }
    void ChangeScale(float scale);
    /// Opponents have red eyes without pupils.
    void IsEnemy(bool bIsEnemy);
    /// It stands for a boss's bomb, which has neither moods nor wounds.
    bool IsBomb() const;
    /// Shows the wounds of a share of hit points.
    void RefreshState(float blood);
    /// It lost blood, or died: it winces for `displayTime` seconds.
    void Hurt(float hp_percent, float displayTime);
    void DisableOnHit();
    void SetFrozen(bool isFrozen);
    void SetDefence(bool isDefence, bool isWugui);
    void SetDefenceScale(float scale);

    // --- AnimalFaces.Tints.cpp

    /// Of the arms on the field too.
    void SetAlpha(float alpha);
    float GetCurrentAlpha() const;
    /// Puts it into the shade, with the arms on the field.
    void TurnDark(bool isDark);
    /// Ignored while it twinkles or is invisible.
    void TurnToColor(Color color);
    void TurnLightningColor(Color color);
    Color GetCurrentColor() const;
    void SetTwinkle(float durationTime);
    void SetUnderLightning();

    // --- AnimalFaces.Moods.cpp

    void Normal();
    void Angry();
    void Scare();
    /// Begins within a second, so that a side doesn't laugh in step.
    void Laugh(int LaughAudioID);
    void SetSleep(bool isSleep);
    void LookAt(Node& target);
    void PigEat(bool isHero, bool isLeft);
    /// In a bubble of the node "DialogParent", three levels up.
    void Talk(const std::string& content, float duration);
    void CloseDialog();
    /// The arm that throws, while it rests. `showPushBack`: shows how much the shot gains by the animal's place.
    void ShowLeftHand(bool bShow, bool showPushBack);

    void OnLateFrame() override;
    void OnDisable() override;

    int animal_id = 0;
    Ref<AnimalATKAndDamage> aniAtk; // none outside battle
    animal_face_stage curstate = animal_face_stage::normal;
    bool currentSleep = false;
    bool b_is_enemy = false;

private:
    /// Those up to `RightHand` take tints, those before `Hit` lie in the animal's own layer.
    enum Part {
        Head,
        Face,
        Body,
        Tongue,
        Bandage,
        Tear,
        Glasses,
        Bump,
        LeftHand,
        RightHand,
        EyeBg,
        LeftEye,
        RightEye,
        Defence,
        Turtle,
        Hit,
        HitGlasses,
        Frozen,
        kParts
    };
    /// A picture's name, then perhaps its place, then perhaps factors for its size.
    using Cell = std::vector<std::vector<std::string>>;
    /// Frames that play now and then.
    struct Idle {
        float pause = 0; // seconds from one start to the next
        float untilStart = 0;
        float untilFrame = 0; // 0: it doesn't play
        int frame = 0;

        /// True when the next frame is due.
        bool Step(float frameTime);
    };

    static std::string NameOf(const Cell& cell);
    Sprite& At(Part part) const;
    void Show(Part part, bool show) const;
    bool Shows(Part part) const;
    int Kind() const;
    void Bind();
    void Clean();
    void Build();
    void PutPupils();
    void PutArms();
    void BecomeBomb();
    void UpdateIcon(Part part, const Cell& cell, bool isHead = false, bool isMouth = false);
    void InitHeadFrameCount(const std::string& icon_prefix);
    void ShowHit(bool hit);
    void Follow();
    void TurnHands();

    Maybe<PictureDrawable> FieldPicture(std::string_view path) const;
    /// What it has when nothing colours it for a moment.
    Color OwnColor() const;
    /// Poison or lightning colours it, which a hit's flash would wipe off.
    bool IsStained() const { return _needToBeBananaColor || lightningValue > 0; }
    void Tint(Color color);
    void TintField(Color color);
    void UpdateLightning();
    Routine BeHurt();
    Routine Twinkle(float seconds);

    void UpdateNormal();
    void UpdateTongue();
    void UpdateBlink();
    void UpdateHurt();
    void UpdateLaugth();
    void UpdateEyes();
    void PlaceEyes(Vec2 left, Vec2 right);
    void TiltHead(float degrees, float speed);
    void PlaceDialog(float cameraSize);
    Routine DelayLaugh(int LaughAudioID);
    Routine Eat(std::string pictures, bool isLeft);
    Routine DelayCloseTalk(Ref<Node> bubble, float seconds);

    std::array<Ref<Sprite>, kParts> _parts;
    std::array<int, Hit> InitDepth {}; // in the template
    Ref<Node> _offset, m_head, m_body, m_eye_left, m_eye_right, t_left_hand, t_right_hand;
    Ref<Node> pos_target; // the animal's body
    Ref<Node> t_target_left_hand, t_target_right_hand; // the arms on the field that the hands turn with
    Maybe<const DataAnimalFace> face_data;
    bool _inBattle = false;
    float rotatedelta = 0;
    float initScale = 1;

    float blood_percent = 1;
    float DisplayHurtTimer = 0; // seconds left of the look of a hit
    float _needToBeAlpha = 1;
    bool _needToBeBananaColor = false;
    bool isTwinkle = false;
    float lightningValue = 0; // seconds left of being scorched

    std::string normal_head_prefix, mouth_out_prefix; // of numbered pictures
    Idle _blink, _tongue;
    int blink_index_max = 1;
    bool increase_blink = true;
    float curHurtTime = 0; // seconds left of a scare
    float restlaugthTime = 0;
    float curFaceY = 0;
    bool increase_laugth = false;
    Ref<Node> look_target;
    float cur_lookat_time = 0; // seconds left to look there
    Ref<Node> tDialog; // the bubble in use
    bool _isShowPushBack = false; // it has raised a hint before
};
