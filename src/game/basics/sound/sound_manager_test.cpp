/*
 * Checks the sound manager from outside, by the clip in its music source, the gains of the mixer
 * and the source objects that are switched on. Each test runs the scene first, gives its orders
 * and then lets a stated number of seconds pass before it looks, because fades and the return of
 * sources take time.
 */
#include "game/basics/sound/sound_manager.h"

#include "engine/audio/sound_mixer.h"
#include "engine/audio/sound_source.h"
#include "game/basics/option_manager.h"
#include "game/test_scene_testing.h"

namespace {

class SoundManagerTest : public testing::Test {
public:
    std::string Music() {
        auto* source = sounds.Get<SoundSource>();
        return source->playing() ? source->clip->name : "";
    }
    // The music source sits on the manager's own object, and the walk covers the children, so
    // music is not counted. An active object is a source in use, an inactive one is back in the
    // pool.
    int CountSources(bool playing) {
        std::vector<SoundSource*> all;
        for (SceneObject* child : sounds.object().children()) child->GetAllInChildren(all);
        return int(std::count_if(all.begin(), all.end(),
                                 [&](SoundSource* source) { return source->object().activeSelf() == playing; }));
    }

    TestScene scene;
    SoundManager& sounds = SoundManager::instance();
};

}  // namespace

TEST_F(SoundManagerTest, MusicGivesWayToWhatWasAskedForLast) {
    scene.Run(3);
    sounds.PlayBgm("BGM_Landing", 1);
    sounds.PlayBgm("BGM_NodeWar", 1);
    scene.Run(3);
    EXPECT_EQ(Music(), "music/NodeWar");

    Time::SetScale(0);
    sounds.PlayBgm("BGM_BattleEnd", 2);
    scene.Run(1.3f);
    EXPECT_EQ(Music(), "music/NodeWar") << "it fades out first, also while the game is paused";
    EXPECT_LT(SoundMixer::GainOf("bgm"), 0.05f);
    scene.Run(1);
    EXPECT_EQ(Music(), "music/BattleEnd");
    EXPECT_NEAR(SoundMixer::GainOf("bgm"), 0.75f, 0.01f);
    sounds.StopBGM(1);
    scene.Run(1.1f);
    EXPECT_EQ(Music(), "");
}

TEST_F(SoundManagerTest, TheFanfareOfAVictoryEndsWhereMusicBegins) {
    scene.Run(3);
    sounds.PlaySFX("BattleWin");
    sounds.PlaySFX("TimeSpaceEnter");
    scene.Run(1);
    EXPECT_LT(SoundMixer::Hushed(false), 0.1f);
    sounds.PlayBgm("BGM_ChapterBattle", 0.5f);
    scene.Run(1);
    EXPECT_EQ(CountSources(true), 1) << "a sound that is no tune rings on";
    scene.Run(1);
    EXPECT_GT(SoundMixer::Hushed(false), 0.9f);
}

TEST_F(SoundManagerTest, SourcesAreUsedAgain) {
    scene.Run(1);  // the named sounds have been loaded
    for (int i = 0; i < 3; ++i) sounds.PlaySFX("Click");
    EXPECT_EQ(CountSources(true), 3);
    scene.Run(3);
    EXPECT_EQ(CountSources(true), 0);
    sounds.PlaySFX("GridOn");
    // One of the three sources that the clicks left behind is taken, so 3 - 1 = 2 stay switched
    // off.
    EXPECT_EQ(CountSources(false), 2);
    OptionManager::instance().SetSystemVolume(0);
    sounds.PlaySFX("GridOn");
    EXPECT_EQ(CountSources(false), 2) << "nothing is played that nobody can hear";
    sounds.RegisterCharacterSound("Shot");
    EXPECT_TRUE(sounds.CheckSameFrameSound("Shot"));
    // Longer than the manager's CheckDelay of 0.15 seconds.
    scene.Run(0.2f);
    EXPECT_FALSE(sounds.CheckSameFrameSound("Shot"));
}
