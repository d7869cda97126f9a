/** The quick checks, each a command line. `report` keeps the unit tests' result as a file. */
export const checks = ({ report } = {}) => ({
  types: ['tsc'],
  lint: ['eslint', '--max-warnings=0', '--cache', '--cache-location', '.cache/eslint', '.'],
  layout: [
    'prettier',
    '--check',
    '--cache',
    '--cache-location',
    '.cache/prettier',
    '--log-level',
    'warn',
    '.',
  ],
  'unit tests': [
    'vitest',
    'run',
    '--reporter=dot',
    ...(report ? ['--reporter=json', `--outputFile=${report}`] : []),
  ],
});
