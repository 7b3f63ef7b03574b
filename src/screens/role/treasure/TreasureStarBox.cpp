/*
 * Takes a treasure from one star to the next: tempering fills a progress bar, and a full bar lets
 * the star itself be bought. OpenFor fixes the treasure, Refresh chooses between the way to the
 * next star and the full-star view, and ShowWay draws the former. Temper and UpStar send their
 * requests through the page's Act. The outcome of tempering arrives as an event, which
 * RefreshUpStarProAni turns into a strip of text.
 */
#include "screens/role/treasure/TreasureStarBox.h"

#include "core/events/Player.h"
#include "core/events/Role.h"
#include "core/player/FormationData.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/HowType.h"
#include "net/requests/CollectionRequests.h"
#include "protocol/MessageEvents.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "screens/role/RoleLook.h"
#include "screens/role/treasure/TreasureViews.h"
#include "tables/role/TreasureTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"
#include "util/text/ServerText.h"

namespace {

// Drives both the request and the price of BT_Five, so the two stay in step.
constexpr int kManyTries = 5;

float ShareOfStar(int progress) { return static_cast<float>(progress) / DisplayRoleTreasure::kFullProgress; }

/// What so much progress brings on the way from one star to the next.
std::string TemperingGain(const DataTreasureStar& now, const DataTreasureStar& next, int progress)
{
    // attribute1 is a pair of attribute id and value; a row without it gives an empty text.
    if (now.attribute1.size() < 2 || next.attribute1.size() < 2) {
        return {};
    }
    // The gain grows evenly with the progress: from 100 at this star to 180 at the next, half a
    // bar brings 40.
    const float gain = ShareOfStar(progress) * static_cast<float>(next.attribute1[1] - now.attribute1[1]);
    return RoleLook::Bonus(now.attribute1[0], RoleLook::FromTreasureTable(now.attribute1[0], gain));
}

}

void TreasureStarBox::OpenFor(DisplayRoleTreasure& page)
{
    _page = page;
    // Copied here, so another choice on the page does not change the treasure of this box until
    // OpenFor runs again.
    _type = page.curWeaponType;
    Open();
}

void TreasureStarBox::Initialize()
{
    Ui("BT_One").Click([this] { Temper(1); });
    Ui("BT_Five").Click([this] { Temper(kManyTries); });
    Ui("BT_UpStar").Click([this] { UpStar(); });
    Ui("BT_Overview").Click([this] { OnClickUpStarOverview(); });
}

void TreasureStarBox::OnClickUpStarOverview() { TreasureViews::PopStars(Box("FR_UpstarView"), _type); }

void TreasureStarBox::OnShow()
{
    RoleBox::OnShow();
    RefreshOn({ EID_TreasureChanged, EID_UpdateGoodData });
    Listen(EID_TreasureStarProChanged, EventCallBack::Of<&TreasureStarBox::RefreshUpStarProAni>(this));
    // Hides the result of an earlier tempering until a new one arrives.
    Ui("FR_Temper").Hide();
}

void TreasureStarBox::Refresh()
{
    const Treasure treasure = DisplayRoleTreasure::Held(_type);
    const auto now = TableTreasureStar::Instance().GetDataByStar(_type, treasure.star);
    const auto next = TableTreasureStar::Instance().GetDataByStar(_type, treasure.star + 1);
    // A row for the next star is not enough; it must also lie within GetMaxStar. At star 3 with a
    // maximum of 3, a row for star 4 still leads to the full-star view.
    const bool grows = now && next && next->star <= TableTreasureLevel::Instance().GetMaxStar(_type);
    TreasureViews::ShowLarge(Ui("FR_Left"), treasure);
    Ui("FR_Right").Show(grows);
    Ui("FR_FullStar").Show(!grows);
    if (grows) {
        ShowWay(treasure, *now, *next);
    } else if (now && now->attribute1.size() > 1) {
        const int attribute = now->attribute1[0];
        Kit::ShowStars(Ui("FR_FullStar/FR_StarNow"), treasure.star);
        Ui("FR_Add").Text(
            RoleLook::Bonus(attribute, RoleLook::FromTreasureTable(attribute, static_cast<float>(now->attribute1[1])))
            + "\n" + Kit::Words("全属性成长 +{0}%", Format("{0:0.#}", now->attribute2 * 100)));
    }
}

