#pragma once
#include <string>
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"
#include "engine/physics/contact_listener.h"
#include "game/basics/holds_player.h"

class Canvas;
class Collider;
class Image;
class ObjectIndicatorCanvas;
class Text;
struct Advice;
struct CharacterData;
struct Sprite;

/// The lamp post at the end of a map: struck after a tap of the player's, it leads on. In the lobby that begins a run.
/// Pooled; the one that was shown last is the instance.
class GatePillar final : public SceneInstance<GatePillar>, public ContactListener, public TriggerListener {
public:
    static void Describe(Fields& fields);

    /// Its solid body.
    Ref<SceneObject> meshColliderObject;
    /// Shown while it opens.
    Ref<SceneObject> changeEffectParticleRootObject;
    Ref<SceneObject> descriptionObjectIndicatorPrefab;
    float descriptionObjectIndicatorShowDelayTime = 5;
    float energyGaugeShowDelayTime = 0.2f;
    Ref<Text> floorText;
    // How far the chaos has thinned: one image for each walk through it.
    Ref<SceneObject> chaosRootObject;
    std::vector<Ref<Image>> chaosPurifyImageList;
    Ref<Text> purifyText;
    Asset<Sprite> purifyFillSprite;
    Asset<Sprite> purifyStrokeSprite;
    Color purifyNormalColor;
    Color purifyHighlightColor;

    /// It is opening.
    bool processing() const { return _processing; }

    /// By an area.
    void OnStruck(int teamId, double gatePillarCompareTime);
    /// The player has asked for the next walk elsewhere.
    static void SetOut();
    /// It would ask for nothing before.
    static bool IsWayFree();
    /// Opens for a run that was left unfinished.
    void EnterInProgressGame();
    void OnCompleteStageSwap() { s_advised = true; }
    /// The player has just chosen who walks there: nobody else is offered. 0: he is asked everywhere again.
    static void KeepWhoWalks(int chapter) { s_suggestedChapter = chapter; }
    static bool KeepsWhoWalks(int chapter) { return s_suggestedChapter == chapter; }
    /// Before he pays for levels of somebody whom the next road weakens, he is asked whether another one walks, as he
    /// would be on leaving. Whoever stays with the first goes on with `stay`. False when there is nothing to ask.
    bool AdviseSpared(Action stay);
    /// The same in one line, for whoever reads before he pays. Empty once he has been asked: his answer stands.
    static std::string TellWhomRoadSpares();
    static bool CheckSuggestedActor(const std::vector<std::string>& suggestedActorIdList, const std::string& actorId);

    void HideIndicatorCanvas(bool hide);
    /// It names the level that the road asks for.
    void RefreshIndicator();
    /// Something else on the Landing is golden as long as it calls.
    void LetOthersCall(bool others);
    void RefreshPurify(bool onlyRefreshPurifyImage);
    void SetChaosPurifierLeverShowRemainTime();
    /// How many levels below that at which most win a road it is still won.
    static constexpr int kStillWon = 3;
    /// No level is named: it would stand there like a wall, and some win without it. Empty when he is ready, or can be
    /// with what his purse holds: the button that buys it says enough.
    static std::string TellHowHard(int chapter);
    /// As its sign begins.
    static std::string TellWhereTo();
    /// What that road asks of whoever leads, and what he can do for it; empty when he is ready.
    static std::string TellWhatItTakes(int chapter);
    /// How many walks it still takes until the post gives something.
    static std::string TellOfFog(int purifyCount);
    /// In the fog, until it pays.
    static int WalksToPay();
    /// When the chapter behind it opens again.
    static std::string TellFogLifts();
    /// Beyond the last map there is only fog.
    static bool IsClearRoadAhead();
    /// Not to the chapter, which waits until the fog is lifted.
    static bool LeadsIntoFog();
    /// He has walked often enough for its reward.
    static bool IsMaxPurify();
    /// It asks for more than he has, and what he has could make him stronger first.
    static bool WaitsForGrowth();
    /// The Landing offers something for gold that does so.
    static inline bool sellsGrowth = false;

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnContactBegin(std::span<const Contact> contacts) override;
    void OnTriggerEnter(Collider& other) override;

private:
    bool CheckCollider(const Collider& collider) const;
    bool IsStruckInTime(int teamId, double gatePillarCompareTime) const;

    // Whether it lets the player through. What it says instead, it says once.
    bool CheckNextMap();
    bool CheckLobby();
    bool CheckLoft();
    bool CheckEnergy();
    bool CheckWhoWalks();
    bool CheckPowerLevel();
    bool CheckStageSwap();
    static bool CanAdviseFor(int chapter);
    void Advise(const std::string& reason, const CharacterData& better, Action stay);
    void AdviseGrowth(const std::string& reason, const Advice& growth);
    static int RequiredEnergy();
    void ShowRefillEnergyCanvas();
    void ResetFlag();

    void Open(bool inProgressGame);
    static Routine NextMapProcess(Ref<GatePillar> self, bool inProgressGame);
    static Routine EnterGame(Ref<GatePillar> self, bool inProgressGame);
    void SendEnterGame(bool inProgressGame);
    void OnRefused(bool inProgressGame);
    static void LeaveLobby();

    void ShowEnergyGauge();
    void ShowChaosPurifier();
    void ShowIndicator();
    std::string IndicatorText() const;

    enum class eAnswer { None, Waiting, Accepted, Refused, Failed };

    double _spawnTime = 0;
    float _descriptionObjectIndicatorShowRemainTime = 0;
    float _energyGaugeShowRemainTime = 0;
    float _purifyCountShowRemainTime = 0;
    float _chaosPurifierShowRemainTime = 0;
    inline static int s_suggestedChapter = 0;  // nobody is asked again after each defeat there
    inline static bool s_advised = false;      // nor twice in a walk
    inline static bool s_toldOfLoft = false;   // nor of tools that he wants to keep
    eAnswer _enterGameAnswer = eAnswer::None;
    HoldsPlayer _processing;
    Ref<ObjectIndicatorCanvas> _objectIndicatorCanvas;
    bool _othersCall = false;
    int _goldTold = 0;  // with which the sign has reckoned
    bool _soldTold = false;
};
