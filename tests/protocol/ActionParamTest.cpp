/*
 * Checks a bag of named, typed values: how it is filled by hand, by decoding bytes or by numbering
 * arguments, and how the values are read back. Names match without regard to case, types must
 * match exactly, and converting between number types is a separate step, done by FieldCodec.
 */
#include "net/ActionParam.h"
#include "net/FunctionalSetter.h"
#include "net/NetReader.h"
#include "protocol/FieldCodec.h"
#include "tests/net/WireBytes.h"

#include <gtest/gtest.h>

TEST(ActionParam, KeepsValuesByNameAndType)
{
    enum class Kind : int { Second = 2 };
    ActionParam bag { { "a", 1 }, { "Text", "one" }, { "kind", Kind::Second }, { "list", std::vector { 3, 4 } } };
    bag.Set("A", 3); // the same name
    bag.Set("item_" + std::to_string(7), int64_t(8));
    // Four values from the list and item_7 make five. Setting A changed the value of a, which
    // keeps its place and its first spelling.
    EXPECT_EQ(bag.ToArray().size(), 5u);
    EXPECT_EQ(bag.ToArray()[0].name.Text(), "a");
    EXPECT_EQ(bag.Get<int>("a"), 3);
    EXPECT_EQ(bag.Get<std::string>("text"), "one");
    EXPECT_EQ(bag.Get<Kind>("kind"), Kind::Second);
    EXPECT_EQ(bag.Get<std::vector<int>>("list"), (std::vector { 3, 4 }));
    // Get doesn't convert, not even from int to the wider int64_t. An absent name is no error: it
    // gives 0, DateTime::Min() or an empty list.
    EXPECT_THROW(bag.Get<int64_t>("a"), WrongType);
    EXPECT_THROW(bag.Get<int>("item_7"), WrongType);
    EXPECT_EQ(bag.Get<int>("missing"), 0);
    EXPECT_EQ(bag.Get<DateTime>("missing"), DateTime::Min());
    EXPECT_TRUE(bag.GetList("missing").empty());

    ActionParam single = ActionParam::Of(true);
    single.Set("a", 1);
    EXPECT_TRUE(single.ToArray().empty());
    EXPECT_TRUE(single.HasValue && single.GetValue<bool>());
}

TEST(ActionParam, ADecodedOneTakesChangesToo)
{
    static constexpr Wire::Field kFields[] = { { "count", Wire::Int32 }, { "name", Wire::String } };
    NetReader reader(MakePtr<DefaultHeadFormater>());
    // The byte FF can't occur in UTF-8, so it is read as U+FFFD while its neighbours stay.
    reader.SetBuffer(WireBytes().Int(1).Text("a\xFFz").bytes);
    ActionParam bag = FieldCodec::Read(reader, kFields);
    bag.Set("COUNT", 2);
    bag.Set("more", true);
    EXPECT_EQ(bag.Get<int>("count"), 2);
    EXPECT_EQ(bag.Get<std::string>("name"), "a\uFFFDz");
    ASSERT_EQ(bag.ToArray().size(), 3u);
    EXPECT_EQ(bag.ToArray()[2].name.Text(), "more");
}

TEST(ActionParam, ANumberThatATypeCannotHoldBecomesTheNearestThatItCan)
{
    const auto number = [](double stored) {
        const ActionParam::Value value = stored;
        return FieldCodec::ToNumber<int>(&value);
    };
    // A bare cast of 1e30 to int would be undefined behaviour in C++.
    EXPECT_EQ(number(1e30), INT_MAX);
    EXPECT_EQ(number(-1e30), INT_MIN);
    EXPECT_EQ(number(-2.5), -2);
}

TEST(ActionParam, ServicesNumberTheirValues)
{
    const FunctionalSetter param(2, 7, true, "a b", DateTime(1970, 1, 1));
    std::string text;
    param.Foreach([&](std::string_view name, const ActionParam::Value& value) {
        const auto* words = std::get_if<std::string>(&value);
        text += Format("{0}={1} ", name, words ? *words : std::to_string(FieldCodec::ToNumber<int64_t>(&value)));
        return true;
    });
    // The date is written as its ticks, units of 100 ns counted from the year 1.
    EXPECT_EQ(text, "v_1=2 v_2=7 v_3=1 v_4=a b v_5=621355968000000000 ");
}
