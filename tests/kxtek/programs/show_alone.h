/*
 * Runs a program around a single node: it installs the texture hooks when the program object is
 * built, then lays the node over a plain coloured layer in a new scene and hands that scene to the
 * director.
 */
#pragma once

#include "engine/host/host.h"
#include "engine/nodes/layer.h"
#include "engine/run/application.h"
#include "engine/run/director.h"
#include "kxtek/texture/engine_hooks.h"

/// The main function of a program that shows one node, on a view of 960 x 640.
template <class Shown>
int showAlone(int argc, char** argv) {
    struct Program : engine::Application {
        Program() { installKxtekHooks(); }
        bool applicationDidFinishLaunching() override {
            engine::Director& director = engine::Director::get();
            director.setViewPort({960, 640}, 2, 1);
            engine::Scene* const scene = engine::Scene::create();
            scene->addChild(engine::ColorLayer::create({24, 28, 38, 255}));
            // Shown needs a constructor that can be called without arguments.
            scene->addChild(engine::autoreleased(new Shown));
            director.runWithScene(scene);
            return true;
        }
    } program;
    return engine::runHost(argc, argv, program);
}
