/*
 * Drives an Fsm through frames of Update followed by LateUpdate and compares what its states write
 * down. The states share one string by reference, and the frame helper empties it, so each
 * expectation covers a single frame.
 */
#include "game/frame/spare/Fsm.h"

#include <gtest/gtest.h>

namespace game {
namespace {

struct Noting : FsmState {
    Noting(std::string name, std::string& notes) : name(std::move(name)), notes(notes) {}

    bool OnEnter() override {
        notes += "enter " + name + ", ";
        return FsmState::OnEnter();
    }
    bool OnExit() override {
        notes += "exit " + name + ", ";
        return FsmState::OnExit();
    }
    bool Update() override {
        notes += "update " + name + ", ";
        return FsmState::Update();
    }

    std::string name;
    std::string& notes;
};

TEST(Fsm, ChangesAtTheEndOfTheFrameToTheStateAskedForLast) {
    std::string notes;
    Noting a("a", notes), b("b", notes), c("c", notes);
    Fsm machine;
    const auto frame = [&] {
        machine.Update();
        machine.LateUpdate();
        return std::exchange(notes, {});
    };

    machine.ChangeState(&a);
    EXPECT_EQ(frame(), "enter a, ");
    EXPECT_FALSE(a.FsmState::OnEnter());
    machine.ChangeState(&b);
    // The later request replaces b, which is never entered. A pending change also keeps a from its
    // Update and from being suspended by the pause.
    machine.ChangeState(&c);
    machine.OnApplicationPaused();
    EXPECT_FALSE(a.IsSuspended());
    EXPECT_EQ(frame(), "exit a, enter c, ");
    EXPECT_EQ(frame(), "update c, ");
    machine.OnApplicationPaused();
    EXPECT_TRUE(c.IsSuspended());
    machine.ChangeState(&c);
    EXPECT_EQ(frame(), "exit c, enter c, ");
    machine.ChangeState(nullptr);
    EXPECT_EQ(frame(), "exit c, ");
    EXPECT_TRUE(machine.IsNullState());
}

} // namespace
} // namespace game
