import { createHash } from 'node:crypto';
import { appendFileSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { posix } from 'node:path';
import { root } from './run.mjs';

/** The project's own folder, also when this is one of its further working copies: there, .git is a file that names it. */
function findHome() {
  try {
    return /^gitdir: (.+\/)\.git\/worktrees\//.exec(readFileSync(`${root}.git`, 'utf8'))[1];
  } catch {
    return root;
  }
}

/** What lies here serves all working copies: each entry is named by the content that it is about. */
export const sharedCache = `${findHome()}.cache/`;

const STORE = `${sharedCache}passed`;
const MOST_BYTES = 4_000_000;

export const digest = text => createHash('sha256').update(text).digest('hex').slice(0, 32);

/** What git leaves out: names, and endings after a "*". Whoever has unpacked an archive has no git to ask. */
const LEFT_OUT = readFileSync(`${root}.gitignore`, 'utf8').split(/\/?\n/);
const isLeftOut = name =>
  name === '.git' ||
  LEFT_OUT.some(rule => rule === name || (rule[0] === '*' && name.endsWith(rule.slice(1))));

const filesIn = folder =>
  readdirSync(root + folder, { withFileTypes: true })
    .filter(({ name }) => !isLeftOut(name))
    .flatMap(entry => (entry.isDirectory() ? filesIn(`${folder}${entry.name}/`) : folder + entry.name));

/** Every file of the project, with the digest of its content. */
export function projectFiles() {
  const files = new Map();
  for (const path of filesIn('')) {
    try {
      files.set(path, digest(readFileSync(root + path)));
    } catch {
      // Gone by now, or a link that leads nowhere, as editors make them.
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
      if (!next) return `${test},${everything}`;
      for (const file of next) reached.add(file);
    }
    return [...reached]
      .sort()
      .map(path => `${path},${files.get(path)}`)
      .join();
  };
}
