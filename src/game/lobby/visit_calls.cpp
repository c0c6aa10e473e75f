#include "game/lobby/visit_calls.h"

#include "game/account/player_data.h"
#include "game/lobby/lobby_canvas.h"

void VisitCalls::OnFollowed() {
    ++_followed;
    if (LobbyCanvas::Exists()) LobbyCanvas::instance().RefreshAlarmObject();
}

/// In turn, whether he follows it then or not.
void VisitCalls::OnLeaving() {
    auto next = _next ? _waiting.upper_bound(*_next) : _waiting.begin();
    if (next == _waiting.end()) next = _waiting.begin();
    _next = next != _waiting.end() ? std::optional(*next) : std::nullopt;
    _waiting.clear();
    _followed = 0;
    _hasWalked = true;
}

/// Who is new knows nothing of it all yet. Later he has more to spend.
bool VisitCalls::AreEnough() const {
    constexpr int kNewUntil = 6, kForNewcomers = 1, kMost = 2;  // the first is a chapter
    if (PlayerData::instance().highestPlayChapter < kNewUntil) return _followed >= kForNewcomers;
    return !_hasWalked || _followed >= kMost;
}

bool VisitCalls::LetsWait(int thing) {
    if (!AreEnough() || thing == _next) return false;
    _waiting.insert(thing);
    return true;
}
