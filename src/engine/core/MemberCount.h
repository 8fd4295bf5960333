#pragma once

#include <cstdlib>
#include <type_traits>
#include <utility>

namespace engine {
namespace detail {

template <size_t> struct Anything {
    template <class Member> operator Member() const { std::abort(); }
};

/// The most initialisers that the braces of a `T` take.
template <class T, size_t... Index> constexpr size_t CountInitialisers(std::index_sequence<Index...>) {
    if constexpr (!requires { T{Anything<0>{}, Anything<Index * 0>{}...}; }) return sizeof...(Index);
    else return CountInitialisers<T>(std::make_index_sequence<sizeof...(Index) + 1>{});
}

} // namespace detail

/// The data members that a described plain record declares itself, without those of its base.
template <class T> constexpr size_t CountOwnMembers() {
    constexpr size_t bases = std::is_void_v<typename T::Base> ? 0 : 1;
    return detail::CountInitialisers<T>(std::index_sequence<>{}) - bases;
}

} // namespace engine
