/*
 * Holds six small screens of the home screen that don't depend on each other: level rewards, an
 * advertisement, the piggy bank, the rating question, the game speed and the update notice. Their
 * classes are local here and are made known only through the names that AddHomeWindowScreens puts
 * in the component table. As a rule Initialize ties the buttons, and Refresh or OnPanelOpen fills
 * in the current data. The speed and the rating answer are also written to Preferences, while the
 * piggy bank keeps its counters only in the screen itself.
 */
#include "families/HomeWindowScreens.h"
#include "app/GameRoot.h"
#include "core/events/Player.h"
#include "core/events/Versus.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerWallet.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/host/Machine.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "engine/web/WebRequest.h"
#include "engine/widget/Tween.h"
#include "net/requests/StageRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/home/small/OpenPictureUIParamter.h"
#include "services/URLBuilder.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/AdvertTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"

#include <cmath>

namespace {

/// How fast the game runs, battles least of all, and whether the yard's animals are hidden. Nothing changes until it is
/// closed.
class UI_Speed final : public Screen<UIID_Speed> {
public:
private:
    static constexpr float kSteps = GameDefines::GameSpeedSize;
    static constexpr float kFullSlider = 6.0f / GameDefines::GameSpeedRate; // what it adds to the speed

    Slider& Speed() const { return *Ui("SP_Prograssbg").Get<Slider>(); }
    Toggle& Hidden() const { return *Ui("Toggle").Get<Toggle>(); }

    void Initialize() override
    {
        // All three ways out save, the tap beside the window included, so there is no way to drop
        // a change.
        for (const auto* button : { "BT_Okay", "SP_BgMask", "BT_Close" }) {
            Ui(button).Click([this] { SaveSpeed(); });
        }
        // Adds one whole step; OnChange then settles the slider on it.
        Ui("BT_Plus").Click([this] { Speed().SetValue(Speed().Value() + 1 / kSteps); });
        Ui("BT_Reduce").Click([this] { Speed().SetValue(Speed().Value() - 1 / kSteps); });
        Speed().onChange.Set([this](float) { OnChange(); });
    }

    void Refresh() override
    {
        // The reverse of the sum in SaveSpeed: a rate of 1 puts the slider at 0.
        Speed().SetValue((GameConfige::GameTimeScalRate - 1) / kFullSlider);
        Hidden().SetOn(GameConfige::GameHideMainAnimal);
        // Called directly, so the label is right even if the slider already had this value and
        // reports no change.
        OnChange();
    }

    /// The slider rests a little beyond its steps, so that each is told from the one below.
    void OnChange()
    {
        constexpr float kBeyond = 0.01f;
        // Say there are 5 steps: 0.43 * 5 is 2.15, cut to 2, and the slider rests at 0.41. From
        // there the same sum gives 0.41 again, so a further call through onChange changes nothing.
        // Without the small extra, rounding could turn step 2 into 1.999 and drop it to 1.
        Speed().SetValue(std::trunc(Speed().Value() * kSteps) / kSteps + kBeyond);
        // At 0.41 of 5 steps this is 2 + 1, so the label reads x3; the lowest step is x1.
        Ui("FR_Speed/Label").Text(Kit::Words("加速   x{0}", ToInt(std::floor(Speed().Value() * kSteps)) + 1));
    }

    void SaveSpeed()
    {
        // The small extra of the slider goes into the rate as well, and Refresh gets the same
        // position back from it.
        GameConfige::GameTimeScalRate = Speed().Value() * kFullSlider + 1;
        GameConfige::GameHideMainAnimal = Hidden().On();
        Preferences::SetFloat("GameTimeScalRate", GameConfige::GameTimeScalRate);
        Preferences::SetInt("GameHideMainAnimal", GameConfige::GameHideMainAnimal);
        GameRoot::SetTimeScale(1);
        EventManager::Instance().SendEvent(EID_PlayerActorsOrBoardsUpdate); // the yard shows or hides them
        Close();
    }
};

/// The piggy bank fills with the day's duels. A full one wiggles until it breaks.
class UI_Piggy final : public Screen<UIID_Piggy> {
public:
    void OnFrame() override
    {
        constexpr float kLessonAt = 1.15f, kWiggleEvery = 1; // seconds
        // Takes the time before this frame and adds the frame to it. The lesson comes in the one
        // frame that crosses the mark, such as from 1.14 to 1.16; the sum never falls, so it can't
        // come twice.
        const float before = std::exchange(_seenFor, _seenFor + Clock::Delta());
        if (before < kLessonAt && _seenFor >= kLessonAt) {
            Teach();
        }
        // A second without a tap counts as a wiggle of its own, so a full bank left alone breaks
        // after about five seconds.
        if (lastClickTime > 0 && Clock::UnscaledNow() - lastClickTime > kWiggleEvery) {
            OnClickPiggy();
        }
        if (lastClickTime > 0 && counter >= kWigglesToBreak) {
            // Stops the clock before the request, which would otherwise go out again with every
            // frame. The counter stays up, so one more tap asks again.
            lastClickTime = -1; // until the next tap
            Send([] { NetManager::RequsetBattleMissionAward(kPiggyAward); });
        }
    }

private:
    static constexpr int kWigglesToBreak = 5, kPiggyAward = 3;

