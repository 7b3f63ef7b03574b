#pragma once

#include "base/DateTime.h"
#include "core/Manager.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/CollectionRequests.h"
#include "net/requests/CoopRequests.h"
#include "net/requests/FestivalRequests.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/GiftRequests.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/GuildWarRequests.h"
#include "net/requests/LoginRequests.h"
#include "net/requests/MatchingRequests.h"
#include "net/requests/MissionRequests.h"
#include "net/requests/PowerRankRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/PurchaseRequests.h"
#include "net/requests/ReplayRequests.h"
#include "net/requests/ServiceRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/StageRequests.h"
#include "net/requests/TrialRequests.h"
#include "net/requests/UnitRequests.h"

#include <string>

/// Everything that can be asked of the game's server: one operation for each request. They stand by family in the
/// headers above and are all called on `NetManager::Instance()`.
///
/// An operation sends and returns at once. The message class of its action applies the reply and raises events; then
/// the callback gets the reply's bag. It isn't called when the request failed or ran out of time.
class NetManager : public Singleton<NetManager>,
                   public LoginRequests,
                   public ProfileRequests,
                   public UnitRequests,
                   public CollectionRequests,
                   public PurchaseRequests,
                   public CoopRequests,
                   public ChallengeRequests,
                   public BattleRequests,
                   public BattleResultRequests,
                   public MatchingRequests,
                   public StageRequests,
                   public ReplayRequests,
                   public TrialRequests,
                   public MissionRequests,
                   public ShopRequests,
                   public GiftRequests,
                   public FestivalRequests,
                   public PowerRankRequests,
                   public ServiceRequests,
                   public GuildRequests,
                   public GuildWarRequests,
                   public ChatRequests,
                   public FriendRequests {
public:
    // The connection
    /// Points the requests at the chosen server.
    void InitNetSetting();
    /// Drops both connections and takes the session up again on a new one.
    void TryUDPRelogin();
    /// Back to the login scene.
    void RequestRelogin();
    /// Back to the login scene, which then lets the player choose a server.
    void RequestReloginAndResetServer();
    void RequestUploadLog(std::string_view) { }

    // An opponent was found
    /// From now on the server's message of a found opponent sets up the battle. Each call takes the place of the last.
    void InitCallBacks();
    void matched_call_back(Ptr<ActionResult> result);
    /// Begins the record of the battle and works out the powers it shows.
    void RecordPlayerInfo(std::string_view enemyIcon, int enemyGuildIconId, std::string_view enemyGuildName,
        std::string_view enemyName, int enemyScore, int enemyRank, int enemyHeadFrameId, int enemyId,
        const std::string& enemyFormation, int enemyLevel, int rankRobotPower);

private:
    void Relogin();

    Ptr<ActionResult> _toClientResult; // the last opponent that was found
};
