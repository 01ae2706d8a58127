/*
 * Lets workers decode large pictures while the texture already has its size. fillLater reads the
 * size from the file's head, files the texture under a new number and starts a Decoding. That one
 * decodes on the worker and posts show() to the GL thread, which finds the texture by the number
 * and gives it the pixels. The map and the switch belong to the GL thread and have no lock, so the
 * worker carries only the number.
 */
#include "kxtek/texture/late_pictures.h"

#include <cstddef>
#include <memory>
#include <string_view>
#include <unordered_map>

#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/gl/image_file.h"
#include "engine/gl/texture.h"
#include "kxtek/base/int_types.h"
#include "kxtek/files/load_data.h"
#include "kxtek/platform/kx_thread.h"

namespace {

constexpr float kSmallestLatePicture = 64 * 64;  // pixels: an icon

bool comeLate = false;

/// A whole number from its first byte on.
int bigEndian(std::string_view bytes) {
    int number = 0;
    for (const char byte : bytes) number = number << 8 | static_cast<u8>(byte);
    return number;
}

std::optional<engine::Size> sizeOfPng(std::string_view file) {
    // The first chunk of a PNG holds the size: 8 bytes of signature, 4 of length and 4 of name
    // come before the width.
    constexpr std::size_t kWidth = 16, kHeight = 20, kEnd = 24;
    if (file.size() < kEnd || !file.starts_with("\x89PNG")) return std::nullopt;
    return engine::Size{static_cast<float>(bigEndian(file.substr(kWidth, 4))),
                        static_cast<float>(bigEndian(file.substr(kHeight, 4)))};
}

/// It stands in the segment that begins the frame.
std::optional<engine::Size> sizeOfJpeg(std::string_view file) {
    constexpr std::size_t kLength = 2, kHeight = 5, kWidth = 7, kEnd = 9;
    if (!file.starts_with("\xFF\xD8")) return std::nullopt;
    for (file.remove_prefix(2); file.size() >= kEnd && file[0] == '\xFF';) {
        const u8 kind = static_cast<u8>(file[1]);
        // C0 to CF begin a frame, except C4, C8 and CC, which share the range but carry no size.
        const bool beginsFrame = kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
        if (beginsFrame)
            return engine::Size{static_cast<float>(bigEndian(file.substr(kWidth, 2))),
                                static_cast<float>(bigEndian(file.substr(kHeight, 2)))};
        // The length counts its own two bytes but not the two of the marker: a length of 16 means
        // a step of 18.
        const std::size_t segment = 2 + static_cast<std::size_t>(bigEndian(file.substr(kLength, 2)));
        if (segment > file.size()) break;
        file.remove_prefix(segment);
    }
    return std::nullopt;
}

/// The textures whose pictures are being decoded, by the number of the task.
std::unordered_map<int, engine::Ref<engine::Texture>>& waitingTextures() {
    static auto* const waiting = new std::unordered_map<int, engine::Ref<engine::Texture>>;  // they outlive the GL
    return *waiting;
}

void show(int number, const engine::Image* image) {
    // Taken out before the test of the image, so a damaged file doesn't keep its texture waiting.
    // Such a texture keeps its size and stays without a picture.
    const auto texture = waitingTextures().extract(number);
    if (!texture || !image) return;
    engine::GLTexture color;
    color.upload(engine::PixelFormat::RGBA8888, image->width(), image->height(), image->pixels());
    const engine::Size size = texture.mapped()->contentSize();
    texture.mapped()->setContent(std::move(color), {}, size, size);
}

class Decoding : public Runnable {
  public:
    explicit Decoding(int number) : number_(number) {}
    void run(const std::string& file) override {
        const LoadedFile content(file);
        const auto image = std::make_shared<engine::Ref<engine::Image>>(
            engine::decodeImageFile(file, reinterpret_cast<const u8*>(content.data()), content.size()));
        if (!*image) engine::logError("texture: %s is damaged", file.c_str());
        // The number is copied because this object may be deleted before the GL thread gets to the
        // call.
        engine::postToGLThread([number = number_, image] { show(number, image->get()); });
    }

  private:
    int number_;
};

}  // namespace

void setLatePictures(bool on) { comeLate = on; }

// They nest: an inner one can only switch lateness off, and each puts back what it found, so they
// must end in reverse order.
PicturesAtOnce::PicturesAtOnce(bool on) : before_(comeLate) { comeLate &= !on; }
PicturesAtOnce::~PicturesAtOnce() { comeLate = before_; }

std::optional<engine::Size> sizeOfLatePicture(const std::string& name) {
    if (!comeLate) return std::nullopt;
    const LoadedFile file(name);
    const std::string_view content(file.data(), file.size());
    auto size = sizeOfPng(content);
    if (!size) size = sizeOfJpeg(content);
    // 64 x 64 comes late, 63 x 64 loads at once.
    return size && size->width * size->height >= kSmallestLatePicture ? size : std::nullopt;
}

bool fillLater(const std::string& file, engine::Texture& texture) {
    static int lastNumber = 0;
    // A texture that has a size already was shown before and is left to the caller.
    const auto size = texture.contentSize() == engine::Size{} ? sizeOfLatePicture(file) : std::nullopt;
    if (!size) return false;
    auto decoding = std::make_unique<Decoding>(++lastNumber);
    // The map's reference keeps the texture alive until show() takes it out, even if nobody else
    // wants it by then.
    waitingTextures()[lastNumber] = &texture;
    if (!KXThread::getInstance()->run(decoding.get(), file, /*autoDelete=*/true, 0)) {
        waitingTextures().erase(lastNumber);
        return false;
    }
    (void)decoding.release();  // the thread's now
    texture.setContent({}, {}, *size, *size);
    return true;
}
