#pragma once

#include "base/Maybe.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// A sound file as it lies in content/sounds. Its length is known at once; it is decoded when it is played.
class AudioClip {
public:
    /// By path below content/sounds, without ending (Ogg Vorbis or WAV). Kept for the next time; a missing or broken
    /// file gives an empty one and a single log line.
    static Ptr<AudioClip> Load(std::string_view name);
    /// From a file's bytes; empty when they aren't a sound.
    static Ptr<AudioClip> Read(std::string_view name, std::string bytes);
    static void ClearCache();

    const std::string& Name() const { return _name; }
    float Length() const { return _length; } // seconds
    const std::string& Bytes() const { return _bytes; }

private:
    std::string _name;
    std::string _bytes;
    float _length = 0;
};
