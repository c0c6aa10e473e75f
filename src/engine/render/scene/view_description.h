#pragma once

struct CameraView;
struct FrameBlock;

/// Tells shaders where the camera is, what light and fog are there, and which lamps matter most. Shadows are left to
/// whoever casts them.
void DescribeView(const CameraView& view, FrameBlock& block);