    void Initialize() override
    {
        for (const auto* button : { "FR_Unlock/BT_OK", "BT_Close" }) {
            Ui(button).Click([this] { ClickClose(); });
        }
        Ui("FR_Active/BT_OK").Click([] { OpenScreen(UIID_NewMode); });
        Ui("BT_Piggy").Click([this] { OnClickPiggy(); });
    }

    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override
    {
        // The presence of a parameter is all that counts, not what it holds: with one, the screen
        // announces that the bank is unlocked.
        isUnlock = param != nullptr;
        Listen<&UI_Piggy::OnMissions>(EID_BattleMissionGetAwardStateChanged);
        Screen::OnPanelOpen(param);
    }

    void Refresh() override
    {
        // One of three faces is shown: the unlock notice above all, else the duels that are left,
        // else the full bank.
        const int rest = PlayerEvents::Instance().PiggyRestTimes(),
                  all = PlayerEvents::Instance().RequestFinishPiggyTimes;
        Ui("FR_Unlock").Show(isUnlock)["LB_Des"].Text(Kit::Words(450318, all));
        Ui("FR_Active").Show(!isUnlock && rest > 0)["LB_TimeLeft"].Text(Kit::Words(450316, rest));
        Ui("FR_Active/LB_BananaNum").Text(Util::PetMoneyConvert(PlayerWallet::Instance().EverydayBattleBuffAwardMoney));
        for (const auto* view : { "FR_Unlock", "FR_Active", "FR_End" }) {
            Ui(view)["LB_Max"].Number(all);
        }
        // Showing the full bank also starts its wiggling; on the other faces the clock rests. The
        // counter isn't reset here.
        lastClickTime = Ui("FR_End").Show(!isUnlock && rest < 1).Shown() ? Clock::UnscaledNow() : -1;
    }

    /// A cracked bank is gone, and so is one that a new day has taken. Before that a late word on the last duel may
    /// come, or the same once more.
    void OnMissions()
    {
        // Read from the view, so it tells the state last drawn, to be held against the new data.
        const bool wasFull = Ui("FR_End").Shown();
        if (wasFull
            && (PlayerDaily::Instance().EverydayBattleMissionGetAwardState.at(kPiggyAward - 1) > 0
                || PlayerEvents::Instance().RequestFinishPiggyTimes < 1)) {
            Close();
        } else if (!wasFull || PlayerEvents::Instance().PiggyRestTimes() > 0) {
            // A bank that was full and still is gets no Refresh, since that would restart the
            // clock and, after a break, lead to another request.
            Refresh();
        }
    }

    /// Only the first time that it shows: a tap meant for the screen before doesn't close it.
    void ClickClose()
    {
        constexpr float kSeenAfter = 1.3f;
        if (_seenFor >= kSeenAfter) {
            Close();
        }
    }

    void Teach() const
    {
        constexpr int kGuide = 5800;
        // The guide belongs to the unlock notice, and stays away while another one runs or when
        // this one was finished.
        if (isUnlock && !Util::IsGuiding() && !PlayerTutorial::Instance().isNewbeeFinished(kGuide)) {
            NewbeeGuide::Instance().TriggerReplayGuide(kGuide, true);
        }
    }

    // Both taps and the timer in OnFrame come through here, so each of them counts as a wiggle and
    // puts off the next.
    void OnClickPiggy()
    {
        ++counter;
        lastClickTime = Clock::UnscaledNow();
        RestartTweensBelow(Ui("BT_Piggy").GetNode());
    }

    bool isUnlock = false;
    int counter = 0; // wiggles; one that was cracked before breaks at once
    double lastClickTime = -1; // of the last wiggle; -1 while it rests
    float _seenFor = 0; // seconds, all showings together
};

/// Asks for a rating, and notes from which day of the year it may ask again (-1: never).
class UI_PingjiA final : public Screen<UIID_PingJia> {
    void Initialize() override
    {
        Ui("BT_HaoPing").Click([] { Note(-1); });
        // The days are added to the date before the day of the year is taken: in a common year, 28
        // December plus 7 gives 4, not 369.
        Ui("BT_FanKui").Click([] { Note(DateTime::LocalNow().AddDays(7).DayOfYear()); });
        Ui("BT_JuJue").Click([] { Note(DateTime::LocalNow().AddDays(1).DayOfYear()); });
    }

