/*
 * Decodes MessagePack into described records, and checks claimed lengths against the bytes that
 * are really there. `Tokens` cuts the input into whole values and heads of arrays and maps; once
 * it runs short, it yields nothing but broken tokens. `Reader` pulls these in order and lets the
 * kind in a type's description decide how one is stored, recursing into what is nested. The memory
 * and field budgets are shared by the whole read, and the first mistake ends it. The lookup of a
 * single member walks the same tokens but decodes no value.
 */
#include "engine/core/MessagePack.h"
#include "engine/core/MessagePackCodes.h"

#include <bit>
#include <cfloat>
#include <cmath>
#include <utility>

namespace engine {
namespace {

using namespace message_pack;

/// One byte can stand for a whole record, so the length of a list alone doesn't bound the memory that it takes.
constexpr size_t kMemoryForEachByte = 64;
constexpr size_t kMemoryForAnyInput = 1 << 20;
/// Nor does it bound the work of whoever writes those records out again. A field that is really there takes 3 bytes.
constexpr size_t kLeastBytesForField = 2;
constexpr size_t kFieldsForAnyInput = 1 << 14;

/// A whole value, or the head of an array or a map.
struct Token {
    // Broken ends the read. Unused is well formed but fits no field, so it can be skipped under an
    // unknown key.
    enum class Kind { Broken, Nil, Bool, Integer, Real, Text, Array, Map, Unused };

    Kind kind = Kind::Broken;
    int64_t number = 0; ///< The value, or how many elements or entries follow.
    double real = 0;
    std::string_view text;
};
using enum Token::Kind;

class Tokens {
public:
    explicit Tokens(std::string_view bytes) : mRest(bytes) {}

    std::string_view Rest() const { return mRest; }

    Token Next() {
        // At the end of the input Number(1) gives 0, which decodes as the integer 0; the flag then
        // turns that into a broken token.
        const Token token = Decode(static_cast<uint8_t>(Number(1)));
        return mIsCutShort ? Token{} : token;
    }

private:
    Token Decode(uint8_t code) {
        const auto among = [code](uint8_t first, size_t count) { return code >= first && code < first + count; };
        // Neighbouring codes double the width: 1 byte for the first of a group, 8 for the fourth.
        // Arrays and maps begin at 2 bytes, hence the factor in their branches.
        const auto widthFrom = [code](uint8_t first) { return size_t{1} << (code - first); };

        // The order of the branches down to nil matters, since each one leaves the higher codes to
        // the next. Here the byte is the number itself: 0xFF becomes -1.
        if (code < kMap.shortCode || code >= kSmallNegative) return {Integer, static_cast<int8_t>(code)};
        if (code < kArray.shortCode) return Head(Map, code - kMap.shortCode);
        if (code < kText.shortCode) return Head(Array, code - kArray.shortCode);
        if (code < kNil) return {.kind = Text, .text = Bytes(code - kText.shortCode)};
        if (code == kNil) return {Nil};
        if (code == kFalse || code == kTrue) return {Bool, code == kTrue};
        if (among(kUnsigned8, 4)) return Unsigned(Number(widthFrom(kUnsigned8)));
        if (among(kSigned8, 4)) return Signed(widthFrom(kSigned8));
        if (among(kText8, 3)) return {.kind = Text, .text = Bytes(Number(widthFrom(kText8)))};
        if (among(kArray.code16, 2)) return Head(Array, Number(2 * widthFrom(kArray.code16)));
        if (among(kMap.code16, 2)) return Head(Map, Number(2 * widthFrom(kMap.code16)));
        if (code == kFloat32) return {.kind = Real, .real = std::bit_cast<float>(static_cast<uint32_t>(Number(4)))};
        if (code == kFloat64) return {.kind = Real, .real = std::bit_cast<double>(Number(8))};
        if (among(kBinary8, 3)) return {.kind = Unused, .text = Bytes(Number(widthFrom(kBinary8)))};
        // The extra byte is the extension's own type, which its length doesn't count.
        if (among(kExtension8, 3)) return {.kind = Unused, .text = Bytes(1 + Number(widthFrom(kExtension8)))};
        if (among(kFixedExtension1, 5)) return {.kind = Unused, .text = Bytes(1 + widthFrom(kFixedExtension1))};
        return {};
    }

    /// Each element takes at least one byte, which exposes a length that is only claimed.
    Token Head(Token::Kind kind, uint64_t count) const {
        return count <= mRest.size() ? Token{kind, static_cast<int64_t>(count)} : Token{};
    }

