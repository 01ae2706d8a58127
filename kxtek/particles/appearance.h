#pragma once

#include <memory>
#include <string>

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/blend_mode.h"

class KXGraphics;
class KXResourceUnit;
class TemplateElement;
struct ParticleShow;

/// What the particles of a layer look like: an image, or a sprite that plays or stands still. The pictures belong to a
/// resource unit; until it is bound nothing is drawn.
class ParticleBase {
  public:
    /// Null when the element names no appearance.
    [[nodiscard]] static std::unique_ptr<ParticleBase> create(const TemplateElement& element);
    virtual ~ParticleBase() = default;

    // Where the pictures are.
    enum class Resource : u8 { Actor, Avatar, Effect };
    [[nodiscard]] Resource getResourceType() const { return resource_; }
    [[nodiscard]] const std::string& getProjectName() const { return projectName_; }
    [[nodiscard]] const std::string& getSpriteName() const { return spriteName_; }

    /// False, and nothing is bound, when the unit is null or doesn't have the pictures. The unit outlives the binding.
    bool bind(KXResourceUnit* unit);
    /// What the player reads then. `path` names the effect's file.
    [[nodiscard]] virtual std::string notFound(const std::string& path) const = 0;

    /// Before the particles of a layer: reports the use and sets the blend. False when nothing is bound.
    bool renderBegin(KXGraphics* graphics) const;
    /// Centred on the origin.
    virtual void render(KXGraphics* graphics, const ParticleShow& particle) const = 0;

    // Only kept: nothing in the game calls this.
    void reloadImage() const;

  protected:
    explicit ParticleBase(const TemplateElement& element);
    virtual bool find(const KXResourceUnit& unit) = 0;
    [[nodiscard]] std::string placeIn(const std::string& path) const;

  private:
    Resource resource_;
    std::string projectName_;
    std::string spriteName_;
    BlendMode blend_;
    KXResourceUnit* unit_ = nullptr;
};
