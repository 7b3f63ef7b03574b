/*
 * Feeds materials to one badge, on a tab for levels and a tab for stars. The shared page keeps the
 * loop: Materials() fills the list, Toggle() collects places in it, Chosen() turns those places
 * into badges, and Feed() sends the request. Feed() also keeps a copy of the badge as it was; when
 * goods or badges change, OnGoodsChanged() compares the badge with that copy and celebrates if it
 * has grown. The two tabs supply the materials, the limit, the texts and the preview.
 */
#include "screens/collections/badges/BadgeDevelopPanel.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "core/player/PlayerPower.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/badges/BadgeMaterials.h"
#include "net/requests/CollectionRequests.h"
#include "services/AudioManager.h"
#include "tables/collections/BadgeTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"

namespace {

void ShowMaterialSlot(View slot, const BadgeList& chosen, int place)
{
    // The comparison also guards the index: with 2 badges chosen for 5 slots, places 2 to 4 hide
    // their badge and never reach into the list.
    if (slot["FR_Badge"].Show(place < std::ssize(chosen)).Shown()) {
        BadgeLook::SetBadgeItem(slot["FR_Badge"], *chosen[static_cast<size_t>(place)]);
    }
}

}

void BadgeDevelopPanel::Initialize()
{
    BadgePopup::Initialize();
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Add<BadgeLevelPage>(Ui("BT_Up"), "FR_UpLeft");
    tabs.Add<BadgeStarPage>(Ui("BT_Star"), "FR_StarLeft");
}

void BadgeDevelopPanel::ShowLevelUpPanel(const Ptr<Badge>& badge)
{
    // The badge is set before Show(), because Refresh() and both pages dereference it through
    // Raised().
    _badge = badge;
    Show();
    // Place 0 is the level tab, the first one added in Initialize().
    Tabs::On(Ui("FR_Pages")).Select(0);
}

void BadgeDevelopPanel::Refresh()
{
    Ui("BT_Up").Dot(BadgeManager::HasLevelUpMaterials(*_badge));
    Ui("BT_Star").Dot(BadgeManager::HasStarUpMaterials(*_badge));
}

// --- both tabs

void BadgeFeedingPage::OnShow()
{
    // Growth is measured only against a request sent during this showing; an answer to an earlier
    // one passes without a celebration.
    _origin.reset();
    for (const EventID event : { EID_SyncBadges, EID_UpdateGoodData }) {
        Listen(event, EventCallBack::Of<&BadgeFeedingPage::OnGoodsChanged>(this));
    }
    OnGoodsChanged();
}

void BadgeFeedingPage::Refresh()
{
    Kit::FillLong(Ui("Materials"), _materials, [this](View cell, const Ptr<Badge>& material, int place) {
        BadgeLook::SetBadgeItem(cell, *material);
        cell["SP_Selected"].Show(std::ranges::count(_selected, place) > 0);
        // The handler holds a place, not a badge, so it is valid only as long as the list keeps
        // its order; OnGoodsChanged() redraws the cells whenever the IDs differ.
        cell.Click([this, place] { Toggle(place); });
    });
    ShowPreview();
}

/// Only a change of the badge itself is the answer to the request: other updates may come between.
void BadgeFeedingPage::OnGoodsChanged()
{
    // Experience counts as well as stars. If feeding lifts the experience from 100 to 150 within
    // one level, the badge has grown and the request is settled, though SuccessSince() finds
    // nothing to celebrate. The copy is held by value, so it keeps the old numbers when the badge
    // changes.
    const bool hasGrown = _origin && (Raised().LevelExp() > _origin->LevelExp() || Raised().Stars > _origin->Stars);
    if (hasGrown) {
        if (const std::optional<Success> success = SuccessSince(*_origin)) {
            PlaySuccess(*success);
        }
        _origin.reset();
        RolePowerChangeManager::Instance().ChangePower(PowerChangeType::Beast, _oldPlayerPower, false);
    }
    // The new list goes in and the old one comes out in one step, to be compared below.
    const BadgeList before = std::exchange(_materials, Materials());
    const auto id = [](const Ptr<Badge>& material) { return material->ID; };
    // An update that leaves the same IDs in the same order keeps the player's selection. After any
    // other change the chosen places could point at different badges, so they are dropped before
    // the redraw. Growth clears them too, even if the list looks the same.
    if (hasGrown || !std::ranges::equal(before, _materials, {}, id, id)) {
        _selected.clear();
        Refresh();
    }
}

