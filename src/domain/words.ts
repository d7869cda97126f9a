/** One of the values of a table of constants. */
export type ValueOf<Table> = Table[keyof Table];

/** A set of fixed words that travel on the wire as they are named: `words('A', 'B').A` is `'A'`. */
export const words = <Word extends string>(...values: Word[]) =>
  Object.fromEntries(values.map(value => [value, value])) as { readonly [W in Word]: W };

/**
 * The entry that a table itself holds for a text from outside. A plain look-up would also find what every
 * object inherits, such as "constructor".
 */
export const entryOf = <Value>(table: { readonly [key: string]: Value | undefined }, key: string) =>
  Object.prototype.hasOwnProperty.call(table, key) ? table[key] : undefined;
