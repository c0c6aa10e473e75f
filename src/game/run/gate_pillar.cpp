/*
 * Turns hits on the post into a way onward and keeps up what it displays. A hit comes in through
 * OnStruck, a contact or a trigger; IsStruckInTime judges its team and time, and CheckNextMap then
 * decides whether Open runs. OnEnabled sets countdowns, OnUpdate turns them into the gauge, the
 * fog count, the lever and the sign, and OnDisabled puts the sign away again. The sign's text is
 * put together by helpers that read the player's account, so it is rebuilt when his gold or the
 * offer of growth changes.
 */
#include "game/run/gate_pillar.h"

#include "engine/core/game_time.h"
#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/hero_levels.h"
#include "game/account/newest_road.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/explains.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/indicator_canvases.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/floating_damage_text_root_canvas.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/penalty_text.h"
#include "game/battle/player_actor.h"
#include "game/battle/team.h"
#include "game/hero/power_level_cost.h"
#include "game/run/chapter_goal.h"
#include "game/run/energy_gauge_canvas.h"
#include "game/run/result/advice.h"
#include "game/run/swap_canvas.h"

// What it shows, and who strikes it. Whom it lets through, and how it opens, stand in files of their own.

void GatePillar::Describe(Fields& fields) {
    using G = GatePillar;
    // Holds the public fields that are set from outside; the countdowns are left out because
    // OnEnabled sets them anew each time.
    fields.Add<&G::meshColliderObject, &G::changeEffectParticleRootObject, &G::descriptionObjectIndicatorPrefab,
               &G::descriptionObjectIndicatorShowDelayTime, &G::energyGaugeShowDelayTime, &G::floorText,
               &G::chaosRootObject, &G::chaosPurifyImageList, &G::purifyText, &G::purifyFillSprite,
               &G::purifyStrokeSprite, &G::purifyNormalColor, &G::purifyHighlightColor>();
}

// ---- Struck

bool GatePillar::IsStruckInTime(int teamId, double gatePillarCompareTime) const {
    // Both halves of ResetFlag are tested here: a hit must be no older than the last reset, and
    // the post must have been aimed at since. After a reset at 12.0, a hit with the time 11.8 is
    // dropped although it lands later.
    return teamId != Team::DefaultMonster && gatePillarCompareTime >= _spawnTime &&
           BattleInstanceManager::instance().postAimedAt;
}

void GatePillar::OnStruck(int teamId, double gatePillarCompareTime) {
    // The order matters: CheckNextMap can open windows and toasts, so a hit that doesn't count
    // must be sorted out before it.
    if (IsStruckInTime(teamId, gatePillarCompareTime) && CheckNextMap()) Open(false);
}

bool GatePillar::CheckCollider(const Collider& collider) const {
    // The manager's lookup comes first; a collider it doesn't know may still carry a HitObject on
    // its own object. Without either, the touch is no hit, so the player's body merely brushing
    // the post opens nothing.
    const HitObject* hitObject = BattleInstanceManager::instance().GetHitObjectFromCollider(&collider);
    if (!hitObject) hitObject = collider.object().Get<HitObject>();
    return hitObject && !SwapCanvas::IsShown() &&
           IsStruckInTime(hitObject->statusStructForHitObject().teamId, hitObject->GetGatePillarCompareTime());
}

void GatePillar::OnContactBegin(std::span<const Contact> contacts) {
    // A solid contact is treated like a trigger, and one of them is enough. The span must not be
    // empty, as its front is read untested.
    OnTriggerEnter(*contacts.front().other);
}

void GatePillar::OnTriggerEnter(Collider& other) {
    // While the post is opening, further hits stop here before CheckNextMap could ask anything.
    if (!_processing && CheckCollider(other) && CheckNextMap()) Open(false);
}

void GatePillar::ResetFlag() {
    // Called when the post appears and before the questions of the checks: projectiles still in
    // flight then fall short of _spawnTime, and a new tap is needed to aim at the post again.
    _spawnTime = Time::now();
    BattleInstanceManager::instance().postAimedAt = false;
}

// ---- Shown

