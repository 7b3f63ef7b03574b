/*
 * Fills in the parts of the interface that show a player: ranking cup, level bar, head, figure and
 * title. Each function takes the node or view to fill, looks up its row by id or score and writes
 * to children found by fixed names. An id without a row is handled by each function in its own
 * way: the title is hidden, the figure stays as it was and the head's frame is left alone. The
 * functions share no state, so they can be called in any order.
 */
#include "ui/widgets/PlayerLook.h"
#include "core/player/PlayerLevel.h"
#include "engine/widget/FrameAnimation.h"
#include "engine/widget/PictureWidget.h"
#include "engine/widget/Sprite.h"
#include "services/ResourceManager.h"
#include "tables/ClientConfigTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/role/RoleTables.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/HeadPicture.h"
#include "ui/widgets/UISkeldaDisplay.h"
#include "util/goods/ItemLook.h"
#include "util/text/FixedText.h"

namespace {

constexpr int kFirstTopCup = 14800; // above this score every 2000 points bring a new cup

std::string TopCup(int score)
{
    constexpr int kCups = 15;
    constexpr int kStep = 2000;
    // The division drops the remainder: 14801 gives cup 1, 16800 gives cup 2, and from 42800 on it
    // stays at 15. Scores must lie above kFirstTopCup, which the caller checks.
    return Format("cup_31_{0:00}", std::min(kCups, (score - kFirstTopCup) / kStep + 1));
}

}

namespace Util {

std::string GetIconByScore(int score)
{
    std::string icon;
    int inGrade = 0;
    // The count that comes along is not needed here and is dropped.
    GetPlayerRankScoreIcon(score, icon, inGrade);
    return icon;
}

void GetPlayerRankScoreIcon(int score, std::string& icon, int& score_out)
{
    const auto grade = TableChampionConfig::Instance().GetGradeByScore(score);
    icon = grade ? grade->grade_cup_icon : "";
    score_out = TableChampionConfig::Instance().GetStarCountByScore(score);
    // A score of exactly 14800 still has the table's cup. Above it only the icon is replaced; the
    // count in `score_out` remains the table's.
    if (score > kFirstTopCup) {
        icon = TopCup(score);
    }
}

void SetExpUI(View bar)
{
    const PlayerLevel& player = PlayerLevel::Instance();
    const LevelProgress progress = TableExp::Instance().ProgressAt(player.Level, player.Exp);
    bar["SP_EXPValue"].Get<Sprite>()->SetFillAmount(progress.Share());
    bar["LB_EXP"].Text(progress.Text());
    bar["LB_LV"].Number(player.Level);
    bar.Click([] { PlayerNews::Instance()->ShowExpInfo(); });
}

Maybe<Widget> SetPlayerIcon(Node& parent, std::string_view str_icon, int head_frame_id, int topPlayerLevel)
{
    constexpr size_t kLongestName = 20; // anything longer is a picture
    constexpr int kTopRanks = 100;
    const Maybe<Sprite> sprite = parent.Find("SP_Icon")->Get<Sprite>();
    const Maybe<PictureWidget> texture = parent.Find("SP_Icon/SP_Icon_Texture")->Get<PictureWidget>();
    // The length alone decides, so a sprite name of more than 20 characters would be treated as a
    // picture. Exactly one of the two widgets is enabled afterwards, which matters when the same
    // head is filled again for another player.
    const bool isPicture = str_icon.size() > kLongestName;
    texture->SetEnabled(isPicture);
    sprite->SetEnabled(!isPicture);
    if (isPicture) {
        texture->GetNode().GetOrAdd<HeadPicture>().Show(str_icon);
    } else {
        texture->SetPicture({});
        sprite->SetSpriteName(str_icon.empty() ? "portrait-nobody" : str_icon);
    }
    // Ids of zero and below mean no frame. They are sorted out before the cast, which would turn
    // -1 into a huge unsigned id.
    const auto frame = head_frame_id > 0 ? TableHeadFrame::Instance()[static_cast<uint32_t>(head_frame_id)] : nullptr;
    if (const auto rare = parent.Find("SP_Rare"); rare && frame) {
        SetItemIcon(*rare->Get<Sprite>(), frame->icon);
    }
    if (const auto rank = parent.Find("TotalRank")) {
        // Ranks 1 to 100 show the badge. For 101 the number is still written, but the node is
        // hidden.
        rank->SetActive(topPlayerLevel >= 1 && topPlayerLevel <= kTopRanks);
        if (topPlayerLevel > 0) {
            UIHelp::UpdateLabelText(rank, "Label_Num", ToText(topPlayerLevel));
        }
    }
    return isPicture ? Maybe<Widget>(texture) : Maybe<Widget>(sprite);
}

void SetPlayerSkelda(Node& parent, int clothesId, float posX, float posY, float scaleX, float scaleY)
{
    const auto clothes = TableRoleClothes::Instance()[static_cast<uint32_t>(clothesId)];
    const Maybe<Node> shown = parent.Child(0);
    // An unknown id keeps the present figure, and a figure whose name already begins with the
    // right one is not built again. This makes repeated calls with the same clothes cheap, but new
    // offsets or scales are then not applied either.
    if (!clothes || (shown && shown->Name().starts_with(clothes->skeldaName))) {
        return;
    }
    if (shown) {
        shown->Destroy();
    }
    const std::string path = ResourceManager::Instance().FormatPath(ResPath::Role, clothes->skeldaName);
    const Maybe<UISkeldaDisplay> display = parent.Get<UISkeldaDisplay>();
    display->CreateEffectEntity(path);
    display->SetLocalPosition({ posX, posY });
    display->SetLocalScale({ scaleX, scaleY });
}

void SetPlayerTitle(Maybe<Node> parent, int titleId)
{
    if (!parent) {
        return;
    }
    const auto title = TableTitle::Instance()[static_cast<uint32_t>(titleId)];
    parent->SetActive(title != nullptr);
    if (!title) {
        return;
    }
    if (parent->Find("LB_Name")) {
        UIHelp::UpdateLabelText(parent, "LB_Name", FixedText(title->TitleName));
    }
    // Two entries are needed, the kind and the name of the picture. With fewer, the title shows
    // its name only.
    if (title->Picture.size() < 2) {
        return;
    }
    const std::string& kind = title->Picture[0];
    if (kind == "1") {
        if (const auto animation = parent->Get<FrameAnimation>()) {
            // A node that showed a title of kind 2 before still has its animation, which must not
            // go on over the still picture.
            animation->SetEnabled(false);
        }
        SetItemIcon(*parent->Get<Sprite>(), title->Picture[1]);
    } else if (kind == "2") {
        constexpr float kRate = 8;
        FrameAnimation& animation = parent->GetOrAdd<FrameAnimation>();
        animation.SetPrefix(title->Picture[1]);
        animation.SetRate(kRate);
        animation.SetEnabled(true);
    }
}

}
