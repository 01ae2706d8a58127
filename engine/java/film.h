#pragma once

#include <functional>
#include <string>

/// What the platform's film player shows here, for this layer has no film player: the film's name, for three seconds or
/// until the screen is touched.
namespace engine::java {

/// Over the running scene; it goes with that, and then tells nothing. `ended` comes in a later frame.
void showFilm(const std::string& name, std::function<void()> ended);
/// Ends the film without a word.
void stopFilm();

}  // namespace engine::java
