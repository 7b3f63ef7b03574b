/*
 * Walks through one screen by tapping what can be tapped, and gathers flaws with the taps that led
 * to them. LookAround checks a place and turns its new buttons into errands, each with its route
 * from the opened screen; Walk runs them until none is left or the limit of taps is reached.
 * Errands within reach go first, others need a way back, at worst with a fresh player. AfterTap
 * follows each errand that succeeds and looks around again, so the list grows while it is worked
 * off. The current route is shared state: Find stores it with a finding.
 */
#include "tests/journey/tour/Tourist.h"

#include "app/LoginScene.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "engine/input/Input.h"
#include "settings/GameConfige.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/Sight.h"
#include "ui/framework/UIFactory.h"

namespace {

// If errands are left at this limit, Walk can't tell whether one of them would close the screen,
// and doesn't report that.
constexpr int kMostTaps = 400;
constexpr int kDullTapsOfRows = 2, kDullTapsOfTabs = 12; // then he leaves the others of the kind alone
constexpr float kAnimations = 1; // seconds until a new place has come to rest

/// These are tapped last.
bool SeemsToLeave(std::string_view id)
{
    // The last part of the path alone counts: UI_Bag/BT_Close gives bt_close, which contains
    // close. Without a slash, rfind gives npos, and adding 1 makes it 0, so the whole id is taken.
    const std::string name = Text::ToLower(id.substr(id.rfind('/') + 1));
    return std::ranges::any_of(std::array { "close", "back", "return", "cancel", "mask", "exit" },
        [&](std::string_view word) { return Text::Contains(name, word); });
}

/// The wealth bar and the chat are on many screens and do the same in all: he tries them at home.
bool IsEverywhere(std::string_view id)
{
    // A button of the wealth bar that seems to leave still counts as the screen's own, for it may
    // be the way out.
    return (Text::Contains(id, "WealthBar") && !SeemsToLeave(id)) || id.ends_with("/BT_Talk");
}

bool IsOpen(EUIResID screen)
{
    return std::ranges::count(UIFactory::Instance().Stack(), screen, &UIPanelViewData::_resID) > 0;
}

bool IsAnythingFree()
{
    const std::vector<View::Target> targets = View::Targets();
    // A target that must first be scrolled into view doesn't count as free here.
    return std::any_of(targets.rbegin(), targets.rend(),
        [](const View::Target& target) { return View::AccessTo(*target.node) == View::Access::Free; });
}

// The result points into the screen's configuration and must not outlive it.
std::string_view LayoutOf(EUIResID screen)
{
    const std::string_view name = UIConfig::GetUIConfig(screen)->_res_name;
    return name.substr(name.rfind('/') + 1);
}

}

Tourist::Tourist(Journey& journey, EUIResID screen, const TourHint::Facts& hint, Round round)
    : _journey(journey)
    , _promises(journey)
    , _screen(screen)
    , _round(round)
    , _hint(hint)
{
}

void Tourist::Walk()
{
    if (!Enter(true)) {
        if (_round != Round::Refused) { // it may wait for a reply before it opens
            Find("The screen doesn't open or doesn't stay: it needs a TourHint");
        }
        return;
    }
    LookAround();
    // This ends even where buttons can't be reached again: RunFarErrand takes its errand off the
    // list before it tries.
    while (!_errands.empty() && _taps < kMostTaps) {
        if (!RunErrandInReach()) {
            RunFarErrand();
        }
    }
    // What follows concerns the whole walk, so it must not carry the route of the last tap.
    _route.clear();
    for (const auto& [kind, finding] : _covered) {
        // The text is empty where another button of the same kind could be reached.
        if (!finding.empty()) {
            Find(finding);
        }
    }
    if (!_hasWayOut && !_hint.stays && _errands.empty()) {
        Find("No tap closes the screen");
    }
}

// --- getting about

bool Tourist::IsInside() const
{
    const SceneLoadManager& scenes = SceneLoadManager::Instance();
    // A tap may have changed the language. The round would then go on in the wrong one, so he
    // counts as outside and has to enter again.
    const bool keptLanguage = (GameConfige::languageType == LanguageType::ENGLISH) == (_round == Round::English);
    return _journey.Top() == _screen && !scenes.IsLoading() && scenes.CurrentScene().Get() == _scene && keptLanguage;
}

