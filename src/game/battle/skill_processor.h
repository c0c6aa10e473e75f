#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "game/battle/held_affectors.h"

class Actor;
class CooltimeProcessor;
struct StatusStructForHitObject;

/// How a skill works. The numbers stand in the tables.
enum class eSkillType { Active = 1, Passive, NonAni };

/// One skill of a character.
struct SkillInfo {
    std::string skillId;
    int skillLevel = 1;
    eSkillType skillType = eSkillType::Active;
    std::string iconName;
    float cooltime = 0;
    int actionNameHash = 0;  // another animation than that of the action; 0: the same
    std::vector<std::string> tableAffectorValueIdList;
    std::string nameId;
    std::string descriptionId;
    HeldAffectors listPassiveAffector;
};

/// One level pack that a character has taken, so many times.
struct LevelPackInfo {
    int stackCount = 0;
    bool exclusive = false;
    bool colored = false;
    std::string iconAddress;
    std::string kind;  // what it changes
    std::vector<std::string> affectorValueIdList;
    std::string nameId;
    std::string descriptionId;
    std::vector<std::string> descriptionParameterList;
    HeldAffectors listAffector;
};

/// What a character can do beyond its attacks: its skills, and the level packs of this run.
class SkillProcessor final : public Component {
public:
    Ref<Actor> actor;
    Ref<CooltimeProcessor> cooltimeProcessor;
    Ref<AffectorProcessor> affectorProcessor;

    void InitializeSkill();
    /// Null when the character has no such skill.
    SkillInfo* GetSkillInfo(const std::string& skillId);
    void ApplyNonAniSkill(const SkillInfo& info);
    void LevelUpPassiveSkill(SkillInfo& info);

    /// One more of a pack. With `checkExclusive` each player level gives one only once.
    void AddLevelPack(const std::string& levelPackId, bool checkExclusive, int level);
    int GetLevelPackStackCount(const std::string& levelPackId) const;
    /// All that were taken, each as often as it was.
    int CountLevelPacks() const;
    /// Everything that the character gets by itself up to the player level of the run.
    void CheckAllExclusiveLevelPack();
    const std::map<std::string, LevelPackInfo>& dicLevelPack() const { return _dicLevelPack; }

    /// Who causes an effect that comes without a hit object.
    static void CopyEtcStatus(StatusStructForHitObject& status, const Actor& actor);

    void OnCreated() override;

private:
    void InitializePassiveSkill(SkillInfo& info);
    /// Its effects at the level of its stack, in place of those of the stack before.
    void CreateLevelPackAffector(const std::string& levelPackId, LevelPackInfo& info);

    std::vector<SkillInfo> _listSkillInfo;
    std::map<std::string, LevelPackInfo> _dicLevelPack;
    std::vector<int> _listLevelWhichExclusiveLevelPackOn;
};
