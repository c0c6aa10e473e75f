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

/// Who is new has little there, and needs it.
bool VisitCalls::AreEnough() const {
    constexpr int kNewUntilChapter = 6, kMost = 1;
    const bool walksFirst = !_hasWalked && PlayerData::instance().highestPlayChapter >= kNewUntilChapter;
    return walksFirst || _followed >= kMost;
}

/// What has waited longest calls even then, unless he has followed two.
bool VisitCalls::LetsWait(int thing) {
    if (!AreEnough() || (thing == _next && _followed < 2)) return false;
    _waiting.insert(thing);
    return true;
}
