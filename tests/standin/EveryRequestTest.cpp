#include "engine/storage/Files.h"
#include "protocol/ActionFactory.h"
#include "standin/Rewards.h"
#include "tests/standin/Counter.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <regex>

namespace {

// Marks an action that is sent without a service's function code.
constexpr int kNoFunction = -1;
using SentRequests = std::set<std::pair<int, int>>; // action, and the function code of a service

/// What the sources send by number.
SentRequests RequestsInSources()
{
    // The first group is the action, the second the code if one follows directly. "Request(7,
    // FunctionalSetter(3" gives 7 and 3, "RequestQuietly(7)" gives 7 and no code.
    const std::regex call(R"(Request(?:Quietly|LoginStep)?\((\d+)(?:, (?:FunctionalSetter|BadgeUsage)\((\d+))?)");
    SentRequests requests;
    for (const char* folder : { "requests", "services" }) {
        for (const auto& file : std::filesystem::directory_iterator(Files::ContentRoot() + "/../src/net/" + folder)) {
            const std::string source = Files::Read(file.path().string()).value();
            for (std::sregex_iterator match(source.begin(), source.end(), call), end; match != end; ++match) {
                // A group that didn't take part in the match is an empty text, which becomes
                // kNoFunction. The set drops requests that are sent from several places.
                requests.emplace(NumberOr((*match)[1].str()), NumberOr((*match)[2].str(), kNoFunction));
            }
        }
    }
    return requests;
}

}

TEST(EveryRequest, HasItsMessageAndAnAnswerOfTheStandIn)
{
    SentRequests requests = RequestsInSources();
    // Should the pattern or the folders stop fitting the sources, the loop below would have
    // nothing to check and pass; this bound prevents that.
    ASSERT_GT(requests.size(), 400u);
    requests.erase({ 2551, kNoFunction }); // it has no message class, and so never leaves the client
    requests.insert({ { 2550, 15 }, { 3413, 2 } }); // their codes don't stand beside the action

    Counter counter;
    Connection connection { .player = &counter.Guest(1) };
    Realm& realm = counter.server.GetRealm();
    std::string unknown, unanswered;
    for (const auto& [action, function] : requests) {
        Call::Fields fields;
        // Services share an action and are told apart by v_1, so the code has to be in the call
        // before an answer is looked up.
        fields.Set("v_1", ToText(function));
        Call call(action, fields, realm, connection);
        const std::string name
            = function == kNoFunction ? Format(" {0}", action) : Format(" {0}/{1}", action, function);
        // For a plain action its number is enough. For a service Find is given the whole call,
        // since the number would not tell whether this function has an answer.
        const bool answered = function == kNoFunction ? realm.answers.Knows(action) : !!realm.answers.Find(call);
        // The names are gathered instead of checked one by one, so a single run lists all that is
        // lacking.
        unknown += ActionFactory::Instance().Kinds().Contains(action) ? "" : name;
        unanswered += answered ? "" : name;
    }
    EXPECT_EQ(unknown, "");
    EXPECT_EQ(unanswered, "");
}

TEST(EveryRequest, OfDevelopersGivesNothingToAClientFromElsewhere)
{
    Counter counter;
    Player& player = counter.Guest(1);
    // Sends the same command over a connection with the given flag and returns the diamonds he has
    // then. It calls the answer directly, as the flag belongs to the connection and not to the
    // fields.
    const auto diamondsAfter = [&](bool trusted) {
        Connection connection { .trusted = trusted, .player = &player };
        Call::Fields fields;
        fields.Set("str_gm_command", Format("{0};diamondadd;70", player.id));
        Call call(2000, fields, player.realm, connection);
        (*player.realm.answers.Find(call))(call);
        return Rewards::Count(player, Rewards::kPaidDiamonds);
    };
    const int64_t before = Rewards::Count(player, Rewards::kPaidDiamonds);
    EXPECT_EQ(diamondsAfter(false), before);
    EXPECT_EQ(diamondsAfter(true), before + 70);
}

TEST(EveryRequest, ForASharedPictureIsRewardedAsTheButtonsPromise)
{
    Counter counter;
    Player& player = counter.Guest(1);
    const int64_t diamonds = Rewards::Count(player, Rewards::kPaidDiamonds),
                  gold = Rewards::Count(player, Rewards::kGold);
    // All six requests must succeed, although together they bring 5 diamonds: a share that earns
    // no diamond is still answered and not refused.
    for (int i = 0; i < 6; ++i) {
        ASSERT_TRUE(counter.Ask(1, 2102, { { "type", "1" } }));
    }
    EXPECT_EQ(Rewards::Count(player, Rewards::kPaidDiamonds), diamonds + 5);
    EXPECT_EQ(Rewards::Count(player, Rewards::kGold), gold + 300);
}

TEST(EveryRequest, ThatNoScreenSendsIsAnsweredToo)
{
    Counter counter;
    counter.Guest(1);
    // She has to be online on a connection of her own, since the pushes below are read from what
    // was sent there.
    const Player& other = counter.Guest(2);
    for (const int action : { 2044, 2045, 2058, 2068, 2136, 2144, 2203, 2206, 2703, 10015 }) {
        EXPECT_TRUE(counter.Ask(1, action)) << action;
    }
    EXPECT_TRUE(counter.Ask(1, 5000, { { "v_1", "2" } }));
    EXPECT_TRUE(counter.Ask(1, 2550, { { "v_1", "15" } }));
    EXPECT_TRUE(counter.Ask(1, 2051, { { "str_rolename", other.Name() }, { "str_msg", "Hi" } }));
    // SentTo covers the last request alone, so these lists are exact: one push each for the
    // whisper and the message.
    EXPECT_EQ(counter.SentTo(2), std::vector { 2114 });
    EXPECT_TRUE(counter.Ask(1, 5022, { { "RoleId", ToText(other.id) }, { "content", "Good shot" } }));
    EXPECT_EQ(counter.SentTo(2), std::vector { 5022 });
}

/// A server of its own has neither tables nor players of a client.
TEST(EveryRequest, IsAnsweredWithoutAClientBeside)
{
    // Finds uses such as TableExp::Instance() or PlayerLevel::Instance().
    const std::regex ofClient(R"((Table\w+|Player\w+|\w+Manager)::Instance\(\))");
    int families = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Files::ContentRoot() + "/../standin")) {
        if (const std::string name = file.path().filename(); name.ends_with("Answers.cpp")) {
            ++families;
            EXPECT_FALSE(std::regex_search(Files::Read(file.path().string()).value(), ofClient)) << name;
        }
    }
    // Counted so that a folder moved elsewhere, with no file to search, fails the test.
    EXPECT_GT(families, 100);
}
