#pragma once

#include "game/ui/util/ClickLock.h"

namespace game {

/// Keeps all touches from the widgets for as long as it lives. A routine that holds it gives them back however it ends.
class TouchLock : public Referable {
public:
    TouchLock() { UIUtils::SetClickLock(true, *this); }
    ~TouchLock() override {
        Withdraw();
        UIUtils::OpenAbandonedClickLock();
    }
};

} // namespace game
