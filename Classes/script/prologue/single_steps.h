#pragma once

#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

class XMLNode;

// The steps that a prologue can be made of. Monsters are numbered from 1, in the order of their making.

struct SingleDialog {
    std::string text;
    bool heroSpeaks = false;
    int icon = 0;
};

struct SingleMoveToPointData {
    std::vector<engine::Rect> areas;  // tiles
};

struct SingleAutoMoveData {
    u8 mover = 0;          // 0: the hero
    engine::Point target;  // a tile
    u8 dir = 0;
    bool del = false;  // a monster hides when it is there
    bool end = false;  // the step doesn't wait for that
};

struct SingleSkillData {
    enum Type { kAttack = 1, kFlash = 2, kAnimations = 3, kEffect = 4 };
    static constexpr s16 kHero = -1;

    int type = 0;
    s16 useid = 0;
    std::string name;
    std::string id;
    std::vector<engine::Point> points;  // map pixels
    float time = 0;                     // seconds
};

struct SingleCameraData {
    u8 id = 0;            // the monster to look at; without one,
    engine::Point point;  // these map pixels
    u16 speed = 0;        // pixels a frame; 0 jumps
    bool end = false;     // the step doesn't wait for the camera
};

/// One step. Its screen reads what concerns it.
struct SingleCartoonData {
    s8 kind = 0;
    float waitTime = 0;  // seconds
    int fadeStep = 0;
    int monsterIndex = 0;
    std::vector<SingleDialog> dialogs;
    SingleMoveToPointData targetAreas;
    SingleAutoMoveData autoMove;
    SingleSkillData skillShow;
    SingleCameraData camera;
};

// Only kept: nothing in the game calls these.
[[nodiscard]] std::vector<SingleDialog> newSingleDialogData(const XMLNode& element);
[[nodiscard]] SingleMoveToPointData newSingleMoveToPointData(const XMLNode& element);
[[nodiscard]] SingleAutoMoveData newSingleAutoMoveData(const XMLNode& element);
[[nodiscard]] SingleSkillData newSingleSkillData(const XMLNode& element);
[[nodiscard]] SingleCameraData newSingleCameraData(const XMLNode& element);
[[nodiscard]] SingleCartoonData newSingleCartoonData(s8 kind);  // empty but for that
void releaseSingleCartoonData(SingleCartoonData& step);         // empties what the readers above have given it
