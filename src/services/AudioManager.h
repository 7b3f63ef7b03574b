#pragma once

#include "core/Manager.h"
#include "services/AudioFile.h"
#include "services/SoundItem.h"

#include <memory>
#include <vector>

/// The game's music and sounds. They are named by their row in the sound table, an `AudioFile`; tutorial voices by the
/// number of their clip. What doesn't exist is silent.
class AudioManager : public SystemBasis<AudioManager> {
public:
    bool _BGMEnable = true;
    bool _SFXEnable = true;

    // --- sounds

    /// The table's volume counts, not the argument.
    void play(int type, Vec2 position = {}, float volume = 1, bool loop = false);
    /// Any one from `type1` to `type2`.
    void play(int type1, int type2, Vec2 position);
    SoundItem& play(const Ptr<AudioClip>& clip, float volume);
    /// Takes the place of the voice before.
    void playGuide(int clipNumber, Vec2 position = {}, float volume = 1, bool loop = false);
    /// Silences the first such sound.
    void stop(int type);
    /// Ends all such sounds.
    void StopBGM(int type);
    Maybe<SoundItem> GetSFX(int type) const;

    // --- music

    /// The same music goes on from where it is unless `force` is set. `percent` is the share of the clip to begin at.
    void PlayerBGMClip(int type, float volume = 1, bool force = false, float percent = 0);
    void PlayMainSceneBGM() { PlayerBGMClip(AudioFile::Miss_Attack); }
    /// A story's, from that share of it on.
    void PlayAniBGM(int type, float percent) { PlayerBGMClip(type, 1, true, percent); }
    void StopSceneBGM();
    void PlaySceneBGM();
    void SetBGMVolume(float volume);
    Maybe<BGMSoundItem> CurrentBGM() const { return _bgm.get(); }

    // --- everything that sounds

    void StopActiveBGM() { Stop(ESoundType::EST_BGM); }
    void PlayActiveBGM() { Restart(ESoundType::EST_BGM); }
    void StopActiveSFX() { Stop(ESoundType::EST_SFX); }
    void PlayActiveSFX() { Restart(ESoundType::EST_SFX); }
    /// Sources that belong to the scene.
    void AddAudioInScene(AudioSource& source) { _audioList.push_back(source); }
    void StopAudioInScene();
    void PlayAudioInScene();
    void StopSceneSound();
    void ResumeSceneSound();

    // --- where it is heard

    Maybe<Node> GetListernerGo() const { return _listenerGO.Get(); }
    void FollowTarget(Maybe<Node> target) { _followTarget = target.Get(); }
    void SetPosition(Vec2 position);

    void SavePlayerPrefs() const;

    void Init() override;
    void Update() override;
    void LateUpdate() override;
    void Reset() override;

private:
    struct Sound {
        Ptr<AudioClip> clip; // empty: there is none
        float volume = 1;
    };
    static Sound GetAudioClip(int type);
    static Sound GetGuideAudioClip(int clipNumber);

    SoundItem& CreateSI(ESoundType type, int id);
    void DestroySI(size_t place); // in the active list
    void EndMusicItems();
    void Stop(ESoundType type);
    void Restart(ESoundType type);
    void ResizePool();

    using Items = std::vector<std::unique_ptr<SoundItem>>;
    Items _activeList;
    Items _inactiveList;
    std::vector<Ref<AudioSource>> _audioList;
    Ref<Node> _listenerGO;
    std::unique_ptr<BGMSoundItem> _bgm;
    Ref<Node> _followTarget;
    SoundItem* _lastGuideSound = nullptr; // one of the active ones
};
