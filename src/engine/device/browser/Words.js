// What the page itself says, because the game can't.
const PageWords = {
    noPictures: {
        en: 'This browser can’t show the game. Please update it, or try another one.',
        ko: '이 브라우저에서는 게임을 표시할 수 없어요. 업데이트하거나 다른 브라우저를 써 주세요.',
        ja: 'このブラウザではゲームを表示できません。更新するか、別のブラウザをお試しください。',
        zh: '此浏览器无法显示游戏。请更新，或换一个浏览器。',
        'zh-TW': '這個瀏覽器無法顯示遊戲。請更新，或換一個瀏覽器。',
        es: 'Este navegador no puede mostrar el juego. Actualízalo o prueba con otro.',
        pt: 'Este navegador não consegue mostrar o jogo. Atualize-o ou tente outro.',
    },
    shortOfMemory: {
        en: 'Your phone is short of memory. Close some apps, then tap here.',
        ko: '휴대폰의 메모리가 부족해요. 다른 앱을 닫고 여기를 눌러 주세요.',
        ja: 'スマホのメモリが足りません。ほかのアプリを閉じてから、ここをタップしてください。',
        zh: '手机内存不足。请关闭一些应用，然后点按这里。',
        'zh-TW': '手機記憶體不足。請關閉一些應用程式，然後點按這裡。',
        es: 'A tu teléfono le falta memoria. Cierra algunas aplicaciones y toca aquí.',
        pt: 'Seu celular está com pouca memória. Feche alguns aplicativos e toque aqui.',
    },

    /// In the browser's language.
    in(texts) {
        const language = navigator.language || 'en';
        const isTaiwanese = /^zh-(TW|HK|MO|Hant)/i.test(language);
        return texts[isTaiwanese ? 'zh-TW' : language.slice(0, 2)] || texts.en;
    },
};
