/*
 * Turns a screen's name or a row of the jump table into an opened screen. SkipCommonFunction
 * unpacks a row for SkilCommonFunction, which resolves the name, asks IsCanSkipToPanel for
 * permission, and then picks a helper for screens with parameters of their own or leaves the rest
 * to JumpUI::JumpToOtherUI. The permission check and LevelNeededFor both read kLocks, so an entry
 * there affects both. The arcade functions choose a mode from a list by weekday.
 */
#include "util/Jumps.h"

#include "app/MainScene.h"
#include "core/EventManager.h"
#include "core/events/Collections.h"
#include "core/events/Events.h"
#include "core/player/EventRecords.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/guild/club/MyGuild.h"
#include "features/missions/Unlocking.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/boss/WorldBossSchedule.h"
#include "net/requests/GuildRequests.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/HelpTables.h"
#include "tables/events/Calendar.h"
#include "tables/modes/RescueTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWord.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

#include <algorithm>

namespace {

/// What has to be open for a screen.
struct Lock {
    EUIResID screen;
    int function;
    bool showsFrame; // the player is told by the frame of locked functions
};
// Lookups stop at the first entry for a screen, so a second one for the same screen would have no
// effect. A screen without an entry counts as open unless the switch in IsCanSkipToPanel says
// otherwise.
constexpr Lock kLocks[] = {
    { UIID_Guild, UnLockType::Guild, true },
    { UIID_GuildList, UnLockType::Guild, true },
    { UIID_Prop, UnLockType::MagicStone, true },
    { UIID_StageNew, UnLockType::PVEBattle, true },
    { UIID_RankFight, UnLockType::Rank, true },
    { UIID_ExchangeShop, UnLockType::ExchangeShop, true },
    { UIID_TrialTower, UnLockType::TrialTower, true },
    { UIID_TrialTowerShop, UnLockType::TrialTower, true },
    { UIID_TrialTowerShopNew, UnLockType::TrialTower, true },
    { UIID_MissionAndAchieve, UnLockType::Mission, true },
    { UIID_RescueMode, UnLockType::RescueMode, true },
    { UIID_BoneMarket, UnLockType::BoneMarket, true },
    { UIID_HonorRank, UnLockType::HonorRank, true },
    { UIID_Book, UnLockType::Book, true },
    { UIID_CoopeationBoss, UnLockType::JointBattle, false },
    { UIID_ArcadeMode, UnLockType::Melee, false },
    { UIID_DailyChallenge, UnLockType::DailyChallenge, true },
    { UIID_WeaponXunBao, UnLockType::TreasureCall, false },
};

/// Opens a screen on one of its pages; 0 or less is the first.
template <class Param> void PushPage(EUIResID id, int Param::* page, int value)
{
    // Stays null for the first page, so the screen is then opened without a parameter object.
    Ptr<Param> param;
    if (value >= 1) {
        param = MakePtr<Param>();
        (*param).*page = value;
    }
    OpenScreen(id, param);
}

void OpenShop(int page, int heroCall)
{
    Ptr<OpenUIShopNewParam> param;
    if (page >= 1) {
        param = MakePtr<OpenUIShopNewParam>();
        param->tag = page;
        // The hero call flag travels only together with a page of 1 or more.
        param->isOpenHeroCallBuy = heroCall > 0;
    }
    OpenScreen(UIID_ShopNew, param);
}

void OpenGuild(int page)
{
    // Without a guild the page number is dropped and the player gets the list of guilds, whose
    // ranking is requested just before it opens.
    if (MyGuild::Exists()) {
        PushPage(UIID_Guild, &OpenGuildParam::type, page);
    } else {
        NetManager::RequestGuildRank(1);
        OpenScreen(UIID_GuildList);
    }
}

void OpenStore(int page)
{
    auto shops = MakePtr<AllShopsParam>();
    shops->ViewID = page;
    OpenScreen(UIID_AllShops, shops);
}

void OpenMagicStones(int page)
{
    // When this screen was the last one pushed, an event asks it to switch instead of opening it
    // again. Pages from 1 up all mean HowType::MagicCrystal, so 2 and 5 lead to the same place.
    if (page >= 1 && UIFactory::Instance().GetLastPushEUIResID() == UIID_Prop) {
        EventManager::Instance().SendEvent(EID_MagicStoneSwitch);
    } else {
        PushPage(UIID_Prop, &HowOpenParam::type, page < 1 ? 0 : static_cast<int>(HowType::MagicCrystal));
    }
}

void OpenStages(int elite)
{
    constexpr int kNotYet = 3310010;
    // The number serves as a switch: 0, or the -1 of a missing parameter, opens the ordinary
    // stages, while 1 or more asks for the elite ones and needs the stage in OpenEliteStageId
    // passed first.
    if (elite < 1) {
        OpenScreen(UIID_StageNew);
        return;
    }
    if (!Util::HasPassedStage(GameDefines::OpenEliteStageId)) {
        FloatWord::text(Util::GetLanguageStr(kNotYet));
        return;
    }
    auto param = MakePtr<UIStageNewOpenParam>();
    param->showEliteType = true;
    OpenScreen(UIID_StageNew, param);
}

void OpenModes(int mode)
{
    constexpr int kArcade = 2;
    if (mode != kArcade) {
        OpenScreen(UIID_NewMode);
    } else if (Util::IsUnlockFunctionAndTips(UnLockType::Melee, false)) {
        OpenScreen(UIID_ArcadeMode);
    }
}

/// The list begins with Sunday's; a short one starts over.
Maybe<const DataBananaMode> ModeOfDay(DayOfWeek day)
{
    const Ints& modes = GameDefines::ArcadeInviteModeArr;
    // An empty list has to leave before the remainder below, which would divide by zero. With
    // three modes, Thursday (4) takes entry 4 % 3 = 1.
    if (modes.empty()) {
        return nullptr;
    }
    return TableBananaMode::Instance()[static_cast<uint32_t>(modes[static_cast<size_t>(day) % modes.size()])];
}

}

