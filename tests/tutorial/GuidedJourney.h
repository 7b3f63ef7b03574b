#pragma once

#include "tests/journey/Journey.h"

#include <set>

/// A player who does nothing but what fingers and words on the screen ask of him.
class GuidedJourney : public Journey {
protected:
    /// Follows until something has come.
    void FollowUntil(const Where& what, const std::function<bool()>& hasCome);
    void FollowToStep(int step);
    /// The client is killed and logs in again; whatever comes up stays.
    void Relaunch();
    static int Step();

    bool _reallyShoots = false; // else battles are won at once
    std::string _shotPrefix; // with one, each step leaves a picture
    std::set<int> _seenSteps;
    double _firstShotAt = 0;

private:
    bool FollowGuide();
    void ExpectOneHand() const;
    void ExpectTargetInSight();
    void Fight();
    void TapThrough();
    void ShotOnce(const std::string& name);

    std::set<std::string> _shots;
};
