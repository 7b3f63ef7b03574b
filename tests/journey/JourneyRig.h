#pragma once

#include "base/DateTime.h"
#include "standin/FrameServer.h"
#include "standin/StandIn.h"
#include "tests/journey/Journey.h"
#include "util/Random.h"
#include "util/SeededRandom.h"

#include <map>
#include <mutex>
#include <optional>

/// What a journey runs on: client and stand-in on one thread and one clock, which moves with the frames. What other
/// threads do (tables, downloads) takes none of its time.
class JourneyRig {
public:
    static constexpr float kFrame = 0.04f; // seconds

    JourneyRig(const Departure& departure, DateTime now, std::string_view account);
    ~JourneyRig();

    void RestartClient();
    static void AgreeToTerms();

    /// Of how many frames it has taken the time.
    int RunFrame();
    float Frame() const { return _frame; }
    void SetFrameRate(float perSecond) { _frame = 1 / perSecond; }
    /// From now on every fifth frame or so takes the time of several, up to 0.3 s, as on a busy machine.
    void Stutter(int seed) { _hitches.emplace(seed); }
    /// To what the client has said since its last frame.
    void AnswerClient() { _framesOwed += _line.Turn() + 1; }
    /// In seconds of the processor.
    double LongestFrame() const { return _longestFrame; }
    void MoveClock(TimeSpan by) { _now = _now + by; }
    /// The client has had a frame for each message of the server.
    bool IsLineQuiet() const { return _framesOwed == 0; }

    const StandIn& Server() const { return *_standIn; }
    const std::map<int, int>& Asked() const { return _asked; }
    void CutLine() { _line.DropAll(); }
    void SetServerAway(bool away) { _line.SetAway(away); }
    /// A line that nobody has ended, but on which nothing arrives any more.
    void SetLineSilent(bool silent);
    /// From now on it is no error that the client takes up its session again.
    void ExpectBadLine() { _badLine = true; }

    std::string TakeErrors();
    /// All lines of a level since the last such call.
    std::vector<std::string> TakeLog(Log::Level level);

private:
    void StartClient();
    void AwaitOtherThreads();
    void RunOneFrame(double seconds);
    void Count(ByteView frame);

    Departure _departure;
    DateTime _now;
    float _frame = kFrame;
    std::optional<SeededRandom> _hitches;
    double _longestFrame = 0;
    int _seed;
    std::optional<Util::RepeatableRandom> _chance;
    FrameServer::ByHand _line;
    std::optional<StandIn> _standIn;
    std::map<int, int> _asked;
    int _framesOwed = 0;
    bool _badLine = false, _silentLine = false;
    std::mutex _logMutex;
    std::map<Log::Level, std::vector<std::string>> _log;
};
