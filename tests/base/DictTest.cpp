/*
 * Tests that Dict iterates in order of insertion, stays fast with awkward keys and behaves like a
 * simple list of pairs. KeysOf reads the order through iteration; the last test compares order and
 * values after thousands of random changes.
 */
#include "base/Dict.h"
#include "engine/host/Machine.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <random>

namespace {

template <class K, class V> std::vector<K> KeysOf(const Dict<K, V>& dict)
{
    std::vector<K> keys;
    for (const auto& entry : dict) {
        keys.push_back(entry.key);
    }
    return keys;
}

TEST(Dict, KeepsTheOrderOfInsertion)
{
    Dict<std::string, int> dict { { "pear", 1 }, { "apple", 2 }, { "fig", 3 } };
    // A new value leaves "apple" in its place, while "pear", removed and set again, moves to the
    // end.
    dict["apple"] = 5;
    dict.Remove("pear");
    dict.Set("pear", 4);
    EXPECT_EQ(KeysOf(dict), (std::vector<std::string> { "apple", "fig", "pear" }));
    EXPECT_EQ(*dict.Find("apple"), 5);
    EXPECT_FALSE(dict.Find("plum"));
    EXPECT_EQ(dict.Get("plum", 9), 9);
    EXPECT_FALSE(dict.Remove("plum"));
    dict.Clear();
    EXPECT_FALSE(dict.Contains("fig"));
}

TEST(Dict, TakesAKeyFromItsOwnValues)
{
    Dict<int, int> dict { { 1, 2 } };
    for (int key = 1; key < 100; ++key) {
        // The key is a reference into the dictionary's own storage, which the insertion may move.
        // From { 1: 2 } the steps add 2: 3, then 3: 4 and so on.
        dict[*dict.Find(key)] = key + 2;
        EXPECT_TRUE(dict.Contains(key + 1)) << key;
    }
}

TEST(Dict, KeysThatWereChosenToCollideAreNoSlower)
{
    constexpr uint64_t kUnspread = 0xF1DE83E19937733D; // undoes the multiplication that spreads keys
    constexpr int kKeys = 20'000, kMuchSlower = 20; // times
    const auto secondsFor = [](uint64_t step) {
        const double began = Machine::ThreadSeconds();
        Dict<uint64_t, int> dict;
        for (uint64_t i = 0; i < kKeys; ++i) {
            // The product wraps around at 64 bits, which is well defined for unsigned numbers.
            dict[i * step] = 1;
        }
        return Machine::ThreadSeconds() - began;
    };
    const double plain = secondsFor(1);
    // Measured against ordinary keys in the same run, so the speed of the machine hardly matters.
    EXPECT_LT(secondsFor(kUnspread), plain * kMuchSlower);
}

TEST(Dict, AgreesWithAPlainListThroughManyChanges)
{
    std::mt19937 random(7);
    Dict<int, int> dict;
    std::vector<std::pair<int, int>> list;
    for (int step = 0; step < 20000; ++step) {
        // Keys run from -100 to 199, few enough to be hit again and again.
        const int key = static_cast<int>(random() % 300) - 100;
        const auto known = std::ranges::find(list, key, &std::pair<int, int>::first);
        ASSERT_EQ(dict.Contains(key), known != list.end());
        if (random() % 2) {
            dict[key] = step;
            known == list.end() ? list.emplace_back(key, step) : * known = { key, step };
        } else if (dict.Remove(key)) {
            // Erasing from a vector keeps the order of the rest, just as Remove has to.
            list.erase(known);
        }
    }
    ASSERT_EQ(dict.Size(), list.size());
    for (size_t i = 0; i < list.size(); ++i) {
        EXPECT_EQ(dict.begin()[i].key, list[i].first);
        EXPECT_EQ(dict.Get(list[i].first), list[i].second);
    }
}

}