    static Token Unsigned(uint64_t number) {
        // A number above the largest int64_t has been consumed all the same, so reading can go on
        // behind it if its key is unknown.
        return std::in_range<int64_t>(number) ? Token{Integer, static_cast<int64_t>(number)} : Token{Unused};
    }

    Token Signed(size_t width) {
        // Shifts the sign bit to the top, and the arithmetic shift back spreads it again: the
        // single byte 0xFE goes up by 56 bits and returns as -2.
        const size_t spareBits = 64 - 8 * width;
        return {Integer, static_cast<int64_t>(Number(width) << spareBits) >> spareBits};
    }

    uint64_t Number(size_t width) {
        uint64_t number = 0;
        for (const char byte : Bytes(width)) number = number << 8 | static_cast<uint8_t>(byte);
        return number;
    }

    std::string_view Bytes(uint64_t count) {
        // The flag is never reset, so a cut in the middle of a token spoils that token and those
        // after it. The view is then shorter than was asked for.
        mIsCutShort |= count > mRest.size();
        const std::string_view bytes = mRest.substr(0, count);
        mRest.remove_prefix(bytes.size());
        return bytes;
    }

    std::string_view mRest;
    bool mIsCutShort = false;
};

/// Each step answers false at the first mistake, which `mMistake` then names.
class Reader {
public:
    // Both budgets grow with the input: 1000 bytes allow 1 MiB plus 64,000 bytes of elements, and
    // 16,384 plus 500 fields.
    explicit Reader(std::string_view bytes)
        : mTokens(bytes),
          mMemoryLeft(kMemoryForAnyInput + kMemoryForEachByte * bytes.size()),
          mFieldsLeft(kFieldsForAnyInput + bytes.size() / kLeastBytesForField) {}

    Result<> ReadAll(const TypeInfo& type, void* record) {
        // The path was put together from the inside out while the calls returned, so a mistake in
        // `b` within `a` is reported as the type's name followed by .a.b.
        if (!ReadRecord(type, record, mTokens.Next(), 1)) return Fail("{}{}: {}.", type.name, mPath, mMistake);
        if (!mTokens.Rest().empty()) return Fail("{}: more bytes follow it.", type.name);
        return {};
    }

    std::string_view FindMember(std::string_view wanted) {
        const Token head = mTokens.Next();
        for (int64_t i = 0; head.kind == Map && i < head.number; ++i) {
            const Token key = mTokens.Next();
            // Begins at the value and, after the skip, drops what lies behind it. What remains is
            // a view of exactly that value, within the caller's bytes.
            std::string_view value = mTokens.Rest();
            if (key.kind != Text || !Skip(1)) break;
            value.remove_suffix(mTokens.Rest().size());
            // A skipped value has at least its code byte, so index 0 exists. Nil counts as
            // missing, and the search goes on to a later entry with the same key.
            if (key.text == wanted && static_cast<uint8_t>(value[0]) != kNil) return value;
        }
        return {};
    }

private:
    bool ReadValue(const ValueType& type, void* value, const Token& token, int depth) {
        if (depth > kMessagePackDepth) return Refuse("it is nested too deeply");
        if (token.kind == Nil) {
            if (type.clear) type.clear(value);
            return true;
        }
        switch (type.kind) {
        case ValueKind::Bool: return Expect(token, Bool) && type.setInteger(value, token.number);
        case ValueKind::Integer:
        case ValueKind::Enum:
            return Expect(token, Integer) && (type.setInteger(value, token.number) || Refuse("it is out of range"));
        case ValueKind::Real: return ReadReal(type, value, token);
        case ValueKind::Record: return ReadRecord(type.record(), value, token, depth);
        case ValueKind::List: return ReadList(type, value, token, depth);
        case ValueKind::Map: return ReadMap(type, value, token, depth);
        // The token is already taken from the input, so the same one goes on to the element. An
        // optional adds no depth.
        case ValueKind::Optional: return ReadValue(*type.element, Held(type, value), token, depth);
        default: return Expect(token, Text) && ((type.parse && type.parse(value, token.text)) || Refuse("it is unfit"));
        }
    }

    /// What is there already is read over, like any other field.
    static void* Held(const ValueType& type, void* optional) {
        const void* held = type.held(optional);
        return held ? const_cast<void*>(held) : type.fill(optional);
    }

    bool ReadReal(const ValueType& type, void* value, const Token& token) {
        // An integer is welcome too, since a whole number may be packed as one.
        if (token.kind != Integer && !Expect(token, Real)) return false;
        const double number = token.kind == Integer ? static_cast<double>(token.number) : token.real;
        // Where floats are stored, 1e39 or an infinity is refused; NaN compares false and passes.
        if (type.floatCount > 0 && std::abs(number) > FLT_MAX) return Refuse("it is out of range");
        type.setReal(value, number);
        return true;
    }

