#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

/// Presents what has opened, one thing after the other, when the player comes to the lobby or leaves a run's result.
///
/// Server events are remembered at the back end, so that they are never seen twice. Client events last as long as the
/// program runs.
class EventManager final : public ProcessInstance<EventManager> {
public:
    enum eServerEvent { chaos, node, research, balance, reconstruct };
    enum eClientEvent { GainNewCharacter, NewChapter, OpenTimeSpace, ClearMaxChapter, OpenSecondDailyBox };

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

    // ---- What is due. Only the next one counts as standing by.
    bool IsStandbyServerEvent(eServerEvent serverEvent) const;
    bool IsStandbyServerEvent() const { return !_queServerEventInfo.empty(); }
    bool IsStandbyClientEvent(eClientEvent clientEvent) const;
    bool IsCompleteServerEvent(eServerEvent serverEvent) const;
    void CompleteServerEvent(eServerEvent serverEvent);

    // ---- Playing
    void OnLobby();
    void OnCompleteLobbyEvent();
    /// False when there is nothing to show: the caller goes on to the lobby.
    bool OnExitBattleResult();

    // ---- Told by what a presentation waits for
    void OnClickScreen() { _waitTouch = false; }
    void OnCompleteAnimation() { _waitCompleteAnimation = false; }

private:
    struct ClientEventInfo {
        eClientEvent eventType;
        std::string sValue;
        int iValue = 0;
    };

    void PushServerEvent(eServerEvent serverEvent);
    void PushClientEvent(eClientEvent clientEvent, const std::string& sValue = "", int iValue = 0);
    void GainCharacter(const std::string& actorId, const std::string& serverCharacterId);
    std::string CreateServerEventJson() const;
    void PlayClientEvent(std::deque<ClientEventInfo>& queue);

    /// How an opening is shown: the player's next touch sets something going, then a popup explains it.
    struct Presentation {
        std::string textId;         // names the texts of the popup
        std::string message;        // if it is not the one of `textId`
        std::string effectAddress;  // shown at `effectPlace` with the touch
        Vec3 effectPlace{0};
        void (*touched)() = nullptr;  // starts an animation, which tells when it is over
        float wait = 0.2f;
        void (*moved)() = nullptr;  // after that wait
        float rest = 0;
        Action popupShown;
        Action confirmed;
    };
    static Routine Present(Ref<EventManager> self, Presentation presentation);
    static void ShowPopup(const Presentation& presentation);
    void PresentChaos();
    void PresentNodeWar();
    void PresentTimeSpace();
    void PresentSecondDailyBox();

    std::deque<eServerEvent> _queServerEventInfo;
    std::deque<ClientEventInfo> _queClientEventInfo;
    std::deque<ClientEventInfo> _queClientEventInfoForBattleResult;
    std::vector<eServerEvent> _listCompleteServerEvent;
    bool _waitTouch = false;
    bool _waitCompleteAnimation = false;
};
