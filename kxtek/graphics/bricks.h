#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/shapes.h"
#include "kxtek/resource/records.h"

namespace engine {
class Program;
}

class CCTexture2DExt;
class KXGraphics;

/// The numbered pieces ("bricks") that the content editor cut from the images of one record. Sprites, tile maps and
/// particles are drawn from them. A number without a brick has size 0 and draws nothing.
class KXBricks {
  public:
    /// The form that the record asks for, not loaded yet. Its image files lie in `directory`, a name with or without a
    /// scheme.
    [[nodiscard]] static std::unique_ptr<KXBricks> create(const KXImageConfig& record, const std::string& directory);
    KXBricks(const KXImageConfig& record, const std::string& directory);
    virtual ~KXBricks();
    KXBricks(const KXBricks&) = delete;
    KXBricks& operator=(const KXBricks&) = delete;

    /// Loads the images; a second call does nothing. Bricks whose image fails draw nothing.
    void init();
    /// The same, one image a call. False when there was none left.
    bool loadNextPicture();
    [[nodiscard]] int getPictureCount() const;
    /// Frees the textures until reload().
    void unload();
    /// The first load too, when there was none.
    void reload();
    [[nodiscard]] u64 getOPMemory() const;  // bytes of texture memory now

    [[nodiscard]] int getCount() const { return static_cast<int>(bricks_.size()); }
    [[nodiscard]] float getWidth(int index) const { return getClipRect(index).width; }
    [[nodiscard]] float getHeight(int index) const { return getClipRect(index).height; }
    /// Where the brick lies in its image, in pixels.
    [[nodiscard]] KXRect getClipRect(int index) const;
    [[nodiscard]] bool isActive(int index) const;  // it has a size

    /// Draws a brick into the rectangle that begins at (x, y), turned by a code of stringToTrans. The draw colour of
    /// `graphics` tints it; a program of one's own goes without. Bricks of one texture that follow each other are one
    /// draw call.
    void render(const KXGraphics* graphics, int index, float x, float y, int trans,
                engine::Program* program = nullptr) const;

    // Only kept: nothing in the game calls this.
    /// False while one of its textures is being read in the background.
    [[nodiscard]] bool isLoaded() const;

  protected:
    struct Source {
        std::string file;  // what its name has between the record's name and the ending
        float x, y;        // where the brick begins in it
    };
    /// None when the clip lies nowhere.
    [[nodiscard]] virtual std::optional<Source> sourceOf(int index, const KXRect& clip) const = 0;

    [[nodiscard]] CCTexture2DExt* textureOf(int index) const;  // null for none
    [[nodiscard]] CCTexture2DExt* firstTexture() const;

  private:
    struct Brick {
        KXRect clip;
        CCTexture2DExt* texture = nullptr;
        std::array<KXPoint, 4> texCoords{};  // of its corners, in strip order
    };
    [[nodiscard]] const Brick* find(int index) const;
    CCTexture2DExt* load(const std::string& file);

    std::string imageName_;
    std::string imageEnding_;
    std::string imageInfo_;
    int nextToLoad_ = 0;                                               // a brick
    std::map<std::string, std::unique_ptr<CCTexture2DExt>> textures_;  // null for those that can't be loaded
    std::vector<Brick> bricks_;
};
