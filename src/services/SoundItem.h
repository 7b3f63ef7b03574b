#pragma once

#include "engine/audio/AudioSource.h"

enum class ESoundType : int { EST_BGM = 0, EST_SFX = 1, EST_End = 2 };

/// A source that sounds take turns on. A sound that isn't heard takes its turn all the same.
class SoundItem {
public:
    ESoundType _type = ESoundType::EST_End;
    int _id = 0; // of the sound

    void Play(const Ptr<AudioClip>& clip, Vec2 position, float volume, bool loop);
    /// Moves with the target.
    void Play(const Ptr<AudioClip>& clip, Node& target, bool loop);
    /// Heard no farther than `range`.
    void PlayES(const Ptr<AudioClip>& clip, Vec2 position, float range, bool loop);
    void Play(); // from its beginning
    void Stop();
    void Volume(float volume);
    /// Once a frame. False when it has run out.
    bool Update(float delta);
    void Reset();
    /// Its place, made on first use and again when the scene took it along.
    AudioSource& Source();

private:
    void Begin(const Ptr<AudioClip>& clip, bool loop);

    float _duration = 0;
    float _elapse = 0;
    bool _loop = false;
    Ref<AudioSource> _source;
    Ref<Node> _targetFollow;
};

/// The music. It goes on when the scene changes.
class BGMSoundItem {
public:
    int _id = 0; // of the sound that is loaded

    explicit BGMSoundItem(AudioSource& source)
        : _audioSrc(source)
    {
    }
    /// From a share of the clip's length on.
    void Play(const Ptr<AudioClip>& clip, float volume, bool loop, float percent);
    void Volume(float volume) { _audioSrc->SetVolume(volume); }
    void Stop() { _audioSrc->Stop(); }
    void Resume() { _audioSrc->Play(); }

private:
    Ref<AudioSource> _audioSrc;
};
