/*
 * Ties sounds to nodes. A source starts its clip on the device in use and keeps the id; while it
 * plays with a reach, OnFrame fits volume and pan to the place of the listener. Heard works both
 * out, for Play and SetVolume alike. Listeners stand in a list in the order they were enabled, so
 * when the last one is disabled the one before it counts again.
 */
#include "engine/audio/AudioSource.h"

#include <algorithm>

namespace {

std::vector<Ref<AudioListener>> listeners;

}

void AudioListener::OnEnable() { listeners.push_back(this); }

void AudioListener::OnDisable()
{
    // Also clears out references to listeners that no longer exist.
    std::erase_if(listeners, [this](const Ref<AudioListener>& other) { return !other || other == this; });
}

Maybe<AudioListener> AudioListener::Current() { return listeners.empty() ? nullptr : listeners.back().Get(); }

void AudioSource::SetClip(Ptr<AudioClip> clip)
{
    Stop();
    _clip = std::move(clip);
    _startTime = 0;
}

void AudioSource::Play()
{
    Stop();
    if (!_clip || !Running()) {
        return;
    }
    SoundStart start = Heard();
    start.music = _music;
    start.loop = _loop;
    start.from = _startTime;
    _sound = AudioDevice::Instance().Play(_clip, start);
}

void AudioSource::Stop()
{
    AudioDevice::Instance().Stop(_sound);
    _sound = 0;
}

void AudioSource::SetVolume(float volume)
{
    _volume = std::clamp(volume, 0.f, 1.f);
    const SoundStart heard = Heard();
    AudioDevice::Instance().SetVolume(_sound, heard.volume, heard.pan);
}

void AudioSource::SetLoop(bool loop)
{
    // A running sound keeps the loop flag it was started with, so music is started anew at its
    // present position. An effect can only start at its beginning, and takes the new flag with the
    // next Play.
    if (std::exchange(_loop, loop) != loop && Playing() && _music) {
        SetTime(Time());
    }
}

float AudioSource::Time() const { return Playing() ? AudioDevice::Instance().Position(_sound) : _startTime; }

void AudioSource::SetTime(float seconds)
{
    const bool playing = Playing();
    _startTime = std::max(0.f, seconds);
    if (playing && _music) {
        Play();
    }
}

SoundStart AudioSource::Heard() const
{
    SoundStart heard;
    heard.volume = _volume;
    const Maybe<AudioListener> listener = AudioListener::Current();
    if (_maxDistance > 0 && listener) {
        const Vec2 away = GetNode().WorldPosition() - listener->GetNode().WorldPosition();
        // With a reach of 10, a source 4 to the left at volume 0.5 is heard at 0.5 * 0.6 = 0.3
        // with pan -0.4. Height counts for the volume but not for the pan.
        heard.volume *= std::max(0.f, 1 - away.Length() / _maxDistance);
        heard.pan = std::clamp(away.x / _maxDistance, -1.f, 1.f);
    }
    return heard;
}

void AudioSource::Describe(Settings& settings)
{
    settings("clip", _clipName);
    settings("play", _playOnEnable);
    settings("loop", _loop);
    settings("music", _music);
    settings("volume", _volume);
    settings("reach", _maxDistance);
}

void AudioSource::OnEnable()
{
    // A clip given by SetClip goes before the name from the settings.
    if (!_clip && !_clipName.empty()) {
        _clip = AudioClip::Load(_clipName);
    }
    if (_playOnEnable) {
        Play();
    }
}

void AudioSource::OnDisable() { Stop(); }

void AudioSource::OnFrame()
{
    if (_maxDistance > 0 && Playing()) {
        // The volume is the same; the call is there to work out the distance again.
        SetVolume(_volume);
    }
}

void AddAudioComponents()
{
    ComponentTable& table = ComponentTable::Instance();
    table.Add<AudioListener>("AudioListener");
    table.Add<AudioSource>("AudioSource");
}
