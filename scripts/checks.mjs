import { copyFileSync, existsSync, mkdirSync, readFileSync, renameSync, rmSync } from 'node:fs';
import { relative, sep } from 'node:path';
import { contentBehind, digest, projectFiles, readPassed, sharedCache } from './passed.mjs';
import { root, runTool } from './run.mjs';

const TYPES = `${root}.cache/types.tsbuildinfo`;
const SHARED_TYPES = `${sharedCache}types.tsbuildinfo`;

/** Begins with what another working copy knew; the compiler compares the contents by itself. */
async function compile() {
  if (!existsSync(TYPES) && existsSync(SHARED_TYPES)) copyFileSync(SHARED_TYPES, TYPES);
  const result = await runTool('native-typescript/bin/tsc', [], { quiet: true });
  if (!result.code && TYPES !== SHARED_TYPES) {
    copyFileSync(TYPES, `${SHARED_TYPES}.${process.pid}`);
    renameSync(`${SHARED_TYPES}.${process.pid}`, SHARED_TYPES);
  }
  return result;
}

export const UNIT_REPORT = `${root}.cache/reports/unit.json`;

async function runTests(tests) {
  rmSync(UNIT_REPORT, { force: true });
  const reporters = ['--reporter=minimal', '--reporter=json', `--outputFile=${UNIT_REPORT}`];
  const result = await runTool('vitest/vitest.mjs', ['run', ...reporters, ...tests], { quiet: true });
  if (!existsSync(UNIT_REPORT)) return result;
  const files = JSON.parse(readFileSync(UNIT_REPORT, 'utf8')).testResults;
  for (const { name, assertionResults } of files) {
    for (const { status, title, failureMessages } of assertionResults)
      if (status === 'passed' && failureMessages.length)
        console.log(`Passed at the second try: ${relative(root, name)} › ${title}`);
  }
  if (!result.code) return result;
  const good = files.filter(({ status }) => status === 'passed').map(({ name }) => relative(root, name));
  // An error outside of all tests may belong to any of them.
  return { ...result, good: good.length < files.length ? good : [] };
}

/** A tool that ends with 1 has looked at every file and names those at fault. */
async function checkFiles(files, tool, ...options) {
  const result = await runTool(tool, [...options, ...files], { quiet: true });
  const named = result.output.replaceAll(sep, '/');
  return { ...result, good: result.code === 1 ? files.filter(file => !named.includes(file)) : [] };
}

/** Each with the files that it is about. It gives an exit code, what to say, and which files were good all the same. */
const CHECKS = {
  types: { of: /\.(tsx?|json)$/, together: true, run: compile },
  lint: {
    of: /\.(tsx?|m?js)$/,
    run: files => checkFiles(files, 'eslint/bin/eslint.js', '--max-warnings=0', '--no-warn-ignored'),
  },
  layout: {
    of: /./,
    run: files =>
      checkFiles(files, 'prettier/bin/prettier.cjs', '--check', '--ignore-unknown', '--log-level=warn'),
  },
  'unit tests': { of: /^(src|demo-school|scripts)\/.*\.test\.ts$/, withImports: true, run: runTests },
};

/** What decides over every file's result besides the file. */
const SETTINGS = /^(package-lock\.json|tsconfig\.json|eslint\.config\.js|\.prettier.*|vitest\.config\.mts)$/;

/** What a check has to look at, each with a key for all that its result hangs on. */
function subjectsOf(name, files) {
  const { of, together, withImports } = CHECKS[name];
  const settings = [name, process.version, ...[...files].filter(([path]) => SETTINGS.test(path))].join();
  const behind = withImports ? contentBehind(files) : path => `${path},${files.get(path)}`;
  const paths = [...files.keys()].filter(path => of.test(path));
  return together
    ? new Map([['all', digest(settings + paths.map(behind).join())]])
    : new Map(paths.map(path => [path, digest(settings + behind(path))]));
}

/** The files that a check would look at now. */
export function openFiles(name) {
  const passed = readPassed();
  return [...subjectsOf(name, projectFiles())].flatMap(([path, key]) => (passed.has(key) ? [] : path));
}

/**
 * The quick checks, side by side: types, lint, layout of the code, unit tests. What has passed once, here or in
 * another working copy, is not checked again until it changes; `allTests` runs the unit tests nevertheless. Gives the
 * names of the checks that failed.
 */
export async function runChecks({ allTests = false } = {}) {
  mkdirSync(`${root}.cache`, { recursive: true });
  const files = projectFiles();
  const passed = readPassed();
  const failed = [];

  const check = async name => {
    const started = Date.now();
    const subjects = subjectsOf(name, files);
    const open = [...subjects.keys()].filter(
      path => (allTests && name === 'unit tests') || !passed.has(subjects.get(path)),
    );
    const { code, output, good = [] } = open.length ? await CHECKS[name].run(open) : { code: 0 };
    if (code) failed.push(name);
    if (open.length) {
      // What somebody changed meanwhile was checked as nobody knows what.
      const present = new Set(subjectsOf(name, projectFiles()).values());
      const keys = (code ? good : open).map(path => subjects.get(path));
      passed.add(keys.filter(key => present.has(key)));
    }
    const seconds = ((Date.now() - started) / 1000).toFixed(1);
    console.log(`${code ? '✗' : '✓'} ${name} (${seconds} s)${code ? `\n${output.trimEnd()}` : ''}`);
  };
  await Promise.all(Object.keys(CHECKS).map(check));
  return failed;
}
