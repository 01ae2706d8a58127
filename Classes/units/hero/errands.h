#pragma once

#include <optional>

#include "Classes/store/errand.h"

/// All that lets the hero run by himself, from a task to his leader. A tap on the ground and the steps of a story are
/// mere walks: these have a route, see User::setAutoRun, but no errand.
namespace errands {

enum class Way : u8 { Asked, Own };  // from the server, or found here, on this map only

/// In place of the last one. He walks on until the new way is there.
void send(GameWorld& world, Errand errand, Way way = Way::Asked);
/// Opens the panel for meditation, once he is in its area. With a stone he sits down, too; 0 is none.
void meditate(GameWorld& world, std::optional<u64> stone);
[[nodiscard]] std::function<void(GameWorld&)> toMeditate(std::optional<u64> stone);
/// Acts where he is, once no panel is in front. What ends an errand ends this, too; a run goes on.
void whenFree(GameWorld& world, Errand errand);
/// The same for the choice of the dungeon gate that he stands on, and still does then. A talk goes first.
void openGate(GameWorld& world);

/// His steps are done: the one place that acts.
void arrived(GameWorld& world);
/// Run, awaited way, sign and errand: the one place that ends them.
void end(GameWorld& world);
void forget(GameWorld& world);  // the errand alone: he is on another way

// What happens meanwhile.
void leaveMap(GameWorld& world);  // the store has the next one
void resume(GameWorld& world);    // on that
void entered(GameWorld& world);   // its camera has come close
void landed(GameWorld& world);
void unitTapped();                    // he no longer talks, fights or gathers there
void taskLeaves(u32 task, u8 state);  // the list that says so comes later
void tasksChanged(GameWorld& world);
void update(GameWorld& world);          // each frame
void changeLine(const Errand& errand);  // the player agrees to

}  // namespace errands
