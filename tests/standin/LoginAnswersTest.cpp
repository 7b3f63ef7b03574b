/*
 * Registers an account with a password and then tries two logins that give its name alone. Both
 * must throw a Refusal, and the password must still be the registered one.
 */
#include "standin/Answers.h"

#include <gtest/gtest.h>

void AddLoginAnswers(Answers& answers);

TEST(StandInAccounts, ANameAloneDoesNotOpenARegisteredAccount)
{
    Answers answers;
    AddLoginAnswers(answers);
    Players players("");
    const std::string server;
    const auto ask = [&](int action, Dict<std::string, std::string> fields) {
        Call call(action, server, std::move(fields), players, nullptr);
        return (*answers.Find(action))(call);
    };
    ask(10011, { { "passport_id", "momo" }, { "password", "secret" } });
    // No password is sent here, and the name is one that has a password.
    EXPECT_THROW(ask(10001, { { "device_id", "momo" } }), Refusal);
    EXPECT_THROW(ask(10013, { { "platform_userid_str", "momo" } }), Refusal);
    EXPECT_TRUE(Players::CheckPassword(*players.ByPassport("momo"), "secret"));
}
