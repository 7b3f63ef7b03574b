/*
 * Checks file writes, saved preferences, settings, compression, archives and digests, mostly
 * against real files. A TempFolder stands for the data folder, so it has to exist before
 * Preferences::Reload or Variables::Reload, whose state is shared by the whole process.
 * Preferences are reloaded after saving to prove that values come from disk and not from memory.
 * The compression and archive tests cut or alter good data and expect no result at all rather than
 * a partial one.
 */
#include "engine/object/Background.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/storage/Gzip.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/storage/Zip.h"
#include "tests/TempFolder.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace {

Bytes ToBytes(std::string_view text) { return { text.begin(), text.end() }; }

std::string Hex(ByteView bytes) { return Text::ToHex(bytes); }

}

TEST(Files, WritesReplaceTheWholeFileAndLeaveNothingElse)
{
    const TempFolder folder;
    const std::string path = folder / "deep/er/file";
    EXPECT_FALSE(Files::Read(path));
    EXPECT_TRUE(Files::Write(path, "a longer first text"));
    // The second text is shorter, so any rest of the first would show. Its byte order mark is
    // dropped by ReadText.
    EXPECT_TRUE(Files::Write(path, "\xEF\xBB\xBFsecond"));
    EXPECT_EQ(Files::ReadText(path), "second");
    EXPECT_EQ(Files::List(folder / "deep/er"), std::vector<std::string> { "file" });
    EXPECT_FALSE(Files::Write(path + "/below-a-file", "x"));
    EXPECT_FALSE(Files::Read(folder.Path())); // a folder
}

TEST(Files, PathsStayBelowTheirRoot)
{
    EXPECT_EQ(Files::Below("/root", "a//b.txt"), "/root/a//b.txt");
    // "a/../../b" goes down one and up two, so it ends above the root. Backslashes count as
    // separators too.
    for (const std::string_view path : { "/etc/passwd", "..", "a/../../b", "a\\..\\b", "\\a" }) {
        EXPECT_FALSE(Files::Below("/root", path)) << path;
    }
    EXPECT_FALSE(Files::ReadContent("../README.md"));
    EXPECT_TRUE(Files::ReadContent("pictures/ui/ui-btn.svg"));
}

TEST(Preferences, KeepTypesAndAwkwardTexts)
{
    const TempFolder folder;
    Preferences::Reload();
    Preferences::SetInt("int", -7);
    Preferences::SetFloat("float", 0.1f);
    // Tabs and line breaks also divide the fields and lines of the file, so keys and texts that
    // hold them must not be taken for such divisions.
    Preferences::SetString("a key\twith\nall", "back\\slash\ttab\nline=end");
    Preferences::SetInt("gone", 1);
    Preferences::DeleteKey("gone");
    EXPECT_TRUE(Preferences::Save());
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("int"), -7);
    EXPECT_EQ(Preferences::GetFloat("float"), 0.1f);
    EXPECT_EQ(Preferences::GetString("a key\twith\nall"), "back\\slash\ttab\nline=end");
    EXPECT_EQ(Preferences::GetString("int", "another type"), "another type");
    EXPECT_FALSE(Preferences::HasKey("gone"));
}

