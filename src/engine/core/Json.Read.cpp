/*
 * Reads JSON straight into described objects, without building a tree first. Boost's parser calls
 * a handler for each piece of the text; the handler keeps a stack of the objects and arrays that
 * are open, works out which field or entry the next value belongs to, and writes it there through
 * the functions of its type. The same stack yields the path of a mistake, which is returned with
 * its line. What was filled in before a mistake stays filled in.
 */
#include "engine/core/Json.h"
#include "engine/core/ValueTypes.h"

#include <boost/json/basic_parser_impl.hpp>

namespace engine {
namespace {

namespace json = boost::json;

// The parser refuses deeper nesting, which also bounds the stack of open objects and arrays.
constexpr size_t kDeepest = 32;

/// Where a value goes. Without a type it is passed over.
struct Target {
    const ValueType* type = nullptr;
    void* value = nullptr;
    /// Set for a record. The outermost one may have no other type.
    const TypeInfo* record = nullptr;
};

/// An object or array that has begun and not yet ended.
struct Open {
    Target target;
    // In an object, the place for the value of the latest key; without a type if that value is
    // passed over.
    Target member;
    std::string key;
    // Entries begun so far in a list that is being filled. It stays zero in objects and in arrays
    // that are passed over.
    size_t count = 0;
};

std::string_view Wanted(const ValueType& type) {
    switch (type.kind) {
    case ValueKind::Bool: return "true or false";
    case ValueKind::Integer: return "a whole number";
    case ValueKind::Real: return "a number";
    case ValueKind::List: return "a list";
    case ValueKind::Map:
    case ValueKind::Record:
    case ValueKind::Floats: return "an object";
    default: return "a text";
    }
}

/// Puts each value in its field as the parser meets it, so that a mistake is known by its place in the text.
class Filler {
public:
    // The parser demands these limits of its handler. Beyond them it stops with an error of its
    // own, and Mistake stays empty.
    static constexpr size_t max_object_size = 1 << 16;
    static constexpr size_t max_array_size = 1 << 20;
    static constexpr size_t max_string_size = 1 << 24;
    static constexpr size_t max_key_size = max_string_size; // A map may have any text as its key.

    Filler(Target outermost, UnknownMembers unknown) : mOutermost(outermost), mUnknown(unknown) {}

    /// Empty when the text itself is no JSON.
    const std::string& Mistake() const { return mMistake; }

    // The parser's own names.
    using Error = json::error_code;
    using Text = json::string_view;
    bool on_document_begin(Error&) { return true; }
    bool on_document_end(Error&) { return true; }
    // A false returned to the parser stops it, and the error must be set by then; Check does both.
    bool on_object_begin(Error& error) { return Check(BeginObject(), error); }
    bool on_object_end(size_t, Error&) { return End(); }
    bool on_array_begin(Error& error) { return Check(BeginArray(), error); }
    bool on_array_end(size_t, Error&) { return End(); }
    bool on_key_part(Text part, size_t, Error&) { return Gather(part); }
    bool on_key(Text last, size_t, Error& error) { return Check(TakeKey(Whole(last)), error); }
    bool on_string_part(Text part, size_t, Error&) { return Gather(part); }
    bool on_string(Text last, size_t, Error& error) { return Check(TakeText(Whole(last)), error); }
    bool on_number_part(Text, Error&) { return true; }
    bool on_int64(int64_t number, Text, Error& error) { return Check(TakeInteger(number), error); }
    // The parser comes here just with numbers too large for int64_t, so they are treated as reals.
    bool on_uint64(uint64_t number, Text, Error& error) { return Check(TakeReal(static_cast<double>(number)), error); }
    bool on_double(double number, Text, Error& error) { return Check(TakeReal(number), error); }
    bool on_bool(bool flag, Error& error) { return Check(TakeBool(flag), error); }
    bool on_null(Error& error) { return Check(TakeNull(), error); }
    // Comments are off in the options, but the parser needs these two in order to compile.
    bool on_comment_part(Text, Error&) { return true; }
    bool on_comment(Text, Error&) { return true; }

private:
    bool End() {
        mOpen.pop_back();
        return true;
    }

    // The parser may deliver a key or text in parts. They wait here until Whole adds the last one
    // and empties mText for the next.
    bool Gather(Text part) {
        mText += part;
        return true;
    }