bool Tourist::Enter(bool afresh)
{
    _route.clear();
    _opener.clear();
    if (afresh) {
        const char* width = std::getenv("WIDTH");
        const Departure departure { .clock = _hint.clock,
            .english = _round == Round::English,
            .width = width ? NumberOr(width) : Departure().width,
            .day = _hint.day };
        _hint.newcomer ? _journey.StartAsNewcomer(departure) : _journey.StartAsVeteran(departure);
        // Warnings and unknown requests from the way in are dropped here, or they would be
        // reported for each screen. The home screen's own tour keeps them.
        if (_screen != UIID_Main) { // the way in is the home screen's affair
            _journey.Rig().TakeLog(Log::Level::Warning);
            _journey.Rig().TakeLog(Log::Level::Info);
            const std::vector<int> unanswered = _journey.Rig().Server().Unanswered();
            _unanswered.insert(unanswered.begin(), unanswered.end());
        }
    } else {
        // In the refused round requests are still being refused, and the way back needs answers.
        _journey.AnswerAgain();
        _hint.reopen ? _hint.reopen(_journey) : _journey.GoHome();
    }
    // A reopen has already led into the screen. After a fresh start or by way of the home screen,
    // open has to do it.
    if (_hint.open && (afresh || !_hint.reopen)) {
        _hint.open(_journey);
    }
    // This stands after the hint's way in, which needs its answers, but before a plain opening,
    // whose requests are to be refused as well. Screens with even ids get the one kind of refusal,
    // those with odd ids the other.
    if (_round == Round::Refused) {
        _screen % 2 == 0 ? _journey.Refuse() : _journey.Decline(); // a round for each would take twice the time
    }
    if (!_hint.open && _screen != UIID_Main) {
        _journey.Open(_screen);
    }
    // The scene may still be changing. It is noted after that, since IsInside and AfterTap measure
    // against it.
    AwaitCalm();
    _scene = SceneLoadManager::Instance().CurrentScene().Get();
    ComeBack();
    ReadLog();
    return IsInside();
}

bool Tourist::TapIfFree(const std::string& id)
{
    const std::vector<View::Target> targets = View::Targets();
    const auto target = std::ranges::find(targets, id, &View::Target::id);
    if (target == targets.end()) {
        return false;
    }
    const View::Access access = View::AccessTo(*target->node);
    if (access == View::Access::Away) {
        return false;
    }
    // A covered target isn't turned away here: Aim may still find a point on it that can be hit.
    if (access == View::Access::Scrolled) {
        Sight::BringIntoView(*target->node);
        _journey.Wait(JourneyRig::kFrame);
    }
    const std::optional<Vec2> point = _journey.Aim(target->node);
    if (!point) {
        return false;
    }
    // Within an overlay the opener stays the button that brought it up, as KeyOf tells the same
    // box's questions apart by it.
    _opener = target->inOverlay ? _opener : target->kind;
    _route.push_back(id);
    // The row must be read before the tap, which may close or rebuild it. The id is already on the
    // route by now, so that findings from the wait name this tap.
    _promises.BeforeTap(*target->node);
    _journey.TapAt(*point);
    AwaitCalm();
    for (const std::string& broken : _promises.AfterTap()) {
        Find(broken);
    }
    return true;
}

bool Tourist::RunErrandInReach()
{
    std::set<std::string> here;
    // Outside his screen nothing counts as within reach, even if a button there has the same key.
    for (const View::Target& target : IsInside() ? View::Targets() : std::vector<View::Target>()) {
        here.insert(KeyOf(target));
    }
    // The newest errands stand at the end and go first, so he finishes a place before he turns to
    // older ones.
    for (size_t i = _errands.size(); i-- > 0;) {
        // A copy, because the errand is erased before AfterTap, which itself adds and removes
        // errands.
        const Errand errand = _errands[i];
        // The key is compared and not the id, or he would answer a box that another button has
        // brought up.
        if (here.contains(errand.key) && TapIfFree(errand.route.back())) {
            _errands.erase(_errands.begin() + static_cast<ptrdiff_t>(i));
            AfterTap(errand);
            return true;
        }
    }
    return false;
}

