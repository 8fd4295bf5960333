#pragma once

#include "engine/core/Problem.h"

#include <fmt/core.h>

#include <memory>
#include <optional>

namespace engine {

/// Where an element or an attribute stands.
struct XmlPlace {
    std::shared_ptr<const std::string> file;
    int line = 0;

    /// Reports a `Problem` here.
    template <class... Args> void Complain(fmt::format_string<Args...> format, Args&&... args) const {
        Report({*file, line, fmt::vformat(format, fmt::make_format_args(args...))});
    }
};

struct XmlAttribute : XmlPlace {
    std::string name;
    std::string value;
};

struct XmlElement : XmlPlace {
    std::string name;
    std::vector<XmlAttribute> attributes;
    std::vector<XmlElement> children;

    const XmlAttribute* Find(std::string_view attribute) const;
    /// Complains of every attribute that is not one of these.
    void AllowOnly(const std::vector<std::string_view>& known) const;
};

/// What lies deeper is left out, with a complaint.
constexpr int kDeepestXml = 64;

/// The root element of a content file that holds only elements, attributes and comments. All mistakes are reported;
/// a text that is no XML has no root. Beyond the standard, the name of an attribute may hold brackets: `a[1]="2"`.
std::optional<XmlElement> ReadXml(std::string_view text, std::string file);

} // namespace engine