namespace Util {

bool IsOnTop(EUIResID id)
{
    const auto top = UIFactory::Instance().GetTopPanel();
    return top && top->ResID() == id;
}

bool TryConvertResID(std::string_view panelEnumName, EUIResID& resid)
{
    const std::optional<EUIResID> screen = UIConfig::FindScreen(panelEnumName);
    // The output is written in either case, so after a failure the caller holds UIID_Begin and not
    // its old value.
    resid = screen.value_or(UIID_Begin);
    return screen.has_value();
}

bool SkipCommonFunction(int Id)
{
    const auto row = TableJumpUIConfig::Instance()[static_cast<uint32_t>(Id)];
    EUIResID screen = UIID_Begin;
    if (!row || row->param.empty() || !TryConvertResID(row->param[0], screen)) {
        return false;
    }
    const Strings& param = row->param;
    // A missing number becomes -1, while one that can't be read falls back to 0. The difference
    // matters in JumpToOtherUI, where -1 means no page and 0 is a page: a row of "UIID_Mail" and
    // "3" yields 3 and -1.
    const auto number = [&](size_t place) { return place < param.size() ? NumberOr(param[place], 0) : -1; };
    // Entries from the fourth on are passed along as text. The limit keeps the iterator inside a
    // shorter row, for which the list comes out empty.
    const auto others = param.begin() + static_cast<ptrdiff_t>(std::min<size_t>(3, param.size()));
    return SkilCommonFunction(param[0], number(1), number(2), { others, param.end() });
}

// The result doesn't tell whether a jump worked: an unknown name, a locked screen and a successful
// opening all give false. True means just that the main screen was the target and was already on
// top or pushed last.
bool SkilCommonFunction(std::string_view panelId, int param, int subParam, const std::vector<std::string>& otherParam)
{
    EUIResID screen = UIID_Begin;
    if (!TryConvertResID(panelId, screen) || !IsCanSkipToPanel(screen)) {
        return false;
    }
    switch (screen) {
    case UIID_Main:
        if (IsOnTop(UIID_Main) || UIFactory::Instance().GetLastPushEUIResID() == UIID_Main) {
            return true;
        }
        GoHome();
        break;
    case UIID_ShopNew:
        OpenShop(param, subParam);
        break;
    case UIID_Guild:
        OpenGuild(param);
        break;
    case UIID_Prop:
        OpenMagicStones(param);
        break;
    case UIID_StageNew:
        OpenStages(param);
        break;
    case PackView:
        PushPage(PackView, &PackEventParam::type, param);
        break;
    case UIID_MissionAndAchieve:
        PushPage(UIID_MissionAndAchieve, &MissionOrAndAchievePram::type, param);
        break;
    case UIID_AllShops:
        OpenStore(param);
        break;
    case UIID_NewMode:
        OpenModes(param);
        break;
    default:
        // Screens without a case of their own share one general form of parameter, a page and a
        // subpage.
        JumpUI::JumpToOtherUI(screen, param, subParam, otherParam);
        break;
    }
    return false;
}

void GoHome()
{
    if (IsMainScene()) {
        OpenScreen(UIID_Main);
    } else {
        ReturnFromBattle();
    }
}

bool IsCanSkipToPanel(EUIResID resID)
{
    constexpr int kOver = 3310025;
    const auto lock
        = std::find_if(std::begin(kLocks), std::end(kLocks), [=](const Lock& each) { return each.screen == resID; });
    // An entry in kLocks settles the matter alone, so a case added below for a listed screen would
    // never be reached.
    if (lock != std::end(kLocks)) {
        return IsUnlockFunctionAndTips(lock->function, lock->showsFrame);
    }
    switch (resID) {
    case UIID_LimitHeroActivity:
    case UUID_Zillionaire:
        // Both timed events share this branch and its message; the screen decides which calendar
        // entry is asked.
        if (!Calendar::IsShown(resID == UUID_Zillionaire ? EEventType::Zillionaire : EEventType::LimitHeroChest)) {
            FloatWord::text(GetLanguageStr(kOver));
            return false;
        }
        return true;
    case UUID_WorldPvBoss:
        return WorldBossSchedule::IsShow();
    case UIID_ArenaDetail:
        // The arena has to be unlocked and its event has to be running; the player reads the same
        // words whichever is lacking.
        if (!ArenaBattleManager::Instance().IsUnlockArena() || !Calendar::Runs(EEventType::ArenaBattle)) {
            FloatWord::text(Util::FixedText("玩法尚未开启"));
            return false;
        }
        return true;
    default:
        return true;
    }
}

int LevelNeededFor(EUIResID screen)
{
    const auto lock = std::ranges::find(kLocks, screen, &Lock::screen);
    // The null pointer for an unlisted screen also guards the return line, which reads the lock
    // only once a table row was found. The answer is therefore 0 for a screen without a lock or
    // without a row too.
    const auto function
        = lock == std::end(kLocks) ? nullptr : TableUnlockLevel::Instance()[static_cast<uint32_t>(lock->function)];
    return function && !IsUnlockFunction(lock->function) ? function->unlockParam : 0;
}

Maybe<const DataBananaMode> GetTodayGameType()
{
    return ModeOfDay(GetLogicRefreshTime(GetCurrentDateTime()).DayOfWeek());
}

Maybe<const DataBananaMode> GetNextGameType()
{
    // The day is added after the conversion to game time, so today's and tomorrow's mode change
    // over at the same moment.
    return ModeOfDay(GetLogicRefreshTime(GetCurrentDateTime()).AddDays(1).DayOfWeek());
}

}

bool JumpUI::JumpToOtherUI(EUIResID id, int param, int subParam, const std::vector<std::string>&)
{
    const int subPage = std::max(subParam, 0);
    // A screen already on top is told by event which page to show; with a negative page nothing
    // happens at all.
    if (Util::IsOnTop(id)) {
        if (param >= 0) { // it lies open already and may turn to another page
            auto select = MakePtr<SelectParam>();
            select->target_frame = param;
            // The event lets -1 through as "no subpage", whereas a newly opened screen gets 0 in
            // that case.
            select->subParam = std::max(subParam, -1);
            EventManager::Instance().SendEvent(EID_SelectEventActivity, select);
        }
    } else if (param < 0) {
        OpenScreen(id);
    } else if (id == FriendView) {
        auto friends = MakePtr<FriendEventParam>();
        friends->paramArr = { param, subPage };
        OpenScreen(id, friends);
    } else {
        auto page = MakePtr<OpenParamEventPanel>();
        page->target_frame = param;
        page->subParam = subPage;
        OpenScreen(id, page);
    }
    return false;
}
