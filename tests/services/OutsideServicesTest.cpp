/*
 * Checks how the game deals with services outside its own server: place lookup, content checks,
 * tracking, pictures, bundles, and the phone's photos, reminders and shares. Several tests start a
 * small HTTP server, point a setting or a table row at it and count or shape its replies; others
 * send the messages the phone would send. Most care about the bad case: a missing address, an
 * error status, a wrong checksum or a path that leads out of its folder must not change the
 * player's data or leave a load hanging.
 */
#include "app/GameRoot.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerWallet.h"
#include "engine/host/Phone.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/storage/Zip.h"
#include "engine/widget/PictureWidget.h"
#include "net/requests/ProfileRequests.h"
#include "net/services/PetsShopService.h"
#include "net/services/UserPetsShopProxy.h"
#include "platform/AlbumCamera.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QoNotificationManager.h"
#include "platform/ShareManager.h"
#include "services/DownloadAssetBundle.h"
#include "services/MD5Utils.h"
#include "services/pictures/TextureLoadManger.h"
#include "settings/GameConfige.h"
#include "settings/ItemSettings.h"
#include "standin/HttpServer.h"
#include "standin/role/Place.h"
#include "tables/modes/ModeShopTables.h"
#include "tests/journey/Journey.h"
#include "util/OwnCity.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

class ServicesJourney : public Journey {
protected:
    static std::string StandInAddress() { return Variables::GetText("ContentAddress"); }
};

TEST_F(ServicesJourney, ThePlaceIsLookedUpOnlyWithAnAddressAndThenRemembered)
{
    StartAsVeteran();
    PlayerProfile& player = PlayerProfile::Instance();
    player.IP = "language";
    player.Province.clear();
    GameRoot::InitLocateInfo();
    // No address is set yet, so even after this long wait the province has to be empty.
    Wait(17);
    EXPECT_EQ(player.Province, "");

    for (const char* setting : { "location_address", "translation_address", "free_translation_address" }) {
        Variables::Set(setting, StandInAddress());
    }
    Ignore(2077);
    Ignore(2203);
    GameRoot::InitLocateInfo();
    // The place is kept as country and city with a comma between them; the steps below replace
    // each half on its own.
    WaitUntil("the place", [&] { return player.Province == "云之国,绳子镇"; });

    const int language = Preferences::GetInt("language", -1);
    GameRoot::SetCountry("天空");
    GameRoot::TranslateLocateInfo("Nowhere", true);
    // Only this name yields a city; the one before it must neither disturb the result nor cause a
    // second report to the server.
    GameRoot::TranslateLocateInfo("Ropetown", true);
    WaitUntil("the city", [&] { return player.Province == "天空,绳子镇"; });
    Wait(1);
    EXPECT_EQ(Asked(2203), 1);
    EXPECT_EQ(Preferences::GetInt("language", -1), language);
    player.Province.clear();
    GameRoot::InitLocateInfo();
    // No wait stands between the call and this check, so the place must come from what was
    // remembered and not from a new lookup.
    EXPECT_EQ(player.Province, "天空,绳子镇");
}

TEST_F(ServicesJourney, APlaceIsShownOnlyOnceItIsKnownAndWhileItsOwnerAllowsThat)
{
    StartAsVeteran();
    // Asks the server for the place, since what others see is decided there and not by the
    // client's own province.
    const auto seenByOthers = [this] {
        std::string place;
        OnServer([&](Player& him) { place = PlaceOf(him); });
        return place;
    };
    EXPECT_EQ(PlayerProfile::Instance().Province, "");
    EXPECT_EQ(seenByOthers(), "");
    Open(UIID_Setting);
    Tap("BT_Postition");
    // Two taps bring the switch back to where it began; the third one, further down, turns it off.
    Tap("BT_Postition");
    NetManager::ReqeustUpdatePrivence("云之国,绳子镇");
    Wait(1);
    EXPECT_EQ(seenByOthers(), "云之国,绳子镇");
    // His own city is the part after the comma.
    EXPECT_EQ(Util::OwnCity(), "绳子镇");
    Tap("BT_Postition");
    EXPECT_EQ(seenByOthers(), "");
    EXPECT_EQ(Util::OwnCity(), "绳子镇") << "he still reads it himself";
    Restart();
    // The switch was off before the restart and has to be read back that way.
    EXPECT_FALSE(GameConfige::PROVINCE_ENABLE);
}

