/*
 * Drives the frame and holds the trees of nodes. RunFrame advances the clock, gives new components
 * their first frame, runs the fixed steps that are due with their physics, then the frame step,
 * routines, late step and drawing, and frees what was destroyed only at the very end. Components
 * enter the step lists through Enlist and leave them through Delist, which may happen in the
 * middle of a pass. After EndScene the components under roots that aren't kept across scenes get
 * no more steps, until LoadSceneRoutine replaces those roots.
 */
#include "engine/object/World.h"

#include "base/Log.h"
#include "engine/object/Background.h"
#include "engine/object/Clock.h"
#include "engine/object/Operations.h"
#include "engine/object/Scheduler.h"
#include "engine/object/Template.h"
#include "engine/storage/Files.h"

#include <algorithm>

namespace {

// Indexes `_steps`, `_gaps` and `kListBits` alike, so the order must match the bits below.
enum StepList { kFixed, kFrame, kLate };
constexpr uint8_t kListBits[] = { kStepFixed, kStepFrame, kStepLate };

Routine DestroyLater(Ref<Node> node, float seconds)
{
    co_await Seconds(seconds);
    // The node owns this routine, so Resume ends it before this line if the node is already gone.
    node->Destroy();
}

}

World& World::Instance()
{
    static World world;
    return world;
}

void World::RunFrame(double realSeconds)
{
    const int fixedSteps = Clock::Advance(realSeconds);
    Background::RunPosted();
    RunFirstFrames();
    for (int i = 0; i < fixedSteps; ++i) {
        RunStep(kFixed, &Component::OnFixedStep);
        if (!_sceneEnded) {
            Guarded("Physics", [&] { _physics(Clock::FixedStep()); });
        }
        // Steps count on after the scene has ended, for routines of the nodes that stay.
        Scheduler::Instance().RunFixedStep();
        // What appeared in this step must have had its first frame before the next, as RunStep
        // passes over those not started.
        RunFirstFrames();
    }
    RunStep(kFrame, &Component::OnFrame);
    Scheduler::Instance().RunFrame();
    // A frame seldom ends with a physics step. What is drawn, and what follows it, moves evenly all the same.
    Guarded("Physics", [&] { _physicsShow(_sceneEnded ? 1 : Clock::StepShare()); });
    RunStep(kLate, &Component::OnLateFrame);
    Guarded("Drawing", [&] { _drawing(); });
    Guarded("Physics", [&] { _physicsShow(1); });
    Scheduler::Instance().RunEndOfFrame();
    FreeEndedOperations();
    FreeDestroyed();
}

void World::RunFirstFrames()
{
    // Those that appear meanwhile take their turn in the same pass.
    for (size_t i = 0; i < _waitingForFirstFrame.size(); ++i) {
        // Taken out as a copy: OnFirstFrame may add to the list and move its elements.
        const Ref<Component> component = _waitingForFirstFrame[i];
        if (component && component->_running && !component->_started) {
            component->_started = true;
            Guarded(component->GetNode().Name(), [&] { component->OnFirstFrame(); });
        }
    }
    _waitingForFirstFrame.clear();
}

void World::RunStep(int list, void (Component::*step)())
{
    auto& components = _steps[list];
    if (_gaps[list]) {
        _gaps[list] = false;
        std::erase(components, nullptr);
        for (size_t i = 0; i < components.size(); ++i) {
            // With A, a gap and C, C moves from place 2 to 1; Delist needs the new number.
            components[i]->_places[list] = static_cast<uint32_t>(i);
        }
    }
    for (size_t i = 0; i < components.size(); ++i) {
        Component* component = components[i];
        if (!component || !component->_started || HasEnded(*component)) {
            continue;
        }
        try {
            (component->*step)();
        } catch (...) {
            LogCurrentException(component->GetNode().Path());
        }
    }
}

void World::Enlist(Component& component)
{
    if (!component._started) {
        _waitingForFirstFrame.push_back(component);
    }
    for (int list = kFixed; list <= kLate; ++list) {
        if (component._class->steps & kListBits[list]) {
            component._places[list] = static_cast<uint32_t>(_steps[list].size());
            _steps[list].push_back(&component);
        }
    }
}

