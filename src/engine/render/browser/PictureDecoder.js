// The page's side of PictureDecoder.cpp. The browser decodes pictures beside the game.
const PagePictures = {
    next: 1,
    pictures: new Map(), // By number: a bitmap, null while it is decoded, or why it can't be.
    decoded: Promise.resolve(), // Ends with the last of those that have begun.

    /// A phone shows them smaller than they are, and is short of memory.
    scale() {
        const { width, height } = PageWindow.canvas;
        return Math.min(width, height) < 900 ? 0.75 : 1;
    },

    start(bytes, width, height) {
        const number = this.next++;
        this.pictures.set(number, null);
        const options = { premultiplyAlpha: 'premultiply', colorSpaceConversion: 'none' };
        if (this.scale() < 1) {
            options.resizeWidth = Math.ceil(width * this.scale());
            options.resizeHeight = Math.ceil(height * this.scale());
            options.resizeQuality = 'high';
        }
        const decoded = createImageBitmap(new Blob([bytes]), options).then(
            bitmap => {
                if (this.pictures.has(number)) this.pictures.set(number, bitmap);
                else bitmap.close();
            },
            problem => this.pictures.has(number) && this.pictures.set(number, String(problem)));
        this.decoded = Promise.all([this.decoded, decoded]).then(() => {});
        return number;
    },

    /// To the texture that is bound.
    upload(number) {
        const picture = this.pictures.get(number);
        if (typeof picture === 'string') return false;
        GLctx.texImage2D(GLctx.TEXTURE_2D, 0, GLctx.RGBA8, GLctx.RGBA, GLctx.UNSIGNED_BYTE, picture);
        return true;
    },

    drop(number) {
        const picture = this.pictures.get(number);
        if (picture && picture.close) picture.close();
        this.pictures.delete(number);
    },
};
