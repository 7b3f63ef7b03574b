/*
 * Defines the five fund tabs on top of FundPage and registers them. Four step through periods that
 * open in turn, and the fifth treats its three contracts as periods 1 to 3. Each Refresh settles
 * _selectTurn before drawing the list, because the list reads the period through it. A tap on a
 * period or contract stores its number and runs Refresh again.
 */
#include "families/FundScreens.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/events/funds/FundPage.h"
#include "settings/ShopSettings.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"

namespace {

void OfferVipForFunds()
{
    constexpr int kVipTooLow = 20346;
    Kit::Ask(Kit::Words(kVipTooLow), [] {
        // With SHIELD_VIP set the question is still asked, but its callback opens nothing.
        if (!GameDefines::SHIELD_VIP) {
            OpenScreen(UIID_Vip);
        }
    });
}

/// A fund whose periods open one after the other.
class PeriodFundTab : public FundPage {
public:
    void Refresh() override
    {
        // Chosen once a visit: later redraws keep the player's pick, until closing the hub sets it
        // back to 0.
        if (_selectTurn == 0) {
            _selectTurn = Funds::FirstChoice(_kind);
        }
        ShowFundList();
        ShowPeriods();
    }

protected:
    using FundPage::FundPage;

private:
    void ShowPeriods()
    {
        std::vector<FundPeriod> shown;
        // Periods count from 1, and hidden ones are skipped, so a tab must go by the period's
        // number and not by its place in the list.
        for (int number = 1, open = Funds::OpenPeriods(_kind); number <= open; ++number) {
            if (FundPeriod period = Funds::PeriodOf(_kind, number); period.Summary().canShowType) {
                shown.push_back(std::move(period));
            }
        }
        // A single one gets its tab only when it is the way out of a period that has gone.
        const bool isChoice = shown.size() > 1 || (!shown.empty() && shown[0].number != _selectTurn);
        // If period 2 alone is shown while 1 is selected, its tab appears; tapping it selects 2,
        // and the redraw hides the row.
        Kit::Fill(Ui("FR_Stage").Show(isChoice), shown, [this](View tab, const FundPeriod& period) {
            const std::string name = Kit::Words("第{0}期", period.number);
            tab["SP_Selected"].Show(period.number == _selectTurn);
            tab["SP_UnSelect"].Show(period.number != _selectTurn)["LB_Stage"].Text(name);
            tab["SP_Selected/LB_Stage"].Text(name);
            // The number is copied because the list of periods is local. Refresh is virtual, so
            // the tap also redraws what a derived tab adds.
            tab.Dot(period.Summary().canGet).Click([this, number = period.number] {
                _selectTurn = number;
                Refresh();
            });
        });
    }
};

struct TowerFundTab final : PeriodFundTab {
    TowerFundTab()
        : PeriodFundTab(FundKind::Tower, PlayerBenefits::WuJinShiLian)
    {
    }
};

struct RankFundTab final : PeriodFundTab {
    RankFundTab()
        : PeriodFundTab(FundKind::Rank, PlayerBenefits::ShengZheWeiWang)
    {
    }
};

struct LevelFundTab final : PeriodFundTab {
    LevelFundTab()
        : PeriodFundTab(FundKind::Level, PlayerBenefits::MaoXianZhiZheng)
    {
    }

    void Refresh() override
    {
        constexpr int kFirstTitle = 3319158, kLaterTitle = 3319159;
        // The base goes first, as it may just be choosing the period; before that _selectTurn can
        // be 0, which would pick the later title.
        PeriodFundTab::Refresh();
        Ui("FR_Banner/LB_Title").Text(Kit::Words(_selectTurn == 1 ? kFirstTitle : kLaterTitle));
    }
};

/// Its switch tells of the paid awards or of the free ones.
class GrowFundTab final : public PeriodFundTab {
public:
    GrowFundTab()
        : PeriodFundTab(FundKind::Grow, PlayerBenefits::ChengZhangJiJin)
    {
    }

