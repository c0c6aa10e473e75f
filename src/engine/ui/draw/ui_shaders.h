#pragma once

/// One program draws shapes, the other letters, icons and pictures: each is shorter, and so faster, than one for both.
extern const char* const kUiVertexShader;
extern const char* const kUiFragmentShader;
