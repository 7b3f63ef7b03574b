/*
 * Fills the sign with the game's title, the player's name and a QR code of his share link,
 * provided sharing is switched on.
 */
#include "screens/social/cards/ShareSign.h"

#include "core/player/PlayerData.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/widget/PictureWidget.h"
#include "settings/GameDefines.h"
#include "tables/LanguageTables.h"
#include "ui/kit/View.h"
#include "util/Device.h"

void ShareSign::Set(bool open)
{
    constexpr int kCodeSize = 256;
    constexpr std::string_view kCodePicture = "share-sign-code";
    const View sign(GetNode());
    // When closed, or with sharing off, the sign hides and its contents stay as they were.
    if (!sign.Show(open && GameDefines::OPEN_SHARE).Shown()) {
        return;
    }
    const PlayerData& player = PlayerData::Instance();
    sign["game_icon"].Show(!GameDefines::APPLE_AUDIT).Picture(TableMutiLanguage::SpriteOf("title"));
    sign["Label_playername"].Literal(player.Name);
    // Without a link there is nothing to encode, so the code's block is hidden.
    if (sign["QR"].Show(!player.ShareUrl.empty()).Shown()) {
        // The picture is stored under its name before the widget asks for that name.
        Pictures::Instance().Put(kCodePicture, Util::EncodeQRCode(player.ShareUrl, kCodeSize, kCodeSize));
        sign["TextureQR"].Get<PictureWidget>()->SetPicture(kCodePicture);
    }
}
