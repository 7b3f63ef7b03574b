/*
 * Keeps each player's letters with the goods in them, and lets him list, read, empty and delete
 * them. Mail::Send appends to the saved Mailbox and pushes the whole list to a player who is
 * online; SendMore and SendUntaken first take out an unopened letter of the same kind and put its
 * goods into the new one. ListMails also changes the box: there a letter becomes delivered, and
 * there surplus old ones are dropped. Goods taken are given at once, while their pop-up is
 * collected for a moment in the realm's Unpackings.
 */
#include "families/MailAnswers.h"
#include "standin/items/bag/BagCells.h"
#include "standin/social/chat/Mail.h"
#include "util/text/ServerText.h"

namespace {

struct KeptMail {
    void Keep(Keeper& keep) { keep(id, title, text, from, items, sent, read, taken, delivered); }

    // Mail::Send fills the fields from here to `sent` by position. Title, text and sender are all
    // strings, so swapping them would still compile and mix up the letters.
    int id = 0;
    std::string title, text, from;
    std::map<int, int> items;
    DateTime sent;
    bool read = false, taken = false;
    bool delivered = false; // he has been online since; until then `sent` waits
};

bool IsOutdated(const KeptMail& mail)
{
    constexpr int kDaysTold = 15;
    // A letter delivered on the 1st at noon is outdated after noon on the 16th. One that wasn't
    // delivered never is, however long its reader stays away.
    return mail.delivered && mail.sent.AddDays(kDaysTold) < ServerTime::Now();
}

struct Mailbox {
    static constexpr auto kSavedAs = "mailbox";
    void Keep(Keeper& keep) { keep(mails, lastId); }

    // The result points into `mails`, so it mustn't be used after a letter is added or erased.
    Maybe<KeptMail> Find(int id)
    {
        const auto found = std::ranges::find(mails, id, &KeptMail::id);
        return found == mails.end() ? nullptr : &*found;
    }

    std::vector<KeptMail> mails;
    // Never goes down, so the number of a deleted letter isn't given to another.
    int lastId = 0;
};

Rewards::Items ItemsOf(const KeptMail& mail)
{
    Rewards::Items items;
    for (const auto& [item, count] : mail.items) {
        items[item] = count;
    }
    return items;
}

/// An outdated letter isn't told. It is kept while there are few: the date may be wrong for an evening.
ActionParam ListMails(Player& player)
{
    constexpr int64_t kMostKept = 100;
    std::vector<KeptMail>& mails = player.State<Mailbox>().mails;
    for (KeptMail& mail : mails) {
        // The first listing while he is online restarts the letter's time, so the 15 days count
        // from when he could see it. `exchange` makes this happen once per letter.
        if (player.IsOnline() && !std::exchange(mail.delivered, true)) {
            mail.sent = ServerTime::Now();
        }
    }
    auto surplus = std::ssize(mails) - kMostKept;
    // With 103 letters of which 5 are outdated, the surplus is 3 and the first three outdated ones
    // go. The surplus is counted down only for outdated letters, so the others stay even beyond
    // 100. At a surplus of 0 or less nothing goes.
    std::erase_if(mails, [&](const KeptMail& mail) { return IsOutdated(mail) && surplus-- > 0; });
    ActionParam::List listed, taken;
    for (const KeptMail& mail : mails) {
        if (IsOutdated(mail)) {
            continue;
        }
        std::vector<std::string> rewards;
        for (const auto& [item, count] : Rewards::AsShown(ItemsOf(mail))) {
            rewards.push_back(Format("{0},{1}", item, count));
        }
        listed.push_back({ { "mail_id", mail.id }, { "title", mail.title }, { "msg", mail.text },
            { "mail_send_time", mail.sent }, { "mail_is_saw", mail.read },
            { "mail_rewards_str", Text::Join(rewards, ";") }, { "mail_from", mail.from } });
        taken.push_back({ { "mail_id", mail.id }, { "mail_hasGet", mail.taken } });
    }
    return { { "Children_1", listed }, { "Children_2", taken } };
}

/// What a player takes out of his letters, one after the other.
struct Unpacking {
    Rewards::Items items;
    // Tells a timer in PresentTogether whether another letter has been taken since it was started.
    int letters = 0;
};
struct Unpackings {
    std::map<int, Unpacking> byPlayer;
};

/// Friends' gifts are asked for one by one: one pop-up shows what comes in a row.
void PresentTogether(Player& player, const Rewards::Items& items)
{
    constexpr double kPause = 0.3;
    // The goods are his right away; only the pop-up waits.
    Rewards::Give(player, items);
    Unpacking& taken = player.realm.Passing<Unpackings>().byPlayer[player.id];
    Rewards::Add(taken.items, items);
    // Each letter starts its own timer with the count at that moment, and only the timer whose
    // count is still the latest shows anything. Letters taken at 0, 0.2 and 0.4 seconds have
    // timers at 0.3, 0.5 and 0.7; the first two see a higher count and do nothing, the third shows
    // all three letters' goods.
    player.realm.After(kPause, [&player, letters = ++taken.letters] {
        auto& byPlayer = player.realm.Passing<Unpackings>().byPlayer;
        if (const Unpacking& all = byPlayer[player.id]; all.letters == letters) {
            // `all` refers to the entry itself, so the pop-up has to be built before the entry is
            // erased. Erasing lets the next row start from nothing.
            player.Push(2031, Rewards::InPopUp(all.items));
            byPlayer.erase(player.id);
        }
    });
}

/// What doesn't fit the bag stays in its letter.
ActionParam TakeMailRewards(Call& call)
{
    Mailbox& box = call.Who().State<Mailbox>();
    BagCells cells(call.Who());
    Rewards::Items all;
    std::string given;
    for (const int id : ServerText::Numbers(call.Text("mail_id"))) {
        // The bag is asked last, so a letter that is missing or already emptied lays nothing in
        // it. An id that stands twice in the list counts once, because the first pass marks the
        // letter as taken.
        if (const Maybe<KeptMail> mail = box.Find(id); mail && !mail->taken && cells.LayAll(ItemsOf(*mail))) {
            mail->taken = mail->read = true;
            Rewards::Add(all, ItemsOf(*mail));
            given += ToText(id) + ",";
        }
    }
    // When not one letter could be emptied, the call is refused instead of showing an empty
    // pop-up.
    Require(!given.empty());
    PresentTogether(call.Who(), all);
    return { { "mail_id", given } };
}

ActionParam ReadMail(Call& call)
{
    Need(call.Who().State<Mailbox>().Find(call.Int("mail_id"))).read = true;
    return { { "mail_id", call.Int("mail_id") } };
}

void DeleteMails(Player& player, const std::vector<int>& ids)
{
    // Goods that are still in a letter go with it. Ids that aren't in the box are passed over.
    std::erase_if(
        player.State<Mailbox>().mails, [&](const KeptMail& mail) { return std::ranges::count(ids, mail.id) > 0; });
}

/// The letter that this one goes on from, if he hasn't opened it.
std::optional<KeptMail> TakeOutUnopened(Player& player, const Mail::Letter& next)
{
    std::vector<KeptMail>& mails = player.State<Mailbox>().mails;
    const auto found = std::ranges::find_if(mails, [&](const KeptMail& mail) {
        // A letter already emptied must not be found here, or its goods would be given out a
        // second time. One that was read keeps its goods to itself.
        return mail.title == next.title && mail.from == next.from && !mail.read && !mail.taken && !IsOutdated(mail);
    });
    if (found == mails.end()) {
        return {};
    }
    // Moved out before the erase, which would destroy it. From here on the caller holds the only
    // copy and has to send its goods on.
    KeptMail unopened = std::move(*found);
    mails.erase(found);
    return unopened;
}

void WelcomeByMail(Player& player)
{
    Mail::Send(player,
        { .title = "欢迎上云",
            .text = "绳子已经给你挂好了，抓紧就行。",
            .items = { { Rewards::kGold, 2000 }, { Rewards::kFreeDiamonds, 20 } } });
}

void FillVeteransMailbox(Player& player)
{
    player.State<Mailbox>().mails.clear(); // his welcome was long ago
    Mail::Send(player, { .title = "失物招领", .text = "谁的手套掉到云里了？条纹的，左手。", .from = "绵绵" });
    Mail::Send(player,
        { .title = "维护补偿",
            .text = "云昨晚睡过头了，这是它的一点心意。",
            .items = { { Rewards::kStamina, 30 }, { Rewards::kFreeDiamonds, 50 }, { 81112, 100 } } });
}

}

