import { run, root } from './run.mjs';

/** Builds the app for one platform into .cache/<platform>, without a network. */
export async function bundle(platform) {
  const folder = `.cache/${platform}`;
  const { code, output } = await run(
    'expo',
    [
      'export',
      '--platform',
      platform,
      '--output-dir',
      folder,
      ...(platform === 'web' ? ['--no-minify'] : []),
    ],
    { quiet: true, env: { CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' } },
  );
  if (code) throw new Error(output);
  return `${root}${folder}`;
}
