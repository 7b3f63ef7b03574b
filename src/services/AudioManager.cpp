/*
 * Plays the game's effects, tutorial voices and music. Effects and voices use pooled SoundItems:
 * CreateSI moves one from _inactiveList to _activeList, and Update hands it back when it reports
 * its end. The scene's music has a separate item, _bgm, which Init creates and without which the
 * music methods do nothing. Sounds are asked for by number, and a number without a row or clip
 * stays silent.
 */
#include "services/AudioManager.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "engine/object/Clock.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "services/ResourceManager.h"
#include "tables/AssetTables.h"
#include "tables/TableManagement.h"
#include "util/Random.h"

#include <algorithm>

void AudioManager::Init()
{
    Node& listener = Node::Make("AudioListenerGameObject");
    // The music's source sits on the same node as the listener, so the music too survives a change
    // of scene.
    listener.KeepAcrossScenes();
    listener.Add<AudioListener>();
    AudioSource& source = listener.Add<AudioSource>();
    source.SetMusic(true);
    _bgm = std::make_unique<BGMSoundItem>(source);
    _listenerGO = listener;
    EventManager::Instance().RegisterEvent(EID_LoadScene_Complete, EventCallBack::Of<&AudioManager::ResizePool>(this));
}

/// A battle has many sounds at once; their places are made before it begins.
void AudioManager::ResizePool()
{
    // These are added to what the pool already holds. The number is no limit, as CreateSI makes
    // another item when the pool runs out.
    const int count = SceneLoadManager::Instance().GetCurrentScene<BattleScene>() ? 50 : 10;
    for (int i = 0; i < count; ++i) {
        _inactiveList.emplace_back(std::make_unique<SoundItem>())->Source();
    }
}

void AudioManager::Update()
{
    const float delta = Clock::UnscaledDelta(); // a faster game doesn't play them faster
    // Runs backwards because DestroySI erases from the list: if item 1 of three ends, item 2 moves
    // to its place, and that one has already been updated.
    for (size_t i = _activeList.size(); i-- > 0;) {
        if (!_activeList[i]->Update(delta)) {
            DestroySI(i);
        }
    }
}

void AudioManager::LateUpdate()
{
    if (_followTarget) {
        SetPosition(_followTarget->WorldPosition());
    }
}

void AudioManager::Reset()
{
    for (const auto& item : _activeList) {
        item->Stop();
    }
    // Clearing the list destroys the items, so the pointer to the last voice has to go with them.
    // _bgm isn't touched, and the music plays on.
    _lastGuideSound = nullptr;
    _activeList.clear(); // their places go with the scene
    _inactiveList.clear();
    _audioList.clear();
    _followTarget = nullptr;
}

// --- the pool

SoundItem& AudioManager::CreateSI(ESoundType type, int id)
{
    if (_inactiveList.empty()) {
        _inactiveList.push_back(std::make_unique<SoundItem>());
    }
    _activeList.push_back(std::move(_inactiveList.back()));
    _inactiveList.pop_back();
    // The reference stays valid while the list grows, since the list moves only the pointers. It
    // holds until the sound ends; after that the item may serve another sound.
    SoundItem& item = *_activeList.back();
    item._type = type;
    item._id = id;
    return item;
}

void AudioManager::DestroySI(size_t place)
{
    std::unique_ptr<SoundItem> item = std::move(_activeList[place]);
    _activeList.erase(_activeList.begin() + static_cast<ptrdiff_t>(place));
    // Otherwise the next playGuide would stop whatever sound has been given this item in the
    // meantime.
    if (item.get() == _lastGuideSound) {
        _lastGuideSound = nullptr;
    }
    item->Reset();
    _inactiveList.push_back(std::move(item));
}

Maybe<SoundItem> AudioManager::GetSFX(int type) const
{
    const auto found
        = std::find_if(_activeList.begin(), _activeList.end(), [=](const auto& item) { return item->_id == type; });
    return found == _activeList.end() ? nullptr : found->get();
}

// --- clips

AudioManager::Sound AudioManager::GetAudioClip(int type)
{
    if (!TableManagement::Instance().DataMoved()) {
        return {}; // the player's switches are applied before there are tables
    }
    const auto row = TableSound::Instance().GetData(static_cast<uint32_t>(type));
    if (!row) {
        return {};
    }
    // A row may name a second file for variety; then chance picks one of the two at each call.
    const bool other = !row->file_name_addition.empty() && Util::RandomRange(2) == 1;
    const std::string& file = other ? row->file_name_addition : row->file_name;
    const auto clip = ResourceManager::Instance().GetResource<AudioClip>(file, false, ResPath::Sound);
    return { clip, row->volume };
}

/// Not every line of the tutorial is spoken.
AudioManager::Sound AudioManager::GetGuideAudioClip(int clipNumber)
{
    const std::string name = Format("voices/{0}", clipNumber);
    const std::string path = Format("{0}/sounds/{1}", Files::ContentRoot(), name);
    if (!Files::Exists(path + ".ogg") && !Files::Exists(path + ".wav")) {
        return {};
    }
    // Voices have no row in the sound table, so their volume is fixed at 1.
    return { ResourceManager::Instance().GetResource<AudioClip>(name, false, ResPath::Sound), 1 };
}

