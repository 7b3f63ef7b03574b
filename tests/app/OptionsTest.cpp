/*
 * Parses one command line with valid options, then a row of broken ones, each of which has to
 * throw.
 */
#include "app/Options.h"

#include <gtest/gtest.h>

TEST(Options, TakeValuesAndRefuseTheRest)
{
    // The first word is the program's name. "a=b=c" is split at the first equals sign, and the
    // server becomes a variable like those of --set.
    const char* const good[]
        = { "client", "--headless", "--shots", "out", "--seconds", "2.5", "--server", "host:80", "--set", "a=b=c" };
    const Options options = Options::Parse(good);
    EXPECT_TRUE(options.headless);
    EXPECT_EQ(options.shots, "out");
    EXPECT_EQ(options.seconds, 2.5f);
    EXPECT_EQ(options.variables[0], std::pair(std::string("ServerAddress"), std::string("host:80")));
    EXPECT_EQ(options.variables[1], std::pair(std::string("a"), std::string("b=c")));

    // Among them are a port above 65535, a missing host and addresses in brackets.
    const std::vector<const char*> broken[] = { { "", "--unknown" }, { "", "word" }, { "", "--shots" },
        { "", "--seconds", "-1" }, { "", "--seconds", "nan" }, { "", "--server", "host" }, { "", "--server", ":80" },
        { "", "--server", "host:70000" }, { "", "--server", "[::1]:80" }, { "", "--server", "[::1]" },
        { "", "--serve", "70000" }, { "", "--set", "name" }, { "", "--set", "=value" } };
    for (const std::vector<const char*>& words : broken) {
        EXPECT_THROW(Options::Parse(words), std::invalid_argument) << words[1];
    }
}