void BadgeFeedingPage::Toggle(int place)
{
    // The number of erased entries tells the two cases apart: 1 means that the place was chosen
    // and is now released, 0 that it is new and may be added if the limit allows.
    if (std::erase(_selected, place) == 0) {
        if (_selected.size() < Limit()) {
            _selected.push_back(place);
        } else {
            Kit::Say(FullText());
        }
    }
    Refresh();
}

BadgeList BadgeFeedingPage::Chosen() const
{
    BadgeList chosen;
    for (const int place : _selected) {
        // Badges come out in the order of choosing; at() throws if a place lies outside the
        // current list.
        chosen.push_back(_materials.at(static_cast<size_t>(place)));
    }
    return chosen;
}

void BadgeFeedingPage::Feed(const Callback<>& request)
{
    // The copy is taken only if Send() accepts the request, and the callback given to it drops the
    // copy again, so that a later update is not mistaken for the answer.
    if (Send(request, { this, [this] { _origin.reset(); } })) {
        _origin = Raised();
        // The power has to be read now, before the badge grows, as OnGoodsChanged() reports the
        // change against it.
        _oldPlayerPower = PlayerPower::Instance().GetPlayerPower();
    }
}

void BadgeFeedingPage::PlaySuccess(const Success& success)
{
    // Remembered so that CloseParticals() knows which label and effect to hide.
    _played = success;
    Kit::Pop(Ui(success.label));
    Ui(success.effect).Get<UIParticleDisplay>()->PlayOnce(Format("Effect/UI/{0}", success.effect));
    AudioManager::Instance().play(success.sound);
}

void BadgeFeedingPage::CloseParticals()
{
    // The exchange empties the memory as it reads it, so a second call does nothing.
    if (const std::optional<Success> success = std::exchange(_played, std::nullopt)) {
        Ui(success->label).Hide();
        Ui(success->effect).Hide();
    }
}

// --- levels

void BadgeLevelPage::Initialize()
{
    Ui("BT_UpGrade").Click([this] { UpLevel(Chosen()); });
    Ui("BT_OneKeyUpGrade").Click([this] { ChooseAndLevel(); });
    Ui("BT_Refuse").Click([this] {
        // The switch flips between 0 and 1. The value kept in BadgeManager is not touched here;
        // the check mark is redrawn from it in the callback.
        const int setting = BadgeManager::UpLevelSetting < 1 ? 1 : 0;
        Send([&] { NetManager::RequestUpLevelSettings(setting, { this, [this] { ShowPreview(); } }); });
    });
}

BadgeList BadgeLevelPage::Materials() const { return BadgeMaterials::ForLevelUp(Raised()); }

std::string BadgeLevelPage::FullText() const { return Kit::Words("放不下更多了"); }

std::optional<BadgeFeedingPage::Success> BadgeLevelPage::SuccessSince(const Badge& before) const
{
    constexpr Success kLevelled { .label = "LB_UpSuccess", .effect = "particle_RuneLevelUp", .sound = 431050 };
    // Only a higher level counts, not experience gained within the same one.
    return Raised().Level() > before.Level() ? std::optional(kLevelled) : std::nullopt;
}

void BadgeLevelPage::ShowPreview()
{
    RefreshLevelUpSelectedItems();
    RefreshLevelUpItem();
}

void BadgeLevelPage::RefreshLevelUpSelectedItems()
{
    const BadgeList chosen = Chosen();
    Kit::FillRows(Ui("FR_Material"), static_cast<int>(Limit()),
        [&](View slot, int place) { ShowMaterialSlot(slot, chosen, place); });
}

