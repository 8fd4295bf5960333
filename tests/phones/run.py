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
    with Server() as server:
        os.environ['LOFT_ADDRESS'] = server.address  # For all that need no server of their own.
        tests = [test for test in all_tests() if wanted in test[0]]
        print(f'Tests to run: {len(tests)}', file=sys.stderr)
        with concurrent.futures.ThreadPoolExecutor(AT_ONCE) as pool:
            passed = list(pool.map(run, tests))
        # A busy machine without a graphics card can be too late for a browser. What fails alone is a fault.
        failed = [test for test, good in zip(tests, passed) if not good and not run(test)]
    print(f'{len(tests) - len(failed)} passed, {len(failed)} failed')
    return 0 if tests and not failed else 1


sys.exit(main(*sys.argv[1:]))
