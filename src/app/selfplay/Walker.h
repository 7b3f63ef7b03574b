#pragma once

#include "base/Ref.h"

#include <functional>
#include <span>
#include <string>
#include <string_view>

/// Uses the game by touches alone, as a player would, and takes pictures on the way. It runs the frames itself.
///
/// What doesn't come in time ends the walk with a picture and a `std::runtime_error` that names it.
class Walker : public Tracked {
public:
    /// A button below the interface's root, and the name of the picture that is taken before it is touched.
    struct Stop {
        std::string_view button;
        std::string_view picture {};
    };

    /// Pictures go into the folder; none are taken when it is empty.
    explicit Walker(std::string folder);

    /// From the first screen to the home screen, as a guest.
    void LogIn();
    /// Touches one button after the other, as soon as nothing lies over it.
    void Follow(std::span<const Stop> road);
    /// Waits, and answers the boxes that come up meanwhile.
    void Await(std::string_view what, const std::function<bool()>& hasCome);
    /// Without a window as fast as it can.
    void Pass(float seconds);
    /// After a moment for animations.
    void LookAround(std::string_view picture);
    void Picture(std::string_view name);
    [[noreturn]] void GiveUp(std::string_view what);

private:
    void Touch(const Stop& stop);

    std::string _folder;
    int _pictures = 0;
};