TEST_F(ServicesJourney, OnlyAVerdictBlocksContent)
{
    StartAsVeteran();
    // The same word is blocked in a text or in pictures, but a form that doesn't match isText
    // passes, and so does everything when the check itself can't be reached.
    for (const auto& [page, form, isText, expected] : { std::tuple { "/moderate", "content=hello", true, "passed" },
             { "/moderate", "content=badword", true, "blocked" }, { "/moderate", "images=badword", false, "blocked" },
             { "/moderate", "images=badword", true, "passed" }, { "/gone", "content=badword", true, "passed" } }) {
        std::string outcome;
        // The callbacks append, so if both ran before the check the outcome would read as two
        // words and fail.
        GameRoot::PostCheckContentSafe(
            StandInAddress() + page, form, isText, [&] { outcome += "passed"; }, [&] { outcome += "blocked"; });
        WaitUntil("the verdict", [&] { return !outcome.empty(); });
        EXPECT_EQ(outcome, expected) << page << form;
    }
}

TEST_F(ServicesJourney, EventsThatWereNotTakenGoWithTheNextBatch)
{
    StartAsVeteran();
    std::atomic<int> posts = 0;
    std::string taken;
    const HttpServer service([&](const HttpServer::Request& request) {
        // Stored before posts is raised, so whoever sees a count of 2 finds the second body here.
        taken = request.body;
        // The first batch is turned away with 503; its events must then show up in the second.
        return HttpServer::Reply { .status = ++posts == 1 ? 503 : 200 };
    });
    Variables::Set("tracking_address", service.Address());
    Preferences::DeleteKey("TADistinctID"); // the device's first start
    QoDataAnalyticsManager& analytics = QoDataAnalyticsManager::Instance();
    analytics.InitTA();
    analytics.LogIn(77);
    analytics.TATrack("levelup");
    WaitUntil("two batches", [&] { return posts == 2; }, 30);
    // Each request overwrites the last body, so all three texts have to be in the second batch
    // alone.
    EXPECT_THAT(
        taken, testing::AllOf(HasSubstr("device_active"), HasSubstr("levelup"), HasSubstr(R"("account_id":"77")")));
}

TEST_F(ServicesJourney, AChangedPictureIsFetchedAndAFalseOneRefused)
{
    StartAsVeteran();
    // A copy, so the new address, checksum and name given below don't reach the table.
    DataTextureMainAsset row = *TableTextureMainAsset::Instance().GetData(1);
    const std::string file = Files::DataRoot() + "/PackTexture/poster-duel.png";
    // Drops the loaded picture, so that the old file written next is really looked at.
    TextureLoadManger::Instance().UnLoad(row);
    Files::Write(file, AsText(Image::Blank(2, 2).ToPng())); // last week's
    Open(UIID_Setting);
    Tap("BT_Notice");
    Wait(1);
    Shot("poster");
    EXPECT_NE(At("NoticeNew/Poster").Get<PictureWidget>()->Picture(), "");
    // The file on disk has been replaced: its checksum is now the one the table's row asks for.
    EXPECT_EQ(MD5Utils::Encrypt(AsBytes(*Files::Read(file))), row.MD5);

    bool delivered = false;
    std::atomic<int> asked = 0;
    const HttpServer forger([&](const HttpServer::Request&) {
        ++asked;
        return HttpServer::Reply { .body
            = std::string(AsText(Zip::Write({ { "poster-duel.png", Image::Blank(3, 3).ToPng() } }))) };
    });
    row.TextureUrl = forger.Address();
    // The archive's picture doesn't match this checksum, so each download is refused and tried
    // again.
    row.MD5 = std::string(32, '0');
    TextureLoadManger::Instance().Load(row, [&] { delivered = true; });
    // Long enough for all the tries, and for a seventh to show if there were one.
    Wait(85);
    EXPECT_EQ(asked, 6); // the first try and five more
    // A name that climbs out of the picture folder is refused with an error before anything is
    // delivered.
    row.TextureName = "../settings";
    TextureLoadManger::Instance().Load(row, [&] { delivered = true; });
    EXPECT_THAT(Errors(), HasSubstr("no name"));
    EXPECT_FALSE(delivered);
}

