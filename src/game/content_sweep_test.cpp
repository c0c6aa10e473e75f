/*
 * Loads the installed content and checks rules that tie it to the code: rows in tables, parts that
 * need each other, colours, and the blows that fighters draw from. The fixture registers all
 * components and opens the content; tests then walk the templates through InEveryTemplate or go
 * over the catalog themselves for sprites and animator controllers. Most checks don't stop at the
 * first failure, so one run lists many slips. Several tests also count what they have met, since a
 * renamed folder or a changed mesh would otherwise let them pass with nothing checked.
 */
#include <algorithm>
#include <array>
#include <map>
#include <set>

#include "engine/animation/animator_controller.h"
#include "engine/audio/sound_source.h"
#include "engine/components.h"
#include "engine/content/content_sweep_testing.h"
#include "engine/core/engine_testing.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact_listener.h"
#include "engine/render/effects/particle_system.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/draw/ui_quad.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/sound/effect_sound_controller.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/localized_text.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_base.h"
#include "game/battle/control_states.h"
#include "game/battle/hitobject/echo_double.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/components.h"

// A new fixture is built for each test, so the registration into the global registry is repeated
// within one process and has to bear that.
class ContentSweep : public testing::Test {
protected:
    ContentSweep() {
        // Components and layers have to be known before the content that names them is loaded, so
        // opening it comes last.
        AddEngineComponents(ComponentRegistry::global());
        AddGameComponents(ComponentRegistry::global());
        Content::Open({Content::FindInstalled(), {}, {}});
    }

    /// Calls `check` with the file and each component of that kind in it.
    template <class T, class Check>
    static void InEveryTemplate(Check check) {
        // Entries that are no templates leave the root null and are passed over, as is a template
        // that gives no root. A failure to load is therefore not reported from here.
        for (const auto& [file, entry] : Content::catalog().entries()) {
            std::vector<T*> parts;
            const Ref<SceneObject> root = entry.isTemplate ? LoadNow(entry.address) : nullptr;
            if (root) root->GetAllInChildren(parts);
            for (T* part : parts) check(file, *part);
        }
    }

    // As a member it exists before the body of the constructor runs, so registering and opening
    // already have an engine.
    TestEngine _engine;
};

TEST_F(ContentSweep, EveryTemplateIsWhole) {
    // Each problem becomes a failure of its own and the loop goes on.
    for (const std::string& problem : SweepContent()) ADD_FAILURE() << problem;
}

TEST_F(ContentSweep, EveryFighterHasItsRow) {
    const TableDataManager& tables = *SceneObject::Create("Tables")->Add<TableDataManager>();
    InEveryTemplate<Actor>([&](const auto& file, const Actor& fighter) {
        // A fighter without an id is let through; one with an id needs a row in either of the two
        // tables.
        EXPECT_TRUE(fighter.actorId.empty() || tables.FindActorTableData(fighter.actorId) ||
                    tables.FindMonsterTableData(fighter.actorId))
            << file << ": neither ActorTable nor MonsterTable has " << fighter.actorId;
    });
}

/// Touches are told to the object of the collider and to that of its body, to nobody else. Hits may do without.
TEST_F(ContentSweep, EveryPlaceFeelsWhoComes) {
    InEveryTemplate<TriggerListener>([](const auto& file, TriggerListener& listener) {
        // The listener type is not itself a Component, so this casts across to the other base. As
        // a cast to a reference it throws instead of giving null if something that listens is no
        // component.
        const SceneObject& object = dynamic_cast<Component&>(listener).object();
        EXPECT_TRUE(object.Get<Collider>() || object.Get<HitObject>() ||
                    (object.Get<Body>() && object.GetInChildren<Collider>()))
            << file << ": " << object.name;
    });
}

/// Parts that an include does not have are added, so a slip in a name leaves words without the text that shows them.
TEST_F(ContentSweep, EveryWordHasItsText) {
    InEveryTemplate<LocalizedText>([](const auto& file, const LocalizedText& word) {
        // The text has to be on the object of the word itself; one on a child would not do.
        EXPECT_TRUE(word.Get<Text>()) << file << ": " << word.object().name << " is no Text, nor a part of what "
                                      << word.object().parent()->name << " includes";
    });
}

