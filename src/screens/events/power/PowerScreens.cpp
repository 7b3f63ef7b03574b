/*
 * Defines the five contest windows as thin variants of PowerContestScreen and registers them by
 * name. Four consist of nothing but their traits; the book's also adds a search button and its own
 * way to the book. The traits hold the contest by reference, so the contest objects must outlive
 * the windows.
 */
#include "families/PowerScreens.h"

#include "features/UnLockType.h"
#include "features/missions/Unlocking.h"
#include "net/requests/PowerRankRequests.h"
#include "screens/events/power/PowerContestScreen.h"
#include "tables/ClientConfigTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"

namespace {

constexpr EIntroDes kStarHelp { 10057 };

// The book sets no jump, because onOpenBookUI is overridden and never reads it.
class UI_BookPower final : public PowerContestScreen {
public:
    UI_BookPower()
        : PowerContestScreen({ .screen = UIID_BookPower,
              .contest = PowerContest::kBook,
              .claim = NetManager::RequestPostBookAward,
              .help = EIntroDes::BookPower,
              .keyName = "bookpower",
              .listsRewards = true })
    {
    }

private:
    void Initialize() override
    {
        // The base wires the shared buttons first; BT_Search is shown and wired just in this
        // window.
        PowerContestScreen::Initialize();
        Ui("BT_Search").Show().Click([] { onOpenStoneUI(); });
    }

    void onOpenBookUI() override
    {
        // The book opens only if its function is unlocked, a check that the base's plain jump
        // doesn't make here.
        if (Util::IsUnlockFunctionAndTips(UnLockType::Book, false)) {
            OpenScreen(UIID_Book);
        }
    }

    /// The magic stone that is the first prize.
    static void onOpenStoneUI()
    {
        constexpr uint32_t kPrizeSetting = 30029;
        const auto setting = TableClientConfig::Instance()[kPrizeSetting];
        const std::vector<std::string> parts = Text::Split(setting ? setting->value : "", ",");
        auto param = MakePtr<HowOpenParam>();
        // The second part of the setting is the type to open: "7,3" gives 3. A missing row or a
        // single part gives 1.
        param->type = parts.size() > 1 ? NumberOr(parts[1], 1) : 1;
        param->isOpenDetail = true;
        OpenScreen(UIID_Prop, param);
    }
};

// No keyName, so its help never shows a dot and reading it isn't stored. Without listsRewards, the
// list has a row for each ranked player and no vacant ones.
struct UI_StarPower final : PowerContestScreen {
    UI_StarPower()
        : PowerContestScreen({ .screen = UIID_StarPower,
              .contest = PowerContest::kStar,
              .claim = NetManager::RequestPostStarPowerAward,
              .help = kStarHelp,
              .jump = 5 })
    {
    }
};

// With listsRewards set, ranks that nobody holds still show their prizes, and a player whose rank
// has no prize reads as not ranked.
struct UI_PropPower final : PowerContestScreen {
    UI_PropPower()
        : PowerContestScreen({ .screen = UIID_PropPower,
              .contest = PowerContest::kProp,
              .claim = NetManager::RequestPostPropPowerAward,
              .help = EIntroDes::PropPower,
              .keyName = "proppower",
              .jump = 6,
              .listsRewards = true })
    {
    }
};

struct UI_WeaponPower final : PowerContestScreen {
    UI_WeaponPower()
        : PowerContestScreen({ .screen = UIID_WeaponPower,
              .contest = PowerContest::kWeapon,
              .claim = NetManager::RequestPostWeaponPowerAward,
              .help = EIntroDes::WeaponPower,
              .keyName = "weaponpower",
              .jump = 32,
              .listsRewards = true })
    {
    }
};

// Has a help dot through its keyName but, like the star window, lists players rather than rewarded
// ranks.
struct UI_BeastPower final : PowerContestScreen {
    UI_BeastPower()
        : PowerContestScreen({ .screen = UIID_BeastPower,
              .contest = PowerContest::kBeast,
              .claim = NetManager::RequestPostBeastAward,
              .help = EIntroDes::Beast,
              .keyName = "beastpower",
              .jump = 47 })
    {
    }
};

}

// The windows live in this file's unnamed namespace, so this registration is how other code gets
// at them. A new variant needs its own line here.
void AddPowerScreens(ComponentTable& all)
{
    all.Add<UI_BookPower>("UI_BookPower");
    all.Add<UI_StarPower>("UI_StarPower");
    all.Add<UI_PropPower>("UI_PropPower");
    all.Add<UI_WeaponPower>("UI_WeaponPower");
    all.Add<UI_BeastPower>("UI_BeastPower");
}