void World::Delist(Component& component)
{
    for (int list = kFixed; list <= kLate; ++list) {
        if (component._class->steps & kListBits[list]) {
            // Only blanked, since a pass may be under way and the places of the others must hold;
            // RunStep closes the gaps before its next pass.
            _steps[list][component._places[list]] = nullptr;
            _gaps[list] = true;
        }
    }
}

Maybe<Node> World::Find(std::string_view path) const
{
    const size_t end = path.find('/');
    const std::string_view name = path.substr(0, end);
    for (const auto& root : _roots) {
        if (root->Name() == name) {
            // The first root of that name decides, even when the rest of the path isn't found
            // under it.
            return end == std::string_view::npos ? Maybe<Node>(*root) : root->Find(path.substr(end + 1));
        }
    }
    for (const auto& root : _roots) {
        if (Maybe<Node> found = root->FindDeep(name)) {
            return end == std::string_view::npos ? found : found->Find(path.substr(end + 1));
        }
    }
    return nullptr;
}

Ref<Operation> World::LoadScene(std::string_view name)
{
    const Ref<Operation> load = StartOperation<Operation>();
    _sceneName = name;
    StartOnApp(this, LoadSceneRoutine(load, std::string(name)));
    return load;
}

Routine World::LoadSceneRoutine(Ref<Operation> load, std::string name)
{
    co_await NextFrame();
    const std::string path = "scenes/" + name + ".xml";
    const std::optional<std::string> text = Files::ReadContent(path);
    const std::optional<NodeTemplate> scene = text ? NodeTemplate::Parse(*text, path) : std::nullopt;
    if (!text) {
        Log::Error("The scene {0} doesn't exist", path);
    }
    load->SetProgress(0.5f);
    co_await NextFrame();
    std::vector<Ref<Node>> old;
    for (const auto& root : _roots) {
        if (!root->KeptAcrossScenes()) {
            old.push_back(*root);
        }
    }
    for (const Ref<Node>& node : old) {
        node->Destroy();
    }
    // Reached without a scene too: the old nodes are gone and the load finishes, so those who wait
    // for it go on.
    _sceneEnded = false;
    if (scene) {
        for (const NodeTemplate& root : scene->children) {
            Build(root);
        }
    }
    load->Finish();
}

void World::EndScene()
{
    _sceneEnded = true;
    Scheduler& routines = Scheduler::Instance();
    for (const auto& root : _roots) {
        if (root->KeptAcrossScenes()) {
            continue;
        }
        root->Walk([&](Node& node) {
            // Routines on the node and those started on the app for its components are separate
            // groups in the scheduler, so both are stopped.
            routines.StopOn(node);
            for (const auto& component : node.Components()) {
                routines.StopOwned(component->GetLife());
            }
        });
    }
}

bool World::HasEnded(const Component& component) const
{
    if (!_sceneEnded) {
        return false;
    }
    const Node* top = &component.GetNode();
    while (const Node* parent = top->_parent) {
        top = parent;
    }
    return !top->KeptAcrossScenes();
}

void World::DestroyAfter(Node& node, float seconds) { StartOnApp(&node, DestroyLater(node, seconds)); }

void World::FreeDestroyed()
{
    // Destructors may destroy more; that waits for the next frame.
    const auto components = std::exchange(_destroyedComponents, {});
    // Locals go in reverse order: these nodes are freed before the components above.
    const auto nodes = std::exchange(_destroyedNodes, {});
}

void World::Reset()
{
    // Routines go first, while the nodes they use still exist.
    Scheduler::Instance().Clear();
    while (!_roots.empty()) {
        _roots.back()->Destroy();
    }
    // Destructors may add to both lists, so this repeats until nothing new comes.
    while (!_destroyedNodes.empty() || !_destroyedComponents.empty()) {
        FreeDestroyed();
    }
    FreeAllOperations();
    _waitingForFirstFrame.clear();
    _sceneName.clear();
    _sceneEnded = false;
    Clock::Reset();
}
