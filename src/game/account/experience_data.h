#pragma once
#include <map>
#include <string>

#include "engine/core/instances.h"

/// Which characters have been tried out in the arena, and for which the diamond has been taken.
class ExperienceData final : public ProcessInstance<ExperienceData> {
public:
    enum eExperienceState { None, Played, Rewarded };

    void OnRecvData(const std::string& json);
    bool IsPlayed(const std::string& actorId) const { return StateOf(actorId) == Played; }
    bool IsRewarded(const std::string& actorId) const { return StateOf(actorId) == Rewarded; }

    /// In the try-out arena.
    void OnUseUltimateSkill(const std::string& actorId);
    /// For a character that was played before there was a reward.
    void ReceiveRewardWithoutPlay(const std::string& actorId);

private:
    int StateOf(const std::string& actorId) const;

    std::map<std::string, int> _dicExperienceState;
};