/// Among foes of their size, toys in colours of their own were taken for more of them, green ones for Mab.
TEST_F(ContentSweep, WhoeverFightsForTheHeroIsPaleBlue) {
    static const int s_line = ShaderPropertyId("_OutlineColor"), s_light = ShaderPropertyId("_TintColor");
    const auto isPaleBlue = [](const Color& color) {
        // For example (0.6, 0.8, 1) passes: 1 > 0.92, 0.8 > 0.6 and 0.6 > 0.5. White fails because
        // its blue does not exceed 1.15 times its green, and a strong blue such as (0.2, 0.5, 1)
        // because its red is not above 0.5.
        return color.a > 0 && color.b > 1.15f * color.g && color.g > color.r && color.r > 0.5f * color.b;
    };
    const Ref<SceneObject> friendRing = LoadNow("parts/FriendRing");
    // Friends are recognised by the mesh of the ring beneath them. It is compared by address,
    // which needs loading to hand out one shared mesh; if it did not, the count at the end would
    // fail.
    const Mesh* mesh = friendRing->Need<MeshRenderer>().mesh().get();
    int friends = 0;
    InEveryTemplate<MeshRenderer>([&](const auto& file, const MeshRenderer& ring) {
        // A ring without a parent, as in a template of the ring alone, belongs to no figure.
        if (ring.mesh().get() != mesh || !ring.object().parent()) return;
        ++friends;
        const SceneObject& figure = *ring.object().parent();
        // The colour of an EchoDouble is in a field of its own, so looking at materials alone
        // would miss it.
        if (const auto* echo = figure.Get<EchoDouble>(); echo && echo->figure) {
            EXPECT_TRUE(isPaleBlue(echo->color)) << file;
        }
        std::vector<MeshRenderer*> parts;
        figure.GetAllInChildren(parts);
        for (const MeshRenderer* part : parts) {
            // The first material speaks for the whole part. If it has a tint, that is the colour
            // tested, even if the part has an outline as well.
            const Material* material = part->sharedMaterials().empty() ? nullptr : part->sharedMaterials()[0].get();
            const bool isLight = material && material->HasProperty(s_light);
            // Hidden parts, and those with neither outline nor tint, may have any colour. A part
            // with an outline but no material is not passed over and fails below.
            if (!part->object().activeSelf() || (!part->outline && !isLight)) continue;
            EXPECT_TRUE(material && isPaleBlue(material->GetColor(isLight ? s_light : s_line)))
                << file << ": " << part->object().name;
        }
    });
    // Guards the recognition by mesh: without it the test would pass if no ring matched.
    EXPECT_GT(friends, 3);
}

/// Skills lay rings of all colours around the hero and on the floor: players stepped out of them, or waited in them.
TEST_F(ContentSweep, OnlyDangerAndTargetsAreRings) {
    int rings = 0;
    InEveryTemplate<SoftShape>([&](const auto& file, const SoftShape& light) {
        // Whether a light belongs to a fight is told by the folder in its path, so moving a file
        // can take it out of this check or bring it in.
        const bool isOfFight = std::ranges::any_of(std::array{"/hits/", "/shots/", "/states/", "/patterns/"},
                                                   [&](const char* folder) { return file.find(folder) != file.npos; });
        if (light.shape != eEffectShape::Marker || !isOfFight) return;
        ++rings;
        // Red has to be more than twice each of the others: (1, 0.4, 0.3) passes with 1 > 0.8,
        // while an orange (1, 0.6, 0) fails with 1 < 1.2.
        EXPECT_GT(light.color.r, 2 * std::max(light.color.g, light.color.b)) << file << ": " << light.object().name;
    });
    EXPECT_GT(rings, 0);
}

TEST_F(ContentSweep, EverySoundIsAsLoudAsThePlayerWants) {
    InEveryTemplate<SoundSource>([](const auto& file, const SoundSource& source) {
        // Nothing is played here: what counts is that a source outside the "bgm" group has an
        // EffectSoundController on the same object.
        EXPECT_TRUE(source.group == "bgm" || source.object().Get<EffectSoundController>())
            << file << ": " << source.object().name;
    });
}

/// What ends itself stays switched off: as a part of something pooled it would be seen the first time only.
TEST_F(ContentSweep, OnlyWholeEffectsEndThemselves) {
    InEveryTemplate<ParticleSystem>([](const auto& file, const ParticleSystem& effect) {
        // Without a parent the object is the root of its template, and so the whole effect.
        EXPECT_TRUE(!effect.endsObject || !effect.object().parent()) << file << ": " << effect.object().name;
    });
}

TEST_F(ContentSweep, EveryIconCanBeDrawn) {
    int count = 0;
    for (const auto& [file, entry] : Content::catalog().entries()) {
        if (entry.folder != Sprite::kFolder) continue;
        const auto sprite = LoadNow<Sprite>(entry.address);
        // Ends the test at once, unlike the other checks, because the lines below use the sprite.
        ASSERT_TRUE(sprite);
        std::vector<UiQuad> quads;
        sprite->AddQuad({{0, 0}, {64, 64}}, {}, quads);
        EXPECT_EQ(quads.size(), sprite->IsPicture() ? 0u : 1u) << file << ": models need a graphics device";
        ++count;
    }
    EXPECT_GT(count, 0);
}