void BadgeLevelPage::RefreshLevelUpItem()
{
    const Badge& badge = Raised();
    BadgeLook::SetBadgeItem(Ui("FR_Raised"), badge);
    BadgeLook::ShowName(Ui("LB_RunesName"), badge);
    Ui("LB_Value1").Text(BadgeLook::Bonus(badge));
    Ui("SP_Gou").Show(BadgeManager::UpLevelSetting > 0);

    // The top is reached when the table has no row for the next level. ShowGain() reads that row
    // without a check, so it may run only below the top.
    const bool atTop = !TableBadgeLevel::Instance().ContainsKey(badge.Level() + 1);
    Ui("BT_UpGradeMax").Show(atTop);
    for (const std::string_view part : { "BT_UpGrade", "BT_OneKeyUpGrade", "FR_Progress", "LB_Value2" }) {
        Ui(part).Show(!atTop);
    }
    if (atTop) {
        Ui("LB_RunesLevel").Text(Kit::Words("强化等级：") + ToText(badge.Level()));
    } else {
        ShowGain();
    }
}

void BadgeLevelPage::ShowGain()
{
    const Badge& badge = Raised();
    int exp = badge.LevelExp();
    for (const Ptr<Badge>& material : Chosen()) {
        // A material gives its own worth and all that was put into it: one worth 50 that holds 120
        // adds 170.
        exp += material->Data().Exp + material->LevelExp();
    }
    // A temporary badge with the summed experience works out the level and the bonus, so the
    // preview follows the same rules as a real badge.
    const Badge preview(badge.ID, badge.TableID, exp, badge.Stars);
    const float value = preview.Attribute().BaseAttribute.Value;
    Ui("BT_UpGrade").Enable(!_selected.empty());
    Ui("LB_RunesLevel").Text(Kit::Words("徽章等级：") + ToText(preview.Level()));
    Ui("LB_Value2").Show(value != badge.Attribute().BaseAttribute.Value).Text(Format("+{0:F1}", value));

    const TableBadgeLevel& levels = TableBadgeLevel::Instance();
    // Table rows hold total experience, so the bar subtracts the start of the present level. If
    // level 3 starts at 300 and level 4 at 500, a badge with 350 and materials worth 100 shows 150
    // of 200. Level 1 starts from 0.
    const int lower = badge.Level() > 1 ? levels.GetData(badge.Level())->Exp : 0;
    const int span = levels.GetData(badge.Level() + 1)->Exp - lower;
    Kit::ShowProgress(Ui("FR_Progress"), exp - lower, span);
}

void BadgeLevelPage::ChooseAndLevel()
{
    constexpr int kNothingToTake = 3312002;
    BadgeList taken;
    for (const Ptr<Badge>& material : _materials) {
        // With the setting on, only items below legendary are taken; with it off, every material
        // qualifies. Either way the list is walked from its start up to the limit, and the
        // player's own selection plays no part.
        const bool isCheap = material->IsItem() && material->Data().Quality < Badge::kLegendary;
        if (taken.size() < Limit() && (isCheap || BadgeManager::UpLevelSetting < 1)) {
            taken.push_back(material);
        }
    }
    // After the message UpLevel() still gets the empty list, and returns at once without a
    // request.
    if (taken.empty()) {
        Kit::Say(Kit::Words(kNothingToTake));
    }
    UpLevel(taken);
}

void BadgeLevelPage::UpLevel(const BadgeList& materials)
{
    constexpr int kReallyUse = 3312009;
    if (materials.empty()) {
        return;
    }
    std::string precious;
    for (const Ptr<Badge>& material : materials) {
        const DataBadgeInfo& row = material->Data();
        // Legendary materials are named in a question first, except those whose type and career
        // are both 0.
        if (row.Quality >= Badge::kLegendary && (row.Type != 0 || row.CareerType != 0)) {
            precious += (precious.empty() ? "" : "， ") + Kit::Words(row.Name);
        }
    }
    // The ID and the usage are copied now, because the player may answer the question after the
    // selection has changed.
    const auto send = [this, id = Raised().ID, usage = BadgeMaterials::Usage(materials)] {
        Feed([&] { NetManager::RequestUpLevelBadge(id, usage); });
    };
    if (precious.empty()) {
        send();
    } else {
        Kit::Ask(Kit::Words(kReallyUse, precious), { this, send }, Kit::Words("确认"), Kit::Words("取消"));
    }
}