void Tourist::RunFarErrand()
{
    const Errand errand = _errands.back();
    _errands.pop_back();
    const auto reopen = [&] { return Enter(false) && (FollowFromHere(errand) || Follow(errand)); };
    // The ways are tried from the cheapest to the dearest: on from here, back by home or reopen,
    // through a reloaded home scene, and at last with a fresh server and login. An errand for
    // which all fail is dropped.
    if (FollowFromHere(errand) || (CanReturn() && reopen()) || (ReloadHome() && reopen()) || FollowAfresh(errand)) {
        AfterTap(errand);
    }
}

/// With a fresh player. Where one of them got no further, no other would.
bool Tourist::FollowAfresh(const Errand& errand)
{
    const auto leadsNowhere = [&](const Route& way) {
        return way.size() <= errand.route.size() && std::equal(way.begin(), way.end(), errand.route.begin());
    };
    if (std::ranges::any_of(_vainWays, leadsNowhere) || !Enter(true)) {
        return false;
    }
    if (!Follow(errand)) {
        // The route holds the taps that worked; one more adds the button that wasn't there. If B
        // is missing on the way A, B, C, then A, B is noted, and other errands that begin so are
        // spared a fresh start.
        _vainWays.emplace_back(errand.route.begin(), errand.route.begin() + std::ssize(_route) + 1);
        return false;
    }
    return true;
}

bool Tourist::CanReturn() const
{
    const SceneLoadManager& scenes = SceneLoadManager::Instance();
    return _hint.reopen || (scenes.GetCurrentScene<MainScene>() && !scenes.IsLoading());
}

/// From another scene, or to close the frames of the home screen.
bool Tourist::ReloadHome()
{
    const SceneLoadManager& scenes = SceneLoadManager::Instance();
    // A hint's own way in takes the place of this, and before the login there is no home to load.
    // Where he can return anyway, a reload helps the home screen alone, whose frames it closes.
    if (_hint.open || _hint.reopen || scenes.IsLoading() || scenes.GetCurrentScene<LoginScene>()
        || (CanReturn() && _screen != UIID_Main)) {
        return false;
    }
    _journey.AnswerAgain();
    MakePtr<MainScene>()->Load();
    _journey.WaitUntil("the home scene", [] { return !SceneLoadManager::Instance().IsLoading(); });
    return true;
}

/// Goes the last stretch of the way, from the button on it that is in reach. The buttons of another box look alike.
bool Tourist::FollowFromHere(const Errand& errand)
{
    const std::vector<View::Target> targets = IsInside() ? View::Targets() : std::vector<View::Target>();
    // From the end, so that the fewest taps remain: if B is in reach on the way A, B, C, he taps B
    // and C.
    for (size_t i = errand.route.size(); i-- > 0;) {
        const auto target = std::ranges::find(targets, errand.route[i], &View::Target::id);
        if (target != targets.end() && !target->inOverlay && View::AccessTo(*target->node) != View::Access::Away) {
            return Follow(errand, i);
        }
    }
    return false;
}

bool Tourist::Follow(const Errand& errand, size_t from)
{
    // The skipped taps count as done, so that findings name the full way.
    _route.assign(errand.route.begin(), errand.route.begin() + static_cast<ptrdiff_t>(from));
    for (size_t i = from; i < errand.route.size(); ++i) {
        // The buttons of a route were noted on his own screen, so whatever the last tap has laid
        // over it must go first.
        if (i > from) {
            ComeBack();
        }
        if (!TapIfFree(errand.route[i])) {
            // The button may still be on its way in, hence a second try after a pause.
            _journey.Wait(kAnimations);
            if (!TapIfFree(errand.route[i])) {
                return false; // it was there only because of what he had done before
            }
        }
    }
    return true;
}

/// Closes the screens that lie over his own.
void Tourist::ComeBack()
{
    // The size at the start bounds the number of closings, so a screen that opens another on
    // closing can't keep him here forever. If his own is no longer open, nothing is closed.
    for (size_t open = UIFactory::Instance().Stack().size(); open > 0; --open) {
        if (IsOpen(_screen) && _journey.Top() != _screen) {
            UIFactory::Instance().PopTopUI();
            _journey.Settle();
            AwaitCalm();
        }
    }
}

