#pragma once

namespace game {

/// How an endpoint differs from the usual one.
struct RequestOptions {
    enum class Envelope {
        NeedsUser,
        AnyUser, ///< Without a session it goes out under user key 0.
        None,
    };
    /// Which codes get the link's own dialog (`ShowErrorPopup`) before the caller hears of them.
    enum class Dialogs { All, AccountErrors, None };
    /// For when no connection comes about.
    enum class NetworkPopup { Show, Hide };
    /// For a second request to this endpoint within half a second.
    enum class Repeats { Drop, Allow };
    /// For the body of an answer whose code is not 0.
    enum class FailedBody { Drop, Keep };

    /// For what the game asks by itself. A tap that asks for the same right after it is no repetition.
    static constexpr RequestOptions Silent(Dialogs dialogs = Dialogs::None) {
        return {.dialogs = dialogs, .networkPopup = NetworkPopup::Hide, .repeats = Repeats::Allow};
    }

    Envelope envelope = Envelope::NeedsUser;
    Dialogs dialogs = Dialogs::All;
    NetworkPopup networkPopup = NetworkPopup::Show;
    Repeats repeats = Repeats::Drop;
    FailedBody failedBody = FailedBody::Drop;
};

} // namespace game
