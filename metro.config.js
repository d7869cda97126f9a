const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// A bundle holds the build settings (EXPO_PUBLIC_…) as they were when each file was first translated.
// So it does app.json. Both belong to the cache's key: else a release could keep the server address of an earlier
// build.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify([settings.sort(), require('./app.json')]);

// A file runs when something of it is first used, so starting costs what the first page needs and no more.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (...request) => {
  const options = await getTransformOptions(...request);
  return { ...options, transform: { ...options.transform, inlineRequires: true } };
};

const isLeftOut = (name, platform) =>
  // The library for gestures takes the phone's library for motion along wherever it finds it. The browser has its
  // own, src/device/motion.web.tsx.
  (platform === 'web' && name === 'react-native-reanimated') ||
  // The schema library's messages in fifty languages are more than half of it. The app takes only its English ones,
  // which it finds in a file of their own.
  /^\.\.\/locales\/index\.c?js$/.test(name);
const isAskedByRouter = (name, { originModulePath }) =>
  name === '../fork/getStateFromPath' && originModulePath.includes('/expo-router/');
config.resolver.resolveRequest = (context, name, platform) =>
  isLeftOut(name, platform)
    ? { type: 'empty' }
    : isAskedByRouter(name, context)
      ? { type: 'sourceFile', filePath: `${__dirname}/src/shell/statesOfPaths.ts` }
      : context.resolveRequest(context, name, platform);

// Journeys keep every processor busy: there, compiling what a page never calls would take a quarter of its start.
// Functions keep the names by which a journey and a person can tell them.
const isForJourneys = !!process.env.FOR_JOURNEYS;
if (isForJourneys) {
  config.transformer.minifierConfig = { ...config.transformer.minifierConfig, keep_fnames: true };
}

// The first line of the app's first file asks Chromium to compile that file while it is still arriving, beside
// the page's own work instead of in its way. Lines of a source map would no longer fit.
const { customSerializer } = config.serializer;
config.serializer.customSerializer = async (...request) => {
  const result = await customSerializer(...request);
  const files = result.artifacts ?? [];
  const first = files.find(({ originFilename }) => originFilename === 'src/entry.web.ts');
  // What several later pages share would otherwise hold the first page up; src/entry.web.ts has those pages wait for it.
  const shared = files.find(({ filename }) => /\/__common-[^/]*\.js$/.test(filename));
  if (first && shared) {
    first.metadata.requires = first.metadata.requires.filter(name => name !== shared.filename);
    shared.metadata.requires = [first.filename];
  }
  if (first && !isForJourneys && !files.some(({ type }) => type === 'map')) {
    first.source = `//# allFunctionsCalledOnLoad\n${first.source}`;
  }
  return result;
};

module.exports = config;
