export * from './accounts';
export * from './shared';
