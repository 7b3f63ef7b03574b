/*
 * Runs a battle from loading to leaving. The constructors take the opponent and work out the
 * region texts; EnterScene reads assets ahead, initialises the battle's managers and pushes the
 * battle screen with the opponent's data. Update decides in each frame whether pictures are
 * hurried, and LeaveScene ends effects and puts back state that outlives the scene. Much of that
 * state sits in singletons and in GameConfige, so what a battle changes there has to be undone on
 * the way out.
 */
#include "app/BattleScene.h"

#include "app/SceneLoadManager.h"
#include "battle/ai/AttackManage.h"
#include "battle/ai/EnemyAI.h"
#include "battle/camera/CameraManager.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "core/TimeEventManager.h"
#include "core/player/PlayerData.h"
#include "engine/audio/AudioClip.h"
#include "engine/object/Template.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Files.h"
#include "engine/text/Fonts.h"
#include "net/requests/BattleRequests.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/ranks/GradeTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/RewardPopUps.h"
#include "ui/framework/UIFactory.h"
#include "util/Device.h"
#include "util/LogManager.h"
#include "util/battle/BattleSync.h"

namespace {

constexpr int kBattleMusic = 5;

// Steps 3 to 6 are logged only if there is a GameManager; a jump from 2 to 7 means that there was
// none.
void LogStep(int step) { LogManager::Log("enter battle scene {0}", step); }

/// The files of one kind in a folder of the content, without their ending.
std::vector<std::string> NamesIn(std::string_view folder, std::string_view ending)
{
    std::vector<std::string> names;
    for (const std::string& file : Files::List(Format("{0}/{1}", Files::ContentRoot(), folder))) {
        if (file.ends_with(ending)) {
            // With the ending ".ogg", "bang.ogg" becomes "bang".
            names.push_back(file.substr(0, file.size() - ending.size()));
        }
    }
    return names;
}

/// What hits and shots make appear or sound is read while the loading screen still shows.
void ReadAhead()
{
    for (const std::string_view folder : { "Effect", "Prefabs/FloatLabels", "Prefabs/HPBar", "Prefabs/Weapons" }) {
        for (const std::string& name : NamesIn(Format("templates/{0}", folder), ".xml")) {
            // Templates are asked for with their folder, the pictures below by their bare name.
            // The results are dropped here; the calls matter for what they load.
            TemplateLibrary::Instance().Get(Format("{0}/{1}", folder, name));
        }
    }
    for (const std::string_view folder : { "battle", "effects", "faces", "field", "weapons" }) {
        for (const std::string& name : NamesIn(Format("pictures/{0}", folder), ".svg")) {
            Pictures::Instance().Measure(name);
        }
    }
    for (const std::string& name : NamesIn("sounds", ".ogg")) {
        if (!name.starts_with("music-")) {
            AudioClip::Load(name);
        }
    }
    // The 95 printable ASCII characters; other letters are not measured here.
    for (char32_t letter = U' '; letter <= U'~'; ++letter) {
        Fonts::Advance(letter);
    }
}

/// A friend's challenge can be taken up over them.
void DiscardRewards()
{
    if (const auto rewards = RewardPopUp::Instance()) {
        rewards->Discard();
    }
    if (const auto rewards = FundPopUp::Instance()) {
        rewards->Discard();
    }
}

/// A region is "province,city"; the city may be missing.
struct Region {
    std::string province, city;

    explicit Region(std::string_view text)
    {
        // "Hunan,Changsha" gives both parts, "Hunan" leaves the city empty, and anything after a
        // second comma is ignored. parts[0] relies on SplitViews giving at least one part even for
        // an empty text.
        const std::vector<std::string_view> parts = Text::SplitViews(text, ',');
        province = parts[0];
        city = parts.size() > 1 ? parts[1] : "";
    }
};

}

BattleScene::BattleScene()
{
    AudioManager::Instance().PlayerBGMClip(kBattleMusic);
    if (const auto tips = PlayerNews::Instance()) {
        tips->DismissInvitations();
    }
}

BattleScene::BattleScene(BattleOpponent enemy)
    : BattleScene()
{
    // Moved first, because SetRegions reads the province from the member; the parameter no longer
    // holds it.
    _enemy = std::move(enemy);
    SetRegions(PlayerData::Instance().Province, _enemy.province);
}

