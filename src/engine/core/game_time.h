#pragma once

/// The clocks of the running frame, in seconds. The scaled ones stand still while the scale is 0 and are what
/// gameplay counts with; the unscaled ones serve menus and fades over a paused fight.
class Time {
public:
    /// Physics always advances by this much.
    static constexpr float kStep = 1.f / 60;

    static float delta() { return s_delta; }
    static float unscaledDelta() { return s_unscaledDelta; }
    /// The unscaled one, evened out over some frames, for cameras.
    static float smoothDelta() { return s_smoothDelta; }
    static double now() { return s_now; }
    static double unscaledNow() { return s_unscaledNow; }
    static int frame() { return s_frame; }

    static float scale() { return s_scale; }
    static void SetScale(float scale) { s_scale = scale < 0 ? 0 : scale; }
    /// Slows the world beside its scale, which belongs to pauses and spells: for moments that are worth a look.
    static float pace() { return s_pace; }
    static void SetPace(float pace) { s_pace = pace < 0.05f ? 0.05f : pace > 1 ? 1 : pace; }

    /// How far the clock is past the last physics step, as a part of a step: mostly below 0, since steps run ahead.
    static float sinceStep() { return s_stepTime / kStep; }

    /// Frames a second that the player asked for.
    static int targetFrameRate() { return s_targetFrameRate; }
    static void SetTargetFrameRate(int rate) { s_targetFrameRate = rate; }

private:
    friend class MainLoop;
    friend class Scene;
    static void Advance(float realSeconds);
    /// Nothing that has slowed a scene slows the next one.
    static void OnSceneEnded() {
        s_scale = s_pace = 1;
        s_stepTime = 0;
        s_smoothDelta = kStep;
    }

    inline static float s_delta = 0, s_unscaledDelta = 0, s_smoothDelta = kStep, s_scale = 1, s_pace = 1;
    inline static float s_stepTime = 0;
    inline static double s_now = 0, s_unscaledNow = 0;
    inline static int s_frame = 0, s_targetFrameRate = 60;
};
