#pragma once
#include <string>
#include <utility>
#include <vector>

#include "data/row_key.h"

class Columns;

/// A playable character.
struct ActorTableData {
    std::string actorId;
    std::string lowNameId;  ///< short name
    std::string nameId;
    std::string storyId;
    std::string descId;
    std::string ultimateId;  ///< what the ultimate does
    int grade = 0;           ///< 0 common, 1 heroic, 2 legendary
    float multiHp = 0;
    float multiAtk = 0;
    float attackDelay = 0;  ///< seconds between normal attacks
    float moveSpeed = 0;
    int powerSource = 0;             ///< element, 0 to 3
    float sp = 0;                    ///< skill points that the ultimate costs
    float attackRange = 0;           ///< of the automatic attack; 0 is everywhere
    float multiTargetAngle = 0;      ///< within which further targets are picked; 0 for one target
    float attackHitObjectRange = 0;  ///< within which it strikes at shots; 0 for never
    std::string prefabAddress;
    std::string portraitAddress;
    float targetingSphereRadius = 0;     ///< of the test for walls
    bool checkNavMeshReachable = false;  ///< targets must be reachable on foot
    bool checkBurrow = false;            ///< what digs is out of reach
    bool checkGhost = false;             ///< ghosts are out of reach
    bool flying = false;
    int orderIndex = 0;
    float charGachaWeight = 0;  ///< in boxes; 0 is never drawn
    float noHaveTimes = 0;      ///< weight factor while not owned
    int baseStr = 0;
    int baseDex = 0;
    int baseInt = 0;
    int baseVit = 0;
    float trainingHp = 0;  ///< rate that a full training adds
    float trainingAtk = 0;
    int trainingMin = 0;  ///< of 10,000, gained by one training
    int trainingMax = 0;
    std::string battltMusicOverriding;  ///< empty for the usual battle music
    int nodeWarLastCount = 0;           ///< where the exit of the NodeWar starts counting
    float aniAdjust = 0;                ///< how much attack speed quickens the animation; 0 for the usual third
    int joinsAtChapter = 0;             ///< comes when this chapter opens, and is in no box before; 0 for in boxes
    int joinsAtStage = 0;               ///< waits at this lamp of it instead, for whoever lights that in one walk
    std::vector<std::string>
        trialFoes;  ///< of his first fight: those he is good against, and of whom then a flock comes

    /// Nobody draws whom he meets at the end of a road.
    bool IsInBoxes() const { return charGachaWeight > 0 && joinsAtChapter == 0; }
    /// None is before the first.
    int WaitsInChapter() const { return joinsAtStage > 0 ? joinsAtChapter : joinsAtChapter - 1; }
    std::pair<int, int> JoinsAt() const { return {joinsAtChapter, joinsAtStage}; }

    RowKey Key() const { return {actorId}; }
    void Describe(Columns& columns);
};

/// How a character is shown on the information screens. A character without a row keeps the defaults.
struct ActorInfoTableData {
    std::string actorId;
    bool useInfoIdle = false;      ///< plays "InfoIdle" in place of "Idle"
    float infoLightIntensity = 0;  ///< 0 keeps the usual light
    bool useHeadLook = false;
    float infoRotate = 0;  ///< yaw; 0 keeps the usual one

    RowKey Key() const { return {actorId}; }
    void Describe(Columns& columns);
};

/// A perk of its own that a character gets at a level of the run.
struct ActorLevelPackTableData {
    std::string actorId;
    int level = 0;  ///< of the run
    std::string levelPack;

    RowKey Key() const { return {actorId, level}; }
    void Describe(Columns& columns);
};

/// One action of an actor: when it may start and which animation it plays.
struct ActionTableData {
    std::string actorId;
    std::string actionName;
    std::string listAllowingState;     ///< animation states, separated by commas, that must all be active
    std::string listNotAllowingState;  ///< and those that must not
    std::string mecanimName;           ///< path of the animator state
    float fadeDuration = 0;            ///< share of the state that is left
    std::string controlId;             ///< empty when only code starts it
    std::string skillId;
    float actionCooltime = 0;  ///< seconds

    RowKey Key() const { return {actorId, actionName}; }
    void Describe(Columns& columns);
};

/// The gesture that triggers an action.
struct ControlTableData {
    std::string id;
    int controlType = 0;  ///< 1 screen, 2 and 3 skill buttons, 4 ultimate
    int inputType = 0;    ///< 1 tap, 2 double tap, 3 hold, 4 swipe, 5 press, 6 release

    RowKey Key() const { return {id}; }
    void Describe(Columns& columns);
};

/// A kind of monster. HP and attack multiply the standard values of the stage.
struct MonsterTableData {
    std::string monsterId;
    float multiHp = 0;
    float multiAtk = 0;
    float collisionDamageRate = 0;  ///< of the attack, dealt by touching
    float attackDelay = 0;
    float moveSpeed = 0;
    float evadeRate = 0;
    bool boss = false;
    bool defaultDropUse = false;  ///< drops what the stage says
    std::string addDropId;        ///< dropped besides
    float initialDropSp = 0;      ///< skill points it gives
    std::vector<std::string> passiveAffectorValueId;
    float flakeMultiplier = 0;  ///< above 0 it dissolves when it dies
    float burnTime = 0;         ///< of the dissolving; 0 for the usual time

    RowKey Key() const { return {monsterId}; }
    void Describe(Columns& columns);
};