void TreasureStarBox::ShowWay(const Treasure& treasure, const DataTreasureStar& now, const DataTreasureStar& next)
{
    const View way = Ui("FR_Right");
    const float share = ShareOfStar(treasure.starProgress);
    Kit::ShowStars(way["FR_StarNow"], treasure.star);
    Kit::ShowStars(way["FR_StarNext"], next.star);
    way["SP_Progress"].Get<Sprite>()->SetFillAmount(share);
    way["LB_Progress"].Text(Format("{0:0%}", share));
    way["LB_Gain"].Text(Kit::Words("已淬炼：{0}", TemperingGain(now, next, treasure.starProgress)));
    way["LB_Growth"].Text(Kit::Words("升星后全属性成长 {0}%", Format("{0:0.#}", next.attribute2 * 100)));

    const int neededLevel = TableTreasureLevel::Instance().GetUpStarNeedLevel(_type, next.star);
    // The level gates tempering and buying alike. With level 5 needed and the treasure at 4, the
    // tips show and BT_One, BT_Five and FR_Buy are hidden. From level 5 on, a full bar swaps
    // FR_Tries for FR_Buy.
    const bool allowed = treasure.level >= neededLevel,
               full = treasure.starProgress >= DisplayRoleTreasure::kFullProgress;
    way["FR_LevelTips"].Show(!allowed).Text(Kit::Words("神锻到{0}阶后可以继续升星", neededLevel));
    way["FR_Tries"].Show(!full);
    way["BT_One"].Show(allowed);
    way["BT_Five"].Show(allowed);
    way["FR_Buy"].Show(allowed && full);

    const auto [material, cost] = DisplayRoleTreasure::TemperingCost(treasure);
    Kit::ShowPrice(way["BT_One"], { material, cost });
    Kit::ShowPrice(way["BT_Five"], { material, cost * kManyTries });
    Kit::ShowItem(way["Stone"], material, Kit::Owned(material));
    constexpr int kStarStone = DisplayRoleTreasure::kStarStone;
    // The price for leaving a star is in that star's own row, while the growth above comes from
    // the next row.
    RoleLook::ShowStock(way["FR_StarStone"], kStarStone, Kit::Owned(kStarStone), now.upStarCost, "LB_HaveNum");
}

void TreasureStarBox::Temper(int tries)
{
    if (DisplayRoleTreasure::CanUpStarProgress(_type, tries)) {
        _page->Act([&] { NetManager::RequestTreasureUpStarPro(_type, tries); });
    } else {
        OpenHow(HowType::TreasureUpStarProgressStone);
    }
}

void TreasureStarBox::UpStar()
{
    if (DisplayRoleTreasure::CanUpStar(_type)) {
        _page->Act([this] { NetManager::RequestTreasureUpStar(_type); });
    } else {
        OpenHow(HowType::TreasureUpStarStone);
    }
}

void TreasureStarBox::RefreshUpStarProAni(Maybe<EventParam> param)
{
    const auto& result = *param.As<EventTreasureStarProChangeParam>();
    const std::vector<int> rates = ServerText::Numbers(result.rate);
    // Rates of 1 are not counted. The numbers 1, 2, 2, 3, 1 give two doubled and one tripled, and
    // a label whose count is 0 is hidden.
    const auto doubled = std::ranges::count(rates, 2);
    const auto tripled = std::ranges::count_if(rates, [](int rate) { return rate > 2; });
    const View strip = Ui("FR_Temper").Show()["FR_Lable"];
    strip["LB_BaoJi"].Show(doubled > 0).Text(Kit::Words("双倍淬炼x{0}", doubled));
    strip["LB_daBaoJi"].Show(tripled > 0).Text(Kit::Words("三重淬炼x{0}", tripled));
    strip["LB_Progress"].Text(Kit::Words("淬炼进度+{0}", Format("{0:0.#}%", ShareOfStar(result.addPro) * 100)));

    const int star = DisplayRoleTreasure::Held(_type).star;
    const auto now = TableTreasureStar::Instance().GetDataByStar(_type, star),
               next = TableTreasureStar::Instance().GetDataByStar(_type, star + 1);
    // Uses the progress just added, whereas LB_Gain shows the gain of the whole bar so far.
    strip["LB_Att"].Text(now && next ? TemperingGain(*now, *next, result.addPro) : "");
    // Restarted after the texts are set, so the new result plays with its own numbers.
    strip.Get<Tween>()->Restart();
}
