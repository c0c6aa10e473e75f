/*
 * Records fights with the music or the effects turned off and compares how loud each is, then
 * plays both together and checks the peak. The fight helper sets the volumes, waits for living
 * foes and only then starts a fresh recording, so each measure covers fighting alone.
 */
#include "engine/audio/sound_recording_testing.h"
#include "engine/audio/sound_waves.h"
#include "game/basics/option_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

/// Decibels of what also a small loudspeaker gives back.
float LoudnessOf(const std::vector<float>& samples) {
    constexpr float kSmallSpeaker = 200;
    double sum = 0;
    for (const std::size_t side : {0, 1}) {
        SoundFilter filter;
        filter.Set(kSmallSpeaker, 0.7f);
        // The samples of the two sides alternate. Each side gets its own filter, since a filter
        // carries state from one sample to the next.
        for (std::size_t k = side; k < samples.size(); k += 2) {
            filter.Run(samples[k]);
            sum += filter.high() * filter.high();
        }
    }
    // Ten times the logarithm of the mean square: if the filtered samples were all 0.1, the mean
    // would be 0.01 and the result -20. Silence gives minus infinity.
    return float(10 * std::log10(sum / double(samples.size())));
}

}  // namespace

// As on a road's late lamps: many foes, and skills that fly by themselves.
TEST(SoundOfFights, BlowsAreHeardBesideTheMusicAndNothingIsCutOff) {
    SoundRecording sound;
    TestScene scene("new");
    RoadPlayer player(scene);
    EnterRun(scene);
    OpenChapter(scene, 3, false);
    for (const char* skill : {"Pierce", "SkippingStone", "LastEmbers", "CastNet"})
        BattleInstanceManager::instance().playerActor->skillProcessor->AddLevelPack(skill, false, 0);
    const auto fight = [&](float musicVolume, float systemVolume) {
        OptionManager::instance().SetBgmVolume(musicVolume);
        OptionManager::instance().SetSystemVolume(systemVolume);
        VisitStage(scene, 8);
        player.PlayUntil([] { return !BattleInstanceManager::instance().GetLiveMonsterList().empty(); }, 20);
        sound.Forget();
        // This condition is never true, so the player goes on until the time limit.
        player.PlayUntil([] { return false; }, 10);
        return LoudnessOf(sound.samples);
    };
    const OptionManager& usual = OptionManager::instance();
    // Copied before the first fight, because fight overwrites the options that usual refers to.
    const float music = usual.bgmVolume(), system = usual.systemVolume();
    const float blows = fight(0, system), tune = fight(music, 0);
    EXPECT_GT(blows, tune - 4) << "the music drowns the fight";
    EXPECT_LT(blows, tune + 8) << "nobody hears the music";
    fight(music, system);
    const auto [lowest, highest] = std::minmax_element(sound.samples.begin(), sound.samples.end());
    // The lowest sample is negated, so that a peak on either side of zero counts.
    EXPECT_LT(std::max(-*lowest, *highest), 1);
}
