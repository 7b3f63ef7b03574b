/*
 * Fills in what a shareable show needs and reacts to its buttons. BindButtons prepares the buttons
 * and, while sharing is on, the signature that lies on the screen itself and not in the show.
 * ClickedShare hides the buttons for the picture and reports the share to the server. The reward
 * and signature helpers work on views handed to them, so other screens can use them too.
 */
#include "screens/tips/levelup/UI_LevelUp.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerProfile.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/widget/PictureWidget.h"
#include "net/NetManager.h"
#include "net/requests/ProfileRequests.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "screens/tips/levelup/Sharing.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "tables/ClientConfigTables.h"
#include "tables/LanguageTables.h"
#include "ui/kit/Boxes.h"
#include "util/Device.h"

void Sharing::ShowReward(View button)
{
    constexpr int kTiersRow = 11010, kEarns = 20165;
    enum { kFirstShares, kFirstReward, kLaterShares, kLaterReward };
    // In the order of the enum above. These stand where the table has no row or too few parts;
    // extra parts are ignored, and one that isn't a number counts as 0.
    int tiers[] = { 1, 5, 3, 100 };
    if (const auto row = TableClientConfig::Instance().GetData(kTiersRow)) {
        const std::vector<std::string> parts = Text::Split(row->value, ",");
        for (size_t i = 0; i < std::min(parts.size(), std::size(tiers)); ++i) {
            tiers[i] = NumberOr(parts[i], 0);
        }
    }
    const int shared = PlayerDaily::Instance().today_share_pic_times;
    const bool first = shared < tiers[kFirstShares];
    // With the values above, the first share of the day earns 5 with the diamond icon. After 1, 2
    // or 3 shares the next earns 100 with the coin icon; after 4 the reward is hidden.
    const bool earns = first || shared <= tiers[kLaterShares];
    button["Label_des"].Show(earns).Text(Kit::Words(kEarns, tiers[first ? kFirstReward : kLaterReward]));
    button["Sprite"].Show(earns).Picture(first ? "icon-diamond" : "icon-coin");
}

void Sharing::EncodeQR(View sign)
{
    constexpr int kCodeSize = 256;
    constexpr std::string_view kCodePicture = "share-code";
    const PlayerProfile& player = PlayerProfile::Instance();
    sign["game_icon"].Picture(TableMutiLanguage::SpriteOf("title"));
    sign["Label_playername"].Literal(player.Name);
    // Without a link there is nothing to encode, so the whole code is hidden and its picture left
    // alone.
    if (sign["QR"].Show(!player.ShareUrl.empty()).Shown()) {
        // Stored under its name first, since the widget asks for it by that name.
        Pictures::Instance().Put(kCodePicture, Util::EncodeQRCode(player.ShareUrl, kCodeSize, kCodeSize));
        sign["TextureQR"].Get<PictureWidget>()->SetPicture(kCodePicture);
    }
}

void CelebrationShow::BindButtons(std::string logPoint)
{
    Ui("BT_OK").Show().Click([this] { Finish(); });
    Sharing::ShowReward(Ui("BT_Share").Hide().Click([this, logPoint] { ClickedShare(logPoint); }));
    if (GameDefines::OPEN_SHARE) {
        AudioManager::Instance().play(AudioFile::leg02);
        Sharing::EncodeQR(Owner<UI_LevelUp>().Ui("Sign").Show());
    }
}

void CelebrationShow::ClickedShare(std::string_view logPoint)
{
    constexpr int kOfScreen = 1;
    // Shows that pass no log point are shared without a log entry.
    if (!logPoint.empty()) {
        NetManager::RequestUploadLog(logPoint);
    }
    // Keeps both buttons out of the picture. Afterwards only BT_OK comes back, so the show can
    // still be finished.
    const auto before = [okay = Ui("BT_OK"), share = Ui("BT_Share")] {
        okay.Hide();
        share.Hide();
    };
    ThirdPlatformSDKManager::Instance().ShardScreenPng(
        before, [okay = Ui("BT_OK")] { okay.Show(); }, [] { NetManager::SharePicSuccess(kOfScreen); });
}
