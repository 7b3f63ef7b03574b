#include "engine/audio/AudioDevice.h"

#include "base/Log.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <set>
#include <thread>
#include <unordered_map>

namespace {

constexpr int kRate = 44100;
constexpr int kBufferSamples = 1024; // 23 ms
constexpr int kMostChannels = 128;
constexpr size_t kDecodedBytes = 32 << 20; // kept for the next time
constexpr float kEffectHeadroom = 0.55f; // a hit is several sounds at once, and their sum must not clip
constexpr uint64_t kSameMoment = 30; // milliseconds

int MixVolume(float volume) { return static_cast<int>(volume * MIX_MAX_VOLUME + 0.5f); }
int Milliseconds(float seconds) { return static_cast<int>(seconds * 1000); }

/// All that touches the mixer, on one thread of its own: decoding and fading never hold up a frame.
class Mixer {
public:
    ~Mixer()
    {
        StopMusic();
        Mix_HaltChannel(-1);
        for (auto& [clip, decoded] : _decoded) {
            Mix_FreeChunk(decoded.chunk);
        }
    }

    void Begin(SoundId sound, const Ptr<AudioClip>& clip, const SoundStart& start)
    {
        if (start.music) {
            BeginMusic(sound, clip, start);
            return;
        }
        Mix_Chunk* chunk = Decode(clip);
        const int channel = chunk && (start.loop || !Doubles(*clip)) ? FreeChannel() : -1;
        if (channel >= 0) {
            _channels[channel] = sound;
            SetChannel(channel, start.volume, start.pan);
            Mix_PlayChannel(channel, chunk, start.loop ? -1 : 0);
        }
    }

    void End(SoundId sound, float fadeOut)
    {
        if (sound == _musicSound) {
            fadeOut > 0 ? void(Mix_FadeOutMusic(Milliseconds(fadeOut))) : StopMusic();
        } else if (const int channel = ChannelOf(sound); channel >= 0) {
            Mix_FadeOutChannel(channel, Milliseconds(fadeOut));
        }
    }

    void Change(SoundId sound, float volume, float pan)
    {
        if (sound == _musicSound) {
            Mix_VolumeMusic(MixVolume(volume));
        } else if (const int channel = ChannelOf(sound); channel >= 0) {
            SetChannel(channel, volume, pan);
        }
    }

    void Hold(bool paused)
    {
        if (paused) {
            Mix_Pause(-1);
            Mix_PauseMusic();
        } else {
            Mix_Resume(-1);
            Mix_ResumeMusic();
        }
    }

private:
    struct Decoded {
        Ptr<AudioClip> clip;
        Mix_Chunk* chunk;
        uint64_t busyUntil = 0; // SDL's ticks
    };

    /// Copies of a sound that begin together are only the same sound louder: the first stands for all.
    bool Doubles(const AudioClip& clip)
    {
        uint64_t& busyUntil = _decoded.at(&clip).busyUntil;
        const uint64_t now = SDL_GetTicks64();
        if (now < busyUntil) {
            return true;
        }
        busyUntil = now + kSameMoment;
        return false;
    }

    static SDL_RWops* Stream(const AudioClip& clip)
    {
        return SDL_RWFromConstMem(clip.Bytes().data(), static_cast<int>(clip.Bytes().size()));
    }

    void Report(const AudioClip& clip)
    {
        if (_reported.insert(clip.Name()).second) {
            Log::Error("The sound {0} can't be played: {1}", clip.Name(), Mix_GetError());
        }
    }

    void BeginMusic(SoundId sound, const Ptr<AudioClip>& clip, const SoundStart& start)
    {
        StopMusic(); // otherwise the mixer would wait for a fade to end
        _music = Mix_LoadMUS_RW(Stream(*clip), 1);
        if (!_music) {
            Report(*clip);
            return;
        }
        _musicClip = clip;
        _musicSound = sound;
        Mix_VolumeMusic(MixVolume(start.volume));
        Mix_FadeInMusicPos(_music, start.loop ? -1 : 1, Milliseconds(start.fadeIn), start.from);
    }

    void StopMusic()
    {
        Mix_HaltMusic();
        Mix_FreeMusic(std::exchange(_music, nullptr));
        _musicClip = nullptr;
        _musicSound = 0;
    }

