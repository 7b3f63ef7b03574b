/*
 * Tests the handles that notice the end of their object: Ref, Callback and the checked pointers
 * Maybe and Ptr. Animal stands for a tracked object that can retire before it is destroyed. Lion
 * inherits it as a second base, so conversions between the two have to adjust the address.
 */
#include "base/Ref.h"
#include "base/Callback.h"
#include "base/Maybe.h"

#include <gtest/gtest.h>

namespace {

struct Animal : Tracked {
    int calls = 0;
    int last = 0;

    void OnHit(int damage)
    {
        ++calls;
        last = damage;
    }
    void OnAny() { ++calls; }
    // Retiring cuts off the references while the memory stays valid, so a test can still read the
    // counters afterwards.
    void Die() { Retire(); }
};

// Stands before Animal in Lion, so that a Lion and its Animal part have different addresses.
struct Other {
    virtual ~Other() = default;
    int padding = 0;
};

struct Lion : Other, Animal { };

using HitCallback = Callback<int>;

TEST(Ref, IsGoneOnceItsObjectIsRetiredOrDestroyed)
{
    auto animal = std::make_unique<Animal>();
    // Taken before the object retires; its counterpart below is taken afterwards, and both must be
    // empty.
    const Ref<Animal> early = animal.get();
    EXPECT_EQ(early, animal.get());
    animal->Die();
    const Ref<Animal> late = animal.get();
    for (const Ref<Animal>& ref : { early, late, Ref<Animal>() }) {
        EXPECT_FALSE(ref);
        EXPECT_EQ(ref.Get(), nullptr);
        EXPECT_THROW(ref->OnAny(), Gone);
    }
    animal.reset();
    const Animal successor; // takes over the slot
    EXPECT_FALSE(early);
    EXPECT_FALSE(late);
    EXPECT_TRUE(Ref<const Animal>(successor));
}

TEST(Ref, CopiesOfAnObjectHaveTheirOwnLife)
{
    auto first = std::make_unique<Animal>();
    // The copy must not take over the identity of the first, or it would seem gone along with it.
    Animal second = *first;
    const Ref<Animal> ref = second;
    first.reset();
    EXPECT_TRUE(ref);
}

TEST(Ref, ConvertsToTheBaseAndNamesTheTypeWhenGone)
{
    auto lion = std::make_unique<Lion>();
    const Ref<Lion> derived = lion.get();
    const Ref<Animal> base = derived;
    EXPECT_EQ(base, derived);
    EXPECT_EQ(base.Get(), static_cast<Animal*>(lion.get()));
    lion.reset();
    EXPECT_EQ(base, nullptr);
    try {
        derived->OnAny();
        FAIL();
    } catch (const Gone& gone) {
        EXPECT_NE(std::string(gone.what()).find("Lion is gone"), std::string::npos) << gone.what();
    }
}

TEST(Callback, EqualsItsTwinEvenWhenMadeInTheBaseClass)
{
    Lion lion;
    Lion stranger;
    const auto made = HitCallback::Of<&Lion::OnHit>(&lion);
    // The same method and object, reached through the base; the different address mustn't make the
    // callbacks unequal.
    EXPECT_EQ(made, HitCallback::Of<&Animal::OnHit>(static_cast<Animal*>(&lion)));
    EXPECT_FALSE(made == HitCallback::Of<&Lion::OnAny>(&lion));
    EXPECT_FALSE(made == HitCallback::Of<&Lion::OnHit>(&stranger));

    const HitCallback function([](int) { });
    EXPECT_EQ(function, HitCallback(function));
    // Two functions can't be compared by content, so only copies of one callback are equal.
    EXPECT_FALSE(function == HitCallback([](int) { }));
}

TEST(Callback, PassesAllArgumentsOrNone)
{
    Lion lion;
    int sum = 0;
    HitCallback::Of<&Lion::OnHit> (&lion)(7);
    // OnAny takes no argument, so the 8 is dropped and the last damage stays 7.
    HitCallback::Of<&Lion::OnAny> (&lion)(8);
    HitCallback([&](int damage) { sum += damage; })(9);
    HitCallback([&] { ++sum; })(100);
    EXPECT_EQ(lion.last, 7);
    EXPECT_EQ(lion.calls, 2);
    // 9 from the first function and 1 from the second, which ignores the 100.
    EXPECT_EQ(sum, 10);
}

TEST(Callback, DoesNothingWhenEmptyOrItsOwnerIsGone)
{
    auto lion = std::make_unique<Lion>();
    int calls = 0;
    const auto method = HitCallback::Of<&Lion::OnHit>(lion.get());
    // The owner is given separately, as a lambda doesn't tell whose life it depends on.
    const HitCallback function(lion.get(), [&] { ++calls; });
    function(1);
    EXPECT_TRUE(method);
    lion->Die();
    for (const HitCallback& callback : { method, function, HitCallback(), HitCallback(std::function<void(int)>()) }) {
        EXPECT_FALSE(callback);
        callback(1);
    }
    EXPECT_EQ(lion->calls, 0);
    // The one call came before the lion retired.
    EXPECT_EQ(calls, 1);
}

TEST(Callback, MayReplaceItselfWhileItRuns)
{
    Callback<> callback;
    std::string seen;
    // The assignment drops the callback's hold on the lambda that is running, yet the lambda reads
    // its captured text afterwards. A hundred characters are too long to be kept inside the string
    // object, so the text lies on the heap.
    callback = [&callback, &seen, text = std::string(100, 'x')] {
        callback = nullptr;
        seen = text;
    };
    callback();
    EXPECT_EQ(seen.size(), 100u);
    EXPECT_FALSE(callback);
}

TEST(Maybe, ThrowsWhenUsedEmpty)
{
    int value = 3;
    EXPECT_EQ(*Maybe<int>(value), 3);
    EXPECT_EQ(Maybe<int>().Or(5), 5);
    EXPECT_THROW(*Maybe<int>(), Missing);
    EXPECT_THROW(*Ptr<int>(), Missing);
    EXPECT_EQ(*MakePtr<int>(4), 4);
}

}
