#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/game_rules.h"
#include "data/json.h"

struct ActorTableData;

/// One character that the account owns, with everything that it has grown. The back end keeps the same values; they
/// change here when it has accepted a request.
struct CharacterData {
    static constexpr int TranscendLevelMax = kTranscendLevelMax;

    std::string actorId;
    std::string serverCharacterId;  ///< its id at the back end; empty until a new account has been linked

    int powerLevel = 0;
    int pp = 0;  ///< power points ever received; growth does not spend them
    int limitBreakLevel = 0;
    int transcendPoint = 0;  ///< ever received, like `pp`
    int transcendLevel = 0;
    std::vector<int> listStatPoint;    ///< none, or strength, dexterity, intellect, vitality
    int trainingValue = 0;             ///< of 10000
    int wingLookId = 0;                ///< 0: no wings
    std::vector<int> listWingGradeId;  ///< none, or attack speed, critical rate, critical damage, skill points
    bool wingHide = false;
    int potential = 0;  ///< of the character's own object; has no effect yet

    /// Takes over what the back end keeps: numbers by name, and the character's own object.
    void Initialize(const Json& characterStatistics, const Json& dataObject);

    bool needLimitBreak() const;
    /// With `more` it is that of a later one.
    int maxPowerLevelOfCurrentLimitBreak(int more = 0) const;
    int maxPpOfCurrentLimitBreak() const;
    int maxPp() const;
    int maxStatPoint() const { return transcendLevel * kStatPointsOfLevel; }
    int remainStatPoint() const;
    /// `listStatPoint`, once all that are left are spent like those before, the first ones on strength.
    std::vector<int> statPointsWhenSpent() const;

    bool IsPlusAlarmState() const;
    bool IsTranscendAlarmState() const;
    /// As he is once he has taken each Mastery that he is ready for: a further step counts for the one behind them.
    CharacterData WithReadyMastery() const;
    bool IsPotentialAlarmState() const { return remainStatPoint() > 0; }
    int transcendPrice() const;  ///< in gold; 0 for a master
    /// There is something on his pages to do, and the gold for it.
    bool CanPayTranscend() const;
    bool IsAlarmState() const { return CanPayTranscend() || IsPotentialAlarmState(); }
    bool HasWing() const;

    // What follows from an accepted request.
    /// He has already practised for his next levels.
    void OnJoined();
    void OnPractice(int newPp);
    void OnPowerLevelUp();
    void OnLimitBreak() { ++limitBreakLevel; }
    void OnTranscend() { ++transcendLevel; }
    void OnApplyStats(int strAddPoint, int dexAddPoint, int intAddPoint, int vitAddPoint);
    void OnResetStats();
    void OnTraining(int addTrainingPoint);
    /// `changeType`: 0 look and grades, 1 the look alone, 2 the grades alone.
    void OnChangeWing(int changeType, int wingLookId, int gradeIndex0, int gradeIndex1, int gradeIndex2,
                      int gradeIndex3);
    void HideWing(bool hideState) { wingHide = hideState; }

    /// Points needed in all for that level.
    static int GetTranscendPoint(int transcendLevel) { return TranscendPoints(transcendLevel); }
    /// Points from the level before to that one.
    static int GetTranscendDenominatorPoint(int transcendLevel);
    static std::string GetAddressByActorId(const std::string& actorId);
    static std::string GetNameByActorId(const std::string& actorId);
    static std::string GetLowNameByActorId(const std::string& actorId);
    /// Of somebody who joins on a road; empty for those in boxes.
    static std::string TellWhereToMeet(const ActorTableData& actorTableData);
    static bool IsUseLegendWeight(const ActorTableData& actorTableData);
    /// Boxes may hold him for this player: also somebody who has joined him on a road.
    static bool CanBeDrawn(const ActorTableData& actorTableData);
    /// Keeps the share of legend characters in boxes the same, however many there are.
    static float GetLegendAdjustWeightByCount();
};

using CharacterDataPtr = std::shared_ptr<CharacterData>;