TEST_F(ServicesJourney, AnErrorPageIsNeitherBulletinNorAvatar)
{
    StartAsVeteran();
    constexpr int kChangeIcon = 2025;
    // A reference, so it follows each change; the copy taken below keeps the text to compare with.
    const std::string& bulletin = PlayerProfile::Instance().bulletinContent;
    GameRoot::RefreshServerBulletin();
    WaitUntil("the bulletin", [&] { return !bulletin.empty(); });

    const HttpServer host([](const HttpServer::Request& request) {
        const bool isThere = request.path.ends_with("me.png");
        return HttpServer::Reply { .status = isThere ? 200 : 404,
            .body = std::string(AsText(Image::Blank(8, 8).ToPng())) };
    });
    const std::string before = bulletin;
    Variables::Set("ContentAddress", host.Address());
    GameRoot::RefreshServerBulletin();
    GameRoot::SetIconFromUrl(host.Address() + "/gone.png");
    Wait(2);
    EXPECT_EQ(bulletin, before);
    // The icon is announced to the server only after a good download, so a missing picture causes
    // no request.
    EXPECT_EQ(Asked(kChangeIcon), 0);
    GameRoot::SetIconFromUrl(host.Address() + "/me.png");
    WaitUntil("the avatar", [&] { return Asked(kChangeIcon) == 1; });
}

TEST_F(ServicesJourney, APickedPhotoComesOnlyFromTheDataFolder)
{
    StartAsVeteran();
    int photos = 0;
    AndroidAlbumCamera::Instance().selected_texture_callback = [&](const Image&) { ++photos; };
    Files::Write(Files::DataRoot() + "/photo.png", AsText(Image::Blank(8, 8).ToPng()));
    Phone::Instance().Receive("OnPhotoPick", "photo.png");
    // This path starts in the data folder but leaves it through the two dots, so it adds no photo
    // and leaves an error.
    Phone::Instance().Receive("OnPhotoPick", Files::DataRoot() + "/../photo.png");
    Wait(1);
    EXPECT_EQ(photos, 1);
    EXPECT_THAT(Errors(), HasSubstr("can't be read"));
}

TEST_F(ServicesJourney, AFestivalLoadEndsEvenWithoutItsBundles)
{
    StartAsVeteran();
    DownloadAssetBundle& bundles = DownloadAssetBundle::Instance();
    const auto load = [&] {
        bool loaded = false;
        bundles.StartDownLoadFestival([&] { loaded = true; });
        WaitUntil("the festival", [&] { return loaded; });
    };
    // There is no bundle folder yet; the callback has to run all the same, or whoever waits for
    // the festival would never go on.
    load();
    EXPECT_THAT(Errors(), HasSubstr("ANDROID"));

    // The manifest lists two bundles, and the second leads out of the folder. It must only leave
    // an error, while the first still loads.
    const std::string folder = Files::DataRoot() + "/AssetsBundles/ANDROID/", manifest = "atlas/festival ../gone\n";
    Files::Write(
        folder + "ANDROID", AsText(Zip::Write({ { "AssetBundleManifest", Bytes(manifest.begin(), manifest.end()) } })));
    Files::Write(folder + "atlas/festival",
        AsText(Zip::Write({ { "Atlas_Festival/lantern.png", Image::Blank(6, 8).ToPng() } })));
    load();
    EXPECT_THAT(Errors(), HasSubstr("../gone"));
    // The picture was written 6 wide and 8 high, so the height shows that it came from this
    // bundle.
    EXPECT_EQ(Pictures::Instance().Measure("lantern").size.y, 8);
    bundles.UnloadFestival();
    EXPECT_FALSE(Pictures::Instance().Exists("lantern"));
}

TEST_F(ServicesJourney, TheShopsReminderIsItsNextRefresh)
{
    StartAsVeteran({ .clock = "2027-01-04 22:00" });
    Dict<std::string, int> seconds;
    Phone::Instance().Answer("ScheduleNotification", [&](const Phone::Arguments& reminder) {
        // The first argument is the reminder's id and the third its delay in seconds.
        seconds.Set(reminder[0], std::stoi(reminder[2]));
        return "";
    });
    GameConfige::Notice_Shop = true;
    QoNotificationManager::Instance().RefreshNotification(true);
    // From 22:00 two hours lead to midnight. The margins leave room for the time the start takes.
    EXPECT_NEAR(seconds.Get("3"), 2 * 3600, 60);
    EXPECT_NEAR(seconds.Get("7"), 3 * 86400, 2);
    // The handler above refers to a local of this test, so it is replaced before that local goes
    // away.
    Phone::Instance().Answer("ScheduleNotification", [](const Phone::Arguments&) { return ""; });
}

