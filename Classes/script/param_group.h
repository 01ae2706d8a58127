#pragma once

#include <string>
#include <vector>

/// One value on its way into a script or out of it. The storage is the caller's.
class ParamData {
  public:
    virtual ~ParamData() = default;

    /// The type is "string", "int", or the name that Lua knows a class by. `capacity` counts bytes.
    void setParam(void* storage, const char* type, int capacity);
    /// Copies so many bytes into the storage; below 1, as many as it holds. False when they don't fit.
    bool setData(const void* source, int count);

    [[nodiscard]] void* getParam() const { return storage_; }
    [[nodiscard]] const char* getType() const { return typeName_.c_str(); }
    [[nodiscard]] bool compareType(const char* name) const { return name && typeName_ == name; }

  private:
    void* storage_ = nullptr;
    std::string typeName_;
    int capacity_ = 0;
};

/// The arguments of a call, or its results. It doesn't own them unless it is closed.
/// Only kept: nothing in the game uses it.
class ParamGroup {
  public:
    void init() { params_.clear(); }
    void close();                      // deletes them
    void pushParam(ParamData* param);  // null is ignored

    [[nodiscard]] ParamData* getParamByIndex(int index) const;  // null outside
    [[nodiscard]] int getParamCount() const { return static_cast<int>(params_.size()); }

  private:
    std::vector<ParamData*> params_;
};