    static void Note(int day)
    {
        // The game version and the day are joined by a semicolon, and the same text goes to this
        // device and to the player's profile.
        const std::string record = Format("{0};{1}", VersionInfo::GetGameVersion(), day);
        Preferences::SetString("PingJiaData", record);
        PlayerProfile::Instance().SetPingJiaData(record);
    }
};

/// An advertisement; a tap follows its link.
class UI_Picture final : public Screen<UIID_Picture> {
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override
    {
        Screen::OnPanelOpen(param);
        const auto picture = param.As<OpenPictureUIParamter>();
        if (!picture || !picture->data) {
            // With nothing to show, the screen closes in the next frame, so that the opening under
            // way can end first.
            StartRoutine(CloseAtOnce());
            return;
        }
        // The link is copied into the handler, which then doesn't need the parameter any more.
        Ui("SP_Picture").Picture(picture->data->icon).Click([url = picture->data->url] { OnClickButtom(url); });
    }

    static void OnClickButtom(const std::string& url)
    {
        // A picture without a link can be tapped, but nothing happens.
        if (!url.empty()) {
            Machine::OpenAddress(url);
        }
    }

    Routine CloseAtOnce()
    {
        co_await NextFrame();
        Close();
    }
};

/// Tells of a newer version, and leads to the store.
class UI_Update final : public Screen<UIID_Update> {
    static void Report(std::string event)
    {
        QoDataAnalyticsManager::Instance().OnEvent(event + PlayerProfile::Instance().NewVersion);
    }

    void Initialize() override { Ui("BT_Update").Click(ClickUpdate); }

    static void ClickUpdate()
    {
        // Sent before the store opens, as the player leaves the game with the next call.
        Report("UI_TinyUpgrade_Agree_");
        Machine::OpenAddress(VersionInfo::AppleStoreDownloadUrl);
    }

    void Refresh() override
    {
        // The text is fetched anew with each Refresh, and the layout's own words are seen until it
        // arrives.
        StartRoutine(UpdateURLRequest(URLBuilder::URL_Bulletin(VersionInfo::kBulletinUpdate)));
        Report("UI_TinyUpgrade_Open_");
    }

    Routine UpdateURLRequest(std::string url)
    {
        const Ref<WebRequest> request = WebRequest::Get(url);
        co_await Finished(request);
        if (request->Status() == 200) { // else the layout's words stay
            Ui("LB_Input").Text(request->Text());
        }
    }
};

/// The animal or board that each level brings.
class UI_Lvintro final : public Screen<UIID_Lvintro> {
    // Ten levels from 0 to 9, hence kLevels - 1 as the end of the progress bar.
    static constexpr int kLevels = 10, kFirstUnit = 10001;

    void Refresh() override
    {
        Kit::ShowProgress(Ui("progress"), PlayerLevel::Instance().Level, kLevels - 1);
        ClickedIcon(0);
    }

    template <class Table> bool ShowUnit(int level, int levelOfFirst)
    {
        for (const auto& row : Table::Instance().Values()) {
            // Levels 0 and 1 don't go by unlock_level but show row 10001: that of the animals for
            // 0 and that of the boards for 1, as `levelOfFirst` tells. From 2 on, the first row
            // unlocked at that level is taken.
            if (level <= 1 ? level == levelOfFirst && row.id == kFirstUnit : row.unlock_level == level) {
                Ui("icon_big").Picture(row.goodsIcon);
                Ui("Label_name").Text(Kit::Words(row.name_id));
                Ui("Label_des").Text(Kit::Words(row.describe_id));
                Ui("Label_lv").Text(Kit::Words(3311001, level));
                return true;
            }
        }
        return false;
    }

    void ClickedIcon(int level)
    {
        constexpr float kChosen = 1.2f;
        // Level 1 finds no animal, as its `levelOfFirst` is 0, and goes on to the boards. An
        // animal that is found keeps the boards from writing over it. If neither table has a row,
        // the earlier choice stays as it was.
        if (ShowUnit<TableAnimals>(level, 0) || ShowUnit<TableBoards>(level, 1)) {
            // All icons are filled again with each choice, which also brings the one chosen before
            // back to its normal size.
            Kit::FillRows(Ui("icons"), kLevels, [this, level](View icon, int each) {
                icon.Number(each).Click([this, each] { ClickedIcon(each); });
                icon.GetNode().SetScale(each == level ? kChosen : 1);
            });
        }
    }
};

}

void AddHomeWindowScreens(ComponentTable& all)
{
    all.Add<UI_Lvintro>("UI_Lvintro");
    all.Add<UI_Picture>("UI_Picture");
    all.Add<UI_Piggy>("UI_Piggy");
    all.Add<UI_PingjiA>("UI_PingjiA");
    all.Add<UI_Speed>("UI_Speed");
    all.Add<UI_Update>("UI_Update");
}
