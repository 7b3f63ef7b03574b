#pragma once

#include "engine/effect/ParticleSystem.h"
#include "engine/widget/DrawableSlot.h"

#include <string>
#include <string_view>

/// Shows an effect at its place in a screen: particle systems, or pictures that animators move. It hides itself when an
/// effect that doesn't loop has ended.
class UIParticleDisplay : public DrawableSlot {
public:
    enum EEffectType { EET_Particle, EET_Animation, EET_UIEffects, EET_End };
    static constexpr std::string_view pathStart = "Effect/UI/";

    /// Makes the effect that the layout names.
    void Init();
    /// Does nothing while there is an effect, or when the path leads to none.
    void CreateEffectEntity(std::string_view effectpath, float widthScale, float heightScale);
    /// Once, in place of the last one, and only now: it neither waits for its screen nor begins anew with it.
    void PlayOnce(std::string_view effectpath, float scale = 1);
    /// The glow of an item in the colour of its quality.
    void CreateItemLightParticle(int itemId, std::string_view effectpath, float widthScale, float heightScale);
    void CreateEffectEntityLocally(std::string_view effectpath, float scale);

    int effectID() const { return _effectID; }
    /// The current id starts the effect again, 0 hides it, any other removes it.
    void SetEffectID(int value);
    void Show();
    void Hide();
    void ResetParticle();
    /// How long an animated effect still shows; 0: for ever.
    void SetCountDown(float duration);
    void ClearCountDown() { _countdown = false; }
    void SetScaleMode(ParticleSystem::Scaling scaleMode);
    Maybe<Node> GetEffectObj() const { return effectObj.Get(); }
    EEffectType EffectType() const { return _effectType; }
    void SetPosition(Vec2 position) { GetNode().SetPosition(position); }
    /// False: the effect runs in real time, whatever the game's time does.
    void SetIgnoreTimeScale(bool ignore);

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    bool MakeEffect(std::string_view effectpath, Vec2 scale);
    Maybe<ParticleSystem> FirstSystem() const; // of those that are switched on
    void PlayParticles();
    void ApplyTime();
    void MeasureAnimation();

    std::string effectPath;
    int _effectID = 64;
    bool ignoreTimeScale = true;
    Ref<Node> effectObj;
    EEffectType _effectType = EET_End;
    float _duration = 0;
    float _elapse = 0;
    bool _countdown = false;
    bool _playsOnce = false;
};
