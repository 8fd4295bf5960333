#pragma once

#include <bitset>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Texture;

/// Dear ImGui wants all its letters on a sheet beforehand, and all of Korean would take a second to draw.
/// So the sheet begins with ASCII, and is made anew whenever other letters turn up.
class OverlayFont {
public:
    void Want(std::string_view text);
    bool LacksLetters() const { return mLacksLetters; }
    /// Between two of Dear ImGui's frames. Costs nothing while size and letters stay the same.
    void Prepare(float pixelSize);
    const Texture* Sheet() const { return mSheet.get(); }

private:
    std::string mFile;
    std::bitset<0x10000> mWanted;
    std::vector<uint16_t> mRanges{' ', '~', 0}; ///< First and last letter of each; 0 ends the list.
    bool mLacksLetters = false;
    float mPixelSize = 0;
    std::shared_ptr<Texture> mSheet;
};

} // namespace engine
