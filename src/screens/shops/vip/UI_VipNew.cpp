/*
 * Shows the player's VIP level with its progress, and a page for each level with its privileges
 * and its exclusive gift. GoToLevel is the centre: the arrows and Refresh go through it, it clamps
 * `curLevel`, and the three methods that draw a page rely on that value. Changes of level or
 * experience arrive in EventPurchaseVipInfoChanged, which compares them with `_shownLevel` to
 * decide whether to play the level-up. The medal box is a page of its own that opens over a button
 * or the opening parameter.
 */
#include "screens/shops/vip/UI_VipNew.h"

#include "app/MainScene.h"
#include "core/events/Home.h"
#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerVip.h"
#include "engine/widget/Sprite.h"
#include "net/requests/GiftRequests.h"
#include "platform/PurchaseManager.h"
#include "screens/shops/offers/HubDoor.h"
#include "screens/shops/vip/VIPOpenParam.h"
#include "screens/shops/vip/VipMedalBox.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "tables/shops/VipTables.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/Kit.h"
#include "util/goods/Vip.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kVipName = 530328;
// These are the values of a price's first entry. The second is a product id for money and an
// amount for diamonds.
enum GiftPrice { kGiftForMoney = 1, kGiftForDiamonds = 2 };

// New means that the level below lacks the line, up that its value is higher than there.
struct DesVipInfo {
    std::string text;
    bool isNew = false, isUp = false;
};

Maybe<const DataVIPNew> VipRow(int level) { return TableVIPNew::Instance().GetVIPData(level); }

/// Text and value of each line; a line that the level lacks reads "null".
std::vector<std::pair<std::string, double>> PrivilegeLines(const DataVIPNew& r)
{
    // The position of a line matters: PrivilegesOf compares two levels index by index and knows
    // the percentage by its place.
    return { { r.des1_id, r.value1 }, { r.des2_id, r.value2 }, { r.des3_id, r.value3 }, { r.des4_id, r.value4 },
        { r.des5_id, r.value5 }, { r.des6_id, r.value6 }, { r.des7_id, r.value7 }, { r.des8_id, r.value8 },
        { r.des9_id, r.value9 }, { r.des10_id, r.value10 }, { r.des11_id, r.value11 }, { r.des12_id, r.value12 },
        { r.des13_id, r.value13 }, { r.des14_id, r.value14 }, { r.des15_id, r.value15 }, { r.des16_id, r.value16 },
        { r.des17_id, r.value17 } };
}

/// The new ones first, then those that have grown.
std::vector<DesVipInfo> PrivilegesOf(const DataVIPNew& row, const DataVIPNew& below)
{
    // The second line is a share and reads as a percentage, so 0.15 becomes "15.00%"; the others
    // are cut to whole numbers.
    constexpr size_t kShareLine = 1;
    const auto lines = PrivilegeLines(row), before = PrivilegeLines(below);
    std::vector<DesVipInfo> privileges;
    for (size_t i = 0; i < lines.size(); ++i) {
        if (const auto& [des, value] = lines[i]; des != "null") {
            const std::string shown
                = i == kShareLine ? Format("{0:F2}%", value * 100) : ToText(static_cast<int>(value));
            privileges.push_back({ Kit::Words(des, shown), before[i].first == "null", value > before[i].second });
        }
    }
    // False sorts before true, hence the negations. Lines that are equal in both respects keep the
    // table's order.
    std::ranges::stable_sort(privileges, {}, [](const DesVipInfo& line) { return std::pair(!line.isNew, !line.isUp); });
    return privileges;
}

bool HasBuyVipExvluise(const DataVIPNew& row)
{
    // The record is a text of numbers, which is parsed anew at each call and searched for the
    // row's id.
    return std::ranges::count(ServerText::Numbers(PlayerVip::Instance().VIPExclusiveGift), static_cast<int>(row.id))
        > 0;
}

void ShowEnoughVipLevelInfo(int level)
{
    constexpr int kLevelTooLow = 3200002;
    Kit::Ask(Kit::Words(kLevelTooLow, level), [] { OpenHubAt(HubPage::GiftBags); }, Kit::Words("去充值"));
}

// LevelUpRecharge is the total experience at which a level begins. With 100 for this level, 300
// for the next and 150 gathered, the share is 50 / 200 = 0.25. At the last level, or where the
// span isn't positive, the bar is full, which also avoids a division by zero.
float ShareOfVipLevel()
{
    const PlayerVip& player = PlayerVip::Instance();
    const auto now = VipRow(player.VIPLevelNew), next = VipRow(player.VIPLevelNew + 1);
    const int span = now && next ? next->LevelUpRecharge - now->LevelUpRecharge : 0;
    return span > 0 ? static_cast<float>(player.VIPExpNew - now->LevelUpRecharge) / static_cast<float>(span) : 1;
}

}

