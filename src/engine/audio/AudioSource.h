#pragma once

#include "engine/audio/AudioDevice.h"
#include "engine/object/Node.h"

/// Where sounds with a reach are heard from. The last one enabled counts.
class AudioListener : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    static Maybe<AudioListener> Current();
};

/// Plays one clip at a time. It is heard everywhere alike unless it has a reach. It falls silent with its node.
class AudioSource : public Component {
public:
    const Ptr<AudioClip>& Clip() const { return _clip; }
    /// Stops what plays.
    void SetClip(Ptr<AudioClip> clip);
    /// From the set time on; what still plays starts anew.
    void Play();
    void Stop();
    bool Playing() const { return AudioDevice::Instance().Playing(_sound); }

    float Volume() const { return _volume; }
    void SetVolume(float volume); // held between 0 and 1
    bool Loop() const { return _loop; }
    void SetLoop(bool loop);
    /// A source on the one music track can start anywhere in its clip; a new one there silences the former.
    void SetMusic(bool music) { _music = music; }
    /// Seconds into the clip. Setting it moves music that plays and counts for the next `Play`.
    float Time() const;
    void SetTime(float seconds);
    /// Beyond this distance from the listener it can't be heard; 0: no limit.
    float MaxDistance() const { return _maxDistance; }
    void SetMaxDistance(float distance) { _maxDistance = distance; }

    void Describe(Settings& settings) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    SoundStart Heard() const; // volume and pan as they reach the listener

    std::string _clipName;
    Ptr<AudioClip> _clip;
    bool _playOnEnable = false;
    bool _loop = false;
    bool _music = false;
    float _volume = 1;
    float _maxDistance = 0;
    float _startTime = 0;
    SoundId _sound = 0;
};

void AddAudioComponents();
