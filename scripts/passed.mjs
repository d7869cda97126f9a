import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { appendFileSync, mkdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { dirname, posix } from 'node:path';
import { root } from './run.mjs';

const git = (...args) => execFileSync('git', args, { cwd: root, encoding: 'utf8' }).trimEnd();

/** The project's own folder, also when this is one of its further working copies. */
const home = dirname(git('rev-parse', '--path-format=absolute', '--git-common-dir'));

/** What lies here serves all working copies: each entry is named by the content that it is about. */
export const sharedCache = `${home}/.cache/`;

const STORE = `${sharedCache}passed`;
const MOST_BYTES = 4_000_000;

export const digest = text => createHash('sha256').update(text).digest('hex').slice(0, 32);

/** Every file of the project that git knows or would take in, with the digest of its content. */
export function projectFiles() {
  const files = new Map();
  for (const path of git('ls-files', '-z', '--cached', '--others', '--exclude-standard').split('\0')) {
    try {
      files.set(path, digest(readFileSync(root + path)));
    } catch {
      // Deleted, but not yet committed.
    }
  }
  return files;
}

/** Which contents have passed a check before, in any working copy. */
export function readPassed() {
  mkdirSync(sharedCache, { recursive: true });
  let lines = [];
  try {
    if (statSync(STORE).size > MOST_BYTES) rmSync(STORE);
    else lines = readFileSync(STORE, 'utf8').split('\n');
  } catch {
    // Nothing has passed yet.
  }
  const passed = new Set(lines);
  return {
    has: key => passed.has(key),
    add: keys => keys.length && appendFileSync(STORE, `\n${keys.join('\n')}\n`),
  };
}

const ENDINGS = ['', '.ts', '.tsx', '.web.ts', '.web.tsx', '.js', '.json', '/index.ts', '/index.tsx'];
const IMPORT =
  /(?:\b(?:from|import)\s*|\b(?:import|require|mock|importActual)(?:<[^()]*>)?\(\s*)(['"])([^'"\n]+)\1/g;
/** A file that looks for other files while it runs may depend on any of them. */
const LOOKS_AROUND = /node:fs|import\.meta\.glob|\b(?:import|require)\(\s*(?!\s|['"])/;

/** Gives a function that says what a test's result hangs on: its own content and all that it imports. */
export function contentBehind(files) {
  const everything = [...files].join();
  const imports = new Map();
  const importsOf = path => {
    if (!imports.has(path)) {
      const text = /\.[jt]sx?$/.test(path) ? readFileSync(root + path, 'utf8') : '';
      const names = [...text.matchAll(IMPORT)]
        .map(([, , name]) => name)
        .filter(name => /^(\.|@\/)/.test(name));
      const found = names.map(name => {
        const base = name.startsWith('@/') ? `src/${name.slice(2)}` : posix.join(posix.dirname(path), name);
        return ENDINGS.map(ending => base + ending).filter(file => files.has(file));
      });
      const isSure = !LOOKS_AROUND.test(text) && found.every(({ length }) => length);
      imports.set(path, isSure ? found.flat() : null);
    }
    return imports.get(path);
  };
  return test => {
    const reached = new Set([test]);
    for (const path of reached) {
      const next = importsOf(path);
      if (!next) return everything;
      for (const file of next) reached.add(file);
    }
    return [...reached]
      .sort()
      .map(path => `${path},${files.get(path)}`)
      .join();
  };
}
