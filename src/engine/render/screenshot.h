#pragma once
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <string>
#include <vector>

/// Colours of a picture, top row first.
struct Picture {
    glm::ivec2 size{0, 0};
    /// Red, green, blue, alpha for each pixel.
    std::vector<unsigned char> pixels;

    glm::ivec3 At(int x, int y) const;
    /// False when the file cannot be written.
    bool SavePng(const std::string& file) const;
};

/// What stands in the current target: call it before `Present`.
Picture ReadTarget(glm::ivec2 size);
