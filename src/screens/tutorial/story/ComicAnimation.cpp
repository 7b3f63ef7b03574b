/*
 * Plays comics whose pictures appear by a timetable over a shared piece of music. Init steps
 * through the opening, one comic per call, and ends in the main scene; Play shows a single comic
 * and then runs the caller's action. Both go through Begin, after which OnFrame advances the time
 * and calls End at the last entry. The number in aniShowCount and the ended flag carry the state
 * between calls, and Rewind puts both back for a fresh opening.
 */
#include "screens/tips/ComicAnimation.h"

#include "app/MainScene.h"
#include "core/EventManager.h"
#include "core/events/Tutorial.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "engine/widget/Widget.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/missions/TutorialTables.h"
#include "tutorial/GuideScript.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Fetch.h"
#include "ui/kit/View.h"

namespace {

/// When each picture comes, in seconds; last, when the comic ends.
const std::vector<float>& PictureTimes(int comic)
{
    static const std::vector<float> kTimes[] = { { 0, 3, 5.48f }, { 0, 3, 4, 6, 10, 13, 15, 16.75f },
        { 0, 2.6f, 5.8f, 8.6f, 12.96f }, { 0, 5.3f, 7.1f, 10.6f, 16.5f }, { 0, 2.7f, 5.2f, 7.9f, 11.9f, 16.5f } };
    // Comics count from 1, the rows from 0.
    return kTimes[comic - 1];
}

/// One piece of music runs through several comics.
struct ComicTrack {
    int sound, firstComic, lastComic;
    float lead; // share of it by which the music stays behind
};

ComicTrack TrackOfComic(int comic)
{
    return comic <= 2 ? ComicTrack { 160, 1, 2, 0.04f } : ComicTrack { 161, 3, 5, 0.01f };
}

}

void ComicAnimation::OnCreate()
{
    const View frame = GetNode();
    frame["BT_SkipGuide"].Click([this] { ClickSkipGuide(); });
    frame["BT_SkipAni"].Click([this] { ClickSkipAni(); });
    frame["BT_Speed"].Click([this] { SpeedClick(); });
}

void ComicAnimation::Init()
{
    if (aniShowCount == kBeforeOpening) {
        AudioManager::Instance().PlayAniBGM(TrackOfComic(kLast).sound, 0.01f);
    }
    _opening = true;
    _action = {};
    // Goes on from the comic shown last; from kBeforeOpening this is the first of the opening.
    Begin(aniShowCount + 1);
}

void ComicAnimation::Play(int id, Callback<> action)
{
    constexpr float kMusicFrom[] = { 0.01f, 0.225f, 0.01f, 0.27f };
    // The last comic belongs to the opening alone, so other ids are brought into the range below
    // it.
    const int comic = std::clamp(id, 1, kLast - 1);
    AudioManager::Instance().PlayAniBGM(TrackOfComic(comic).sound, kMusicFrom[comic - 1]);
    _opening = false;
    _action = std::move(action);
    View(GetNode())["BT_SkipGuide"].Hide();
    Begin(comic);
}

void ComicAnimation::Begin(int comic)
{
    aniShowCount = std::min(comic, kLast);
    _playTime = 0;
    _isCurrentAniPlayEnd = false;
    for (int each = 1; each <= kLast; ++each) {
        View(GetNode())[Format("animation_{0}", each)].Show(each == aniShowCount);
    }
    View(GetNode())["BT_SkipAni"].Show(_opening);
    RestartTweensBelow(GetNode());
    Kit::FetchPictures(View(GetNode())[Format("animation_{0}", aniShowCount)].GetNode());
    if (_opening && aniShowCount < kLast) {
        // Loads the next comic's pictures ahead, while the present one plays.
        Kit::FetchPictures(View(GetNode())[Format("animation_{0}", aniShowCount + 1)].GetNode());
    }
    Show();
}

void ComicAnimation::OnFrame()
{
    if (_isCurrentAniPlayEnd) {
        return;
    }
    _playTime += Clock::Delta();
    const std::vector<float>& times = PictureTimes(aniShowCount);
    const Node& comic = View(GetNode())[Format("animation_{0}", aniShowCount)].GetNode();
    constexpr size_t kOnAPage = 4;
    const size_t pictures = std::min(comic.ChildCount(), times.size());
    // Counts the entries up to now. In comic 2 at 10.5 seconds these are 0, 3, 4, 6 and 10, so
    // five pictures have come. The fifth begins the second page of four, and the first four are
    // hidden.
    const auto shown = static_cast<size_t>(std::ranges::upper_bound(times, _playTime) - times.begin());
    // The last entry is the comic's end, so the count can exceed the pictures; the upper bound
    // then keeps the last page on display. The lower bound keeps the unsigned subtraction from
    // wrapping.
    const size_t page = (std::clamp<size_t>(shown, 1, pictures) - 1) / kOnAPage;
    for (size_t i = 0; i < pictures; ++i) {
        comic.Child(i)->SetActive(i < shown && i / kOnAPage == page);
    }
    if (_playTime >= times.back()) {
        End();
    }
}

