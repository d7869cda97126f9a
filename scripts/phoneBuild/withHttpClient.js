const { copyFileSync } = require('node:fs');
const { dirname, join } = require('node:path');
const { CodeGenerator, withMainApplication } = require('expo/config-plugins');

/** Takes HttpClient.kt into the Android project and has it set up the phone's HTTP library as the app starts. */
module.exports = app =>
  withMainApplication(app, config => {
    const { path, contents } = config.modResults;
    copyFileSync(require.resolve('./HttpClient.kt'), join(dirname(path), 'HttpClient.kt'));
    config.modResults.contents = CodeGenerator.mergeContents({
      src: contents,
      newSrc: '    et.vorl.rured.setUpHttpClient()',
      tag: 'http-client',
      anchor: /super\.onCreate\(\)/,
      offset: 1,
      comment: '    //',
    }).contents;
    return config;
  });
