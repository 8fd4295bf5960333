"""./test phones [NAME]: runs the tests of the page, or those whose name holds NAME."""
import concurrent.futures
import importlib
import os
import pathlib
import sys
import time
import traceback

from server import Server

AT_ONCE = 3  # Without a graphics card each page takes two cores.


def all_tests():
    for file in sorted(pathlib.Path(__file__).parent.glob('*.py')):
        if file.stem == 'run':
            continue
        module = importlib.import_module(file.stem)
        for name, value in vars(module).items():
            if name.startswith('test_') and value.__module__ == file.stem:
                yield f'{file.stem}.{name[len("test_"):]}', value


def run(test):
    name, play = test
    begun = time.time()
    try:
        play()
        print(f'passed {name} ({time.time() - begun:.0f} s)', flush=True)
        return True
    except Exception:
        print(f'{traceback.format_exc()}FAILED {name}', flush=True)
        return False


def main(wanted=''):
    with Server() as server, concurrent.futures.ThreadPoolExecutor(AT_ONCE) as pool:
        os.environ['LOFT_ADDRESS'] = server.address  # For all that need no server of their own.
        outcomes = list(pool.map(run, [test for test in all_tests() if wanted in test[0]]))
    print(f'{sum(outcomes)} passed, {outcomes.count(False)} failed')
    return 0 if outcomes and all(outcomes) else 1


sys.exit(main(*sys.argv[1:]))