// Against "Hunan,Yueyang", a player from "Hunan,Changsha" gets the cities "Changsha" and
// "Yueyang". Against "Hubei,Wuhan" the same player still shows "Changsha", but the enemy shows
// "Hubei-Wuhan". With an empty enemy region, the player's province is shown and the enemy's text
// stays empty.
void BattleScene::SetRegions(std::string_view mine, std::string_view enemys)
{
    const Region my(mine);
    if (enemys.empty()) {
        _myProvince = my.province;
        return;
    }
    const Region enemy(enemys);
    const bool sameProvince = !my.city.empty() && !enemy.city.empty() && my.province == enemy.province;
    _enemyProvince = sameProvince ? enemy.city : Text::Replace(enemys, ",", "-");
    // Replaces the choice just made: a player known only as "Hunan" sees "Wuhan" for
    // "Hubei,Wuhan", or the enemy's province if that has no city.
    if (my.city.empty()) {
        _enemyProvince = enemy.city.empty() ? enemy.province : enemy.city;
    }
    _myProvince = my.city.empty() ? my.province : my.city;
}

void BattleScene::EnterScene()
{
    Scene::EnterScene();
    DiscardRewards();
    LogStep(1);
    ReadAhead();
    LogStep(2);
    // Without a GameManager none of the four is initialised, yet the battle screen still opens
    // below.
    if (const auto battle = GameManager::Instance()) {
        battle->Init();
        LogStep(3);
        CameraManager::Instance().Init();
        LogStep(4);
        AttackManage::Instance().Init();
        LogStep(5);
        EnemyAI::Instance().Init();
        LogStep(6);
    }
    OpenBattleScreen();
    LogStep(7);
    GameConfige::Need_Load_ChooseMode = false;
    Util::ClearPicture();
    GameConfige::TianYunAwardArr.clear();
}

void BattleScene::OpenBattleScreen()
{
    if (!GameDefines::IsRealPlayer(_enemy.id)) { // it is never far above the player
        constexpr float kHighest = 1.2f;
        // With a player's score of 1,000, an opponent of 1,500 is cut to 1,200 and one of 900
        // stays. The change is made in `_enemy` itself, so EnemyScore and Enemy_grade agree with
        // the screen. The grade follows the cut score and is 0 if the table has none for it.
        const int most = ToInt(static_cast<float>(PlayerData::Instance().Score_normal) * kHighest);
        _enemy.score = std::min(most, _enemy.score);
        const auto grade = TableChampionConfig::Instance().GetGradeByScore(_enemy.score);
        _enemy.grade = grade ? static_cast<int>(grade->id) : 0;
    }
    auto param = MakePtr<OpenParamterBattleEnemyInfo>();
    param->score = _enemy.score;
    param->name = _enemy.name;
    param->icon = _enemy.icon;
    param->id = _enemy.id;
    param->headframeid = _enemy.headFrameId;
    param->enemy_rank = _enemy.rank;
    param->enemy_toprank = _enemy.topRank;
    param->grade_id = _enemy.grade;
    param->_myProvince = _myProvince;
    param->_enemyProvince = _enemyProvince;
    param->enemy_level = _enemy.level;
    param->_enemyguildName = _enemy.guildName;
    param->_enemyguildmedalid = _enemy.guildMedalId;
    UIFactory::Instance().PushGamePanel(UIID_BattleMain, param);
}

/// The field's first picture is whole; from then on a new number or effect holds up no frame of the fight.
void BattleScene::Update()
{
    constexpr int kFirstPicture = 2; // frames
    Scene::Update();
    const Maybe<GameManager> battle = SceneLoadManager::Instance().IsLoading() ? nullptr : GameManager::Instance();
    // The order of the tests matters: frames count only once loading is over and while the battle
    // goes on. The first two of them are not hurried, the third is, and the end of the battle
    // switches it off again.
    Pictures::Instance().SetHurried(battle && !battle->IsOver() && ++_frames > kFirstPicture);
}

void BattleScene::LeaveScene()
{
    Scene::LeaveScene();
    // Pictures outlives the scene, and Update may have left the flag set.
    Pictures::Instance().SetHurried(false);
    for (const std::vector<int>* effects : { &drag_effects_id, &fly_effects_id }) {
        for (const int id : *effects) {
            // Ids of zero or less stand for no effect and are passed over.
            if (id > 0) {
                ParticleManager::Instance().EndParticleEffect(id);
            }
        }
    }
    // Covers leaving a battle against the AI while its verdict is still due: the replay data is
    // handled first, then the record is kept with the result as HasWon gives it.
    if (const Maybe<GameManager> battle = GameManager::Instance();
        battle && battle->AwaitsVerdict() && GameConfige::_isPlayWithAI) { // there the client's own word counts
        Util::RecodeReplayData();
        NetManager::KeepDuelRecord(battle->HasWon());
    }
    TimeEventManager::Instance().ReleaseBattle();
    Util::ClearPicture(); // each is a whole frame
    GameConfige::_muti_rewards_times = 1;
    WorldBossBattleManager::Release(); // the type may be the next battle's already
}
