/*
 * Moves copies of an animal or board model across a stage and turns a light towards the current
 * one. `SetComeIn` sends the old model to the leaving queue and starts a new one at `comePos`;
 * `UpdateDisplay` then moves them all towards `displayPos` each frame. Models in the queue are
 * destroyed once they have arrived there.
 */
#include "screens/shops/main/ComeInDisplay.h"

#include "engine/object/Clock.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/GameDefines.h"
#include "tables/room/UnitTables.h"
#include "ui/widgets/AnimalFaces.h"

#include <cmath>
#include <numbers>

namespace {

void DressAnimal(const View& model, int id)
{
    constexpr int kLayer = 10, kForms = 10000;
    const auto row = TableAnimalFace::Instance().GetData(id);
    if (const auto face = model.GetNode().GetBelow<AnimalFaces>(); face && row) {
        // Ids that differ by whole ten thousands share an arm angle: 30012 looks up 10012.
        const auto arm = static_cast<float>(GameDefines::AnimalArmAngleInShopDic.Get(id % kForms + kForms));
        face->InitAnimal(id, kLayer, 1, face->GetNode(), *row, arm, nullptr, false);
        if (!row->hang_leg_info.empty() && !row->hang_leg_info[0].empty()) {
            model["leg"].Picture(row->hang_leg_info[0][0]);
        }
    }
}

void DressBoard(const View& model, int id)
{
    if (const auto row = TableBoards::Instance().GetData(id)) {
        model["rope"].Picture(row->ropeIcon);
        model["SP_Board"].Picture(row->icon);
        model["SP_BoardLeft"].Picture(row->icon);
        model["SP_Knot"].Picture(row->knotIcon);
    }
}

}

void ComeInDisplay::SetComeIn(int itemID, int type)
{
    // Must come before the new copy is stored, or the old model would lose its place in the queue
    // and stay on the stage.
    SendOut();
    const View stage = GetNode();
    const bool isAnimal = type == EShopItemType::actor;
    Node& model = stage[isAnimal ? "DisAnimal" : "DisBoard"].GetNode().Copy(&GetNode());
    model.SetName("root");
    model.SetPosition(stage["comePos"].GetNode().Position());
    model.SetActive(true);
    (isAnimal ? DressAnimal : DressBoard)(model, itemID);
    tCurrentComeinObj = model;
}

void ComeInDisplay::SendOut()
{
    if (tCurrentComeinObj) {
        _goOutDisList.push_back(std::exchange(tCurrentComeinObj, {}));
    }
}

void ComeInDisplay::Remove()
{
    if (const Ref<Node> model = std::exchange(tCurrentComeinObj, {})) {
        model->Destroy();
    }
}

void ComeInDisplay::UpdateDisplay()
{
    constexpr float kWalk = 0.2f; // seconds
    const View stage = GetNode();
    const Vec2 goal = stage["displayPos"].GetNode().Position();
    // The whole way takes 0.2 seconds at any frame rate: for 300 units and a frame of 0.02 seconds
    // the step is 30.
    const float step = (goal.x - stage["comePos"].GetNode().Position().x) / kWalk * Clock::Delta();
    // The minimum stops a long frame from overshooting, so x ends exactly at the goal and the
    // arrival tests below hold.
    const auto walk = [&](Node& model) { model.SetPosition({ std::min(model.Position().x + step, goal.x), goal.y }); };
    if (tCurrentComeinObj && tCurrentComeinObj->Position().x < goal.x) {
        walk(*tCurrentComeinObj);
    }
    AimLight(stage);
    // Looks at the oldest only and removes at most one a frame. It runs before the queue moves, so
    // a model that arrives now is still seen until the next frame.
    if (!_goOutDisList.empty() && _goOutDisList.front()->Position().x >= goal.x) {
        _goOutDisList.front()->Destroy();
        _goOutDisList.pop_front();
    }
    for (const Ref<Node>& leaving : _goOutDisList) {
        walk(*leaving);
    }
}

void ComeInDisplay::AimLight(const View& stage) const
{
    constexpr float kDegrees = 180 / std::numbers::pi_v<float>;
    Node& light = stage["LightRoot"].GetNode();
    // Straight down is angle 0, which is also where the light rests without a model. A model 100
    // to the right and 100 below gives 45 degrees.
    const Vec2 way = tCurrentComeinObj ? tCurrentComeinObj->Position() - light.Position() : Vec2 { 0, -1 };
    if (const float angle = std::atan2(way.x, -way.y) * kDegrees; angle != light.Angle()) {
        light.SetAngle(angle);
    }
}
