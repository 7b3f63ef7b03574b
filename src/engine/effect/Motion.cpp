/*
 * Reads the text of animation files into parts and motions and keeps every loaded file by its
 * name. The first word of a line tells whether it sets the box, adds a part, begins a motion or
 * gives a channel to the motion begun last, so the order of lines matters. Keys are collected for
 * a whole channel first, because MakeCurve needs the neighbours of a key to work out its slopes.
 */
#include "engine/effect/Motion.h"

#include "base/Dict.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Text.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <cmath>

namespace {

Dict<std::string, Ptr<const MotionFile>>& Cache()
{
    static Dict<std::string, Ptr<const MotionFile>> files;
    return files;
}

struct Key {
    float time;
    float value;
    char ease; // towards the next key
};

Curve MakeCurve(const std::vector<Key>& keys)
{
    constexpr float kInstant = 1e-4f;
    constexpr float kSwing = 5; // a start so steep swings an eighth too far
    Curve curve;
    for (size_t i = 0; i < keys.size(); ++i) {
        // From 2 at 0.5 to 4 at 1 the slope is 4. Keys at the same time are divided by kInstant
        // instead of 0.
        const auto slope = [&](size_t from) {
            return (keys[from + 1].value - keys[from].value)
                / std::max(keys[from + 1].time - keys[from].time, kInstant);
        };
        Curve::Key key { keys[i].time, keys[i].value };
        if (i > 0 && keys[i - 1].ease == '/') {
            key.in = slope(i - 1);
        } else if (i > 0 && keys[i - 1].ease == '|') {
            // A held value is repeated just before the next key: 1 held from 0 to a key at 1 gets
            // another key at 0.9999, so the jump takes next to no time.
            curve.AddKey({ keys[i].time - kInstant, keys[i - 1].value });
        }
        // The last key has nothing to lead to, so its mark has no effect.
        if (i + 1 < keys.size() && (keys[i].ease == '/' || keys[i].ease == '^')) {
            key.out = slope(i) * (keys[i].ease == '^' ? kSwing : 1);
        }
        curve.AddKey(key);
    }
    return curve;
}

class Parser {
public:
    std::optional<MotionFile> Read(std::string_view text, std::string_view source)
    {
        int number = 0;
        for (std::string_view line : Text::SplitViews(text, '\n')) {
            ++number;
            // Drops what follows a '#', and the carriage returns of Windows line ends.
            _words = Text::Split(Text::Replace(line.substr(0, line.find('#')), "\r", ""), " ", true);
            _next = 0;
            if (!_words.empty() && !ReadLine()) {
                Log::Error("{0}, line {1}: this is no motion: {2}", source, number, line);
                // One bad line gives up the whole file.
                return std::nullopt;
            }
        }
        return std::move(_file);
    }

private:
    bool ReadLine()
    {
        const std::string first = Word();
        if (first == "box") {
            _feet = ReadPoint();
            _file.unit = Number();
            // Points and sizes are divided by it.
            return _file.unit > 0;
        }
        if (first == "part") {
            return ReadPart();
        }
        // Any other first word is the target of a channel, so no target can be called box, part or
        // motion.
        return first == "motion" ? ReadMotion() : ReadChannel(first);
    }

    bool ReadPart()
    {
        PuppetPart part;
        part.name = Word();
        if (Take("on")) {
            // Finds only parts from lines above, so a parent has a lower index than its children
            // and no part can hang on itself.
            part.parent = _file.PartAt(Word());
            if (part.parent < 0) {
                return false;
            }
        }
        // Unless the line says otherwise, a picture fills the whole box, and the part's pivot is
        // its middle.
        part.center = FromBox({ kBox / 2, kBox / 2 });
        part.size = Vec2 { kBox, kBox } / _file.unit;
        if (Take("picture")) {
            part.picture = Word();
            if (_next < _words.size() && _words[_next] != "pivot") {
                part.center = FromBox(ReadPoint());
                part.size = ReadPoint() / _file.unit;
            }
        }
        part.pivot = Take("pivot") ? FromBox(ReadPoint()) : part.center;
        _file.parts.push_back(std::move(part));
        // Words left over make the line invalid, here as with a motion.
        return _valid && _next == _words.size();
    }

    bool ReadMotion()
    {
        const std::vector<std::string> names = Text::Split(Word(), ",", true);
        const float length = Number();
        const bool loop = Take("loop");
        _channels = std::make_shared<std::vector<MotionChannel>>();
        for (const std::string& name : names) {
            // All names of the line share one list, so the channel lines that follow, up to the
            // next motion, reach each of them through the pointer.
            _file.motions.push_back({ name, length, loop, _channels });
        }
        return _valid && length > 0 && !names.empty() && _next == _words.size();
    }

