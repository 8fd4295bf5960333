#pragma once

#include "engine/core/Routine.h"

#include <vector>

namespace engine {

/// Resumes the started routines, in the order of their start.
class Scheduler : public Service<Scheduler> {
public:
    /// Those whose wait is over.
    void RunDue();
    void RunEndOfFrame();

private:
    friend class RoutineOwner;

    /// Runs it to its next wait, and frees it if it has ended or was stopped meanwhile.
    void Resume(detail::Task& task);
    void ResumeThoseWaitingFor(Ref<detail::Task> ended);

    std::vector<Ref<detail::Task>> mTasks;
    std::vector<Ref<detail::Task>> mAtEndOfFrame;
};

} // namespace engine