void GatePillar::OnEnabled() {
    // Since the post is pooled, whatever its last use left behind is cleared here. A countdown at
    // 0 is off, so the ones that aren't started below bring up nothing.
    SetInstance(this);
    BattleInstanceManager::instance().post = meshColliderObject->Get<Collider>();
    DragThresholdController::instance().ApplyUIDragThreshold();
    ResetFlag();
    floorText->text = "";
    chaosRootObject->SetActive(false);
    _energyGaugeShowRemainTime = _purifyCountShowRemainTime = _chaosPurifierShowRemainTime = 0;
    _descriptionObjectIndicatorShowRemainTime = 0;
    _othersCall = false;
    const StageManager& stage = StageManager::instance();
    if (CurrentScene::IsInLobby()) {
        s_advised = false;
        const PlayerData& player = PlayerData::instance();
        // Starts before the gauge's is considered, as the fog count doesn't depend on the gauge.
        // When it runs out, RefreshPurify shows the count and starts the lever's countdown in
        // turn.
        if (player.currentChaosMode()) _purifyCountShowRemainTime = 0.3f;
        if (!ContentsManager::IsTutorialChapter() && !player.lobbyDownloadState && !EnergyGaugeCanvas::Exists())
            _energyGaugeShowRemainTime = energyGaugeShowDelayTime;
        // Leaves the sign's countdown at 0, so no sign comes up while the chapters are still
        // closed; the fog count and the gauge keep the countdowns given above.
        if (!ContentsManager::IsTutorialChapter() && !ContentsManager::IsOpen(ContentsManager::Chapter)) return;
    } else {
        // The lamp that he has just lit, of so many: a number alone told nobody what it counts.
        SetLocalizedText(floorText,
                         GetString("GameUI_SpacedFraction", stage.NextStage() - 1, stage.GetCurrentMaxStage()));
    }
    constexpr float kAfterSkills = 0.5f;  // their cards fade first
    constexpr float kForgotten = 8;       // whoever has left the first road knows what to do
    const bool isKnown = !CurrentScene::IsInLobby() && !ContentsManager::IsTutorialChapter();
    // Before a boss this gives 0.5, at another post of a run 8, and in the lobby or the tutorial
    // the field's value, 5 unless it is set otherwise. The boss is asked about first, so it wins
    // over the long delay.
    _descriptionObjectIndicatorShowRemainTime = stage.IsBeforeBoss() ? kAfterSkills
                                                : isKnown            ? kForgotten
                                                                     : descriptionObjectIndicatorShowDelayTime;
    if (stage.IsBeforeBoss()) BossDescriptionObjectIndicatorCanvas::PreparePicture();
}

void GatePillar::OnUpdate() {
    // The sign's advice depends on what can be paid for. Comparing with the values of the last
    // refresh rebuilds the text on a change instead of in every frame.
    if (_objectIndicatorCanvas && (_goldTold != CurrencyData::instance().gold || _soldTold != sellsGrowth))
        RefreshIndicator();
    if (!floorText->text.empty() && Camera::main()) {
        const Vec2 number = Camera::main()->WorldToScreenPoint(floorText->transform().position());
        // Text and outline fade together, else an empty outline would stay behind. The number is
        // hidden while the damage texts cover its place on the screen, and it comes back by
        // itself.
        floorText->color.a = floorText->outlineColor.a =
            FloatingDamageTextRootCanvas::instance().Covers(number) ? 0 : 1;
    }
    // Returns at once, so the countdowns below are not looked at in the frame that brings the
    // gauge.
    if (IsDue(_energyGaugeShowRemainTime)) return ShowEnergyGauge();
    if (IsDue(_purifyCountShowRemainTime)) RefreshPurify(false);
    // Whatever holds the player keeps the lever and the sign back; their countdowns are taken up
    // again once he is released. The gauge and the fog count above don't wait for this.
    if (HoldsPlayer::IsAny()) return;
    if (IsDue(_chaosPurifierShowRemainTime)) ShowChaosPurifier();
    // Under a title the sign waits, unless the player is in challenge mode.
    if (CurrentScene::instance().title && !PlayerData::instance().currentChallengeMode()) return;
    if (IsDue(_descriptionObjectIndicatorShowRemainTime)) ShowIndicator();
}

void GatePillar::OnDisabled() {
    changeEffectParticleRootObject->SetActive(false);
    if (_objectIndicatorCanvas) _objectIndicatorCanvas->object().SetActive(false);
    // Dropped so that the next use starts without a sign: RefreshIndicator then does nothing until
    // ShowIndicator has placed a new one.
    _objectIndicatorCanvas = nullptr;
    // The controller may be gone already when the scene is torn down, so its existence is asked
    // first.
    if (DragThresholdController::Exists()) DragThresholdController::instance().ResetUIDragThreshold();
}

