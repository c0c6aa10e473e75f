#pragma once

/// How new colours meet those that stand there already.
enum class eBlend {
    /// Replaced.
    None,
    /// Mixed by alpha. The alpha of the target stays.
    Alpha,
    /// Colours carry their alpha already.
    Premultiplied,
    /// What stands there, times each colour plus alpha: up to twice as bright.
    Multiplied,
};

enum class eCull { None, Back, Front };

/// Parts of the picture that others leave alone, or draw there in another way. Only pictures with a depth of 24 bits
/// know of them. Warnings and figures claim theirs, which is respected together. `Once` paints each place a single
/// time, however much lies there; what is `Beside` leaves that alone. What is `BehindFigures` lies on none of them nor
/// on a warning, what is `UnderWarnings` only on these, and what is `OnThose` on both of that. Warnings, and what is
/// `OnFloor`, end where water begins that has claimed its part. Warnings also leave out what was `ClaimedAsSafe`.
/// `OnFigures` is only where they are, `BesideFigures` only where not. `OnCovered` is only what was `ClaimedAsCovered`
/// before, or `CoveredByScenery`, which leaves out where figures are.
enum class eKeepFree {
    Ignored,
    ClaimedByWater,
    ClaimedByWarning,
    ClaimedByFigure,
    ClaimedAsSafe,
    Respected,
    Inside,
    Once,
    Beside,
    BehindFigures,
    UnderWarnings,
    OnThose,
    OnFloor,
    OnFigures,
    BesideFigures,
    ClaimedAsCovered,
    CoveredByScenery,
    OnCovered
};

/// What the pipeline does around a shader.
struct DrawState {
    eBlend blend = eBlend::None;
    eCull cull = eCull::None;
    bool depthTest = false;
    bool depthWrite = false;
    /// Off where only the depth is wanted.
    bool colors = true;
    /// Only where something nearer stands there already.
    bool hidden = false;
    eKeepFree keepFree = eKeepFree::Ignored;

    bool operator==(const DrawState&) const = default;

    /// Changes only what differs from the last call.
    void Apply() const;
    /// For after foreign code or a new context touched the state.
    static void Forget();
};
