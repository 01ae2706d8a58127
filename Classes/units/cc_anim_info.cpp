/*
 * Reads an animation file into three lists: rectangles, frames made of cuts, and acts made of
 * numbers. A small reader walks once through the bytes, and the lambdas in initWithFileName tell
 * it how one entry of each list is built. Running out of data is remembered by the reader and
 * checked once at the end. Only a complete read reaches the object's own lists, which showInLog
 * can print.
 */
#include "Classes/units/cc_anim_info.h"

#include "engine/base/log.h"
#include "kxtek/files/load_data.h"

namespace {

/// Numbers of 16 bits, the low byte first. Behind the end there are zeros, and the reader has failed.
class Shorts {
  public:
    // Only a pointer to the bytes is kept, so the file has to outlive the reader.
    explicit Shorts(const LoadedFile& file) : data_(reinterpret_cast<const u8*>(file.data())), size_(file.size()) {}
    [[nodiscard]] bool failed() const { return failed_; }

    s16 next() {
        // The position moves on only when two bytes are left, so it can't pass the size and the
        // unsigned difference can't wrap. A single last byte counts as the end.
        if (size_ - position_ < 2) failed_ = true;
        if (failed_) return 0;
        const u8* const bytes = data_ + position_;
        position_ += 2;
        // The bytes 34 12 (hex) give 0x1234, and FF FF gives -1.
        return static_cast<s16>(bytes[0] | bytes[1] << 8);
    }

    /// A count, and so many entries.
    template <class Entry, class Read>
    void list(std::vector<Entry>& entries, Read&& read) {
        // A count of zero or less gives an empty list. One that is too large stops at the first
        // entry that runs past the end.
        for (int left = next(); left > 0 && !failed_; --left) entries.push_back(read());
    }

    template <class Entry, class Read>
    void section(std::vector<Entry>& entries, Read&& read) {
        // Two numbers stand before the count of each section. They are not used, but must be read
        // to get to it.
        next();
        next();
        list(entries, read);
    }

  private:
    const u8* data_;
    std::size_t size_;
    std::size_t position_ = 0;
    bool failed_ = false;
};

s16 transformOf(s16 code) {
    constexpr s16 kTransforms[] = {0, 2, 1, 3, 5, 6, 7, 4};
    // The code is a position in the table: 4 becomes 5 and 7 becomes 4. Codes outside 0 to 7
    // become 0.
    return code >= 0 && code < 8 ? kTransforms[code] : s16{0};
}

}  // namespace

CCAnimInfo* CCAnimInfo::animInfoWithFile(const std::string& path) {
    CCAnimInfo* const info = engine::autoreleased(new CCAnimInfo);
    // On failure the caller gets null, and the pool disposes of the object.
    return info->initWithFileName(path) ? info : nullptr;
}

bool CCAnimInfo::initWithFileName(const std::string& path) {
    const LoadedFile file(path);
    if (!file) return false;
    Shorts shorts(file);
    CCAnimInfo read;
    shorts.section(read.modules, [&] {
        // Inside braces the calls run from left to right, so the numbers arrive in the order of
        // the file. As plain function arguments their order would not be fixed.
        const s16 values[] = {shorts.next(), shorts.next(), shorts.next(), shorts.next()};
        return engine::Rect(values[0], values[1], values[2], values[3]);
    });
    shorts.section(read.frames, [&] {
        Frame cuts;
        shorts.list(cuts, [&] {
            Cut cut{shorts.next(), shorts.next(), shorts.next(), shorts.next()};
            cut.transform = transformOf(cut.transform);
            return cut;
        });
        return cuts;
    });
    shorts.section(read.acts, [&] {
        Act act;
        shorts.list(act, [&] { return shorts.next(); });
        return act;
    });
    // One check is enough, because a failed reader stays failed. Half-read entries are dropped
    // together with the local object.
    if (shorts.failed()) {
        engine::logWarning("%s ends too early", path.c_str());
        return false;
    }
    modules.swap(read.modules);
    frames.swap(read.frames);
    acts.swap(read.acts);
    return true;
}

void CCAnimInfo::showInLog() const {
    // The format %d expects an int, hence the cast.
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