void GatePillar::ShowEnergyGauge() {
    const auto show = Bind([](const Ref<SceneObject>& prefab) {
        // The prefab arrives through a callback, possibly after the player has left; hence the
        // lobby is asked for here and not before the load. The lever below does the same.
        if (CurrentScene::IsInLobby()) BattleInstanceManager::instance().GetCachedObject(prefab, nullptr);
    });
    AddressableAssetLoadManager::GetAddressableGameObject("EnergyGaugeCanvas", show);
}

void GatePillar::ShowChaosPurifier() {
    AddressableAssetLoadManager::GetAddressableGameObject(
        "ChaosPurifierLever", Bind([](const Ref<SceneObject>& prefab) {
            if (CurrentScene::IsInLobby()) BattleInstanceManager::instance().GetCachedObject(prefab, nullptr);
        }));
}

// ---- The callout

void GatePillar::ShowIndicator() {
    _objectIndicatorCanvas = ObjectIndicatorCanvas::Place(descriptionObjectIndicatorPrefab, object());
    // Fills in the text straight after placing and notes the gold it reckons with, so that
    // OnUpdate has something to compare with.
    RefreshIndicator();
}

namespace {

/// Who may win the chapter is called to lift the fog first, who can grow for it to do that.
bool CallsOntoRoad() {
    // In the fog a level for the challenge must exist; elsewhere the post calls unless the player
    // had better grow first.
    return GatePillar::LeadsIntoFog() ? LevelForChallenge() > 0 : !GatePillar::WaitsForGrowth();
}

}  // namespace

bool GatePillar::WaitsForGrowth() {
    const PlayerData& player = PlayerData::instance();
    // A missing level alone isn't enough: there must also be a means to gain it, from the
    // Landing's offer or from Advice. Somebody who lacks levels but has no such means is still
    // called onto the road.
    return !LeadsIntoFog() && player.LevelToGrowTo(player.selectedChapter) > 0 &&
           (sellsGrowth || !Advice::ToGrow(player.mainCharacterId).words.empty());
}

void GatePillar::RefreshIndicator() {
    // Noted before the early return below. Otherwise a canvas without a description would look out
    // of date to OnUpdate in every frame.
    _goldTold = CurrencyData::instance().gold;
    _soldTold = sellsGrowth;
    auto* description =
        _objectIndicatorCanvas ? _objectIndicatorCanvas->Get<DescriptionObjectIndicatorCanvas>() : nullptr;
    // Callers such as RefreshPurify and LetOthersCall may come before the sign is up, or after it
    // was put away; then there is nothing to write to.
    if (!description) return;
    // What the post itself pays is taken there.
    description->explainsButton = CurrentScene::IsInLobby() && !ContentsManager::IsTutorialChapter() && !IsMaxPurify();
    SetLocalizedText(description->contextText, IndicatorText());
    // During a run the sign always calls. In the lobby it gives way to whatever else is calling,
    // and to growth that should come first.
    description->SetCalling(!CurrentScene::IsInLobby() || (!_othersCall && CallsOntoRoad()));
}

void GatePillar::LetOthersCall(bool others) {
    // The exchange stores the new value before the refresh reads it, and a repeated call with the
    // same value costs no rebuild.
    if (std::exchange(_othersCall, others) != others) RefreshIndicator();
}

