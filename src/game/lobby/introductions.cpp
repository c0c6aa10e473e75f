#include "game/lobby/introductions.h"

#include "engine/core/game_time.h"
#include "game/account/event_manager.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"

namespace {

constexpr const char* kKnown = "_KnownOnLanding";  // a bit for each

bool HasUsed(Introductions::eThing thing) {
    const PlayerData& player = PlayerData::instance();
    return (thing == Introductions::Chest && player.originOpenCount > 0) ||
           (thing == Introductions::HeroBox && player.characterBoxOpenCount > 0);
}

}  // namespace

bool Introductions::IsKnown(eThing thing) {
    constexpr int kAllIsKnown = 9;  // chapters: also on a new device nobody begins anew
    return PlayerData::instance().highestPlayChapter >= kAllIsKnown || HasUsed(thing) ||
           (OwnRecords::Get(kKnown) >> thing & 1) != 0;
}

bool Introductions::MayCall(eThing thing) {
    if (IsKnown(thing)) return true;
    instance()._waiting.insert(thing);
    return false;
}

/// A place that has just opened is new enough for one visit, and a full chest with the level that it pays is long
/// enough.
bool Introductions::Choose() {
    constexpr float kAllHaveAsked = 0.4f;
    if (!CurrentScene::IsInLobby() || CurrentScene::IsBuilding() || TitleCanvas::IsShown()) return false;
    _hasChosen |= EventManager::instance().KeepsPlayerInLobby() || EventInputLockCanvas::IsShown() ||
                  EventInfoCanvas::IsShown() || (TreasureChestIndicatorCanvas::IsDailyBoxType() && IsKnown(Chest));
    _lookedFor += Time::delta();
    if (_hasChosen || _waiting.empty() || _lookedFor < kAllHaveAsked) return false;
    _newest = _waiting.contains(Letters) ? Letters : *_waiting.begin();
    OwnRecords::Set(kKnown, OwnRecords::Get(kKnown) | 1 << *_newest);
    return _hasChosen = true;
}

void Introductions::OnLeaving() {
    _waiting.clear();
    _newest.reset();
    _hasChosen = false;
    _lookedFor = 0;
}
