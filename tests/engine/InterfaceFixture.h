/*
 * Gives interface tests a screen of fixed size, nodes to touch and fingers to touch them with.
 * Down, Move and Up take interface units, convert them to screen positions and only tell Input; a
 * Frame has to follow before anything reacts.
 */
#pragma once

#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Template.h"
#include "engine/object/World.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"

#include <gtest/gtest.h>

/// A display of 1280 × 720 with fingers on it and a clock that moves by frames.
class InterfaceFixture : public testing::Test {
protected:
    void SetUp() override { Interface::SetScreen({ 1280, 720 }); }
    void TearDown() override
    {
        // Input and World outlive the test, so fingers and nodes left over would reach the next
        // one.
        Input::Reset();
        World::Instance().Reset();
    }

    static Node& MakeBox(std::string_view name, Vec2 position, Vec2 size, Node* parent = &Interface::Root())
    {
        Node& node = Node::Make(name, parent);
        node.SetPosition(position);
        node.Add<Box>().SetSize(size);
        return node;
    }
    static Node& MakeTouchable(
        std::string_view name, Vec2 position, Vec2 size, Node* parent = &Interface::Root(), int depth = 0)
    {
        Node& node = MakeBox(name, position, size, parent);
        node.Get<Box>()->SetDepth(depth);
        node.Add<TouchArea>();
        return node;
    }

    static void Frame(double seconds = 0.02)
    {
        // Input goes first, so what it sets off is already seen by the world's update in the same
        // frame.
        Input::Step();
        World::Instance().RunFrame(seconds);
    }
    static void Frames(double seconds)
    {
        // The small margin absorbs rounding in the sum: half a second is 25 frames and never a
        // 26th.
        for (double passed = 0; passed < seconds - 1e-6; passed += 0.02) {
            Frame();
        }
    }
    static void Down(Vec2 at, int finger = 0) { Input::FingerDown(finger, Interface::ToScreen(at)); }
    static void Move(Vec2 at, int finger = 0) { Input::FingerMove(finger, Interface::ToScreen(at)); }
    static void Up(Vec2 at, int finger = 0) { Input::FingerUp(finger, Interface::ToScreen(at)); }
    /// Then half a second passes, so that the next tap counts again.
    static void Tap(Vec2 at)
    {
        Down(at);
        Frame();
        Up(at);
        Frames(0.5);
    }
    /// One movement a frame; the finger stays down.
    static void Pull(Vec2 from, Vec2 to, int frames)
    {
        Down(from);
        // The press gets a frame of its own, so the movement starts from a finger already down.
        Frame();
        for (int i = 1; i <= frames; ++i) {
            Move(Vec2::Lerp(from, to, static_cast<float>(i) / static_cast<float>(frames)));
            Frame();
        }
    }
};
