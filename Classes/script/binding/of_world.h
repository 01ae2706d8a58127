#pragma once

#include "Classes/world/game_world.h"

namespace of_world_detail {

template <auto Operation, class Form = decltype(Operation)>
struct Call;

template <auto Operation, class Result, class... P>
struct Call<Operation, Result (*)(P...)> {
    static Result run(GameWorld*, P... arguments) { return Operation(arguments...); }
};
template <auto Operation, class Result, class... P>
struct Call<Operation, Result (*)(GameWorld&, P...)> {
    static Result run(GameWorld* world, P... arguments) { return Operation(*world, arguments...); }
};
template <auto Operation, class Result, class Part, class... P>
struct Call<Operation, Result (Part::*)(P...)> {
    static Result run(GameWorld* world, P... arguments) { return (world->part<Part>().*Operation)(arguments...); }
};
template <auto Operation, class Result, class Part, class... P>
struct Call<Operation, Result (Part::*)(P...) const> : Call<Operation, Result (Part::*)(P...)> {};

}  // namespace of_world_detail

/// Lets scripts call an operation on the world: a member of one of its parts, or a function that takes the world first
/// or not at all. `.method<ofWorld<&Plot::setEventFlag>>("setEventFlag")`
template <auto Operation>
inline constexpr auto ofWorld = &of_world_detail::Call<Operation>::run;
