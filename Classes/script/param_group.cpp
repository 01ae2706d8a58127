/*
 * Copies raw bytes into buffers that belong to the caller, and keeps parameters in the order in
 * which they were pushed.
 */
#include "Classes/script/param_group.h"

#include <cstring>
#include <utility>

void ParamData::setParam(void* storage, const char* type, int capacity) {
    storage_ = storage;
    typeName_ = type ? type : "";
    capacity_ = storage && capacity > 0 ? capacity : 0;
}

bool ParamData::setData(const void* source, int count) {
    if (count > capacity_) return false;
    // With a capacity of 8, a count of 3 copies 3 bytes and a count of 0 copies 8, so the source
    // must hold that many.
    if (capacity_ > 0) std::memmove(storage_, source, static_cast<std::size_t>(count > 0 ? count : capacity_));
    return true;
}

void ParamGroup::close() {
    for (const ParamData* const param : std::exchange(params_, {})) delete param;
}

void ParamGroup::pushParam(ParamData* param) {
    if (param) params_.push_back(param);
}

ParamData* ParamGroup::getParamByIndex(int index) const {
    return index >= 0 && index < getParamCount() ? params_[static_cast<std::size_t>(index)] : nullptr;
}