/// Instead of one that is missing a boss strikes as the one whom he is made from: the whole floor, and no light on it.
TEST_F(ContentSweep, EveryBlowThatIsDrawnExists) {
    int count = 0;
    for (const auto& [file, entry] : Content::catalog().entries()) {
        if (entry.folder != AnimatorController::kFolder || file.find("/fight/") == std::string::npos) continue;
        const auto controller = LoadNow<AnimatorController>(entry.address);
        for (const AnimatorState& state : controller->states) {
            int choices = 0;
            for (const StateBehaviourRecipe& recipe : state.behaviours) {
                // The cast gives null for behaviours of other kinds, so only those that draw a
                // blow from a list are looked at.
                const auto* choice = dynamic_cast<const PlayRandomStateWithCondition*>(recipe.original.get());
                if (!choice) continue;
                ++choices;
                for (const RandomStateWithConditionInfo& blow : choice->randomStateWithConditionInfoList) {
                    ++count;
                    // The list names its states by text, so a slip in a name does load and comes
                    // to light only when the hash is looked up in the same controller.
                    EXPECT_TRUE(controller->Find(AnimatorHash(blow.stateName))) << file << ": " << blow.stateName;
                }
            }
            // Counted anew for each state. None is fine, since many states draw no blow at all.
            EXPECT_LE(choices, 1) << file << ": " << state.name << " also draws from the list of whom he is made from";
        }
    }
    EXPECT_GT(count, 0);
}

/// Whoever finds every blow of his resting would stand there and only log it.
TEST_F(ContentSweep, EveryAttackerHasABlowThatIsAlwaysReady) {
    using Entry = RandomStateWithConditionInfo;
    int count = 0;
    for (const auto& [file, entry] : Content::catalog().entries()) {
        if (entry.folder != AnimatorController::kFolder || file.find("/fight/") == std::string::npos) continue;
        for (const AnimatorState& state : LoadNow<AnimatorController>(entry.address)->states)
            for (const StateBehaviourRecipe& recipe : state.behaviours) {
                const auto* choice = dynamic_cast<const PlayRandomStateWithCondition*>(recipe.original.get());
                if (!choice) continue;
                ++count;
                // One such blow is enough. An empty list fails as well, because any_of finds
                // nothing in it.
                EXPECT_TRUE(std::ranges::any_of(choice->randomStateWithConditionInfoList,
                                                [](const Entry& blow) {
                                                    // Ready at all times means that it has weight, uses
                                                    // none of the conditions and has neither a limit nor
                                                    // a cooldown. A blow with a weight of 10 and a
                                                    // cooldown of 2 does not count.
                                                    return blow.weight > 0 && !blow.useDistance1 && !blow.useHpRatio1 &&
                                                           !blow.useActorState && !blow.useMonsterCount &&
                                                           !blow.useCheckWall && !blow.useActorCollider &&
                                                           blow.actionCountLimit == 0 && blow.actionCooltime == 0;
                                                }))
                    << file << ": " << state.name;
            }
    }
    EXPECT_GT(count, 0);
}

/// Whatever fights can do is met by somebody. What rests says why.
TEST_F(ContentSweep, NothingThatFightsCanDoLiesIdle) {
    std::set<std::string_view> met;
    // Collects the type names of all components in all templates, against which the registered
    // types are held next.
    InEveryTemplate<Component>([&](const auto&, const Component& part) { met.insert(part.type().name); });
    // Only types with one of these two endings have to appear in a template; others may go unused
    // without a failure here.
    for (const auto& [name, type] : ComponentRegistry::global().types())
        if (name.ends_with("Generator") || name.ends_with("Monster")) {
            EXPECT_TRUE(met.contains(name)) << "no template has a " << name;
        }

    using enum eAffectorType;
    // Kinds that have no row on purpose, each with its reason. Whoever gives one of them a row has
    // to take it off this list, and a new kind needs either a row or an entry here.
    const std::map<eAffectorType, std::string_view> resting{
        {Velocity, "signals of movement give it"},
        {CollisionDamage, "traps and touches give it"},
        {HitFlag, "no hero has an attack that waits for a miss"},
        {IgnoreEvadeVisual, "no foe evades"},
        {Teleported, "nobody wants to wait for a foe who is away"},
        {TeleportingHitObject, "the same"},
        {BurrowOnStart, "who hides below comes up by himself"},
        {Jump, "it lasts as long as the way is, so no warning fits it: leaps are signals"},
        {DelayedCreateHitObject, "attacks that come later announce themselves on the ground"},
        {Roll, "one thumb walks, and has no hand free to roll"},
        {TransportSummon, "no hero calls anybody"},
        {TransportAttack, "the same"},
    };
    std::set<int> given;
    for (const auto& row : SceneObject::Create("Tables")->Add<TableDataManager>()->affectorValueTable.dataArray)
        given.insert(row.affectorId);
    // Amount closes the enum and is no kind itself, so the loop stops before it.
    for (int kind = 1; kind < int(Amount); ++kind) {
        if (!AffectorCustomCreator::CreateAffector(eAffectorType(kind))) continue;  // a number without a meaning
        // Exactly one of the two must hold: a kind with a row and an entry fails, and so does one
        // with neither.
        EXPECT_NE(given.contains(kind), resting.contains(eAffectorType(kind)))
            << "effect " << kind << (given.contains(kind) ? " rests no longer" : " has no row");
    }
}
