#pragma once

#include "base/Callback.h"
#include "engine/object/Node.h"
#include "engine/object/Operation.h"

#include <memory>
#include <string_view>
#include <vector>

/// All nodes there are, and the order in which a frame runs:
/// what other threads posted, first frames, fixed steps (each with its physics step), frame steps, routines, late
/// steps, drawing, end of frame.
class World : public Tracked {
public:
    static World& Instance();

    /// One frame of `realSeconds`. What a component throws is logged and the frame goes on.
    void RunFrame(double realSeconds);

    /// `step` runs the physics of one fixed step, after the components' fixed steps. `show` moves the nodes to a part
    /// of the way of the last one: slow motion has many frames between two steps.
    void SetPhysics(Callback<float> step, Callback<float> show)
    {
        _physics = std::move(step);
        _physicsShow = std::move(show);
    }
    /// Draws, between the late steps and the end of the frame.
    void SetDrawing(Callback<> draw) { _drawing = std::move(draw); }

    /// The first node of that name, or at that path from the top. Hidden ones count.
    Maybe<Node> Find(std::string_view path) const;
    template <class T> Maybe<T> FindComponent(bool withInactive = true) const;
    template <class T> std::vector<Ref<T>> AllComponents(bool withInactive = true) const;
    const std::vector<std::unique_ptr<Node>>& Roots() const { return _roots; }
    /// Grows whenever a node gets a parent or another place among its siblings.
    uint32_t TreeVersion() const { return _treeVersion; }

    /// Replaces the current scene's nodes, except the kept ones, by those of content/scenes/<name>.xml, over several
    /// frames. A name without a scene gives an empty one and a log line.
    Ref<Operation> LoadScene(std::string_view name);
    /// The current scene is over: it still shows until the next one replaces it, but nothing in it moves, waits or acts
    /// any more.
    void EndScene();

    void DestroyAfter(Node& node, float seconds);
    /// Destroys everything, stops all routines and sets the clock back (tests, and the end of the program).
    void Reset();

private:
    friend class Component;
    friend class Node;

    World() = default;
    Routine LoadSceneRoutine(Ref<Operation> load, std::string name);
    bool HasEnded(const Component& component) const;
    void RunFirstFrames();
    void RunStep(int list, void (Component::*step)());
    void Enlist(Component& component);
    void Delist(Component& component);
    void FreeDestroyed();

    std::vector<std::unique_ptr<Node>> _roots;
    std::vector<std::unique_ptr<Node>> _destroyedNodes;
    std::vector<std::unique_ptr<Component>> _destroyedComponents;
    std::vector<Component*> _steps[3]; // fixed, frame, late; a gap is null until the list is closed up
    bool _gaps[3] = {};
    std::vector<Ref<Component>> _waitingForFirstFrame;
    Callback<float> _physics;
    Callback<float> _physicsShow;
    Callback<> _drawing;
    std::string _sceneName;
    bool _sceneEnded = false;
    uint32_t _treeVersion = 0;
};

template <class T> Maybe<T> World::FindComponent(bool withInactive) const
{
    for (const auto& root : _roots) {
        if (Maybe<T> found = root->GetBelow<T>(withInactive)) {
            return found;
        }
    }
    return nullptr;
}

template <class T> std::vector<Ref<T>> World::AllComponents(bool withInactive) const
{
    std::vector<Ref<T>> all;
    for (const auto& root : _roots) {
        const auto below = root->AllBelow<T>(withInactive);
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}
