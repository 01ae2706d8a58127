/*
 * Gives a test a package to read from and a folder to write to. The constructor opens the package
 * before pointing the engine at the scratch folder, and the destructor undoes both along with
 * FileControl's static settings. Those settings belong to the whole process, so two such objects
 * must not overlap.
 */
#pragma once

#include <gtest/gtest.h>

#include <fstream>
#include <iterator>
#include <string>

#include "engine/base/gl_thread.h"
#include "engine/files/package.h"
#include "engine/java/tasks.h"
#include "kxtek/files/file_control.h"
#include "tests/support/places.h"

/// The sample's app package, and an empty writable folder that goes with the object.
class FilePlaces {
  public:
    FilePlaces() {
        engine::AppPackage::open(packagePath());
        engine::setWritableFolder(folder_.path());
    }
    ~FilePlaces() {
        engine::java::finishTasks();  // they may still read
        engine::dropPostedWork();
        // These settings are static and outlive the object; left alone, the next test would look
        // in this one's places.
        FileControl::setSDCardData(true, "", "");
        FileControl::setWriteablePathInSD("");
        FileControl::setRootPath("");
        FileControl::cdUserDirectory(kRootLocation);
        engine::AppPackage::close();
    }

    [[nodiscard]] const std::string& path() const { return folder_.path(); }
    void write(const std::string& name, const std::string& content) const {
        std::ofstream(path() + name, std::ios::binary) << content;
    }
    // A file that cannot be opened reads as an empty string, just like an empty one.
    [[nodiscard]] std::string read(const std::string& name) const {
        std::ifstream file(path() + name, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    [[nodiscard]] static std::string packaged(const std::string& name) {
        const auto data = engine::AppPackage::read(name);
        return data ? std::string(data->begin(), data->end()) : std::string();
    }

  private:
    // Members go after the destructor's body has run, so the folder is still there while the tasks
    // finish.
    ScratchFolder folder_;
};

class FileTest : public testing::Test {
  protected:
    FilePlaces places_;
};
