/*
 * Keeps a global pointer to the latest application constructed and clears it only when that object
 * dies.
 */
#include "engine/run/application.h"

namespace engine {
namespace {
Application* theApplication = nullptr;
}

Application::Application() { theApplication = this; }

Application::~Application() {
    if (theApplication == this) theApplication = nullptr;
}

Application* Application::get() { return theApplication; }

}  // namespace engine
