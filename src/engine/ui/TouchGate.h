#pragma once

namespace engine {

/// For a component that can make all hit boxes on and below its object deaf. They still hide what lies behind them.
class TouchGate {
public:
    virtual bool LetsTouchesIn() const = 0;

protected:
    ~TouchGate() = default;
};

} // namespace engine
