// Unpacks what the game needs before it has its packages. tools/content/packages/StartPack.cpp tells how it is packed.
Module.preRun.push(() => {
    addRunDependency('start pack');
    Module.startPack.then(pack => {
        let place = 0;
        const nextLine = () => {
            const end = pack.indexOf(10, place);
            const line = new TextDecoder().decode(pack.subarray(place, end));
            place = end + 1;
            return line;
        };
        const files = [];
        for (let line = nextLine(); line; line = nextLine()) files.push(line.split(' '));
        for (const [size, path] of files) {
            FS.mkdirTree(path.slice(0, path.lastIndexOf('/')));
            FS.writeFile(path, pack.subarray(place, place += Number(size)), { canOwn: true });
        }
        removeRunDependency('start pack');
    });
});
