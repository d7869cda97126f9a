export * from './academics';
export * from './accounts';
export * from './id-card-words';
export * from './schools';
export * from './shared';
export * from './students';
