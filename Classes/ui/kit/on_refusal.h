#pragma once

/// What becomes of a message whose result isn't 0. Its body is one string, unless its code gives results of its own.
enum class OnRefusal {
    Warn,    // its text is shown, and that is all
    Ignore,  // nothing
    Handle,  // the handler gets it like any other, unread
};