namespace {

/// Below where the way leads stands what to know and what to look forward to there.
std::string TellWay(const std::string& way, std::initializer_list<std::string> more) {
    std::string lines;
    // Empty lines are skipped, so callers can pass whatever they have. "A" with an empty line and
    // "B" becomes "A" with "B" beneath it in small type; with nothing but empty lines the way
    // stands alone, without size tags.
    for (const std::string& line : more)
        if (!line.empty()) lines += "\n" + line;
    return lines.empty() ? way : way + "<size=28>" + lines + "</size>";
}

/// What one gets there and from whom, each time from somebody else, and that the chapter waits behind it. How often
/// until the post itself pays stands above it.
std::string TellOfFogAhead() {
    // Where no last boss is found, its line is empty and TellWay drops it, leaving the one on the
    // fog.
    const MapTableData* boss = StageDataManager::instance().FindLastBoss();
    return TellWay(GatePillar::TellWhereTo(),
                   {boss ? GetString("GameUI_FogBossKeeps", GetString(boss->nameId)) : "", GatePillar::TellFogLifts()});
}

/// Who has beaten the player at the next lamp of Open Water that is worth a walk.
std::string TellWhoWaits() {
    const int lamp = OpenWater::GoalLamp();
    const std::string boss = OpenWater::HasGoalForWalker() ? OpenWater::WhoWaitsAt(lamp) : "";
    return boss.empty() ? "" : GetString("GameUI_BossAtLamp", GetString("MonsterName_" + boss), lamp);
}

std::string TellOfLampAhead(const CharacterData& leader, int level) {
    // Without a lamp worth a walk there is nothing to measure the level against. Otherwise a known
    // boss takes the first line and the advised level moves down beside the present one; without a
    // boss, level and lamp share the first line.
    if (!OpenWater::HasGoalForWalker()) return "";
    const std::string boss = TellWhoWaits();
    const std::string now =
        GetString("GameUI_LampLevelNow", CharacterData::GetLowNameByActorId(leader.actorId), leader.powerLevel);
    return boss.empty() ? GetString("GameUI_LampLevel", level, OpenWater::GoalLamp()) + "\n" + now
                        : boss + "\n" + GetString("GameUI_LevelAdvised", level) + " " + now;
}

/// Whoever can pay for a level reads it there.
std::string TellWhomRoadSparesHere() {
    const CharacterDataPtr leader = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    // A price above 0 means that levels are on offer, and then this stays empty, as it does
    // without a leader.
    return leader && LevelsForSale(*leader).price <= 0 ? GatePillar::TellWhomRoadSpares() : "";
}

int ReachOf(const CharacterData& leader) {
    // The present level is the floor: if nothing can be bought and the last level in reach is 0, a
    // hero of level 12 still counts as 12.
    return std::max(LevelsInReach::AtOnce(leader).last, int(leader.powerLevel));
}

/// An easier road is named beside the menu, where a touch leads there: once on a screen is enough.
std::string TellAdvice(int chapter, bool namesEasierRoad) {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    const int level = LevelToTell(chapter);
    if (level == 0) return "";
    // On open water the lamp's text replaces all that follows, which speaks of chapters.
    if (!ContentsManager::HasClearRoad(chapter)) return TellOfLampAhead(*leader, level);
    std::string more = TellWhomRoadSparesHere();
    const std::string hard = GatePillar::TellHowHard(chapter);
    // A road within reach isn't called hard, but whoever it weakens is still told of somebody who
    // fits better.
    if (hard.empty()) return more;
    if (more.empty()) more = Advice::ToGrow(leader->actorId).words;
    // The remedies are tried in order: another hero, then growth, then an easier road, and at last
    // a general remark. An easier chapter of 0 means that there is none.
    if (const int easier = namesEasierRoad && more.empty() ? EasierRoadThan(chapter) : 0)
        more = GetString("GameUI_EasierRoad", GetChapterNumber(easier));
    return hard + "\n" + (more.empty() ? GetString("GameUI_HardRoad") : more);
}

/// Nobody is too weak to look at a new place, but hears before what it takes to win, and what he gets there all the
/// same.
std::string TellOfRoadAhead() {
    const PlayerData& player = PlayerData::instance();
    const int chapter = player.selectedChapter;
    const std::string goal = ChapterGoal::Of(chapter);
    const std::string advice = TellAdvice(chapter, false);
    const std::string way = GatePillar::TellWhereTo();
    if (!ContentsManager::HasClearRoad(chapter)) {  // one thing, large enough to be read in passing
        const std::string ahead = advice.empty() ? TellWhoWaits() : advice;
        // Falls from the most pressing to the plainest: advice, the boss who waits, the chapter's
        // goal, and the bare way.
        return !ahead.empty() ? ahead : !goal.empty() ? goal : way;
    }
    // Asked again here because TellAdvice returns early when no level is to be told, before it has
    // looked at who is spared.
    const std::string spared = TellWhomRoadSparesHere();
    return TellWay(way, {!advice.empty() ? advice : spared.empty() ? goal : spared});
}

}  // namespace

std::string GatePillar::TellHowHard(int chapter) {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    const int level = LevelToTell(chapter);
    const int reach = ReachOf(*leader);
    if (level == 0 || reach >= level) return "";
    // With kStillWon at 3 and a road for level 20, a reach of 17 to 19 gives the milder words and
    // 16 the stern ones; at 20 the line above has already returned nothing.
    return GetString(reach + kStillWon >= level ? "GameUI_HardButWon" : "GameUI_EnterInfoDesc");
}

std::string GatePillar::TellWhereTo() {
    const int chapter = PlayerData::instance().selectedChapter;
    // The fog must be asked about first: it lies behind a clear road too, so the next test would
    // name the chapter instead.
    if (LeadsIntoFog()) return GetString("GameUI_IntoFog");
    if (ContentsManager::HasClearRoad(chapter)) return GetString("GameUI_ToChapter", GetChapterNumber(chapter));
    return GetString("GameUI_ToWater", GetString("ChapterName_" + std::to_string(chapter)));
}