// --- sounds

void AudioManager::play(int type, Vec2 position, float, bool loop)
{
    // The unnamed float has no effect; the volume comes from the table.
    if (const Sound sound = GetAudioClip(type); sound.clip) {
        CreateSI(ESoundType::EST_SFX, type).Play(sound.clip, position, sound.volume, loop);
    }
}

void AudioManager::play(int type1, int type2, Vec2 position) { play(Util::RandomRange(type1, type2 + 1), position); }

SoundItem& AudioManager::play(const Ptr<AudioClip>& clip, float volume)
{
    // A clip that is passed directly has no table number, so the hash of its name serves as the
    // id.
    SoundItem& item = CreateSI(ESoundType::EST_SFX, static_cast<int>(std::hash<std::string>()(clip->Name())));
    item.Play(clip, {}, volume, false);
    return item;
}

void AudioManager::playGuide(int clipNumber, Vec2 position, float, bool loop)
{
    const Sound sound = GetGuideAudioClip(clipNumber);
    // Checked before the last voice is stopped: a line without a recording lets the earlier one
    // finish.
    if (!sound.clip) {
        return;
    }
    if (_lastGuideSound) {
        _lastGuideSound->Stop();
    }
    _lastGuideSound = &CreateSI(ESoundType::EST_SFX, clipNumber);
    _lastGuideSound->Play(sound.clip, position, sound.volume, loop);
}

void AudioManager::stop(int type)
{
    if (const auto item = GetSFX(type)) {
        item->Stop();
    }
}

void AudioManager::StopBGM(int type)
{
    // Goes by the id, whatever the kind of sound, and returns every match to the pool, whereas
    // stop() halts only the first one.
    for (size_t i = _activeList.size(); i-- > 0;) {
        if (_activeList[i]->_id == type) {
            DestroySI(i);
        }
    }
}

// --- music

void AudioManager::EndMusicItems()
{
    for (size_t i = _activeList.size(); i-- > 0;) {
        if (_activeList[i]->_type == ESoundType::EST_BGM) {
            DestroySI(i);
        }
    }
}

void AudioManager::PlayerBGMClip(int type, float, bool force, float percent)
{
    EndMusicItems();
    const Sound sound = GetAudioClip(type);
    // Asking for the music that is already set leaves it running instead of starting it anew,
    // unless force is given. _id changes only after a successful start, so an unknown number
    // doesn't disturb the comparison.
    if (sound.clip && _bgm && (type != _bgm->_id || force)) {
        _bgm->Play(sound.clip, sound.volume, true, percent);
        _bgm->_id = type;
    }
}

void AudioManager::StopSceneBGM()
{
    if (_bgm) {
        _bgm->Stop();
    }
}

void AudioManager::PlaySceneBGM()
{
    if (_bgm && _BGMEnable) {
        _bgm->Resume();
    }
}

void AudioManager::SetBGMVolume(float volume)
{
    if (_bgm) {
        _bgm->Volume(volume);
    }
}

// --- everything

void AudioManager::Stop(ESoundType type)
{
    for (const auto& item : _activeList) {
        if (item->_type == type) {
            item->Stop();
        }
    }
}

void AudioManager::Restart(ESoundType type)
{
    // Music items depend on the music switch, all other kinds on the one for effects.
    if (!(type == ESoundType::EST_BGM ? _BGMEnable : _SFXEnable)) {
        return;
    }
    for (const auto& item : _activeList) {
        if (item->_type == type) {
            item->Play();
        }
    }
}

void AudioManager::StopAudioInScene()
{
    for (const Ref<AudioSource>& source : _audioList) {
        if (source) {
            source->Stop();
        }
    }
}

void AudioManager::PlayAudioInScene()
{
    for (const Ref<AudioSource>& source : _audioList) {
        if (source) {
            source->Play();
        }
    }
}

void AudioManager::StopSceneSound()
{
    StopActiveBGM();
    StopActiveSFX();
    StopSceneBGM();
    StopAudioInScene();
}

void AudioManager::ResumeSceneSound()
{
    // Covers the same four groups as StopSceneSound. A group that is added there has to be added
    // here, or it stays silent afterwards.
    PlayActiveBGM();
    PlayActiveSFX();
    PlaySceneBGM();
    PlayAudioInScene();
}

void AudioManager::SetPosition(Vec2 position)
{
    if (_listenerGO) {
        _listenerGO->SetWorldPosition(position);
    }
}

void AudioManager::SavePlayerPrefs() const
{
    // The switches are stored as 0 or 1. The keys must keep their spelling, or the choices that
    // players have saved are no longer found.
    Preferences::SetInt("BGM Enable", _BGMEnable);
    Preferences::SetInt("SFX Enable", _SFXEnable);
    Preferences::Save();
}
