/*
 * Chooses which hero bears the sign beside the leader and does what a touch on it promises. Watch
 * and OnLeaving keep the former leader in variables of this file, which outlast a scene, and
 * FindBearer weighs him against a newcomer. Show and OnClick both ask FindNewcomer, so the words
 * and the deed follow the same rule.
 */
#include "game/lobby/company_sign.h"

#include <utility>

#include "engine/core/scene.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/experience_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/holds_player.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/hero/character_list_canvas.h"
#include "game/run/gate_pillar.h"

namespace {

std::string s_leader, s_before;
int s_walks = 0;  // since then

}  // namespace

void CompanySign::Describe(Fields& fields) {
    fields.Add<&CompanySign::nameText, &CompanySign::OnClick>();
}

void CompanySign::Watch(const std::string& leader) {
    // The same leader again must not start the count of walks anew.
    if (s_leader == leader) return;
    // When B follows A, s_leader becomes B and s_before A. After Forget the first leader has an
    // empty name before him, so nobody is offered.
    s_before = std::exchange(s_leader, leader);
    s_walks = 0;
}

void CompanySign::OnLeaving() {
    constexpr int kWalksToDecide = 2;
    // The first leaving makes 1 and keeps him, the second makes 2 and lets him go.
    if (++s_walks >= kWalksToDecide) s_before.clear();
}

void CompanySign::Forget() {
    s_leader.clear();
    s_before.clear();
}

std::string CompanySign::FindNewcomer() {
    const PlayerData& player = PlayerData::instance();
    if (!player.HasSomebodyJoined()) return "";
    const std::string& newest = player.listCharacterData.back()->actorId;
    const ExperienceData& trials = ExperienceData::instance();
    const bool isTried = trials.IsPlayed(newest) || trials.IsRewarded(newest);
    // Only the last in the list can be the newcomer, and no longer once he leads or has been
    // tried.
    return newest == player.mainCharacterId || isTried ? "" : newest;
}

std::string CompanySign::FindBearer() {
    const PlayerData& player = PlayerData::instance();
    if (!ContentsManager::IsOpen(ContentsManager::Chapter)) return "";
    const bool hasChosen = GatePillar::KeepsWhoWalks(player.selectedChapter);  // on the page of the victory
    const std::string newcomer = hasChosen ? "" : FindNewcomer();
    // A newcomer goes first. The former leader must still be in the company, or the sign would
    // offer somebody who can't be chosen.
    return newcomer.empty() && player.ContainsActor(s_before) ? s_before : newcomer;
}

void CompanySign::Show(const std::string& actorId) {
    _actorId = actorId;
    SetLocalizedText(nameText, GetString(actorId == FindNewcomer() ? "GameUI_TryHero" : "GameUI_BackToHero",
                                         CharacterData::GetLowNameByActorId(actorId)));
}

/// The page of somebody new says what he does and what it takes to catch up.
void CompanySign::OnClick() {
    if (HoldsPlayer::IsAny()) return;
    if (_actorId == FindNewcomer()) return CharacterListCanvas::ShowHero(_actorId);
    // From here on FindBearer passes over a newcomer in this chapter, since the player has said
    // who walks.
    GatePillar::KeepWhoWalks(PlayerData::instance().selectedChapter);
    PlayFabApiManager::instance().RequestSelectMainCharacter(_actorId, [] { Scene::Load(); });
}
