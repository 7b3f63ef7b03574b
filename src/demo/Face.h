#pragma once

#include "engine/render/Drawables.h"

namespace Demo {

/// An animal's ball with its face: eyes that follow something, and moods.
class Face : public Component {
public:
    enum class Mood { Calm, Happy, Hurt };

    /// On the animal's body. Opponents have red eyes.
    static Face& Make(Node& body, std::string_view species, bool opponent);

    void SetMood(Mood mood, float seconds = 1e9f);
    void LookAt(const Node& target) { _target = target; }

    void OnFrame() override;

private:
    Ref<Node> _pupils;
    Ref<const Node> _target;
    Ref<PictureDrawable> _mood;
    float _moodLeft = 0;
    Vec2 _look;
};

}