void Tourist::AwaitCalm()
{
    constexpr float kLook = 0.2f, kLongestWait = 25; // seconds
    const auto isMasked = [] { return UIFactory::Instance().NetMask->ActiveInTree(); };
    // Calm means that no scene loads, no request masks the screen and at least one target is free.
    // After about 25 seconds he notes a finding and goes on all the same.
    for (float waited = 0; SceneLoadManager::Instance().IsLoading() || isMasked() || !IsAnythingFree();
        waited += kLook) {
        if (waited > kLongestWait) {
            Find(isMasked() ? "The mask of a request stays" : "Nothing can be tapped any more");
            return;
        }
        _journey.Wait(kLook);
    }
}

// --- looking

void Tourist::AfterTap(const Errand& errand)
{
    ++_taps;
    // A way out is proven once a tap has closed his screen or led to another scene; later taps
    // can't undo that.
    _hasWayOut |= !IsOpen(_screen) || SceneLoadManager::Instance().CurrentScene().Get() != _scene;
    _route = errand.route; // the short way here
    bool isNew = LookAround();
    // A screen on top of his own is looked at once and then closed. The second look is for his
    // own, where the tap may have changed something.
    if (IsOpen(_screen) && _journey.Top() != _screen) {
        ComeBack();
        isNew |= LookAround();
    }
    int& dull = _dullTaps[errand.kind];
    // Anything new sets the count back to 0. Two dull taps in a row end a kind of row, twelve a
    // kind of tab, and NoteTargets then takes up no more of it.
    dull = isNew ? 0 : dull + 1;
    if (dull >= (errand.isTab ? kDullTapsOfTabs : kDullTapsOfRows)) {
        std::erase_if(_errands, [&](const Errand& other) { return other.kind == errand.kind; });
    }
}

/// True at a new place.
bool Tourist::LookAround()
{
    // Back on the home screen after his own has closed, he looks for no flaws and takes no
    // picture: that place has its own tour.
    const bool isBack = !IsOpen(_screen) && _journey.Top() == UIID_Main;
    const bool isNew = !isBack && !std::ranges::includes(_features, View::Features());
    if (isNew) {
        _features.merge(View::Features());
        _journey.Wait(kAnimations);
        // What appeared during the animation is added too, or the next look would take it for a
        // new place.
        _features.merge(View::Features());
    }
    if (!isBack) {
        FindFlaws();
    }
    if (isNew && _round != Round::Refused) {
        TakePicture();
    }
    if (IsInside()) {
        NoteTargets();
    }
    ReadLog();
    return isNew;
}

/// What is on its way somewhere is no flaw.
void Tourist::FindFlaws()
{
    // A counter or a position may differ between the two looks. Without digits, a flaw at 12 and
    // the same flaw at 15 still match.
    const auto withoutNumbers = [](std::string flaw) {
        std::erase_if(flaw, [](char c) { return c >= '0' && c <= '9'; });
        return flaw;
    };
    std::vector<std::string> flaws = View::Flaws();
    std::erase_if(flaws, [&](const std::string& flaw) { return _findings.contains(flaw) || IsMeant(flaw); });
    // With nothing new to confirm, the wait for a second look is saved.
    if (flaws.empty()) {
        return;
    }
    _journey.Wait(kAnimations);
    std::set<std::string> lasting;
    for (const std::string& flaw : View::Flaws()) {
        lasting.insert(withoutNumbers(flaw));
    }
    for (const std::string& flaw : flaws) {
        if (lasting.contains(withoutNumbers(flaw))) {
            Find(flaw);
        }
    }
}

void Tourist::TakePicture()
{
    constexpr int kLongestFloat = 4; // seconds
    // Floating words would spoil the picture, but after 4 seconds it is taken even so.
    for (int waited = 0; waited < kLongestFloat && View::HasFloatingWords(); ++waited) {
        _journey.Wait(1);
    }
    const std::string_view language = _round == Round::English ? "en" : "zh";
    // The picture is named after the last button tapped, without its path. Its number keeps
    // pictures with the same button apart.
    const std::string via = _route.empty() ? "open" : _route.back().substr(_route.back().rfind('/') + 1);
    _journey.Shot(Format("{0}-{1}-{2:00}-{3}", LayoutOf(_screen), language, _pictures++, via));
}

