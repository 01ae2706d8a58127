#pragma once

/// Connects the engine layer with this one: files by their schemes, packed textures, the probe of formats, and the
/// return of all textures after a lost GL context. Call it before the first surface exists; a second call changes
/// nothing.
void installKxtekHooks();
