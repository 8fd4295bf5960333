#include "content/packages/StartPack.h"

#include "content/Make.h"
#include "content/fonts/FontsStep.h"
#include "content/packages/Zip.h"
#include "engine/core/Text.h"
#include "engine/text/Unicode.h"
#include "game/packages/BundleManifest.h"
#include "game/packages/PackageList.h"
#include "game/tables/Language.h"

#include <set>

namespace content {
namespace {

using namespace engine;

/// Of content/, beside the packages.
constexpr std::array<std::string_view, 5> kWritten{"builtin", "materials", "shaders", "templates/common",
                                                   "templates/scenes"};

constexpr std::string_view kFontTable = "tables/font.csv";

/// What is typed, and shown in every language: also the box for letters that are still to come, the ⓒ of a licence, and
/// what many have in their names.
constexpr std::array<std::string_view, 3> kForAll{"20-ff", "2010-2027", "□ⓒ★☆♡♥♪"};
/// These come whole, so that Łukasz, Андрій and Γιώργος have their names at once, and friends can read them.
constexpr std::array<std::string_view, 2> kFontsOfNames{"quicksand", "inter"};
/// Has the languages' own names, from which a player chooses. Each font gets these letters, too.
constexpr std::string_view kLanguageNames = "tables/team_language.csv";

/// What most players' own names are written in, by the language's country code: the whole fonts come last.
const std::map<std::string_view, std::string_view> kLettersOfNames{
    {"kr", "김이박최정강조윤장임한오서신권황안송류홍전고문손양배백허유남심노하곽성차주우구민진지엄채원천방공현함변염여"
           "추도소석선설마길연위표명기반왕금옥육인맹제모탁국은준예호후훈건승혁환찬수재태규결율솔빈린아나다가미보람슬름"
           "철영희순자숙경종상광병혜란춘복동욱섭균식근형범"},
    {"jp", "佐藤鈴木高橋田中伊渡辺山本村小林加吉々口松井上斎清水崎森池阿部石川下島前岡長谷後近遠青坂斉福太西金子原野三"
           "浦竹内和菊地陽翔蓮湊蒼颯樹大悠真律朝結菜葵凛紬愛莉美咲花郎健一輔拓也優香彩直誠恵由裕奈穂沙織里絵理紀央翼海"
           "空音心春夏秋冬雪月明仁智正幸男雄夫文千代"},
    {"cn", "王李张刘陈杨黄赵吴周徐孙马朱胡郭何林高罗郑梁谢宋唐许韩邓冯曹彭曾肖田董潘袁蔡蒋余于杜叶程魏苏吕丁任卢姚沈钟"
           "姜崔谭陆范汪廖石金韦贾夏付方邹熊白孟秦邱侯江尹薛闫段雷龙黎史陶贺毛郝顾龚邵万伟芳娜秀英敏静丽强磊军洋勇艳杰"
           "娟涛明超兰霞平刚桂玲辉鹏飞华梅红玉春燕雪琴云莲建国文志斌波宁晶婷慧莹琳佳嘉琪瑶倩颖瑞凯浩宇轩欣怡梓涵雨泽诗"
           "一诺航思远晨曦子博俊豪睿萱妍雅若天乐安心语彤悦晓东海峰亮健成亚森阳旭昊然铭哲翔"},
    {"tw", "陳林黃張李王吳劉蔡楊許鄭謝郭洪曾邱廖賴周徐蘇葉莊呂江何蕭羅高潘簡朱鍾游彭詹胡施沈余盧梁趙顏柯翁魏孫戴范方宋"
           "鄧杜傅侯曹薛丁卓馬阮董唐溫藍蔣石古紀姚連馮歐程湯康姜汪田鄒尤巫鐘涂龔家豪淑芬志明俊傑建宏雅婷怡君詩涵宜蓁品"
           "睿柏翰承恩冠廷宗欣佳穎宥子晴美惠麗玲珍秀娟文雄華英慧萍雯琪瑜芳偉智信哲瑋銘凱鈞翔宇軒安樂心妤芸彤羽"},
};

/// As `CutFont` wants them.
std::set<std::string> LettersOf(std::string_view text) {
    std::set<std::string> letters;
    for (size_t offset = 0; offset < text.size();)
        letters.insert(fmt::format("{0:x}-{0:x}", static_cast<uint32_t>(ReadCodePoint(text, offset))));
    return letters;
}

/// Those that must show before all fonts are there.
std::vector<Path> TextsIn(const game::Language& language, const Path& sources, game::Letters mostLetters) {
    std::vector<Path> texts;
    // The game shows our web pages too, and the English ones where a language has none of its own.
    if (language.letters == game::Letters::Many && language.letters <= mostLetters) {
        const Path site = sources / "site";
        for (const Path& page : FilesBelow(site, ".html")) {
            if (page.parent_path() != site) continue;
            const Path own = site / language.countryCode / page.filename();
            texts.push_back(std::filesystem::exists(own) ? own : page);
        }
    }
    for (const std::string_view table : {"builtin/tables/text_system", "tables/text", "tables/text_server"}) {
        if (table.starts_with("builtin") || language.letters <= mostLetters)
            texts.push_back(sources / fmt::format("{}_{}.csv", table, language.countryCode));
    }
    return texts;
}

/// Of each font, the letters of the texts that it must show.
Result<std::map<std::string, std::set<std::string>>> LettersOfFonts(const Path& sources, game::Letters mostLetters) {
    const Result<std::string> table = ReadFile(sources / kFontTable);
    if (!table) return table.Why();
    std::map<std::string, std::set<std::string>> lettersOf;
    for (const game::Language& language : game::kLanguages) {
        std::set<std::string> letters;
        for (const Path& file : TextsIn(language, sources, mostLetters)) {
            const Result<std::string> text = ReadFile(file);
            if (!text) return text.Why();
            letters.merge(LettersOf(*text));
        }
        if (language.letters == game::Letters::Many && language.letters <= mostLetters)
            letters.merge(LettersOf(kLettersOfNames.at(language.countryCode)));
        for (const std::string_view row : Split(*table, '\n')) {
            if (!row.starts_with(fmt::format("{},", language.fontRow))) continue;
            for (const std::string_view font : Split(Trim(row), ','))
                lettersOf[std::string(font)].insert(letters.begin(), letters.end());
        }
    }
    return lettersOf;
}

Result<> PackFonts(const Path& sources, const Path& made, game::Letters letters, const TemporaryFolder& work,
                   const Path& zip) {
    Result<std::map<std::string, std::set<std::string>>> lettersOf = LettersOfFonts(sources, letters);
    if (!lettersOf) return lettersOf.Why();
    const Result<std::string> names = ReadFile(sources / kLanguageNames);
    if (!names) return names.Why();
    Entries entries{{"fonts/roles.txt", sources / "fonts/roles.txt"}};
    for (const Path& font : FilesBelow(made / "fonts", ".otf")) {
        std::set<std::string>& kept = (*lettersOf)[font.stem()];
        kept.insert(kForAll.begin(), kForAll.end());
        kept.merge(LettersOf(*names));
        if (std::ranges::count(kFontsOfNames, font.stem()) > 0) kept.insert("20-ffff");
        const Result<std::string> whole = ReadFile(font);
        const Result<std::string> cut =
            whole ? CutFont(*whole, "0", std::vector(kept.begin(), kept.end())) : whole.Why();
        if (!cut) return cut.Why();
        const Path& file = entries["fonts/" + font.filename().string()] = work / font.filename();
        if (Result<> written = WriteFile(file, *cut); !written) return written;
    }
    return Zip(entries, zip);
}

/// Under the paths at which a page's game looks for them.
Entries FirstFiles(const Path& sources, const Path& made) {
    Entries files;
    const auto add = [&files](std::string_view root, const Path& folder, const Path& file) {
        files[fmt::format("/data/{}/{}", root, file.lexically_relative(folder).generic_string())] = file;
    };
    for (const std::string_view folder : kWritten) {
        for (const Path& file : FilesBelow(sources / folder)) {
            if (file.extension() != ".md") add("written", sources, file);
        }
    }
    for (const std::string_view atlas : game::kBuiltInAtlases) {
        for (const Path& file : FilesBelow(made / "art")) {
            if (file.filename().string().starts_with(fmt::format("{}.", atlas))) add("made", made, file);
        }
    }
    for (const std::string_view sound : game::kBuiltInSounds) {
        if (sound != game::kBuiltInMusic) add("made", made, made / sound);
    }
    for (const std::string_view list : {"assetbundles", "videoclips"})
        add("made", made, made / list / game::BundleManifest::kFileName);
    return files;
}

} // namespace

Result<> WriteStartPack(const Path& sources, const Path& made, const Path& file, game::Letters letters) {
    const TemporaryFolder work;
    Entries files = FirstFiles(sources, made);
    const Path& fonts = files["/data/made/assetbundles/fonts"] = work / "fonts.zip";
    if (Result<> packed = PackFonts(sources, made, letters, work, fonts); !packed) return packed;
    const Path& tables = files["/data/made/assetbundles/tables"] = work / "tables.zip";
    if (Result<> packed = Zip({{std::string(kFontTable), sources / kFontTable}}, tables); !packed) return packed;

    std::string list;
    std::string bytes;
    for (const auto& [path, source] : files) {
        const Result<std::string> content = ReadFile(source);
        if (!content) return content.Why();
        list += fmt::format("{} {}\n", content->size(), path);
        bytes += *content;
    }
    return WriteFile(file, list + "\n" + bytes);
}

} // namespace content