std::string GatePillar::TellWhatItTakes(int chapter) {
    // Names an easier road if there is one, which the post's own sign leaves out.
    return TellAdvice(chapter, true);
}

bool GatePillar::LeadsIntoFog() {
    // Turns false as soon as the count is full, because the post then pays its reward instead of
    // leading anywhere.
    return PlayerData::instance().currentChaosMode() && IsClearRoadAhead() && !IsMaxPurify();
}

std::string GatePillar::IndicatorText() const {
    const StageManager& stage = StageManager::instance();
    if (!CurrentScene::IsInLobby()) return stage.IsBeforeBoss() ? "" : GetString("GameUI_TapToWalkOn");
    if (ContentsManager::IsTutorialChapter()) return GetString("GameUI_TouchToMove");
    // Must come before the question of fog: at the full count LeadsIntoFog is false, and the sign
    // would promise a road while a strike opens the reward.
    if (IsMaxPurify()) return TellWay(GetString("GameUI_FogRevert"), {GetString("GameUI_FogRevertFor", WalksToPay())});
    return LeadsIntoFog() ? TellOfFogAhead() : TellOfRoadAhead();
}

void GatePillar::HideIndicatorCanvas(bool hide) {
    // Keeps the reference, unlike OnDisabled, so the same sign can be brought back with false.
    if (_objectIndicatorCanvas) _objectIndicatorCanvas->object().SetActive(!hide);
}

// ---- The chaos

void GatePillar::RefreshPurify(bool onlyRefreshPurifyImage) {
    const int purifyCount = PlayerData::instance().purifyCount;
    const bool maxPurify = IsMaxPurify();
    for (std::size_t i = 0; i < chaosPurifyImageList.size(); ++i) {
        Image& image = *chaosPurifyImageList[i];
        // A count of 2 fills the images 0 and 1 and leaves the others as strokes; a count beyond
        // the list just fills them all.
        image.sprite = int(i) < purifyCount ? purifyFillSprite : purifyStrokeSprite;
        image.color = maxPurify ? purifyHighlightColor : purifyNormalColor;
    }
    SetLocalizedText(purifyText, TellOfFog(purifyCount));
    // The text must sit beneath an Explains, since the result of the search is used untested.
    purifyText->object().GetInParents<Explains>()->textId = IsClearRoadAhead() ? "GameUI_FogMarks" : "GameUI_PostMarks";
    chaosRootObject->SetActive(!maxPurify);  // then the post's own sign calls
    // The count decides whether the sign speaks of fog, road or reward, so it is rewritten along
    // with the images.
    RefreshIndicator();
    // With true the images are brought up to date without starting the lever's countdown.
    if (!onlyRefreshPurifyImage) SetChaosPurifierLeverShowRemainTime();
}

int GatePillar::WalksToPay() {
    return BattleInstanceManager::instance().GetCachedGlobalConstantInt("PurifyMaxCount");
}

std::string GatePillar::TellFogLifts() {
    return GetString("GameUI_FogUntil", GetChapterNumber(PlayerData::instance().selectedChapter));
}

std::string GatePillar::TellOfFog(int purifyCount) {
    const int walksLeft = WalksToPay() - purifyCount;
    // If the post pays after 5 walks, a count of 3 tells of 2 left, 4 uses the wording for a
    // single one, and 5 or more says that it pays now.
    if (walksLeft <= 0) return GetString("GameUI_PostPaysNow");
    if (walksLeft == 1) return GetString("GameUI_PostPaysOnce");
    return GetString("GameUI_PostPays", walksLeft);
}

void GatePillar::SetChaosPurifierLeverShowRemainTime() {
    // Chaos mode itself isn't tested, and IsMaxPurify is false outside it, so the caller has to
    // know that there is fog. OnEnabled does so by starting the fog count in that mode alone.
    if (!IsMaxPurify() && IsClearRoadAhead()) _chaosPurifierShowRemainTime = 0.15f;
}

bool GatePillar::IsClearRoadAhead() {
    return ContentsManager::HasClearRoad(PlayerData::instance().selectedChapter);
}

bool GatePillar::IsMaxPurify() {
    const PlayerData& player = PlayerData::instance();
    // A count above the goal is still full. Outside chaos mode the count means nothing here,
    // however high it is.
    return player.currentChaosMode() && player.purifyCount >= WalksToPay();
}
