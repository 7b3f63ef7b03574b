#include "features/ranks/EOtherRankType.h"
#include "features/social/ChatManager.h"
#include "features/social/chat/Chat.h"
#include "standin/account/Presence.h"
#include "standin/social/feed/Moments.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"

class PresenceJourney : public Journey {
protected:
    // Sends one request as the asker and returns a list from the answer; most lists here come
    // under the default name, and the one around the world boss under "arr".
    static ActionParam::List ListFor(
        OtherPlayer& asker, int action, const ActionParam& fields = {}, std::string_view name = "Children_1")
    {
        return asker.Ask(action, fields).value().GetList(name);
    }
};

TEST_F(PresenceJourney, WhoIsShownAsAwayDoesNothingBeforeOthers)
{
    StartAsVeteran({ .clock = "2027-01-10 23:45" }); // the guild war has ended at 22:00
    OtherPlayer bob(*this, "bob"); // of the same guild
    std::set<int> away;
    const auto expectAbout = [&](const char* where, const ActionParam::List& people, std::string_view id) {
        // An empty list would pass the loop below without having checked anything.
        EXPECT_FALSE(people.empty()) << where;
        for (const ActionParam& person : people) {
            EXPECT_FALSE(away.contains(NumberOf(person, id))) << where << ": " << NumberOf(person, id);
        }
    };
    OnServer([&](Player& me) {
        // The truth is taken from the realm itself, before bob asks for the first list, so that
        // the lists are measured against something other than themselves.
        for (const Player& each : me.realm.Players()) {
            if (!Presence::IsAbout(each)) {
                away.insert(each.id);
            }
        }
        for (const Moments::Post& post : me.realm.State<Moments::Board>().posts) {
            EXPECT_FALSE(away.contains(post.author));
            for (const auto* responses : { &post.likes, &post.lines }) {
                EXPECT_TRUE(std::ranges::none_of(*responses, [&](auto& each) { return away.contains(each.writer); }));
            }
        }
    });
    for (const ActionParam& member : ListFor(bob, 2165)) {
        // Two truths are compared, so this fails both for somebody away who is shown online and
        // for somebody present who is shown offline.
        EXPECT_EQ(NumberOf(member, "bOnline") == 0, away.contains(NumberOf(member, "user_id")));
    }
    for (const ActionParam& each : ListFor(bob, 2010)) {
        EXPECT_EQ(NumberOf(each, "b_online") == 0, away.contains(NumberOf(each, "id")));
    }
    for (const Ptr<Chat>& line : ChatManager::Instance().GetChats(EChatChannel::World)) {
        const auto said = line->As<ChatPlayer>();
        // Lines that aren't a player's give a null here and are passed over.
        EXPECT_FALSE(said && away.contains(said->RoleID)) << line->Content();
    }
    expectAbout("the street of the modes", ListFor(bob, 6009), "userId");
    expectAbout("a red packet", ListFor(bob, 2053, { { "packet_id", 1 } }), "user_id");
    expectAbout("the guild's wishes", ListFor(bob, 2301), "userid");
    expectAbout("around the world boss", ListFor(bob, 5040, {}, "arr"), "UserId");
    const ActionParam::List war = ListFor(bob, 2504);
    expectAbout("the guild war", war, "attackUserId");
    for (const ActionParam& fight : war) {
        const DateTime time(fight.Get<int64_t>("time"));
        // The clock stands at 23:45, so a fight at 22:30 would lie in the past and still be wrong:
        // the war runs from 10:00 to 22:00.
        EXPECT_TRUE(time > DateTime(2027, 1, 10, 10) && time < DateTime(2027, 1, 10, 22)) << time.ToString();
    }

    SetClock("2027-01-11 09:00");
    std::set<int> unseen;
    for (const ActionParam& member : ListFor(bob, 2165)) {
        // The day is counted from 05:00. At 09:00, a member last online at 23:00 the evening
        // before is unseen today and can't have contributed yet, while one seen at 06:30 may have.
        if (DateTime(member.Get<int64_t>("lastOnlineTimedate")) < DateTime(2027, 1, 11, 5)) {
            unseen.insert(NumberOf(member, "user_id"));
            EXPECT_EQ(NumberOf(member, "todayContribution"), 0);
        }
    }
    EXPECT_EQ(unseen.size(), 2u);
    bob.Ask(4024);
    const ActionParam ranking = bob.Heard(4018).back();
    for (const ActionParam& fighter : ranking.GetList("list")) {
        // Whoever is unseen may stand in the ranking, but without a score.
        EXPECT_FALSE(unseen.contains(NumberOf(fighter, "UserID")) && NumberOf(fighter, "Score") > 0);
    }
}

TEST_F(PresenceJourney, TheInventedGrowALittleFromWeekToWeekAndAreTheSameInEveryList)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    const auto levelsAndPowers = [&] {
        std::map<int, std::pair<int, int>> all;
        for (const ActionParam& each : ListFor(bob, 2061, { { "rank_type", EOtherRankType::formation_Power } })) {
            all[NumberOf(each, "id")] = { NumberOf(each, "level"), NumberOf(each, "value") };
        }
        for (const ActionParam& each : ListFor(bob, 2165)) {
            // A member whom the ranking lacks gets a fresh entry of zeros from the map, and so
            // fails the comparison too unless his own numbers are zero.
            EXPECT_EQ(
                all[NumberOf(each, "user_id")], std::pair(NumberOf(each, "level"), NumberOf(each, "formationPower")));
        }
        return all;
    };
    const auto before = levelsAndPowers();
    SetClock("2027-01-25 10:00");
    for (const auto& [id, now] : levelsAndPowers()) {
        // The growth is asked of ids below 1000 alone. At level 20 before, 21 to 23 pass, while 20
        // and 24 fail; the power may stay equal but not fall.
        if (id < 1000) {
            const auto& [level, power] = before.at(id);
            EXPECT_TRUE(now.first > level && now.first <= level + 3) << level << " to " << now.first;
            EXPECT_GE(now.second, power);
        }
    }
}
