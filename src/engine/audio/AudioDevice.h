#pragma once

#include "base/Maybe.h"
#include "engine/audio/AudioClip.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

/// One sound that was started. 0 is none; ids of sounds that have ended are harmless.
using SoundId = uint32_t;

struct SoundStart {
    bool music = false; // there is one music track: new music takes the place of the old
    bool loop = false;
    float volume = 1; // 0 to 1
    float pan = 0; // -1 left, 1 right
    float from = 0; // seconds into the clip; effects always start at their beginning
    float fadeIn = 0; // seconds; music only
};

/// Where sound comes out. This base plays nothing but keeps the account of what sounds, by the clock, so that a run
/// without sound goes the same way as one with it. Playing never holds up a frame.
class AudioDevice {
public:
    /// The device in use; at the start the silent one.
    static AudioDevice& Instance();
    static void Use(std::unique_ptr<AudioDevice> device);

    AudioDevice() = default;
    virtual ~AudioDevice() = default;
    AudioDevice(const AudioDevice&) = delete;
    AudioDevice& operator=(const AudioDevice&) = delete;

    SoundId Play(const Ptr<AudioClip>& clip, const SoundStart& start = {});
    void Stop(SoundId sound, float fadeOut = 0);
    void SetVolume(SoundId sound, float volume, float pan = 0);
    bool Playing(SoundId sound) const;
    /// Seconds into its clip; 0 once it has ended.
    float Position(SoundId sound) const;
    size_t PlayingCount() const;
    /// Holds everything while the application is in the background.
    void SetPaused(bool paused);

protected:
    /// What a device that can be heard adds.
    virtual void Begin(SoundId, const Ptr<AudioClip>&, const SoundStart&) { }
    virtual void End(SoundId, float /*fadeOut*/) { }
    virtual void Change(SoundId, float /*volume*/, float /*pan*/) { }
    virtual void Hold(bool /*paused*/) { }

private:
    struct Sound {
        SoundId id;
        Ptr<AudioClip> clip;
        double begun; // on the unscaled clock, as if it had started at the clip's beginning
        bool loop;
        bool music;
    };
    double Now() const; // stands still while paused
    bool Sounds(const Sound& sound) const;
    const Sound* Find(SoundId sound) const;

    std::vector<Sound> _sounds;
    SoundId _last = 0;
    std::optional<double> _pausedAt;
    double _pausedTime = 0;
};

/// The machine's loudspeakers. Without any it logs that once, and is silent until there are some; for good where SDL
/// has no sound at all.
std::unique_ptr<AudioDevice> MakeSpeakers();
