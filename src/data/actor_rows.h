#pragma once
#include <string>
#include <tuple>
#include <vector>

class Columns;

/// A playable character.
struct ActorTableData {
    std::string actorId;
    std::string lowNameId;
    std::string nameId;
    std::string storyId;
    std::string descId;
    std::string ultimateId;
    int grade = 0;
    float multiHp = 0;
    float multiAtk = 0;
    float attackDelay = 0;
    float moveSpeed = 0;
    int powerSource = 0;
    float sp = 0;
    float attackRange = 0;
    float multiTargetAngle = 0;
    float attackHitObjectRange = 0;
    std::string prefabAddress;
    std::string portraitAddress;
    float targetingSphereRadius = 0;
    bool checkNavMeshReachable = false;
    bool checkBurrow = false;
    bool checkGhost = false;
    bool flying = false;
    int orderIndex = 0;
    float charGachaWeight = 0;
    float noHaveTimes = 0;
    int baseStr = 0;
    int baseDex = 0;
    int baseInt = 0;
    int baseVit = 0;
    float trainingHp = 0;
    float trainingAtk = 0;
    int trainingMin = 0;
    int trainingMax = 0;
    std::string battltMusicOverriding;
    int nodeWarLastCount = 0;
    float aniAdjust = 0;

    auto Key() const { return std::tie(actorId); }
    void Describe(Columns& columns);
};

/// How a character is shown on the information screens. A character without a row keeps the defaults.
struct ActorInfoTableData {
    std::string actorId;
    bool useInfoIdle = false;
    float infoLightIntensity = 0;
    bool useHeadLook = false;
    float infoRotate = 0;

    auto Key() const { return std::tie(actorId); }
    void Describe(Columns& columns);
};

/// A perk of its own that a character gets at a level of the run.
struct ActorLevelPackTableData {
    std::string actorId;
    int level = 0;
    std::string levelPack;

    auto Key() const { return std::tie(actorId, level); }
    void Describe(Columns& columns);
};

/// One action of an actor: when it may start and which animation it plays.
struct ActionTableData {
    std::string actorId;
    std::string actionName;
    std::string listAllowingState;
    std::string listNotAllowingState;
    std::string mecanimName;
    float fadeDuration = 0;
    std::string controlId;
    std::string skillId;
    float actionCooltime = 0;

    auto Key() const { return std::tie(actorId, actionName); }
    void Describe(Columns& columns);
};

/// The gesture that triggers an action.
struct ControlTableData {
    std::string id;
    int controlType = 0;
    int inputType = 0;

    auto Key() const { return std::tie(id); }
    void Describe(Columns& columns);
};

/// A kind of monster. HP and attack multiply the standard values of the stage.
struct MonsterTableData {
    std::string monsterId;
    float multiHp = 0;
    float multiAtk = 0;
    float collisionDamageRate = 0;
    float attackDelay = 0;
    float moveSpeed = 0;
    float evadeRate = 0;
    bool boss = false;
    bool defaultDropUse = false;
    std::string addDropId;
    float initialDropSp = 0;
    std::vector<std::string> passiveAffectorValueId;
    float flakeMultiplier = 0;
    float burnTime = 0;

    auto Key() const { return std::tie(monsterId); }
    void Describe(Columns& columns);
};
