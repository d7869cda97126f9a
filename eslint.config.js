const { defineConfig } = require('eslint/config');
const expo = require('eslint-config-expo/flat');

/** The rooms of the house, as docs/architecture.md lists them: each imports only from those before it. */
const ROOMS = ['domain', 'schemas', 'device', 'client', 'i18n', 'ui', 'shell', 'features', 'app'];

const roomsClosedTo = room => {
  const later = ROOMS.slice(ROOMS.indexOf(room) + 1);
  return room === 'device' ? ['domain', 'schemas', ...later] : later;
};

const importRules = room => ({
  files: [`src/${room}/**/*.{ts,tsx}`],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        paths:
          room === 'device'
            ? []
            : [
                {
                  name: 'react-native',
                  importNames: ['Platform', 'Alert'],
                  message: 'Only src/device asks which platform it runs on.',
                },
                ...['react-native-reanimated', 'react-native-worklets'].map(name => ({
                  name,
                  message: 'What moves comes from @/device/motion: the browser has its own.',
                })),
              ],
        patterns: [
          {
            regex: `^@/(${roomsClosedTo(room).join('|') || '-'})(/|$)`,
            message: `src/${room} imports only from the rooms that docs/architecture.md lists before it.`,
          },
          { regex: `^(\\.\\./)+(${ROOMS.join('|')})/`, message: 'Imports start with @/.' },
        ],
      },
    ],
  },
});

module.exports = defineConfig([
  { ignores: ['.cache/**', '.expo/**', 'android/**'] },
  ...expo,
  {
    files: ['**/*.{ts,tsx}'],
    rules: {
      // What the compiler finds by itself. With these, a file's result would also hang on the files it imports.
      'import/export': 'off',
      'import/namespace': 'off',
      'import/no-unresolved': 'off',
      'import/no-named-as-default': 'off',
      'import/no-named-as-default-member': 'off',
      'import/first': 'off',
      // A set of words and the type of its members share a name; the compiler finds real doubles.
      '@typescript-eslint/no-redeclare': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      // React's compiler would pass over such a component without a word, and all of it be drawn again each time.
      'react-hooks/todo': 'error',
    },
  },
  ...ROOMS.map(importRules),
]);
