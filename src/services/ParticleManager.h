#pragma once

#include "base/Dict.h"
#include "core/Manager.h"
#include "engine/effect/ParticleSystem.h"

#include <string_view>
#include <vector>

class DepthGroup;

enum class ParticleType { None, Particle };

/// One running effect.
struct ParticleInfos {
    int ID = 0;
    int effect_id = 0; // row of the particle table, for effects that were made at a place
    Ref<Node> attachedGo;
    Ref<Node> attachedTransform; // whom it follows
    Ref<ParticleSystem> psParent;
    ParticleType eType = ParticleType::None;
    bool syn = false; // takes the place and angle of its owner in every frame
    bool loop = false; // runs until it is ended
    bool Play = false;
    bool Playing = false;
    float duration = 0; // seconds left
    float constDuration = 0;

    /// Above the interface, or within it.
    void RenderUponPanel();
    void RenderWithinUI();
};

struct ParticleDeleteInfo {
    int ID = 0;
    int effect_id = 0;
};

/// Makes the game's effects, keeps them under running ids, lets them follow their owners and destroys them when they
/// are over. An effect for something in the interface lies there too, measured in design pixels.
class ParticleManager : public SystemBasis<ParticleManager> {
public:
    /// While one lives no effect begins: for whoever asks what something would do.
    class Quiet {
    public:
        Quiet() { ++_depth; }
        ~Quiet() { --_depth; }
        Quiet(const Quiet&) = delete;
        Quiet& operator=(const Quiet&) = delete;
    };

    /// The running id, or -1 when the effect doesn't exist.
    int CreateParticleEffect(Node& transform, int effectID, bool isSyn, bool isLoop, bool uponUI);
    /// The effect's node, or nothing when the effect doesn't exist.
    Maybe<Node> CreateParticleEffect(Vec2 pos, float eulerangle, int effectID, bool isLoop, bool uponUI, bool layerUI);
    /// By file name. 0: refused, because the last one began less than 0.2 s ago.
    int CreateUIParticleEffectByName(
        Node& transform, std::string_view effectName, bool isSyn, bool isLoop, bool uponUI);
    bool EndParticleEffect(int id);
    /// It stays where it is and runs out.
    void UnSyncAndDeleteParticle(int id);
    Maybe<Node> GetParticleByID(int id) const;
    /// Seconds until the last particle is gone, or -1 when one system loops.
    static float ParticleSystemLength(Node& transform);
    /// Draws an effect above everything of one group and below everything of another.
    void ChangeParticleRenderQueue(Maybe<Node> particle, Maybe<DepthGroup> backPanel, Maybe<DepthGroup> forePanel);

    void Init() override;
    void Update() override;
    void LateUpdate() override;
    void Reset() override;

private:
    int Create(Node& transform, std::string_view file_name, bool isSyn, bool isLoop, bool uponUI);
    /// Counts down and follows; false when the effect is over.
    static bool Run(ParticleInfos& infos);
    void Delete(const ParticleInfos& infos);

    Dict<int, ParticleInfos> particleDic;
    std::vector<ParticleDeleteInfo> wait_delete_list;
    static inline int _depth = 0; // of `Quiet`
    int self_growing_ID = 1;
    double lastPlayedTime = 0;
};

/// Keeps the particle system beside it alive while the game's time stands still.
class UnscaledParticleSystem : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<ParticleSystem> particleSystem;
};
