/*
 * Makes effect nodes, moves and times them each frame, and destroys them when they are over. Each
 * creation stores a `ParticleInfos` under a new ID in `particleDic`. `Update` passes every entry
 * to `Run` and queues the finished ones in `wait_delete_list`; `LateUpdate` then destroys their
 * nodes and removes the entries. This split keeps the dictionary unchanged while `Update` walks
 * through it.
 */
#include "services/ParticleManager.h"

#include "engine/effect/Trail.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/object/Tilt.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "services/FieldEffects.h"
#include "services/ParticlePlane.h"
#include "services/ResourceManager.h"
#include "tables/AssetTables.h"

namespace {

constexpr double kShortestPause = 0.2; // seconds between two effects made by name
constexpr float kStandingTime = 0.1f; // below this time scale the game counts as standing

}

void ParticleInfos::RenderUponPanel()
{
    if (!attachedGo) {
        return;
    }
    // The place in the tree decides: interface nodes only need their layer, nodes of the world
    // have to be drawn by `FieldEffects`.
    if (attachedGo->IsBelow(Interface::Root())) {
        attachedGo->SetLayer(Layers::Number("UI"), true); // the plane of effects is the topmost anyway
    } else {
        FieldEffects::Show(*attachedGo);
    }
}

void ParticleInfos::RenderWithinUI()
{
    if (attachedGo) {
        attachedGo->SetParent(&ParticlePlane::Instance().GetNode(), false);
        attachedGo->SetLayer(Layers::Number("UI"), true);
    }
}

// Gives the new effect's ID, or -1 if the table has no such row or nothing could be made.
int ParticleManager::CreateParticleEffect(Node& transform, int effectID, bool isSyn, bool isLoop, bool uponUI)
{
    const Maybe<const DataParticle> row = TableParticle::Instance().GetData(effectID);
    return row ? Create(transform, row->file_name, isSyn, isLoop, uponUI) : -1;
}

int ParticleManager::CreateUIParticleEffectByName(
    Node& transform, std::string_view effectName, bool isSyn, bool isLoop, bool uponUI)
{
    // The pause is shared by all effect names and measured in real time, so slowing the game
    // doesn't stretch it. After an effect at 10.0, a call at 10.1 returns 0 and one at 10.3 goes
    // through.
    const double now = Clock::UnscaledNow();
    if (lastPlayedTime > 0 && now - lastPlayedTime < kShortestPause) {
        return 0;
    }
    // Noted before the effect is made, so a failed attempt starts the pause as well.
    lastPlayedTime = now;
    return Create(transform, effectName, isSyn, isLoop, uponUI);
}

int ParticleManager::Create(Node& transform, std::string_view file_name, bool isSyn, bool isLoop, bool uponUI)
{
    if (_depth > 0) {
        return -1;
    }
    const Maybe<Node> made = ResourceManager::Instance().GetResource<Node>(file_name, true, ResPath::Particle);
    if (!made) {
        return -1;
    }
    ParticleInfos infos;
    infos.ID = self_growing_ID++;
    infos.attachedGo = *made;
    // This goes before `RenderUponPanel`, which looks at the node's place in the tree, and that
    // may change here.
    if (transform.IsBelow(Interface::Root())) {
        infos.RenderWithinUI();
    }
    if (uponUI) {
        infos.RenderUponPanel();
    }
    made->SetScale(1);
    // Set after any change of parent, so that the pose holds for the node's final place.
    made->SetWorldPose(transform.WorldPosition(), TiltOf(transform.Matrix()));
    if (isSyn) {
        infos.attachedTransform = transform;
    }
    infos.syn = isSyn;
    infos.loop = isLoop;
    infos.Play = true;
    if (const Maybe<ParticleSystem> system = made->GetBelow<ParticleSystem>(false)) {
        // Held back until `Run` starts it in the next `Update`.
        system->Stop();
        infos.psParent = *system;
        infos.eType = ParticleType::Particle;
        // A looping effect can do with 0, since `Run` doesn't count its duration down.
        infos.duration = infos.constDuration = isLoop ? 0 : ParticleSystemLength(*made);
    }
    if (const Maybe<Trail> trail = made->GetBelow<Trail>(false)) {
        trail->Clear(); // nothing from the place where it was made
    }
    particleDic.Set(infos.ID, infos);
    return infos.ID;
}

// Places an effect at a fixed pose and gives its node instead of an ID. The caller chooses where
// it is drawn, and `layerUI` goes before `uponUI`.
Maybe<Node> ParticleManager::CreateParticleEffect(
    Vec2 pos, float eulerangle, int effectID, bool isLoop, bool uponUI, bool layerUI)
{
    const Maybe<const DataParticle> row = TableParticle::Instance().GetData(effectID);
    if (!row || _depth > 0) {
        return nullptr;
    }
    ParticleInfos infos;
    infos.ID = self_growing_ID++;
    infos.effect_id = effectID;
    const Maybe<Node> made = ResourceManager::Instance().GetResource<Node>(row->file_name, true, ResPath::Particle);
    if (!made) {
        return nullptr;
    }
    infos.attachedGo = *made;
    if (layerUI) {
        infos.RenderWithinUI();
    } else if (uponUI) {
        infos.RenderUponPanel();
    }
    made->SetScale(1);
    made->SetWorldPose(pos, eulerangle);
    infos.loop = isLoop;
    infos.Play = true;
    if (const Maybe<ParticleSystem> system = made->GetBelow<ParticleSystem>(false)) {
        infos.psParent = *system;
        infos.eType = ParticleType::Particle;
        infos.duration = infos.constDuration = isLoop ? 0 : ParticleSystemLength(*made);
    }
    particleDic.Set(infos.ID, infos);
    return made;
}