void UI_VipNew::Initialize()
{
    constexpr float kSpeed = 0.02f, kSmoothTime = 0.3f;
    _progressAnimation = ProgressAnimation(*Ui("FR_ProgressBar/SP_Value").Get<Sprite>(), kSpeed, kSmoothTime);
    Ui("BT_Back").Click([this] { onClose(); });
    Ui("BT_Left").Click([this] { GoToLevel(curLevel - 1); });
    Ui("BT_Right").Click([this] { GoToLevel(curLevel + 1); });
    Ui("BT_UpGrade").Click([this] { Kit::PageOf<VipMedalBox>(Ui(), "FR_Use").Show(); });
    Ui("BT_Purchase").Click([this] { onClickPurchase(); });
}

void UI_VipNew::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // Starting from the present level keeps rises from before the opening from being played. Level
    // 0 has no page, so the view begins at 1 at least.
    _shownLevel = PlayerVip::Instance().VIPLevelNew;
    curLevel = std::max(1, _shownLevel);
    _progressAnimation.Start(ShareOfVipLevel(), 0);
    _progressAnimation.Stop();
    Listen<&UI_VipNew::EventPurchaseVipInfoChanged>(EID_PurchaseVIPInfoChanged);
    Listen<&UI_VipNew::EventPurchaseVipInfoChanged>(EID_AddVIPExp);
    VipMedalBox& medals = Kit::PageOf<VipMedalBox>(Ui(), "FR_Use");
    medals.ReadDropItems();
    // Two listeners follow the goods: the medal box itself, and the dot on the button that opens
    // it.
    Listen(EID_UpdateGoodData, EventCallBack::Of<&VipMedalBox::EventGoods>(&medals));
    Listen<&UI_VipNew::RefreshUpGradeInfo>(EID_UpdateGoodData);
    RefreshOn({ EID_BuyVIPExclusiveGift });
    Ui("LevelUp").Hide();
    if (const Maybe<VIPOpenParam> wish = param.As<VIPOpenParam>(); wish && wish->isOpenVipUse) {
        medals.Show();
    }
    Screen::OnPanelOpen(param);
}

void UI_VipNew::Refresh()
{
    RefreshMyVipInfo();
    // Passing the current level redraws its page and leaves the player where they were.
    GoToLevel(curLevel);
}

void UI_VipNew::RefreshMyVipInfo()
{
    const PlayerVip& player = PlayerVip::Instance();
    const auto now = VipRow(player.VIPLevelNew), next = VipRow(player.VIPLevelNew + 1);
    if (!now) {
        return;
    }
    const View top = Ui("FR_TopInfo");
    top["SP_VipIcon"].Picture(now->icon);
    top["LB_Level"].Text(Kit::Words(kVipName, player.VIPLevelNew));
    // Both figures count from the start of the level: 150 gathered between 100 and 300 reads
    // "50/200", and at the last level the second one is "--".
    top["LB_Progress"].Text(Format("{0}/{1}", player.VIPExpNew - now->LevelUpRecharge,
        next ? ToText(next->LevelUpRecharge - now->LevelUpRecharge) : "--"));
    top["FR_Max"].Show(!next);
    if (top["FR_Tip"].Show(static_cast<bool>(next)).Shown()) {
        // The missing experience is the next level's total less what is gathered, 300 - 150 = 150.
        // The next row is read only while the tip shows, that is when it exists.
        top["FR_Tip"].Text(Kit::Words("再得{0}经验升到{1}", next->LevelUpRecharge - player.VIPExpNew,
            Kit::Words(kVipName, player.VIPLevelNew + 1)));
    }
    RefreshUpGradeInfo();
}

void UI_VipNew::RefreshUpGradeInfo() { Ui("BT_UpGrade").Dot(VipMedalBox::HasAny()); }

void UI_VipNew::GoToLevel(int level)
{
    constexpr int kFirstLadder = 15; // the levels above show to those who have reached it
    const int highest = static_cast<int>(TableVIPNew::Instance().Count()) - 1;
    // With 19 rows the highest level is 18: a player at 14 can leaf up to 15, one at 15 up to 18.
    const int top = PlayerVip::Instance().VIPLevelNew < kFirstLadder ? std::min(highest, kFirstLadder) : highest;
    // The arrows pass one level more or less without a check and rely on this clamp. It has to be
    // set before the page is drawn, since the methods below read curLevel as well as the row.
    curLevel = std::max(std::min(level, top), 1);
    Ui("BT_Left").Show(curLevel > 1);
    Ui("BT_Right").Show(curLevel < top);
    if (const auto row = VipRow(curLevel)) {
        RefreshScrollViewContent(*row);
        RefreshScrollViewGift(*row);
        RefreshExclusiveGift(*row);
    }
}

void UI_VipNew::RefreshScrollViewContent(const DataVIPNew& row)
{
    const auto below = VipRow(curLevel - 1);
    const View page = Ui("FR_Function");
    page["LB_PackLevel"].Text(Kit::Words(kVipName, curLevel));
    // Without a row below, the level is compared with itself, so no line is marked as new or
    // grown.
    Kit::Fill(page["Lines"], PrivilegesOf(row, below ? *below : row), [](View line, const DesVipInfo& privilege) {
        line["LB_Des"].Text(privilege.text);
        line["FR_New"].Show(privilege.isNew);
        // A new line may also have a higher value than the "null" one below; the mark for new then
        // wins.
        line["FR_Up"].Show(privilege.isUp && !privilege.isNew);
    });
    Kit::ScrollTo(page["Lines"]);
}

