/*
 * Plays sounds through SDL_mixer on a thread of its own. Speakers turns Begin, End, Change and
 * Hold into orders, which Post queues under a mutex; Work takes the whole queue at once and runs
 * it in order on a Mixer that lives on that thread and so needs no lock. While no device is open,
 * Work keeps trying to open one, and the Mixer remembers looping sounds to start them on it. When
 * SDL reports the device gone, the order to close takes the same way through the queue.
 */
#include "engine/audio/AudioDevice.h"

#include "base/Log.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <thread>
#include <unordered_map>

namespace {

constexpr int kRate = 44100;
constexpr int kBufferSamples = 1024; // 23 ms
constexpr int kMostChannels = 128;
// Not a strict limit: Decode looks at it before adding a clip, and chunks that still play are
// kept.
constexpr size_t kDecodedBytes = 32 << 20; // kept for the next time
constexpr float kEffectHeadroom = 0.55f; // a hit is several sounds at once, and their sum must not clip
constexpr uint64_t kSameMoment = 30; // milliseconds

int MixVolume(float volume) { return static_cast<int>(volume * MIX_MAX_VOLUME + 0.5f); }
int Milliseconds(float seconds) { return static_cast<int>(seconds * 1000); }

/// All that touches the mixer, on one thread of its own: decoding and fading never hold up a frame.
class Mixer {
public:
    ~Mixer() { Close(); }

    bool IsOpen() const { return _open; }
    /// Whatever SDL finds the first time. Later only what was heard before, or else a sound server that comes late: who
    /// took the card itself would keep it from the server.
    void Open()
    {
        const bool again = std::exchange(_tried, true);
        if (again) {
            // SDL looks for a driver only when its audio starts up, so each further try shuts it
            // down and names the one driver it may use.
            SDL_AudioQuit();
            if (SDL_AudioInit(_driver.c_str()) != 0 || SDL_GetNumAudioDevices(0) == 0) {
                return;
            }
        }
        _open = Mix_OpenAudio(kRate, AUDIO_S16SYS, 2, kBufferSamples) == 0;
        if (!_open) {
            if (!again) {
                Log::Warning("No sound: {0}", Mix_GetError());
            }
            return;
        }
        // From now on this is the only driver that later tries ask for.
        _driver = SDL_GetCurrentAudioDriver();
        // SDL_mixer opens with some channels of its own. Starting from none keeps its count equal
        // to the size of _channels, and FreeChannel lets both grow together.
        Mix_AllocateChannels(0);
        for (const auto& [sound, lasting] : _lasting) {
            // Start and not Begin, which would change _lasting during the walk.
            Start(sound, lasting.clip, lasting.start);
        }
        // Comes last, since a pause has to take in the sounds just started.
        Hold(_held);
    }

    void Close()
    {
        // Makes a second call do nothing: the order to close and the destructor may both come
        // here.
        if (!std::exchange(_open, false)) {
            return;
        }
        // Everything that plays is halted before its chunk is freed, and the chunks go before the
        // device, whose format they were converted to. _lasting stays for the next Open.
        StopMusic();
        Mix_HaltChannel(-1);
        for (auto& [clip, decoded] : _decoded) {
            Mix_FreeChunk(decoded.chunk);
        }
        _decoded.clear();
        _decodedBytes = 0;
        _channels.clear();
        Mix_CloseAudio();
    }

    void Begin(SoundId sound, const Ptr<AudioClip>& clip, const SoundStart& start)
    {
        if (start.music) {
            // The base class drops old music without calling End. Its entry has to go here, or it
            // would start again with the next device.
            std::erase_if(_lasting, [](const auto& entry) { return entry.second.start.music; });
        }
        if (start.loop) {
            _lasting[sound] = { clip, start };
        }
        // Without a device a sound that doesn't loop is dropped, not made up for later.
        if (_open) {
            Start(sound, clip, start);
        }
    }

    void End(SoundId sound, float fadeOut)
    {
        _lasting.erase(sound);
        if (sound == _musicSound) {
            // During a fade the track stays loaded and keeps its id; the next StartMusic or Close
            // frees it.
            fadeOut > 0 ? void(Mix_FadeOutMusic(Milliseconds(fadeOut))) : StopMusic();
        } else if (const int channel = ChannelOf(sound); channel >= 0) {
            Mix_FadeOutChannel(channel, Milliseconds(fadeOut));
        }
    }

    void Change(SoundId sound, float volume, float pan)
    {
        // Keeps the entry up to date, so that a new device starts the loop as loud as it was last
        // set.
        if (const auto lasting = _lasting.find(sound); lasting != _lasting.end()) {
            lasting->second.start.volume = volume;
            lasting->second.start.pan = pan;
        }
        if (sound == _musicSound) {
            Mix_VolumeMusic(MixVolume(volume));
        } else if (const int channel = ChannelOf(sound); channel >= 0) {
            SetChannel(channel, volume, pan);
        }
    }

    void Hold(bool paused)
    {
        _held = paused;
        if (paused) {
            Mix_Pause(-1);
            Mix_PauseMusic();
        } else {
            Mix_Resume(-1);
            Mix_ResumeMusic();
        }
    }

private:
    struct Lasting {
        Ptr<AudioClip> clip;
        SoundStart start;
    };
    // Holding the clip keeps its address, the key in _decoded, from passing to another clip. A
    // null chunk marks one that couldn't be decoded, so that it isn't tried at every start.
    struct Decoded {
        Ptr<AudioClip> clip;
        Mix_Chunk* chunk;
        uint64_t busyUntil = 0; // SDL's ticks
    };

