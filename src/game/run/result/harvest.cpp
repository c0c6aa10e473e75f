/*
 * Lays coins and tools into the scene as children of the Harvest object. An amount of gold becomes
 * a limited number of coins, each given its place by formula on one of two mirrored heaps and
 * dropped by a tween of its own. Tools take places in a row by a running count, and their models
 * are added when the load answers.
 */
#include "game/run/result/harvest.h"

#include <algorithm>
#include <cmath>

#include "data/equip_rows.h"
#include "engine/core/tween.h"
#include "engine/render/effects/soft_shape.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/drops/grade_colors.h"

namespace {

constexpr int kMostCoins = 60, kMostTools = 4;
constexpr Vec3 kHeap{0.82f, 0.03f, -0.3f};  // the right one
constexpr float kAbovePicture = 3, kFallSeconds = 0.45f, kPourSeconds = 0.5f;

}  // namespace

void Harvest::Describe(Fields& fields) {
    fields.Add<&Harvest::coinPrefab, &Harvest::toolPrefab>();
}

void Harvest::DropGold(int gold) {
    // The square root tames large sums: 100 gold gives 10 coins, and from 3600 on it stays at 60.
    // Zero gives neither coins nor sound.
    const int coins = std::min(int(std::sqrt(float(gold))), kMostCoins);
    for (int i = 0; i < coins; ++i) DropCoin(i, coins);
    constexpr int kRain = 6;
    if (coins > 0) SoundManager::instance().PlaySFX(coins < kRain ? "DropGainObject" : "CoinRain");
}

/// The first ones lie around the foot of a heap, the last one is its top.
void Harvest::DropCoin(int index, int count) {
    constexpr float kGoldenAngle = 2.4f, kTilt = 14;
    // Height stays below 1, so the root is real and the heap narrows upwards: of 16 coins, index 0
    // lies 0.32 from the middle and index 12 only 0.16.
    const float height = float(index) / float(count), width = 0.08f * std::sqrt(float(count)) * std::sqrt(1 - height);
    const float angle = kGoldenAngle * float(index);
    const Vec3 heap{index % 2 ? kHeap.x : -kHeap.x, kHeap.y, kHeap.z};
    const Vec3 place =
        heap + Vec3(width * std::cos(angle), 0.045f * std::sqrt(float(count)) * height, width * std::sin(angle));
    const Ref<SceneObject> coin = Instantiate(coinPrefab, &object());
    coin->transform.SetLocalRotation(Euler({90 + kTilt * std::sin(3 * angle), 0, kTilt * std::cos(5 * angle)}));
    // The coin has to wait up here already, since its fall may be delayed by nearly kPourSeconds;
    // lower coins start first.
    coin->transform.SetLocalPosition(place + kUp * kAbovePicture);
    Tween::To<float>(coin, kAbovePicture, 0, kFallSeconds,
                     [coin, place](float above) { coin->transform.SetLocalPosition(place + kUp * above); })
        .SetEase(eEase::OutBounce)
        .Delay(kPourSeconds * height)
        .Unscaled();
}

/// In a row along the edge, where they cover nobody but for his feet.
void Harvest::DropTool(const EquipTableData& row) {
    if (_tools == kMostTools) return;
    constexpr float kApart = 0.66f;
    // The halving is of integers, so the four places are at x = -0.33, 0.33, -0.99 and 0.99, from
    // the middle outwards.
    const Vec3 place{(_tools % 2 ? 1.f : -1.f) * kApart * (0.5f + float(_tools / 2)), 0.2f, -1.4f};
    // Counted before the load answers, or two calls in a row could get the same place.
    ++_tools;
    AddressableAssetLoadManager::GetAddressableGameObject(
        row.prefabAddress, Bind([this, place, grade = row.grade](const Ref<SceneObject>& prefab) {
            const Ref<SceneObject> tool = Instantiate(toolPrefab, &object());
            tool->transform.SetLocalPosition(place);
            tool->GetInChildren<SoftShape>()->color = GetGradeTitleBarColor(grade);
            Instantiate(prefab, tool->Find("Turning"));
        }));
}
