/*
 * Decides whether a formation can be shown with this game's tables, and gets the player out of a
 * battle that can't go on. Refuse rests on CanHang and answers with no more than a floating text.
 * Leave picks the way out by the kind of battle: replays, wars and battles outside PVP just go
 * home, while the rest go through CallOff, which also sends the requests that end the battle.
 */
#include "util/battle/Unplayable.h"

#include "app/BattleScene.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "battle/flow/DuelHall.h"
#include "battle/modes/GameModes.h"
#include "battle/rigging/FormationLayout.h"
#include "net/Net.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/CoopRequests.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/room/UnitTables.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/FixedText.h"

namespace {

/// For long enough to explain why nothing begins, also when the home screen loads meanwhile.
void Explain(std::string_view why)
{
    constexpr float kStays = 4; // seconds
    FloatWord::ShowText(Util::FixedText(why), {}, kStays);
}

void GoHome(EUIResID screen)
{
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    MakePtr<MainScene>(screen)->Load();
}

}

bool Unplayable::CanHang(const FormationData& formation)
{
    // Each place needs an entry, even an empty one. Type 0 stands for empty and passes anywhere
    // but at the top board, which must hold a known board.
    const auto isKnown = [&](int place) {
        const Maybe<const Ptr<NewBoardData>> board = formation.boardsDic.Find(place);
        return board
            && ((*board)->typeId == 0 ? place != FormationLayout::kTopBoard
                                      : TableBoards::Instance().ContainsKey((*board)->typeId));
    };
    return FormationLayout::Exists(formation.formationID)
        && std::ranges::all_of(GameDefines::BoardFormationPosArr, isKnown)
        && std::ranges::all_of(formation.actorsDic, [](const auto& entry) {
               const int animal = entry.value->typeId;
               return animal == 0 || TableAnimals::Instance().ContainsKey(animal);
           });
}

bool Unplayable::HasAnimals(const FormationData& formation)
{
    return std::ranges::any_of(formation.actorsDic, [](const auto& entry) {
        // An empty slot has type 0 and doesn't count, nor does an animal of level 0.
        return FormationLayout::IsAnimal(entry.key) && entry.value->typeId != 0 && entry.value->level > 0;
    });
}

bool Unplayable::Refuse(const FormationData& enemy)
{
    if (CanHang(enemy)) {
        return false;
    }
    FloatWord::text(Util::FixedText("当前版本无法显示对手的阵容"));
    return true;
}

void Unplayable::CallOff(std::string_view why)
{
    // Read before anything is ended, so that the choice can't depend on what the request does to
    // the mode.
    const bool coop = GameConfige::_gameType == GameType::P2VE;
    NetManager::RequestEndBattle(0);
    if (coop) {
        NetManager::Request2VETimeOut();
    }
    GameConfige::SetBattleKey(""); // the reply has nothing left to end
    Net::Instance().CloseBattleSocket();
    Explain(why);
    // Called outside a battle, it leaves the player on the screen where he is.
    if (SceneLoadManager::Instance().GetCurrentScene<BattleScene>()) {
        GoHome(DuelHall());
    }
}

void Unplayable::Leave()
{
    if (GameConfige::isReplay()) {
        GameConfige::_replayType = ReplayType::NotReplay;
        Explain(kReplay);
        GoHome(UIID_Begin);
    } else if (GameModes::Current().war || !GameConfige::_isPVP()) {
        Explain(kUnknown);
        GoHome(UIID_Begin);
    } else {
        CallOff(kUnknown);
    }
}