    Mix_Chunk* Decode(const Ptr<AudioClip>& clip)
    {
        const auto known = _decoded.find(clip.Get());
        if (known != _decoded.end()) {
            return known->second.chunk;
        }
        if (_decodedBytes > kDecodedBytes) {
            FreeSilent();
        }
        Mix_Chunk* chunk = Mix_LoadWAV_RW(Stream(*clip), 1);
        if (chunk) {
            _decodedBytes += chunk->alen;
        } else {
            Report(*clip);
        }
        _decoded[clip.Get()] = { clip, chunk };
        return chunk;
    }

    void FreeSilent()
    {
        std::erase_if(_decoded, [this](const auto& entry) {
            Mix_Chunk* chunk = entry.second.chunk;
            for (size_t i = 0; i < _channels.size(); ++i) {
                if (Mix_Playing(static_cast<int>(i)) && Mix_GetChunk(static_cast<int>(i)) == chunk) {
                    return false;
                }
            }
            _decodedBytes -= chunk ? chunk->alen : 0;
            Mix_FreeChunk(chunk);
            return true;
        });
    }

    int FreeChannel()
    {
        for (size_t i = 0; i < _channels.size(); ++i) {
            if (!Mix_Playing(static_cast<int>(i))) {
                return static_cast<int>(i);
            }
        }
        const int first = static_cast<int>(_channels.size());
        if (first >= kMostChannels) {
            return -1;
        }
        _channels.resize(Mix_AllocateChannels(first + 32));
        return first;
    }

    int ChannelOf(SoundId sound) const
    {
        const auto found = std::find(_channels.begin(), _channels.end(), sound);
        const int channel = static_cast<int>(found - _channels.begin());
        return found != _channels.end() && Mix_Playing(channel) ? channel : -1;
    }

    static void SetChannel(int channel, float volume, float pan)
    {
        Mix_Volume(channel, MixVolume(volume * kEffectHeadroom));
        Mix_SetPanning(channel, static_cast<Uint8>(255 * std::min(1.f, 1 - pan)),
            static_cast<Uint8>(255 * std::min(1.f, 1 + pan)));
    }

    std::vector<SoundId> _channels;
    std::unordered_map<const AudioClip*, Decoded> _decoded;
    size_t _decodedBytes = 0;
    std::set<std::string> _reported; // names of clips that can't be decoded
    Mix_Music* _music = nullptr;
    Ptr<AudioClip> _musicClip; // its bytes are read while it plays
    SoundId _musicSound = 0;
};

class Speakers final : public AudioDevice {
public:
    Speakers()
        : _worker([this] {
            Work();
            SDL_TLSCleanup(); // what SDL keeps for each thread that it didn't start itself
        })
    {
    }
    ~Speakers() override
    {
        {
            const std::lock_guard lock(_mutex);
            _ending = true;
        }
        _wake.notify_one();
        _worker.join();
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

protected:
    void Begin(SoundId sound, const Ptr<AudioClip>& clip, const SoundStart& start) override
    {
        Post([=](Mixer& mixer) { mixer.Begin(sound, clip, start); });
    }
    void End(SoundId sound, float fadeOut) override
    {
        Post([=](Mixer& mixer) { mixer.End(sound, fadeOut); });
    }
    void Change(SoundId sound, float volume, float pan) override
    {
        Post([=](Mixer& mixer) { mixer.Change(sound, volume, pan); });
    }
    void Hold(bool paused) override
    {
        Post([=](Mixer& mixer) { mixer.Hold(paused); });
    }

private:
    using Order = std::function<void(Mixer&)>;

    void Post(Order order)
    {
        {
            const std::lock_guard lock(_mutex);
            _orders.push_back(std::move(order));
        }
        _wake.notify_one();
    }

    void Work()
    {
        Mixer mixer;
        std::vector<Order> orders;
        std::unique_lock lock(_mutex);
        while (!_ending) {
            _wake.wait(lock, [this] { return _ending || !_orders.empty(); });
            orders.swap(_orders);
            lock.unlock();
            for (const Order& order : orders) {
                order(mixer);
            }
            orders.clear();
            lock.lock();
        }
    }

    std::mutex _mutex;
    std::condition_variable _wake;
    std::vector<Order> _orders;
    bool _ending = false;
    std::thread _worker; // last: it uses the others
};

}

std::unique_ptr<AudioDevice> MakeSpeakers()
{
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        Log::Warning("No sound: {0}", SDL_GetError());
        return std::make_unique<AudioDevice>();
    }
    if (Mix_OpenAudio(kRate, AUDIO_S16SYS, 2, kBufferSamples) != 0) {
        Log::Warning("No sound: {0}", Mix_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return std::make_unique<AudioDevice>();
    }
    Mix_AllocateChannels(0);
    return std::make_unique<Speakers>();
}
