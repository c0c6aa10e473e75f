/*
 * Keeps for each actor how far his try-out has come and asks the back end to record each step.
 * OnRecvData replaces the whole map, and an actor without an entry counts as None. Both requests
 * change the map first and leave the toast to the callback.
 */
#include "game/account/experience_data.h"

#include "data/json.h"
#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/play_fab_api_manager.h"

void ExperienceData::OnRecvData(const std::string& json) {
    _dicExperienceState.clear();
    const Json states = Json::ParseOrNull(json);
    for (const auto& [actorId, state] : states.members()) _dicExperienceState[actorId] = state.ToInt();
}

int ExperienceData::StateOf(const std::string& actorId) const {
    const auto found = _dicExperienceState.find(actorId);
    return found == _dicExperienceState.end() ? None : found->second;
}

/// The state changes before the reply, so that the next ultimate does not ask again.
void ExperienceData::OnUseUltimateSkill(const std::string& actorId) {
    if (StateOf(actorId) != None) return;
    const bool rewarded = ContentsManager::IsOpen(ContentsManager::Research);
    // Played also stops further requests from here, so a try-out before Research is open leaves
    // the reward to ReceiveRewardWithoutPlay.
    _dicExperienceState[actorId] = rewarded ? Rewarded : Played;
    PlayFabApiManager::instance().RequestExperience(actorId, !rewarded, rewarded, false, [=] {
        if (rewarded) AccountNews::experienceRewarded("GameUI_TryRewardToast");
    });
}

void ExperienceData::ReceiveRewardWithoutPlay(const std::string& actorId) {
    if (!ContentsManager::IsOpen(ContentsManager::Research)) return;
    _dicExperienceState[actorId] = Rewarded;
    PlayFabApiManager::instance().RequestExperience(
        actorId, false, true, true, [] { AccountNews::experienceRewarded("GameUI_TryRewardToastAlready"); });
}
