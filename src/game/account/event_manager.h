#pragma once
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "data/game_rules.h"
#include "engine/core/instances.h"

struct ActorTableData;

/// Decides when the player is shown what has opened: one thing after the other, when he comes to the lobby or leaves a
/// run's result. AccountNews tells what is to be presented now; whoever does it asks for the next one at its end.
/// Whatever has rules of its own has an evening to itself, and the first evening has none. Until then nothing shows it.
///
/// Server events are remembered at the back end, so that they are never seen twice. Client events are kept on this
/// device until their turn comes, `UnseenHeroes` whoever has joined.
class EventManager final : public ProcessInstance<EventManager> {
public:
    enum eServerEvent { chaos, node, research, balance, reconstruct, powers, bigChest, lifelines, crowns };
    enum eClientEvent { GainNewCharacter, NewChapter, OpenTimeSpace, ClearMaxChapter, SeaLit };

    // Announced by the screen of that content when it is opened for the first time.
    bool reservedOpenResearchEvent = false;
    bool reservedOpenEquipOptionEvent = false;
    bool reservedOpenBalanceEvent = false;
    bool reservedOpenReconstructEvent = false;

    /// {event: 1 due, 2 seen}
    void OnRecvServerEvent(const std::string& json);
    void ForgetAccount();

    // ---- What a run has reached
    void OnEventPlayHighestStage(int chapter, int prevStage, int stage);
    /// `chapter` is the one that is new, `newCharacterId` belongs to the character that comes with it.
    void OnEventClearHighestChapter(int chapter, const std::string& newCharacterId);
    void OnEventPlayHighestChapter(int chapter);
    /// In the fog. Whoever waited there has come along: his character by his actor, in the text of an object.
    void OnEventLampsLit(int chapter, const std::string& newCharacterIds);
    /// The last one of Open Water burns for the first time.
    void OnEventSeaLit() { PushClientEvent(SeaLit); }

    // ---- What is due. Only the next one counts as standing by.
    bool IsStandbyServerEvent(eServerEvent serverEvent) const { return FindStandby() == serverEvent; }
    bool IsStandbyServerEvent() const { return FindStandby().has_value(); }
    bool IsStandbyClientEvent(eClientEvent clientEvent) const;
    bool IsStandby() const { return IsStandbyServerEvent() || !_queClientEventInfo.empty(); }
    /// It is not shown before its turn comes.
    bool IsWaiting(eServerEvent serverEvent) const;
    bool IsWaiting(OpenContents::eOpenContentsByChapter content) const;
    /// What helps on a walk works from the start. Its name comes when there is little else to learn.
    bool IsNamed(eServerEvent lifelinesOrCrowns) const;
    /// The name of a chapter, or the light on the sea, has still to be shown, and what the Landing keeps of it.
    bool IsKeepsakeToBePresented() const;
    /// What has opened is shown on the Landing, and nobody is led elsewhere. The name of a new chapter can wait.
    bool KeepsPlayerInLobby() const {
        return IsStandby() && (IsStandbyServerEvent() || !IsStandbyClientEvent(NewChapter));
    }
    /// The Loft: whoever passes by sees it open, and reads its note on his way.
    bool OpensInPassing() const { return !IsStandbyServerEvent() && IsStandbyClientEvent(OpenTimeSpace); }
    bool IsCompleteServerEvent(eServerEvent serverEvent) const;
    void CompleteServerEvent(eServerEvent serverEvent);
    /// Nothing that is done there calls him before. Whoever has never fallen meets it on Open Water.
    bool KnowsFog() const;

    // ---- Playing
    void OnLobby();
    void OnCompleteLobbyEvent();
    /// Whoever has come with that chapter is still to be met: the program had ended before.
    void RecallCompany(int chapter);
    /// Somebody has come with the walk. He is met before anything else.
    bool HasCompany() const { return !_queClientEventInfoForBattleResult.empty(); }
    /// False when there is nothing to show: the caller goes on to the lobby.
    bool OnExitBattleResult();

private:
    struct ClientEventInfo {
        eClientEvent eventType;
        std::string sValue;
        int iValue = 0;
    };

    std::optional<eServerEvent> FindStandby() const;
    bool IsUseful(eServerEvent serverEvent) const;
    void PushServerEvent(eServerEvent serverEvent);
    void PushClientEvent(eClientEvent clientEvent, int iValue = 1);
    void RecallClientEvents();
    void GainCharacter(const ActorTableData& actor, const std::string& serverCharacterId);
    std::string CreateServerEventJson() const;
    static void PlayClientEvent(std::deque<ClientEventInfo>& queue);

    std::deque<eServerEvent> _queServerEventInfo;
    std::deque<ClientEventInfo> _queClientEventInfo;
    std::deque<ClientEventInfo> _queClientEventInfoForBattleResult;
    std::vector<eServerEvent> _listCompleteServerEvent;
};