    bool ReadRecord(const TypeInfo& type, void* record, const Token& head, int depth) {
        if (!Expect(head, Map)) return false;
        size_t likely = 0; // Keys mostly come in the order of the fields.
        for (int64_t i = 0; i < head.number; ++i) {
            const Token key = mTokens.Next();
            if (!Expect(key, Text)) return false;
            const bool isLikely = likely < type.fields.size() && type.fields[likely].name == key.text;
            const Field* field = isLikely ? &type.fields[likely] : type.FindField(key.text);
            if (!field) {
                if (!Skip(depth + 1)) return false;
                continue;
            }
            // The next guess is the field after this one. An unknown key, such as a leading
            // "_type", leaves the guess alone, so the field behind it is still found at once. A
            // wrong guess costs a lookup by name, not correctness.
            likely = field - type.fields.data() + 1;
            if (!ReadValue(*field->type, field->In(record), mTokens.Next(), depth + 1)) {
                mPath = fmt::format(".{}{}", field->name, mPath);
                return false;
            }
        }
        return true;
    }

    bool ReadList(const ValueType& type, void* list, const Token& head, int depth) {
        if (!Expect(head, Array) || !TakeMemory(type, head)) return false;
        // Clearing before the resize yields fresh elements. Otherwise a nil or a missing key would
        // leave the content of an old element in place. The budget is charged earlier still,
        // before any memory is taken.
        type.clear(list);
        if (!type.resize(list, head.number)) return Refuse("it is too long");
        for (int64_t i = 0; i < head.number; ++i) {
            if (!ReadValue(*type.element, type.at(list, i), mTokens.Next(), depth + 1)) return false;
        }
        return true;
    }

    bool ReadMap(const ValueType& type, void* map, const Token& head, int depth) {
        if (!Expect(head, Map) || !TakeMemory(type, head)) return false;
        type.clear(map);
        for (int64_t i = 0; i < head.number; ++i) {
            const Token key = mTokens.Next();
            if (!Expect(key, Text)) return false;
            void* value = type.entry(map, key.text);
            if (!value) return Refuse("one of its keys is unfit");
            if (!ReadValue(*type.element, value, mTokens.Next(), depth + 1)) return false;
        }
        return true;
    }

    // Consumes one value with everything inside it. The depth limit bounds the recursion here as
    // it does for known fields.
    bool Skip(int depth) {
        if (depth > kMessagePackDepth) return Refuse("it is nested too deeply");
        const Token token = mTokens.Next();
        if (token.kind == Broken) return Refuse(kBroken);
        // An entry is a key and a value, so a map of 3 entries holds 6 values to skip.
        const int64_t inside = token.kind == Array ? token.number : token.kind == Map ? 2 * token.number : 0;
        for (int64_t i = 0; i < inside; ++i) {
            if (!Skip(depth + 1)) return false;
        }
        return true;
    }

    // What is spent isn't given back, so many small lists count like one long one. A message of
    // 1010 bytes may hold 1000 nils for a list of records with 20 fields: that needs 20,000 fields
    // where 16,889 are allowed, and is refused.
    bool TakeMemory(const ValueType& container, const Token& head) {
        const ValueType& element = *container.element;
        const size_t memory = element.size * head.number;
        const size_t fields = element.kind == ValueKind::Record ? element.record().fields.size() * head.number : 0;
        if (memory > mMemoryLeft || fields > mFieldsLeft) return Refuse("it is too long");
        mMemoryLeft -= memory;
        mFieldsLeft -= fields;
        return true;
    }

    bool Expect(const Token& token, Token::Kind kind) {
        return token.kind == kind || Refuse(token.kind == Broken ? kBroken : "it is of another type");
    }

    bool Refuse(std::string_view mistake) {
        mMistake = mistake;
        return false;
    }

    static constexpr std::string_view kBroken = "it is cut short, or no MessagePack";

    Tokens mTokens;
    size_t mMemoryLeft;
    size_t mFieldsLeft;
    std::string mPath;
    // Refers to string literals, so it stays valid after the calls that set it.
    std::string_view mMistake;
};

} // namespace

Result<> ReadMessagePack(const TypeInfo& type, void* record, std::string_view bytes) {
    return Reader(bytes).ReadAll(RequireWhole(type), record);
}

std::string_view FindPackedMember(std::string_view record, std::string_view key) {
    // What follows the found entry isn't looked at, so a mistake there goes unnoticed.
    return Reader(record).FindMember(key);
}

} // namespace engine
