#include "screens/social/cards/ShareSign.h"

#include "core/player/PlayerData.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/widget/PictureWidget.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "ui/kit/View.h"
#include "util/Device.h"

void ShareSign::Set(bool open)
{
    constexpr int kCodeSize = 256;
    constexpr std::string_view kCodePicture = "share-sign-code";
    const View sign(GetNode());
    if (!sign.Show(open && GameDefines::OPEN_SHARE).Shown()) {
        return;
    }
    const PlayerData& player = PlayerData::Instance();
    const LanguageType language = GameConfige::languageType;
    sign["game_icon"]
        .Show(!GameDefines::APPLE_AUDIT)
        .Picture(language == LanguageType::中文简体  ? "title_CN"
                : language == LanguageType::中文正體 ? "title_TW"
                                                     : "title_EN");
    sign["Label_playername"].Literal(player.Name);
    if (sign["QR"].Show(!player.ShareUrl.empty()).Shown()) {
        Pictures::Instance().Put(kCodePicture, Util::EncodeQRCode(player.ShareUrl, kCodeSize, kCodeSize));
        sign["TextureQR"].Get<PictureWidget>()->SetPicture(kCodePicture);
    }
}
