/*
 * Connects the input engine to the game and gives screens short calls to settings, scenes and
 * shared nodes. `ConnectInputHooks` installs the callbacks; from then on the input filter runs
 * `UICameraNewbee`, which compares the node's path with the tutorial's target and announces what
 * it lets through. The setters for language, music and sound change the running game and store the
 * choice. Much of the rest forwards to the singleton that does the work.
 */
#include "util/Shortcuts.h"

#include "app/BattleScene.h"
#include "app/GameRoot.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "battle/flow/GameManager.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "core/events/Tutorial.h"
#include "engine/host/Host.h"
#include "engine/input/Input.h"
#include "engine/object/Scheduler.h"
#include "engine/object/World.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Interface.h"
#include "services/AudioManager.h"
#include "services/ResourceManager.h"
#include "settings/CurveDefines.h"
#include "settings/GameConfige.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIEvents.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/ClickBlock.h"
#include "util/LogManager.h"
#include "util/text/GameName.h"

namespace {

/// A click that the tutorial doesn't want now.
bool Refuse(std::string_view why, const NewbeeGuide::GuideTarget& wanted)
{
    LogManager::LogError("{0}{1}或{2}", why, wanted.path, wanted.backup);
    return false;
}

// Compares the node's full path with the one that the tutorial waits for, so renaming or moving a
// node in the tree breaks the steps that name it.
bool PassesTutorial(const std::string& path, std::string_view notification)
{
    const NewbeeGuide::GuideTarget wanted = NewbeeGuide::Instance().GetGuideTarget();
    // Without a wanted path everything passes. The backup path passes too, before the drag test
    // below is reached.
    if (wanted.path.empty() || path == wanted.backup) {
        return true;
    }
    if (path != wanted.path) {
        // The finger flashes only for a wrong node; a drag refused below just logs.
        NewbeeGuide::Instance().FlashGuideFinger();
        return Refuse("点击失效 新手引导限定点击路径：", wanted);
    }
    // On the right node a drag passes only if the step also names where the drag ends.
    if (notification == "OnDrag" && wanted.dragEnd.empty()) {
        return Refuse("点击失效 新手引导路径不为空且当前是拖拽：", wanted);
    }
    return true;
}

}

namespace Util {

void ConnectInputHooks()
{
    Input::Hooks& hooks = Input::GetHooks();
    hooks.clickReceived = &PlayClickSound;
    hooks.clicksBlocked = [] { return IsSceneLoading() || ClickBlock::Any(); };
    hooks.clickAccepted = &SendClickEvent;
    // `true` is handed through as the result, so the filter's answer is the tutorial's verdict
    // alone.
    hooks.filter = [](Node& node, std::string_view notification) { return UICameraNewbee(node, notification, true); };
    hooks.soundsOn = &GetSoundEnabled;
    hooks.playSound = [](std::string_view name) {
        // A name without a clip stays silent.
        if (const auto clip = ResourceManager::Instance().GetResource<AudioClip>(name, false, ResPath::Sound)) {
            AudioManager::Instance().play(clip, 1);
        }
    };
    hooks.anchorContainer = &GetUIFactoryRootContainer;
}

void PlayClickSound() { AudioManager::Instance().play(AudioFile::deathClipOfMonster1); }
bool IsSceneLoading() { return SceneLoadManager::Instance().IsLoading(); }
void SendClickEvent() { EventManager::Instance().SendEvent(EID_UIEventListener_Click); }
bool GetSoundEnabled() { return GameConfige::SOUND_ENABLE; }

bool UICameraNewbee(Node& go, std::string_view funcName, bool mNotifying)
{
    const std::string path = GetFullPath(go);
    LogManager::Log("{0}", path);
    // A button whose name begins with this prefix skips the path test altogether, so it works
    // whatever the tutorial is waiting for.
    if (!go.Name().starts_with("BT_SkipBigStep") && !PassesTutorial(path, funcName)) {
        return false;
    }
    // Sent only for what got through, and before returning. It goes out even if `mNotifying` is
    // false and the caller gets false back.
    auto event = MakePtr<NewbeeGuidanceEvent>();
    event->button_path = path;
    event->fun_name = funcName;
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_Trigger, event);
    return mNotifying;
}

