/*
 * Appends described records to a string as MessagePack. `Writer` walks the fields in the order of
 * their description, and picks an encoding by each value's kind, recursing into records, lists,
 * maps and optionals. Everything goes through `Claim`, which grows the string ahead of need, and
 * the destructor cuts off the surplus. So the string is fit for use only when the writer has
 * ended.
 */
#include "engine/core/MessagePack.h"
#include "engine/core/MessagePackCodes.h"

#include <bit>
#include <cstring>
#include <utility>

namespace engine {
namespace {

using namespace message_pack;

class Writer {
public:
    Writer(std::string& bytes, TypeTags tags) : mBytes(bytes), mUsed(bytes.size()), mTags(tags) {}
    ~Writer() { mBytes.resize(mUsed); }

    void WriteRecord(const TypeInfo& type, const void* record) {
        // The head states the number of entries before they come, so the tag has to be counted in.
        WriteLength(kMap, type.fields.size() + (mTags == TypeTags::Write ? 1 : 0));
        if (mTags == TypeTags::Write) {
            WriteText("_type");
            WriteText(type.name);
        }
        for (const Field& field : type.fields) {
            WriteText(field.name);
            WriteValue(*field.type, field.In(record));
        }
    }

    void WritePackedMember(std::string_view key, std::string_view value) {
        WriteText(key);
        if (value.empty()) Put(kNil);
        else std::memcpy(Claim(value.size()), value.data(), value.size());
    }

private:
    void WriteValue(const ValueType& type, const void* value) {
        switch (type.kind) {
        case ValueKind::Bool: return Put(type.getInteger(value) ? kTrue : kFalse);
        case ValueKind::Integer:
        case ValueKind::Enum: return WriteInteger(type.getInteger(value));
        // Floats are widened to 8 bytes as well.
        case ValueKind::Real: return Put(kFloat64, std::bit_cast<uint64_t>(type.getReal(value)), 8);
        case ValueKind::Text: return WriteText(*static_cast<const std::string*>(value));
        case ValueKind::Record: return WriteRecord(type.record(), value);
        case ValueKind::List: return WriteList(type, value);
        case ValueKind::Map: return WriteMap(type, value);
        case ValueKind::Optional:
            if (const void* held = type.held(value)) return WriteValue(*type.element, held);
            return Put(kNil);
        default: return type.print ? WriteText(type.print(value)) : Put(kNil);
        }
    }

    void WriteList(const ValueType& type, const void* list) {
        const size_t count = type.count(list);
        WriteLength(kArray, count);
        // `at` wants a mutable list, but the element is only read here.
        for (size_t i = 0; i < count; ++i) WriteValue(*type.element, type.at(const_cast<void*>(list), i));
    }

    void WriteMap(const ValueType& type, const void* map) {
        WriteLength(kMap, type.count(map));
        type.forEach(map, [this, &type](std::string_view key, const void* value) {
            WriteText(key);
            WriteValue(*type.element, value);
        });
    }

    void WriteInteger(int64_t number) {
        const auto bits = static_cast<uint64_t>(number);
        // From the shortest form to the longest, so the first that fits wins. -5 is the single
        // byte 0xFB, 200 takes a code and 1 byte, 300 a code and 2. Positive numbers have left the
        // chain before the signed forms are tried.
        if (number >= -32 && number < 128) Put(static_cast<uint8_t>(bits));
        else if (std::in_range<uint8_t>(number)) Put(kUnsigned8, bits, 1);
        else if (std::in_range<uint16_t>(number)) Put(kUnsigned8 + 1, bits, 2);
        else if (std::in_range<uint32_t>(number)) Put(kUnsigned8 + 2, bits, 4);
        else if (number > 0) Put(kUnsigned8 + 3, bits, 8);
        else if (std::in_range<int8_t>(number)) Put(kSigned8, bits, 1);
        else if (std::in_range<int16_t>(number)) Put(kSigned8 + 1, bits, 2);
        else if (std::in_range<int32_t>(number)) Put(kSigned8 + 2, bits, 4);
        else Put(kSigned8 + 3, bits, 8);
    }

    void WriteText(std::string_view text) {
        // Texts have a form with a 1-byte length, which arrays and maps lack, so it is handled
        // here and not in `WriteLength`.
        if (text.size() > kText.longestShort && text.size() <= UINT8_MAX) Put(kText8, text.size(), 1);
        else WriteLength(kText, text.size());
        // An empty view may have a null pointer, which memcpy must not get even for zero bytes.
        if (!text.empty()) std::memcpy(Claim(text.size()), text.data(), text.size());
    }

    void WriteLength(const Family& family, size_t length) {
        if (length <= family.longestShort) Put(static_cast<uint8_t>(family.shortCode + length));
        else if (length <= UINT16_MAX) Put(family.code16, length, 2);
        else Put(family.code16 + 1, length, 4);
    }

    /// A code, and the lowest `width` bytes of a number, the highest of them first.
    void Put(uint8_t code, uint64_t number = 0, int width = 0) {
        char* to = Claim(1 + width);
        *to++ = static_cast<char>(code);
        // 300 in 2 bytes goes out as 1, then 44. With width 0 the shift starts at -8 and the code
        // stands alone.
        for (int shift = 8 * (width - 1); shift >= 0; shift -= 8) *to++ = static_cast<char>(number >> shift);
    }

    char* Claim(size_t count) {
        // Growing to more than double keeps reallocations rare. It may move the string, so a
        // claimed pointer holds only until the next claim.
        if (mUsed + count > mBytes.size()) [[unlikely]]
            mBytes.resize(2 * mUsed + count + 128);
        return mBytes.data() + std::exchange(mUsed, mUsed + count);
    }

    std::string& mBytes; ///< Longer than what is written, until the writer ends.
    size_t mUsed;
    TypeTags mTags;
};

} // namespace

void WriteMessagePack(const TypeInfo& type, const void* record, TypeTags tags, std::string& bytes) {
    Writer(bytes, tags).WriteRecord(RequireWhole(type), record);
}

std::string WithPackedMember(std::string record, std::string_view key, std::string_view value) {
    // The subtraction wraps around for a first byte below the map codes, so one comparison rejects
    // both what is no short map and a full one. Adding 1 to a full one would turn its head into
    // that of an array.
    ASSERT(static_cast<uint8_t>(record.at(0) - kMap.shortCode) < kMap.longestShort);
    ++record[0];
    // A temporary, so that its destructor trims the string before the return. A named writer would
    // still be alive when `record` is moved out, surplus included.
    Writer(record, TypeTags::Omit).WritePackedMember(key, value);
    return record;
}

} // namespace engine
