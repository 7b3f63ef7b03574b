/*
 * Checks the small service helpers one by one, mostly against published values or a second
 * implementation. The tests share no state. All but the last are plain calls; that one talks to a
 * local server and has to run frames until its callbacks have come.
 */
#include "engine/object/World.h"
#include "services/AES.h"
#include "services/DelegateAssisstant.h"
#include "services/MD5Utils.h"
#include "services/MainUtil.h"
#include "services/QoMath.h"
#include "services/QoRandom.h"
#include "services/StandardAssisstant.h"
#include "standin/HttpServer.h"

#include <bit>
#include <chrono>
#include <gtest/gtest.h>
#include <random>

TEST(QoRandom, DrawsWhatTheReferenceDraws)
{
    QoRandom bySeed(5489);
    std::mt19937 reference(5489); // another implementation of the same generator
    // The generator renews its 624 words of state when they are used up, so 2000 draws cover
    // several renewals.
    for (int i = 0; i < 2000; ++i) {
        ASSERT_EQ(bySeed.genrand_int32(), reference()) << i;
    }
    // Key and expected numbers are those of the Mersenne Twister's reference program for seeding
    // by an array.
    QoRandom byArray(std::vector { 0x123, 0x234, 0x345, 0x456 });
    for (const uint32_t expected : { 1067595299u, 955945823u, 477289528u, 4107218783u, 4228976476u }) {
        EXPECT_EQ(byArray.genrand_int32(), expected);
    }
    EXPECT_THROW(QoRandom(std::vector<int>()), std::out_of_range);
}

TEST(QoRandom, ScalesItsDraws)
{
    QoRandom random(-3);
    // Both generators have the same seed and must draw in step: each call on one side needs
    // exactly one raw() on the other, or all later comparisons fail.
    std::mt19937 raw(static_cast<uint32_t>(-3));
    bool seen[3] = {};
    for (int i = 0; i < 1000; ++i) {
        const double r = raw();
        const int drawn = random.Next(5, 3);
        // The bounds may come in either order and both belong to the range: 5 and 3 give three
        // values from 3 up, and a raw 0 gives 3. The factor is written by its bits so that the
        // comparison is exact.
        ASSERT_EQ(drawn, static_cast<int>(std::floor(r * std::bit_cast<double>(0x3DF0000000100000) * 3 + 3)));
        seen[drawn - 3] = true;
    }
    EXPECT_TRUE(seen[0] && seen[1] && seen[2]);
    EXPECT_EQ(random.NextDouble(), raw() / 4294967296.0);
    EXPECT_EQ(random.NextDouble(true), raw() * std::bit_cast<double>(0x3DF0000000100000));
    EXPECT_EQ(random.NextDoublePositive(), (raw() + 0.5) / 4294967296.0);
    // Without its lowest bit a draw fits into an int and is never negative.
    EXPECT_EQ(random.Next(), static_cast<int>(raw() >> 1));
}

TEST(AES, AgreesWithPublishedVectorsAndRefusesDamage)
{
    Bytes key(32);
    Bytes block(16);
    for (size_t i = 0; i < key.size(); ++i) {
        key[i] = static_cast<uint8_t>(i);
        // Byte 1 becomes 0x11 and byte 15 becomes 0xff; with the key 00 to 1f this is the AES-256
        // example of FIPS 197.
        block[i % 16] = static_cast<uint8_t>(i % 16 * 0x11);
    }
    const Bytes encrypted = AES::AESEncrypt(block, key);
    // Padding is always added, so a full block of 16 bytes grows to 32.
    EXPECT_EQ(encrypted.size(), 32u);
    EXPECT_EQ(Text::ToHex(ByteView(encrypted).first(16)), "8ea2b7ca516745bfeafc49904b496089");
    EXPECT_EQ(AES::AESDecrypt(encrypted, key), block);
    EXPECT_EQ(AES::AESDecrypt(AES::AESEncrypt({}, key), key), Bytes());
    // The three refusals are a length that is no whole number of blocks, a wrong key, and a key of
    // a length AES does not have. Decrypting then returns nothing, whereas encrypting with such a
    // key throws.
    EXPECT_FALSE(AES::AESDecrypt(ByteView(encrypted).first(15), key));
    EXPECT_FALSE(AES::AESDecrypt(encrypted, block));
    EXPECT_FALSE(AES::AESDecrypt(encrypted, ByteView(key).first(5)));
    EXPECT_THROW(AES::AESEncrypt(block, ByteView(key).first(5)), std::invalid_argument);
    EXPECT_EQ(MD5Utils::Encrypt({}), "d41d8cd98f00b204e9800998ecf8427e");
}