// Hides the effect at once, but its node and entry last until the next `LateUpdate`. False means
// that the ID is unknown.
bool ParticleManager::EndParticleEffect(int id)
{
    const Maybe<ParticleInfos> infos = particleDic.Find(id);
    if (!infos) {
        return false;
    }
    infos->loop = false;
    if (infos->attachedGo) {
        infos->attachedGo->SetActive(false);
    }
    Delete(*infos);
    return true;
}

// Lets an effect fade out where it is instead of cutting it off. The length is measured afresh
// because a looping effect was stored with a duration of 0.
void ParticleManager::UnSyncAndDeleteParticle(int id)
{
    if (const Maybe<ParticleInfos> infos = particleDic.Find(id)) {
        infos->syn = false;
        infos->loop = false;
        infos->duration = infos->attachedGo ? ParticleSystemLength(*infos->attachedGo) : 1;
    }
}

Maybe<Node> ParticleManager::GetParticleByID(int id) const
{
    const Maybe<const ParticleInfos> infos = particleDic.Find(id);
    return infos ? infos->attachedGo.Get() : nullptr;
}

// The time until the last particle below the node is gone, in seconds; systems that don't emit are
// left out. A single looping system makes it -1, for no end.
float ParticleManager::ParticleSystemLength(Node& transform)
{
    float longest = 0;
    for (const Ref<ParticleSystem>& system : transform.AllBelow<ParticleSystem>(false)) {
        if (!system->Emits()) {
            continue;
        }
        if (system->Looping()) {
            return -1;
        }
        const float life = system->LongestLife();
        // With a delay of 0.5, a duration of 4 and a life of 3, a system with a rate gives 4.5.
        // Without a rate the duration doesn't count, which gives 3.5.
        longest = std::max(
            longest, system->StartDelay() + (system->Rate() > 0 ? std::max(system->Duration(), life) : life));
    }
    return longest;
}

// Puts the effect between two panels: with the back one at depth 5, the effect gets 6 and the
// front one is moved to 7.
void ParticleManager::ChangeParticleRenderQueue(
    Maybe<Node> particle, Maybe<DepthGroup> backPanel, Maybe<DepthGroup> forePanel)
{
    if (!particle || !backPanel) {
        return;
    }
    Maybe<DrawableSlot> slot = particle->GetAbove<DrawableSlot>();
    // A slot already found from the particle upwards is used again; otherwise the particle gets
    // its own.
    Node& shown = slot ? slot->GetNode() : particle->Add<DrawableSlot>().GetNode();
    shown.GetOrAdd<DepthGroup>().SetDepth(backPanel->Depth() + 1);
    if (forePanel) {
        forePanel->SetDepth(backPanel->Depth() + 2);
    }
}

// Forgets the effects without destroying their nodes.
void ParticleManager::Init()
{
    particleDic.Clear();
    wait_delete_list.clear();
}

void ParticleManager::Update()
{
    for (auto& [id, infos] : particleDic) {
        if (!Run(infos)) {
            Delete(infos);
        }
    }
}

// Returns false once the effect is over, which makes `Update` queue it.
bool ParticleManager::Run(ParticleInfos& infos)
{
    if (!infos.attachedGo) {
        return false;
    }
    // The first round only starts the system, without moving the effect or counting time. While no
    // system is found, the effect comes back here each frame, so it stays until its node is gone
    // or it is ended by ID.
    if (!infos.Playing) {
        const Maybe<ParticleSystem> system = infos.attachedGo->GetBelow<ParticleSystem>(false);
        if (system) {
            system->Play();
        }
        infos.Playing = static_cast<bool>(system);
        return true;
    }
    if (infos.syn) {
        // An effect ends together with the node it follows.
        if (!infos.attachedTransform) {
            return false;
        }
        infos.attachedGo->SetWorldPose(
            infos.attachedTransform->WorldPosition(), TiltOf(infos.attachedTransform->Matrix()));
    }
    if (!infos.loop) {
        infos.duration -= Clock::Delta();
    }
    return infos.loop || infos.duration > 0;
}

void ParticleManager::Delete(const ParticleInfos& infos)
{
    const auto same = [&](const ParticleDeleteInfo& waiting) { return waiting.ID == infos.ID; };
    // An effect may be reported twice in one frame, by `EndParticleEffect` and by `Update`; it is
    // queued once.
    if (std::none_of(wait_delete_list.begin(), wait_delete_list.end(), same)) {
        wait_delete_list.push_back({ infos.ID, infos.effect_id });
    }
}

void ParticleManager::LateUpdate()
{
    // The list is emptied before the loop, so whatever is queued during it waits for the next
    // `LateUpdate`.
    for (const ParticleDeleteInfo& waiting : std::exchange(wait_delete_list, {})) {
        if (const Maybe<Node> effect = GetParticleByID(waiting.ID)) {
            effect->Destroy();
        }
        // Also done when the node is already gone, or the entry would stay for good.
        particleDic.Remove(waiting.ID);
    }
}

void ParticleManager::Reset()
{
    Init();
    // IDs are given out again from 1, so one kept from before a reset may name a different effect.
    self_growing_ID = 1;
    ParticlePlane::Drop(); // the scene takes its own effects along, the interface stays
}

void UnscaledParticleSystem::OnCreate() { particleSystem = GetNode().Get<ParticleSystem>().Get(); }

// Keeps the system moving in real time while the game stands. At a time scale of 0.05 it is
// advanced here; from 0.1 on it is left alone.
void UnscaledParticleSystem::OnFrame()
{
    if (particleSystem && Clock::Scale() < kStandingTime) {
        particleSystem->Advance(Clock::UnscaledDelta());
    }
}
