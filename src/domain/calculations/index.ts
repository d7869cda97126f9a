export * from './ethiopian-calendar';