    std::string Whole(Text last) { return std::exchange(mText, {}).append(last.data(), last.size()); }

    bool Check(const Result<>& done, Error& error) {
        if (done) return true;
        // A wrong value for mIcon in the third entry of mItems gives "mItems[2].mIcon": the outer
        // object adds its key, the list its count less one, and the inner object its key after a
        // dot.
        std::string path;
        for (const Open& open : mOpen) {
            if (open.count > 0) path += fmt::format("[{}]", open.count - 1);
            else if (!open.key.empty()) path += (path.empty() ? "" : ".") + open.key;
        }
        mMistake = path.empty() ? done.Reason() : fmt::format("{}: {}", path, done.Reason());
        // This code just stops the parser; Read prefers the text in mMistake to it.
        error = json::error::syntax;
        return false;
    }

    /// Where a value that is not null goes.
    Result<Target> Next() {
        // An optional is filled first, and the value then goes into what it holds.
        const Result<Target> place = NextPlace();
        if (!place || !place->type || place->type->kind != ValueKind::Optional) return place;
        return Target{place->type->element, place->type->fill(place->value)};
    }

    // Call it once for each value, null included: in a list it appends the entry, so a second call
    // would leave a gap.
    Result<Target> NextPlace() {
        if (mOpen.empty() && !mOutermost.type) return Fail("this must be an object.");
        if (mOpen.empty()) return mOutermost;
        Open& open = mOpen.back();
        const ValueType* list = open.target.type;
        // An array that is passed over has no type and an empty member, so its entries are passed
        // over too.
        if (!list || list->kind != ValueKind::List) return open.member;
        // The count goes up even if resize refuses, so the path names the entry that was too many.
        // The address is taken after the resize, which may move the entries.
        if (!list->resize(open.target.value, ++open.count)) return Fail("the list is too long.");
        return Target{list->element, list->at(open.target.value, open.count - 1)};
    }

    // A value that is passed over counts as done, without a call of write.
    template <class Write> Result<> Take(Write write) {
        const Result<Target> target = Next();
        if (!target) return target.Why();
        return target->type ? write(*target->type, target->value) : Result<>();
    }

    static Failure Misfit(const ValueType& type) { return Fail("this must be {}.", Wanted(type)); }

    Result<> BeginObject() {
        // The outermost target may be a bare record without a type, which Next would refuse.
        Result<Target> target = mOpen.empty() ? mOutermost : Next();
        if (!target) return target.Why();
        if (const ValueType* type = target->type) {
            if (type->kind == ValueKind::Record) target->record = &type->record();
            else if (type->kind == ValueKind::Map) type->clear(target->value);
            else if (type->kind != ValueKind::Floats) return Misfit(*type);
        }
        mOpen.push_back({*target});
        return {};
    }

    Result<> BeginArray() {
        const Result<Target> target = Next();
        if (!target) return target.Why();
        if (const ValueType* type = target->type) {
            if (type->kind != ValueKind::List) return Misfit(*type);
            // Emptied first, so that the entries of the text replace the old ones; NextPlace then
            // adds them one by one.
            type->resize(target->value, 0);
        }
        mOpen.push_back({*target});
        return {};
    }

    Result<> TakeKey(std::string key) {
        Open& open = mOpen.back();
        open.key = std::move(key);
        // Otherwise the value of an unknown key would land in the member before it.
        open.member = {};
        const ValueType* type = open.target.type;
        // Inside an object that is passed over, keys are not checked, even if unknown members are
        // mistakes elsewhere.
        if (!open.target.value) return {};

        // The type is null just for a bare outermost record. Then record is set, and the branches
        // that use the type are not reached.
        const TypeInfo* record = open.target.record;
        if (record) {
            if (const Field* field = record->FindField(open.key))
                open.member = {field->type, field->In(open.target.value)};
        } else if (type->kind == ValueKind::Map) {
            open.member = {type->element, type->entry(open.target.value, open.key)};
            if (!open.member.value) return Fail("this is no key of that map.");
        } else if (const size_t axis = std::string_view("xyzw").find(open.key);
                   open.key.size() == 1 && std::cmp_less(axis, type->floatCount)) {
            // With three floats, "z" is found at 2 and fits, while "w" at 3 does not. The length
            // check keeps out the empty key, found at 0, and keys such as "xy".
            open.member = {&kValueType<float>, static_cast<float*>(open.target.value) + axis};
        }
        if (open.member.type || mUnknown == UnknownMembers::Ignore) return {};
        return Fail("there is no such member.{}", record ? DidYouMean(open.key, record->FieldNames()) : "");
    }

