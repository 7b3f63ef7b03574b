/*
 * Draws pictures, letters and shapes into a device in memory and checks pixels, memory in use and
 * the versions that tell users to ask again; picture files, sound and broken, go to the decoders
 * as bytes. Many tests collect quads in a DrawList, have Show() draw it as one frame and read
 * single pixels of the capture. Pictures and Letters are shared instances: Get() gives what is
 * there or asks for it to be drawn, Tidy() closes a frame, and Background::Finish() brings in work
 * that was put aside, so a test decides when that arrives.
 */
#include "engine/object/Background.h"
#include "engine/object/Clock.h"
#include "engine/render/Atlas.h"
#include "engine/render/Device.h"
#include "engine/render/PictureCache.h"
#include "engine/render/PictureFile.h"
#include "engine/render/Pictures.h"
#include "engine/render/TriangleCutter.h"
#include "engine/text/Letters.h"
#include "engine/text/TextLayout.h"
#include "engine/widget/Label.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>
#include <zlib.h>

namespace {

constexpr Color kRed { 1, 0, 0, 1 };

/// Log lines that came while it lives.
class LogCounter {
public:
    // _lines is declared before _former and so is ready when the sink is set. The sink holds this,
    // which is why the destructor has to put the former one back.
    LogCounter()
        : _former(Log::SetSink([this](Log::Level, std::string_view) { _lines++; }))
    {
    }
    ~LogCounter() { Log::SetSink(_former); }
    int Lines() const { return _lines; }

private:
    int _lines = 0;
    Log::Sink _former;
};

Image Plain(int width, int height, Color color)
{
    Image image = Image::Blank(width, height);
    const uint32_t packed = PackColor(color);
    for (size_t i = 0; i < image.pixels.size(); i++) {
        // Byte i takes part i % 4 of the packed color, red first: kRed is 0xFF0000FF and gives
        // 255, 0, 0, 255.
        image.pixels[i] = static_cast<uint8_t>(packed >> i % 4 * 8);
    }
    return image;
}

// Puts the four bytes together as PackColor does, so the two can be compared. Rows count from the
// top, fractions are dropped, and the point has to lie inside the image.
uint32_t PixelAt(const Image& image, Vec2 at)
{
    const uint8_t* pixel
        = &image.pixels[(static_cast<size_t>(at.y) * static_cast<size_t>(image.width) + static_cast<size_t>(at.x)) * 4];
    return pixel[0] | pixel[1] << 8 | pixel[2] << 16 | static_cast<uint32_t>(pixel[3]) << 24;
}

// The corners go round from min in step with those of uv, so a box or uv whose min lies beyond its
// max shows the picture mirrored. The default color has all bits set and leaves the texture's
// colors as they are.
void AddBox(DrawList& list, TextureId texture, const Rect& uv, const Rect& box, uint32_t color = ~0u)
{
    const Vec2 corners[] = { box.min, { box.max.x, box.min.y }, box.max, { box.min.x, box.max.y } };
    list.AddQuad(texture, corners, uv, color);
}

// Clears to opaque black first, so a pixel that nothing covers reads as PackColor({ 0, 0, 0, 1 }).
// An empty list still makes a frame pass.
Image Show(const DrawList& list)
{
    Device& device = Device::Instance();
    device.BeginFrame({ 0, 0, 0, 1 });
    device.Draw(list);
    device.EndFrame();
    return device.Capture();
}

/// Draws into memory; pictures and caches start afresh.
class Render : public testing::Test {
protected:
    Render() { Device::Use(MakeMemoryDevice(640, 400)); }
    // Work in the background is finished while the device and _data both exist; the folder goes
    // after this body, as members do.
    ~Render() override
    {
        Background::Finish(); // the cache's files
        Device::Use(nullptr);
    }

