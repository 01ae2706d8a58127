/*
 * Turns XML elements of a prologue script into the plain records of its steps. Each reader takes
 * one element, reads its attributes as integers and, where a step holds a list, makes one entry
 * for each child. The records own their strings and lists, so they don't depend on the element
 * afterwards.
 */
#include "Classes/script/prologue/single_steps.h"

#include "Classes/script/prologue/single_data.h"
#include "Classes/settings/text_parse.h"
#include "kxtek/files/xml_node.h"

namespace {

template <class Number>
Number attributeOf(const XMLNode& element, const char* name) {
    // The value is read as an int and then cast, so a narrow type wraps: 300 read as u8 becomes
    // 44.
    return static_cast<Number>(element.getAttributeAsInt(name));
}

engine::Point pointOf(const XMLNode& element) {
    return {attributeOf<float>(element, "x"), attributeOf<float>(element, "y")};
}

}  // namespace

std::vector<SingleDialog> newSingleDialogData(const XMLNode& element) {
    std::vector<SingleDialog> lines;
    // The text comes from the text table by id, and a dir of 0 makes the hero the speaker.
    for (const XMLNode* const line : element)
        lines.push_back({TextParse::getString(SingleData::kTextTable, line->getAttributeAsInt("id")),
                         line->getAttributeAsInt("dir") == 0, line->getAttributeAsInt("icon")});
    return lines;
}

SingleMoveToPointData newSingleMoveToPointData(const XMLNode& element) {
    SingleMoveToPointData data;
    for (const XMLNode* const area : element) {
        const engine::Point corner = pointOf(*area);
        data.areas.push_back({corner.x, corner.y, attributeOf<float>(*area, "w"), attributeOf<float>(*area, "h")});
    }
    return data;
}

SingleAutoMoveData newSingleAutoMoveData(const XMLNode& element) {
    // For del and end just the value 1 counts as true; other numbers read as false.
    return {.mover = attributeOf<u8>(element, "id"),
            .target = pointOf(element),
            .dir = attributeOf<u8>(element, "dir"),
            .del = element.getAttributeAsInt("del") == 1,
            .end = element.getAttributeAsInt("end") == 1};
}

SingleSkillData newSingleSkillData(const XMLNode& element) {
    // The cast to s16 keeps a negative useid, which kHero needs, being -1. The points start empty
    // and are filled from the children in their order.
    SingleSkillData data{.type = element.getAttributeAsInt("type"),
                         .useid = attributeOf<s16>(element, "useid"),
                         .name = element.getAttribute("name"),
                         .id = element.getAttribute("id"),
                         .points = {},
                         .time = attributeOf<float>(element, "time")};
    for (const XMLNode* const point : element) data.points.push_back(pointOf(*point));
    return data;
}

SingleCameraData newSingleCameraData(const XMLNode& element) {
    return {.id = attributeOf<u8>(element, "id"),
            .point = pointOf(element),
            .speed = attributeOf<u16>(element, "speed"),
            .end = element.getAttributeAsInt("end") == 1};
}

SingleCartoonData newSingleCartoonData(s8 kind) {
    // All fields but kind keep the defaults of the struct.
    SingleCartoonData step;
    step.kind = kind;
    return step;
}

void releaseSingleCartoonData(SingleCartoonData& step) {
    // kind, waitTime, fadeStep and monsterIndex keep their values, so the step is not blank
    // afterwards.
    step.dialogs.clear();
    step.targetAreas = {};
    step.autoMove = {};
    step.skillShow = {};
    step.camera = {};
}
