#pragma once

#include "engine/object/Node.h"
#include "engine/render/Camera.h"

#include <string>
#include <vector>

/// The timers of the arena tournament.
enum ArenaTimerFlag : int {
    BattleStart_Group = 1,
    BattleStart_16 = 2,
    BattleStart_8 = 3,
    BattleStart_4 = 4,
    BattleStart_1 = 6,
    ChampionBorn = 7,
    JoinOtherArena_1 = 8,
    JoinOtherArena_2 = 9,
    AuditionRise = 10,
    JoinArena = 11,
};

/// The two layouts of a player's profile.
enum class PlayerInformationShowType : int { FullShow = 1, SimpleShow = 2 };

namespace PlatformManifest {

/// The folder of this platform's downloads.
inline std::string GetPlatFormPath() { return "/ANDROID/"; }

}

/// Something of the world that the interface shows through a camera of its own.
struct UIModelDisplay {
    Ref<Node> root;
    Ref<Camera> camera;
    int go_layer = 0;
    int camera_depth = 0;
    bool attach = false;

    void Attach() { Show(true); }
    void Detach() { Show(false); }
    bool Attached() const { return attach; }

private:
    void Show(bool shown)
    {
        attach = shown;
        root->SetActive(shown);
    }
};

/// Pictures that a scene names for code that asks for them by use. Each is a picture's name or the start of several.
class AtlasDefine : public Component {
public:
    std::vector<std::string> _commonAtlas, IOSAtlas, MutLanguageAtlas;
    std::string AnimalFaceAtlas, AnimalFaceAtlas2, ChestAtlas, BalloonAtlas;

    void Describe(Settings& settings) override
    {
        settings("commonAtlas", _commonAtlas);
        settings("iosAtlas", IOSAtlas);
        settings("mutLanguageAtlas", MutLanguageAtlas);
        settings("animalFaceAtlas", AnimalFaceAtlas);
        settings("animalFaceAtlas2", AnimalFaceAtlas2);
        settings("chestAtlas", ChestAtlas);
        settings("balloonAtlas", BalloonAtlas);
    }
};

class SpriteDefines : public Component {
public:
    std::string Bingkuai; // the block of ice

    void Describe(Settings& settings) override { settings("bingkuai", Bingkuai); }
};
