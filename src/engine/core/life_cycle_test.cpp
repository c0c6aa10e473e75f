/*
 * Checks in which order components get their callbacks, and what survives the end of a scene.
 * Witness components write their mark and a letter into one shared log, and TakeLog empties it, so
 * each expectation covers only what happened since the one before. Most tests build a prototype
 * tree, copy it and then switch, destroy or run frames. The last ones look at errors in callbacks
 * and at the kinds of instances.
 */
#include "engine/core/engine_testing.h"
#include "engine/core/instances.h"
#include "engine/core/registration.h"
#include "engine/core/routine.h"

namespace {

std::string s_log;

/// Writes down what happens to it.
struct Witness : Component {
    // Stays "?" in callbacks that run inside Add, because the mark is set only afterwards.
    std::string mark = "?";
    Ref<Witness> friendOf;
    Ref<SceneObject> switchesOff;
    Ref<SceneObject> takesAlong;

    static void Describe(Fields& fields) {
        fields.Add<&Witness::mark, &Witness::friendOf, &Witness::switchesOff, &Witness::takesAlong>();
    }
    void Say(const char* what) { s_log += mark + what + ' '; }
    void OnCreated() override { Say("c"); }
    void OnEnabled() override {
        Say("e");
        if (switchesOff) switchesOff->SetActive(false);
    }
    void OnStart() override { Say("s"); }
    void OnDisabled() override {
        Say("d");
        // Runs for every witness, mostly with an empty reference, so Destroy has to accept one.
        Destroy(takesAlong);
    }
    void OnDestroyed() override { Say("x"); }
};

struct Ticker final : Witness {
    void OnPhysicsStep() override { Say("p"); }
    void OnUpdate() override { Say("u"); }
    void OnLateUpdate() override { Say("l"); }
};

template <class T = Witness>
T* Add(SceneObject& object, const std::string& mark) {
    T* witness = object.Add<T>();
    witness->mark = mark;
    return witness;
}

std::string TakeLog() {
    return std::exchange(s_log, "");
}

SceneObject::Prototype ParentWithTwo() {
    auto parent = SceneObject::CreatePrototype("Parent");
    Add(*parent, "P");
    for (const char* name : {"A", "B"}) {
        // Released because the child is to belong to its parent from here on, not to a handle of
        // its own.
        auto child = SceneObject::CreatePrototype(name).release();
        child->SetParent(parent.get());
        Add(*child, name);
    }
    return parent;
}

/// With nothing written down yet.
struct FreshEngine : TestEngine {
    // The base is built first, so this also wipes what building the engine wrote.
    FreshEngine() { s_log.clear(); }
};

}  // namespace

TEST(LifeCycle, CreatesTheWholeTreeBeforeEnablingAnyOfIt) {
    FreshEngine engine;
    const auto prototype = ParentWithTwo();
    EXPECT_EQ(TakeLog(), "");
    const Ref<SceneObject> copy = Instantiate(Ref<SceneObject>(prototype.get()));
    EXPECT_EQ(TakeLog(), "Pc Ac Bc Pe Ae Be ");
    engine.Frames(1);
    EXPECT_EQ(TakeLog(), "Ps As Bs ");
    copy->SetActive(false);
    copy->SetActive(true);
    engine.Frames(1);
    // No "s" this time: a component starts once, not each time it is enabled.
    EXPECT_EQ(TakeLog(), "Pd Ad Bd Pe Ae Be ");
    Destroy(copy);
    // The reference is empty at once, while OnDestroyed waits for the next frame.
    EXPECT_FALSE(copy);
    EXPECT_EQ(TakeLog(), "Pd Ad Bd ");
    engine.Frames(1);
    EXPECT_EQ(TakeLog(), "Px Ax Bx ");
}

TEST(LifeCycle, AnInactiveOriginalGivesACopyThatWaits) {
    FreshEngine engine;
    const auto prototype = ParentWithTwo();
    prototype->SetActive(false);
    const Ref<SceneObject> copy = Instantiate(Ref<SceneObject>(prototype.get()));
    EXPECT_EQ(TakeLog(), "");
    EXPECT_EQ(copy->Get<Witness>()->mark, "P") << "its fields can be used already";
    // Switched off before its parent goes on, so A is missing below: it is not even created until
    // it becomes active.
    copy->Find("A")->SetActive(false);
    copy->SetActive(true);
    EXPECT_EQ(TakeLog(), "Pc Bc Pe Be ");
}

TEST(LifeCycle, AHandlerMaySwitchOffWhatIsBeingSwitchedOn) {
    FreshEngine engine;
    const auto prototype = ParentWithTwo();
    prototype->Get<Witness>()->switchesOff = prototype->Find("B");
    prototype->Find("A")->Get<Witness>()->switchesOff = prototype.get();
    const Ref<SceneObject> copy = Instantiate(Ref<SceneObject>(prototype.get()));
    // P switches off B before its turn, so B is neither enabled nor disabled. A then switches off
    // the root, which disables just the two that were on.
    EXPECT_EQ(TakeLog(), "Pc Ac Bc Pe Ae Pd Ad ");
    EXPECT_FALSE(copy->activeSelf());
    EXPECT_TRUE(prototype->activeSelf()) << "references followed the copy";
    engine.Frames(1);
    EXPECT_EQ(TakeLog(), "") << "nobody starts while switched off";
}

