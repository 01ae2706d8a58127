#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

class TemplateElement;

/// A sprite of a figure.
struct SpritePart {
    std::string projectName;  // the resource that has it
    std::string objectId;     // its name there
};

/// Where an effect sits from a frame on.
struct SpriteFramePosition {
    int animation, frame;
    float x, y;
    int z;  // order among the figure's effects
    bool hide;
};

/// A particle effect of a figure.
struct SpriteParticleEmitter {
    /// What holds in a frame: the position of this frame, or else of the last one before it that has any. Null before
    /// the first.
    [[nodiscard]] const SpriteFramePosition* findFirstPos(int animation, int frame) const;
    /// Of this very frame, or null.
    [[nodiscard]] const SpriteFramePosition* getPos(int animation, int frame) const;

    int effectId;
    int priority;  // order among the figure's effects, while no position says otherwise
    /// Particles show the frame that the figure shows, at its origin. The positions don't count then.
    bool syncAnimation;
    std::vector<SpriteFramePosition> positions;
};

/// A figure of the content editor: a body, what it wears, and effects. It never changes.
struct TSprite {
    /// Null when the file can't be read or holds no figure.
    [[nodiscard]] static std::unique_ptr<TSprite> createFromFile(const std::string& path);
    explicit TSprite(const TemplateElement& avatar);

    int id;
    std::string name;
    std::optional<SpritePart> body;  // of the actor resources
    std::vector<SpritePart> parts;   // of the avatar resources; later ones lie on top
    std::vector<SpriteParticleEmitter> emitters;
};
