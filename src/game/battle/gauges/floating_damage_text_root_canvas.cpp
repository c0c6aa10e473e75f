/*
 * Decides which words appear over actors and which of them may stay. ShowText drops what isn't
 * worth saying, counts the actor's words in a row to choose a prefab and drift target, and takes
 * the word from a pool as a child of this canvas. OnLateUpdate goes through the active children by
 * rank and switches off brief words that have no room.
 */
#include "game/battle/gauges/floating_damage_text_root_canvas.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/floating_damage_text.h"
#include "game/battle/gauges/player_gauge_canvas.h"

namespace {

constexpr double kContinuousDelay = 1.5;
/// Around a word over a foe, in its own widths and heights.
constexpr Vec2 kRoom{0.8f, 2.5f};

}  // namespace

void FloatingDamageTextRootCanvas::Describe(Fields& fields) {
    using F = FloatingDamageTextRootCanvas;
    fields.Add<&F::floatingDamageTextPrefabList>();
    fields.Add<&F::positionAnimationTargetList>();
}

bool FloatingDamageTextRootCanvas::IsWorthSaying(eFloatingDamageType floatingDamageType, const Actor& actor) {
    using enum eFloatingDamageType;
    // Said of a small foe beside a boss, it would seem to be the boss who fell.
    if (floatingDamageType == Headshot) return !BossMonsterGaugeCanvas::IsShow();
    if (actor.IsMonsterActor() ||
        (floatingDamageType != ReduceContinuousDamage && floatingDamageType != DefenseStrongDamage))
        return true;
    // Whoever has lost much doesn't believe that anything helped.
    constexpr float kLittleLost = 0.75f;
    // The order matters: the type is marked as said only when health is high enough, so a refusal
    // doesn't use up its one showing.
    return actor.actorStatus->GetHPRatio() >= kLittleLost && _saidOfHelp.insert(floatingDamageType).second;
}

void FloatingDamageTextRootCanvas::ShowText(eFloatingDamageType floatingDamageType, Actor& actor) {
    if (!IsWorthSaying(floatingDamageType, actor)) return;
    const auto& words = object().children();
    const auto isSaid = [&](const SceneObject* word) {
        return word->Need<FloatingDamageText>().Says(floatingDamageType, actor);
    };
    if (!actor.IsMonsterActor() && std::any_of(words.begin(), words.end(), isSaid)) return;
    LastWord& word = CountWord(actor);
    if (word.text) word.text->GiveWay(actor);
    // Wraps at the number of prefabs, so that list must not be empty, and the target list must be
    // at least as long.
    const std::size_t index = std::size_t(word.index) % floatingDamageTextPrefabList.size();
    word.text = _instancePool.Get<FloatingDamageText>(floatingDamageTextPrefabList[index], &object());
    word.text->InitializeText(floatingDamageType, actor, positionAnimationTargetList.at(index));
}

void FloatingDamageTextRootCanvas::ShowRarely(eFloatingDamageType floatingDamageType, Actor& actor) {
    constexpr double kRest = 20;
    if (Time::now() - _lastRareWord < kRest) return;
    _lastRareWord = Time::now();
    ShowText(floatingDamageType, actor);
}

bool FloatingDamageTextRootCanvas::Covers(const Vec2& pixel) const {
    const auto& words = object().children();
    return std::any_of(words.begin(), words.end(), [&](const SceneObject* word) {
        if (!word->activeSelf()) return false;
        const Area area = word->Need<FloatingDamageText>().GetArea();
        // One letter height on every side: 100 by 20 pixels count as 140 by 60.
        const Vec2 sign{area.size().y};
        return Area{area.min - sign, area.max + sign}.Contains(pixel);
    });
}

void FloatingDamageTextRootCanvas::OnLateUpdate() {
    std::vector<FloatingDamageText*> words;
    for (const SceneObject* word : object().children())
        if (word->activeSelf()) words.push_back(&word->Need<FloatingDamageText>());
    // Room is given in this order, so the first words keep theirs. The sort is stable, so words of
    // equal rank stay in the order of the children.
    std::stable_sort(words.begin(), words.end(), [](const auto* a, const auto* b) { return a->ComesBefore(*b); });
    std::vector<Area> taken;
    bool isCrowded = false;
    for (const FloatingDamageText* word : words) {
        Area area = word->GetArea();
        // The room is added on each side: 100 by 20 becomes 260 by 120. As both areas of a pair
        // have it, two such words need 160 pixels between them sideways or 100 upwards.
        if (word->isBrief()) area = {area.min - area.size() * kRoom, area.max + area.size() * kRoom};
        const bool covered = std::any_of(taken.begin(), taken.end(), [&](const Area& other) {
            return area.min.x < other.max.x && other.min.x < area.max.x && area.min.y < other.max.y &&
                   other.min.y < area.max.y;
        });
        const Transform& shown = word->positionAnimationTransform->transform;
        const bool crowds = PlayerGaugeCanvas::CrowdsHero(shown);
        // Only brief words are given up. One that crowds the hero stays if no word of higher rank
        // does so and its own room is free.
        if (word->isBrief() && (covered || (crowds && isCrowded))) {
            word->object().SetActive(false);
        } else {
            taken.push_back(area);
            isCrowded |= crowds;
        }
    }
}

FloatingDamageTextRootCanvas::LastWord& FloatingDamageTextRootCanvas::CountWord(const Actor& actor) {
    const auto [last, isFirst] = _dicLast.try_emplace(actor.instanceId());
    LastWord& word = last->second;
    // The old time is read before it is replaced, so the pause counts from the last word: words at
    // 0, 1 and 2 seconds get 0, 1 and 2, and one at 4 starts again at 0.
    word.index = isFirst || Time::now() - word.time > kContinuousDelay ? 0 : word.index + 1;
    word.time = Time::now();
    return word;
}
