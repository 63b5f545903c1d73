/*
 * Accepts a picture whose pixels nearly match the stored one, and otherwise saves it and fails the
 * running test.
 */
#include "support/PictureCheck.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/draw/Picture.h"

void ExpectPicture(const engine::Picture& picture, const std::string& name)
{
    const std::string expectedPath = "tests/pictures/" + name + ".png", path = "out/pictures/" + name + ".png";
    // Stays 0 if the expected file is missing or the sizes differ, so the failure then reports 0
    // pixels.
    int different = 0;
    if (std::filesystem::exists(expectedPath)) {
        const engine::Picture expected = engine::Picture::ReadPng(expectedPath);
        if (expected.width == picture.width && expected.height == picture.height) {
            for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
                int difference = 0;
                for (std::size_t k = 0; k < 4; ++k)
                    difference = std::max(difference, std::abs(picture.pixels[i + k] - expected.pixels[i + k]));
                // The worst of the four channels decides: off by 24 passes, by 25 counts once.
                different += difference > 24;
            }
            // Rounds down: 640x480 allows 307 such pixels, fewer than 1000 pixels allow none.
            if (different <= picture.width * picture.height / 1000)
                return;
        }
    }
    std::filesystem::create_directories("out/pictures");
    picture.WritePng(path);
    // Doesn't end the test, so later checks still run.
    ADD_FAILURE() << path << " isn't " << expectedPath << " (" << different << " pixels differ)";
}