void UI_VipNew::RefreshScrollViewGift(const DataVIPNew& row)
{
    constexpr int kWorth = 530329;
    const View page = Ui("FR_VipPurchase");
    page["LB_PackLevel"].Text(Kit::Words(kVipName, curLevel));
    page["LB_PackSumValue"].Text(Kit::Words(kWorth, row.ShowValue));
    page["FR_Picture"].Picture(row.icon);
    Kit::ShowItems(page["Gift"], ServerText::Entries(row.Reward, 2));
}

/// Its price, or that it is bought.
void UI_VipNew::RefreshExclusiveGift(const DataVIPNew& row)
{
    const View page = Ui("FR_VipPurchase");
    page["BT_Finish"].Show(HasBuyVipExvluise(row));
    // A price needs both its kind and its amount, so with fewer than two entries the button is
    // hidden and neither is read.
    if (page["BT_Purchase"].Show(!HasBuyVipExvluise(row) && row.price.size() >= 2).Shown()) {
        const bool forMoney = row.price[0] == kGiftForMoney;
        // Grey is just a look: a tap still gets through, and onClickPurchase explains which level
        // is needed.
        page["BT_Purchase"].Picture(PlayerVip::Instance().VIPLevelNew < curLevel ? "ui-btn-grey" : "ui-btn");
        page["LB_Recharge"].Show(forMoney).Text(PurchaseManager::PriceText(row.price[1]));
        Kit::ShowPrice(page["FR_Price"].Show(!forMoney), { Kit::kDiamonds, row.price[1] });
    }
}

void UI_VipNew::onClickPurchase()
{
    if (PlayerVip::Instance().VIPLevelNew < curLevel) {
        ShowEnoughVipLevelInfo(curLevel);
        return;
    }
    const auto row = VipRow(curLevel);
    // The conditions for showing the button are tested again, as the record may have changed since
    // the page was drawn.
    if (!row || HasBuyVipExvluise(*row) || row->price.size() < 2) {
        return;
    }
    if (row->price[0] == kGiftForMoney) {
        PurchaseManager::Instance().Purchase(row->price[1]);
    } else if (row->price[0] == kGiftForDiamonds && Kit::CanPay({ Kit::kDiamonds, row->price[1] })) {
        Send([&] { NetManager::RequestVipExclusivegift(static_cast<int>(row->id)); });
    }
}

void UI_VipNew::EventPurchaseVipInfoChanged()
{
    // The old level is read and replaced in one step. Two events lead here, so after a rise from 3
    // to 5 the first sees two new levels and the second none, and the show isn't played twice.
    const int newlevel = PlayerVip::Instance().VIPLevelNew, oldlevel = std::exchange(_shownLevel, newlevel);
    // The second argument is the number of levels gained, held at 0 should the level fall.
    _progressAnimation.Start(ShareOfVipLevel(), std::max(newlevel - oldlevel, 0));
    if (newlevel > oldlevel && Running()) {
        StartRoutine(PlayLevelUp(oldlevel, newlevel));
    }
    Refresh();
}

// Shows the old badge, swaps it for the new one after 1.8 seconds and hides the whole after 3.2.
// Levels passed on the way aren't shown, so a rise from 3 to 5 skips 4.
Routine UI_VipNew::PlayLevelUp(int oldlevel, int newlevel)
{
    const View show = Ui("LevelUp");
    const auto showLevel = [show, newlevel](int level) {
        show["SP_LevelBg"].Picture(Format("VIP_{0}", level));
        // The caption appears with the new level alone, not with the old badge at the start.
        show["LB_Reached"].Show(level == newlevel).Text(Kit::Words(kVipName, level));
        Kit::Pop(show);
    };
    // The block is a local of the routine, so it lasts through each of the waits below.
    ClickBlock block;
    block.Hold(*this);
    showLevel(oldlevel);
    AudioManager::Instance().play(AudioFile::PVP_Boss);
    co_await Seconds(1.3f);
    AudioManager::Instance().play(AudioFile::sword01);
    co_await Seconds(0.5f);
    showLevel(newlevel);
    co_await Seconds(0.2f);
    AudioManager::Instance().play(AudioFile::sword01);
    co_await Seconds(1.2f);
    show.Hide();
}

/// A new level may have unlocked the summoning of heroes, whose guide begins with a fresh home screen.
void UI_VipNew::onClose()
{
    constexpr int kSummonGuide = 6600;
    Close();
    // Once the guide is finished, closing leaves the home screen as it is and nothing is loaded
    // again.
    if (Util::IsUnLockHeroCall() && !PlayerTutorial::Instance().isNewbeeFinished(kSummonGuide)) {
        MakePtr<MainScene>()->Load();
    }
}