TEST_F(ServicesJourney, RemindersArePlannedWhileASwitchAsksForThem)
{
    StartAsVeteran();
    int planned = 0;
    Phone::Instance().Answer("ScheduleNotification", [&](const Phone::Arguments&) {
        ++planned;
        return "";
    });
    const auto leave = [&] {
        // Counts each leave on its own, since the handler keeps adding to the same number.
        planned = 0;
        GameRoot::Root()->OnAppPause(true);
        GameRoot::Root()->OnAppPause(false);
        return planned;
    };
    EXPECT_GT(leave(), 0);
    Open(UIID_Setting);
    for (const auto* notice : { "BT_ShopMessage", "BT_ChestMessage", "BT_MissionMessage", "BT_TicketMessage" }) {
        // A tap toggles, so a switch that is already off must be left alone or it would be turned
        // on.
        if (Shows(Format("{0}/FR_Open", notice))) {
            Tap(notice);
        }
    }
    EXPECT_EQ(leave(), 0);
    // One switch is enough to have reminders planned again.
    Tap("BT_ChestMessage");
    EXPECT_GT(leave(), 0);
    Errors(); // the publisher's service is asked for an update at each return
    Phone::Instance().Answer("ScheduleNotification", [](const Phone::Arguments&) { return ""; });
}

TEST_F(ServicesJourney, AShareCountsOnceThePlayerIsBackUnlessHeCancelled)
{
    StartAsVeteran();
    int shared = 0;
    // kNever only has to differ from the other two: neither branch below matches it, so no cancel
    // is sent.
    constexpr float kNever = 1, kBefore = 0, kAfter = 0.4f;
    for (const float cancels : { kNever, kBefore, kAfter }) { // seconds after the return
        ShareManager::Instance().SetShareAfterAction([&] { ++shared; });
        GameRoot::Root()->OnAppPause(true);
        if (cancels == kBefore) {
            Phone::Instance().Receive("OnNativeShareCancel", "");
        }
        GameRoot::Root()->OnAppPause(false);
        if (cancels == kAfter) {
            Wait(kAfter);
            Phone::Instance().Receive("OnNativeShareCancel", "");
        }
        Wait(1);
        // Only the first round counts. The total stays 1 through the others, as a cancel still
        // works before the return and 0.4 seconds after it.
        EXPECT_EQ(shared, 1);
    }
    for (const float away : { 0.2f, 0.4f }) { // he cancels twice, and the first time nobody tells
        ShareManager::Instance().SetShareAfterAction([&] { ++shared; });
        GameRoot::Root()->OnAppPause(true);
        GameRoot::Root()->OnAppPause(false);
        // When the cancel comes, 0.6 seconds have passed since the first return and 0.4 since the
        // second, so a count left over from the first share could slip in.
        Wait(away);
    }
    Phone::Instance().Receive("OnNativeShareCancel", "");
    Wait(1);
    EXPECT_EQ(shared, 1);
    Errors(); // the publisher's service is asked for an update at each return
}

TEST_F(ServicesJourney, ThePetsShopAsksForThePriceOfOne)
{
    StartAsVeteran();
    LoadText(TablePetsShopItem::Instance(), "id\tname\titem\tprice\ttype\trate\tcount\n1\t0\t0\t100\t0\t0\t1\n");
    Ignore(2550);
    // The start may have sent such requests already, so only the difference counts.
    const int before = Asked(2550);
    PlayerWallet::Instance().Money = 0;
    // One short of the row's price of 100.
    PlayerBag::Instance().goodsCountDic.Set(GameDefines::HairItemId, 99);
    PetsShopService::BuyThing({ 1, 5 }, 1);
    PlayerBag::Instance().goodsCountDic.Set(GameDefines::HairItemId, 200);
    PetsShopService::BuyThing({ 1, 0 }, 1);
    PetsShopService::RefreshShopList(true);
    // 200 covers one piece at 100 but not three at 300; the client compares only the price of one
    // and sends the request.
    PetsShopService::BuyThing({ 1, 5 }, 3); // the server checks the sum
    Wait(1);
    EXPECT_EQ(Asked(2550), before + 1);
}

TEST_F(ServicesJourney, AFolderIsPackedWithAllBelowIt)
{
    const std::string folder = Files::DataRoot() + "/poster", archive = folder + ".zip";
    Files::Write(folder + "/large/poster.png", "pixels");
    // Stops here on failure, since the next line reads the archive without asking whether it
    // exists.
    ASSERT_TRUE(TextureLoadManger::CreateZip(folder, archive));
    const auto entries = Zip::Read(AsBytes(*Files::Read(archive)));
    ASSERT_TRUE(entries && entries->size() == 1);
    // Names are relative to the packed folder, so its own name, poster, isn't part of the entry.
    EXPECT_EQ(entries->front().name, "large/poster.png");
    EXPECT_EQ(AsText(entries->front().bytes), "pixels");
    EXPECT_FALSE(TextureLoadManger::CreateZip(folder + "-gone", archive));
}
