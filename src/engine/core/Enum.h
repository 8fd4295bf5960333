#pragma once

#include <optional>
#include <string_view>
#include <vector>

namespace engine {

/// The names and numbers of a `NAMED_ENUM`.
class EnumInfo {
public:
    struct Member {
        std::string_view name;
        int value;
    };

    EnumInfo(std::string_view name, std::string_view declaration);

    std::string_view Name() const { return mName; }
    const std::vector<Member>& Members() const { return mMembers; }
    std::vector<std::string_view> Names() const;
    /// By its exact name.
    std::optional<int> ValueOf(std::string_view name) const;
    /// Empty for a number that no member has.
    std::string_view NameOf(int value) const;

private:
    std::string_view mName;
    std::vector<Member> mMembers;
};

template <class E>
concept NamedEnum = requires(E value) { DescribeEnum(value); };

template <NamedEnum E> const EnumInfo& EnumOf() {
    return DescribeEnum(E{});
}

template <NamedEnum E> std::string_view EnumName(E value) {
    return EnumOf<E>().NameOf(static_cast<int>(value));
}

template <NamedEnum E> std::optional<E> ParseEnum(std::string_view name) {
    const std::optional<int> value = EnumOf<E>().ValueOf(name);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

} // namespace engine

/// An enum class that content can name: `NAMED_ENUM(Side, None = -1, Left, Right);`
/// Stands in a namespace; values, where given, are decimal numbers.
#define NAMED_ENUM(Name, ...)                                                                                          \
    enum class Name { __VA_ARGS__ };                                                                                   \
    inline const ::engine::EnumInfo& DescribeEnum(Name) {                                                              \
        static const ::engine::EnumInfo info(#Name, #__VA_ARGS__);                                                     \
        return info;                                                                                                   \
    }                                                                                                                  \
    static_assert(true)