    TempFolder _data;
};

// Each row has to be refused with exactly one line in the log. Literals with zeros in them are
// given their length, as they would otherwise end at the first zero.
TEST(Image, RefusesWhatWouldHarm)
{
    const auto head = [](std::string start, size_t length) {
        start.resize(length, '\0');
        return start;
    };
    const std::vector<uint8_t> png = Plain(40, 30, kRed).ToPng();
    const std::string cut(png.begin(), png.begin() + static_cast<ptrdiff_t>(png.size() / 2));
    // The last 12 bytes of a PNG are its end chunk: length, name and checksum of four bytes each.
    // In its place comes a chunk that claims 0x7FFFFFFF bytes and has none.
    const std::string endless = std::string(png.begin(), png.end() - 12) + "\x7F\xFF\xFF\xFFtEXt";
    // A complete chunk: its length says 0x20000 = 131072, which is 2 << 16, and four more bytes
    // stand for the checksum.
    const std::string padding = std::string("\0\2\0\0IDAT", 8) + std::string((2 << 16) + 4, 'x');
    const std::vector<uint8_t> jpeg = Plain(40, 30, kRed).ToJpeg(80);
    // Leaves out the end marker FF D9, so that more can follow the picture's data.
    const std::string scans(jpeg.begin(), jpeg.end() - 2);
    const std::string drawing = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'></svg>";
    const std::string jpegFrame("\xFF\xC0\0\x11\x08\x20\0\x20\0\3\1\x11\0\2\x11\1\3\x11\1", 19); // 8192 x 8192
    const struct {
        const char* name;
        std::string bytes;
    } cases[] = {
        { "nothing", "" },
        { "text", head("hello, this is no picture at all", 100) },
        { "half a PNG", cut },
        { "a PNG of 65536 x 65536", head(std::string("\x89PNG\r\n\x1A\n\0\0\0\rIHDR\0\1\0\0\0\1\0\0\x08\6", 26), 64) },
        { "a JPEG of 65535 x 65535",
            head(std::string("\xFF\xD8\xFF\xC0\0\x11\x08\xFF\xFF\xFF\xFF\3\1\x11\0\2\x11\1\3\x11\1", 21), 64) },
        { "a JPEG of segments without end", head("\xFF\xD8\xFF\xE0", 4000) },
        { "an SVG, which could draw for ever", drawing },
        { "an SVG behind a JPEG's first bytes", "\xFF\xD8\xFF\xE0" + drawing },
        { "an SVG behind a WebP's first bytes", "RIFF\x20\x01\x01\x01WEBPVP8 " + drawing },
        { "a GIF, whose reader trusts it", head("GIF89a\x08\x01\x08\x01", 100) },
        { "a PNG that ends within a chunk", endless },
        { "a PNG with a chunk before its header",
            endless.substr(0, 8) + std::string("\0\0\0\1", 4) + "tEXt-----" + std::string(png.begin() + 8, png.end()) },
        { "a PNG with more data than its size can need",
            std::string(png.begin(), png.end() - 12) + padding + std::string(png.end() - 12, png.end()) },
        { "a JPEG whose scans may go on behind a false end",
            scans + std::string("\xFF\xFE\0\2x\xD9", 6) + scans.substr(2) + "\xFF\xD9" },
        { "a JPEG with a marker that has no length", "\xFF\xD8\xFF\x01" + jpegFrame + std::string(600, 'x') },
    };
    for (const auto& row : cases) {
        // Lives for one row, so the count starts at 0 each time.
        const LogCounter log;
        EXPECT_FALSE(Image::Decode({ reinterpret_cast<const uint8_t*>(row.bytes.data()), row.bytes.size() }))
            << row.name;
        EXPECT_EQ(log.Lines(), 1) << row.name;
    }
}

// PNG and JPEG are read up to the side given: 8 pixels wide, they pass with 8 and fail with 7.
// WebP is read when no side is given and refused when one is.
TEST(Image, ReadsEachKindUpToTheSideThatItsPlaceAllows)
{
    constexpr int kSide = 8;
    constexpr uint8_t kWebp[]
        = { 0x52, 0x49, 0x46, 0x46, 0x20, 0, 0, 0, 0x57, 0x45, 0x42, 0x50, 0x56, 0x50, 0x38, 0x4C, 0x14, 0, 0, 0, 0x2F,
              7, 0x40, 1, 0, 7, 0x10, 0xFD, 0x8F, 0xFE, 7, 0, 0x82, 0xF0, 0xBF, 0x6D, 0x22, 0xA2, 0xFF, 0x21 };
    const Image red = Plain(kSide, 6, kRed);
    const std::vector<uint8_t> webp(std::begin(kWebp), std::end(kWebp));
    for (const auto& file : { red.ToPng(), red.ToJpeg(), webp }) {
        const auto image = file == webp ? Image::Decode(file) : Image::Decode(file, kSide);
        ASSERT_TRUE(image) << file[0];
        EXPECT_EQ(image->width, kSide);
        EXPECT_EQ(image->height, 6);
        // JPEG loses a little, so red needn't come out as exactly 255.
        EXPECT_GT(image->pixels[0], 250);
        EXPECT_FALSE(Image::Decode(file, kSide - 1)) << file[0];
    }
    EXPECT_FALSE(Image::Decode(webp, kSide)) << "strangers send none";
}

// The chunk put in before the end has 4 bytes each of length, name, data and checksum, 16 in all.
// Check() leaves it out, so what it hands on equals the result for the PNG without it, byte for
// byte.
TEST(Image, TextsInAPngNeverReachItsReader)
{
    const std::vector<uint8_t> png = Plain(4, 4, kRed).ToPng();
    constexpr std::string_view kText("\0\0\0\4zTXtmany----", 16); // a few bytes may unpack to gigabytes
    std::vector<uint8_t> longer = png;
    longer.insert(longer.end() - 12, kText.begin(), kText.end());
    const auto read = PictureFile::Check(longer);
    ASSERT_TRUE(read);
    EXPECT_EQ(Text::ToHex(read->bytes), Text::ToHex(PictureFile::Check(png)->bytes));
}

// The small chunk has 4 + 4 + 2 + 4 = 14 bytes and is put in twice. Check() keeps one, so the
// result grows by 14 and not by 28. The second half is about picture data that unpacks to more
// than the picture can use.
TEST(Image, WhatAPngHasBehindItsPictureKeepsNobodyBusy)
{
    const std::vector<uint8_t> png = Plain(4, 4, kRed).ToPng();
    constexpr std::string_view kClear("\0\0\0\2tRNS--sum.", 14);
    std::vector<uint8_t> twice = png;
    for (int i = 0; i < 2; i++) {
        twice.insert(twice.end() - 12, kClear.begin(), kClear.end());
    }
    EXPECT_EQ(PictureFile::Check(twice)->bytes.size(), png.size() + kClear.size());

    // Four megabytes of zeros pack into less than 64 KB, while 4 x 4 pixels need 4 * (1 + 4 * 4) =
    // 68 bytes, with four bytes a pixel and a filter byte for each row.
    const std::vector<uint8_t> zeros(4 << 20);
    std::vector<uint8_t> packed(compressBound(zeros.size()));
    uLongf size = packed.size();
    ASSERT_EQ(compress(packed.data(), &size, zeros.data(), zeros.size()), Z_OK);
    // The chunk's length is written below with its two upper bytes as 0, so the size has to fit
    // into 16 bits.
    ASSERT_LT(size, 1u << 16);
    // The signature's 8 bytes and the header chunk's 4 + 4 + 13 + 4 make 33.
    std::vector<uint8_t> endless(png.begin(), png.begin() + 33); // up to its header
    const uint8_t begin[] = { 0, 0, static_cast<uint8_t>(size >> 8), static_cast<uint8_t>(size), 'I', 'D', 'A', 'T' };
    endless.insert(endless.end(), std::begin(begin), std::end(begin));
    endless.insert(endless.end(), packed.begin(), packed.begin() + static_cast<ptrdiff_t>(size));
    endless.insert(endless.end(), 4, 0);
    endless.insert(endless.end(), png.end() - 12, png.end());
    EXPECT_FALSE(PictureFile::Check(endless));
}

// The side asked for decides the size, so a drawing of 10 x 10 fills 30 x 30. Refused are a side
// of 100000, a text cut off in the middle and a drawing that tells neither its size nor a viewBox.
TEST(Image, DrawsOnlySoundSvgOfSensibleSize)
{
    const auto draw = [](std::string_view text, int side) {
        return Image::DecodeSvg({ reinterpret_cast<const uint8_t*>(text.data()), text.size() }, side, side);
    };
    const std::string_view sound = "<svg viewBox='0 0 10 10'><rect width='10' height='10' fill='#FF0000'/></svg>";
    const auto drawn = draw(sound, 30);
    ASSERT_TRUE(drawn);
    EXPECT_EQ(drawn->pixels, Plain(30, 30, kRed).pixels);
    EXPECT_FALSE(draw(sound, 100000));
    EXPECT_FALSE(draw(sound.substr(0, 50), 30));
    EXPECT_FALSE(draw("<svg><rect width='10' height='10'/></svg>", 30));
}

// Half of the pixels are transparent, so the single one left has half the alpha, 0x80, and yet
// full red, 0xFF, because colors are weighted by their alpha. A plain average would bring in the
// unseen green and give 0x80 for both.
TEST(Image, ScalesWithoutMixingInWhatCannotBeSeen)
{
    Image image = Plain(4, 4, kRed);
    for (size_t i = 0; i < 8; i++) { // the upper half: transparent green
        const uint8_t green[] = { 0, 255, 0, 0 };
        std::copy_n(green, 4, &image.pixels[i * 4]);
    }
    EXPECT_EQ(PixelAt(image.Scaled(1, 1), {}), 0x800000FFu);
    const auto again = Image::Decode(image.ToPng());
    ASSERT_TRUE(again);
    // Colors survive the way through PNG even where alpha is 0.
    EXPECT_EQ(again->pixels, image.pixels);
    // What reaches beyond the image is cut off: from x = 2 of 4, two columns are left.
    EXPECT_EQ(image.Cut(2, 3, 100, 100).width, 2);
}

// Nearly one color throughout, 300 * 7 * 4 = 8400 bytes shrink below 200, and the one odd byte has
// to come back as well. Unpack() takes exactly one whole picture: it refuses data that stops early
// and also data that goes on behind the end.
TEST(PictureCache, GivesBackTheSamePictureOrNone)
{
    Image image = Plain(300, 7, kRed);
    image.pixels[1234] = 77;
    const std::string packed = PictureCache::Pack(image);
    EXPECT_LT(packed.size(), 200u);
    const auto unpacked = PictureCache::Unpack(packed);
    ASSERT_TRUE(unpacked);
    EXPECT_EQ(unpacked->pixels, image.pixels);
    for (const size_t length : { size_t(0), size_t(11), packed.size() - 5 }) {
        EXPECT_FALSE(PictureCache::Unpack(packed.substr(0, length))) << length;
    }
    EXPECT_FALSE(PictureCache::Unpack(packed + packed.substr(12)));
}

// Two shapes far larger than 512 are cut and the pieces added up. No piece may be wider or higher
// than 512, the area has to stay the same to a ten-thousandth, and no u may exceed 1 although the
// quad asks for 1.001.
TEST(TriangleCutter, CoversTheSameAreaInSmallPieces)
{
    DrawList list;
    const Vec2 slanted[] = { { 10, 300 }, { 1500, -200 }, { 1900, 900 }, { 410, 1400 } };
    list.AddQuad(0, slanted, { { 0, 0 }, { 1.001f, 1 } }, ~0u);
    const Vertex corners[] = { { { 0, 0 }, {}, 0 }, { { 3000, 10 }, {}, 0 }, { { 20, 40 }, {}, 0 } };
    const uint32_t order[] = { 0, 1, 2 };
    list.AddTriangles(0, corners, order);
    TriangleCutter cutter;
    const auto area = [](std::span<const Vertex> vertices, std::span<const uint32_t> indices, float largest) {
        float sum = 0;
        for (size_t i = 0; i < indices.size(); i += 3) {
            const Vec2 a = vertices[indices[i]].position;
            const Vec2 b = vertices[indices[i + 1]].position;
            const Vec2 c = vertices[indices[i + 2]].position;
            const Vec2 size = Rect { a, a }.With(b).With(c).Size();
            EXPECT_LE(std::max(size.x, size.y), largest);
            // Taken without its sign, so that the direction in which a piece turns doesn't matter
            // and doubled pieces add to the sum instead of cancelling out.
            sum += std::abs(Vec2::Cross(b - a, c - a)) / 2;
        }
        return sum;
    };
    cutter.Cut(list.Vertices(), list.Indices(), 512);
    // The limit of 1e9 lets the uncut triangles pass the check on size; only their area is wanted.
    const float whole = area(list.Vertices(), list.Indices(), 1e9f);
    EXPECT_NEAR(area(cutter.Vertices(), cutter.Indices(), 512), whole, whole * 1e-4f);
    EXPECT_TRUE(std::ranges::all_of(cutter.Vertices(), [](const Vertex& vertex) { return vertex.uv.x <= 1; }));
}

// The first edge lies at 10.37. Were pixel 10 blended by how far each box covers it, 0.37 and
// 0.63, black would keep 0.63 * 0.37 = 0.23 and the pixel would come to about 196 instead of more
// than 250.
TEST_F(Render, LeavesNoSeamBetweenBoxesThatMeetInsideAPixel)
{
    Device& device = Device::Instance();
    const TextureId texture = device.MakeTexture(Plain(8, 8, { 1, 1, 1, 1 }));
    DrawList list;
    constexpr float kWidth = 10.37f;
    for (float left = 0; left < 200; left += kWidth) {
        const Vec2 corners[] = { { left, 0 }, { left + kWidth, 0 }, { left + kWidth, 20 }, { left, 20 } };
        list.AddQuad(texture, corners, { { 0, 0 }, { 1, 1 } }, PackColor({ 1, 1, 1, 1 }));
    }
    device.BeginFrame({ 0, 0, 0, 1 });
    device.Draw(list);
    device.EndFrame();
    const Image image = device.Capture();
    for (int x = 0; x < 200; ++x) {
        ASSERT_GT(image.pixels[static_cast<size_t>(10 * image.width + x) * 4], 250) << x;
    }
}

// The black box is added before the clip is set and so covers the whole screen; the clip holds for
// the red quad, which reaches beyond the screen on every side. The samples lie a pixel or two
// within and beyond the clip's edges.
TEST_F(Render, DrawsLargeTurnedTintedPicturesInsideTheirClip)
{
    Device& device = Device::Instance();
    const TextureId texture = device.MakeTexture(Plain(1600, 720, { 1, 1, 1, 1 }));
    DrawList list;
    AddBox(list, texture, { { 1, 0 }, { 0, 1 } }, { { -900, -400 }, { 2100, 950 } }, PackColor({ 0, 0, 0, 1 }));
    list.SetClip({ { 100, 100 }, { 300, 200 } });
    const Vec2 turned[] = { { -400, -900 }, { 1500, -500 }, { 1200, 1300 }, { -700, 900 } };
    list.AddQuad(texture, turned, { { 0, 0 }, { 1, 1 } }, PackColor(kRed));
    const Image shown = Show(list);
    EXPECT_EQ(PixelAt(shown, { 101, 101 }), PackColor(kRed));
    EXPECT_EQ(PixelAt(shown, { 298, 198 }), PackColor(kRed));
    EXPECT_EQ(PixelAt(shown, { 302, 198 }), PackColor({ 0, 0, 0, 1 }));
    EXPECT_EQ(PixelAt(shown, { 298, 98 }), PackColor({ 0, 0, 0, 1 }));
}

// Only the upper left quarter of the picture is red. Drawn three times as large, its quarters meet
// in the middle of the screen, 320,200, and mirroring moves the red one: with -1,1 it is at the
// upper right, for example at 330,190. Each mirroring is made once by the box and once by uv, and
// both have to look the same.
TEST_F(Render, DrawsLargeMirroredPictures)
{
    constexpr Color kBlue { 0, 0, 1, 1 };
    Device& device = Device::Instance();
    const TextureId texture = device.MakeTexture(Plain(1600, 720, kBlue));
    device.UpdateTexture(texture, 0, 0, Plain(800, 360, kRed));
    for (const Vec2 mirror : { Vec2 { 1, 1 }, Vec2 { -1, 1 }, Vec2 { 1, -1 }, Vec2 { -1, -1 } }) {
        for (const bool byTexture : { false, true }) {
            SCOPED_TRACE(Format("{0},{1} {2}", mirror.x, mirror.y, byTexture));
            const Vec2 middle { 320, 200 };
            const Vec2 half = Vec2 { 2400, 1080 } * (byTexture ? Vec2 { 1, 1 } : mirror);
            // Half the mirror around 0.5: for 1 the range runs from 0 to 1, for -1 from 1 to 0.
            const Vec2 uv = (byTexture ? mirror : Vec2 { 1, 1 }) / 2;
            DrawList list;
            AddBox(list, texture, { Vec2 { 0.5f, 0.5f } - uv, Vec2 { 0.5f, 0.5f } + uv },
                { middle - half, middle + half });
            const Image shown = Show(list);
            for (const Vec2 away : { Vec2 { 10, 10 }, Vec2 { 300, 190 } }) {
                EXPECT_EQ(PixelAt(shown, middle - away * mirror), PackColor(kRed));
                EXPECT_EQ(PixelAt(shown, middle + away * mirror), PackColor(kBlue));
                EXPECT_EQ(PixelAt(shown, middle + away * mirror * Vec2 { -1, 1 }), PackColor(kBlue));
            }
        }
    }
}

// The picture's left half is red and its right half blue. For down = 1 its top left corner goes to
// 320,150 and its top right one to 320,250, so red shows at a height of 175 and blue at 225.
TEST_F(Render, TurnsPicturesByAQuarter)
{
    Device& device = Device::Instance();
    const TextureId texture = device.MakeTexture(Plain(100, 40, { 0, 0, 1, 1 }));
    device.UpdateTexture(texture, 0, 0, Plain(50, 40, kRed));
    for (const float down : { 1.f, -1.f }) { // where its right edge goes
        // side changes its sign together with end, which keeps this a turn; with end alone the
        // picture would be mirrored.
        const Vec2 middle { 300, 200 }, end { 0, 50 * down }, side { 20 * down, 0 };
        const Vec2 corners[] = { middle - end + side, middle + end + side, middle + end - side, middle - end - side };
        DrawList list;
        list.AddQuad(texture, corners, { { 0, 0 }, { 1, 1 } }, ~0u);
        const Image shown = Show(list);
        for (const float x : { -10.f, 10.f }) {
            EXPECT_EQ(PixelAt(shown, middle - end * 0.5f + Vec2 { x, 0 }), PackColor(kRed)) << down;
            EXPECT_EQ(PixelAt(shown, middle + end * 0.5f + Vec2 { x, 0 }), PackColor({ 0, 0, 1, 1 })) << down;
        }
    }
}

TEST_F(Render, AtlasKeepsManyPicturesApart)
{
    // Each is drawn scaled up, so that filtering would show a neighbour at its edge.
    Atlas atlas(192);
    struct Shown {
        Atlas::Place place;
        uint32_t color;
    };
    // Size and color both follow from the number. Sizes go from 5 x 4 to 34 x 43, so the atlas has
    // to fit in unequal pictures, and two numbers in a row differ at least in red.
    const auto add = [&](int i) {
        const Color color { static_cast<float>(i % 2), static_cast<float>(i / 2 % 2), static_cast<float>(i % 5) / 4,
            1 };
        return Shown { atlas.Add(Plain(5 + i % 30, 4 + i * 7 % 40, color)), PackColor(color) };
    };
    std::vector<Shown> all;
    for (int i = 0; i < 96; i++) {
        all.push_back(add(i));
    }
    // Shows that the pictures take more than one texture, so the checks below cover several.
    EXPECT_NE(all.front().place.texture, all.back().place.texture);
    const size_t bytes = atlas.Bytes();
    for (int round = 1; round < 20; round++) { // others take the room of those that go
        // A third of the pictures is freed before as many of other sizes come in, so the freed
        // room is there to be taken. After 19 such rounds the memory may have grown by half at
        // most.
        for (size_t i = static_cast<size_t>(round) % 3; i < all.size(); i += 3) {
            atlas.Free(all[i].place);
        }
        for (size_t i = static_cast<size_t>(round) % 3; i < all.size(); i += 3) {
            all[i] = add(static_cast<int>(i) + round * 7);
        }
    }
    EXPECT_LE(atlas.Bytes(), bytes * 3 / 2);
    DrawList list;
    // Sixteen cells of 40 fill the 640 pixels of a row, and 96 pictures make six rows. Stretched
    // to 38 x 38, neighbours keep 2 pixels between them.
    const auto cell = [](size_t i) {
        return Rect::Around({ 20 + static_cast<float>(i % 16) * 40, 20 + static_cast<float>(i / 16) * 40 }, { 38, 38 });
    };
    for (size_t i = 0; i < all.size(); i++) {
        AddBox(list, all[i].place.texture, all[i].place.uv, cell(i));
    }
    const Image shown = Show(list);
    for (size_t i = 0; i < all.size(); i++) {
        for (const Vec2 at : { cell(i).min, cell(i).Center(), cell(i).max - Vec2 { 1, 1 } }) {
            EXPECT_EQ(PixelAt(shown, at), all[i].color) << i;
        }
        atlas.Free(all[i].place);
    }
    // With the last picture freed, nothing may stay, neither in use nor held back.
    EXPECT_EQ(atlas.Bytes() + atlas.Held(), 0);
}

// Of 200 rows only 120 to 139 show anything. Stored are these 20 and one blank row on either side,
// hence 22, while uv still stands for the full height, so the picture is drawn in its old
// proportions.
TEST_F(Render, BlankRowsOfLargePicturesTakeNoMemory)
{
    Atlas atlas(128);
    Image image = Image::Blank(100, 200);
    const Image strip = Plain(100, 20, kRed);
    std::ranges::copy(strip.pixels, image.pixels.begin() + 120 * 100 * 4);
    const Atlas::Place place = atlas.Add(image);
    EXPECT_EQ(atlas.Bytes(), 100u * 22 * 4);
    DrawList list;
    AddBox(list, place.texture, place.uv, { { 0, 0 }, { 100, 200 } });
    // The same picture upside down, with its red rows from 200 - 140 = 60 on. u runs from 0 to 1
    // because the picture is as wide as its texture.
    AddBox(list, place.texture, { { 0, place.uv.max.y }, { 1, place.uv.min.y } }, { { 200, 0 }, { 300, 200 } });
    const Image shown = Show(list);
    for (const auto& [x, top] : { std::pair { 50.f, 120.f }, { 250.f, 60.f } }) {
        for (const float y : { 2.f, 197.f, top - 3, top + 23 }) {
            EXPECT_EQ(PixelAt(shown, { x, y }), PackColor({ 0, 0, 0, 1 })) << y;
        }
        EXPECT_EQ(PixelAt(shown, { x, top + 2 }), PackColor(kRed));
        EXPECT_EQ(PixelAt(shown, { x, top + 17 }), PackColor(kRed));
    }
}

TEST_F(Render, PicturesAreDrawnAtTheSizeInWhichTheyAreShown)
{
    Pictures& pictures = Pictures::Instance();
    // The shared texture is 1024 wide, so the width of uv times 1024 gives the pixels that a
    // picture was drawn with.
    const auto pixels = [](const Picture& picture) { return std::round(picture.uv.Size().x * 1024); };
    const Picture& small = pictures.Get("icon-coin", 44);
    EXPECT_EQ(pixels(small), 44);
    EXPECT_EQ(pixels(pictures.Get("icon-coin", 90)), 90);
    // The same wish finds the same entry and isn't drawn a second time.
    EXPECT_EQ(&small, &pictures.Get("icon-coin", 44));
    // size belongs to the picture and doesn't follow the width asked for.
    EXPECT_EQ(small.size, Vec2(100, 100));
    for (int width = 100; width < 250; width++) { // one that grows smoothly doesn't fill the memory
        pictures.Get("icon-coin", static_cast<float>(width));
    }
    // Small widths are drawn exactly, larger ones in steps: 203 is served by 208, so the 150
    // widths above share far fewer drawings.
    EXPECT_EQ(pixels(pictures.Get("icon-coin", 203)), 208);

    // what is stretched keeps its corners, whatever its width
    const Picture& title = pictures.Get("ui-title", 900);
    // Asked for at 900 it still takes 240 pixels, as its middle is stretched when it is drawn.
    EXPECT_EQ(pixels(title), 240);
    EXPECT_EQ(std::vector({ title.corner, title.cornerTop, title.cornerBottom }), std::vector({ 60.f, 56.f, 34.f }));
}

// In a hurry Get() draws nothing new: a picture shows nothing and a letter has no width. Once
// Finish() has brought them in, the versions have to be higher than those noted before, since that
// is how users learn to ask again.
TEST_F(Render, InAHurryNewPicturesAndLettersComeLater)
{
    Pictures& pictures = Pictures::Instance();
    const auto middle = [&](float width) {
        const Picture& picture = pictures.Get("icon-diamond", width);
        DrawList list;
        AddBox(list, picture.texture, picture.uv, { { 0, 0 }, { 100, 100 } });
        return PixelAt(Show(list), { 50, 50 });
    };
    // This 7 has an outline and the one in the texts below has none, so the two are separate
    // wishes and both have to come later.
    const auto letterWidth = [] { return Letters::Instance().Get(U'7', { .size = 41, .outline = 3 }).outline.size.x; };
    const auto isEmpty = [](std::string_view text) {
        return LayText(text, { .size = 41 }, {}, TextOverflow::ResizeFreely).triangles.Vertices().empty();
    };
    const uint32_t background = PixelAt(Show({}), { 50, 50 });
    // Has the 1 drawn before the hurry begins. In 17 only the 7 is missing then, and still the
    // text has no triangles at all.
    EXPECT_FALSE(isEmpty("1"));
    pictures.SetHurried(true);
    EXPECT_EQ(middle(100), background);
    EXPECT_EQ(letterWidth(), 0);
    EXPECT_TRUE(isEmpty("17")) << "a text appears whole";
    const std::pair versions { pictures.Version(), Letters::Instance().Version() };

    Background::Finish();
    EXPECT_GT(pictures.Version(), versions.first);
    EXPECT_GT(Letters::Instance().Version(), versions.second);
    EXPECT_GT(letterWidth(), 0);
    EXPECT_FALSE(isEmpty("17"));
    EXPECT_NE(middle(100), background);
    EXPECT_EQ(middle(150), middle(100)) << "the size that is there shows meanwhile";
    // Now 100 means 125 pixels, which nobody has drawn; the 100 that are there have to do.
    pictures.SetPixelScale(1.25f);
    EXPECT_NE(middle(100), background) << "also when the window is resized";
    pictures.SetPixelScale(1);
    Background::Finish();
}

TEST_F(Render, BeyondAFramesAllowanceAndWhenItTakesLongAPictureComesLater)
{
    Pictures& pictures = Pictures::Instance();
    // A picture drawn at once leaves the version as it is, while one that Finish() brings in
    // raises it, which tells the two apart.
    const auto comesLater = [&](float width) {
        const uint32_t before = pictures.Version();
        pictures.Get("icon-diamond", width);
        Background::Finish();
        return pictures.Version() > before;
    };
    pictures.Tidy();
    // With an allowance of 0 the first new picture of a frame is still drawn at once and the
    // second waits. In the next frame the one of 803 waits although it comes first, as it would
    // take long, and it uses nothing up: 47 is drawn at once after it.
    pictures.SetAllowance(0);
    EXPECT_FALSE(comesLater(41));
    EXPECT_TRUE(comesLater(43));
    pictures.Tidy(); // the next frame
    EXPECT_TRUE(comesLater(803));
    EXPECT_FALSE(comesLater(47));
    pictures.SetAllowance({});
}

// Each case asks for something new and then closes the frame. ReadyToShow() tells whether that
// frame may be shown or should wait for what is missing; once Finish() has brought it in, the next
// frame has to be ready in each case.
TEST_F(Render, WhatIsNewIsShownWholeUnlessThatTakesLong)
{
    constexpr float kFrame = 0.02f;
    Pictures& pictures = Pictures::Instance();
    // Asks first, while the wishes of this frame still count, then tidies and moves the clock.
    // Spending at the end uses up the coming frame's allowance, so what a case asks for can't be
    // drawn at once.
    const auto shows = [&] {
        const bool ready = pictures.ReadyToShow();
        pictures.Tidy();
        Clock::Advance(kFrame);
        pictures.Spend([] { }); // which is all that a frame has
        return ready;
    };
    const auto letter = [](char32_t which) { Letters::Instance().Get(which, { .size = 43 }); };
    pictures.SetAllowance(0);
    const struct {
        const char* name;
        std::function<void()> ask;
        bool shows;
    } cases[] = {
        { "a new picture", [&] { pictures.Get("icon-coin", 60); }, false },
        { "one that is there almost as large", [&] { pictures.Get("icon-coin", 80); }, true },
        { "one that would be a blur", [&] { pictures.Get("icon-coin", 300); }, false },
        { "a new letter", [&] { letter(U'8'); }, false },
        { "one for a list that moves",
            [&] {
                pictures.KeepMoving();
                pictures.Get("icon-book", 60);
                letter(U'9');
            },
            true },
        { "one in a fight",
            [&] {
                pictures.SetHurried(true);
                pictures.Get("icon-island", 60);
            },
            true },
        { "a window over it",
            [&] {
                pictures.ShowWhole();
                pictures.Get("icon-gear", 60);
                pictures.SetHurried(false);
            },
            false },
    };
    // Also uses up the allowance before the first case begins.
    EXPECT_TRUE(shows());
    for (const auto& one : cases) {
        // The 60 pixels from the first case serve for 80 but would be a blur at 300. A moving list
        // and a hurry let the frame through with gaps, while ShowWhole() makes it wait even in a
        // hurry.
        one.ask();
        EXPECT_EQ(shows(), one.shows) << one.name;
        Background::Finish();
        EXPECT_TRUE(shows()) << one.name;
    }
    pictures.Get("icon-arena", 60);
    float waited = 0;
    // Finish() isn't called here, so time has to end the waiting: after more than half a second,
    // which is 25 frames of 0.02 s, and before two seconds are over.
    while (!shows()) {
        waited += kFrame;
        ASSERT_LT(waited, 2);
    }
    EXPECT_GT(waited, 0.5f);
    Background::Finish();
    pictures.SetAllowance({});
}

// The 24 passing pictures make 96 MB together, each asked for in one frame only, while
// icon-diamond is asked for in all of them and has to keep its texture. Memory has to stay below
// one and a half budgets.
TEST_F(Render, BeyondTheBudgetPicturesGoThatNobodyDraws)
{
    Pictures& pictures = Pictures::Instance();
    const TextureId shown = pictures.Get("icon-diamond", 600).texture;
    size_t peak = 0;
    for (int frame = 0; frame < 24; ++frame) { // 4 MB each
        EXPECT_EQ(pictures.Get("icon-diamond", 600).texture, shown);
        pictures.Put(Format("passing-{0}", frame), Image::Blank(1024, 1024));
        pictures.Get(Format("passing-{0}", frame));
        // Measured before Tidy(), when the new picture is in and those of earlier frames haven't
        // made room for it yet.
        peak = std::max(peak, pictures.Bytes());
        pictures.Tidy();
    }
    EXPECT_LT(peak, pictures.Budget() * 3 / 2);
    Show({});
    EXPECT_LT(Device::Instance().Textures().bytes, pictures.Budget() * 3 / 2);
    EXPECT_NE(pictures.Get("passing-0").texture, 0u) << "it comes back when it is wanted";
    // Pictures is shared, so what this test put in is taken out again.
    for (int frame = 0; frame < 24; ++frame) {
        pictures.Remove(Format("passing-{0}", frame));
    }
}

// show() plays a frame with count letters in sight. The first crowd is gone from sight in the next
// frame: memory falls below half, while the one letter shown keeps its place and the version
// stays. OldestValid() rises, so texts laid out earlier have to ask again.
TEST_F(Render, LettersGoThatNobodyShowsAndThoseInSightStay)
{
    constexpr int kMany = 130; // of these are too many to keep
    Letters& letters = Letters::Instance();
    const auto show = [&](char32_t first, int count) {
        for (char32_t letter = first; letter < first + static_cast<char32_t>(count); ++letter) {
            letters.Get(letter, { .size = 240 });
        }
        letters.Tidy();
        return letters.Version();
    };
    const auto place = [&] { return letters.Get(U'七', { .size = 240 }).fill.place.uv; };
    const Rect shown = place();
    const uint32_t asking = show(U'鱗', kMany);
    const size_t full = Device::Instance().Textures().bytes;
    EXPECT_EQ(show(U'七', 1), asking);
    EXPECT_EQ(letters.OldestValid(), asking) << "texts that were out of sight ask anew";
    Show({});
    EXPECT_LT(Device::Instance().Textures().bytes, full / 2);
    EXPECT_EQ(place(), shown);

    // A crowd that stays in sight is kept although it is too large. If some of its letters went
    // each time, they would be drawn anew in each frame and the version would climb.
    const uint32_t crowded = show(U'鹿', kMany);
    for (int frame = 0; frame < 5; ++frame) {
        EXPECT_EQ(show(U'鹿', kMany), crowded) << "all are in sight";
    }
}

// Three things meet here: a label with a new text, a letter that isn't drawn yet, and a crowd of
// letters that wants the room of the old one.
TEST_F(Render, OldWordsStayUntilTheNewOnesAreDrawnAlsoWhenLettersGo)
{
    Letters& letters = Letters::Instance();
    const auto askForMany = [&](char32_t first) {
        for (char32_t letter = first; letter < first + 130; ++letter) {
            letters.Get(letter, { .size = 240 });
        }
    };
    auto& words = Node::Make("Words").Add<Label>();
    const auto frame = [&] {
        DrawList list;
        words.FillGeometry(list);
        for (Vertex& corner : list.EditVertices()) {
            // The words lie around their own origin, which is the corner of the screen, so they
            // are moved inside to be seen whole.
            corner.position += Vec2 { 100, 100 };
        }
        // Comes between filling the list and drawing it, so if a letter in use went, the pixels
        // would tell.
        letters.Tidy();
        return Show(list).pixels;
    };
    words.SetText("旧");
    const std::vector<uint8_t> old = frame();
    askForMany(U'鱗');
    frame();
    // In a hurry the new letter is put aside and the label goes on with its old word. Without new
    // words the old letter has to count as in sight, or the next crowd would take its place.
    Pictures::Instance().SetHurried(true);
    words.SetText("新");
    frame();
    Pictures::Instance().SetHurried(false);
    askForMany(U'鹿'); // they take every free place
    EXPECT_TRUE(frame() == old);
    Background::Finish();
    EXPECT_FALSE(frame() == old);
}

// Eleven pictures in four large widths make 44 drawings that nobody shows any more and that push
// memory over the budget. They have to go, while each wish for 40 has to be answered with
// something to see, before and after Tidy().
TEST_F(Render, WhatIsOnScreenNeverGoesBlankWhenOthersGo)
{
    Pictures& pictures = Pictures::Instance();
    // Each is in sight in one small size, and was shown in large ones before.
    std::vector<std::string> inSight;
    for (int i = 0; i < 11; i++) {
        const std::string& name = inSight.emplace_back(Format("VIP_Small_{0}", i));
        pictures.Get(name, 40);
        for (const float width : { 500.f, 501.f, 502.f, 503.f }) {
            pictures.Get(name, width);
        }
    }
    pictures.SetAllowance(0);
    const size_t before = pictures.Bytes();
    ASSERT_GT(before, pictures.Budget());
    int blank = 0;
    // Counts the pictures whose middle is still the black of an empty frame. Boxes 40 wide stand
    // 50 apart, so none covers another.
    const auto countBlank = [&] {
        DrawList list;
        const auto center = [](size_t i) { return Vec2 { 25 + 50 * static_cast<float>(i), 100 }; };
        for (size_t i = 0; i < inSight.size(); i++) {
            const Picture& picture = pictures.Get(inSight[i], 40);
            AddBox(list, picture.texture, picture.uv, Rect::Around(center(i), { 40, 40 }));
        }
        const Image shown = Show(list);
        for (size_t i = 0; i < inSight.size(); i++) {
            blank += PixelAt(shown, center(i)) == PackColor({ 0, 0, 0, 1 }) ? 1 : 0;
        }
    };
    for (int frame = 0; frame < 12; frame++) {
        countBlank();
        pictures.Tidy();
        countBlank(); // before anything that is drawn beside the frames has come
        // Work put aside stays open over two frames out of three, and what is there has to serve
        // meanwhile.
        if (frame % 3 == 2) {
            Background::Finish();
        }
    }
    EXPECT_LT(pictures.Bytes(), before / 2);
    // At this scale 40 means 80 pixels. Until these are drawn, the former ones have to be shown
    // larger.
    pictures.SetPixelScale(2); // the window moves to a denser display
    countBlank();
    Background::Finish();
    countBlank();
    EXPECT_EQ(blank, 0);
    pictures.SetAllowance({});
    pictures.SetPixelScale(1);
}

// The scale goes from 1 to 1.59 and the width from 300 to 359, so the pixels wanted grow from 300
// to about 571. On the way the one drawing is stretched and memory stays as it was; a sharper one
// is made once the size has come to rest.
TEST_F(Render, WhileTheWindowIsDraggedLargerNothingIsDrawnAnew)
{
    Pictures& pictures = Pictures::Instance();
    pictures.Get("icon-diamond", 300);
    // A copy, so that it still tells the old texture when the entry has changed.
    const Picture shown = pictures.Get("icon-diamond", 300);
    const size_t before = pictures.Bytes();
    pictures.SetAllowance(0.008);
    const auto frame = [&](float width) {
        const Picture& picture = pictures.Get("icon-diamond", width);
        EXPECT_EQ(picture.texture, shown.texture);
        pictures.Tidy();
    };
    for (int step = 0; step < 60; ++step) {
        pictures.SetPixelScale(1 + 0.01f * static_cast<float>(step));
        frame(300 + static_cast<float>(step)); // what covers the window also changes its own size
    }
    Background::Finish();
    EXPECT_EQ(pictures.Bytes(), before);
    // frame() still asks for the old texture while the size rests; the new one comes in with
    // Finish() below.
    for (int rest = 0; rest < 20; ++rest) {
        frame(359);
    }
    pictures.Get("icon-diamond", 359);
    Background::Finish();
    EXPECT_GT(pictures.Bytes(), before);
    EXPECT_NE(pictures.Get("icon-diamond", 359).texture, shown.texture);
    pictures.SetAllowance({});
    pictures.SetPixelScale(1);
}

TEST_F(Render, AKeptFrameOutlivesTheNextOnes)
{
    DrawList list;
    // Texture 0 with an empty uv gives the bare color.
    AddBox(list, 0, {}, { { 0, 0 }, { 100, 100 } }, PackColor(kRed));
    const Image shown = Show(list);
    const TextureId kept = Device::Instance().KeepFrame();
    // An empty frame, all black, which must not reach the one that was kept.
    Show({});
    const Image read = Device::Instance().ReadKept(kept);
    ASSERT_EQ(read.pixels.size(), shown.pixels.size());
    EXPECT_EQ(PixelAt(read, { 50, 50 }), PackColor(kRed));
    EXPECT_EQ(PixelAt(read, { 150, 50 }), PixelAt(shown, { 150, 50 }));
}

// A new device knows none of the old textures, so the ids that users hold lead nowhere and the
// version has to rise. The photo from Put() and the icon both have to look as before.
TEST_F(Render, PicturesComeBackAfterTheirTexturesWereLost)
{
    Pictures& pictures = Pictures::Instance();
    pictures.Put("photo", Plain(2000, 1000, kRed));
    const auto middle = [&](std::string_view name) {
        const Picture& picture = pictures.Get(name, 100);
        DrawList list;
        AddBox(list, picture.texture, picture.uv, { { 0, 0 }, { 100, 100 } });
        return PixelAt(Show(list), { 50, 50 });
    };
    // A side longer than 1024 is brought down to it in proportion: 2000 x 1000 becomes 1024 x 512.
    EXPECT_EQ(pictures.Get("photo").size, Vec2(1024, 512));
    const uint32_t icon = middle("icon-diamond");
    const uint32_t version = pictures.Version();
    EXPECT_EQ(middle("photo"), PackColor(kRed));
    // Asking for what is there leaves the version alone; otherwise each answer would make users
    // ask again.
    EXPECT_EQ(pictures.Version(), version);

    Device::Use(MakeMemoryDevice(640, 400));
    EXPECT_GT(pictures.Version(), version);
    EXPECT_EQ(middle("photo"), PackColor(kRed));
    EXPECT_EQ(middle("icon-diamond"), icon);

    uint32_t before = pictures.Version();
    EXPECT_FALSE(pictures.Exists("later"));
    pictures.Put("later", Plain(10, 10, kRed));
    EXPECT_GT(pictures.Version(), before); // who asked in vain learns of it
    before = pictures.Version();
    // Another picture under the same name has to raise the version too, or users would go on
    // showing the red one.
    pictures.Put("photo", Plain(10, 10, { 0, 0, 1, 1 }));
    EXPECT_GT(pictures.Version(), before);
    EXPECT_EQ(middle("photo"), PackColor({ 0, 0, 1, 1 }));
    pictures.Remove("photo");
    EXPECT_FALSE(pictures.Exists("photo"));
}

// LogCounter counts lines of every level, so Exists() has to stay silent, and of the two Get()
// calls with different widths only one may report.
TEST_F(Render, MissingPicturesAreTilesAndReportedOnce)
{
    const LogCounter log;
    EXPECT_FALSE(Pictures::Instance().Exists("no-such-picture"));
    const Picture picture = Pictures::Instance().Get("no-such-picture", 50);
    Pictures::Instance().Get("no-such-picture", 80, true);
    EXPECT_TRUE(picture.missing);
    EXPECT_NE(picture.texture, 0u);
    EXPECT_EQ(log.Lines(), 1);
}

}

/// Drawings that aren't square may come out a pixel wider or narrower than asked for.
TEST_F(Render, EachSizeOfAPictureIsDrawnOnce)
{
    // Were a drawing filed under the width it came out with, a wish for 33 answered with 34 pixels
    // would find nothing the next time and be drawn again. Equal addresses show that both calls
    // reach one entry.
    Pictures& pictures = Pictures::Instance();
    for (const float width : { 33.f, 34.f, 35.f, 36.f, 37.f, 38.f }) {
        const Picture& first = pictures.Get("arm-rest", width);
        EXPECT_EQ(&pictures.Get("arm-rest", width), &first) << width;
    }
}