TEST(StandardAssisstant, ConvertsAndSearches)
{
    using namespace StandardAssisstant;
    // The text must be a number to its end, or the default is returned.
    EXPECT_EQ(ToInt32("12x", 7), 7);
    EXPECT_EQ(ToInt64("-5", 0), -5);
    EXPECT_EQ(ToString(std::vector { 1, -2 }), "1,-2");
    // An empty inner list keeps its place, which shows as two semicolons in a row.
    EXPECT_EQ(ToString(std::vector<std::vector<int>> { { 1, 2 }, {}, { 3 } }), "1,2;;3");
    EXPECT_EQ(ToString(Dict<int, int> { { 1, 2 }, { 3, 4 } }), "1,2;3,4");
    EXPECT_EQ(ToString(Dict<int, int>()), "");
    Dict<int, std::string> places { { 1, "old" } };
    // The positions in the list become the keys, and the entry already at 1 is overwritten.
    CopyTo(std::vector<std::string> { "a", "b" }, places);
    EXPECT_EQ(places.Get(0) + places.Get(1), "ab");
    int index = 9;
    // 0 lies before the first element, so nothing is found and the index keeps its 9. For 4 the
    // result is 1, the place of 3, the last element that is not greater.
    EXPECT_FALSE(SearchIndex(std::vector { 1, 3, 5 }, 0, index));
    EXPECT_EQ(index, 9);
    EXPECT_TRUE(SearchIndex(std::vector { 1, 3, 5 }, 4, index));
    EXPECT_EQ(index, 1);
}

TEST(DelegateAssisstant, GivesTheDefaultWithoutACallback)
{
    using namespace DelegateAssisstant;
    EXPECT_EQ(RInvoke(RDele<int>(), 3), 3);
    // The last argument is the default, not a parameter of the callback: 5 - 3 gives 2.
    EXPECT_EQ(RInvoke(RDele<int, int, int>([](int a, int b) { return a - b; }), 5, 3, 0), 2);
    int sum = 0;
    Invoke(Dele<int, int>([&](int a, int b) { sum = a + b; }), 1, 2);
    Invoke(DeleCompleteCallback());
    EXPECT_EQ(sum, 3);
}

TEST(QoMath, RatiosAndAngles)
{
    // The third value is a share of the range and is added to the first: (2 + 5/10) / 4 is 0.625.
    // A divisor of 0 gives 0, and the empty range from 3 to 3 adds nothing, which leaves 2/4.
    EXPECT_EQ(QoMath::Ratio(2, 4, 5, 0, 10), 0.625f);
    EXPECT_EQ(QoMath::Ratio(2, 0, 5, 0, 10), 0);
    EXPECT_EQ(QoMath::Ratio(2, 4, 5, 3, 3), 0.5f);
    // This is the float just below the one nearest to half of pi; comparing bits catches even that
    // difference.
    EXPECT_EQ(std::bit_cast<uint32_t>(QoMath::Angle({ 1, 2 }, { 1, -2 })), 0x3FC90FDAu);
    const Vec2 turned = QoMath::Rotate({ 0, 1 }, kPi / 2);
    EXPECT_NEAR(turned.x, 1, 1e-6);
    EXPECT_NEAR(QoMath::Pendular({ 0, 1 }, kPi / 2, 1.5f).x, -1, 1e-6);
}

TEST(MainUtil, DownloadsPicturesAndUploadsBytes)
{
    const Image picture = Image::Blank(3, 2);
    std::string uploaded;
    // Declared after the picture and the string its handler uses, so the server ends before they
    // do. The handler stores the upload before it answers, so the string is complete once the
    // reply has arrived.
    const HttpServer server([&](const HttpServer::Request& request) -> HttpServer::Reply {
        if (request.method == "PUT") {
            uploaded = request.headers.at("authorization") + " " + request.body;
            return { .status = 403, .body = "no right" };
        }
        if (request.path == "/picture") {
            return { .body = std::string(AsText(picture.ToPng())) };
        }
        // No failing status is set here: it is the body, which is no picture, that has to lead to
        // the error callback.
        return { .body = "Error: no such picture" };
    });
    int width = 0;
    std::string error;
    std::string reply;
    MainUtil::SendWebReuqest(server.Address("/picture"), [&](const Image& image) { width = image.width; }, {});
    MainUtil::SendWebReuqest(
        server.Address("/other"), [&] { ADD_FAILURE(); }, [&](const std::string& text) { error = text; });
    // An empty address calls neither callback.
    MainUtil::SendWebReuqest("", [&] { ADD_FAILURE(); }, [&] { ADD_FAILURE(); });
    MainUtil::Put(server.Address("/object"), { { "Authorization", "signed" } }, AsBytes("bytes"),
        [&](bool taken) { reply = taken ? "taken" : "refused"; });
    // Waits for all three answers, but at most 5000 rounds, so that a lost one fails the test and
    // does not hang it.
    for (int i = 0; i < 5000 && (width == 0 || error.empty() || reply.empty()); ++i) {
        World::Instance().RunFrame(0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    World::Instance().Reset();
    EXPECT_EQ(width, 3);
    EXPECT_EQ(error, "Error: no such picture");
    EXPECT_EQ(uploaded, "signed bytes");
    EXPECT_EQ(reply, "refused") << "403 is no success";
}
