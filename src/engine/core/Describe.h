#pragma once

// One description per type serves templates, animation tracks, calls by name, tables and files.
// The header says `COMPONENT(Door, Component);` (or `DESCRIBED(Price);` in a plain record); the source file says
//
//     DESCRIBE(Door) {
//         FIELD(mHinge);                        // known to content as "mHinge"
//         type.Field("speed", &Door::mSpeed);   // ... or under a name of its own
//         OPERATION(Open);
//     }
//
// and from then on `<Door speed="2"/>` works. Only source files include this.

#include "engine/core/MemberCount.h"
#include "engine/core/ValueTypes.h"

namespace engine {
namespace detail {

/// A pointer to a data member is its offset, on every platform that our compiler serves.
template <class Owner, class Value> ptrdiff_t OffsetOf(Value Owner::* member) {
    return std::bit_cast<ptrdiff_t>(member);
}

float NumberIn(const Argument& argument);
int IntegerIn(const Argument& argument);
std::string TextIn(const Argument& argument);

struct TypeRegistration {
    TypeRegistration(std::string_view name, const TypeInfo& (*type)());
};

} // namespace detail

template <class T> class Description {
public:
    static TypeInfo Build(std::string_view name) {
        Description description;
        description.mType.name = name;
        if constexpr (!std::is_void_v<typename T::Base>) description.template Inherit<typename T::Base>();
        if constexpr (std::default_initializable<T> && requires { T::template Make<T>(); }) {
            description.mType.make = []() -> std::unique_ptr<Referable> { return T::template Make<T>(); };
        }
        T::Describe(description);
        description.mType.isWhole = description.IsWhole();
        return std::move(description.mType);
    }

    template <class Owner, class Value> engine::Field& Field(std::string_view name, Value Owner::* member) {
        ASSERT(!mType.FindField(name));
        return mType.fields.emplace_back(engine::Field{name, &kValueType<Value>, detail::OffsetOf<T, Value>(member)});
    }

    /// A member of a stored or sent record that is left out on purpose.
    template <class Value> void NotStored(Value T::*) { ++mNotStored; }

    /// A member function without a parameter, or with one number, bool, enum or text.
    template <class Owner, class Answer, class... Parameter>
    void Operation(std::string_view name, Answer (Owner::*method)(Parameter...)) {
        static_assert(sizeof...(Parameter) <= 1, "an operation takes at most one argument");
        std::erase_if(mType.operations, [name](const engine::Operation& inherited) { return inherited.name == name; });
        const auto call = [method](Referable& target, [[maybe_unused]] const Argument& argument) {
            (static_cast<T&>(target).*method)(Convert<std::decay_t<Parameter>>(argument)...);
        };
        mType.operations.push_back({name, TakesOf<std::decay_t<Parameter>...>(), call});
    }

private:
    bool IsWhole() const {
        if constexpr (std::is_aggregate_v<T>) {
            if (mType.base && !mType.base->isWhole) return false;
            const size_t inherited = mType.base ? mType.base->fields.size() : 0;
            return mType.fields.size() - inherited + mNotStored == CountOwnMembers<T>();
        }
        return false;
    }

    template <class Base> void Inherit() {
        const ptrdiff_t baseOffset = detail::OffsetOf<T, char>(std::bit_cast<char Base::*>(ptrdiff_t{0}));
        // Components are handed around as `Component*`, from which their fields are found.
        ASSERT(baseOffset == 0 || !std::derived_from<T, Referable>);
        mType.base = &Base::StaticType();
        mType.fields = Base::StaticType().fields;
        mType.operations = Base::StaticType().operations;
        for (engine::Field& field : mType.fields) field.offset += baseOffset;
    }

    template <class Parameter = void> static constexpr Operation::Takes TakesOf() {
        if (std::is_void_v<Parameter>) return Operation::Takes::Nothing;
        if (std::floating_point<Parameter>) return Operation::Takes::Float;
        return std::is_scalar_v<Parameter> ? Operation::Takes::Int : Operation::Takes::Text;
    }

    template <class Parameter> static auto Convert(const Argument& argument) {
        if constexpr (std::floating_point<Parameter>) return detail::NumberIn(argument);
        else if constexpr (std::is_scalar_v<Parameter>) return static_cast<Parameter>(detail::IntegerIn(argument));
        else return detail::TextIn(argument);
    }

    TypeInfo mType;
    size_t mNotStored = 0;
};

} // namespace engine

#define DESCRIBE(Name)                                                                                                 \
    const ::engine::TypeInfo& Name::StaticType() {                                                                     \
        static const ::engine::TypeInfo info = ::engine::Description<Name>::Build(#Name);                              \
        return info;                                                                                                   \
    }                                                                                                                  \
    static const ::engine::detail::TypeRegistration k##Name##Registration(#Name, Name::StaticType);                    \
    void Name::Describe([[maybe_unused]] ::engine::Description<Name>& type)

#define FIELD(member) type.Field(#member, &Self::member)
#define NOT_STORED(member) type.NotStored(&Self::member)
#define OPERATION(method) type.Operation(#method, &Self::method)