void ComicAnimation::End()
{
    constexpr float kUntilCovered = 0.5f; // by the loading screen
    // Set before the event: a listener that begins the next comic clears the flag, and setting it
    // afterwards would stop that comic.
    _isCurrentAniPlayEnd = true;
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_ComicPlayEnd);
    if (aniShowCount == kLast) {
        aniShowCount = kBeforeOpening;
        MakePtr<MainScene>()->Load();
        // The picture stays for half a second, so that the loading screen can cover it first.
        StartOnApp(this, ShowLater(false, kUntilCovered));
    } else if (!_opening) {
        Hide();
        // Emptied before the call, so that an action which plays another comic can store a new one
        // without losing it.
        std::exchange(_action, {})();
    }
}

void ComicAnimation::SetActive(bool active) { StartOnApp(this, ShowLater(active, 0.3f)); }

Routine ComicAnimation::ShowLater(bool active, float seconds)
{
    co_await Seconds(seconds);
    GetNode().SetActive(active);
}

void ComicAnimation::Rewind()
{
    aniShowCount = kBeforeOpening;
    // Counts as ended, so OnFrame stops moving the time on.
    _isCurrentAniPlayEnd = true;
    View(GetNode())["BT_SkipGuide"].Hide();
    Hide();
}

void ComicAnimation::SpeedClick()
{
    const std::vector<float>& times = PictureTimes(aniShowCount);
    // Jumps to the next picture. From the last picture it jumps to the end, and the next frame
    // closes the comic.
    if (const auto next = std::ranges::upper_bound(times, _playTime); next != times.end()) {
        _playTime = *next;
    }
    // A share outside the track, such as a negative one near its start after taking off the lead,
    // leaves the music as it is.
    if (const float share = GetSKipSoundPercent(); share >= 0 && share < 1) {
        AudioManager::Instance().PlayAniBGM(TrackOfComic(aniShowCount).sound, share);
    }
}

float ComicAnimation::GetSKipSoundPercent() const
{
    constexpr float kSteps = 1000;
    const ComicTrack track = TrackOfComic(aniShowCount);
    float played = _playTime, whole = 0;
    for (int comic = track.firstComic; comic <= track.lastComic; ++comic) {
        played += comic < aniShowCount ? PictureTimes(comic).back() : 0;
        whole += PictureTimes(comic).back();
    }
    return std::nearbyint(played / whole * kSteps) / kSteps - track.lead;
}

void ComicAnimation::ClickSkipGuide()
{
    NewbeeGuide& guide = NewbeeGuide::Instance();
    for (const DataNewbee2& row : TableNewbee2::Instance().Values()) {
        // Picks one row for a big step, so that each is reported once: with bigIndex 200, the row
        // with stepIndex 201 passes and 202 does not.
        if (static_cast<int>(row.stepIndex) == row.bigIndex + 1) {
            guide.SendStepToServer(row.bigIndex);
        }
    }
    NetManager::RequestUploadLog("Point02_Select_Skip");
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    guide.SkipForcedGuides();
    Rewind();
}

void ComicAnimation::ClickSkipAni()
{
    constexpr int kPoint = 3; // a kind of the statistics' events
    QoDataAnalyticsManager::Instance().OnEventNew(kPoint, Format("{0},{1}", "Newbee_SkipCartoon", aniShowCount));
    // Worked out before Rewind, which overwrites both values.
    const bool beforePeakFight = aniShowCount <= kBeforeOpening && !_isCurrentAniPlayEnd;
    if (beforePeakFight) {
        GuideScript::LoadStage(GameDefines::PeakFightStageId);
    } else {
        MakePtr<MainScene>()->Load();
    }
    NewbeeGuide& guide = NewbeeGuide::Instance();
    guide.EndGuideBigStep();
    guide.TriggerReplayGuide(beforePeakFight ? Lessons::kPeakFight : Lessons::kFirstFight, false);
    Rewind();
}