TEST(Preferences, OneLostOrSpoiledFileCostsNothing)
{
    const TempFolder folder;
    Preferences::Reload();
    for (const std::string file : { "preferences.txt", "preferences.txt.old" }) {
        const std::string path = folder / file;
        // Each round saves a new level, damages one of the two files and reloads. If the other
        // file lagged one save behind, the result would be level - 1.
        for (int level = 1; level <= 6; ++level) {
            Preferences::SetInt("level", level);
            Preferences::SetString("guest", "GUE");
            Preferences::Save();
            const std::string whole = Files::Read(path).value();
            const std::string zeros(whole.size(), '\0');
            // Levels 1 to 5 take these in turn, and level 6 leaves the file missing. The last one
            // keeps the length and changes a letter, so only a check of the content can tell.
            const std::string spoiled[] = { "", whole.substr(0, whole.size() / 2), zeros,
                zeros + whole.substr(whole.rfind('\n')), Text::Replace(whole, "GUE", "GUF") };
            Files::Remove(path);
            if (level <= std::ssize(spoiled)) {
                Files::Write(path, spoiled[level - 1]);
            }
            Preferences::Reload();
            EXPECT_EQ(Preferences::GetInt("level"), level) << file;
            EXPECT_EQ(Preferences::GetString("guest"), "GUE") << file;
        }
    }
    Files::Remove(folder / "preferences.txt.old");
    Files::Write(folder / "preferences.txt", "int\tlevel\t8\nend");
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("level"), 8) << "as earlier versions wrote it";
}

TEST(Preferences, AreWrittenInTheBackgroundOnceASecond)
{
    const TempFolder folder;
    const std::string path = folder / "preferences.txt";
    Preferences::Reload();
    // Finish waits for the background write, without which the read could come too early.
    const auto stored = [&] {
        Background::Finish();
        const std::string lines = Files::Read(path).value_or("");
        return lines.substr(0, lines.find('\n'));
    };
    Preferences::SetInt("a", 1);
    Preferences::Update(100);
    EXPECT_EQ(stored(), "int\ta\t1");
    Preferences::SetInt("a", 2);
    // Half a second after the write at 100 is too soon, so the 2 waits until 101.1.
    Preferences::Update(100.5);
    EXPECT_EQ(stored(), "int\ta\t1");
    Preferences::Update(101.1);
    EXPECT_EQ(stored(), "int\ta\t2");

    Preferences::SetInt("a", 3);
    Preferences::Update(200);
    EXPECT_TRUE(Preferences::Save()); // also waits for one that is under way
    EXPECT_EQ(stored(), "int\ta\t3");
}

TEST(Preferences, KeepWhatTheDiskRefused)
{
    const TempFolder folder;
    Preferences::Reload();
    Files::MakeFolder(folder / "preferences.txt"); // nothing can take its place
    Preferences::SetInt("a", 1);
    EXPECT_FALSE(Preferences::Save());
    Files::Remove(folder / "preferences.txt");
    // The refused value must still count as unsaved, and the reload below shows that this call
    // wrote it.
    EXPECT_TRUE(Preferences::Save());
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("a"), 1);
}

TEST(Variables, TheCommandLineCountsMostThenTheDataFolder)
{
    const TempFolder folder;
    // Covers a remark containing "=", spaces and a carriage return around a value, a value with
    // its own "=", which is split at the first, and a line without any.
    Files::Write(folder / "settings.txt", "# a remark = 1\nserver = 127.0.0.1:90 \r\nkey=a=b\nlight = on\nbroken\n");
    Variables::Reload();
    EXPECT_EQ(Variables::GetText("server"), "127.0.0.1:90");
    EXPECT_EQ(Variables::GetText("key"), "a=b");
    EXPECT_TRUE(Variables::GetBool("light"));
    EXPECT_EQ(Variables::GetInt("absent", 5), 5);
    Variables::Set("server", "other");
    EXPECT_EQ(Variables::GetText("server"), "other");
    Files::Remove(folder / "settings.txt");
    Variables::Reload();
    EXPECT_EQ(Variables::GetText("key", "none"), "none");
}

