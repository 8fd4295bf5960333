// The page's side of PictureDecoder.cpp. The browser decodes pictures beside the game.
const PagePictures = {
    next: 1,
    pictures: new Map(), // By number: a bitmap, null while it is decoded, or why it can't be.

    start(bytes) {
        const number = this.next++;
        this.pictures.set(number, null);
        createImageBitmap(new Blob([bytes]), { premultiplyAlpha: 'premultiply', colorSpaceConversion: 'none' }).then(
            bitmap => {
                if (this.pictures.has(number)) this.pictures.set(number, bitmap);
                else bitmap.close();
            },
            problem => this.pictures.has(number) && this.pictures.set(number, String(problem)));
        return number;
    },

    /// Into the texture that is bound.
    upload(number) {
        const picture = this.pictures.get(number);
        if (typeof picture === 'string') return false;
        GLctx.texSubImage2D(GLctx.TEXTURE_2D, 0, 0, 0, GLctx.RGBA, GLctx.UNSIGNED_BYTE, picture);
        return true;
    },

    drop(number) {
        const picture = this.pictures.get(number);
        if (picture && picture.close) picture.close();
        this.pictures.delete(number);
    },
};
