#pragma once
#include <climits>

#include "data/json.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/character_request.h"
#include "game/account/player_progress.h"

/// The account's progress as the client knows it, together with the few flags that steer login and restart. Whoever
/// sends a request changes it here once the back end has accepted.
class PlayerData final : public ProcessInstance<PlayerData>, public PlayerProgress {
public:
    bool loginned = false;  ///< an account is there; a scene that is built now does not sign in
    bool newlyCreated = false;
    bool clientOnly = false;  ///< plays without a back end
    bool checkRestartScene = false;
    bool lobbyDownloadState = false;  ///< a download waits in the lobby
    std::int64_t lobbyDownloadSize = 0;
    bool newPlayerAddKeep = false;  ///< a new account gets a second character

    std::int64_t unfixedResetTime = 0;  ///< the next new day
    bool unfixedResetInitialized = false;

    // ---- Questions
    /// Null when it is not owned.
    CharacterDataPtr GetCharacterData(const std::string& actorId) const;
    bool ContainsActor(const std::string& actorId) const { return GetCharacterData(actorId) != nullptr; }
    bool ContainsActorByGrade(int grade) const;
    /// At the lamps of a chapter, for him. Null when nobody does, or has.
    const ActorTableData* FindWhoWaits(int chapter, int lampsLit = INT_MAX) const;
    bool swappable() const { return listCharacterData.size() > 1; }
    /// Since he last set out: that is news enough for one return.
    bool HasSomebodyJoined() const { return companyOnLeaving > 0 && listCharacterData.size() > companyOnLeaving; }
    /// A run that starts in the lobby now meets chaos.
    bool currentChaosMode() const { return selectedChapter >= highestPlayChapter && chaosMode; }
    /// A run that starts in the lobby now is the challenge of the frontier.
    bool currentChallengeMode() const;
    /// What the tables pay, as much as it is worth to who has come so far.
    int GoldOfToday(int gold) const;
    int GoldOfPack(int gold) const;
    /// Who is too strong for a chapter finds neither gold nor tools there. The newest one pays everybody: who has only
    /// grown has nowhere else to go.
    bool HasOutgrown(int chapter, int powerLevel) const;
    /// The next one on the Landing holds twice as much.
    bool IsChestBig() const;
    /// Named wherever somebody asks what it takes. It stays the same for a chapter, whatever he buys and however often
    /// he falls. On Open Water it is that of the lamp to want next.
    int LevelToWin(int chapter) const;
    /// The same, for a leader who would mostly lose there; else 0.
    int LevelToGrowTo(int chapter) const;
    bool IsPurchasedLevelPackage(int level) const;
    /// A new day has begun and the back end has not confirmed it yet.
    bool IsWaitingRefreshDailyInfo() const;

    // ---- Changes
    const std::vector<int>& AddLevelPackage(int level);
    /// Signed out: the next scene signs in again.
    void ResetData();
    /// The back end has told how it calls his characters. For a new player that takes half a minute.
    bool IsLinked() const;
    void AddNewCharacter(const std::string& actorId, const std::string& serverCharacterId, int powerLevel = 1,
                         bool reinitializeActorStatus = true);
    /// As strong as the best, so that he can walk at once.
    void WelcomeFromBox(const std::string& actorId, const std::string& serverCharacterId);
    void ReinitializeActorStatus();
    /// What a box gave to the owned characters and to the balance.
    void OnRecvUpdateCharacterStatistics(const std::vector<CharacterPpRequest>& listPpInfo,
                                         const std::vector<CharacterTrpRequest>& listTrpInfo, int addBalancePp);
    /// {actor id: character id} of characters that the back end has created.
    void OnRecvGrantCharacterList(const Json& adChrIdPay);

    // ---- Login
    /// Another account than before: nothing of the old one may stay.
    void ForgetAccount();
    void OnRecvPlayerStatistics(const Json& playerStatistics);
    void OnRecvPlayerData(const Json& userData, const Json& userReadOnlyData, const Json& characterList);
    /// Statistics by character id, objects by actor id.
    void OnRecvCharacterList(const Json& characterList, const Json& dicCharacterStatistics,
                             const Json& characterEntityObjectList);
    void OnRecvSyncCharacterEntity(const Json& characterList);
    void OnNewlyCreatedPlayer();
    /// For playing without a back end: some progress, and every character there is.
    void OnRecvPlayerInfoForClient();
    void OnRecvCharacterListForClient();
    void OnRecvLevelPackageResetInfo(const Json& titleData, const Json& userReadOnlyData);
    void OnRecvLevelPackageResetInfo(const Json& titleData);
    void OnRecvLastLevelPackageResetInfo(const std::string& text);
    void CheckLevelPackageResetInfo();

    // ---- Daily allowances. Each takes the date of its last use and holds for that day.
    void OnRecvFreePurifyInfo(const std::string& date);
    void OnRecvDailyBoxInfo(const std::string& date, bool openResult);
    void OnRecvDailyPackageInfo(const std::string& date);
    void OnRecvDailyTrainingGoldInfo(const std::string& date);
    void OnRecvDailyTrainingDiaInfo(const std::string& date);
    void OnRecvNodeWarInfo(const std::string& date);
    void OnRecvNodeWarOpenAgainInfo(const std::string& date);
    void OnRecvPurchaseBalance(const std::string& date);

    /// The lobby stands: from now on a new day is looked out for.
    void LateInitialize();
    void OnUpdate() override;

private:
    static Routine DelayedEnterGame(float delay);
    static Routine DelayedSyncCharacterEntity(Ref<PlayerData> self, float delay);

    void LapseDailyFlags(std::int64_t now);
    void CheckUnfixedNodeWarInfo();
    void RegisterNodeWarBonusPowerSource();

    void UpdateNewDay(std::int64_t now);
    void OnRecvServerTime(const std::string& date);
    void PostponeNewDay(std::int64_t milliseconds);
    void UseUpNewDayAttempt();
    void StartNewDay(std::int64_t serverTime);

    static constexpr int kNewDayAttempts = 30;
    bool _waitServerResponseForUnfixedResetTime = false;
    int _unfixedRefreshRetryRemainCount = kNewDayAttempts;
    float _retryRefreshRemainTime = 0;
    std::int64_t _lastRefreshedDay = -1;  // the first moment of the day that was begun last
};
