#pragma once

#include <functional>

#include "kxtek/resource/reader_base.h"

/// An element of a document. What it doesn't have reads as 0, false or the empty text.
class ResourceElement {
  public:
    virtual ~ResourceElement() = default;
    [[nodiscard]] virtual std::string text(const std::string& attribute) const = 0;
    [[nodiscard]] virtual s32 number(const std::string& attribute) const = 0;
    [[nodiscard]] virtual float real(const std::string& attribute) const = 0;
    [[nodiscard]] virtual bool flag(const std::string& attribute) const = 0;
    [[nodiscard]] virtual std::string childText(const std::string& name) const = 0;
    /// Visits the children of that name in their order.
    virtual void each(const std::string& name, const std::function<void(const ResourceElement&)>& visit) const = 0;
};

/// The two text forms of a resource file say the same in the same words; this reads both.
class ResourceDocumentReader : public KXReaderBase {
  protected:
    using KXReaderBase::KXReaderBase;

    void readResource(const ResourceElement& resource);  // image sets, maps and sprites
    void readLevel(const ResourceElement& level);        // worlds

  private:
    using ReadAt = std::function<void(const ResourceElement& child, std::size_t place)>;

    std::size_t count(const ResourceElement& element, const std::string& attribute);
    /// For the children that fill a list of that size. Each says its place.
    void eachAt(const ResourceElement& parent, const std::string& name, std::size_t size, const ReadAt& read);
    template <class Number>
    void readNumbers(const std::string& text, s32 count, std::vector<Number>& numbers);
    void readImages(const ResourceElement& element);
    void readMap(const ResourceElement& element);
    void readSprite(const ResourceElement& element);
    void readAnimations(const ResourceElement& frames, KXSpriteConfig& sprite);
    void readWorld(const ResourceElement& element);
};
