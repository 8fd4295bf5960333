#pragma once

#include "engine/core/Assert.h"

namespace engine {

/// A part of the engine of which one exists at a time. Its owner, nearly always `Engine`, decides when it
/// begins and ends and what it is made from; everyone else finds it by `T::Get()`.
template <class T> class Service {
public:
    static T& Get() {
        ASSERT(sCurrent);
        return static_cast<T&>(*sCurrent);
    }
    static bool Exists() { return sCurrent != nullptr; }

    Service(const Service&) = delete;
    Service& operator=(const Service&) = delete;

protected:
    Service() {
        ASSERT(!sCurrent);
        sCurrent = this;
    }
    ~Service() { sCurrent = nullptr; }

private:
    static inline Service* sCurrent = nullptr;
};

} // namespace engine
