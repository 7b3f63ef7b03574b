/*
 * Plays clips on a reusable audio source and keeps its own clock of how long each has run. The
 * ways to start a clip set the place or the target first and then share `Begin`; `Update` moves
 * the source along and tells when the clip's length has passed. `_type` must be set before a
 * start, since `Begin` chooses the sound switch by it, and `Reset` clears it again.
 */
#include "services/SoundItem.h"

#include "services/AudioManager.h"

AudioSource& SoundItem::Source()
{
    if (!_source) {
        _source = Node::Make("SoundTrack").Add<AudioSource>();
    }
    return *_source;
}

void SoundItem::Begin(const Ptr<AudioClip>& clip, bool loop)
{
    _duration = clip->Length();
    _elapse = 0;
    _loop = loop;
    AudioSource& source = Source();
    source.SetClip(clip);
    source.SetLoop(loop);
    const AudioManager& audio = AudioManager::Instance();
    // With the type still `EST_End` neither side holds, and the clip is loaded but stays silent.
    if ((_type == ESoundType::EST_BGM && audio._BGMEnable) || (_type == ESoundType::EST_SFX && audio._SFXEnable)) {
        source.Play();
    }
}

void SoundItem::Play(const Ptr<AudioClip>& clip, Vec2 position, float volume, bool loop)
{
    _targetFollow = nullptr;
    Source().GetNode().SetWorldPosition(position);
    Source().SetVolume(volume);
    Begin(clip, loop);
}

void SoundItem::Play(const Ptr<AudioClip>& clip, Node& target, bool loop)
{
    _targetFollow = target;
    Source().GetNode().SetWorldPosition(target.WorldPosition());
    Begin(clip, loop);
}

void SoundItem::PlayES(const Ptr<AudioClip>& clip, Vec2 position, float range, bool loop)
{
    _targetFollow = nullptr;
    Source().GetNode().SetWorldPosition(position);
    Source().SetMaxDistance(range);
    Begin(clip, loop);
}

void SoundItem::Play() { Source().Play(); }

void SoundItem::Stop()
{
    if (_source) {
        _source->Stop();
    }
}

void SoundItem::Volume(float volume) { Source().SetVolume(volume); }

bool SoundItem::Update(float delta)
{
    if (_targetFollow && _source) {
        _source->GetNode().SetWorldPosition(_targetFollow->WorldPosition());
    }
    // A loop's clock stands still, so it counts as running until someone stops it.
    _elapse += _loop ? 0 : delta;
    return _elapse < _duration;
}

void SoundItem::Reset()
{
    _duration = _elapse = 0;
    _loop = false;
    _type = ESoundType::EST_End;
    _targetFollow = nullptr;
    AudioSource& source = Source();
    source.GetNode().SetWorldPosition({});
    source.SetMaxDistance(0);
    source.SetClip(nullptr);
}

void BGMSoundItem::Play(const Ptr<AudioClip>& clip, float volume, bool loop, float percent)
{
    _audioSrc->SetClip(clip);
    _audioSrc->SetVolume(volume);
    _audioSrc->SetLoop(loop);
    // The share is turned into seconds: 0.25 of a clip of 120 s starts at 30 s.
    _audioSrc->SetTime(clip->Length() * percent);
    if (AudioManager::Instance()._BGMEnable) {
        _audioSrc->Play();
    }
}