/// The same box asks many questions: its buttons count once for each button that brings it up.
std::string Tourist::KeyOf(const View::Target& target) const
{
    // Buttons that seem to leave keep their plain id, so closing the box is tried once and not for
    // each question.
    const bool isAnswer = target.inOverlay && !SeemsToLeave(target.id) && target.id.starts_with("UI_Tips/");
    return isAnswer ? target.id + " after " + _opener : target.id;
}

void Tourist::NoteTargets()
{
    std::vector<Errand> found;
    for (const View::Target& target : View::Targets()) {
        // The kind gets the same ending as the key, which is empty except for answers. Dull
        // answers to one question thus don't end those to another.
        const std::string key = KeyOf(target), kind = target.kind + key.substr(target.id.size());
        const bool isTab = View::IsTab(*target.node);
        if (_known.contains(key) || _dullTaps[kind] >= (isTab ? kDullTapsOfTabs : kDullTapsOfRows)) {
            continue;
        }
        const View::Access access = View::AccessTo(*target.node);
        if (access == View::Access::Covered) {
            const std::string cover = Sight::PathOf(*Input::HitAt(Sight::Middle(*target.node)));
            // The first finding of a kind stays, and an entry that was emptied isn't filled again.
            // A covered button doesn't become known, so it can still turn into an errand once it
            // is free.
            _covered.emplace(target.kind, Format("{0} is covered by {1}", target.id, cover));
        } else if (access != View::Access::Away) {
            _covered[target.kind].clear();
            _known.insert(key);
            if (_screen == UIID_Main || !IsEverywhere(target.id)) {
                found.push_back({ key, kind, _route, isTab });
                found.back().route.push_back(target.id);
            }
        }
    }
    // Errands are taken from the end, so they go in reversed. Found as A, Close, B, they are
    // sorted to A, B, Close and appended as Close, B, A: he taps A first and leaves last.
    std::ranges::stable_partition(found, [](const Errand& errand) { return !SeemsToLeave(errand.route.back()); });
    _errands.insert(_errands.end(), found.rbegin(), found.rend());
}

void Tourist::ReadLog()
{
    JourneyRig& rig = _journey.Rig();
    // The log is read after each look, so that a line is laid to the route that has just been
    // taken.
    for (const std::string& line : rig.TakeLog(Log::Level::Error)) {
        Find("Logged: " + line);
    }
    for (const std::string& line : rig.TakeLog(Log::Level::Warning)) {
        // Of the warnings, those about missing pictures and texts count as findings; the others
        // are dropped.
        if (line.starts_with("No picture") || line.starts_with("No text")) {
            Find(line);
        }
    }
    rig.TakeLog(Log::Level::Info);
    for (const int action : rig.Server().Unanswered()) {
        // Insertion succeeds once for each number, so an unknown request is reported at its first
        // appearance alone.
        if (_unanswered.insert(action).second) {
            Find(Format("The stand-in doesn't know request {0}", action));
        }
    }
}

bool Tourist::IsMeant(const std::string& finding) const
{
    const auto fits = [&](const std::string& part) { return Text::Contains(finding, part); };
    // The screen on top has a say as well: what its own hint calls meant is no finding when he
    // comes upon it from elsewhere.
    return std::ranges::any_of(_hint.meant, fits) || std::ranges::any_of(TourHint::Of(_journey.Top()).meant, fits);
}

void Tourist::Find(const std::string& finding)
{
    if (!IsMeant(finding)) {
        // A finding that is already there keeps its first route, as emplace doesn't overwrite.
        _findings.emplace(finding, _route);
    }
}

std::string Tourist::Findings() const
{
    std::string all;
    for (const auto& [finding, route] : _findings) {
        all += finding + "\n";
        for (const std::string& id : route) {
            all += "      after " + id + "\n";
        }
    }
    return all;
}
