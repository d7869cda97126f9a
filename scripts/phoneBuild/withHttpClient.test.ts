/*
 * Applies the app's own config plugins to a fresh copy of Expo's Android template, then checks the
 * Kotlin files that come out.
 */
import { execFileSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { compileModsAsync, withPlugins } from 'expo/config-plugins';
import { expect, it } from 'vitest';
import { expo } from '../../app.json';

it('has the HTTP library set up as soon as the Android app starts', { retry: 1 }, async () => {
  const project = mkdtempSync(join(tmpdir(), 'android-'));
  execFileSync('tar', ['-xzf', 'node_modules/expo/template.tgz', '-C', project, '--strip-components=1']);
  const ours = expo.plugins.filter(plugin => typeof plugin === 'string' && plugin.startsWith('./'));
  // The plugins' relative paths resolve from this repository, while the changes are written to the
  // unpacked template.
  const app = withPlugins(
    { name: '', slug: '', _internal: { projectRoot: process.cwd() } },
    ours as string[],
  );
  await compileModsAsync(app, { projectRoot: project, platforms: ['android'] });
  const read = (file: string) =>
    readFileSync(`${project}/android/app/src/main/java/com/helloworld/${file}`, 'utf8');
  // The one line let through after `super.onCreate()` is the marker of the merged block; the call
  // must still precede `loadReactNative`.
  expect(read('MainApplication.kt')).toMatch(
    /super\.onCreate\(\)\n.*\n +et\.vorl\.rured\.setUpHttpClient\(\)\n[^]*loadReactNative/,
  );
  expect(read('HttpClient.kt')).toMatch(/^package et\.vorl\.rured\n[^]*^fun setUpHttpClient\(\)/m);
  rmSync(project, { recursive: true });
});
