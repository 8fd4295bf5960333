// The page's side of System.cpp.
const PageSystem = {
    /// Browsers can take long to tell, so it is asked early, and anew only where the offset is another.
    timeZone() {
        const offset = new Date().getTimezoneOffset();
        if (offset !== this.offset) this.zone = Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';
        this.offset = offset;
        return this.zone;
    },

    /// Many browsers say only "ja": then it is the one where most speak that.
    countryOf(language) {
        try {
            return new Intl.Locale(language).maximize().region || '';
        } catch {
            return ''; // It was no language.
        }
    },

    /// Browsers open pages and copy only within a tap, of which the game hears a picture later. Most let that pass; where
    /// one doesn't, the next tap anywhere does it. `action` answers whether it was let.
    withinTap(action) {
        if (action()) return;
        const cover = document.createElement('div');
        cover.style = 'position: fixed; inset: 0; touch-action: none';
        cover.onclick = () => {
            cover.remove();
            action();
        };
        document.body.append(cover);
        setTimeout(() => cover.remove(), 5000);
    },

    openPage(address) {
        this.withinTap(() => {
            const page = window.open(address, '_blank');
            if (page) page.opener = null;
            return page !== null;
        });
    },

    share(text) {
        if (navigator.share) navigator.share({ text }).catch(() => {});
        else this.withinTap(() => this.copy(text));
    },

    /// The clipboard proper needs https.
    copy(text) {
        const field = document.createElement('textarea');
        field.value = text;
        field.readOnly = true; // Or a phone would show its keys.
        field.style = 'position: fixed; opacity: 0; user-select: text; -webkit-user-select: text';
        document.body.append(field);
        field.select();
        const isCopied = document.execCommand('copy');
        field.remove();
        return isCopied;
    },

    /// A browser that has taken the canvas away no longer tells.
    graphicsName() {
        const names = GLctx.getExtension('WEBGL_debug_renderer_info');
        return this.graphics ||= GLctx.getParameter(names ? names.UNMASKED_RENDERER_WEBGL : GLctx.RENDERER) || '';
    },
};
PageSystem.timeZone();
