#pragma once

#include "base/Callback.h"
#include "base/DateTime.h"
#include "core/EventParam.h"
#include "engine/object/Node.h"

#include <array>
#include <string>
#include <string_view>

class Body;
struct Image;
namespace Input {
enum class Key;
}

/// The root object: it starts the managers, runs them in every frame, keeps the connection alive, watches the program
/// leave and return, and loads the engine's scenes. It outlives all scenes.
class GameRoot : public Component {
public:
    /// Nothing before the program's start.
    static Maybe<GameRoot> Root();
    static void InitRun(Node& node) { node.Add<GameRoot>(); }

    // GameRoot.cpp: start-up
    static bool RequestPlayerFullData() { return _request_player_full_data; }
    static void FinishRequestPlayerFullData() { _request_player_full_data = false; }
    /// Gets the effects of the particle table ready, one a frame.
    void InitParticlePool();
    /// Takes over what the player has chosen: language, sounds, who may write.
    static void InitSetting();
    static void SetLanguage();
    static void SetSoundAndMusic();
    /// Anchors without a container of their own follow a box that covers the display.
    static void InitScreenFit();
    /// From the next full hour on, the replays of the world show that they have news.
    void SetTVNotification01();
    static void SetTVNotification();

    // GameRoot.Log.cpp
    /// From now on every line of the log passes `LogCallback`.
    static void SetupExceptionHandler();
    static void LogCallback(Log::Level level, std::string_view condition);
    /// The same error again is reported once.
    static void SaveToLogServer(const std::string& condition);

    // GameRoot.Frame.cpp
    /// The game's time runs `factor` times as fast as the chosen speed.
    static void SetTimeScale(float factor);
    /// Freezes the game's time; twice counts once.
    static void Pause();
    static void Resume();

    // GameRoot.Connection.cpp
    void SendHeartBeat();
    /// The server has taken the session up again: what was missed on the old line counts no more.
    void OnSessionTakenUp();
    void Disconnect();
    void BattleDisconnect();
    /// In 5 seconds: hides the sign of a slow network and looks whether there is one. With `resetNetwork` the server
    /// has refused a connection; if it still does then, the player has to log in anew.
    void ShowServerBlockedMsg(bool resetNetwork);
    void StartPingCheck(bool resetNetwork);
    /// Ends the checks that began with the program.
    void StopPingCheck();

    // GameRoot.Away.cpp
    /// The program goes into the background or comes back.
    void OnAppPause(bool paused);
    void OnAppQuit();
    /// Until then a request doesn't cover the screen: the program has only just come back.
    static inline double homeBackTimeNetDelayOkay = 0;

    // GameRoot.Scenes.cpp
    void LoadSceneCB(Maybe<EventParam> param);
    static void LoadingPanelBegins() { _loading_finished = false; }
    /// The loading screen has shown its end.
    static void LoadingPanelFinished() { _loading_finished = true; }

    // GameRoot.Services.cpp
    static void AddForce(Body& body, Vec2 force);
    static void AddVelocity(Body& body, Vec2 velocity); // in place of the former one
    /// A band of light, `width` of the widget wide, sweeps over it once in `duration` seconds, again and again.
    static void shineObject(Node& obj, float width, float duration);
    /// By class name; a name that isn't known is logged.
    static void ILRTAddComponent(Node& obj, std::string_view className);
    /// Whether a new player gets the opening movie.
    static bool CheckNeedToPlayMovie();
    static void PlayMovie();
    static void CutsceneQueue_CutsceneFinished() { PlayMovie(); }
    /// Puts the tables that ship with the program on the device, where it has none or those of another version, beside
    /// the main thread; then the update goes on.
    static void MoveTableFromResource();
    /// Where a table lies, below the data folder and on the content server.
    static std::string FormatTablePath(std::string_view name) { return Format("Tables/{0}.zip", name); }

    // GameRoot.Locate.cpp: where the player lives. Without addresses in the settings nobody is asked
    /// From what is known of the player's network address, else from the location service.
    static void InitLocateInfo();
    static void SetCity(std::string_view name);
    static void SetCountry(std::string_view name);
    /// Tells the server, once both names are known.
    static void RefreshPlayerLocate();
    /// Translates an English name, for the player and for the server's cache.
    static void TranslateLocateInfo(std::string_view name, bool isCity);
    /// `callback` isn't called when there is no translation.
    static void Translate(std::string_view text, Callback<const std::string&> callback);

    // GameRoot.Web.cpp
    /// Asks a moderation service, and calls one of the two.
    static void PostCheckContentSafe(
        std::string_view url, std::string_view postData, bool isText, Callback<> success, Callback<> fail);
    static void RefreshServerBulletin();
    static void SetIconFromUrl(std::string_view url);
    static Image ScaleTexture(const Image& source, int targetWidth, int targetHeight);
    static std::string TextureToBase64(const Image& texture, int width, int height); // of a JPEG

    // GameRoot.Developer.cpp
    static bool IsDeveloperBuild();
    /// The developers' panel, once; release builds have none.
    static void AddGMBox();

    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    void ConnectHost();
    void RegisterEvents();
    Routine InitObjectPool();
    Routine InitParticles();
    Routine RepeatSetTVNotification(float minutes);

    void UpdateVideoGift();
    void CheckTime();
    void CountDownConnection();
    void OnKey(Input::Key key);

    Routine WaitForServer(bool resetNetwork);
    Routine PingConnect(bool resetNetwork);
    Routine Wait2StartPingCheck();

    void LeaveForBackground();
    void ComeBack();
    void JudgeAbsence();
    void ReportLeavePoint();
    void ResetAllGameData();

    Routine LoadScene(std::string file);
    static std::array<std::string, 2> getUri();
    Routine goThread(int id);
    static Routine goTranslate(std::string key, bool isCity);

    static inline bool _request_player_full_data = true;
    static inline bool _loading_finished = false;
    static inline bool played_movie = false;
    static inline float cachedTimeScale = 1;
    static inline float VideoGiftTimer = -1; // -1: not armed yet

    RoutineHandle _Wait2StartPingCheckRoutine, _waitForServer;
    bool _refused = false; // by the server, when the last connection was tried
    double homeBackTime = 0; // real seconds; the last return from the background
    double lastDisconnectEnsureTime = 0; // real seconds; the last lost connection that counted
    float try_connect_time = 0; // seconds until a new connection; 0: none is due
    float try_resend_hear = 0; // seconds left for the heartbeat's answer
    DateTime lastTime; // the server's clock in the former frame
    DateTime _pause_return_time; // local
    bool isPaused = false;
    uint32_t _fittedFor = 0; // the version of the display
    std::string _countryValue, _cityValue;
    bool _geoByIpSuccess = false;
    std::string _to_load_scene; // while one is being loaded
};