    Result<> TakeNull() {
        // Not Next, which would fill the very optional that null is to clear. Other types keep the
        // value they have.
        const Result<Target> place = NextPlace();
        if (!place) return place.Why();
        if (place->type && place->type->kind == ValueKind::Optional) place->type->clear(place->value);
        return {};
    }

    Result<> TakeText(const std::string& text) {
        return Take([&](const ValueType& type, void* value) -> Result<> {
            // These kinds may have a parse function as well, but in JSON a quoted "5" is no
            // number.
            const bool isPlain = type.kind == ValueKind::Bool || type.kind == ValueKind::Integer ||
                                 type.kind == ValueKind::Real || type.kind == ValueKind::List;
            return type.parse && !isPlain ? type.parse(value, text) : Misfit(type);
        });
    }

    Result<> TakeInteger(int64_t number) {
        return Take([&](const ValueType& type, void* value) -> Result<> {
            // A whole number such as 2 is also good for a real field.
            if (type.setReal) return SetReal(type, value, static_cast<double>(number));
            // A bool is set through setInteger too, so without this check 1 would pass for true.
            if (!type.setInteger || type.kind == ValueKind::Bool) return Misfit(type);
            if (!type.setInteger(value, number)) return Fail("{} is out of range.", number);
            return {};
        });
    }

    Result<> TakeReal(double number) {
        return Take([&](const ValueType& type, void* value) -> Result<> {
            return type.setReal ? SetReal(type, value, number) : Misfit(type);
        });
    }

    static Result<> SetReal(const ValueType& type, void* value, double number) {
        // 1e39 fits a double but would overflow a float, so types made of floats have the smaller
        // limit.
        const double largest =
            type.floatCount > 0 ? std::numeric_limits<float>::max() : std::numeric_limits<double>::max();
        // The parser makes no number of "0e400".
        if (std::isnan(number) || std::abs(number) > largest) return Fail("{} is out of range.", number);
        type.setReal(value, number);
        return {};
    }

    Result<> TakeBool(bool flag) {
        return Take([&](const ValueType& type, void* value) -> Result<> {
            if (type.kind != ValueKind::Bool) return Misfit(type);
            type.setInteger(value, flag);
            return {};
        });
    }

    Target mOutermost;
    UnknownMembers mUnknown;
    // Outermost first; the last one is where the next value belongs.
    std::vector<Open> mOpen;
    std::string mText;
    std::string mMistake;
};

std::optional<Problem> Read(Target outermost, std::string_view text, std::string_view file, UnknownMembers unknown) {
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    // The parser would take the mark for a syntax error.
    if (text.starts_with(kByteOrderMark)) text.remove_prefix(kByteOrderMark.size());

    json::parse_options options;
    options.max_depth = kDeepest;
    json::basic_parser<Filler> parser(options, outermost, unknown);
    json::error_code error;
    // False says that no more text follows, so an unfinished one is an error. An empty view may
    // have a null pointer, hence the "".
    const size_t read = parser.write_some(false, text.empty() ? "" : text.data(), text.size(), error);
    // The parser stops after one whole value without complaint, so for "{} {}" the leftover shows
    // just in the number of characters read.
    if (!error && read < text.size()) error = json::error::extra_data;
    if (!error) return std::nullopt;

    const std::string& mistake = parser.handler().Mistake();
    return Problem{std::string(file), LineAt(text, read),
                   mistake.empty() ? fmt::format("this is no JSON: {}.", error.message()) : mistake};
}

} // namespace

std::optional<Problem> ReadJson(const TypeInfo& type, void* record, std::string_view text, std::string_view file,
                                UnknownMembers unknown) {
    // With no type but a record, anything other than an object is refused at the outermost level.
    return Read({nullptr, record, &type}, text, file, unknown);
}

std::optional<Problem> ReadJson(const ValueType& type, void* value, std::string_view text, std::string_view file,
                                UnknownMembers unknown) {
    return Read({&type, value}, text, file, unknown);
}

} // namespace engine