    void Start(SoundId sound, const Ptr<AudioClip>& clip, const SoundStart& start)
    {
        if (start.music) {
            StartMusic(sound, clip, start);
            return;
        }
        Mix_Chunk* chunk = Decode(clip);
        // A loop skips the test for doubles, as each one is stopped by its own id and needs its
        // own channel. Doubles relies on the entry that Decode has just made. With no channel left
        // the sound is dropped.
        const int channel = chunk && (start.loop || !Doubles(*clip)) ? FreeChannel() : -1;
        if (channel >= 0) {
            _channels[channel] = sound;
            SetChannel(channel, start.volume, start.pan);
            Mix_PlayChannel(channel, chunk, start.loop ? -1 : 0);
        }
    }

    /// Copies of a sound that begin together are only the same sound louder: the first stands for all.
    bool Doubles(const AudioClip& clip)
    {
        // A start at 1000 ms sets the limit to 1030. A copy at 1020 is left out and doesn't move
        // the limit; one at 1030 plays.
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
        // The bytes aren't copied, so the clip must outlive whatever reads the stream.
        return SDL_RWFromConstMem(clip.Bytes().data(), static_cast<int>(clip.Bytes().size()));
    }

    void Report(const AudioClip& clip)
    {
        if (_reported.insert(clip.Name()).second) {
            Log::Error("The sound {0} can't be played: {1}", clip.Name(), Mix_GetError());
        }
    }

    void StartMusic(SoundId sound, const Ptr<AudioClip>& clip, const SoundStart& start)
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
        // Music counts how often it plays, a channel how often it repeats: 1 here means once, like
        // 0 in Mix_PlayChannel.
        Mix_FadeInMusicPos(_music, start.loop ? -1 : 1, Milliseconds(start.fadeIn), start.from);
    }

    void StopMusic()
    {
        // The track is halted and freed before its clip is let go, because it streams from the
        // clip's bytes.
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
        // Making room comes before decoding, so the new chunk, which no channel plays yet, can't
        // be thrown out again at once.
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
                // A channel still names its last chunk after that has ended, so Mix_Playing has to
                // be asked as well. Paused channels count as playing and keep their chunks.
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
        // Grows by 32 channels at a time, so up to four times before kMostChannels is reached. The
        // first of the new ones is taken.
        _channels.resize(Mix_AllocateChannels(first + 32));
        return first;
    }

    int ChannelOf(SoundId sound) const
    {
        const auto found = std::find(_channels.begin(), _channels.end(), sound);
        const int channel = static_cast<int>(found - _channels.begin());
        // An ended sound leaves its id behind until the channel is used again, so the id alone
        // doesn't prove that it plays.
        return found != _channels.end() && Mix_Playing(channel) ? channel : -1;
    }

    static void SetChannel(int channel, float volume, float pan)
    {
        Mix_Volume(channel, MixVolume(volume * kEffectHeadroom));
        // Only the far side gets quieter: pan 0.5 gives 127 on the left and 255 on the right, and
        // 0 gives 255 on both.
        Mix_SetPanning(channel, static_cast<Uint8>(255 * std::min(1.f, 1 - pan)),
            static_cast<Uint8>(255 * std::min(1.f, 1 + pan)));
    }

    bool _open = false;
    bool _tried = false;
    bool _held = false;
    std::string _driver = "pulseaudio"; // PipeWire answers to that name too
    std::map<SoundId, Lasting> _lasting; // what sounds until it is stopped, and so again with the next device
    // By channel number, the sound last started there; 0 where none was yet.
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
        SDL_AddEventWatch(&Speakers::TakeEvent, this);
    }
    ~Speakers() override
    {
        // The order matters: first no event can post to this object any more, then the thread ends
        // and its Mixer closes the device, and only then does SDL's audio go.
        SDL_DelEventWatch(&Speakers::TakeEvent, this);
        {
            const std::lock_guard lock(_mutex);
            // Set under the lock, or the thread could miss it between testing the condition and
            // falling asleep.
            _ending = true;
        }
        _wake.notify_one();
        _worker.join();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

protected:
    void Begin(SoundId sound, const Ptr<AudioClip>& clip, const SoundStart& start) override
    {
        // The order holds copies, the clip among them, since it runs after this call has returned.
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

    /// From any thread. A device that was open and went has its number; the others go without one.
    static int TakeEvent(void* speakers, SDL_Event* event)
    {
        if (event->type == SDL_AUDIODEVICEREMOVED && !event->adevice.iscapture && event->adevice.which != 0) {
            // Only posted, because the event may come on any thread and the Mixer belongs to the
            // worker.
            static_cast<Speakers*>(speakers)->Post(&Mixer::Close);
        }
        return 0;
    }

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
        constexpr std::chrono::seconds kNextTry(3);
        Mixer mixer;
        auto nextTry = std::chrono::steady_clock::now();
        std::vector<Order> orders;
        std::unique_lock lock(_mutex);
        while (!_ending) {
            const auto called = [this] { return _ending || !_orders.empty(); };
            // With a device open, only an order or the end wakes the thread; without one, the time
            // of the next try does too. That time starts at now, so the first try comes at once.
            mixer.IsOpen() ? _wake.wait(lock, called) : void(_wake.wait_until(lock, nextTry, called));
            orders.swap(_orders);
            // Orders run without the lock, so slow decoding doesn't keep a caller waiting in Post.
            lock.unlock();
            // Opening comes before the orders, so that the sounds among them can already be heard.
            // The wait is counted from the end of the try.
            if (!mixer.IsOpen() && std::chrono::steady_clock::now() >= nextTry) {
                mixer.Open();
                nextTry = std::chrono::steady_clock::now() + kNextTry;
            }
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
    return std::make_unique<Speakers>();
}
