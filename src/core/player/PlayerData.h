#pragma once

#include "base/Ref.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerVip.h"
#include "core/player/PlayerWallet.h"

/// The model of the logged-in player. Replies of the server write it and then raise events; screens read it.
///
/// It has a part for each subject, in a header of its own. Include and ask the part that you need
/// (`PlayerWallet::Instance().Diamond`); `PlayerData` is for what deals with many of them.
///
/// How to find something: a plain value is a public field under the name that the rest of the game calls it by. What is
/// worked out, looked up or has an effect when written is a function of that name, and `Set…` writes it
/// (`Headframe_ID()`, `SetHeadframe_ID(id)`). Lists and dictionaries are always there; a record is empty until the
/// server has sent it. Records are shared by `Ptr`, so that the parts need only their names: their headers are those
/// that end in `Records`, with UnitData.h, FormationData.h and RecordData.h.
///
/// The instance changes at logout: ask `Instance()` each time, keep no reference. Main thread only.
class PlayerData : public Tracked,
                   public PlayerProfile,
                   public PlayerLevel,
                   public PlayerScores,
                   public PlayerWallet,
                   public PlayerBag,
                   public PlayerUnits,
                   public PlayerPower,
                   public PlayerBattle,
                   public PlayerStages,
                   public PlayerTutorial,
                   public PlayerSocial,
                   public PlayerGuild,
                   public PlayerHome,
                   public PlayerVip,
                   public PlayerPurchases,
                   public PlayerShops,
                   public PlayerDaily,
                   public PlayerEvents {
public:
    static PlayerData& Instance();
    /// The player logs out: a fresh model takes over. What the former one had started ends; its values last until the
    /// next logout, for those who are still at work with them.
    static void Release();

    PlayerData();
    ~PlayerData();
    PlayerData(const PlayerData&) = delete;
    PlayerData& operator=(const PlayerData&) = delete;

    /// Starts a login: level 1, empty lists, what the device has stored.
    void InitDatas();

    /// The key that the server's messages are enciphered with; from the setting "CipherKey".
    static std::string teststring();
};
