/*
 * Runs the advert pop-ups of events. At each opening the base class looks up the current event's
 * poster, keeps it in showGiftConfig and hands it to the subclass's ShowView, which spreads its
 * words and pictures over its own layout. Without a poster the period is hidden, ShowView is
 * skipped, and the go and refuse buttons do nothing. IsShow answers beforehand whether a poster
 * exists and is still wanted.
 */
#include "screens/events/adverts/PopAdverts.h"

#include "core/player/PlayerPurchases.h"
#include "net/requests/ProfileRequests.h"
#include "screens/events/activity/views/ActivityPages.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"

namespace {

Maybe<const DataEvent15ShowGift> PosterOf(int eventType)
{
    const auto entry = TableMainActivity::Instance().GetCurData(eventType);
    return entry ? TableEvent15ShowGift::Instance().getConfig(entry->TypeId, entry->Group) : nullptr;
}

bool IsPosterWanted(const DataEvent15ShowGift& poster)
{
    // A poster for which no choice is stored counts as wanted.
    return PlayerPurchases::Instance().PopGiftDict.Get(poster.otherTypeId, true);
}

std::string PosterLine(const DataEvent15ShowGift& poster, size_t line)
{
    // A missing line gives empty text, which clears the label instead of leaving the layout's own
    // words.
    return line < poster.EventWeaponLB1.size() ? Kit::Words(poster.EventWeaponLB1[line]) : std::string();
}

void ShowPosterPicture(View sprite, const DataEvent15ShowGift& poster, size_t place)
{
    // A place without a picture hides its sprite, and the list is indexed only after that test.
    if (sprite.Show(place < poster.EventWeaponSP1.size()).Shown()) {
        sprite.Picture(poster.EventWeaponSP1[place]);
    }
}

}

bool UI_BasePopAdvertising::IsShow(int eventType)
{
    const auto poster = PosterOf(eventType);
    return poster && IsPosterWanted(*poster);
}

void UI_BasePopAdvertising::Initialize()
{
    Ui("SP_Close").Click([this] { Close(); });
    Ui("BT_GoTo").Click([this] { onClickGo(); });
    Ui("BT_Refuse").Click([this] { onClickChecked(); });
}

void UI_BasePopAdvertising::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    ScreenBase::OnPanelOpen(param);
    // The poster must be set before ShowTick, which reads it.
    showGiftConfig = PosterOf(GetEventType());
    ShowTick();
    Ui("LB_Time").Show(showGiftConfig != nullptr);
    if (showGiftConfig) {
        ShowPeriod();
        ShowView(*showGiftConfig);
    }
}

void UI_BasePopAdvertising::ShowPeriod()
{
    const auto [entry, start, end] = TableMainActivity::Instance().GetCurEvent(GetEventType());
    // The result reads like 3月5日10点-3月12日10点; minutes are left out.
    Ui("LB_Time/LB_Time")
        .Text(Kit::Words("{0}月{1}日{2}点-{3}月{4}日{5}点", start.Month(), start.Day(), start.Hour(), end.Month(),
            end.Day(), end.Hour()));
}

// The tick means "do not show again", so it appears when the poster is not wanted.
void UI_BasePopAdvertising::ShowTick() { Ui("SP_Gou").Show(showGiftConfig && !IsPosterWanted(*showGiftConfig)); }

/// The opposite of the player's last choice; without one the server decides.
void UI_BasePopAdvertising::onClickChecked()
{
    if (showGiftConfig) {
        Send([this, type = showGiftConfig->otherTypeId] {
            const bool show = !PlayerPurchases::Instance().PopGiftDict.Get(type, false);
            // The tick is redrawn in the answer's callback, not at the click.
            NetManager::ChangeSettings(type, show, { this, [this](const auto&) { ShowTick(); } });
        });
    }
}

void UI_BasePopAdvertising::onClickGo()
{
    if (showGiftConfig) {
        Util::SkipCommonFunction(showGiftConfig->JumpId);
    }
}

void UI_EventActivityPop::ShowView(const DataEvent15ShowGift& config)
{
    // The picture's name decides the kind: a "Pet" prefix selects the beast's sprite, anything
    // else the weapon's. Only the sprite in use gets the picture, and only a weapon glitters.
    const bool isBeast = config.EventWeapon.starts_with("Pet");
    Ui("LB_Name").Text(Kit::Words(config.EventWeaponLB2));
    Ui("LB_Tips").Text(PosterLine(config, 0));
    Ui("LB_Tips (1)").Text(PosterLine(config, 1));
    Ui("SP_BeastIcon").Show(isBeast);
    Ui("SP_WeaponIcon").Show(!isBeast);
    Ui(isBeast ? "SP_BeastIcon" : "SP_WeaponIcon").Picture(config.EventWeapon);
    if (!isBeast) {
        ActivityPages::ShowGlitter(Ui("SP_WeaponIcon"), config.ItemId);
    }
    Ui("Bg/SP_Bg").Picture(config.EventWeaponBg);
    ShowPosterPicture(Ui("SP_Effect1"), config, 0);
    ShowPosterPicture(Ui("SP_Effect2"), config, 1);
}

void UI_PopAdvertisingLimitHero::ShowView(const DataEvent15ShowGift& config)
{
    constexpr size_t kCards = 3, kNamePrefix = 4; // "Hero20019"
    constexpr int kBestPlainQuality = 5;
    Ui("LB_Title").Text(PosterLine(config, 0));
    Ui("LB_Title2").Text(PosterLine(config, 1));
    ShowPosterPicture(Ui("SP_Title"), config, 0);

    // Here the background field holds a list of hero pictures separated by commas, of which the
    // first three at most become cards.
    std::vector<std::string> heroes = Text::Split(config.EventWeaponBg, ",", true);
    heroes.resize(std::min(heroes.size(), kCards));
    Kit::Fill(Ui("FR_Show"), std::move(heroes), [&config](View card, const std::string& picture) {
        // The id is what follows the prefix: "Hero20019" gives 20019. A name of four characters or
        // fewer has no digits to read and gives 0.
        const int id = picture.size() > kNamePrefix ? NumberOr(picture.substr(kNamePrefix)) : 0;
        const auto animal = TableAnimals::Instance().GetData(id);
        card["SP_Animal"].Picture(picture);
        // Quality 6 and above takes "pai2", 5 and below "pai". An id without an animal falls back
        // to the poster's own picture and an empty name.
        card["SP_Bg"].Picture(!animal ? config.EventWeapon : animal->quality > kBestPlainQuality ? "pai2" : "pai");
        card["LB_Name"].Text(animal ? Kit::Words(animal->name_id) : "");
    });
}

void UI_PopAdvertisingForest::ShowView(const DataEvent15ShowGift& config)
{
    Ui("SP_PropIcon").Picture(config.EventWeaponBg);
    Ui("LB_PropName").Text(PosterLine(config, 0));
    Ui("LB_PropDes").Text(PosterLine(config, 1));
}

void UI_PopAdvertisingWish::ShowView(const DataEvent15ShowGift& config)
{
    Ui("SP_WeaponIcon").Picture(config.EventWeaponBg);
}
