/*
 * Checks how the resource manager turns kinds and names into paths, loads templates, copies and
 * sounds, and keeps screenshots, and how materials find their textures. A temporary folder takes
 * the place of the device's storage, and the world is emptied after each test because loading can
 * leave nodes in it.
 */
#include "services/ResourceManager.h"

#include "engine/effect/Effects.h"
#include "engine/effect/ParticleSystem.h"
#include "engine/effect/Trail.h"
#include "engine/object/World.h"
#include "engine/render/Image.h"
#include "engine/storage/Files.h"
#include "services/MaterialManager.h"
#include "tables/AssetTables.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

namespace {

class ResourceManagerTest : public testing::Test {
protected:
    void SetUp() override { AddEffectComponents(); }
    void TearDown() override { World::Instance().Reset(); }

    const TempFolder folder;
    ResourceManager& manager = ResourceManager::Instance();
};

TEST_F(ResourceManagerTest, BuildsPaths)
{
    EXPECT_EQ(manager.FormatPath(ResPath::UIPath, "UI_Main"), "ResUI/UI_Main");
    // This kind has a path of its own and needs no name.
    EXPECT_EQ(manager.FormatPath(ResPath::Finger, ""), "ResUI/FingerRun");
    EXPECT_EQ(manager.GetPath(ResPath::Null), "");
    EXPECT_EQ(manager.FormatTablePath("unit.txt"), folder / "Tables/unit.txt");
    EXPECT_EQ(manager.FormatAssetsBundlePath("a"), "file://" + folder / "AssetsBundles//ANDROID/a");
    EXPECT_EQ(manager.FormatPathInGame(InGamePath::RemotePng), folder / "PackTexture");
}

TEST_F(ResourceManagerTest, LoadsTemplatesCopiesComponentsAndSounds)
{
    EXPECT_TRUE(manager.GetResource<NodeTemplate>("hit", false, ResPath::Particle));
    // The three calls that follow yield nothing, and the number of roots shows that they leave no
    // half-made copy behind either.
    const size_t before = World::Instance().Roots().size();
    EXPECT_FALSE(manager.GetResource<Node>("Effect/hit", false));
    EXPECT_FALSE(manager.GetResource<Node>("Effect/missing", true));
    EXPECT_FALSE(manager.GetResource<Trail>("Effect/hit", true)) << "there is none on it";
    EXPECT_EQ(World::Instance().Roots().size(), before);
    const Maybe<Node> first = manager.GetResource<Node>("Effect/hit", true);
    const Maybe<ParticleSystem> second = manager.GetResource<ParticleSystem>("Effect/hit", true);
    // Each call builds a copy of its own, so the component belongs to another node than the first.
    EXPECT_NE(first.Get(), &second->GetNode());
    EXPECT_GT(manager.GetResource<AudioClip>("coin", false, ResPath::Sound)->Length(), 0.1f);
    EXPECT_FALSE(manager.GetResource<AudioClip>("../pictures/coin", false, ResPath::Sound));
}

TEST_F(ResourceManagerTest, KeepsNumberedScreenshots)
{
    // An empty function brings back the real time, with which the files are stamped; the capture
    // times are compared with it below.
    SetUtcClock({}); // that of the files
    const Image image = Image::Blank(6, 4);
    for (const char* name : { "0", "3", "10", "../outside" }) {
        manager.SaveScreenShot(image, name);
    }
    // The name that leads out of the folder must write nothing there.
    EXPECT_FALSE(Files::Exists(folder / "outside.png"));
    const auto captured = manager.GetAllScreenShots();
    ASSERT_EQ(captured.size(), 2u);
    EXPECT_EQ(captured[1].tex, "ScreenShot/3");
    EXPECT_LT(std::abs((DateTime::UtcNow() - captured[1]._captureTime).TotalSeconds()), 60);
    manager.ClearScreenShots();
    // Clearing takes only number 3 away; 0 and 10 stay.
    EXPECT_EQ(Files::List(folder / "ScreenShot"), (std::vector<std::string> { "0.png", "10.png" }));
}

TEST_F(ResourceManagerTest, MaterialsTakeTheTextureOfTheirPiece)
{
    // Both rows are for the same rope, pieces 0 and 1. The texture of the second does not exist,
    // so its material is there but without a picture. The knot has no row and gets no material at
    // all.
    LoadText(TableTexture::Instance(), "1\t10001\t1\t0\tfield-rope\n2\t10001\t1\t1\tnot-drawn-yet\n");
    MaterialManager& materials = MaterialManager::Instance();
    EXPECT_EQ(materials.GetMaterial(ItemTextureType::rope, 10001, 0)->mainTexture, "field-rope");
    EXPECT_EQ(materials.GetMaterial(ItemTextureType::rope, 10001, 1)->mainTexture, "");
    EXPECT_FALSE(materials.GetMaterial(ItemTextureType::knot, 10001, 0));
}

}
