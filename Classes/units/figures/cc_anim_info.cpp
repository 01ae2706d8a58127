/*
 * Reads a file of 16-bit numbers into modules, frames and acts. Shorts is the cursor that all
 * loaders share, so the three sections must be read in the order of the file, and each loader must
 * take exactly the numbers that belong to it. A read past the end sets a flag that stays set,
 * which lets the loaders run on unchecked until initWithFileName asks once at the end.
 */
#include "Classes/units/figures/cc_anim_info.h"

#include "engine/base/log.h"
#include "kxtek/files/load_data.h"

namespace {

/// Numbers of 16 bits, the low byte first. Behind the end there are zeros, and the reader has failed.
class Shorts {
  public:
    explicit Shorts(const LoadedFile& file) : data_(reinterpret_cast<const u8*>(file.data())), size_(file.size()) {}
    [[nodiscard]] bool failed() const { return failed_; }

    s16 next() {
        // The subtraction can't wrap, since the position moves by 2 only when two bytes are left.
        // A single odd byte counts as the end.
        if (size_ - position_ < 2) failed_ = true;
        if (failed_) return 0;
        const u8* const bytes = data_ + position_;
        position_ += 2;
        // The cast brings back the sign: the bytes FE FF make 0xFFFE, which is -2.
        return static_cast<s16>(bytes[0] | bytes[1] << 8);
    }

    /// A count, and so many results of `read`.
    template <class Read>
    auto list(Read read) {
        std::vector<decltype(read())> entries;
        // A count of zero or less gives an empty list. The check of failed_ stops a large count in
        // a short file from adding thousands of zero entries.
        for (int left = next(); left > 0 && !failed_; --left) entries.push_back(read());
        return entries;
    }

    /// The same behind four bytes without meaning.
    template <class Read>
    auto section(Read read) {
        next();
        next();
        return list(read);
    }

  private:
    const u8* data_;
    std::size_t size_;
    std::size_t position_ = 0;
    bool failed_ = false;
};

s16 getTransPara(s16 code) {
    constexpr s16 kTransforms[] = {0, 2, 1, 3, 5, 6, 7, 4};
    // Translates the file's code by position: 1 becomes 2, 7 becomes 4, and a code outside 0 to 7
    // becomes 0.
    return code >= 0 && code < 8 ? kTransforms[code] : s16{0};
}

std::vector<engine::Rect> loadModules(Shorts& shorts) {
    return shorts.section([&] {
        // Braces evaluate from left to right, while the arguments of a call in parentheses may be
        // evaluated in any order. The numbers are therefore read here and not inside the Rect
        // call.
        const s16 values[] = {shorts.next(), shorts.next(), shorts.next(), shorts.next()};
        return engine::Rect(values[0], values[1], values[2], values[3]);
    });
}

std::vector<CCAnimInfo::Frame> loadFrames(Shorts& shorts) {
    const auto cut = [&] {
        // Braces again, for the order of the reads; the fourth number is translated on its way in.
        return CCAnimInfo::Cut{shorts.next(), shorts.next(), shorts.next(), getTransPara(shorts.next())};
    };
    // Two counts, one inside the other: a count of frames, then for each frame its own count of
    // cuts. A frame of three cuts takes 1 + 3 * 4 = 13 numbers.
    return shorts.section([&] { return shorts.list(cut); });
}

std::vector<CCAnimInfo::Act> loadActs(Shorts& shorts) {
    return shorts.section([&] { return shorts.list([&] { return shorts.next(); }); });
}

}  // namespace

CCAnimInfo* CCAnimInfo::animInfoWithFile(const std::string& path) {
    CCAnimInfo* const info = engine::autoreleased(new CCAnimInfo);
    return info->initWithFileName(path) ? info : nullptr;
}

bool CCAnimInfo::initWithFileName(const std::string& path) {
    const LoadedFile file(path);
    if (!file) return false;
    Shorts shorts(file);
    // Read into locals first, so that a file that ends too early leaves the former contents as
    // they were.
    auto newModules = loadModules(shorts);
    auto newFrames = loadFrames(shorts);
    auto newActs = loadActs(shorts);
    if (shorts.failed()) {
        engine::logWarning("%s ends too early", path.c_str());
        return false;
    }
    modules = std::move(newModules);
    frames = std::move(newFrames);
    acts = std::move(newActs);
    return true;
}

void CCAnimInfo::showInLog() const {
    // An int, to suit both %d and the loop indices.
    const auto count = [](const auto& list) { return static_cast<int>(list.size()); };
    engine::logInfo("modules: %d\nframes:%d\nacts: %d", count(modules), count(frames), count(acts));
    engine::logInfo("####################show modules###################");
    for (int i = 0; i < count(modules); ++i) {
        const engine::Rect& rect = modules[i];
        engine::logInfo("module index : %d", i);
        engine::logInfo("moduls rect(%.0f,%.0f,%.0f,%.0f)", rect.origin.x, rect.origin.y, rect.size.width,
                        rect.size.height);
    }
    engine::logInfo("####################end show modules###################");
    engine::logInfo("####################show frame###################");
    for (int i = 0; i < count(frames); ++i) {
        engine::logInfo("frame index: %d", i);
        engine::logInfo("cut num: %d", count(frames[i]));
        for (const Cut& cut : frames[i])
            engine::logInfo("cut attr(module index :%d, off_x: %d, off_y: %d, trans:%d )", cut.module, cut.x, cut.y,
                            cut.transform);
    }
    engine::logInfo("####################end show frame###################");
    engine::logInfo("####################show action###################");
    for (int i = 0; i < count(acts); ++i) {
        engine::logInfo("action index: %d", i);
        engine::logInfo("frame num: %d\nframe: ", count(acts[i]));
        for (const s16 frame : acts[i]) engine::logInfo("%d", frame);
    }
    engine::logInfo("####################end show action###################");
}
