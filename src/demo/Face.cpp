/*
 * Builds an animal's face from pictures laid over each other on its body and animates it every
 * frame. SetMood swaps the mood picture and starts a countdown that OnFrame runs down to calm,
 * while the pupils glide towards the target given to LookAt.
 */
#include "demo/Face.h"

#include "engine/object/Clock.h"

#include <array>

namespace Demo {

namespace {

    constexpr float kUnit = 1 / 50.f; // of the animals' pictures, whose box is 300 wide
    constexpr float kReach = 8 * kUnit; // of the pupils
    constexpr std::array<std::string_view, 3> kMoods { "face-calm", "face-happy", "face-hurt" };

    PictureDrawable& AddPicture(Node& parent, std::string_view picture, float size = 300, Vec2 place = { 150, 150 })
    {
        Node& node = Node::Make(picture, &parent);
        // Places are picture pixels with y down from the top left corner, turned here into offsets
        // from the centre with y up: (163, 133) becomes (13, 17) / 50 = (0.26, 0.34).
        node.SetPosition(Vec2 { place.x - 150, 150 - place.y } * kUnit);
        PictureDrawable& drawable = node.Add<PictureDrawable>();
        drawable.SetPictureName(picture);
        drawable.SetSize(Vec2 { size, size } * kUnit);
        drawable.SetOrder(3);
        return drawable;
    }

}

Face& Face::Make(Node& body, std::string_view species, bool opponent)
{
    Node& node = Node::Make("face", &body);
    Face& face = node.Add<Face>();
    AddPicture(node, Format("animal-{0}", species));
    PictureDrawable& iris = AddPicture(node, "face-iris");
    Node& pupils = Node::Make("pupils", &node);
    if (opponent) {
        iris.SetColor(Color::Hex(0xFF3B4E));
    } else {
        AddPicture(pupils, "face-pupil", 70, { 163, 133 });
        AddPicture(pupils, "face-pupil", 56, { 223, 131 });
    }
    face._pupils = pupils;
    face._mood = AddPicture(node, kMoods[0]);
    return face;
}

void Face::SetMood(Mood mood, float seconds)
{
    // The mood's number is the index, so kMoods must keep the order of the enum.
    _mood->SetPictureName(kMoods.at(static_cast<size_t>(mood)));
    _moodLeft = seconds;
}

void Face::OnFrame()
{
    if (_moodLeft > 0) {
        _moodLeft -= Clock::Delta();
        if (_moodLeft <= 0) {
            SetMood(Mood::Calm, 0);
        }
    }
    const Vec2 wanted
        = _target ? GetNode().ToLocal(_target->WorldPosition()).Normalized() * kReach : Vec2 { kReach / 2, 0 };
    // Covers a share of the remaining way each frame, a sixth at 60 frames a second, so the eyes
    // slow down as they arrive.
    _look = Vec2::Lerp(_look, wanted, Clock::Delta() * 10);
    _pupils->SetPosition(_look);
}

}
