/*
 * Checks the audio engine with a WAV buzz built in memory. Most tests use the plain device, whose
 * sounds advance with the frames of the world, so seconds can be stepped exactly and without
 * waiting. The last test opens real speakers through SDL, lets its "disk" driver write the sound
 * into a file and looks for bytes that aren't zero.
 */
#include "engine/audio/AudioSource.h"

#include "engine/object/Clock.h"
#include "engine/object/World.h"
#include "engine/storage/Files.h"
#include "tests/TempFolder.h"

#include <SDL.h>
#include <cstdlib>
#include <gtest/gtest.h>
#include <thread>

namespace {

// The lowest byte comes first: 8000 is 0x1F40, and in four bytes 40 1F 00 00. A negative sample
// wraps to unsigned, and its low two bytes are the right 16-bit form: -9000 gives D8 DC.
std::string LittleEndian(uint32_t value, int size)
{
    std::string bytes;
    for (int i = 0; i < size; ++i) {
        bytes += static_cast<char>(value >> (8 * i));
    }
    return bytes;
}

/// A buzz of 16-bit samples, 8000 a second.
std::string Wav(float seconds)
{
    std::string samples;
    for (int i = 0; i < static_cast<int>(8000 * seconds); ++i) {
        samples += LittleEndian(i % 40 < 20 ? 9000 : -9000, 2);
    }
    // The header has 44 bytes, of which the size field leaves out the first 8, hence 36. One
    // channel of 2 bytes at 8000 a second makes 16000 bytes a second.
    return "RIFF" + LittleEndian(36 + samples.size(), 4) + "WAVEfmt " + LittleEndian(16, 4) + LittleEndian(1, 2)
        + LittleEndian(1, 2) + LittleEndian(8000, 4) + LittleEndian(16000, 4) + LittleEndian(2, 2) + LittleEndian(16, 2)
        + "data" + LittleEndian(samples.size(), 4) + samples;
}

class AudioTest : public testing::Test {
protected:
    void SetUp() override
    {
        World::Instance().Reset();
        // A new device for each test, so that no sound is left over from the one before.
        AudioDevice::Use(std::make_unique<AudioDevice>());
    }
    void TearDown() override { World::Instance().Reset(); }
    static void Step(float seconds) { World::Instance().RunFrame(seconds); }

    /// What the "disk" driver has written isn't silence. A busy machine takes its time to begin.
    static bool IsHeard(const std::string& file)
    {
        // A hundred looks 50 ms apart: about five seconds before it gives up.
        for (int i = 0; i < 100; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            const std::string heard = Files::Read(file).value_or("");
            if (std::count_if(heard.begin(), heard.end(), [](char byte) { return byte != 0; }) >= 4000) {
                return true;
            }
        }
        return false;
    }

    AudioDevice& Device() { return AudioDevice::Instance(); }
    Ptr<AudioClip> clip = AudioClip::Read("buzz", Wav(2));
};

TEST_F(AudioTest, ReadsLengthsAndRefusesWhatIsNoSound)
{
    EXPECT_FLOAT_EQ(clip->Length(), 2);
    // Thirty bytes end within the header.
    EXPECT_FALSE(AudioClip::Read("cut", Wav(1).substr(0, 30)));
    EXPECT_FALSE(AudioClip::Read("text", "OggS is only a word here"));
    EXPECT_FALSE(AudioClip::Read("empty", ""));
    // The header promises 32000 bytes, but 16000 are there, and at 16000 a second that is one
    // second. The length follows the data that exist.
    EXPECT_FLOAT_EQ(AudioClip::Read("short file", Wav(2).substr(0, 44 + 16000))->Length(), 1);
}

TEST_F(AudioTest, KeepsAccountOfWhatSounds)
{
    const SoundId once = Device().Play(clip);
    const SoundId loop = Device().Play(clip, { .loop = true });
    // Starts at 1.5 of 2 seconds; one second later it would be at 2.5, which the loop brings round
    // to 0.5.
    const SoundId first = Device().Play(clip, { .music = true, .loop = true, .from = 1.5f });
    Step(1);
    EXPECT_FLOAT_EQ(Device().Position(once), 1);
    EXPECT_FLOAT_EQ(Device().Position(first), 0.5f); // round its end
    const SoundId second = Device().Play(clip, { .music = true });
    EXPECT_FALSE(Device().Playing(first)) << "there is only one music track";
    // Five seconds would end the two-second clip if time went on during the pause.
    Device().SetPaused(true);
    Step(5);
    Device().SetPaused(false);
    EXPECT_TRUE(Device().Playing(once));
    // The single clip would now be at 2.5 of its 2 seconds, so it has ended; the second music is
    // at 1.5 and still sounds.
    Step(1.5f);
    EXPECT_FALSE(Device().Playing(once));
    EXPECT_TRUE(Device().Playing(second));
    Device().Stop(loop);
    EXPECT_EQ(Device().PlayingCount(), 1u);
}

TEST_F(AudioTest, SourcesFallSilentWithTheirNode)
{
    Node& node = Node::Make("source");
    AudioSource& source = node.Add<AudioSource>();
    source.SetClip(clip);
    source.SetMusic(true);
    source.SetTime(1.25f);
    source.SetLoop(true);
    source.Play();
    EXPECT_FLOAT_EQ(source.Time(), 1.25f);
    node.SetActive(false);
    EXPECT_EQ(Device().PlayingCount(), 0u);
    // Playing on an inactive node has no effect, so a caller has to activate the node first.
    source.Play();
    EXPECT_FALSE(source.Playing());
}

TEST_F(AudioTest, SpeakersAreHeardAndTheNextOnesToo)
{
    const TempFolder folder;
    const std::string first = folder.Path() + "/first.raw", next = folder.Path() + "/next.raw";
    // SDL reads these when the device is opened, so they must be set before the speakers are made.
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", first.c_str(), 1);
    AudioDevice::Use(MakeSpeakers());
    Device().Play(clip, { .volume = 0.5f });
    Device().Play(AudioClip::Load("music-home"), { .music = true, .loop = true, .from = 20 });
    EXPECT_TRUE(IsHeard(first));

    // The new file name is set before the loss is announced; sound in the second file thus proves
    // that a device was opened again.
    setenv("SDL_DISKAUDIOFILE", next.c_str(), 1);
    SDL_Event lost {};
    lost.type = SDL_AUDIODEVICEREMOVED;
    lost.adevice.which = 2; // SDL's number for the first that is open
    SDL_PushEvent(&lost);
    EXPECT_TRUE(IsHeard(next)) << "the music goes on";
    // The speakers are closed before the driver is changed, so that tests that follow in this
    // process don't write to disk.
    AudioDevice::Use(nullptr);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
}

}