    void Refresh() override
    {
        QoDataAnalyticsManager::Instance().OnEvent("Event_Chengzhangjijin_Open");
        PeriodFundTab::Refresh();
        // The type changes just these five widgets; the list and the buy buttons show the same
        // period either way.
        const bool isSuper = fundType == kSuperFund;
        Ui("FR_SuperFund/SP_Selected").Show(isSuper);
        Ui("FR_SuperFund/SP_Unselected").Show(!isSuper);
        Ui("FR_NewbeeFund/SP_Selected").Show(!isSuper);
        Ui("FR_NewbeeFund/SP_Unselected").Show(isSuper);
        // The dot calls the player over to the free side, so it is dropped once that side is
        // selected.
        Ui("FR_NewbeeFund/red_notice_obj").Show(isSuper && Chosen().Summary().canGet);
    }

private:
    enum Type { kNewbeeFund, kSuperFund };

    void Initialize() override
    {
        PeriodFundTab::Initialize();
        // FundPage gives this button no handler. It shows when the period is on sale but the
        // player's VIP level may not buy it.
        Ui("FR_Offer/BT_Unfinish").Click(OfferVipForFunds);
        Ui("FR_SuperFund/SP_Unselected").Click([this] { ChangeFundType(kSuperFund); });
        Ui("FR_NewbeeFund/SP_Unselected").Click([this] { ChangeFundType(kNewbeeFund); });
    }
    void ChangeFundType(Type type)
    {
        fundType = type;
        Refresh();
    }

    // Not reset when the hub closes, unlike _selectTurn, so the side last chosen is kept.
    Type fundType = kSuperFund;
};

/// Three contracts side by side, whose goals are days.
class BeastFundTab final : public FundPage {
public:
    BeastFundTab()
        : FundPage(FundKind::Beast, PlayerBenefits::BeastFund)
    {
    }

    void Refresh() override
    {
        // Raises the 0 of a new visit to the first contract, which also keeps the index into
        // kContracts from falling below 0.
        _selectTurn = std::max(_selectTurn, 1);
        ShowBeastSelect();
        ShowFundList();
    }

private:
    struct Contract {
        std::string_view button, title, signing;
    };
    // The order matters: the contract at index 0 is period 1 of the fund, and so on.
    static constexpr Contract kContracts[] = { { "BT_S", "神兽福利契约", "签订福利契约" },
        { "BT_M", "神兽超值契约", "签订超值契约" }, { "BT_L", "神兽豪华契约", "签订豪华契约" } };

    static bool ShowBeastRedPoint(int type) { return Funds::PeriodOf(FundKind::Beast, type).Summary().canGet; }

    void ShowBeastSelect()
    {
        for (int type = 1; const Contract& contract : kContracts) {
            // The type is copied into the handler, since the counter moves on with each contract
            // and ends with the loop.
            const View button = Ui("FR_Switch")[contract.button].Click([this, type] {
                _selectTurn = type;
                Refresh();
            });
            button["FR_Selected"].Show(type == _selectTurn);
            button["FR_UnSelected"].Show(type != _selectTurn);
            // Asked for each contract, so one that is not selected can also call for attention.
            button["SP_Notice"].Show(ShowBeastRedPoint(type));
            ++type;
        }
        const Contract& chosen = kContracts[_selectTurn - 1];
        Ui("FR_Banner/LB_Title").Text(Kit::Words(chosen.title));
        Ui("FR_Banner/LB_Price").Text(Kit::Words(chosen.signing));
        Ui("FR_Buytip")["LB_Title"].Text(Kit::Words(chosen.signing));
    }
};

}

void AddFundScreens(ComponentTable& all)
{
    all.Add<GrowFundTab>("FR_Detail_5_ChengZhangJiJin");
    all.Add<TowerFundTab>("FR_Detail_23_WuJinShiLian");
    all.Add<RankFundTab>("FR_Detail_27_ShengZheWeiWang");
    all.Add<LevelFundTab>("FR_Detail_28_MaoXianZhiZheng");
    all.Add<BeastFundTab>("FR_Detail_42_ShenShouQiYue");
}
