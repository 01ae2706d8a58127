/*
 * Creates the application and leaves the rest to the engine's host.
 */
#include "Classes/app/app_delegate.h"
#include "engine/host/host.h"

int main(int argc, char** argv) {
    AppDelegate application;
    return engine::runHost(argc, argv, application);
}
