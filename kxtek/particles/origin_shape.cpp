/*
 * Picks a random birthplace in a ring or a rectangle, by the kind that the template names. An area
 * from the caller replaces the ring's larger radius or the whole rectangle for that one call; the
 * template's own measures stay as they are. ParticleShowLayer scales, turns and shifts the result
 * afterwards.
 */
#include "kxtek/particles/origin_shape.h"

#include "kxtek/base/random.h"
#include "kxtek/particles/template_element.h"

namespace {

/// Between two circles around the origin. The larger one takes the width of a given area.
class CircleParticle : public ParticleShapeGeneration {
  public:
    explicit CircleParticle(const TemplateElement& element)
        : radius1_(element.number("radius1")), radius2_(element.number("radius2")) {}

    [[nodiscard]] KXVValue getRandomPosition(const KXRect* area) const override {
        float from = radius1_;
        float to = radius2_;
        // Only the width of the area counts. With radii of 20 and 50 and an area 200 wide, the 50
        // becomes 100, whichever of the two it was.
        if (area) (from > to ? from : to) = area->width / 2;
        const float angle = getRandomFloat(0, 6.2831855f);
        KXVValue place;
        UtilTool::caculateMovePoint(place, angle, getRandomFloat(from, to));
        return place;
    }

  private:
    float radius1_, radius2_;
};

/// In a rectangle, or near its border.
class RectParticle : public ParticleShapeGeneration {
  public:
    explicit RectParticle(const TemplateElement& element)
        : rect_(element.number("x"), element.number("y"), element.number("w"), element.number("h")),
          border_(element.flag("isBorder")),
          borderRange_(element.number("broderRange")) {}

    [[nodiscard]] KXVValue getRandomPosition(const KXRect* area) const override {
        const KXRect& rect = area ? *area : rect_;
        KXVValue place{getRandomFloat(rect.x, rect.x + rect.width), getRandomFloat(rect.y, rect.y + rect.height)};
        if (!border_) return place;
        const int side = getRandomInt(0, 4);
        const float beside = getRandomFloat(-borderRange_, borderRange_);
        // One coordinate is that of the side: top, bottom, left or right.
        if (side < 2)
            place.y = side == 0 ? rect.y : rect.y + rect.height;
        else
            place.x = side == 2 ? rect.x : rect.x + rect.width;
        // The same offset goes to both coordinates, so the point moves diagonally: (40, 20) put on
        // a top at 0 and moved by 3 ends at (43, 3).
        return place + KXVValue{beside, beside};
    }

  private:
    KXRect rect_;
    bool border_;
    float borderRange_;
};

}  // namespace

std::unique_ptr<ParticleShapeGeneration> ParticleShapeGeneration::create(const TemplateElement& element) {
    const std::string kind = element.kind();
    if (kind == "com.v2q.display.particle.OriginShape$Ring") return std::make_unique<CircleParticle>(element);
    if (kind == "com.v2q.display.particle.OriginShape$Rectangle") return std::make_unique<RectParticle>(element);
    return nullptr;
}
