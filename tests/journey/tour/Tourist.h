#pragma once

#include "tests/journey/tour/Promises.h"
#include "tests/journey/tour/TourHint.h"
#include "tests/journey/tour/View.h"

#include <map>

class Scene;

/// Taps whatever can be tapped in one screen, in its tabs and in the frames that it brings up. Another screen that
/// opens is looked at and closed again: it has a tourist of its own.
///
/// He remembers the taps that led to each button. When nothing new is in reach he opens the screen again and follows
/// them, with a fresh player if need be.
class Tourist {
public:
    enum class Round { Chinese, English, Refused };

    Tourist(Journey& journey, EUIResID screen, const TourHint::Facts& hint, Round round);

    void Walk();
    /// What is wrong, each with the taps that led to it.
    std::string Findings() const;
    int Taps() const { return _taps; }

private:
    using Route = std::vector<std::string>;
    struct Errand {
        std::string key, kind;
        Route route; // from the opened screen; the button's own id is the last
        bool isTab = false;
    };

    bool Enter(bool afresh);
    bool CanReturn() const;
    bool ReloadHome();
    bool FollowFromHere(const Errand& errand);
    bool FollowAfresh(const Errand& errand);
    bool Follow(const Errand& errand, size_t from = 0);
    bool TapIfFree(const std::string& id);
    bool RunErrandInReach();
    void RunFarErrand();
    void AfterTap(const Errand& errand);
    void AwaitCalm();
    void ComeBack();
    bool LookAround();
    void FindFlaws();
    void TakePicture();
    void NoteTargets();
    void ReadLog();
    void Find(const std::string& finding);
    bool IsMeant(const std::string& finding) const;
    std::string KeyOf(const View::Target& target) const;
    bool IsInside() const;

    Journey& _journey;
    Promises _promises;
    const EUIResID _screen;
    const Round _round;
    const TourHint::Facts& _hint;
    const Scene* _scene = nullptr; // in which the screen stands; only to compare

    Route _route; // to where he is
    std::string _opener; // the kind of the screen's button that he has tapped last
    std::vector<Errand> _errands; // the next one last
    std::set<std::string> _known; // keys of buttons that are or were errands
    std::vector<Route> _vainWays; // a fresh player has found the last button of each missing
    std::map<std::string, int> _dullTaps; // by kind: how many in a row have shown nothing new
    std::set<std::string> _features;
    std::map<std::string, std::string> _covered; // kind → what was found; empty once it has been free
    std::map<std::string, Route> _findings;
    std::set<int> _unanswered; // actions that have been told of
    bool _hasWayOut = false;
    int _taps = 0, _pictures = 0;
};
