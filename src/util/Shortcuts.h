#pragma once

#include "base/Geometry.h"
#include "engine/object/Node.h"

#include <string>
#include <string_view>

class PlayerWealthBar;

/// Short ways to the settings, the interface's root and what many screens share.
namespace Util {

/// Lets the interface's input call the game: click sounds, the tutorial's filter, blocked clicks, the sound switch.
void ConnectInputHooks();
void PlayClickSound();
bool IsSceneLoading();
void SendClickEvent();
bool GetSoundEnabled();
/// Whether the tutorial lets a click or drag through to the node.
bool UICameraNewbee(Node& go, std::string_view funcName, bool mNotifying);

// --- settings; each is kept on the device

void SetLanguage(int language); // a `LanguageType`
void SetMuice(bool isopen);
void SetSound(bool isopen);

bool IsGuiding(); // the tutorial isn't finished
/// A battle runs or is about to, whatever screen lies over it: only its own ways lead out.
bool IsFighting();
bool IsMainScene();

// --- the interface's root

Node& GetUIFactoryRoot();
Maybe<Node> GetUIFactoryRootContainer();
Vec2 GetGameRootPosition();
/// Half the interface's size at a zoom.
Vec2 GetScreenSize(float zoom);
std::string GetFullPath(const Node& node);
/// The first thing of the interface at a point in display pixels.
Maybe<Node> GetUITouchedGameObject(Vec2 touchPos);

// --- shared objects

Maybe<Node> InstantiatePrefab(std::string_view fileName);
Maybe<Node> GetFingerRunObj();
void FingerRunSetGuideFingerAnimation(Node& finger);
void SendNewBeePassivityAniEnd();
void StopAllCoroutineAndInvoke();

/// A currency bar on a screen, drawn above it. Nothing when it can't be made.
Maybe<PlayerWealthBar> CreatePlayerWealthBar(Node& gameObject, int ShowType, bool isAtMain, bool FunctionList);
void SetWealthBarShowState(PlayerWealthBar& bar, int type);
void DealWealthBarHeroWealthRes(PlayerWealthBar& bar);
void ShowWealthBarOneKeyPressStone(PlayerWealthBar& bar, int count);

// --- from `a` to `b`, slowly at first; `t` from 0 to 1

float LerpEaseIn(float a, float b, float t);
Vec2 LerpEaseInV3(Vec2 a, Vec2 b, float t);

}