    bool ReadChannel(const std::string& target)
    {
        // In the order of MotionValue, as the index is cast to it below.
        static constexpr std::string_view kValues[]
            = { "x", "y", "angle", "scalex", "scaley", "alpha", "shown", "picture" };
        const std::string kind = Word();
        const auto known = std::find(std::begin(kValues), std::end(kValues), kind == "scale" ? "scalex" : kind);
        if (!_channels || known == std::end(kValues)) {
            return false;
        }
        MotionChannel channel;
        channel.target = target;
        // -1 when no part has this name; an Animator finds its node by `target` instead.
        channel.part = _file.PartAt(target);
        channel.value = static_cast<MotionValue>(known - std::begin(kValues));
        std::vector<Key> keys;
        while (_next < _words.size()) {
            keys.push_back(ReadKey(channel));
        }
        channel.curve = MakeCurve(keys);
        _channels->push_back(channel);
        // "scale" was read as "scalex"; the same curve goes in once more for the other axis.
        if (kind == "scale") {
            channel.value = MotionValue::ScaleY;
            _channels->push_back(channel);
        }
        return _valid && !keys.empty();
    }

    // "0.5:2/" is the value 2 at 0.5 with ease '/'; without a mark the ease is '~', which sets no
    // slopes.
    Key ReadKey(MotionChannel& channel)
    {
        const std::string word = Word();
        const size_t colon = word.find(':');
        _valid &= colon != std::string::npos;
        // Without a colon this starts at the word's end, so the amount is empty rather than out of
        // range.
        std::string_view amount = std::string_view(word).substr(std::min(colon, word.size() - 1) + 1);
        Key key { Parse(std::string_view(word).substr(0, colon)), 0, '~' };
        if (channel.value == MotionValue::Picture) {
            // The curve of a picture channel holds indexes into `pictures`: 0, 1, 2 in the order
            // of the keys.
            key.value = static_cast<float>(channel.pictures.size());
            channel.pictures.emplace_back(amount);
        } else {
            if (amount.ends_with('/') || amount.ends_with('|') || amount.ends_with('^')) {
                key.ease = amount.back();
                amount.remove_suffix(1);
            }
            key.value = Parse(amount);
        }
        if (channel.value == MotionValue::Picture || channel.value == MotionValue::Shown) {
            key.ease = '|';
        }
        return key;
    }

    std::string Word()
    {
        if (_next < _words.size()) {
            return _words[_next++];
        }
        _valid = false;
        return {};
    }
    bool Take(std::string_view word)
    {
        const bool here = _next < _words.size() && _words[_next] == word;
        _next += here;
        return here;
    }
    float Parse(std::string_view text)
    {
        const std::optional<float> number = ParseNumber<float>(text);
        // A failure yields 0 and reading goes on; `_valid` remembers it, as nothing sets it back
        // to true.
        _valid &= number && std::isfinite(*number);
        return number.value_or(0);
    }
    float Number() { return Parse(Word()); }
    Vec2 ReadPoint()
    {
        const float x = Number();
        return { x, Number() };
    }
    // From the box, where y grows downwards, to units from the feet, where it grows upwards. With
    // feet at 150, 280 and 100 to a unit, the point 150, 80 becomes 0, 2.
    Vec2 FromBox(Vec2 point) const { return Vec2 { point.x - _feet.x, _feet.y - point.y } / _file.unit; }

    static constexpr float kBox = 300; // every figure's pictures share it

    MotionFile _file;
    Vec2 _feet;
    std::shared_ptr<std::vector<MotionChannel>> _channels;
    std::vector<std::string> _words;
    size_t _next = 0;
    bool _valid = true;
};

}

const std::string& MotionChannel::PictureAt(float time) const
{
    // Rounds to the nearest index, so 1.9999 still finds picture 2. There is at least one picture,
    // since a channel without keys is refused.
    const auto place = static_cast<size_t>(curve.Evaluate(time) + 0.5f);
    return pictures[std::min(place, pictures.size() - 1)];
}

float Motion::Within(double time, bool looping) const
{
    // At 5 a loop of length 2 is at 1, while a motion that doesn't loop rests at 2.
    return static_cast<float>(looping ? std::fmod(time, length) : std::min<double>(time, length));
}

Maybe<const Motion> MotionFile::Find(std::string_view name) const
{
    const auto found
        = std::find_if(motions.begin(), motions.end(), [=](const Motion& motion) { return motion.name == name; });
    // Points into `motions`, so it is good only as long as the file lives.
    return found != motions.end() ? &*found : nullptr;
}

int MotionFile::PartAt(std::string_view name) const
{
    const auto found
        = std::find_if(parts.begin(), parts.end(), [=](const PuppetPart& part) { return part.name == name; });
    return found != parts.end() ? static_cast<int>(found - parts.begin()) : -1;
}

std::optional<MotionFile> MotionFile::Parse(std::string_view text, std::string_view source)
{
    return Parser().Read(text, source);
}

Ptr<const MotionFile> MotionFile::Load(std::string_view name)
{
    if (const Maybe<Ptr<const MotionFile>> known = Cache().Find(name)) {
        return *known;
    }
    std::optional<MotionFile> file;
    const auto path = Files::Below(Files::ContentRoot() + "/animations", std::string(name) + ".txt");
    if (const std::optional<std::string> text = path ? Files::ReadText(*path) : std::nullopt) {
        file = Parse(*text, name);
    } else {
        Log::Error("There is no animation file {0}", name);
    }
    // A file that is missing or can't be parsed is kept as an empty one: callers never get null,
    // and the error is logged once per name.
    Ptr<const MotionFile> loaded = MakePtr<MotionFile>(std::move(file).value_or(MotionFile()));
    Cache().Set(name, loaded);
    return loaded;
}
