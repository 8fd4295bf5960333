#!/usr/bin/env bash
# Puts the page together that loft-server hands out to browsers, in build/phones/page: the program, the first content, and
# what stands in src/app/browser/. Each file's name gets a hash of what is in it, so that browsers may keep it for good.
# In content/ are the packages and films that this page asks for.
set -euo pipefail
project=$(cd "$(dirname "$0")/../.." && pwd)
page="$project/build/phones/page"
new=$(mktemp -d "$page.XXXX")
trap 'rm -rf "$new"' EXIT
chmod 755 "$new"

cp "$project"/build/phones/loft.{js,wasm} "$project"/src/app/browser/{index.html,manifest.json} "$new"
cp "$project/build/content/site/icon.png" "$new"
cp "$project/build/content/sound/bgm/calm.ogg" "$new/music.ogg"
mkdir "$new/content"
cp -r "$project"/build/content/{assetbundles,videoclips} "$new/content"
"$project/build/default/content-tool" start "$project/content" "$project/build/content" "$new"
sed -i "s/START_PACK_BYTES/$(stat -c %s "$new/start.pack")/; s/PROGRAM_BYTES/$(stat -c %s "$new/loft.wasm")/
    s/MUSIC_BYTES/$(stat -c %s "$new/music.ogg")/; s/LETTERS_PACK_BYTES/$(stat -c %s "$new/start_letters.pack")/
    " "$new/index.html"

cd "$new"
# Those that name others come after them.
for file in icon.png music.ogg manifest.json loft.wasm loft.js start.pack start_letters.pack; do
    hashed=${file%.*}.$(sha256sum "$file" | head -c 12).${file##*.}
    mv "$file" "$hashed"
    sed -i "s/\b${file/./\\.}\b/$hashed/g" index.html $(ls manifest.json loft.js 2>/dev/null)
done
# Over plain http browsers take only gzip. This tool's files are 4 % smaller than gzip's own, and take ten seconds: what has
# its old name has its old packed files too.
for file in $(ls -p | grep -v '\(/\|\.png\|\.ogg\)$'); do
    [ "$file" != index.html ] && cp "$page/$file".{gz,br} . 2>/dev/null || echo "$file"
done | xargs -P 0 -I {} sh -c 'zopfli --i1 {} && brotli --quality=9 --keep --force {}'

cd "$project"
rm -rf "$page"
mv "$new" "$page"
