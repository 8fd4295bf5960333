#pragma once

// For the `DESCRIBE` of a component that shows text, so that all of them are written alike in templates.

#include "engine/core/Describe.h"
#include "engine/text/Font.h"
#include "engine/text/TextFormat.h"

namespace engine {

/// Makes each member of the two records a field of the component itself.
/// For one whose own `size` is the box, the size of the letters is `fontSize`.
template <class T> void DescribeText(Description<T>& type, TextFormat T::* format, TextEffects T::* effects) {
    const auto field = [&]<class Record, class Value>(std::string_view name, Record T::* record,
                                                      Value Record::* value) {
        type.Field(name, std::bit_cast<Value T::*>(detail::OffsetOf(record) + detail::OffsetOf(value)));
    };
    if (T::Base::StaticType().FindField("size")) {
        field("fontSize", format, &TextFormat::size);
    } else {
        field("size", format, &TextFormat::size);
        field("box", format, &TextFormat::box);
    }
    field("role", format, &TextFormat::role);
    field("font", format, &TextFormat::font);
    field("align", format, &TextFormat::align);
    field("overflow", format, &TextFormat::overflow);
    field("spacing", format, &TextFormat::spacing);
    field("maxLines", format, &TextFormat::maxLines);
    field("markup", format, &TextFormat::markup);
    field("outline", effects, &TextEffects::outline);
    field("outlineColor", effects, &TextEffects::outlineColor);
    field("shadow", effects, &TextEffects::shadow);
    field("shadowColor", effects, &TextEffects::shadowColor);
}

} // namespace engine