TEST(Gzip, RefusesBrokenCutAndSwollenData)
{
    const Bytes plain(3'000'000, 'x');
    Bytes packed = Gzip::Deflate(plain);
    EXPECT_LT(packed.size(), 10'000u);
    EXPECT_EQ(Gzip::Inflate(packed), plain);
    // The limit is inclusive: 3,000,000 bytes pass, and a limit of 2,999,999 refuses them.
    EXPECT_EQ(Gzip::Inflate(packed, plain.size()), plain);
    EXPECT_FALSE(Gzip::Inflate(packed, plain.size() - 1));
    EXPECT_FALSE(Gzip::Inflate(ByteView(packed).first(packed.size() - 1)));
    packed[packed.size() / 2] ^= 1;
    EXPECT_FALSE(Gzip::Inflate(packed));
    EXPECT_FALSE(Gzip::Inflate({}));
    EXPECT_EQ(Gzip::Inflate(Gzip::Deflate({})), Bytes());
}

TEST(Zip, UnpacksBelowItsFolderOnly)
{
    const TempFolder folder;
    // Write takes the climbing names as they are, so the choice falls to Unpack, which skips them
    // and still unpacks the rest.
    const Bytes archive = Zip::Write({ { "图片/a.png", ToBytes("one") }, { "../climbs", ToBytes("x") },
        { "/absolute", ToBytes("x") }, { "a/../../b", ToBytes("x") }, { "empty", {} } });
    EXPECT_EQ(Zip::Unpack(archive, folder / "in"), (std::vector<std::string> { "图片/a.png", "empty" }));
    EXPECT_EQ(Files::Read(folder / "in/图片/a.png"), "one");
    // List names files and not folders, so "in" doesn't show, but a file from "../climbs" or
    // "a/../../b" would.
    EXPECT_TRUE(Files::List(folder.Path()).empty());
}

TEST(Zip, RefusesBrokenAndSwollenArchives)
{
    Bytes archive = Zip::Write({ { "a", Bytes(1000, 'a') }, { "b", Bytes(1000, 'b') } });
    EXPECT_EQ(Zip::Read(archive, { .bytes = 2000 })->size(), 2u);
    EXPECT_FALSE(Zip::Read(archive, { .bytes = 1999 }));
    EXPECT_FALSE(Zip::Read(archive, { .entries = 1 }));
    EXPECT_FALSE(Zip::Read(ByteView(archive).first(archive.size() / 2)));
    EXPECT_FALSE(Zip::Read(ToBytes("no archive")));

    // The list says 1000 bytes; a liar says 1.
    constexpr std::string_view kListEntry = "PK\x01\x02";
    const auto entry = std::search(archive.begin(), archive.end(), kListEntry.begin(), kListEntry.end());
    // Bytes 24 to 27 of a list entry hold the unpacked size, lowest byte first. 1000 is E8 03 00
    // 00, so changing two bytes is enough to make it 1.
    entry[24] = 1;
    entry[25] = 0;
    EXPECT_FALSE(Zip::Read(archive));
}

TEST(Cipher, AgreesWithPublishedVectors)
{
    EXPECT_EQ(Hex(Cipher::Md5(AsBytes("message digest"))), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(Hex(Cipher::Sha1(AsBytes("abc"))), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(Hex(Cipher::HmacSha1(AsBytes("Jefe"), AsBytes("what do ya want for nothing?"))),
        "effcdf6ae5eb2fa2d27416d5f184df9c259a7c79");
    EXPECT_NE(Cipher::Random(16), Cipher::Random(16));
}

TEST(Files, TheNextWriteRemovesWhatAKillHasLeft)
{
    const TempFolder folder;
    const auto past = std::filesystem::file_time_type::clock::now() - std::chrono::hours(1);
    Files::MakeFolder(folder / "saves");
    // Only the first is both marked as unfinished and an hour old. The second is recent and might
    // still be in use, and the third lacks the mark.
    for (const std::string name : { "a.unfinished-killed", "b.unfinished-active", "c.backup" }) {
        // The temporary stream closes at the end of this statement, so its write can't renew the
        // time set below.
        std::ofstream(folder / ("saves/" + name)) << "half";
        if (name[0] != 'b') {
            std::filesystem::last_write_time(folder / ("saves/" + name), past);
        }
    }
    Files::Write(folder / "saves/d", "whole");
    EXPECT_EQ(Files::List(folder / "saves"), (std::vector<std::string> { "b.unfinished-active", "c.backup", "d" }));
}