// Its collider stayed in the physics when it was gone.
TEST(LifeCycle, WhatAHandlerDestroysWhileAllIsSwitchedOffIsSwitchedOffFirst) {
    FreshEngine engine;
    const auto prototype = ParentWithTwo();
    prototype->Get<Witness>()->takesAlong = prototype->Find("B");
    const Ref<SceneObject> copy = Instantiate(Ref<SceneObject>(prototype.get()));
    TakeLog();
    copy->SetActive(false);
    // P destroys B from its own OnDisabled, so B is disabled there and then, ahead of A, and not a
    // second time when its turn comes.
    EXPECT_EQ(TakeLog(), "Pd Bd Ad ");
    engine.Frames(1);
    EXPECT_EQ(TakeLog(), "Bx ");
}

TEST(LifeCycle, UpdatesBeginInTheNextFrameLateUpdatesInThisOne) {
    FreshEngine engine;
    static bool s_wanted = true;  // the loop keeps its work for the whole process
    MainLoop::Add(eFrameWork::Pointer, [] {
        if (std::exchange(s_wanted, false)) Add<Ticker>(*SceneObject::Create("Late"), "T");
    });
    engine.Frames(1);
    // The object is made during the frame's pointer work, after its chance for a physics step or
    // update, but early enough to start and get the late update.
    EXPECT_EQ(TakeLog(), "?c ?e Ts Tl ");
    engine.Frames(1);
    EXPECT_EQ(TakeLog(), "Tp Tu Tl ");
    Time::SetScale(0);
    engine.Frames(1);
    EXPECT_EQ(TakeLog(), "Tu Tl ") << "no physics while time stands still";
}

namespace {

struct Careless final : Component {
    void OnUpdate() override { friendOf->mark = "never"; }
    Ref<Witness> friendOf;
};
struct Steady final : Component {
    int updates = 0;
    void OnUpdate() override { ++updates; }
};

}  // namespace

TEST(LifeCycle, AForgottenQuestionEndsOnlyItsOwnCallback) {
    FreshEngine engine;
    const Ref<SceneObject> object = SceneObject::Create("Object");
    // Added after Careless, so its update would be lost if the error ended more than one callback.
    object->Add<Careless>();
    Steady* steady = object->Add<Steady>();
    engine.Frames(2);
    EXPECT_EQ(steady->updates, 2);
    const auto errors = Log::TakeErrors();
    // One error for each of the two frames: a failing component is not switched off. The next line
    // reads the first one, hence the assertion.
    ASSERT_EQ(errors.size(), 2u);
    EXPECT_NE(errors[0].find("OnUpdate of "), std::string::npos) << errors[0];
}

namespace {

struct Manager final : SceneInstance<Manager> {};
struct Service final : SceneService<Service> {
    int used = 0;
};
struct Memory final : ProcessInstance<Memory> {
    int value = 0;
};
// Tries three things while its scene ends: finding the manager, creating an object and switching
// itself on again. What it saw is static, as the component itself will be gone.
struct Leaver final : Component {
    inline static std::string s_seen;
    void OnDisabled() override {
        s_seen = Manager::Exists() ? "manager" : "";
        if (SceneObject::Create("Ghost")) s_seen += "ghost";
        object().SetActive(true);
    }
};

}  // namespace

TEST(LifeCycle, AnEndingSceneHasNoInstancesAndMakesNothing) {
    FreshEngine engine;
    int built = 0;
    Scene::SetBuilder([&] {
        ++built;
        const auto object = SceneObject::Create("Root");
        object->Add<Manager>();
        object->Add<Leaver>();
    });
    Scene::Load();
    // Load only asks for the scene; the builder runs in the next frame.
    EXPECT_EQ(built, 0);
    engine.Frames(1);
    EXPECT_TRUE(Manager::Exists());
    Service::instance().used = 5;
    Memory::instance().value = 7;
    Time::SetScale(0);
    Scene::Load();
    engine.Frames(1);
    EXPECT_EQ(built, 2);
    EXPECT_EQ(Leaver::s_seen, "");
    EXPECT_EQ(Time::scale(), 1);
    // Has to come before the next line, where instance() makes a new service whose count starts at
    // 0 again.
    EXPECT_FALSE(Service::Exists());
    EXPECT_EQ(Service::instance().used, 0);
    EXPECT_EQ(Memory::instance().value, 7);
    // The builder refers to the local count, so it must be gone before the test returns.
    Scene::SetBuilder({});
}