// --- stars

void BadgeStarPage::Initialize()
{
    Ui("BT_StarUp").Click([this] { UpStar(); });
}

void BadgeStarPage::UpStar()
{
    Feed([this] { NetManager::RequestUpStarsBadge(Raised().ID, BadgeMaterials::Usage(Chosen())); });
}

BadgeList BadgeStarPage::Materials() const { return BadgeMaterials::ForStarUp(Raised()); }

size_t BadgeStarPage::Limit() const
{
    // Without a row for the next star the limit is 0, and a negative cost counts as 0 too, so the
    // cast to an unsigned size cannot wrap.
    const auto next = TableBadgeStar::Instance().GetData(Raised().Stars + 1);
    return next ? static_cast<size_t>(std::max(next->Cost, 0)) : 0;
}

std::string BadgeStarPage::FullText() const { return Kit::Words("已选择足够的徽章"); }

std::optional<BadgeFeedingPage::Success> BadgeStarPage::SuccessSince(const Badge& before) const
{
    constexpr Success kStarred { .label = "LB_StarSuccess", .effect = "particle_RuneStarlUp", .sound = 431051 };
    return Raised().Stars > before.Stars ? std::optional(kStarred) : std::nullopt;
}

void BadgeStarPage::ShowPreview()
{
    ShowGrowth();
    RefreshStarUpSelectedItems();
}

void BadgeStarPage::ShowGrowth()
{
    const auto growth = [](int stars) { // in whole tens of percent
        const auto row = stars > 0 ? TableBadgeStar::Instance().GetData(stars) : nullptr;
        // A rate of 0.25 becomes 2.5, rounds to the even 2 and shows as 20; 0.26 becomes 2.6 and
        // shows as 30. No stars or no row give 0.
        return row ? ToInt(RoundHalfToEven(static_cast<double>(row->Rate * 10))) * 10 : 0;
    };
    const Badge& badge = Raised();
    const bool atTop = !TableBadgeStar::Instance().ContainsKey(badge.Stars + 1);
    BadgeLook::SetBadgeItem(Ui("FR_Before"), badge);
    BadgeLook::SetBadgeItem(Ui("FR_After"), Badge(badge.ID, badge.TableID, badge.LevelExp(), badge.Stars + 1));
    BadgeLook::SetBadgeItem(Ui("FR_Max"), badge);
    Ui("FR_Runes").Show(!atTop);
    Ui("FR_Max").Show(atTop);
    // The text uses only its second argument; the 0 merely fills the first place.
    Ui("LB_Value1").Text(Kit::Words("属性成长率 + [ffd800]{1}%[-]", 0, growth(badge.Stars)));
    Ui("LB_Value2").Show(!atTop).Text(Format(" + {0}%", growth(badge.Stars + 1)));
    Ui("BT_StarMax").Show(atTop);
    Ui("BT_StarUp").Show(!atTop);
    Ui("LB_Condition").Show(!atTop);
}

void BadgeStarPage::RefreshStarUpSelectedItems()
{
    const BadgeList chosen = Chosen();
    Kit::FillRows(Ui("FR_Material"), static_cast<int>(Limit()),
        [&](View slot, int place) { ShowMaterialSlot(slot, chosen, place); });
    Ui("LB_Condition/LB_Num").Text(Format("{0}/{1}", static_cast<int>(chosen.size()), static_cast<int>(Limit())));
    // Stars need the full cost: at 2/3 the button stays disabled, at 3/3 it opens. Toggle() keeps
    // the count from going beyond it.
    Ui("BT_StarUp").Enable(chosen.size() == Limit());
}
