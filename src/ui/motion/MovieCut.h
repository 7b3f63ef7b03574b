#pragma once

#include "base/Callback.h"
#include "engine/object/Node.h"

enum class MovieControlMode : int { Full, Minimal, CancelOnInput, Hidden };

/// Has the phone play a movie on the whole screen. The engine decodes none: the phone holds the program while its own
/// player runs, and on a desktop the movie is over at once.
class MovieCut : public Component {
public:
    void StartMovie(std::string_view strName, MovieControlMode movType, Callback<> callback);

private:
    static Routine AwaitEnd(Callback<> callback);
};
