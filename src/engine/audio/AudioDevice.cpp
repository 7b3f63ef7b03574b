/*
 * Keeps the account of running sounds by the unscaled clock and passes requests on to a derived
 * device through Begin, End, Change and Hold. Play notes when a clip would have begun; Playing,
 * Position and PlayingCount follow from that moment and Now, without asking the device.
 */
#include "engine/audio/AudioDevice.h"

#include "engine/object/Clock.h"

#include <algorithm>
#include <cmath>

namespace {

std::unique_ptr<AudioDevice>& Current()
{
    static std::unique_ptr<AudioDevice> device = std::make_unique<AudioDevice>();
    return device;
}

}

AudioDevice& AudioDevice::Instance() { return *Current(); }

void AudioDevice::Use(std::unique_ptr<AudioDevice> device)
{
    // Null brings the silent device back, so Instance has one to return.
    Current() = device ? std::move(device) : std::make_unique<AudioDevice>();
}

SoundId AudioDevice::Play(const Ptr<AudioClip>& clip, const SoundStart& start)
{
    if (!clip) {
        return 0;
    }
    // Ended sounds are swept out here. Old music leaves without a call to End, so a device has to
    // replace its track itself in Begin.
    std::erase_if(_sounds, [&](const Sound& sound) { return (start.music && sound.music) || !Sounds(sound); });
    const float from = start.music ? std::clamp(start.from, 0.f, clip->Length()) : 0;
    SoundStart begin = start;
    begin.from = from;
    // Music started 10 s into its clip when Now is 50 gets 40 as its beginning, so Position gives
    // 10 at once.
    _sounds.push_back({ ++_last, clip, Now() - from, start.loop, start.music });
    Begin(_last, clip, begin);
    return _last;
}

void AudioDevice::Stop(SoundId sound, float fadeOut)
{
    if (std::erase_if(_sounds, [=](const Sound& s) { return s.id == sound; }) > 0) {
        End(sound, fadeOut);
    }
}

void AudioDevice::SetVolume(SoundId sound, float volume, float pan)
{
    if (Playing(sound)) {
        Change(sound, std::clamp(volume, 0.f, 1.f), std::clamp(pan, -1.f, 1.f));
    }
}

bool AudioDevice::Playing(SoundId sound) const { return Find(sound) != nullptr; }

float AudioDevice::Position(SoundId sound) const
{
    const Sound* found = Find(sound);
    // The remainder is for loops: 25 s after the start, a clip of 10 s is at 5.
    return found ? static_cast<float>(std::fmod(Now() - found->begun, found->clip->Length())) : 0;
}

size_t AudioDevice::PlayingCount() const
{
    return std::count_if(_sounds.begin(), _sounds.end(), [this](const Sound& sound) { return Sounds(sound); });
}

void AudioDevice::SetPaused(bool paused)
{
    // A second pause in a row must not move _pausedAt, or the time before it would count as
    // played.
    if (paused == _pausedAt.has_value()) {
        return;
    }
    if (paused) {
        _pausedAt = Clock::UnscaledNow();
    } else {
        _pausedTime += Clock::UnscaledNow() - *_pausedAt;
        _pausedAt.reset();
    }
    Hold(paused);
}

// Paused at 100 and resumed at 130, this stays at 100 during the pause and gives 101 at 131, as
// _pausedTime is then 30.
double AudioDevice::Now() const { return _pausedAt.value_or(Clock::UnscaledNow()) - _pausedTime; }

bool AudioDevice::Sounds(const Sound& sound) const { return sound.loop || Now() - sound.begun < sound.clip->Length(); }

const AudioDevice::Sound* AudioDevice::Find(SoundId sound) const
{
    const auto found = std::find_if(_sounds.begin(), _sounds.end(), [=](const Sound& s) { return s.id == sound; });
    return found != _sounds.end() && Sounds(*found) ? &*found : nullptr;
}
