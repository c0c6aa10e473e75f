#pragma once

/// Bodies move in steps, but a picture shows any moment between two of them. While the camera moves and the frame is
/// drawn, each body stands on the way of its last step where the clock is; everybody else sees it at the end of that
/// way.
class BodiesInPicture {
public:
    /// Around whatever moves bodies in a step.
    static void BeginStep();
    static void EndStep();

    static void Enter();
    static void Leave();
};