void Mail::Send(Player& player, const Letter& letter)
{
    if (player.IsInvented()) {
        return;
    }
    Mailbox& box = player.State<Mailbox>();
    KeptMail mail { ++box.lastId, letter.title, letter.text, letter.from, {}, ServerTime::Now() };
    for (const auto& [item, count] : letter.items) {
        mail.items[item] = count;
    }
    box.mails.push_back(std::move(mail));
    // The pushed list marks the letter as delivered. For a player who is offline it just lies in
    // the box until a listing while he is online.
    if (player.IsOnline()) {
        player.Push(2018, ListMails(player));
    }
}

void Mail::SendMore(Player& player, Letter letter)
{
    // The new letter keeps its own text and gets a new number and date. An unopened one with 500
    // gold and a new one with 300 become one with 800.
    if (const auto unopened = TakeOutUnopened(player, letter)) {
        Rewards::Add(letter.items, ItemsOf(*unopened));
    }
    Send(player, letter);
}

void Mail::SendUntaken(Player& player, std::string_view from, const Rewards::Items& untaken)
{
    if (untaken.Empty()) {
        return;
    }
    // The sender stays at its default and the title is fixed, because TakeOutUnopened recognizes
    // the earlier letter by these two.
    Letter letter {
        .title = "没领的奖励", .text = Format("你挣到却没领的奖励，都在这里：\n{0}", from), .items = untaken
    };
    if (const auto unopened = TakeOutUnopened(player, letter)) {
        const std::vector<std::string> lines = Text::Split(unopened->text, "\n");
        // Each source is named once. If the old text lists A, goods from B add a line, while more
        // goods from A leave the text as it is.
        letter.text = std::ranges::count(lines, from) > 0 ? unopened->text : Format("{0}\n{1}", unopened->text, from);
        Rewards::Add(letter.items, ItemsOf(*unopened));
    }
    Send(player, letter);
}

void AddMailAnswers(Answers& answers)
{
    answers.Add(2018, [](Call& call) { return ListMails(call.Who()); });
    answers.onAnswered[9998] += [](Call& call) { call.Push(2018, ListMails(call.Who())); };
    answers.Add(2020, TakeMailRewards);
    answers.Add(2021, ReadMail);
    answers.Add(2019, [](Call& call) -> ActionParam {
        DeleteMails(call.Who(), { call.Int("mail_id") });
        return { { "mail_id", call.Int("mail_id") } };
    });
    answers.Add(5050, [](Call& call) -> ActionParam {
        DeleteMails(call.Who(), ServerText::Numbers(call.Text("deleteMailList")));
        return { { "mail_id", call.Text("deleteMailList") } };
    });
    answers.onNewPlayer += WelcomeByMail;
    answers.onVeteran += FillVeteransMailbox;
}
