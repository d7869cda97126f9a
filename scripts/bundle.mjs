import { run, root } from './run.mjs';

/** Builds the app, or the one in another folder, for one platform and without a network; says where it lies. */
export async function bundle(
  platform,
  { project = root, folder = `.cache/${platform}`, minify = platform !== 'web' } = {},
) {
  const output = root + folder;
  const options = ['--platform', platform, '--output-dir', output, ...(minify ? [] : ['--no-minify'])];
  const result = await run('expo', ['export', ...options], {
    cwd: project,
    quiet: true,
    env: { CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
  });
  if (result.code) throw new Error(result.output);
  return output;
}