void SetLanguage(int language)
{
    Preferences::SetInt("language", language);
    GameConfige::languageType = static_cast<LanguageType>(language);
    Host::Instance().SetTitle(GameName());
}

// Works at once besides being stored: switching on starts the same clip in whatever scene is open,
// and switching off stops the scene's music.
void SetMuice(bool isopen)
{
    GameConfige::MUSIC_ENABLE = isopen;
    AudioManager& audio = AudioManager::Instance();
    audio._BGMEnable = isopen;
    if (isopen) {
        audio.PlayerBGMClip(AudioFile::Miss_Attack, 1, true);
    } else {
        audio.StopSceneBGM();
    }
    Preferences::SetInt("MUSIC_ENABLE", isopen);
}

void SetSound(bool isopen)
{
    // `GetSoundEnabled` reads this one, and through it the input hook; the audio manager has its
    // own switch, so both must change together.
    GameConfige::SOUND_ENABLE = isopen;
    AudioManager::Instance()._SFXEnable = isopen;
    Preferences::SetInt("SOUND_ENABLE", isopen);
}

bool IsGuiding() { return Preferences::GetInt("NEWBEE_IS_DONE") == 0; }

bool IsFighting()
{
    if (!SceneLoadManager::Instance().GetCurrentScene<BattleScene>()) {
        return false;
    }
    // While a scene loads the manager isn't asked. No manager counts as fighting, so the answer is
    // true from the start of loading until the battle reports that it is over.
    const Maybe<GameManager> battle = IsSceneLoading() ? nullptr : GameManager::Instance();
    return !battle || !battle->IsOver();
}

bool IsMainScene() { return SceneLoadManager::Instance().GetCurrentScene<MainScene>() != nullptr; }

Node& GetUIFactoryRoot() { return UIFactory::Instance().root(); }
Maybe<Node> GetUIFactoryRootContainer() { return GetUIFactoryRoot().Find("WidgetContainer"); }
Vec2 GetGameRootPosition() { return GameRoot::Root()->GetNode().WorldPosition(); }

Vec2 GetScreenSize(float zoom)
{
    constexpr float kDesignHeight = 720;
    const Vec2 screen = Interface::Screen();
    // The height is fixed at 720 and the width follows the screen's shape: 1920 by 1080 gives 1280
    // by 720, halved to 640 by 360 at zoom 1 and 320 by 180 at zoom 2. The zoom must not be 0.
    return Vec2 { kDesignHeight / screen.y * screen.x, kDesignHeight } / 2 / zoom;
}

std::string GetFullPath(const Node& node) { return node.Path(); }
Maybe<Node> GetUITouchedGameObject(Vec2 touchPos) { return Input::HitAt(Interface::FromScreen(touchPos)); }

Maybe<Node> InstantiatePrefab(std::string_view fileName)
{
    return ResourceManager::Instance().GetResource<Node>(fileName, true);
}

Maybe<Node> GetFingerRunObj() { return ResourceManager::Instance().GetResource<Node>("", true, ResPath::Finger); }

void FingerRunSetGuideFingerAnimation(Node& finger)
{
    // A finger without this child is left as it is.
    if (const auto normal = finger.Find("Finger_normal")) {
        NewbeeGuide::Instance().SetGuideFingerAnimation(*normal);
    }
}

void SendNewBeePassivityAniEnd() { EventManager::Instance().SendEvent(EID_NewbeeGuidance_PassivityAniEnd); }

// Walks the tree under each root and stops what the scheduler runs on the nodes found there.
void StopAllCoroutineAndInvoke()
{
    for (const auto& root : World::Instance().Roots()) {
        root->Walk([](Node& node) { Scheduler::Instance().StopOn(node); });
    }
}

// Uses the vector form with y at 0, so numbers and points follow the same curve.
float LerpEaseIn(float a, float b, float t) { return LerpEaseInV3({ a, 0 }, { b, 0 }, t).x; }

Vec2 LerpEaseInV3(Vec2 a, Vec2 b, float t) { return Vec2::Lerp(a, b, CurveDefines::EaseInCurve.Evaluate(t)); }

}
