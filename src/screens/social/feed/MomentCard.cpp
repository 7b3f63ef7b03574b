/*
 * Fills the nodes of a post's card from its record: writer, text, pictures, likes and the first
 * lines said about it. The functions keep no state, so a card can be drawn again for another post
 * at any time. Names and contents go in through Literal or Defused, which keeps them apart from
 * the card's own markup. Taps on pictures and lines go to the caller's callbacks, while ShowWriter
 * handles the head itself.
 */
#include "screens/social/feed/MomentCard.h"

#include "core/player/PlayerProfile.h"
#include "engine/widget/Label.h"
#include "features/social/PhotoCache.h"
#include "net/requests/FriendRequests.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Players.h"
#include "ui/widgets/SyncPictureItem.h"
#include "util/text/StrangerText.h"
#include "util/text/TimeText.h"

namespace {

void ShowPostPictures(View card, const CricleOfFriendData& post, const Callback<const std::string&>& enlarge)
{
    constexpr size_t kCells = 3;
    constexpr float kTextWidth = 860, kCellStep = 124;
    const size_t count = std::min(kCells, post.Pictures.size());
    for (size_t fromRight = 0; fromRight < kCells; ++fromRight) {
        // Cells are numbered from the right, so two pictures put the second into Photo_0 and the
        // first into Photo_1, while Photo_2 gets an empty url and is hidden.
        const std::string url = fromRight < count ? post.Pictures[count - 1 - fromRight] : "";
        const View cell = card["Photo_" + ToText(fromRight)];
        MomentCard::ShowPicture(cell, url);
        cell.Click([url, enlarge] {
            // A tap does nothing while the cache has no picture for the url.
            if (const std::string picture = PhotoCache::Instance().Get(url); !picture.empty()) {
                enlarge(picture);
            }
        });
    }
    // The text gives up one step per picture: two leave 860 - 2 * 124 = 612.
    card["Content"].Get<Label>()->SetWidth(kTextWidth - kCellStep * static_cast<float>(count));
}

/// Short replies stand apart from the comments.
std::string Indented(const MomentLine& line)
{
    constexpr size_t kLetters = 40;
    const std::string text = MomentCard::LineText(line);
    // A reply is padded up to 40 letters, so one of 12 gets 28 spaces in front and one of 40 or
    // more gets none. A comment counts as 40 and is never padded.
    const size_t letters = line.Data.SubscriberId > 0 ? Text::Utf16Length(text) : kLetters;
    return std::string(kLetters - std::min(letters, kLetters), ' ') + text;
}

}

void MomentCard::Show(View card, const CricleOfFriendData& post, Callback<const std::string&> enlarge)
{
    constexpr int kLikeIt = 3200043;
    const int me = PlayerProfile::Instance().ID;
    ShowWriter(card["FR_Head"], post.UserId);
    card["LB_Name"].Literal(post.PlayerName);
    card["SP_Sex"].Picture(post.sex % 2 != 0 ? "icon_female" : "icon_male");
    card["CreateTime"].Text(Util::GetDateTime(post.CreateTime));
    card["Content"].Literal(post.Content);
    ShowPostPictures(card, post, enlarge);
    card["GiveALike"].Number(std::ssize(post.giveALikes));
    card["GiveALike/SP_Sign"].Picture(post.IsLikedBy(me) ? "friend-like" : "friend-unliked");
    card["observer"].Number(std::ssize(post.observers));
    card["BT_Report/SP_Del"].Show(post.UserId == me);
    card["BT_Report/SP_Report"].Show(post.UserId != me);
    // Only the names are defused; the colour tags around them must stay markup.
    card["otherNames"]
        .Show(!post.giveALikes.empty())
        .Text("[78CDFFFF]" + Defused(post.GetGiveALikeNames()) + "[-]" + Kit::Words(kLikeIt));
}

void MomentCard::ShowPreview(View card, const CricleOfFriendData& post, Callback<const MomentLine&> onLine)
{
    constexpr size_t kPreviewed = 2;
    const std::vector<MomentLine> lines = post.ReadChatDatas();
    for (size_t i = 0; i < kPreviewed; ++i) {
        const View line = card["Preview_" + ToText(i)].Show(i < lines.size());
        if (line.Shown()) {
            // The handler keeps its own copy of the line, because the vector ends with this call.
            line.Text(Indented(lines[i])).Click([onLine, tapped = lines[i]] { onLine(tapped); });
        }
    }
    card["expanded"].Show(lines.size() > kPreviewed).Text(Kit::Words("全部{0}条", lines.size()));
}

std::string MomentCard::LineText(const MomentLine& line)
{
    constexpr int kReply = 3200041, kComment = 3200042;
    return Kit::Words(line.Data.SubscriberId > 0 ? kReply : kComment, Defused(line.Name), Defused(line.ReplyName),
        Defused(line.Content));
}

void MomentCard::ShowWriter(View head, int userId)
{
    constexpr int kAsCard = 2, kNobody = 20414;
    const bool own = userId == PlayerProfile::Instance().ID;
    Kit::ShowHead(head, own ? Kit::OwnHead() : Kit::Head { .id = userId });
    // Id 0 has no profile to ask for, so a tap only says so. For the own head and for negative ids
    // no handler is set here.
    if (userId == 0) {
        head.Click([] { Kit::Say(Kit::Words(kNobody)); });
    } else if (!own && userId > 0) {
        head.Click([userId] { NetManager::RequestWatchOtherPlayerInfo(userId, "", kAsCard); });
    }
}

void MomentCard::ShowPicture(View cell, const std::string& url)
{
    // The cell may be drawn many times, so its picture item is added once and then used again.
    cell.Show(!url.empty())["Texture"].GetNode().GetOrAdd<SyncPictureItem>().InitData(url);
}
